using System.Runtime.InteropServices;

namespace NV.Engine;

// Where lines and characters stand in the box, and what of them is seen.
sealed partial class TextLayouter
{
    // The rows of a TextAlignment, and its column that is centred by what is drawn.
    const int Top = 256, Bottom = 1024, Baseline = 2048, Midline = 4096, Capline = 8192, Drawn = 32;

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

        var alignment = (int)options.Alignment;
        if ((alignment & (Midline | Drawn)) == Midline && lines.Count == 1)
            alignment ^= Midline | Capline; // words side by side stand on one line
        var column = Column(alignment);
        var characters = GC.AllocateUninitializedArray<TextCharacter>(_count); // each gets all its fields below
        var records = new TextLine[lines.Count];
        var firstOfPage = 0;
        for (var page = 0; page < pages; page++)
        {
            var end = firstOfPage;
            while (end < lines.Count && lines[end].Page == page) end++;
            var baseline = options.Box.Center.Y;
            if (firstOfPage < end) baseline += FirstBaseline(alignment, height, firstOfPage, Math.Min(end, shown)) * unit;
            for (var i = firstOfPage; i < end; i++)
            {
                if (i > firstOfPage) baseline -= Step(i) * unit;
                records[i] = PlaceLine(characters, lines[i], i, column, width, unit, baseline);
            }
            firstOfPage = end;
        }
        layout.Complete(characters, records, pages);
        PlaceGlyphs(layout, unit, cut);
        CenterDrawn(characters, records, column == Drawn, (alignment & (Top | Midline)) == Midline);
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

    /// <summary>How far it is from the middle of the box up to the first baseline.</summary>
    float FirstBaseline(int alignment, float height, int first, int end)
    {
        var ascent = _lines[first].Ascent;
        var total = Height(first, end);
        if ((alignment & Top) != 0) return height / 2 - ascent;
        if ((alignment & Bottom) != 0) return total - height / 2 - ascent;
        if ((alignment & Baseline) != 0) return 0;
        if ((alignment & Capline) != 0) return -_base.File.CapHeight * _base.Size / 2;
        return total / 2 - ascent;
    }

    TextLine PlaceLine(TextCharacter[] characters, Line line, int number, int column, float width, float unit, float baseline)
    {
        var style = StyleOf(line.First);
        if (style.Column != 0) column = style.Column;
        var free = width - line.Width;
        float gap = 0, left = column switch { 2 or Drawn => free / 2, 4 => free, _ => 0 };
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
        var stretches = CollectionsMarshal.AsSpan(_markup.Stretches);
        for (var at = line.First; at < line.End; at++)
        {
            var traits = _traits[at];
            if ((traits & Traits.Indent) != 0 && at > line.First) pen = Math.Max(pen, StyleOf(at).Indent.In(wrap));
            ref readonly var draft = ref _drafts[at];
            ref readonly var stretch = ref stretches[draft.Stretch];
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
        var box = Rect.FromEdges(characters[line.First].Left, baseline - line.Descent * unit, characters[last].Right, baseline + line.Ascent
            * unit);
        return new(line.First, line.End - line.First, box, baseline, line.Page);
    }

    /// <summary>The boxes of what is drawn, and which of it is.</summary>
    void PlaceGlyphs(TextLayout layout, float unit, int cut)
    {
        ref readonly var options = ref _options;
        var characters = layout.Characters;
        cut = Math.Min(cut, options.VisibleCharacters);
        if (options.VisibleLines < layout.Lines.Length)
            cut = Math.Min(cut, options.VisibleLines <= 0 ? 0 : layout.Lines[options.VisibleLines].First);
        var page = options.Overflow == TextOverflow.Page ? options.Page - 1 : 0;
        var isClipped = options.Overflow == TextOverflow.Clip && options.Box.Width > 0 && !options.Wrap;
        for (var r = 0; r < _runCount; r++)
        {
            ref readonly var run = ref _runs[r];
            for (var i = 0; i < run.Count; i++)
            {
                var at = run.First + i;
                ref var character = ref characters[at];
                var style = layout.Styles[character.Style];
                var size = style.Size * unit;
                character.Baseline += style.Rise * unit;
                character.Size = size;
                if (run.Word == null)
                {
                    character.Box = new(character.Left, character.Baseline, character.Right - character.Left, 0);
                    character.IsVisible = false;
                    continue;
                }
                ref readonly var shaped = ref run.Word.Characters[i];
                var x = character.Left + (style.Cell > 0 ? (character.Right - character.Left - shaped.Advance * size) / 2 : 0);
                character.Box = new(x + shaped.Box.X * size, character.Baseline + shaped.Box.Y * size, shaped.Box.Width * size,
                    shaped.Box.Height * size);
                character.IsVisible = at < cut && shaped.Box.Height > 0 && character.Page == page
                    && (!isClipped || (character.Left >= options.Box.Left - Slack * size && character.Right <= options.Box.Right + Slack
                        * size));
            }
        }
    }

    /// <summary>
    /// Moves lines sideways, and all of them up or down, until the middle of what is drawn lies on that of the box. Where only their height
    /// is asked for, that counts as readers see it: from the first capitals to the last baseline. Of what hangs below, half counts, whether
    /// there is any or not, so that texts side by side stand alike.
    /// </summary>
    void CenterDrawn(TextCharacter[] characters, TextLine[] lines, bool isAcross, bool isUpright)
    {
        const float HalfHanging = 0.12f; // of the font size
        float bottom = float.MaxValue, top = float.MinValue;
        for (var number = 0; number < lines.Length && (isAcross || isUpright); number++)
        {
            float left = float.MaxValue, right = float.MinValue;
            foreach (ref readonly var character in characters.AsSpan(lines[number].First, lines[number].Count))
            {
                if (character.Box.Height <= 0) continue;
                (left, right) = (Math.Min(left, character.Box.Left), Math.Max(right, character.Box.Right));
                bottom = Math.Min(bottom, isAcross ? character.Box.Bottom : character.Baseline - HalfHanging * character.Size);
                top = Math.Max(top, isAcross ? character.Box.Top : character.Baseline + _base.File.CapHeight * character.Size);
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

    /// <summary>Where the text is cut off so that dots fit after it; its line then ends with them.</summary>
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
