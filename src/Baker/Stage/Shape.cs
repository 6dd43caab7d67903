using SkiaSharp;

namespace NV.Baker;

enum Shadow { None, Button, Card, Dialog }

/// <summary>
/// A rounded shape of the kit, in pixels of the screen's 1280 × 720. Its picture is drawn once, shared by all scenes, and stretched
/// between its corners; ring and shadow lie outside its frame.
/// </summary>
sealed record Shape(float Width, float Height, float Radius, Color Top, Color Bottom)
{
    const float TailLength = 30, BelowTail = 26, Middle = 8;

    static readonly Color _shadowColor = "#16264A";

    /// <summary>How shadows look: down, blur and strength of the two blurs that make one.</summary>
    static readonly Dictionary<Shadow, (float Down, float Sigma, float Strength)[]> _shadows = new()
    {
        [Shadow.None] = [],
        [Shadow.Button] = [(2, 2, 0.16f), (5, 7, 0.12f)],
        [Shadow.Card] = [(2, 2, 0.12f), (12, 14, 0.18f)],
        [Shadow.Dialog] = [(3, 4, 0.12f), (18, 24, 0.24f)],
    };

    public Shape(float width, float height, float radius, Color color) : this(width, height, radius, color, color) { }

    /// <summary>How wide a line is along the inside of the outline.</summary>
    public float Edge { get; init; }
    public Color EdgeColor { get; init; }

    /// <summary>Whether the line is a row of dots, on the outline. Such a shape keeps its size.</summary>
    public bool IsDotted { get; init; }

    /// <summary>How wide a pale band is around all of the shape.</summary>
    public float Ring { get; init; }
    public Color RingColor { get; init; }

    public Shadow Shadow { get; init; }

    /// <summary>
    /// How much is left out at the top, but not of the shadow. A button's lip shows only below its face, which moves above it.
    /// </summary>
    public float Lowered { get; init; }

    /// <summary>Whether it has a point on the left side, as speech bubbles have it.</summary>
    public bool HasTail { get; init; }

    /// <summary>Whether the point is at the lower side instead, <see cref="TailAt"/> to the right.</summary>
    public bool IsTailBelow { get; init; }

    /// <summary>
    /// How far down the point of the bubble is, whatever the height of the shape. If it is 0, the point is in the middle, and grows with
    /// the shape.
    /// </summary>
    public float TailAt { get; init; }

    /// <summary>How far the drawing goes beyond the frame.</summary>
    public Border Overhang
    {
        get
        {
            float side = Math.Max(Ring, IsDotted ? Edge : 0) + 1, top = side, bottom = side; // one more, for smooth edges when it is turned
            foreach (var (down, sigma, _) in _shadows[Shadow])
                (side, top, bottom) = (Math.Max(side, 3 * sigma), Math.Max(top, 3 * sigma - down), Math.Max(bottom, 3 * sigma + down));
            return new(Even(HasTail && !IsTailBelow ? side + TailLength : side), Even(IsTailBelow ? bottom + TailLength : bottom),
                Even(side), Even(top));
        }
    }

    /// <summary>The length with which a picture has whole pixels, too.</summary>
    static float Even(float length) => 2 * MathF.Ceiling(length / 2);

    /// <summary>The edges that keep their size when the picture is stretched.</summary>
    public Border Border => IsDotted ? default : new(Overhang.Left + (IsTailBelow ? TailAt + BelowTail : Radius),
        Overhang.Bottom + Radius, Overhang.Right + Radius, Overhang.Top + (TailAt > 0 && !IsTailBelow ? TailAt + BelowTail : Radius)
            + Lowered);

    /// <summary>The smallest form of the shape, from which every other size can be stretched.</summary>
    internal Shape Shortest => IsDotted ? this : this with
    {
        Width = IsTailBelow ? TailAt + BelowTail + Middle + Radius : 2 * Radius + Middle,
        Height = Top == Bottom && !HasTail ? 2 * Radius + Lowered + Middle : Math.Max(Height, 2 * Radius + 2),
    };

    public SKRect Canvas => new(-Overhang.Left, -Overhang.Top, Width + Overhang.Right, Height + Overhang.Bottom);

    public void Draw(SKCanvas canvas)
    {
        using var outline = Outline(Lowered * 0.6f);
        using var body = Lowered > 0 ? Outline(Lowered) : null;
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (down, sigma, strength) in _shadows[Shadow])
        {
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma);
            (paint.MaskFilter, paint.Color) = (blur, _shadowColor.WithAlpha(strength));
            canvas.Translate(0, down);
            canvas.DrawPath(outline, paint);
            canvas.Translate(0, -down);
        }
        paint.MaskFilter = null;
        using var gradient = SKShader.CreateLinearGradient(new(0, 0), new(0, Height), [Top, Bottom], SKShaderTileMode.Clamp);
        (paint.Shader, paint.Color) = (gradient, SKColors.White);
        if (Top.A + Bottom.A > 0) canvas.DrawPath(body ?? outline, paint);
        (paint.Shader, paint.IsStroke) = (null, true);
        if (IsDotted) DrawDots(canvas, outline);
        else if (Edge > 0) DrawBand(-Edge, EdgeColor);
        if (Ring > 0) DrawBand(Ring, RingColor);

        void DrawBand(float width, Color color) // inwards if it is negative
        {
            (paint.StrokeWidth, paint.Color) = (Math.Abs(width), color);
            canvas.DrawRoundRect(new(-width / 2, -width / 2, Width + width / 2, Height + width / 2), Radius + width / 2, Radius + width / 2,
                paint);
        }
    }

    SKPath Outline(float top)
    {
        using var shape = new SKPathBuilder();
        shape.AddRoundRect(new SKRoundRect(new(0, top, Width, Height), Radius));
        if (!HasTail) return shape.Detach();
        var middle = TailAt > 0 ? TailAt : Height / 2;
        using var tail = new SKPathBuilder();
        tail.MoveTo(To(Radius, -12));
        tail.LineTo(To(0, -5));
        tail.LineTo(To(2 - TailLength, 6));
        tail.QuadTo(To(-TailLength, 7.5f), To(2 - TailLength, 9));
        tail.QuadTo(To(-TailLength / 2, 18), To(Radius / 4, 24));
        tail.LineTo(To(Radius, 24));
        tail.Close();
        using SKPath body = shape.Detach(), point = tail.Detach();
        return body.Op(point, SKPathOp.Union);

        SKPoint To(float x, float along) => IsTailBelow ? new(middle + along, Height - x) : new(x, middle + along);
    }

    /// <summary>Draws as many dots as fit the outline evenly.</summary>
    void DrawDots(SKCanvas canvas, SKPath outline)
    {
        using var measure = new SKPathMeasure(outline);
        var step = measure.Length / MathF.Round(measure.Length / (4 * Edge));
        using var dots = SKPathEffect.CreateDash([Edge * 0.7f, step - Edge * 0.7f], 0);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Edge, Color = EdgeColor, PathEffect = dots,
            StrokeCap = SKStrokeCap.Round };
        canvas.DrawPath(outline, paint);
    }
}
