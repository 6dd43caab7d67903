namespace NV.Engine;

// What is seen of the text, and where a pointer hits it.
public sealed partial class TextField
{
    const char Dot = '•';
    const string DotStyle = "<font=\"Quicksand Bold\"><size=135%>"; // a reading face has small dots
    const float BlinkTime = 0.53f, DoubleClickTime = 0.4f, CaretWidth = 3, CaretHeight = 1.15f;

    double _shownSince, _clickedAt;
    int _clicks;

    /// <summary>Where the caret is on the screen, in pixels from the bottom left: the system puts its own windows beside it.</summary>
    public Rect CaretOnScreen
    {
        get
        {
            var (view, caret, place) = (Canvas.ViewOf(_label.Object), CaretBox, _label.Object);
            Vector3 low = view.ToScreen(place.ToWorld(new(caret.Left, caret.Bottom, 0))),
                high = view.ToScreen(place.ToWorld(new(caret.Right, caret.Top, 0)));
            return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
        }
    }

    /// <summary>
    /// Shows the text as it is now. The field does so by itself: only whoever measures the label after changing it needs this.
    /// </summary>
    public void ShowText()
    {
        if (_label == null) return;
        var text = _isPassword ? new string(Dot, _text.Length) : _text;
        var composition = _composition == "" ? "" : $"<u>{Plain(_composition)}</u>";
        _label.Wrap = _isMultiline;
        // The space at the end gives the caret a place after the last letter, also on an empty line.
        _label.Text = $"{(_isPassword ? DotStyle : "")}{Plain(text[.._caret])}{composition}{Plain(text[_caret..])} ";
        Placeholder?.IsActive = _text == "" && _composition == "";
        ShowCaret();
    }

    public override void PointerDown(PointerEvent e)
    {
        base.PointerDown(e);
        if (!IsUsable || !IsMain(e)) return;
        _clicks = Clock.RealNow - _clickedAt < DoubleClickTime ? _clicks + 1 : 1;
        _clickedAt = Clock.RealNow;
        var place = PlaceAt(e);
        if (_clicks == 1) Select(place, place);
        else if (_clicks == 2 && !_isPassword) Select(WordBefore(Behind(place)), EndOfWord(place));
        else SelectAll();
    }

    void IDragStart.DragStart(PointerEvent e) => e.Use();

    void IDrag.Drag(PointerEvent e)
    {
        if (!IsUsable || !IsMain(e)) return;
        e.Use();
        Select(_anchor, PlaceAt(e));
    }

    void IPointerScroll.PointerScroll(PointerEvent e)
    {
        if (!_isMultiline || Limits(1) is var (low, high) && low == high) return;
        e.Use();
        Scroll(_scroll - new Vector2(0, e.Scroll.Y * 2 * _label.Size));
    }

    protected override void Created()
    {
        if (Area.Object != Object) Area.Object.GetOrAdd<Clip>();
        Area.Object.GetOrAdd<TextMarks>()._field = this;
        ScrollBar?.Changed += FollowBar;
    }

    protected override void SwitchedOn()
    {
        base.SwitchedOn();
        ShowText();
    }

    protected override void OnFocus(bool isFocused)
    {
        _composition = "";
        ShowText();
        Callbacks.Raise(isFocused ? FocusTaken : FocusLeft, this, EventArgs.Empty);
    }

    private protected override bool AlwaysShowsFocus => true;

    internal TextLayout Layout => _label.Layout;

    /// <summary>Whether the caret is seen now: it goes on and off, and stays on while it moves.</summary>
    internal bool IsCaretSeen => IsFocused && (int)((Clock.RealNow - _shownSince) / BlinkTime) % 2 == 0;

    /// <summary>The box of the caret, in the label's space, as are all boxes here.</summary>
    internal Rect CaretBox
    {
        get
        {
            var layout = Layout;
            var character = layout.Characters[CharacterAt(_caret + _composition.Length)];
            var line = layout.Lines[character.Line].Box;
            var height = Math.Min(line.Height, CaretHeight * _label.Size);
            var left = character.Left - CaretWidth / 2;
            if (_isMultiline && _label.Object.Rectangle!.Rect is var area) // also before a line, and after a full one
                left = Math.Clamp(left, area.Left, area.Right - CaretWidth);
            return new(left, line.Center.Y - height / 2, CaretWidth, height);
        }
    }

