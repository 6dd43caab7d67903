using System.Globalization;
using NV.Effects;
using NV.Input;

namespace NV.Activities.FixItUp;

/// <summary>Prefixes and suffixes: one is chopped off a word, added to others, and these are dragged into a paragraph.</summary>
public class FixItUp : Component
{
    const string Dot = "•";

    static readonly Color _wrongTextColor = new(1, 0, 0), _hintColor = new(1, 0.23f, 0.52f);

    internal TextAsset _json = null!;

    /// <summary>Words without the affix; the last one can't take it. Their objects have a <see cref="CorrectAnswer"/>.</summary>
    internal List<SmartText> _instructionQuestions = [];

    /// <summary>The words that are dragged. Their objects have a <see cref="SwapColor"/> and a <see cref="Dragable"/>.</summary>
    internal List<SmartText> _paragraphChoices = [];
    internal SmartText _paragraph = null!;
    internal List<DropZone> _dropZones = [];
    internal DragMultipleChoice _dragMultipleChoice = null!;
    internal AudioClip? _incorrectAudio1, _incorrectAudio2, _incorrect1InSpanish, _incorrect2InSpanish;

    /// <summary>The signs for a blank, as wide as a gap of the paragraph.</summary>
    internal string blank = new('_', 19);
    internal Color _correctTextColor = new(0.01f, 0.7f, 0.1f);

    StateMachine _fsm = null!;
    List<FixItUpData> _datasetData = [];
    FixItUpData _data = new();

    /// <summary>The affix without hyphens.</summary>
    public string TargetAffix => _data.TargetAffix.Replace("-", "", StringComparison.Ordinal);

    /// <summary>The word that is chopped, without its affix.</summary>
    public string BaseWord
    {
        get
        {
            if (WholeWord == "") return _data.MainWord1;
            var word = WholeWord;
            const StringComparison anyCase = StringComparison.OrdinalIgnoreCase;
            if (_data.IsPrefixBool) return word.StartsWith(TargetAffix, anyCase) ? word[TargetAffix.Length..] : word;
            return word.EndsWith(TargetAffix, anyCase) ? word[..^TargetAffix.Length] : word;
        }
    }

    /// <summary>Chopping a word, choosing some, and fixing the paragraph; none if there is no such dataset.</summary>
    public int Steps => _datasetData.Count > 0 ? 3 : 0;

    /// <summary>Whether there is a word with a right place to chop it.</summary>
    public bool CanBeChopped => _data.CorrectDotPositionInt > 0 && _data.CorrectDotPositionInt <= _data.WordChopWord.Count('*'.Equals);

    /// <summary>Whether all words are known that take the affix.</summary>
    public bool HasWords => _data.WordList.TrueForAll(word => word.MainWord != "" && word.FullWord != "");

    /// <summary>Whether there are words to choose from, and one that can't take the affix.</summary>
    public bool HasOther => HasWords && _data.DistractionWord != "";

    /// <summary>Whether the paragraph has a gap for each word.</summary>
    public bool HasGaps => HasWords && _data.BlankParagraph.Count('_'.Equals) == _dropZones.Count;

    /// <summary>The word that is chopped.</summary>
    public string WholeWord => _data.WordChopWord.Replace("*", "", StringComparison.Ordinal);

    public void Setup(int dataset)
    {
        _fsm = Get<StateMachine>()!;
        _datasetData = JSONHelper.GetDatasetQuestionData<FixItUpData>(_json.Text, dataset, "FixItUp");
        _data = _datasetData.FirstOrDefault(new FixItUpData());
        _data.BlankParagraph = Gaps.Open(_data.BlankParagraph, gap: "_");
        _data.WordList = [.. _data.WordList.OrderBy(word => word.CorrectParagraphPositionInt)];
        var chopped = _data.WordChopWord.Replace("*", Dot, StringComparison.Ordinal);
        _fsm.Set("WordChop", chopped.Replace(Dot, $"<b>{Dot}</b>", StringComparison.Ordinal));
        _fsm.Set("TargetAffix", TargetAffix);
        _fsm.Set("BaseWord", BaseWord);
        _fsm.Set("IsPrefix", _data.IsPrefixBool);
        _fsm.Set("CorrectIndex", _data.CorrectDotPositionInt - 1);
        var place = 0;
        for (var i = 0; CanBeChopped && i < _data.CorrectDotPositionInt; i++)
            place = chopped.IndexOf(Dot, place + 1, StringComparison.Ordinal);
        _fsm.Set("IndexOfCorrectChop", place);
        foreach (var (field, isThere) in ((string, bool)[])[(nameof(_data.WordChopWord), CanBeChopped),
            (nameof(_data.DistractionWord), HasOther), (nameof(_data.BlankParagraph), HasGaps)])
            if (!isThere) Log.Warning($"'{_json.Name}', dataset {dataset}: '{field}', or what belongs to it, is missing.");
        SetupQuestions();
        var places = _paragraphChoices.Select(choice => choice.Object.Position).ToList();
        places.Shuffle();
        foreach (var (choice, at) in _paragraphChoices.Zip(places)) choice.Object.Position = at;
        _paragraph.Text = _data.BlankParagraph.Replace("_", $"<link>{blank}</link>", StringComparison.Ordinal);
    }

