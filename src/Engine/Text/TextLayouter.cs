using System.Buffers;

namespace NV.Engine;

/// <summary>
/// Works out a layout: shapes the words, finds the size, breaks the lines, places the characters. Lengths are font sizes until
/// characters are placed. Each thread keeps one, whose lists grow to what its texts need.
/// </summary>
sealed class TextLayouter
{
    [Flags]
    enum Traits : byte
    {
        None = 0, Space = 1, Feed = 2, BreakBefore = 4, BreakAfter = 8, BeginsPage = 16,

        /// <summary>An indent begins here, perhaps within the line.</summary>
        Indent = 32,
    }

    struct Draft
    {
        public int Text, Stretch;
        public byte Length;
    }

    sealed class Line
    {
        public int First, End, Page;

        /// <summary>Without the spaces at its end.</summary>
        public float Width;
        public float Ascent, Descent;
        public bool EndsParagraph;
    }

    /// <summary>Rounding must not wrap a text in a box that was made to measure.</summary>
    const float Slack = 0.002f;

    static readonly ThreadLocal<TextLayouter> _mine = new(() => new());
    static readonly SearchValues<char> _spaces = SearchValues.Create(" \t\n\v\u2028");

    readonly TextMarkup _markup = new();
    readonly List<Line> _lines = [];
    TextRun[] _runs = new TextRun[128];
    Draft[] _drafts = new Draft[256];
    float[] _advances = new float[256];
    Traits[] _traits = new Traits[256];
    int _count, _runCount;
    float _preferredWidth;
    bool _isMixed;
    TextOptions _options;
    TextStyle _base = null!;

    public static TextLayout Lay(string source, in TextOptions options) => _mine.Value!.LayOut(source, options);

    TextLayout LayOut(string source, in TextOptions options)
    {
        _options = options;
        var largest = options.AutoSize ? Math.Max(options.MaxSize, options.MinSize) : options.Size;
        _base = new()
        {
            Face = options.Face, IsBold = options.IsBold, Size = Math.Max(largest, 0.01f), Alpha = 1, File = options.Face.File(options.IsBold, false),
        };
        _markup.Read(source, _base, options.Skipped);
        Shape();

        var width = options.Wrap && options.Box.Width > 0 ? options.Box.Width / options.Unit : float.PositiveInfinity;
        var height = options.Box.Height / options.Unit;
        var scale = 1f;
        var preferredHeight = 0f;
        if (options.AutoSize)
        {
            var asSet = options.Size / _base.Size;
            Break(width / asSet);
            preferredHeight = Height(0, _lines.Count) * asSet;
            scale = FindScale(options, width, height);
        }
        Break(width / scale);
        if (!options.AutoSize) preferredHeight = Height(0, _lines.Count);

        var layout = new TextLayout(source, _markup.Text.SequenceEqual(source) ? source : _markup.Text.ToString(), options)
        {
            Size = _base.Size * scale,
            PreferredWidth = _preferredWidth * (options.AutoSize ? options.Size / _base.Size : 1) * options.Unit,
            PreferredHeight = preferredHeight * options.Unit,
            Runs = _runs[.._runCount],
            Styles = [.. _markup.Styles],
        };
        Place(layout, scale, height / scale);
        return layout;
    }

