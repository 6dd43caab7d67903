using System.Globalization;
using System.Text;

namespace NV.Engine;

/// <summary>
/// A text that people write. Its label stands in a rectangle of its own, which cuts off what has no room and in which selection and
/// caret are drawn. Positions count in the text.
/// </summary>
public sealed partial class TextField : Control, IPointerScroll, IDragStart, IDrag
{
    internal string _text = "";
    internal Label _label = null!;
    internal SceneObject? _placeholder;
    internal ScrollBar? _scrollBar;
    internal bool _isPassword, _isMultiline, _hidesKeyboard;
    internal int _limit;
    internal Vector2 _scroll; // how far the label stands from its place
    internal Color _caretColor = "#2F6FED", _selectionColor = "#C4D8FF";

    int _caret, _anchor; // the selection lies between them
    float? _column; // where the caret wants to be on the lines that it passes through
    string _composition = "";

    internal TextField() { }

    public TextField(Label label) => _label = label;

    /// <summary>Raised when the text is another one now, whoever changed it.</summary>
    public event EventHandler<string>? Changed;

    /// <summary>Raised by Enter in a field of one line.</summary>
    public event EventHandler<string>? Submitted;

    public event EventHandler? FocusTaken, FocusLeft;

    public string Text
    {
        get => _text;
        set
        {
            if (value == _text) return;
            _text = value ?? "";
            _caret = _anchor = Math.Min(_caret, _text.Length);
            _composition = "";
            ShowText();
            Tell(Changed, _text);
        }
    }

    public Label Label { get => _label; set => _label = value; }

    /// <summary>What is shown while there is no text.</summary>
    public SceneObject? Placeholder { get => _placeholder.Live; set => _placeholder = value; }

    /// <summary>Moves through a text of many lines: 0 is its top, 1 its bottom.</summary>
    public ScrollBar? ScrollBar { get => _scrollBar.Live; set => _scrollBar = value; }

    /// <summary>Shows dots, and lets nothing be copied.</summary>
    public bool IsPassword
    {
        get => _isPassword;
        set
        {
            _isPassword = value;
            ShowText();
        }
    }

    /// <summary>Whether Enter begins a new line.</summary>
    public bool IsMultiline
    {
        get => _isMultiline;
        set
        {
            _isMultiline = value;
            ShowText();
        }
    }

    /// <summary>The most characters it takes from keys and clipboard; 0 sets no limit.</summary>
    public int CharacterLimit { get => _limit; set => _limit = value; }

    /// <summary>Whether the device's own keyboard stays away: the scene has one.</summary>
    public bool HidesKeyboard { get => _hidesKeyboard; set => _hidesKeyboard = value; }

    /// <summary>Where the next letter goes; the selection lies between here and <see cref="Anchor"/>.</summary>
    public int Caret => _caret;
    public int Anchor => _anchor;
    public string Selection => _text[Math.Min(_caret, _anchor)..Math.Max(_caret, _anchor)];

    /// <summary>The caret goes to one place, and what lies between it and the other is selected.</summary>
    public void Select(int from, int to)
    {
        (_anchor, _caret, _column) = (Math.Clamp(from, 0, _text.Length), Math.Clamp(to, 0, _text.Length), null);
        ShowCaret();
    }

    public void SelectAll() => Select(0, _text.Length);

    /// <summary>Writes over the selection, as far as the limit allows.</summary>
    public void Insert(string text)
    {
        text = Clean(text);
        int from = Math.Min(_caret, _anchor), to = Math.Max(_caret, _anchor);
        if (_limit > 0) text = Shorten(text, _limit - (_text.Length - (to - from)));
        Replace(from, to, text);
    }

    /// <summary>Does what a key would do in the focused field.</summary>
    public void Process(KeyEvent e) => KeyPressed(e);

    public override void KeyPressed(KeyEvent e)
    {
        if (!IsUsable) return;
        if (e.Composition is { } composition)
        {
            _composition = Clean(composition);
            ShowText();
            e.Use();
            return;
        }
        if (e.Key != Key.None && PressKey(e)) e.Use();
        if (e.Text == "" || e.IsCommand || (e.Key == Key.Return && e.Text is "\n" or "\r")) return;
        _composition = "";
        Insert(e.Text);
        e.Use();
    }

