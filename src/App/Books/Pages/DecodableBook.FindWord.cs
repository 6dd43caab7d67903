using AssetBundles;
using NV.Input;
using NVEAutomation;
using ClickType = NVEAutomation.AutomationManager.ClickType;

namespace NV.Activities.DecodableBooks;

/// <summary>The word hunt: the book says a word, and the student finds it on the page.</summary>
public partial class DecodableBook
{
    const float BlinkTime = 0.3f;

    /// <summary>Says to look among the bold words: only these are offered in a book with a glossary.</summary>
    const string BoldWordsHint = "dbs_113";

    /// <summary>The ending of the task's clip in the student's own language, after which the meaning comes.</summary>
    internal const string MeaningTask = "findword_prompt";

    /// <summary>Books from this one on name the words that aren't learnt by sight otherwise.</summary>
    const int LastWithStretchWords = 48;

    /// <summary>File names for letters and signs that a file name can't have.</summary>
    static readonly Dictionary<string, string> _punctuation = new()
    {
        ["?"] = "questionmark", ["!"] = "exclamationmark", ["\""] = "quotationmarks", [","] = "comma", ["'"] = "apostrophe",
    };

    static readonly Dictionary<string, string> _punctuationSkills = new()
    {
        ["?"] = "question_mark_punctuation", ["!"] = "exclamation_mark_punctuation", ["\""] = "quotation_marks_punctuation",
        [","] = "comma_punctuation", ["'"] = "apostrophe_punctuation",
    };

    /// <summary>Words that skills spell in their own way.</summary>
    static readonly Dictionary<string, string> _skillSpellings = new(StringComparer.InvariantCultureIgnoreCase)
    {
        ["saturday"] = "Saturday", ["california"] = "California", ["pluto"] = "Pluto", ["mars"] = "Mars", ["i"] = "I", ["i'm"] = "Im",
        ["i'd"] = "Id", ["piñata"] = "pinata",
        ["pam"] = "Pam", ["gus"] = "Gus", ["peg"] = "Peg", ["hank"] = "Hank", ["duke"] = "Duke", ["june"] = "June", ["gail"] = "Gail",
        ["neal"] = "Neal", ["moose"] = "Moose", ["goat"] = "Goat", ["toad"] = "Toad",
    };

    readonly List<Vector2> _distractorClickPoints = [];
    int _findWordIndex = -1, _lastFindWordIndex; // the present task, and how many have been solved
    Vector2 _targetClickPoint;
    bool _isAsked; // a click before the question would be a guess
    Routine? _blinkWord;

    FindWordInstruction Task => Steps[_findWordIndex].Word!;

    /// <summary>Whether the word is one of some bold ones, not of all that stand there.</summary>
    bool IsAmongBoldWords => !Decodable && Task.Distractors.Count > 0;

    /// <summary>Says which word is to be found. Nobody can touch anything meanwhile.</summary>
    public IEnumerator<Wait> FindWordInstruction1()
    {
        Clickable.InputDisabled = true;
        try
        {
            var target = Task.Target.Word;
            var named = PunctuationLookup(target);
            Machine.Set("FindWord_word", SkillNameLookup(target.ToLowerInvariant()));
            var name = NameOfClip(named);
            var (prompt, said) = Decodable
                ? ("booster_" + name, new[] { named == target ? "dbs_5_word" : "dbs_5_punctuation", name })
                : (name + "_findword_target",
                    _findWordIndex == 0 && IsAmongBoldWords ? [name + "_findword_prompt", BoldWordsHint] : [name + "_findword_prompt"]);
            var own = Decodable ? null : AudioManager.TranslationOf(MeaningTask);
            var clips = AssetBundleManager.Instance!.LoadAssetsAsync<AudioClip>(
                [prompt, .. said, .. own == null ? [] : new[] { name + "_glossary_definition" }]);
            while (!clips.IsComplete()) yield return Wait.Frame;
            Machine.Set("Booster_Prompt", clips.Result[0]);
            var sound = own == null
                ? AudioManager.Instance!.PlayLanguageAudio([], clips.Result[1..], AudioChannel.Instruction, false, null)
                : AudioManager.Instance!.PlayLanguageAudio([own, clips.Result[^1]], [clips.Result[1], null, .. clips.Result[2..^1]],
                    AudioChannel.Instruction, false, null);
            while (!sound.IsComplete()) yield return Wait.Frame;
            _isAsked = true;
        }
        finally { Clickable.InputDisabled = false; }
    }

    /// <summary>Lets the student find the word. Once the answer is shown, the auto-player takes it.</summary>
    public void ListenForWord()
    {
        AutomationManager.Instance.Live?.ResetAlreadyClicked(); // other pages have words in the same places
        SetupFindWordAutomation(CurrentPage, Task);
        if (_blinkWord == null) return;
        var text = CurrentPage.TextBoxes[Task.Target.Box - 1].BoxSmartText;
        ForgetClickPoints(text);
        text.TrackCorrectWords([Task.Target.Word], [Task.Target.Instance - 1]);
    }

