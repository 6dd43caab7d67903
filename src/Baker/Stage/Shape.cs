using SkiaSharp;

namespace NV.Baker;

enum Shadow { None, Button, Card, Dialog }

/// <summary>
/// A rounded shape of the kit, in pixels of the screen's 1280 × 720. Its picture is drawn once, shared by all scenes, and stretched
/// between its corners; ring and shadow lie outside its frame.
/// </summary>
sealed record Shape(float Width, float Height, float Radius, Color Top, Color Bottom)
{
    static readonly Color _shadowColor = "#16264A";

    /// <summary>Down, blur and strength of the two blurs that make a shadow.</summary>
    static readonly Dictionary<Shadow, (float Down, float Sigma, float Strength)[]> _shadows = new()
    {
        [Shadow.None] = [],
        [Shadow.Button] = [(2, 2, 0.16f), (5, 7, 0.12f)],
        [Shadow.Card] = [(2, 2, 0.12f), (12, 14, 0.18f)],
        [Shadow.Dialog] = [(3, 4, 0.12f), (18, 24, 0.24f)],
    };

    public Shape(float width, float height, float radius, Color color) : this(width, height, radius, color, color) { }

    /// <summary>A line along the inside of the outline.</summary>
    public float Edge { get; init; }
    public Color EdgeColor { get; init; }

    /// <summary>The line is a row of dots, on the outline. Such a shape keeps its size.</summary>
    public bool IsDotted { get; init; }

    /// <summary>A pale band around all of it.</summary>
    public float Ring { get; init; }
    public Color RingColor { get; init; }

    public Shadow Shadow { get; init; }

    /// <summary>How far the drawing goes beyond the frame.</summary>
    public Border Overhang
    {
        get
        {
            float side = Ring > 0 ? Ring + 1 : IsDotted ? Edge : 0, top = side, bottom = side;
            foreach (var (down, sigma, _) in _shadows[Shadow])
                (side, top, bottom) = (Math.Max(side, 3 * sigma), Math.Max(top, 3 * sigma - down), Math.Max(bottom, 3 * sigma + down));
            return new(MathF.Ceiling(side), MathF.Ceiling(bottom), MathF.Ceiling(side), MathF.Ceiling(top));
        }
    }

    /// <summary>What keeps its size when the picture is stretched.</summary>
    public Border Border => IsDotted ? default : new(Overhang.Left + Radius, Overhang.Bottom + Radius, Overhang.Right + Radius, Overhang.Top + Radius);

    public SKRect Canvas => new(-Overhang.Left, -Overhang.Top, Width + Overhang.Right, Height + Overhang.Bottom);

    public void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var frame = new SKRect(0, 0, Width, Height);
        foreach (var (down, sigma, strength) in _shadows[Shadow])
        {
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma);
            (paint.MaskFilter, paint.Color) = (blur, _shadowColor.WithAlpha(strength));
            canvas.DrawRoundRect(new(0, down, Width, Height + down), Radius, Radius, paint);
        }
        paint.MaskFilter = null;
        if (Ring > 0)
        {
            paint.Color = RingColor;
            canvas.DrawRoundRect(SKRect.Inflate(frame, Ring, Ring), Radius + Ring, Radius + Ring, paint);
        }
        using var gradient = SKShader.CreateLinearGradient(new(0, 0), new(0, Height), [Top, Bottom], SKShaderTileMode.Clamp);
        (paint.Shader, paint.Color) = (gradient, SKColors.White);
        canvas.DrawRoundRect(frame, Radius, Radius, paint);
        if (Edge > 0) DrawEdge(canvas, frame);
    }

    void DrawEdge(SKCanvas canvas, SKRect frame)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Edge, Color = EdgeColor };
        if (!IsDotted)
        {
            frame.Inflate(-Edge / 2, -Edge / 2);
            canvas.DrawRoundRect(frame, Radius - Edge / 2, Radius - Edge / 2, paint);
            return;
        }
        // As many dots as fit the outline evenly.
        var length = 2 * (Width + Height) - (8 - 2 * MathF.PI) * Radius;
        var step = length / MathF.Round(length / (4 * Edge));
        using var dots = SKPathEffect.CreateDash([Edge * 0.7f, step - Edge * 0.7f], 0);
        (paint.PathEffect, paint.StrokeCap) = (dots, SKStrokeCap.Round);
        canvas.DrawRoundRect(frame, Radius, Radius, paint);
    }
}
