/*
 * Reads a tagged source in one pass into plain text, a list of styles and a list of stretches that
 * tie each piece of text to its style and its place in the source. ReadTag keeps the open tags in
 * a list, and after a change Restyle builds a new style from the base by applying them in the
 * order they were opened. Begin then starts a stretch with the newest style, so a style must be
 * added before its stretch. Each Read clears the results of the one before.
 */
using System.Buffers;
using System.Globalization;

namespace NV.Engine;

/// <summary>
/// Takes the tags out of a text and keeps what they say. Tags may overlap, lack their end or their beginning; what is no known tag
/// stays text.
/// </summary>
sealed class TextMarkup
{
    /// <summary>The text from here to the next stretch lies together in the source, too, and looks the same.</summary>
    public sealed class Stretch
    {
        /// <summary>
        /// Text and Source are where the stretch begins without and with tags, so a character at
        /// Text + 3 stands at Source + 3. Style is an index into Styles.
        /// </summary>
        public int Text, Source, Style;

        /// <summary>How much of the source a single character stands for that a tag stands in for; 0 for plain text.</summary>
        public byte TagLength;
        public bool CanBreakBefore, BeginsPage;
    }

    public sealed class Link
    {
        public string Id = "";
        /// <summary>
        /// End stays -1 as long as the link isn't closed, also when the source ends before that.
        /// </summary>
        public int IdSource, Text, End;
    }

    enum Tag { None, Color, Mark, Link, Bold, Italic, Underline, Strike, Alpha, Cell, Size, Indent, LineIndent, Sup, Sub, Style, Font,
        Align, Unbroken, Feed, Page }

    /// <summary>
    /// Number is an index into Links for a link, and for other tags the place of the tag in the
    /// source plus one.
    /// </summary>
    sealed record Open(Tag Tag, string Value, int Number);

    const float SmallLetters = 0.62f, SupRise = 0.36f, SubRise = -0.16f;

    static readonly Color _markColor = "#FFDF7E";
    static readonly SearchValues<char> _special = SearchValues.Create("<\r\u200B");

    /// <summary>
    /// In the order of opening, but not a strict stack: a tag can be closed from the middle, as
    /// when b ends before an i inside it.
    /// </summary>
    readonly List<Open> _open = [];
    char[] _text = new char[256];
    /// <summary>
    /// _skip counts down as plain text is left out; tags met meanwhile still take effect.
    /// </summary>
    int _length, _skip;
    TextStyle _base = null!;

    public List<Stretch> Stretches { get; } = [];
    public List<TextStyle> Styles { get; } = [];
    public List<Link> Links { get; } = [];
    /// <summary>
    /// A view of the buffer, which the next Read overwrites.
    /// </summary>
    public ReadOnlySpan<char> Text => _text.AsSpan(0, _length);

    /// <param name="skipped">How much of the text to leave out at its beginning, tags excepted.</param>
    public void Read(string source, TextStyle style, int skipped)
    {
        (_base, _skip, _length) = (style, skipped, 0);
        _open.Clear();
        Stretches.Clear();
        Styles.Clear();
        Links.Clear();
        // The text never outgrows the source: plain characters are copied one for one, and a tag
        // that leaves a line feed is itself longer than one character. Add can thus copy without
        // checking the room.
        if (_text.Length < source.Length) _text = new char[source.Length * 2];
        Styles.Add(style);
        // Makes sure that there is a stretch at 0 even for an empty source; the layouter looks up
        // the first one without asking.
        Begin(0);
        for (var at = 0; at < source.Length;)
        {
            var plain = source.AsSpan(at).IndexOfAny(_special);
            if (plain < 0) plain = source.Length - at;
            Add(source.AsSpan(at, plain), at);
            at += plain;
            if (at == source.Length) break;
            if (source[at] == '<')
            {
                var end = ReadTag(source, at);
                if (end == at) Add("<", at++); // no tag after all
                else at = end;
                continue;
            }
            // Neither is part of the text; a line may end at a space without width.
            Begin(at + 1, canBreakBefore: source[at] != '\r');
            at++;
        }
    }

