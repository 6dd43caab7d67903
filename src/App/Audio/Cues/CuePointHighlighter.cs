using System.Text.RegularExpressions;

namespace NV.Input;

/// <summary>Lights up the word of a text that the voice is saying: by its name, or one after another when the marks only count.</summary>
public partial class CuePointHighlighter : Component
{
    /// <summary>How many letters a word has at most: longer names are phrases, and taken as they stand.</summary>
    const int LongestWord = 10;

    const float ScrollTime = 0.4f;

    /// <summary>The names that sound editors give to marks if nobody names them.</summary>
    static readonly string[] _countingNames = ["Cue 01", "Cue01", "cue1", "Cue1", "Marker 01", "Marker 1", "NoLabel"];

    internal AudioSource? _audioSource;
    internal SmartText? _smartText;
    internal TextAsset? _cuePointJson;

    /// <summary>The place in the text from which words are looked for.</summary>
    public int StartIndex;

    /// <summary>Whether another text is being read. The same words may stand in this one, but must not light up.</summary>
    internal bool _isAside;

    /// <summary>Whether the voice asks or helps, with words that may stand in this text, too: whoever reads keeps the place.</summary>
    bool _isOther;

    readonly Dictionary<string, int> _wordCounts = [];
    List<string> _sequentialWords = [];
    int _sequentialWordIndex;
    bool _sequentialNames, _useSentenceHighlights, _isReading;
    bool? _cachedForceClearWordArrayState;
    Color? _color;

    [GeneratedRegex(@"\D+(?=\d)")]
    private static partial Regex _wordNoNumber { get; }

    [GeneratedRegex(@"[a-zA-Z]+(?=\d)?")]
    private static partial Regex _wordHasAlphaAndNumeric { get; }

    [GeneratedRegex(@"(?:\d+,?)+")]
    private static partial Regex _getNumber { get; }

    [GeneratedRegex(@":|\d+[.]\d+|-\d+")]
    private static partial Regex _isSpecialNumber { get; }

    /// <summary>Follows a sound that is about to play.</summary>
    /// <param name="reset">False when it goes on with a text that an earlier clip began.</param>
    /// <param name="forceSequential">Takes the words in their order, whatever the marks say.</param>
    /// <param name="startIndex">The mark whose name tells whether they only count.</param>
    public void Setup(AudioSource? audioSource, SmartText? smartText, TextAsset? cuePointJson, bool reset, Color? color,
        bool forceSequential, int[]? cuesToRemove, int startIndex, bool useSentenceHighlights)
    {
        (_audioSource, _smartText, _cuePointJson, _color, _useSentenceHighlights) = (audioSource, smartText, cuePointJson, color,
            useSentenceHighlights);
        if (audioSource == null || smartText == null || cuePointJson == null) return;
        _cachedForceClearWordArrayState ??= smartText.ForceClearWordArray;
        smartText.ForceClearWordArray = false;
        var cues = CuePointManager.Instance?.CuePointCalculate(audioSource, cuePointJson, cuesToRemove) ?? [];
        if (cues.Length > 0 && (forceSequential || _countingNames.Contains(cues.ElementAtOrDefault(startIndex)?.Name)))
        {
            _sequentialNames = true;
            if (reset) _sequentialWordIndex = 0;
            _sequentialWords = smartText.Words();
        }
        if (reset) _wordCounts.Clear();
    }

    public void Unhighlight()
    {
        if (_smartText != null) _smartText.UnHighlight(HighlightType.Mark);
    }

    /// <summary>Counts words anew, as the text is read from its beginning.</summary>
    public void ClearWordCounts()
    {
        _wordCounts.Clear();
        _sequentialWordIndex = 0;
    }

    public void DeleteFromWordCounts(string word) => _wordCounts.Remove(word);
    public void UpdateWordCounts(string word) => Count(word.ToLowerInvariant());
    public void AdvanceSequentialWordIndex(int amount) => _sequentialWordIndex += amount;

    protected override void Created()
    {
        Setup(_audioSource, _smartText.Live ?? Get<SmartText>(), _cuePointJson, true, null, false, null, 0, false);
        if (CuePointManager.Instance is not { } manager) return;
        manager.CuePointInfo += HighlightCue;
        manager.TakenBack += TakeBack;
        manager.Passed += Pass;
        manager.EnableInfo += SetEnabled;
        manager.LastCueReached += EndReading;
        manager.AudioComplete += EndReading;
        manager.CountsReset += BeginReading;
    }