    /// <summary>Helps with the word that is being looked for: by its card, or by a clue. Without one, it goes on looking.</summary>
    public void OpenGlossaryForTargetWord()
    {
        var target = Task.Target.Word;
        ForgetClickPoints(CurrentPage.TextBoxes[Task.Target.Box - 1].BoxSmartText);
        if (Decodable) _miniGlossary.Setup(this, ReplaceIllegalCharacters(PunctuationLookup(target)), target, Task);
        else if (_glossary.Find(entry => entry.Word.ToLowerInvariant() == target.ToLowerInvariant() && IsOnPage(entry)) is { } found)
            _glossaryManager.Setup(this, found);
        else SendFsmEvent("CloseGlossary"); // a word without a card keeps nobody waiting
    }

    /// <summary>Shows the answer until something else is lit up.</summary>
    public void BlinkCorrectWord()
    {
        var (word, box, occurrence) = (Task.Target.Word, Task.Target.Box - 1, Task.Target.Instance - 1);
        _blinkWord?.Stop();
        _blinkWord = Start(BlinkWord(word, box, occurrence));
    }

    public IEnumerator<Wait> BlinkWord(string word, int box, int occurance)
    {
        var text = CurrentPage.TextBoxes[box].BoxSmartText;
        while (true)
        {
            text.MarkWord(word, occurance, null, 0);
            yield return Wait.Seconds(BlinkTime);
            text.UnHighlight(HighlightType.Mark);
            yield return Wait.Seconds(BlinkTime);
        }
    }

    /// <summary>Judges a click. The machine hears "Correct" or "False".</summary>
    public void FindWordClicked(SmartText smartText, string word, int boxNumber, int occurrence)
    {
        if (!_isAsked || _findWordIndex < _lastFindWordIndex) return;
        if (SmartText.IsSign(word) && !SmartText.IsSign(Task.Target.Word)) return; // the finger touched a sign beside a word
        var clicked = word.ToLowerInvariant();
        var isRight = IsTarget(clicked, Task.Target.Word.ToLowerInvariant());
        if (!isRight && _miniGlossary.IsOpen) return; // the help for a wrong word is still open
        Record(word);
        var attempts = Machine.Get<int>("Attempts");
        var progress = ProgressManager.Instance.Live;
        progress?.GoToProgress(_findWordIndex, false);
        if (!isRight)
        {
            if (attempts > 1) return;
            if (IsAmongBoldWords && !Task.Distractors.Exists(other => other.Word.ToLowerInvariant() == clicked))
            {
                Start(SpokenText.Say(BoldWordsHint));
                return;
            }
            progress?.EnterProgress(ProgressState.Incorrect, false);
            SendFsmEvent("False");
            return;
        }
        progress?.EnterProgress(attempts switch { <= 0 => ProgressState.Correct, 1 => ProgressState.Almost, _ => ProgressState.Incorrect },
            false);
        _miniGlossary.Close();
        UnHighlightPage();
        smartText.MarkWord(word, occurrence, CurrentPage._readingColor, 0);
        ForgetClickPoints(smartText);
        if (_check.Live is { } check)
        {
            const float Aside = 0.32f; // from the end of the line: it hides no letters
            var (text, found) = (smartText.TextComponent, smartText.WordRect(word, occurrence));
            var place = text.Object.ToLocal(new(found.Center, 0));
            var line = text.Layout.Lines[Math.Max(0, text.Layout.LineAt(new(place.X, place.Y)))];
            check.Position = text.Object.ToWorld(new(line.Box.Right, line.Box.Center.Y, 0)) with { Z = check.Position.Z }
                + new Vector3(Aside, 0, 0);
            check.IsActive = true;
        }
        _lastFindWordIndex++;
        Machine.SendKept("Correct");
    }

    /// <summary>Makes only these words bold, whatever was looked for on the page before.</summary>
    public void BoldFindWordChoices(DecodablePage page, FindWordInstruction data)
    {
        foreach (var box in page.TextBoxes) box.BoxSmartText.UnBoldAll();
        if (data.Distractors.Count == 0) return;
        Bold(data.Target, additive: false);
        Machine.Set("Data/Target", data.Target.Word);
        foreach (var other in data.Distractors) Bold(other, additive: true);
        Machine.Set<string[]>("Data/Distractors", [.. data.Distractors.Select(static other => other.Word)]);

        void Bold(WordChoice choice, bool additive) =>
            BoldAndLink(page.TextBoxes[choice.Box - 1].BoxSmartText, choice.Word, choice.Instance - 1, additive);
    }

    public void BoldAndLink(SmartText box, string word, int instance, bool additive)
    {
        box.Bold(word, instance, additive);
        if (word.Contains(' ')) box.AddLinkToWords(word, word, -1);
    }

