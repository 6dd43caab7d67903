using NVEAutomation;
using ClickType = NVEAutomation.AutomationManager.ClickType;

namespace NV.Common;

/// <summary>What the auto-player may select here: by itself, word after word, or as points that it clicks.</summary>
public partial class SmartText
{
    readonly List<TargetWord> _correctOptions = [];
    readonly HashSet<TargetWord> _possibleTargets = [];
    readonly List<Vector3> _automationCorrectClickPoints = [], _automationIncorrectClickPoints = [];

    /// <summary>Adds a right word for <see cref="Automate"/>.</summary>
    /// <param name="renewValidList">Begin anew with all right words.</param>
    public void AutomationTrackWord(string word, int instance, bool renewValidList)
    {
        _correctOptions.Add(new(word, instance));
        if (renewValidList) RenewAutomatable();
    }

    public void AutomationTrackWord(IList<string> words, IList<int> instances, bool renewValidList)
    {
        if (instances.Count == 0) Log.Info("No instances given to Automation Word tracking -  defaulting to 0");
        else if (instances.Count != words.Count)
            Log.Warning($"Mismatched word/instance ({words.Count}/{instances.Count}) lists in word tracking: {Object.Name}");
        for (var i = 0; i < words.Count; i++) AutomationTrackWord(words[i], instances.ElementAtOrDefault(i), renewValidList: false);
        if (renewValidList) RenewAutomatable();
    }

    public void RenewAutomatable()
    {
        _possibleTargets.Clear();
        _possibleTargets.UnionWith(_correctOptions);
    }

    public void ClearAutomation()
    {
        _correctOptions.Clear();
        _possibleTargets.Clear();
    }

    public void AutomationOnWordSelected(object? sender, WordInstanceArgs e) => _possibleTargets.Remove(new(e.Word, e.Instance));

    /// <summary>Where the right words stand, selected or not.</summary>
    internal IEnumerable<Vector3> RightPlaces =>
        _correctOptions.Select(CharacterOf).Where(static character => character >= 0).Select(PointOf);

    /// <summary>Selects one of the right words that are left, or a wrong one.</summary>
    public virtual void Automate(bool useCorrect)
    {
        if (Choose(useCorrect) is not { } selected) return;
        var player = AutomationManager.Instance.Live;
        player?.UpdateNumIncorrectAttempts(useCorrect);
        Log.Info($"Auto-Clicking word: {selected.Word} @ {selected.Instance}");
        player?.CreateNewPointVisualization(Flat(PointOf(selected.Index)));
        OnWordSelected.RaiseEvent(this, selected);
    }

    public IEnumerable<HandMove> Moves(bool useCorrect) =>
        Choose(useCorrect) is { } selected ? [new(Object, At: PointOf(selected.Index))] : [];

    WordInstanceArgs? Choose(bool useCorrect)
    {
        if (_possibleTargets.Count > 0) return useCorrect || OnlyAutomateCorrect ? TakeCorrect() : FindWrong();
        Log.Info($"{Object.Name} has completed automation.");
        return null;
    }

    /// <summary>Gives the auto-player the points of one right word or phrase, and of all that are wrong.</summary>
    /// <param name="splitWord">Each word of a phrase is a right one.</param>
    public void TrackWordsForAutomation(string targetWord, int targetOccurance, bool splitWord)
    {
        var words = targetWord.ToLowerInvariant().Split(' ', StringSplitOptions.RemoveEmptyEntries);
        TrackIncorrectWords(words, [targetOccurance]);
        _automationCorrectClickPoints.Clear();
        TrackCorrectWords(_returnClickedLetter || splitWord ? words : [targetWord], [targetOccurance]);
    }

    public void TrackWordsForAutomation(IList<string> correctWords, IList<int> occurrences)
    {
        TrackIncorrectWords([.. correctWords.Select(word => word.ToLowerInvariant())], occurrences);
        TrackCorrectWords(correctWords, occurrences);
    }

    /// <param name="correctWords">In lower case.</param>
    /// <param name="occurrences">Which occurrence of each is right: one for all, or one each; all are if there is none.</param>
    public void TrackIncorrectWords(IList<string> correctWords, IList<int> occurrences)
    {
        var seen = new Dictionary<string, int>();
        TrackIncorrect(word =>
        {
            var lower = word.ToLowerInvariant();
            var place = correctWords.IndexOf(lower);
            if (place < 0) return true;
            var occurrence = seen[lower] = seen.GetValueOrDefault(lower, -1) + 1;
            return occurrences.Count > 0 && occurrence != OccurrenceOf(place, occurrences);
        });
    }