    /// <summary>Does what a key asks for; false for keys that mean nothing here.</summary>
    bool PressKey(KeyEvent e)
    {
        if (e.IsCommand && PressCommand(e.Key)) return true;
        var isWord = (e.Modifiers & (KeyModifiers.Control | KeyModifiers.Alt)) != 0;
        var hasSelection = _caret != _anchor;
        switch (e.Key)
        {
            case Key.LeftArrow:
                MoveTo(isWord ? WordBefore(_caret) : hasSelection && !e.Shift ? Math.Min(_caret, _anchor) : Before(_caret), e.Shift);
                return true;
            case Key.RightArrow:
                MoveTo(isWord ? WordBehind(_caret) : hasSelection && !e.Shift ? Math.Max(_caret, _anchor) : Behind(_caret), e.Shift);
                return true;
            case Key.UpArrow or Key.DownArrow when _isMultiline:
                var column = _column ?? CaretBox.Left;
                MoveTo(PlaceOnLine(LineOf(_caret) + (e.Key == Key.UpArrow ? -1 : 1), column), e.Shift);
                _column = column;
                return true;
            case Key.Home:
                MoveTo(isWord ? 0 : PlaceOnLine(LineOf(_caret), float.NegativeInfinity), e.Shift);
                return true;
            case Key.End:
                MoveTo(isWord ? _text.Length : PlaceOnLine(LineOf(_caret), float.PositiveInfinity), e.Shift);
                return true;
            case Key.Backspace or Key.Delete:
                if (hasSelection) Insert("");
                else if (e.Key == Key.Backspace) Replace(isWord ? WordBefore(_caret) : Before(_caret), _caret, "");
                else Replace(_caret, isWord ? WordBehind(_caret) : Behind(_caret), "");
                return true;
            case Key.Return or Key.KeypadEnter:
                if (_isMultiline) Insert("\n");
                else Callbacks.Raise(Submitted, this, _text);
                return true;
            default: // the text that such a key types comes by itself
                return !e.IsCommand && e.Key is <= Key.Space or >= Key.BackQuote and <= Key.Slash;
        }
    }

    bool PressCommand(Key key)
    {
        switch (key)
        {
            case Key.A: SelectAll(); return true;
            case Key.C: Copy(); return true;
            case Key.X:
                if (Copy()) Insert("");
                return true;
            case Key.V: Insert(Clipboard.Text); return true;
            default: return false;
        }
    }

    bool Copy()
    {
        if (_isPassword || _caret == _anchor) return false;
        Clipboard.Text = Selection;
        return true;
    }

    void Replace(int from, int to, string text)
    {
        if (from == to && text == "") return;
        _text = string.Concat(_text.AsSpan(0, from), text, _text.AsSpan(to));
        _caret = _anchor = from + text.Length;
        ShowText();
        Tell(Changed, _text);
    }

    void MoveTo(int place, bool isSelecting) => Select(isSelecting ? _anchor : place, place);

    /// <summary>The text without what can't be seen, and on one line if there is only one.</summary>
    string Clean(string text)
    {
        var clean = new StringBuilder(text.Length);
        text = text.ReplaceLineEndings("\n");
        if (!_isMultiline) text = text.TrimEnd('\n'); // a line is often copied with its end
        foreach (var letter in text)
            if (letter == '\n' && !_isMultiline) clean.Append(' ');
            else if (letter == '\n' || (!char.IsControl(letter) && letter != '\u200B')) clean.Append(letter);
        return clean.ToString();
    }

    /// <summary>The text as far as there is room, without cutting a character in two.</summary>
    static string Shorten(string text, int room)
    {
        var length = 0;
        while (length < text.Length && length + StringInfo.GetNextTextElementLength(text, length) is var next && next <= room)
            length = next;
        return text[..length];
    }

    int Behind(int place) => place >= _text.Length ? _text.Length : place + StringInfo.GetNextTextElementLength(_text, place);

    int Before(int place)
    {
        var before = 0;
        for (var at = 0; at < place; at = Behind(at)) before = at;
        return before;
    }

    // Where the words of a password end is nobody's business.
    int WordBefore(int place)
    {
        if (_isPassword) return 0;
        while (place > 0 && !char.IsLetterOrDigit(_text[place - 1])) place--;
        while (place > 0 && char.IsLetterOrDigit(_text[place - 1])) place--;
        return place;
    }

    int EndOfWord(int place)
    {
        while (place < _text.Length && char.IsLetterOrDigit(_text[place])) place++;
        return place;
    }

    int WordBehind(int place)
    {
        if (_isPassword) return _text.Length;
        place = EndOfWord(place);
        while (place < _text.Length && !char.IsLetterOrDigit(_text[place])) place++;
        return place;
    }
}