    /// <summary>
    /// Expects a piece that lies together in the source. With 3 to skip, "Hello" at 10 leaves "lo",
    /// and a new stretch begins at 13, so that text and source stay in step.
    /// </summary>
    void Add(ReadOnlySpan<char> text, int source)
    {
        if (_skip > 0)
        {
            var left = Math.Min(_skip, text.Length);
            _skip -= left;
            text = text[left..];
            if (_skip == 0) Begin(source + left);
        }
        text.CopyTo(_text.AsSpan(_length));
        _length += text.Length;
    }

    /// <summary>What follows is another stretch; one that stayed empty gives way to it.</summary>
    void Begin(int source, bool canBreakBefore = false, bool beginsPage = false, byte tagLength = 0)
    {
        var stretch = new Stretch
        {
            Text = _length, Source = source, Style = Styles.Count - 1, CanBreakBefore = canBreakBefore, BeginsPage = beginsPage,
            TagLength = tagLength,
        };
        // Replacing the empty stretch keeps the beginnings strictly ascending, with no two
        // stretches at the same place in the text.
        if (Stretches.Count > 0 && Stretches[^1] is { } last && last.Text == _length)
        {
            // A tag right after a zero-width space must not take away the break allowed there, nor
            // one after a page tag the new page.
            stretch.CanBreakBefore |= last.CanBreakBefore;
            stretch.BeginsPage |= last.BeginsPage;
            Stretches[^1] = stretch;
        }
        else Stretches.Add(stretch);
    }

    /// <summary>Where the source goes on after the tag; where it began if it is none.</summary>
    int ReadTag(string source, int start)
    {
        var at = start + 1;
        var isEnd = at < source.Length && source[at] == '/';
        if (isEnd) at++;
        var nameStart = at;
        while (at < source.Length && (char.IsAsciiLetter(source[at]) || source[at] == '-')) at++;
        var name = source.AsSpan(nameStart, at - nameStart);
        if (at == source.Length) return start;

        // A colour may stand without a name, as in <#FF0000>; the sign # then remains part of the
        // value.
        var isBareColor = name.Length == 0 && source[at] == '#' && !isEnd;
        var tag = isBareColor ? Tag.Color : TagOf(name);
        // The name must end properly: <b> and <br/> pass, <b1> stays text.
        if (tag == Tag.None || (source[at] is not ('>' or '=' or ' ' or '/') && !isBareColor)) return start;

        if (source[at] == '=') at++;
        // Without a closing quote the first one is an ordinary part of the value. Within quotes, a
        // > doesn't end the tag.
        var isQuoted = at + 1 < source.Length && source[at] == '"' && source.IndexOf('"', at + 1) > 0;
        if (isQuoted) at++;
        var valueEnd = source.IndexOf(isQuoted ? '"' : '>', at);
        var end = valueEnd < 0 ? -1 : source.IndexOf('>', valueEnd);
        if (end < 0) return start;
        var value = source[at..valueEnd];
        // Further attributes are cut off at the first blank. Links keep theirs, as an id may
        // contain blanks, and marks keep theirs for the padding.
        if (!isQuoted && tag is not (Tag.Link or Tag.Mark) && value.IndexOf(' ') is >= 0 and var blank) value = value[..blank];
        if (isBareColor && !Color.TryParse(value, out _)) return start;

        if (isEnd) Close(tag);
        else if (tag == Tag.Feed)
        {
            // The feed gets a stretch of its own that remembers the length of its tag, 4 for <br>,
            // held to what a byte can store.
            Begin(start, tagLength: (byte)Math.Min(end + 1 - start, byte.MaxValue));
            Add("\n", start);
        }
        else if (tag == Tag.Page)
        {
            // The open tags stay as they are, so the current style goes on over the new page.
            Begin(end + 1, beginsPage: true);
            return end + 1;
        }
        else
        {
            if (tag == Tag.Alpha) Remove(Tag.Alpha); // each takes the place of the one before
            if (tag == Tag.Link) Links.Add(new() { Id = value, IdSource = at, Text = _length, End = -1 });
            // Adding one keeps the number of a mark above 0, the value of a style without a mark,
            // and different for each tag, so that neighbouring marks of one colour remain apart.
            _open.Add(new(tag, value, tag == Tag.Link ? Links.Count - 1 : start + 1));
        }
        // Must come before Begin, which gives the stretch the last style in the list.
        Restyle();
        Begin(end + 1);
        return end + 1;
    }

