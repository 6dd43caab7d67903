using SkiaSharp;

namespace NV.Engine;

/// <summary>Works with areas of whole pixels, counted from the top left.</summary>
static class Pixels
{
    /// <summary>
    /// A copy of a bitmap. The library's own copies keep their memory until the garbage collector comes, even when they are disposed.
    /// </summary>
    public static SKBitmap Copied(this SKBitmap bitmap)
    {
        var copy = new SKBitmap(bitmap.Info);
        bitmap.GetPixelSpan().CopyTo(copy.GetPixelSpan());
        return copy;
    }

    public static SKRect Of(Rect area) => new(area.Left, area.Bottom, area.Right, area.Top);

    /// <summary>The upright area around what a matrix makes of another.</summary>
    public static SKRect Map(in SKMatrix matrix, Rect area)
    {
        if (matrix is not { Persp0: 0, Persp1: 0, Persp2: 1 }) return matrix.MapRect(Of(area));
        // Each corner is the first one plus some of the two sides.
        float x = matrix.ScaleX * area.Left + matrix.SkewX * area.Bottom + matrix.TransX,
            y = matrix.SkewY * area.Left + matrix.ScaleY * area.Bottom + matrix.TransY,
            x1 = matrix.ScaleX * area.Width, x2 = matrix.SkewX * area.Height,
            y1 = matrix.SkewY * area.Width, y2 = matrix.ScaleY * area.Height;
        return new(x + Math.Min(x1, 0) + Math.Min(x2, 0), y + Math.Min(y1, 0) + Math.Min(y2, 0), x + Math.Max(x1, 0) + Math.Max(x2, 0),
            y + Math.Max(y1, 0) + Math.Max(y2, 0));
    }

    /// <summary>All pixels that the area touches.</summary>
    public static SKRectI Around(SKRect area) =>
        new(Floor(area.Left), Floor(area.Top), Ceiling(area.Right), Ceiling(area.Bottom));

    public static SKRectI Nearest(SKRect area) =>
        new(Floor(area.Left + 0.5f), Floor(area.Top + 0.5f), Floor(area.Right + 0.5f), Floor(area.Bottom + 0.5f));

    public static bool Meet(in SKRectI a, in SKRectI b) => a.Left < b.Right && b.Left < a.Right && a.Top < b.Bottom && b.Top < a.Bottom;

    /// <summary>What both cover; an empty area where they don't meet.</summary>
    public static SKRectI Common(in SKRectI a, in SKRectI b)
    {
        var (left, top) = (Math.Max(a.Left, b.Left), Math.Max(a.Top, b.Top));
        return new(left, top, Math.Max(left, Math.Min(a.Right, b.Right)), Math.Max(top, Math.Min(a.Bottom, b.Bottom)));
    }

    public static SKRectI Union(in SKRectI a, in SKRectI b) =>
        new(Math.Min(a.Left, b.Left), Math.Min(a.Top, b.Top), Math.Max(a.Right, b.Right), Math.Max(a.Bottom, b.Bottom));

    public static long Count(in SKRectI area) => (long)area.Width * area.Height;

    // Far outside the screen a number may not fit.
    static int Floor(float value) => (int)MathF.Floor(Math.Clamp(value, -1e8f, 1e8f));
    static int Ceiling(float value) => (int)MathF.Ceiling(Math.Clamp(value, -1e8f, 1e8f));
}