    void Shape()
    {
        var text = _markup.Text;
        var stretches = _markup.Stretches;
        (_count, _runCount, _preferredWidth, _isMixed) = (0, 0, 0, false);
        float paragraph = 0;
        var stretch = 0;
        for (var at = 0; at < text.Length;)
        {
            while (stretch + 1 < stretches.Count && stretches[stretch + 1].Text <= at) stretch++;
            var style = _markup.Styles[stretches[stretch].Style];
            _isMixed |= style.Size != _base.Size || style.File != _base.File;
            if (_spaces.Contains(text[at]))
            {
                var isFeed = text[at] is not (' ' or '\t');
                AddRun(null, 1);
                var advance = isFeed ? 0 : style.Cell > 0 ? style.Cell : style.File.Space * style.Size * (text[at] == '\t' ? 4 : 1);
                Add(at, 1, stretch, advance, isFeed ? Traits.Feed : style.IsUnbroken ? Traits.Space : Traits.Space | Traits.BreakAfter);
                paragraph = isFeed ? 0 : paragraph + advance;
                at++;
                continue;
            }

            var end = EndOfWord(text, at, stretch, style);
            var word = style.File.Shape(text[at..end]);
            AddRun(word, word.Characters.Length);
            foreach (var character in word.Characters)
            {
                while (stretch + 1 < stretches.Count && stretches[stretch + 1].Text <= at) stretch++;
                var advance = style.Cell > 0 ? style.Cell : character.Advance * style.Size;
                Add(at, character.Length, stretch, advance, !style.IsUnbroken && EndsPart(text, at) ? Traits.BreakAfter : Traits.None);
                paragraph += advance;
                at += character.Length;
            }
            _preferredWidth = Math.Max(_preferredWidth, paragraph);
        }
    }

    int EndOfWord(ReadOnlySpan<char> text, int at, int stretch, TextStyle style)
    {
        var stretches = _markup.Stretches;
        for (; ; stretch++)
        {
            var next = stretch + 1 < stretches.Count ? stretches[stretch + 1].Text : text.Length;
            var space = text[at..next].IndexOfAny(_spaces);
            if (space >= 0) return at + space;
            at = next;
            if (stretch + 1 >= stretches.Count || at == text.Length) return at;
            var following = stretches[stretch + 1];
            if (following.CanBreakBefore || following.BeginsPage || !_markup.Styles[following.Style].ShapesLike(style)) return at;
        }
    }

    /// <summary>A line may end after a hyphen between letters and after a dash.</summary>
    static bool EndsPart(ReadOnlySpan<char> text, int at) => text[at] switch
    {
        '-' => at > 0 && at + 1 < text.Length && char.IsLetter(text[at - 1]) && char.IsLetter(text[at + 1]),
        '—' or '–' => true,
        _ => false,
    };

    void AddRun(ShapedWord? word, int characters)
    {
        if (_runCount == _runs.Length) Array.Resize(ref _runs, _runCount * 2);
        _runs[_runCount++] = new(word, _count, characters);
    }

    void Add(int text, int length, int stretch, float advance, Traits traits)
    {
        if (_count == _drafts.Length)
        {
            Array.Resize(ref _drafts, _count * 2);
            Array.Resize(ref _advances, _count * 2);
            Array.Resize(ref _traits, _count * 2);
        }
        if (_markup.Stretches[stretch] is { } from && from.Text == text)
        {
            if (from.CanBreakBefore) traits |= Traits.BreakBefore;
            if (from.BeginsPage && _options.Overflow == TextOverflow.Page) traits |= Traits.BeginsPage;
            if (_markup.Styles[from.Style].Indent != default) traits |= Traits.Indent;
        }
        _drafts[_count] = new() { Text = text, Length = (byte)length, Stretch = stretch };
        _advances[_count] = advance;
        _traits[_count] = traits;
        _count++;
    }

    /// <summary>The largest scale at which the text fits, to a tenth of a font size.</summary>
    float FindScale(in TextOptions options, float width, float height)
    {
        var limit = options.Box.Width > 0 ? options.Box.Width / options.Unit : float.PositiveInfinity;
        if (options.Box.Height <= 0) height = float.PositiveInfinity;
        float low = Math.Min(options.MinSize / _base.Size, 1), high = 1;
        if (Fits(1)) return 1;
        while ((high - low) * _base.Size > 0.1f)
        {
            var middle = (low + high) / 2;
            if (Fits(middle)) low = middle;
            else high = middle;
        }
        return low;

        bool Fits(float scale)
        {
            if (_preferredWidth * scale > limit * (1 + Slack) && float.IsInfinity(width)) return false;
            return Break(width / scale) && Height(0, _lines.Count) * scale <= height * (1 + Slack);
        }
    }

