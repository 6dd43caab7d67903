using System.Globalization;
using NV.Input;

namespace NV.Common;

/// <summary>
/// Lets the student cut the word of the label beside it into two parts, by a splitter that is dragged along the word. The label shows the
/// cut by a character that takes up room and can't be seen, so the word itself must not have that one.
/// </summary>
public class WordSplitter : Component
{
    const string SPLIT_CHAR = ".", SPLIT_TAGS = "<alpha=#00>{0}<alpha=#FF>";

    /// <summary>The auto-player aims this much before an "l", which is hardly wider than the gap.</summary>
    const float NarrowLetter = 0.075f;

    /// <summary>How far the splitter is above the label.</summary>
    public float YOffset;

    public Clickable SplitterSprite = null!;

    /// <summary>How wide each letter is, in font sizes, where letters stand on things; 0 where each has its own width.</summary>
    internal float _cell;

    /// <summary>How much room the splitter has between two letters, in font sizes; 0 where it has a letter's.</summary>
    internal float _gap;

    SmartText? _textObject;
    int _splitIndex;
    Vector3 _startPosition, _startClick;
    PointerEvent? _pointer;

    public string CompleteWord { get; private set; } = "";

    /// <summary>What stands before the cut, and what after it.</summary>
    public string[] WordParts => [CompleteWord[..SplitPlace], CompleteWord[SplitPlace..]];

    int SplitPlace => Math.Min(_splitIndex, CompleteWord.Length);
    SceneObject Splitter => SplitterSprite.Object;
    SmartText TextObject => _textObject.Live ?? (_textObject = Get<SmartText>()!);

    /// <summary>The number of letters before the cut.</summary>
    public int GetSplitIndex() => _splitIndex;

    /// <summary>Shows another word, in one piece.</summary>
    public void ChangeWord(string word)
    {
        TextObject.SetBaseText(InCells(word));
        Begin();
    }

    public void SplitText(int index)
    {
        var word = TextObject.Text.Replace(SPLIT_CHAR, "", StringComparison.Ordinal);
        _splitIndex = Math.Clamp(index, 0, word.Length);
        TextObject.SetBaseText(InCells(word.Insert(_splitIndex, Cells(_gap, string.Format(null, SPLIT_TAGS, SPLIT_CHAR)))));
    }

    public void MoveSplitterToSplit()
    {
        if (Letters is { Length: > 0 } letters) SetSplitterLocation(ToWorld(letters[_splitIndex].Box.Center.X));
    }

    /// <summary>Puts the splitter at a place, or at the nearer end of the word.</summary>
    public void SetSplitterLocation(float splitterX)
    {
        if (Letters is not { Length: > 0 } letters) return;
        splitterX = Math.Clamp(splitterX, ToWorld(letters[0].Box.Left), ToWorld(letters.Max(static letter => letter.Box.Right)));
        Splitter.Position = new(splitterX, Object.Position.Y + YOffset, Splitter.Position.Z);
    }

    /// <summary>Moves the cut towards the splitter, by one letter at most.</summary>
    public void SplitAtSplitter()
    {
        var letters = Letters;
        var (i, splitter) = (_splitIndex, Object.ToLocal(Splitter.Position).X);
        var right = i < letters.Length - 1 ? LeftOf(letters[i]) + WidthOf(letters[i + 1]) : float.MaxValue;
        var left = i >= 1 ? RightOf(letters[i]) - WidthOf(letters[i - 1]) : float.MinValue;
        SplitText(splitter > right ? i + 1 : splitter < left ? i - 1 : i);
    }

    public void MoveSplitterRight() => MoveSplitter(float.MaxValue);
    public void MoveSplitterLeft() => MoveSplitter(float.MinValue);

    /// <summary>The way of the splitter over the letters up to this one.</summary>
    public Vector2[] GetSplitDragPoints(int index) =>
        [.. Letters.Take(index + 1).Select(letter => new Vector2(ToWorld(RightOf(letter)), Splitter.Position.Y))];