    /// <summary>What the text lacks has no point.</summary>
    public void TrackCorrectWords(IList<string> correctWords, IList<int> occurrences)
    {
        foreach (var (i, word) in correctWords.Index())
            if (Find(word, OccurrenceOf(i, occurrences), _returnClickedLetter) is >= 0 and var place) TrackCorrect(CharacterAt(place));
    }

    /// <summary>Gives the auto-player the point of one right part of a word, and of all words without it.</summary>
    public void TrackSubstringForAutomation(string subString, int occurrence)
    {
        RemoveWordAutomationTracking();
        _automationCorrectClickPoints.Clear();
        TrackCorrect(FirstLetter_CharInfoSubstring(subString, occurrence));
        var holding = 0;
        TrackIncorrect(word => !word.Contains(subString, StringComparison.Ordinal) || holding++ != occurrence);
    }

    /// <summary>Takes all points back from the auto-player.</summary>
    public void RemoveWordAutomationTracking()
    {
        if (AutomationManager.Instance is not { } player) return;
        foreach (var point in _automationIncorrectClickPoints) player.Remove(Flat(point), ClickType.InCorrect);
        foreach (var point in _automationCorrectClickPoints) player.Remove(Flat(point), ClickType.Correct);
    }

    /// <summary>The next right word, as a click would select it; null when the text lacks it.</summary>
    WordInstanceArgs? TakeCorrect()
    {
        var left = _correctOptions.Where(_possibleTargets.Contains).ToList();
        var target = left[AutomateInOrder ? 0 : Chance.Int(0, left.Count)];
        _possibleTargets.Remove(target);
        if (CharacterOf(target) is >= 0 and var character)
            return new() { Word = LinkOf(character) is >= 0 and var link ? TextComponent.Layout.Links[link].Id : target.Word,
                Instance = target.Instance, Index = character };
        Log.Warning($"'{target.Word}'({target.Instance}) not found in text '{Text}'");
        return null;
    }

    /// <summary>Finds any word or letter that belongs to no right one; null when there is none.</summary>
    WordInstanceArgs? FindWrong()
    {
        var layout = TextComponent.Layout;
        var right = _correctOptions.Select(CharacterOf).ToHashSet();
        var phrases = _correctOptions.Select(target => target.Word.Split()).Where(parts => parts.Length > 1).SelectMany(parts => parts)
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        var wrong = new List<int>();
        foreach (var word in layout.Words)
        {
            if (_returnClickedLetter) wrong.AddRange(Enumerable.Range(word.First, word.Count).Where(letter => !right.Contains(letter)));
            else if (!word.Text.IsAmong(phrases) && !right.Contains(word.First)
                && !(LinkOf(word.First) is >= 0 and var link && right.Contains(layout.Links[link].First)))
                wrong.Add(word.First);
        }
        if (wrong.Count == 0) return null;
        var chosen = wrong[Chance.Int(0, wrong.Count)];
        return _returnClickedLetter ? Letter(chosen) : LinkOf(chosen) is >= 0 and var linked ? Link(linked) : Word(layout.WordOf(chosen));
    }

    /// <summary>Where a target begins: a word, some letters, or a link by its id. −1 when the text lacks it.</summary>
    int CharacterOf(TargetWord target)
    {
        var layout = TextComponent.Layout;
        var text = Find(target.Word, target.Instance, _returnClickedLetter);
        var character = text < 0 ? -1 : layout.CharacterOfText(text);
        if (_returnClickedLetter || Array.Exists(layout.Links, link => link.First == character && link.Id == target.Word)) return character;
        return Array.FindIndex(layout.Links, link => link.Id == target.Word) is >= 0 and var named ? layout.Links[named].First : character;
    }

    /// <summary>The innermost link that a character belongs to, or −1.</summary>
    int LinkOf(int character) => _returnClickedLetter ? -1
        : Array.FindLastIndex(TextComponent.Layout.Links, link => link.First <= character && character < link.First + link.Count);

    void TrackCorrect(TextCharacter character)
    {
        var point = CenterOfCharacter(character);
        AutomationManager.Instance.Live?.Track(Flat(point), ClickType.Correct);
        _automationCorrectClickPoints.Add(point);
    }

    void TrackIncorrect(Func<string, bool> isWrong)
    {
        _automationIncorrectClickPoints.Clear();
        foreach (var word in TextComponent.Layout.Words)
        {
            if (!isWrong(word.Text)) continue;
            var point = PointOf(word.First);
            AutomationManager.Instance.Live?.Track(Flat(point), ClickType.InCorrect);
            _automationIncorrectClickPoints.Add(point);
        }
    }

    Vector3 PointOf(int character) => CenterOfCharacter(TextComponent.Layout.Characters[character]);

    static int OccurrenceOf(int place, IList<int> occurrences) => occurrences.Count == 1
        ? occurrences[0] : occurrences.ElementAtOrDefault(place);

    static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
}