    /// <summary>Fills the list of lines; false when a word was longer than a line.</summary>
    bool Break(float width)
    {
        _lines.Clear();
        var limit = width * (1 + Slack);
        var isWhole = true;
        int first = 0, breakAt = -1;
        var beginsParagraph = true;
        float pen = 0, ink = 0, inkAtBreak = 0;
        for (var at = 0; at < _count; at++)
        {
            var traits = _traits[at];
            if (at == first) pen = ink = LineStart(at, beginsParagraph, width);
            else if ((traits & (Traits.BreakBefore | Traits.BeginsPage | Traits.Indent)) != 0)
            {
                if ((traits & Traits.BeginsPage) != 0)
                {
                    End(at, ink, true);
                    at--;
                    continue;
                }
                if ((traits & Traits.BreakBefore) != 0) (breakAt, inkAtBreak) = (at, ink);
                if ((traits & Traits.Indent) != 0) pen = Math.Max(pen, StyleOf(at).Indent.In(width));
            }
            if ((traits & Traits.Feed) != 0)
            {
                End(at + 1, ink, true);
                continue;
            }
            var after = pen + _advances[at];
            if ((traits & Traits.Space) == 0)
            {
                if (after > limit && at > first)
                {
                    if (breakAt > first) End(breakAt, inkAtBreak, false);
                    else
                    {
                        isWhole = false;
                        End(at, ink, false);
                    }
                    at = first - 1;
                    continue;
                }
                ink = after;
                isWhole &= after <= limit;
            }
            pen = after;
            if ((traits & Traits.BreakAfter) != 0) (breakAt, inkAtBreak) = (at + 1, ink);
        }
        if (first < _count) End(_count, ink, true);
        return isWhole;

        void End(int end, float lineWidth, bool endsParagraph)
        {
            var line = new Line { First = first, End = end, Width = lineWidth, EndsParagraph = endsParagraph };
            Measure(line);
            _lines.Add(line);
            (first, breakAt, beginsParagraph) = (end, -1, endsParagraph);
        }
    }

    float LineStart(int character, bool beginsParagraph, float width)
    {
        if (_markup.Styles.Count == 1) return 0;
        var style = StyleOf(character);
        return style.Indent.In(width) + (beginsParagraph ? style.LineIndent.In(width) : 0);
    }

    void Measure(Line line)
    {
        (line.Ascent, line.Descent) = (_base.File.Ascent * _base.Size, _base.File.Descent * _base.Size);
        if (!_isMixed) return;
        float ascent = 0, descent = 0;
        var stretch = -1;
        for (var at = line.First; at < line.End; at++)
        {
            if (_drafts[at].Stretch == stretch || ((_traits[at] & Traits.Feed) != 0 && at > line.First)) continue;
            stretch = _drafts[at].Stretch;
            var style = StyleOf(at);
            ascent = Math.Max(ascent, style.File.Ascent * style.Size);
            descent = Math.Max(descent, style.File.Descent * style.Size);
        }
        (line.Ascent, line.Descent) = (ascent, descent);
    }

    TextStyle StyleOf(int character) => _markup.Styles[_markup.Stretches[_drafts[character].Stretch].Style];

    /// <summary>Of some lines, from the top of the first to the bottom of the last.</summary>
    float Height(int first, int end)
    {
        if (first >= end) return 0;
        var height = _lines[first].Ascent + _lines[end - 1].Descent;
        for (var i = first + 1; i < end; i++) height += Step(i);
        return height;
    }

    /// <summary>From the baseline above to the line's own.</summary>
    float Step(int line) => (_lines[line - 1].Descent + _lines[line].Ascent) * _options.LineSpacing;