    /// <summary>
    /// Where the splitter has to be for a cut after a character; with the cut at the start, that is after this many letters.
    /// </summary>
    public Vector3 GetAutomationSplitPoint(int index)
    {
        var letters = Letters;
        if (index < 0 || index + 1 >= letters.Length)
        {
            Log.Error("Index is out of bounds for charInfo[index+1] in GetAutomationSplitPoint. "
                + "Cannot split on the last letter in string.");
            return Splitter.Position;
        }
        var middle = (RightOf(letters[index]) + LeftOf(letters[index + 1])) / 2;
        var before = TextObject.TextComponent.Layout.Read(index + 1) == "l" ? NarrowLetter : 0;
        return Splitter.Position with { X = ToWorld(middle) - before };
    }

    /// <summary>How many letters are before a point.</summary>
    internal int CutAt(float x) => Letters.Where((letter, i) => i != _splitIndex && ToWorld(letter.Box.Center.X) < x).Count();

    protected override void Created()
    {
        Begin();
        TextObject.TextChanged += OnTextChanged;
        SplitterSprite.DragStart += OnDragStart;
        SplitterSprite.Drag += OnDrag;
        SplitterSprite.DragEnd += OnDragEnd;
        Splitter.GetOrAdd<KeyboardSplitting>().Splitter = this;
    }

    protected override void Destroyed()
    {
        TextObject.TextChanged -= OnTextChanged;
        SplitterSprite.DragStart -= OnDragStart;
        SplitterSprite.Drag -= OnDrag;
        SplitterSprite.DragEnd -= OnDragEnd;
    }

    /// <summary>Places a splitter that was let go while input was off as if that had been heard.</summary>
    protected override void LateUpdate()
    {
        if (_pointer is { IsDragging: false } pointer) SplitterSprite.OnEndDrag(pointer, force: true);
    }

    // A letter on a thing is as wide as that, and not as what is drawn of it.
    float LeftOf(TextCharacter letter) => _cell == 0 ? letter.Box.Left : letter.Left;
    float RightOf(TextCharacter letter) => _cell == 0 ? letter.Box.Right : letter.Right;
    float WidthOf(TextCharacter letter) => RightOf(letter) - LeftOf(letter);

    TextCharacter[] Letters => TextObject.ForcedTextInfo.Characters;

    void OnTextChanged(object? sender, TextChangedArgs e) => Begin();

    void OnDragStart(object? sender, PointerEventArgs e)
    {
        if (!IsOn || Camera.Main is not { } camera) return;
        // a fast finger is far from there by now
        (_startClick, _startPosition) = (camera.ScreenToWorld(e.EventData!.PressPosition), Splitter.Position);
        _pointer = e.EventData.IsDragging ? e.EventData : null;
        e.EventData.Use();
    }

    void OnDrag(object? sender, PointerEventArgs e)
    {
        if (!IsOn || Camera.Main is not { } camera) return;
        SetSplitterLocation(_startPosition.X + camera.ScreenToWorld(e.EventData!.Position).X - _startClick.X);
        for (int before = _splitIndex, way = 0; ; before = _splitIndex) // a fast finger passes several letters at once
        {
            SplitAtSplitter();
            if (_splitIndex == before || _splitIndex - before == -way) break; // beside a narrow letter both places are right
            way = _splitIndex - before;
        }
        e.EventData.Use();
    }

    void OnDragEnd(object? sender, PointerEventArgs e)
    {
        _pointer = null;
        if (IsOn) e.EventData!.Use();
    }

    void Begin()
    {
        CompleteWord = TextObject.Text;
        Get<ScreenReaderElement>()?.Text = CompleteWord; // in one piece
        SplitText(0);
        SetSplitterLocation(float.MinValue);
    }

    void MoveSplitter(float towards)
    {
        SetSplitterLocation(towards);
        SplitAtSplitter();
        MoveSplitterToSplit();
    }

    string InCells(string word) => Cells(_cell, word);

    static string Cells(float width, string text) =>
        width == 0 ? text : string.Create(CultureInfo.InvariantCulture, $"<mspace={width}em>{text}</mspace>");

    float ToWorld(float x) => Object.ToWorld(new(x, 0, 0)).X;
}