    protected override void Destroyed()
    {
        Unhighlight();
        if (_smartText != null) _smartText.ForceClearWordArray = _cachedForceClearWordArrayState ?? _smartText.ForceClearWordArray;
        if (CuePointManager.Instance is not { } manager) return;
        manager.CuePointInfo -= HighlightCue;
        manager.TakenBack -= TakeBack;
        manager.Passed -= Pass;
        manager.EnableInfo -= SetEnabled;
        manager.LastCueReached -= EndReading;
        manager.AudioComplete -= EndReading;
        manager.CountsReset -= BeginReading;
    }

    /// <summary>Whether it marks what a source says. One that was given a sound of its own leaves others alone.</summary>
    bool Follows(AudioSource? source) => _audioSource.Live == null || ReferenceEquals(_audioSource, source);

    void HighlightCue(object? sender, CuePointArgs cue)
    {
        if (cue.Type == CuePointTypes.Subtitle) _isOther = _smartText.Live?.Text.FindPhrases([cue.Name]).Count == 0;
        if (!IsWord(cue)) return;
        if (NextWord(cue) is not { Length: > 0 } word) return;
        _isReading = true;
        var occurrence = CountWithParts(word);
        if (_useSentenceHighlights) _smartText!.MarkSentence(word, occurrence, _color, StartIndex);
        else _smartText!.MarkWord(word, occurrence, _color, StartIndex);
        KeepInSight(word, occurrence);
    }

    bool IsWord(CuePointArgs cue) => !_isAside && Follows(cue.Source) && _smartText != null
        && cue.Type is (CuePointTypes.Legacy or CuePointTypes.Highlight);

    string? NextWord(CuePointArgs cue) =>
        _sequentialNames ? _sequentialWords.ElementAtOrDefault(_sequentialWordIndex++) : WordOf(cue.Name);

    /// <summary>Counts a word that won't be marked any more: the next clip goes on after it.</summary>
    void Pass(object? sender, CuePointArgs cue)
    {
        if (IsWord(cue) && NextWord(cue) is { Length: > 0 } word) CountWithParts(word);
    }

    void TakeBack(object? sender, CuePointArgs cue)
    {
        if (!IsWord(cue)) return;
        var word = _sequentialNames ? _sequentialWords.ElementAtOrDefault(--_sequentialWordIndex) : WordOf(cue.Name);
        if (!string.IsNullOrEmpty(word)) CountWithParts(word, -1);
    }

    /// <summary>
    /// Scrolls the page along with the voice, unless the student is looking at another part of it, pulls it or taps a phrase.
    /// </summary>
    void KeepInSight(string word, int occurrence)
    {
        const float Moment = 1;
        if (_isOther || _smartText!.Get<LinkedPassage>() is { IsPressed: true }
            || _smartText.Object.GetAbove<ScrollView>() is not { Viewport: { } window } view || Clock.RealNow - view.PulledAt < Moment
            || _smartText.WordRectFrom(word, occurrence, StartIndex) is not { } place) return;
        var corners = window.WorldCorners();
        float end = corners[0].Y, middle = (end + corners[2].Y) / 2;
        if (place.Top < middle && place.Top > end - place.Height) view.ScrollTo(new Vector3(place.Center, 0), ScrollTime);
    }

    void SetEnabled(object? sender, EnableStatus status)
    {
        if (Follows(status.Source)) IsOn = status.isEnable;
    }

    /// <summary>Ends the marking of what was read. Other voices end, too, and other marks in the text stay.</summary>
    void EndReading(object? sender, EventArgs e)
    {
        if (e is CuePointArgs cue && !Follows(cue.Source)) return;
        if (_isReading) Unhighlight();
        _isReading = _isOther = false;
    }

    void BeginReading(object? sender, EventArgs e) => ClearWordCounts();

    /// <summary>Counts a word with its parts: looked for alone, these will be found in it, too.</summary>
    int CountWithParts(string word, int change = 1)
    {
        var key = word.ToLowerInvariant();
        if (key.IndexOf('-') is >= 0 and var hyphen) Count(key[..hyphen], change);
        if (key.LastIndexOfAny(['\'', '’']) is >= 0 and var apostrophe) Count(key[(apostrophe + 1)..], change);
        return Count(key, change);
    }

    /// <summary>Counts a word, and returns how often it came before.</summary>
    int Count(string word, int change = 1)
    {
        var count = _wordCounts.GetValueOrDefault(word);
        _wordCounts[word] = count + change;
        return count;
    }

    /// <summary>Marks of one name are told apart by numbers: "cat2" is the word "cat".</summary>
    static string WordOf(string name)
    {
        if (name.Length > LongestWord) return name;
        var isWord = _wordHasAlphaAndNumeric.IsMatch(name) && !name.Equals("mp3", StringComparison.OrdinalIgnoreCase);
        var match = isWord ? _wordNoNumber.Match(name) : _isSpecialNumber.IsMatch(name) ? Match.Empty : _getNumber.Match(name);
        return match.Success ? match.Value : name;
    }
}