    /// <summary>How many lines, from one of them on, the box holds; one at least.</summary>
    int Fitting(int first, float height)
    {
        var filled = _lines[first].Ascent + _lines[first].Descent;
        var end = first + 1;
        for (; end < _lines.Count; end++)
        {
            filled += Step(end) + _lines[end].Descent - _lines[end - 1].Descent;
            if (filled > height * (1 + Slack)) break;
        }
        return end;
    }

    void Place(TextLayout layout, float scale, float height)
    {
        ref readonly var options = ref _options;
        var unit = options.Unit * scale;
        var width = options.Box.Width / unit;
        var lines = _lines;
        int cut = _count, shown = lines.Count, pages = 1;
        if (lines.Count > 0 && options.Box.Height > 0)
        {
            if (options.Overflow == TextOverflow.Page) pages = SplitPages(lines, height);
            else if (options.Overflow != TextOverflow.Overflow) shown = Fitting(0, height);
        }
        if (shown < lines.Count) cut = lines[shown].First;
        if (options.Overflow == TextOverflow.Linked && cut < _count) layout.Continues = _drafts[cut].Text + options.Skipped;
        if (options.Overflow == TextOverflow.Ellipsis) cut = MakeRoomForDots(layout, lines, shown, width, cut);

        var column = Column((int)options.Alignment);
        var characters = new TextCharacter[_count];
        var records = new TextLine[lines.Count];
        var firstOfPage = 0;
        for (var page = 0; page < pages; page++)
        {
            var end = firstOfPage;
            while (end < lines.Count && lines[end].Page == page) end++;
            var baseline = options.Box.Center.Y;
            if (firstOfPage < end) baseline += FirstBaseline((int)options.Alignment, height, firstOfPage, Math.Min(end, shown)) * unit;
            for (var i = firstOfPage; i < end; i++)
            {
                if (i > firstOfPage) baseline -= Step(i) * unit;
                records[i] = PlaceLine(characters, lines[i], i, column, width, unit, baseline);
            }
            firstOfPage = end;
        }
        layout.Complete(characters, records, pages);
        PlaceGlyphs(layout, scale, unit, cut);
        CenterDrawn(characters, records, column == 32, ((int)options.Alignment & (256 | 4096)) == 4096);
        layout.Links = MakeLinks(layout);
        layout.Bounds = BoundsOf(characters, records);
    }

    static int Column(int alignment) => alignment & -alignment & 63; // the lowest bit: Converted has them all

    int SplitPages(List<Line> lines, float height)
    {
        var page = 0;
        for (var first = 0; first < lines.Count; page++)
        {
            var end = Fitting(first, height);
            for (var i = first; i < end; i++)
            {
                if (i > first && (_traits[lines[i].First] & Traits.BeginsPage) != 0) end = i;
                else lines[i].Page = page;
            }
            first = end;
        }
        return page;
    }

    /// <summary>From the middle of the box up to the first baseline.</summary>
    float FirstBaseline(int alignment, float height, int first, int end)
    {
        var ascent = _lines[first].Ascent;
        var total = Height(first, end);
        if ((alignment & 256) != 0) return height / 2 - ascent;
        if ((alignment & 1024) != 0) return total - height / 2 - ascent;
        if ((alignment & 2048) != 0) return 0;
        if ((alignment & 8192) != 0) return -_base.File.CapHeight * _base.Size / 2;
        return total / 2 - ascent;
    }