    /// <summary>Tells the auto-player where the words are.</summary>
    public void SetupFindWordAutomation(DecodablePage page, FindWordInstruction data)
    {
        var target = page.TextBoxes[data.Target.Box - 1].BoxSmartText;
        ForgetClickPoints(target);
        if (data.Distractors.Count == 0)
        {
            target.TrackWordsForAutomation(data.Target.Word, data.Target.Instance - 1, false);
            return;
        }
        var player = AutomationManager.Instance.Live;
        player?.Track(_targetClickPoint = PointOf(data.Target), ClickType.Correct);
        _distractorClickPoints.AddRange(data.Distractors.Select(PointOf));
        foreach (var point in _distractorClickPoints) player?.Track(point, ClickType.InCorrect);

        Vector2 PointOf(WordChoice choice)
        {
            var point = page.TextBoxes[choice.Box - 1].BoxSmartText.WordFirstLetter_MiddleClickPoint(choice.Word, choice.Instance - 1);
            return new(point.X, point.Y);
        }
    }

    /// <summary>The name of a word in files: signs have names that these can have.</summary>
    public static string PunctuationLookup(string input) => input == "piñata" ? "pinata" : _punctuation.GetValueOrDefault(input, input);

    /// <summary>The skill to which finding the word counts.</summary>
    public string SkillNameLookup(string input) => SkillOf(input, Dataset, POCO);

    internal static string SkillOf(string input, int dataset, BooksPOCO book)
    {
        var word = input.Replace('_', '\'').ReplaceApostropheTypes("'");
        if (_punctuationSkills.TryGetValue(word, out var skill)) return skill;
        word = _skillSpellings.GetValueOrDefault(word, word).Replace("'", "").Replace(",", "").Replace(' ', '_');
        var key = word.ToLowerInvariant();
        if (dataset >= FirstReadable) return word + "_gloss";
        var isDecodable = (dataset > LastWithStretchWords && !book.SightWords.Contains(key))
            || book.StretchWords.Exists(stretched => stretched.Replace("'", "").Replace(",", "").Replace(' ', '_') == key);
        return word + (isDecodable ? "_decodable" : "_sight");
    }

    /// <summary>Records the word, and what it was chosen from: the bold words, or all words of the page if none is bold.</summary>
    void Record(string word)
    {
        if (TrackingManager.Instance is not { } tracking) return;
        tracking.QuestionChoice = [word];
        var target = Task.Target.Word;
        string[] offered = Task.Distractors.Count == 0 ? [.. CurrentPage.TextBoxes.SelectMany(box => box.BoxSmartText.Selectable())]
            : [.. Task.Distractors.Append(Task.Target).OrderBy(choice => choice.Box).ThenBy(PlaceOf).Select(choice => choice.Word)];
        if (!Array.Exists(offered, IsRight)) offered = [.. offered, target]; // a sign, which is no word
        tracking.SayOffered(offered, offered.Where(IsRight));

        bool IsRight(string other) => IsTarget(other.ToLowerInvariant(), target.ToLowerInvariant());

        int PlaceOf(WordChoice choice) =>
            CurrentPage.TextBoxes[choice.Box - 1].BoxSmartText.Text.IndexOfWordOccurrence(choice.Word, choice.Instance - 1);
    }

    static bool IsTarget(string clicked, string target) =>
        clicked.Says(target.TrimEnd('\'', '’')) || (target is "'" or "’" && clicked.IndexOfAny(['\'', '’']) >= 0);

    StateMachine Machine => Get<StateMachine>()!;

    IEnumerator<Wait> GoToNextWord()
    {
        _findWordIndex++;
        _isAsked = false;
        _check.Live?.IsActive = false;
        if (_findWordIndex < Steps.Count)
        {
            if (Task.Page == CurrentPageNumber) UnHighlightPage();
            var boxes = _pages[Task.Page].TextBoxes;
            foreach (var box in boxes) box.BoxSmartText.Text = box.Source; // words that were one for an earlier task are apart again
            if (Decodable)
            {
                Machine.Set<string[]>("Data/Distractors", []);
                Machine.Set("Data/Target", Task.Target.Word);
            }
            else BoldFindWordChoices(_pages[Task.Page], Task);
            foreach (var box in boxes) box.BoxSmartText.JoinPhrase(Task.Target.Word);
            TurnToPage(Task.Page, true);
        }
        else TurnToPage(CurrentPageNumber, true);
        ShowProgress(_findWordIndex);
        foreach (var wait in WaitForTurn()) yield return wait;
    }

    void ForgetClickPoints(SmartText target)
    {
        target.RemoveWordAutomationTracking();
        var player = AutomationManager.Instance.Live;
        player?.Remove(_targetClickPoint, ClickType.Correct);
        foreach (var point in _distractorClickPoints) player?.Remove(point, ClickType.InCorrect);
        _distractorClickPoints.Clear();
    }
}
