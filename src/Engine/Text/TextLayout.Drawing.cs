using System.Runtime.InteropServices;
using SkiaSharp;

namespace NV.Engine;

// How a layout is drawn: all letters of one colour at once. Built when it is first drawn, then kept.
public sealed partial class TextLayout
{
    /// <summary>How far marks reach from the baseline, and beyond the letters at both sides, in parts of the size.</summary>
    const float MarkTop = 0.98f, MarkBottom = -0.34f, MarkPadding = 0.14f, MarkRadius = 0.2f;

    /// <summary>Letters of one colour, face and size.</summary>
    sealed class Batch
    {
        public Color? Ink;
        public float Alpha, Size;
        public required FontFile File;
        public readonly List<ushort> Glyphs = [];
        public readonly List<SKPoint> Places = [];
    }

    /// <summary>One colour of letters; null is the label's own.</summary>
    sealed record Letters(Color? Ink, float Alpha, SKTextBlob Blob, float Outline);

    /// <summary>A mark behind letters, or a line under or through them.</summary>
    sealed record Bar(SKRect Box, float Radius, Color? Ink, float Alpha);

    enum BarKind { Mark, Underline, Strike }

    List<Letters>? _letters;
    readonly List<Bar> _marks = [], _strokes = [];
    SKPaint? _paint;

    internal TextRun[] Runs { get; init; } = [];
    internal TextStyle[] Styles { get; init; } = [];

    /// <summary>The character that dots follow, because the rest found no room; −1 when all did.</summary>
    internal int DotsAfter { get; set; } = -1;

    /// <param name="canvas">In units of the box, y up.</param>
    /// <param name="color">Of letters without a colour tag.</param>
    internal void Paint(SKCanvas canvas, Color color)
    {
        if (_letters == null)
        {
            _letters = MakeLetters();
            MakeBars();
        }
        _paint ??= new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        canvas.Save();
        canvas.Scale(_options.Unit, -_options.Unit);
        DrawBars(canvas, _marks, color);
        foreach (var letters in _letters)
        {
            _paint.ColorF = Tint(letters.Ink, letters.Alpha, color);
            _paint.Style = letters.Outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            _paint.StrokeWidth = letters.Outline;
            canvas.DrawText(letters.Blob, 0, 0, _paint);
        }
        DrawBars(canvas, _strokes, color);
        canvas.Restore();
    }

    void DrawBars(SKCanvas canvas, List<Bar> bars, Color color)
    {
        _paint!.Style = SKPaintStyle.Fill;
        foreach (var bar in bars)
        {
            _paint.ColorF = Tint(bar.Ink, bar.Alpha, color);
            canvas.DrawRoundRect(bar.Box, bar.Radius, bar.Radius, _paint);
        }
    }

    static Color Tint(Color? ink, float alpha, Color color) => (ink ?? color) * Color.White.WithAlpha(alpha);

    List<Letters> MakeLetters()
    {
        var batches = new List<Batch>();
        foreach (var run in Runs)
        {
            if (run.Word == null) continue;
            for (var i = 0; i < run.Count; i++)
            {
                ref readonly var character = ref Characters[run.First + i];
                if (character.IsVisible) Add(batches, character, run.Word, i, character.Box.Left - run.Word.Characters[i].Box.X
                    * character.Size);
            }
        }
        if (DotsAfter >= 0 && DotsAfter < Characters.Length && Styles[Characters[DotsAfter].Style] is { File: var file })
            Add(batches, Characters[DotsAfter], file.Shape("…"), 0, Characters[DotsAfter].Right);

        var letters = new List<Letters>();
        using var builder = new SKTextBlobBuilder();
        while (batches.Count > 0)
        {
            var first = batches[0];
            var outline = first.File.IsPictures ? 0 : _options.Outline * first.Size;
            foreach (var batch in batches)
            {
                if (!IsSamePaint(first, batch)) continue;
                using var font = batch.File.Sized(batch.Size);
                builder.AddPositionedRun(CollectionsMarshal.AsSpan(batch.Glyphs), font,
                    CollectionsMarshal.AsSpan(batch.Places));
            }
            batches.RemoveAll(batch => IsSamePaint(first, batch));
            letters.Add(new(first.Ink, first.Alpha, builder.Build()!, outline));
        }
        return letters;
    }

