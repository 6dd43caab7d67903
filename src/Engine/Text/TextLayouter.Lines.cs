namespace NV.Engine;

// Where lines end, at which size all of them fit, and how high they are.
sealed partial class TextLayouter
{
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

    /// <summary>Whether lines are centred: in such texts one with a single short word looks lost.</summary>
    static bool IsCentred(in TextOptions options) => ((int)options.Alignment & 63) is 2 or 32
        && options.Overflow is not (TextOverflow.Page or TextOverflow.Linked);

    /// <summary>Makes the few lines of a short text about equally long: the narrowest column that takes no further line.</summary>
    void EvenOut(float width)
    {
        const int most = 4;
        var count = _lines.Count;
        if (count is < 2 or > most || float.IsInfinity(width) || (count == 2 && !_lines[0].EndsParagraph && BreakAfterSentence(width)))
            return;
        float low = width / count / 2, high = width;
        while (high - low > width / 64)
        {
            var middle = (low + high) / 2;
            if (Break(middle) && _lines.Count == count) high = middle;
            else low = middle;
        }
        Break(high);
    }

    /// <summary>Breaks a text of two lines after its first sentence, unless that leaves one of them short.</summary>
    bool BreakAfterSentence(float width)
    {
        const float least = 0.3f;
        var (all, first) = (_advances.Take(_count).Sum(), 0f);
        for (var at = 0; at < _count; first += _advances[at++])
        {
            var rest = all - first - _advances[at];
            if (_traits[at] != (Traits.Space | Traits.BreakAfter) || at == 0 || Math.Min(first, rest) < least * all
                || Math.Max(first, rest) > width || _markup.Text[_drafts[at].Text - 1] is not ('.' or '?' or '!')) continue;
            _traits[at] = Traits.Feed;
            return Break(width);
        }
        return false;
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

    /// <summary>How high some lines are, from the top of the first to the bottom of the last.</summary>
    float Height(int first, int end)
    {
        if (first >= end) return 0;
        var height = _lines[first].Ascent + _lines[end - 1].Descent;
        for (var i = first + 1; i < end; i++) height += Step(i);
        return height;
    }

    /// <summary>How far it is from the baseline above to the line's own.</summary>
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
}