    /// <summary>Puts each drop zone over its gap, once the paragraph is laid out.</summary>
    public void SetupDragZones()
    {
        const float Higher = 0.12f;
        var layout = _paragraph.ForcedTextInfo;
        for (var i = 0; i < Math.Min(_dropZones.Count, layout.Links.Length); i++)
        {
            var link = layout.Links[i];
            var middle = (_paragraph.CenterOfCharacter(layout.Characters[link.First])
                + _paragraph.CenterOfCharacter(layout.Characters[link.First + link.Count - 1])) / 2;
            _dropZones[i].Object.Position = middle + new Vector3(0, Higher, 0);
            _paragraphChoices[i].FontSize = _paragraph.FontSize;
        }
    }

    /// <summary>Colours the placed words, and sends the wrong ones back after a hint. Right ones stay for good.</summary>
    public IEnumerator<Wait> CheckParagraph()
    {
        if (_dragMultipleChoice.GetEmptyDropZones().Length == _dropZones.Count) yield break;
        var wrongs = _dragMultipleChoice.GetIncorrectlyPlaced().OfType<SceneObject>().ToList();
        var rights = _dragMultipleChoice.GetCorrectlyPlaced();
        foreach (var choice in _paragraphChoices.Select(choice => choice.Object))
        {
            var isRight = rights.Contains(choice);
            if (!isRight && !wrongs.Contains(choice)) continue; // it waits to be placed
            Judge(choice, isRight);
            if (isRight) _dragMultipleChoice.LockChoice(choice);
        }
        if (AudioManager.Instance is { } audio)
        {
            yield return audio.PlayLanguageAudio(_incorrectAudio1, _incorrect1InSpanish, AudioChannel.Instruction);
            var hints = ShowHints(wrongs);
            if (hints.Count > 0) yield return audio.PlayLanguageAudio(_incorrectAudio2, _incorrect2InSpanish, AudioChannel.Instruction);
            foreach (var hint in hints) yield return Start(SpokenText.Say(hint)); // for those who can't see its colour
        }
        // The student may have taken out some itself, and all may have been solved meanwhile.
        foreach (var look in wrongs.Select(wrong => wrong.Get<SwapColor>()!).Where(look => look.HighlightColor == _wrongTextColor))
        {
            look.IsOn = false;
            look.Get<Verdict>()?.Forget();
        }
        foreach (var wrong in _dragMultipleChoice.GetIncorrectlyPlaced().Intersect(wrongs))
            _dragMultipleChoice.RemoveChoice(wrong, true, true);
    }

    /// <summary>Puts each word where it belongs, for good.</summary>
    public void ShowSolved()
    {
        _dragMultipleChoice.ShowCorrectAnswer();
        foreach (var choice in _paragraphChoices)
        {
            Judge(choice.Object, isRight: true);
            _dragMultipleChoice.LockChoice(choice.Object);
        }
    }

    /// <summary>How many letters stand between the first bar and the last.</summary>
    public int GetSpellingLength(string text) => text.LastIndexOf('|') - text.IndexOf('|') - 1;

    /// <summary>The whole word for its spelling with bars.</summary>
    public string SpellCorrectly(string text) => _data.WordList.First(word => word.SpellingCorrection == text).FullWord;

    /// <summary>The whole word for the name of an instruction question.</summary>
    public string FullWordOf(string name) => name.Contains('|') ? SpellCorrectly(name) : name;

    public bool IsDot(string clicked) => clicked == Dot;
    public bool IsCorrectDot(int occurrence) => occurrence == _data.CorrectDotPositionInt - 1;

    /// <summary>The word as it is when it is chopped at a dot.</summary>
    /// <param name="occurrence">Of the dot, from 0.</param>
    public string ChopAt(int occurrence)
    {
        var parts = _data.WordChopWord.Split('*');
        return string.Concat(parts[..(occurrence + 1)]) + Dot + string.Concat(parts[(occurrence + 1)..]);
    }

    /// <summary>All ways to chop the word.</summary>
    public string[] Chops => [.. Enumerable.Range(0, _data.WordChopWord.Count('*'.Equals)).Select(ChopAt)];

    /// <summary>The words that stand in the gaps.</summary>
    public string[] PlacedWords => [.. _dragMultipleChoice.GetResults(false, false)
        .Select(placed => placed.Live?.Get<SmartText>()!.Text ?? TrackingManager.Nothing)];

    /// <summary>The paragraph as it is heard, with a pause for each gap.</summary>
    public string SpokenParagraph => Gaps.Open(_data.BlankParagraph);

    public string[] OfferedWords => [.. _paragraphChoices.Select(choice => choice.Text)];
    public string[] RightWords => [.. _data.WordList.Select(word => word.FullWord)];