    bool IsSamePaint(Batch a, Batch b) => a.Ink == b.Ink && a.Alpha == b.Alpha && a.File.IsPictures == b.File.IsPictures
        && (_options.Outline == 0 || a.Size == b.Size);

    void Add(List<Batch> batches, in TextCharacter character, ShapedWord word, int index, float x)
    {
        var style = Styles[character.Style];
        if (style.Alpha == 0) return;
        ref readonly var shaped = ref word.Characters[index];
        var size = character.Size / _options.Unit;
        Batch? batch = null;
        for (var i = batches.Count - 1; i >= 0 && batch == null; i--)
            if (batches[i] is var known && known.File == shaped.File && known.Size == size && known.Ink == style.Ink
                && known.Alpha == style.Alpha) batch = known;
        if (batch == null) batches.Add(batch = new() { File = shaped.File, Size = size, Ink = style.Ink, Alpha = style.Alpha });
        foreach (ref readonly var glyph in word.Glyphs.AsSpan(shaped.FirstGlyph, shaped.GlyphCount))
        {
            batch.Glyphs.Add(glyph.Id);
            batch.Places.Add(new(x / _options.Unit + glyph.X * size, -character.Baseline / _options.Unit - glyph.Y * size));
        }
    }

    void MakeBars()
    {
        if (Styles.Length == 1) return;
        foreach (ref readonly var line in Lines.AsSpan(_firstLine, _lineEnd - _firstLine))
        {
            if (!_options.HidesMarks) AddBars(BarKind.Mark, line);
            AddBars(BarKind.Underline, line);
            AddBars(BarKind.Strike, line);
        }
    }

    /// <summary>Adds a bar for each stretch of a line that has the same one.</summary>
    void AddBars(BarKind kind, in TextLine line)
    {
        for (int at = line.First, end; at <= line.Last; at = end)
        {
            var number = BarOf(kind, at);
            for (end = at + 1; end <= line.Last && BarOf(kind, end) == number;) end++;
            int first = at, last = end - 1;
            while (first <= last && !Characters[first].IsVisible) first++;
            while (last > first && !Characters[last].IsVisible) last--;
            if (number != 0 && first <= last) AddBar(kind, Characters[first], Characters[last].Right);
        }
    }

    /// <summary>The number of a character's bar: neighbours with the same number share one, and 0 is none.</summary>
    int BarOf(BarKind kind, int character)
    {
        var style = Styles[Characters[character].Style];
        if (kind == BarKind.Mark) return style.MarkNumber;
        return (kind == BarKind.Underline ? style.IsUnderlined : style.IsStruck) ? HashCode.Combine(style.Ink, style.Alpha) | 1 : 0;
    }

    void AddBar(BarKind kind, in TextCharacter first, float right)
    {
        var style = Styles[first.Style];
        var (size, file) = (first.Size / _options.Unit, style.File);
        var baseline = (first.Baseline - style.Rise * first.Size / style.Size) / _options.Unit;
        var (top, bottom) = kind switch
        {
            BarKind.Mark => (MarkTop + style.MarkPadding.Z, MarkBottom - style.MarkPadding.W),
            BarKind.Underline => (-file.UnderlineDepth, -file.UnderlineDepth - file.LineThickness),
            _ => (file.StrikeHeight + file.LineThickness / 2, file.StrikeHeight - file.LineThickness / 2),
        };
        var (before, after) = kind == BarKind.Mark
            ? (Math.Max(MarkPadding, style.MarkPadding.X), Math.Max(MarkPadding, style.MarkPadding.Y)) : (0, 0);
        var box = new SKRect(first.Left / _options.Unit - before * size, -baseline - top * size, right / _options.Unit + after * size,
            -baseline - bottom * size);
        if (kind == BarKind.Mark) _marks.Add(new(box, MarkRadius * size, style.Mark, 1));
        else _strokes.Add(new(box, 0, style.Ink, style.Alpha));
    }
}