    /// <summary>
    /// An end tag without a beginning changes nothing, but it still disappears from the text.
    /// </summary>
    void Close(Tag tag)
    {
        if (Remove(tag) is { Tag: Tag.Link } open) Links[open.Number].End = _length;
    }

    /// <summary>
    /// Searches from the end, so the innermost tag of a kind is closed first; null if none is open.
    /// </summary>
    Open? Remove(Tag tag)
    {
        for (var i = _open.Count - 1; i >= 0; i--)
        {
            if (_open[i].Tag != tag) continue;
            var open = _open[i];
            _open.RemoveAt(i);
            return open;
        }
        return null;
    }

    /// <summary>
    /// Starting over from a copy of the base means that closing a tag needs no undoing, whatever
    /// the order.
    /// </summary>
    void Restyle()
    {
        var style = _base with { };
        foreach (var open in _open) Apply(open, style);
        // The file is looked up last, since several tags can have a say in face, weight and slant.
        style.File = style.Face.File(style.IsBold, style.IsItalic);
        Styles.Add(style);
    }

    /// <summary>
    /// Later tags override or build on earlier ones. A value that can't be read leaves the style
    /// alone, except that a mark falls back to its default colour.
    /// </summary>
    void Apply(Open open, TextStyle style)
    {
        switch (open.Tag)
        {
            // Sets the opacity too, so a colour opened after an alpha tag replaces it, and the
            // other way round.
            case Tag.Color when Color.TryParse(open.Value, out var color):
                (style.Ink, style.Alpha) = (color.WithAlpha(1), color.A);
                break;
            case Tag.Mark:
                var parts = open.Value.Split(' ', 2);
                style.Mark = Color.TryParse(parts[0], out var mark) ? mark : _markColor;
                style.MarkPadding = parts.Length > 1 ? Padding(parts[1]) : default;
                style.MarkNumber = open.Number;
                break;
            // Two hexadecimal digits at most matter: #80 is 128 / 255, about 0.5, while #1FF
            // overflows the byte and is ignored.
            case Tag.Alpha when open.Value.StartsWith('#') && byte.TryParse(open.Value.AsSpan(1), NumberStyles.AllowHexSpecifier,
                CultureInfo.InvariantCulture, out var alpha):
                style.Alpha = alpha / 255f;
                break;
            case Tag.Bold: style.IsBold = true; break;
            case Tag.Italic: style.IsItalic = true; break;
            case Tag.Underline: style.IsUnderlined = true; break;
            case Tag.Strike: style.IsStruck = true; break;
            case Tag.Unbroken: style.IsUnbroken = true; break;
            // Both right-hand sides use the old size. From 36 the letters rise by 12.96 and shrink
            // to 22.32; nested once more, they rise by 0.36 of that 22.32 on top.
            case Tag.Sup: (style.Rise, style.Size) = (style.Rise + SupRise * style.Size, style.Size * SmallLetters); break;
            case Tag.Sub: (style.Rise, style.Size) = (style.Rise + SubRise * style.Size, style.Size * SmallLetters); break;
            // Only points count here: a percentage has none and so leaves each character its own
            // width.
            case Tag.Cell when Length(open.Value, style.Size, out var cell): style.Cell = Math.Max(cell.Points, 0); break;
            // An em is the size reached so far, so 2em is 40 if a size of 20 was opened before it.
            // A percentage is kept as a part, for when the width is known.
            case Tag.Indent when Length(open.Value, style.Size, out var indent): style.Indent = indent; break;
            case Tag.LineIndent when Length(open.Value, style.Size, out var indent): style.LineIndent = indent; break;
            // Measured against the base, so nested sizes don't multiply. With a base of 36, 50%
            // gives 18, +4 gives 40 and -4 gives 32.
            case Tag.Size when Length(open.Value, _base.Size, out var size):
                var points = size.In(_base.Size);
                if (open.Value[0] is '+' or '-') points += _base.Size;
                style.Size = Math.Max(points, 0.01f);
                break;
            case Tag.Font when open.Value.Length > 0: style.Face = open.Value; break;
            case Tag.Align:
                style.Column = open.Value.ToLowerInvariant() switch { "left" => 1, "center" => 2, "right" => 4, "justified" => 8,
                    "flush" => 16, _ => style.Column };
                break;
            case Tag.Style:
                // The factor applies to the size reached so far: h1 makes 45 of 36. Unknown names
                // change nothing.
                var (factor, face, isBold) = open.Value.ToLowerInvariant() switch
                {
                    "h1" => (1.25f, style.Face, true),
                    "title" => (1.5f, FontFace.Title, true),
                    "subtitle" => (1.15f, FontFace.Title, true),
                    "bolder" => (1, style.Face, true),
                    _ => (1, style.Face, style.IsBold),
                };
                (style.Size, style.Face, style.IsBold) = (style.Size * factor, face, isBold);
                break;
        }
    }