    /// <summary>The boxes behind the selected text: one for each line that has a part of it.</summary>
    internal IEnumerable<Rect> SelectionBoxes()
    {
        var layout = Layout;
        int first = CharacterAt(Math.Min(_caret, _anchor)), end = CharacterAt(Math.Max(_caret, _anchor));
        foreach (var line in layout.Lines)
        {
            int from = Math.Max(first, line.First), to = Math.Min(end - 1, line.Last);
            if (from <= to) yield return Rect.FromEdges(layout.Characters[from].Left, line.Box.Bottom, layout.Characters[to].Right,
                line.Box.Top);
        }
    }

    Rectangle Area => _label.Object.Parent!.Rectangle!;

    /// <summary>A space without width makes plain text of what looks like a tag, and is no part of the text itself.</summary>
    static string Plain(string text) => text.Replace("<", "<\u200B");

    int CharacterAt(int place) => Math.Min(Layout.CharacterOfText(place), Layout.Characters.Length - 1);

    int LineOf(int place) => Layout.Characters[CharacterAt(place)].Line;

    int PlaceAt(PointerEvent e)
    {
        var point = Canvas.ViewOf(_label.Object).PointOn(_label.Object, e.Position);
        var line = 0;
        while (line + 1 < Layout.Lines.Length && Layout.Lines[line].Box.Bottom > point.Y) line++;
        return PlaceOnLine(line, point.X);
    }

    /// <summary>The place between two letters that is nearest; beyond the first and the last line, their ends.</summary>
    int PlaceOnLine(int number, float x)
    {
        var layout = Layout;
        if (number < 0) return 0;
        if (number >= layout.Lines.Length) return _text.Length;
        var line = layout.Lines[number];
        var at = line.First;
        while (at < line.Last && (layout.Characters[at].Left + layout.Characters[at].Right) / 2 < x) at++;
        return Math.Min(layout.TextOf(at), _text.Length);
    }

    /// <summary>Scrolls so far that the caret is seen; a line that nobody writes in shows its beginning.</summary>
    void ShowCaret()
    {
        _shownSince = Clock.RealNow;
        if (_label == null || !Object.IsActiveInScene) return;
        if (!IsFocused)
        {
            Scroll(_isMultiline ? _scroll : new(float.MaxValue, 0));
            return;
        }
        var area = Area.Rect;
        Rect caret = CaretBox.Offset(Home), line = Layout.Lines[LineOf(_caret)].Box.Offset(Home);
        Scroll(new(Between(_scroll.X, area.Left - caret.Left, area.Right - caret.Right),
            Between(_scroll.Y, area.Bottom - line.Bottom, area.Top - line.Top)));
    }

    /// <summary>The label's place in the area when nothing is scrolled.</summary>
    Vector2 Home => new Vector2(_label.Object.LocalPosition.X, _label.Object.LocalPosition.Y) - _scroll;

    /// <summary>How far the label may be moved: not at all while its text fits.</summary>
    (float Low, float High) Limits(int axis)
    {
        var area = Area.Rect;
        var text = Layout.Bounds.Offset(Home);
        if (axis == 0) return text.Width + CaretWidth <= area.Width ? (0, 0)
            : (area.Right - text.Right - CaretWidth, area.Left - text.Left);
        return !_isMultiline || text.Height <= area.Height ? (0, 0) : (area.Top - text.Top, area.Bottom - text.Bottom);
    }

    void Scroll(Vector2 scroll)
    {
        var (left, right) = Limits(0);
        var (top, bottom) = Limits(1);
        scroll = new(Between(scroll.X, left, right), Between(scroll.Y, top, bottom));
        var way = scroll - _scroll;
        _scroll = scroll;
        if (way != default) _label.Object.LocalPosition += new Vector3(way, 0);
        if (ScrollBar is not { } bar) return;
        bar.HandleSize = top == bottom ? 1 : Area.Size.Y / Layout.Bounds.Height;
        bar.Value = top == bottom ? 0 : (scroll.Y - top) / (bottom - top);
    }

    void FollowBar(object? sender, float value)
    {
        var (top, bottom) = Limits(1);
        var target = top + value * (bottom - top);
        if (Math.Abs(target - _scroll.Y) > 0.01f) Scroll(_scroll with { Y = target });
    }

    static float Between(float value, float low, float high) => Math.Max(low, Math.Min(high, value));
}
