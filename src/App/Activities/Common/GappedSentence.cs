using System.Text.RegularExpressions;

namespace NV.Activities;

/// <summary>A sentence of the dataset with room for a word at its gap, however the data write that: see <see cref="Gaps"/>.</summary>
public class GappedSentence : WordPicture
{
    /// <summary>What is shown in the gap.</summary>
    internal SceneObject _gap = null!;

    /// <summary>Letters that nobody sees, which keep room for the gap.</summary>
    internal string _room = "";

    /// <summary>The bubble around the sentence, if somebody says it.</summary>
    internal SpeechBubble? _bubble;

    /// <summary>
    /// Texts without a gap are shown, too. Elsewhere such a text is refused, since it may contain the answer; it is taken only if the
    /// answer is known and not in it: "What is the opposite of big?"
    /// </summary>
    internal bool _mayBeWhole;

    string _sentence = "", _missing = "";

    /// <summary>The missing word as the sentence wrote it.</summary>
    string _taken = "";

    /// <summary>The word that stands in the gap.</summary>
    internal string Filling { get; private set; } = "";

    /// <summary>Makes a sentence with a gap for data that have the texts before and after the word in two fields.</summary>
    public static string Of(string before, string after) =>
        $"{before} …{(after is "" or ['.' or '!' or '?', ..] ? "" : " ")}{(after == "" ? "." : after)}";

    /// <summary>Tells which word is missing in the next sentence. If that has no gap, one is made in the place of this word.</summary>
    public void Lack(string word) => _missing = word;

    /// <summary>Writes a word into the gap, in place of one that may be there.</summary>
    /// <param name="color">The colour behind the word.</param>
    public void Fill(string word, string color)
    {
        (_gap.IsActive, Filling) = (false, word);
        Write(_sentence.WithTile(Fitting(word), color));
    }

    /// <summary>Writes the whole sentence, with a mark on the word that was missing.</summary>
    public void Complete(string sentence, string word)
    {
        (_sentence, _gap.IsActive) = (sentence, false);
        Point([word]);
    }

    /// <summary>Marks words that tell what is missing.</summary>
    public void Point(string[] words)
    {
        _sentence = _sentence.MarkPhrases(words, "<mark=#FFDF7E padding=\"3,3,2,2\">");
        Open();
    }

    /// <summary>The sentence with a word in its gap.</summary>
    public string With(string word) => _sentence.Replace("…", Fitting(word), StringComparison.Ordinal);

    string Fitting(string word) => Gaps.Fitting(_sentence, word.Says(_missing) ? _taken : word);

    /// <summary>Adds a gap at the end of a question, or of the meaning of a word, for the word that is asked.</summary>
    private protected override string AsShown(string word)
    {
        var text = Gaps.Open(word, _missing);
        _taken = Gaps.Taken(word, _missing);
        var isQuestion = text != ""
            && !text.Contains('…') && _missing != "" && !text.Contains(_missing, StringComparison.OrdinalIgnoreCase);
        _id = isQuestion ? word : "";
        return isQuestion ? text + " …" : text;
    }

    protected override void OnShown()
    {
        (_sentence, Filling) = (Word, "");
        var start = Word.IndexOf('…', StringComparison.Ordinal);
        _gap.IsActive = start >= 0;
        if (start < 0 && Word != "" && _missing == "" && !_mayBeWhole) throw new InvalidDataException($"'{Word}' has no gap.");
        Open();
        if (start < 0) return;
        var layout = _word.GetForcedTextInfo();
        var room = layout.BoxOf(layout.CharacterOfText(start), _room.Length);
        _gap.Position = _word.Object.ToWorld(new(room.Center, 0)) with { Z = _gap.Position.Z };
        _gap.LocalScale = new Vector3(Math.Min(1, room.Width / _gap.Get<BoxCollider>()!.Size.X)); // where a long text is smaller
    }

    void Open() => Write(_sentence.Replace("…", $"<alpha=#00>{_room}<alpha=#FF>", StringComparison.Ordinal));

    void Write(string text)
    {
        if (_bubble.Live is { } bubble) bubble.Show(text);
        else _word.Text = text;
    }
}