    static Tag TagOf(ReadOnlySpan<char> name)
    {
        // The longest name has 11 letters. Longer ones must be turned away first, as
        // ToLowerInvariant returns -1 when they don't fit, and that can't end a range.
        Span<char> lower = stackalloc char[12];
        return name.Length > lower.Length ? Tag.None : lower[..name.ToLowerInvariant(lower)] switch
        {
            "color" => Tag.Color,
            "mark" => Tag.Mark,
            "link" => Tag.Link,
            "b" => Tag.Bold,
            "i" => Tag.Italic,
            "u" => Tag.Underline,
            "s" => Tag.Strike,
            "alpha" => Tag.Alpha,
            "mspace" => Tag.Cell,
            "size" => Tag.Size,
            "indent" => Tag.Indent,
            "line-indent" => Tag.LineIndent,
            "sup" => Tag.Sup,
            "sub" => Tag.Sub,
            "style" => Tag.Style,
            "font" => Tag.Font,
            "align" => Tag.Align,
            "nobr" => Tag.Unbroken,
            "br" => Tag.Feed,
            "page" => Tag.Page,
            _ => Tag.None,
        };
    }

    /// <summary>Reads distances to the left, right, top and bottom: <c>padding="30, 30, 10, 10"</c>, in 90ths of the font size.</summary>
    static Vector4 Padding(string attributes)
    {
        Span<float> sides = stackalloc float[4];
        var count = 0;
        // Pieces that are no numbers, such as the word before the quote, are passed over. 30
        // becomes a third; anything below 0 or above 90 is held to 0 or 1.
        foreach (var number in attributes.Split(['"', ',', ' '], StringSplitOptions.RemoveEmptyEntries))
            if (count < sides.Length && float.TryParse(number, CultureInfo.InvariantCulture, out var side))
                sides[count++] = Math.Clamp(side / 90, 0, 1);
        return new(sides);
    }

    /// <summary>Reads a length, such as "12", "12px", "3.5em" or "10%".</summary>
    static bool Length(ReadOnlySpan<char> text, float size, out TextLength length)
    {
        // Goes back to the last digit: "3.5em" splits into 3.5 and "em". Without a digit the
        // number is empty, and reading it fails.
        var unit = text.Length;
        while (unit > 0 && !char.IsAsciiDigit(text[unit - 1])) unit--;
        length = default;
        if (!float.TryParse(text[..unit], NumberStyles.Float, CultureInfo.InvariantCulture, out var number) || !float.IsFinite(number))
            return false;
        // A percentage becomes a part, "10%" being 0.1; an em becomes points at once. Any other
        // unit, like none, means points.
        length = text[unit..] switch { "%" => new(0, number / 100), "em" => new(number * size, 0), _ => new(number, 0) };
        return true;
    }
}
