using System.Globalization;
using AssetBundles;
using NV.Common.Yieldables;
using NV.Input;

namespace NV.Activities.DecodableBooks;

/// <summary>
/// A page of a book, and how it is read aloud. Open, it has two sides, left and right of the fold, which turn one after the other.
/// </summary>
public class DecodablePage : Component
{
    internal Image _bgImage;

    /// <summary>The side with the text. Without one, the page turns as a whole.</summary>
    internal SceneObject? _right;

    /// <summary>The page's left half; a cover has none.</summary>
    internal SceneObject? _left;

    /// <summary>What lights up the word that is being read; the text's own highlight if there is none.</summary>
    internal Color? _readingColor;

    readonly List<SceneObject> _hotSpots = [];
    List<TextBox> _textBoxes = [];
    DecodableBookBase? _decodableBook;
    int _reading; // counts up when reading begins or is broken off

    public int WordsOnPage { get; private set; }
    public List<SceneObject> HotSpots => _hotSpots;
    internal IReadOnlyList<TextBox> TextBoxes => _textBoxes;

    /// <summary>The side of the page where the texts stand.</summary>
    internal SceneObject TextSide => _right.Live ?? Object;

    public void Init(DecodableBookBase book, List<TextBox> textBoxes)
    {
        (_decodableBook, _textBoxes) = (book, textBoxes);
        WordsOnPage = textBoxes.Sum(static box => box.BoxSmartText.Count());
        foreach (var box in textBoxes) box.BoxSmartText.OnWordSelected += box.OnWordSelected;
    }

    public void UnHighlightAll()
    {
        foreach (var box in _textBoxes) box.BoxSmartText.UnHighlight(HighlightType.Mark);
    }

    /// <summary>Passes on a click on a word, but not while pages turn.</summary>
    public void WordClicked(SmartText smrtText, int boxNumber, string word, int occurance, string? altFile)
    {
        if (_decodableBook.Live is { IsTurning: false } book) book.WordClicked(smrtText, boxNumber, word, occurance, altFile);
    }

    /// <summary>Reads all texts, line by line; each word lights up.</summary>
    public IEnumerator<Wait> ReadPage()
    {
        var reading = ++_reading;
        for (var box = 0; box < _textBoxes.Count && reading == _reading; box++)
        {
            var text = _textBoxes[box].BoxSmartText;
            var highlighter = text.Object.Add(new CuePointHighlighter());
            try
            {
                yield return Wait.Frame;
                for (var line = 0; line < _textBoxes[box].Lines.Count && reading == _reading; line++)
                {
                    TimerManager.Instance.Live?.RestartTimeoutTimer(false);
                    var clip = Load<AudioClip>(box, line, "");
                    var cues = Load<TextAsset>(box, line, ".json");
                    while (!clip.IsComplete() || !cues.IsComplete()) yield return Wait.Frame;
                    if (clip.Result == null || reading != _reading) continue;
                    highlighter.IsOn = true;
                    var sound = AudioManager.Instance!.PlayAudioOnChannel(clip.Result, AudioChannel.SingleSound,
                        audioSourceCallback: source => Follow(highlighter, source, text, cues.Result));
                    while (!sound.IsComplete()) yield return Wait.Frame;
                }
            }
            finally { highlighter.Live?.Destroy(); } // also if nobody listens any more
        }
    }

    /// <summary>Stops only the reading that is going on now.</summary>
    public void AbortReadPage()
    {
        _reading++;
        foreach (var box in _textBoxes) box.BoxSmartText.Get<CuePointHighlighter>()?.Destroy();
    }

    /// <summary>Reads one line, which lights up as a whole. A line that doesn't exist is left out.</summary>
    /// <param name="lineNumber">From 0, like the text's.</param>
    public IEnumerator<Wait> ReadLine(int lineNumber, int boxNumber)
    {
        if (!HasLine(lineNumber, boxNumber))
        {
            Log.Warning($"Page {_decodableBook!.NumberOf(this)} has no line {lineNumber + 1} in a text {boxNumber + 1}.");
            yield break;
        }
        var box = _textBoxes[boxNumber];
        var clip = Load<AudioClip>(boxNumber, lineNumber, "");
        while (!clip.IsComplete()) yield return Wait.Frame;
        LightLine(lineNumber, boxNumber, isFurther: false);
        if (clip.Result != null)
        {
            var sound = AudioManager.Instance!.PlayAudioOnChannel(clip.Result, AudioChannel.SingleSound);
            while (!sound.IsComplete()) yield return Wait.Frame;
        }
        box.BoxSmartText.UnHighlight(HighlightType.Mark);
    }

    /// <param name="isFurther">What is lit already stays so.</param>
    public void LightLine(int lineNumber, int boxNumber, bool isFurther)
    {
        if (!HasLine(lineNumber, boxNumber)) return;
        var lines = _textBoxes[boxNumber].Lines.ConvertAll(SmartText.StripTags);
        _textBoxes[boxNumber].BoxSmartText.HighlightSubstring(lines.Take(lineNumber).Sum(static line => line.Length),
            lines[lineNumber].Length, _readingColor, isFurther, HighlightType.Mark);
    }

    bool HasLine(int lineNumber, int boxNumber) => _textBoxes.ElementAtOrDefault(boxNumber)?.Lines.ElementAtOrDefault(lineNumber) != null;

    protected override void Destroyed()
    {
        foreach (var box in _textBoxes) box.BoxSmartText.Live?.OnWordSelected -= box.OnWordSelected;
    }

    void Follow(CuePointHighlighter highlighter, AudioSource? source, SmartText text, TextAsset? cues) =>
        highlighter.Live?.Setup(source, text, cues, false, _readingColor, false, null, 0, false);

    ResultYieldable<T> Load<T>(int box, int line, string ending) where T : Asset =>
        AssetBundleManager.Instance!.LoadAssetAsync<T>(string.Create(CultureInfo.InvariantCulture,
            $"page{_decodableBook!.NumberOf(this)}_box{box + 1}_line{line + 1}{ending}"), supressFileNotFound: true);

    /// <summary>A word of a text, and which of its occurrences there, from 0.</summary>
    public readonly record struct WordInstance(string Word, int Instance);

    /// <summary>A text on the page.</summary>
    /// <param name="lines">In the order in which they are read.</param>
    public sealed class TextBox(DecodablePage master, SmartText text, List<string> lines)
    {
        readonly DecodablePage _master = master;

        public SmartText BoxSmartText => text;
        public List<string> Lines => lines;

        /// <summary>The text with the tags that it came with.</summary>
        internal string Source { get; } = text.HtmlEncodedText;

        /// <summary>The clips of words that sound otherwise here; the first one counts.</summary>
        public List<(WordInstance Word, string Clip)> AlternativeAudio { get; } = [];

        internal void OnWordSelected(object? sender, WordInstanceArgs args)
        {
            var (word, clip) = AlternativeAudio.Find(other => other.Word.Instance == args.Instance
                && other.Word.Word.Equals(args.Word, StringComparison.InvariantCultureIgnoreCase));
            _master.WordClicked(text, 0, word.Word ?? args.Word, args.Instance, clip);
        }
    }
}