    TextLine PlaceLine(TextCharacter[] characters, Line line, int number, int column, float width, float unit, float baseline)
    {
        var style = StyleOf(line.First);
        if (style.Column != 0) column = style.Column;
        var free = width - line.Width;
        float gap = 0, left = column switch { 2 or 32 => free / 2, 4 => free, _ => 0 };
        if (column == 16 || (column == 8 && !line.EndsParagraph))
        {
            var gaps = 0;
            for (var at = line.First; at < line.End; at++)
                if ((_traits[at] & Traits.Space) != 0) gaps++;
            for (var at = line.End - 1; at > line.First && (_traits[at] & (Traits.Space | Traits.Feed)) != 0; at--)
                if ((_traits[at] & Traits.Space) != 0) gaps--;
            if (gaps > 0 && free > 0) gap = free / gaps;
        }

        var wrap = _options.Wrap && width > 0 ? width : float.PositiveInfinity;
        var beginsParagraph = number == 0 || _lines[number - 1].EndsParagraph;
        var pen = LineStart(line.First, beginsParagraph, wrap);
        var origin = _options.Box.Left + left * unit;
        for (var at = line.First; at < line.End; at++)
        {
            var traits = _traits[at];
            if ((traits & Traits.Indent) != 0 && at > line.First) pen = Math.Max(pen, StyleOf(at).Indent.In(wrap));
            ref readonly var draft = ref _drafts[at];
            var stretch = _markup.Stretches[draft.Stretch];
            ref var character = ref characters[at];
            character.Text = draft.Text;
            character.Length = draft.Length;
            character.Source = stretch.Source + draft.Text - stretch.Text;
            character.SourceLength = stretch.TagLength > 0 ? stretch.TagLength : draft.Length;
            character.Style = (ushort)stretch.Style;
            character.Line = (ushort)number;
            character.Page = (ushort)line.Page;
            character.Left = origin + pen * unit;
            pen += _advances[at];
            if ((traits & Traits.Space) != 0) pen += gap;
            character.Right = origin + pen * unit;
            character.Baseline = baseline;
        }
        var last = line.End - 1;
        while (last > line.First && (_traits[last] & (Traits.Space | Traits.Feed)) != 0) last--;
        var box = Rect.FromEdges(characters[line.First].Left, baseline - line.Descent * unit, characters[last].Right, baseline + line.Ascent * unit);
        return new(line.First, line.End - line.First, box, baseline, line.Page);
    }

    /// <summary>The boxes of what is drawn, and which of it is.</summary>
    void PlaceGlyphs(TextLayout layout, float scale, float unit, int cut)
    {
        ref readonly var options = ref _options;
        var characters = layout.Characters;
        cut = Math.Min(cut, options.VisibleCharacters);
        if (options.VisibleLines < layout.Lines.Length) cut = Math.Min(cut, options.VisibleLines <= 0 ? 0 : layout.Lines[options.VisibleLines].First);
        if (options.VisibleWords < int.MaxValue) cut = Math.Min(cut, layout.EndOfWord(options.VisibleWords));
        var page = options.Overflow == TextOverflow.Page ? options.Page - 1 : 0;
        var isClipped = options.Overflow == TextOverflow.Clip && options.Box.Width > 0 && !options.Wrap;
        for (var r = 0; r < _runCount; r++)
        {
            ref readonly var run = ref _runs[r];
            for (var i = 0; i < run.Count; i++)
            {
                var at = run.First + i;
                ref var character = ref characters[at];
                var style = StyleOf(at);
                var size = style.Size * unit;
                character.Baseline += style.Rise * unit;
                character.Size = size;
                if (run.Word == null)
                {
                    character.Box = new(character.Left, character.Baseline, character.Right - character.Left, 0);
                    continue;
                }
                ref readonly var shaped = ref run.Word.Characters[i];
                var x = character.Left + (style.Cell > 0 ? (character.Right - character.Left - shaped.Advance * size) / 2 : 0);
                character.Box = new(x + shaped.Box.X * size, character.Baseline + shaped.Box.Y * size, shaped.Box.Width * size, shaped.Box.Height * size);
                character.IsVisible = at < cut && shaped.Box.Height > 0 && character.Page == page
                    && (!isClipped || (character.Left >= options.Box.Left - Slack * size && character.Right <= options.Box.Right + Slack * size));
            }
        }
    }

