using SkiaSharp;

namespace NV.Common;

/// <summary>What lies behind the words of a phrase while it is in one state. Clear colours show nothing.</summary>
public sealed class PhraseLook
{
    public Color Ground, Line;

    /// <summary>The colour of the edge, which is uneven, as if something had been bitten out.</summary>
    public Color Edge;

    /// <summary>The colour of the words. If it is transparent, they keep their own.</summary>
    public Color Ink;

    /// <summary>The height of the line below, and the width of the edge, in interface units.</summary>
    public float LineHeight, EdgeWidth;

    /// <summary>A look with a pale ground of a colour behind the words, and a line below.</summary>
    public static PhraseLook Of(Color color) => new() { Ground = color.WithAlpha(0.25f * color.A), Line = color, LineHeight = 4 };

    internal void Paint(SKCanvas canvas, Rect area, float radius)
    {
        var box = new SKRect(area.Left, area.Bottom, area.Right, area.Top);
        using var paint = new SKPaint { IsAntialias = true, ColorF = Ground };
        if (Edge.A > 0)
        {
            PaintBites(canvas, box, paint);
            return;
        }
        if (Ground.A > 0) canvas.DrawRoundRect(box, radius, radius, paint);
        if (Line.A == 0) return;
        paint.ColorF = Line;
        canvas.DrawRect(new(box.Left, box.Top, box.Right, box.Top + LineHeight), paint); // y is up
    }

    void PaintBites(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var bite = Math.Abs(box.Height) * 0.42f;
        box.Inflate(-bite / 2, -bite / 2);
        using var bites = SKPathEffect.CreateDash([0.01f, bite * 0.75f], 0);
        (paint.StrokeCap, paint.PathEffect) = (SKStrokeCap.Round, bites);
        foreach (var (color, width) in ((Color, float)[])[(Edge, bite), (Ground, bite - 2 * EdgeWidth)])
        {
            (paint.ColorF, paint.Style, paint.StrokeWidth) = (color, SKPaintStyle.Stroke, width);
            canvas.DrawRect(box, paint);
        }
        (paint.Style, paint.PathEffect) = (SKPaintStyle.Fill, null);
        canvas.DrawRect(box, paint);
    }
}

/// <summary>The part of a phrase's ground on one line of the text.</summary>
public sealed class PhraseGround : Visual
{
    internal PhraseLook? _look;
    internal float _radius;

    public PhraseLook? Look { get => _look; set => _look = value; }

    public override Rect Extent => Object.Rectangle!.Rect;

    protected internal override void Describe(ref DrawItem item) => item.Content = _look;

    protected internal override void Paint(SKCanvas canvas, in DrawItem item) => _look?.Paint(canvas, item.Extent, _radius);
}
