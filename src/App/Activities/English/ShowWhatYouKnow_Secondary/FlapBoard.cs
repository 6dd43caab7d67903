namespace NV.Activities.ShowWhatYouKnow_Secondary;

/// <summary>
/// A board of a station with a sentence on its rows. Its gap has a flap for each letter of the longest answer, which turn over one after
/// the other.
/// </summary>
public class FlapBoard : WordPicture
{
    const float TurnTime = 0.12f, Step = 0.05f, Smallest = 0.65f;

    /// <summary>What the board can show: a sentence for each word.</summary>
    internal string[] _words = [], _sentences = [];

    /// <summary>The rows of text from top to bottom; a row with the gap has text before and after it.</summary>
    internal Label[] _before = [], _after = [];

    /// <summary>The flaps. Each has a letter, and what is seen while it turns.</summary>
    internal SceneObject[] _flaps = [];

    /// <summary>How much room a flap and a space take, and a row has.</summary>
    internal float _flapWidth, _space, _rowWidth;

    Routine? _turning;
    int _count;

    /// <summary>The sentence of a word. Makes room for the longest of three answers.</summary>
    /// <returns>The sentence that the first one fits; for a word without one, that it is to be found.</returns>
    public string SentenceFor(string word, string wrong1, string wrong2)
    {
        _count = Math.Min(_flaps.Length, new[] { word, wrong1, wrong2 }.Max(answer => answer.Length));
        return _sentences.ElementAtOrDefault(Array.FindIndex(_words, word.Says)) ?? $"Find the word “{word}”.";
    }

    /// <summary>Turns the flaps until they show a word.</summary>
    public void Turn(string word)
    {
        Read(word);
        _turning?.Stop();
        _turning = Start(TurnAll(word));
    }

    protected override void OnShown()
    {
        _turning?.Stop();
        Read("_");
        Show("", float.MaxValue);
        var size = 1f;
        while (!Write(_rowWidth / size) && size > Smallest) size -= 0.05f;
        Object.LocalScale = new(size, size, 1);
    }

    /// <summary>Writes the sentence in rows of a width. False if the last one is longer.</summary>
    bool Write(float rowWidth)
    {
        foreach (var flap in _flaps) flap.IsActive = false;
        foreach (var text in _before.Concat(_after)) text.Text = "";
        var (row, width, hasGap) = (0, 0f, false);
        foreach (var part in Word.Split(' '))
        {
            var isGap = part.Contains('…', StringComparison.Ordinal);
            var wide = isGap ? _count * _flapWidth + WidthOf(part.Replace("…", "", StringComparison.Ordinal)) : WidthOf(part);
            if (width + _space + wide > rowWidth && row < _before.Length - 1)
            {
                Place(row++, width, hasGap);
                (width, hasGap) = (0, false);
            }
            width += width > 0 ? _space + wide : wide;
            var text = hasGap || isGap ? _after[row] : _before[row];
            var added = part.Replace("…", "", StringComparison.Ordinal);
            text.Text += text.Text == "" || added == "" ? added : " " + added;
            hasGap |= isGap;
        }
        Place(row, width, hasGap);
        return width <= rowWidth;
    }

    /// <summary>Lets the screen reader say rows and flaps as one sentence.</summary>
    void Read(string word) => Get<ScreenReaderElement>()?.Text = Word.Replace("…", word, StringComparison.Ordinal);

    /// <summary>Brings a row into the middle of the board.</summary>
    void Place(int row, float width, bool hasGap)
    {
        var (before, after, left) = (_before[row], _after[row], -width / 2);
        before.Object.LocalPosition = before.Object.LocalPosition with { X = left };
        if (!hasGap) return;
        if (before.Text != "") left += before.PreferredSize.X + _space;
        foreach (var flap in _flaps.Take(_count))
        {
            flap.IsActive = true;
            flap.LocalPosition = new(left + _flapWidth / 2, before.Object.LocalPosition.Y, flap.LocalPosition.Z);
            left += _flapWidth;
        }
        var isClose = after.Text is ['.' or ',' or ':' or ';' or '?' or '!', ..];
        after.Object.LocalPosition = after.Object.LocalPosition with { X = isClose ? left : left + _space };
    }

    float WidthOf(string text)
    {
        var measure = _before[^1].Text;
        _before[^1].Text = text;
        var width = text == "" ? 0 : _before[^1].PreferredSize.X;
        _before[^1].Text = measure;
        return width;
    }

    IEnumerator<Wait> TurnAll(string word)
    {
        for (var time = 0f; time < _count * Step + TurnTime; time += Clock.Delta)
        {
            Show(word, time);
            yield return Wait.Frame;
        }
        Show(word, float.MaxValue);
    }

    void Show(string word, float time)
    {
        for (var i = 0; i < _count && time >= i * Step; i++)
        {
            var isTurning = time < i * Step + TurnTime;
            _flaps[i].Child("Turning")!.IsActive = isTurning;
            _flaps[i].GetBelow<Label>(withInactive: true)!.Text = isTurning || i >= word.Length ? "" : word[i].ToString();
        }
    }
}