    /// <summary>Moves lines sideways, and all of them up or down, until the middle of what is drawn lies on that of the box.</summary>
    void CenterDrawn(TextCharacter[] characters, TextLine[] lines, bool isAcross, bool isUpright)
    {
        if (!isAcross && !isUpright) return;
        float bottom = float.MaxValue, top = float.MinValue;
        for (var number = 0; number < lines.Length; number++)
        {
            float left = float.MaxValue, right = float.MinValue;
            foreach (ref readonly var character in characters.AsSpan(lines[number].First, lines[number].Count))
            {
                if (character.Box.Height <= 0) continue;
                (left, right) = (Math.Min(left, character.Box.Left), Math.Max(right, character.Box.Right));
                (bottom, top) = (Math.Min(bottom, character.Box.Bottom), Math.Max(top, character.Box.Top));
            }
            if (isAcross && left < right) Move(new(_options.Box.Center.X - (left + right) / 2, 0), number, number + 1);
        }
        if (isUpright && bottom < top) Move(new(0, _options.Box.Center.Y - (bottom + top) / 2), 0, lines.Length);

        void Move(Vector2 by, int first, int end)
        {
            for (; first < end; first++)
            {
                ref var line = ref lines[first];
                line = line with { Box = line.Box.Offset(by), Baseline = line.Baseline + by.Y };
                foreach (ref var character in characters.AsSpan(line.First, line.Count))
                {
                    character.Left += by.X;
                    character.Right += by.X;
                    character.Baseline += by.Y;
                    character.Box = character.Box.Offset(by);
                }
            }
        }
    }

    static Rect BoundsOf(TextCharacter[] characters, TextLine[] lines)
    {
        Rect? bounds = null;
        foreach (ref readonly var line in lines.AsSpan())
        {
            int first = line.First, last = line.Last;
            while (first <= last && !characters[first].IsVisible) first++;
            while (last > first && !characters[last].IsVisible) last--;
            if (first > last) continue;
            var box = Rect.FromEdges(characters[first].Left, line.Box.Bottom, characters[last].Right, line.Box.Top);
            bounds = bounds?.Union(box) ?? box;
        }
        return bounds ?? default;
    }

    /// <summary>Where the text is cut off so that dots fit behind it; its line then ends with them.</summary>
    int MakeRoomForDots(TextLayout layout, List<Line> lines, int shown, float width, int cut)
    {
        var number = shown < lines.Count ? shown - 1 : -1;
        if (!_options.Wrap && _options.Box.Width > 0)
            for (var i = 0; i < shown && number != i; i++)
                if (lines[i].Width > width * (1 + Slack)) number = i;
        if (number < 0) return cut;

        var line = lines[number];
        var dots = _base.File.Shape("…").Characters[0].Advance * _base.Size;
        var limit = _options.Box.Width > 0 ? width : float.PositiveInfinity;
        float pen = LineStart(line.First, number == 0 || lines[number - 1].EndsParagraph, limit), ink = pen;
        var end = line.First;
        for (var at = line.First; at < line.End && pen + _advances[at] + dots <= limit * (1 + Slack); at++)
        {
            pen += _advances[at];
            if ((_traits[at] & (Traits.Space | Traits.Feed)) == 0) (end, ink) = (at + 1, pen);
        }
        line.Width = ink + dots;
        line.EndsParagraph = true;
        layout.DotsAfter = end - 1;
        return end;
    }

    TextLink[] MakeLinks(TextLayout layout)
    {
        var links = _markup.Links.Count == 0 ? [] : new TextLink[_markup.Links.Count];
        for (var i = 0; i < links.Length; i++)
        {
            var link = _markup.Links[i];
            var end = link.End < 0 ? layout.Text.Length : link.End;
            int first = layout.CharacterOfText(link.Text), after = layout.CharacterOfText(end);
            links[i] = new(link.Id, link.IdSource, first, after - first, layout.Text[link.Text..end]);
        }
        return links;
    }
}

/// <summary>A shaped word, or a space or line feed without one, and its characters.</summary>
readonly record struct TextRun(ShapedWord? Word, int First, int Count);