    /// <summary>Marks a choice by colour, and by a sign for those who see red and green alike.</summary>
    void Judge(SceneObject choice, bool isRight)
    {
        choice.Get<SwapColor>()!.Highlight(isRight ? _correctTextColor : _wrongTextColor);
        choice.Get<Verdict>()?.Show(isRight);
    }

    void SetupQuestions()
    {
        for (var i = 0; i < _instructionQuestions.Count && i <= _data.WordList.Count; i++)
        {
            var question = _instructionQuestions[i];
            var isWord = i < _data.WordList.Count;
            question.Text = WithAffixPlaceholder(isWord ? _data.WordList[i].MainWord : _data.DistractionWord);
            question.Get<CorrectAnswer>()!.IsOn = isWord;
            if (isWord) _paragraphChoices[i].Text = _data.WordList[i].FullWord;
            question.Object.Name = !isWord ? "wrong" : _data.WordList[i] is var word && word.SpellingCorrection.Any(char.IsLetter)
                ? word.SpellingCorrection : word.FullWord;
        }
    }

    string WithAffixPlaceholder(string word) => _data.IsPrefixBool ? "__" + word : word + "__";

    /// <summary>Lets the words stand out that show where misplaced ones belong, if there are any.</summary>
    List<string> ShowHints(List<SceneObject> wrongs)
    {
        var hints = wrongs.Select(wrong => _data.WordList.Find(word => word.FullWord == wrong.Get<SmartText>()!.Text)?.ContextHighlightWord)
            .OfType<string>().Where(hint => hint != "").Distinct().ToList();
        foreach (var hint in hints) _paragraph.HighlightWord(hint, 0, true, _hintColor);
        return hints;
    }
}

public class FixItUpData : IAfterDeserialize
{
    /// <summary>Whether it is a prefix, "True" or "False", and the number of the right place to chop, from 1 on.</summary>
    public string IsPrefix = "", CorrectDotPosition = "";

    /// <summary>The word with '*' wherever it might be chopped, and its affix.</summary>
    public string WordChopWord = "", TargetAffix = "";
    public string MainWord1 = "", MainWord2 = "", MainWord3 = "", FullWord1 = "", FullWord2 = "", FullWord3 = "";

    /// <summary>The words with bars around letters that the affix adds, or "—".</summary>
    public string SpellingCorrection1 = "", SpellingCorrection2 = "", SpellingCorrection3 = "";
    public string ContextHighlightWord1 = "", ContextHighlightWord2 = "", ContextHighlightWord3 = "";

    /// <summary>A word that can't take the affix.</summary>
    public string DistractionWord = "";

    /// <summary>The paragraph, with '_' for each of the three words.</summary>
    public string BlankParagraph = "";

    public bool IsPrefixBool;
    public int CorrectDotPositionInt;

    internal List<FixItUpWordData> WordList = [];

    public void AfterDeserialize()
    {
        var affix = TargetAffix.Replace("-", "", StringComparison.Ordinal);
        if (IsPrefix == "") IsPrefixBool |= TargetAffix.EndsWith('-');
        else if (bool.TryParse(IsPrefix, out var isPrefix)) IsPrefixBool = isPrefix;
        if (int.TryParse(CorrectDotPosition, CultureInfo.InvariantCulture, out var dot)) CorrectDotPositionInt = dot;
        if (CorrectDotPositionInt == 0) CorrectDotPositionInt = FindDot(affix);
        if (affix == "" && CorrectDotPositionInt > 0 && WordChopWord.Split('*') is var parts && CorrectDotPositionInt < parts.Length)
            TargetAffix = affix = string.Concat(IsPrefixBool ? parts[..CorrectDotPositionInt] : parts[CorrectDotPositionInt..]);
        WordList =
        [
            Word(1, MainWord1, FullWord1, SpellingCorrection1, ContextHighlightWord1),
            Word(2, MainWord2, FullWord2, SpellingCorrection2, ContextHighlightWord2),
            Word(3, MainWord3, FullWord3, SpellingCorrection3, ContextHighlightWord3),
        ];

        // of a word and the same with the affix, one tells the other
        FixItUpWordData Word(int number, string main, string full, string spelling, string context)
        {
            if (full == "" && main != "") full = spelling.Contains('|') ? spelling.Replace("|", "", StringComparison.Ordinal)
                : IsPrefixBool ? affix + main : main + affix;
            if (main == "" && full.Length > affix.Length) main = IsPrefixBool ? full[affix.Length..] : full[..^affix.Length];
            return new(number, main, full, spelling, context);
        }
    }

    /// <summary>The place where the affix is chopped off, from 1 on; 0 if there is none.</summary>
    int FindDot(string affix)
    {
        var parts = WordChopWord.Split('*');
        return Enumerable.Range(1, parts.Length - 1)
            .FirstOrDefault(dot => affix != "" && string.Concat(IsPrefixBool ? parts[..dot] : parts[dot..]).Says(affix));
    }
}

/// <param name="CorrectParagraphPositionInt">The gap that it belongs in, from 1.</param>
public sealed record FixItUpWordData(int CorrectParagraphPositionInt, string MainWord, string FullWord, string SpellingCorrection,
    string ContextHighlightWord);
