using SkiaSharp;

namespace NV.Engine;

public sealed partial class Picture
{
    static readonly SKSamplingOptions _linear = new(SKFilterMode.Linear), _sharp = new(SKFilterMode.Nearest);

    /// <summary>Fills an area, in a space where y goes up.</summary>
    /// <param name="unit">How large a pixel of the picture's edges is there.</param>
    internal void Draw(SKCanvas canvas, Rect area, PictureMode mode, float unit)
    {
        if (area.Width <= 0 || area.Height <= 0 || Texture.Live is not { } texture) return;
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(1, -1);
        switch (mode)
        {
            case PictureMode.Stretched when Border != default: DrawParts(canvas, texture, area.Size, unit); break;
            case PictureMode.Tiled: DrawTiles(canvas, texture, area.Size, unit); break;
            default: DrawPart(canvas, texture, ImageArea, new(0, 0, area.Width, area.Height), isWhole: true); break;
        }
    }

    /// <summary>How much it hides at a point of an area that it fills; see <see cref="Draw"/>.</summary>
    internal float AlphaAt(Rect area, PictureMode mode, float unit, Vector2 point)
    {
        if (Texture.Live is not { } texture) return 0;
        var pixel = new Vector2(Pixel(0, Border.Left, Border.Right), Pixel(1, Border.Bottom, Border.Top));
        return texture[(int)(Area.X + pixel.X), (int)(Area.Y + pixel.Y)].A;

        float Pixel(int axis, float before, float after)
        {
            float size = Area.Size[axis], all = area.Size[axis], at = point[axis] - area.Min[axis];
            var pixel = mode == PictureMode.Tiled ? at / unit % size
                : mode == PictureMode.Simple || before + after == 0 ? at / all * size
                : at < before * unit ? at / unit : all - at < after * unit ? size - (all - at) / unit : before;
            return Math.Clamp(pixel, 0, size - 1);
        }
    }

    /// <summary>
    /// Fills an area straight with its pixels, where that comes to the same: it is a whole texture, stands upright, its edges lie on
    /// whole pixels, and it doesn't become less than half as large.
    /// </summary>
    /// <param name="matrix">From the space of the area, where y goes up.</param>
    internal bool TryStretch(Surface to, in SKMatrix matrix, Rect area)
    {
        const float MostBeside = 0.01f; // of a pixel
        if (matrix is not { ScaleX: > 0, ScaleY: < 0, SkewX: 0, SkewY: 0, Persp0: 0, Persp1: 0, Persp2: 1 } || Border != default
            || Texture.Live is not { IsSharp: false } texture) return false;
        var place = Pixels.Map(matrix, area);
        var pixels = Pixels.Nearest(place);
        if (ImageArea != new SKRect(0, 0, texture.Width, texture.Height) || pixels.Width > Blend.MostMixed
            || pixels.Width <= texture.Width / 2 || pixels.Height <= texture.Height / 2
            || (pixels.Width == texture.Width && pixels.Height == texture.Height)
            || Math.Max(Math.Abs(place.Left - pixels.Left), Math.Abs(place.Right - pixels.Right)) > MostBeside
            || Math.Max(Math.Abs(place.Top - pixels.Top), Math.Abs(place.Bottom - pixels.Bottom)) > MostBeside
            || !texture.TryGetPixels(out var from, out var isOpaque) || !Blend.MixesRows(from)) return false;
        Blend.Stretch(to, pixels, from, isOpaque);
        return true;
    }

    void DrawParts(SKCanvas canvas, Texture texture, Vector2 size, float unit)
    {
        // Edges wider than the whole shrink together.
        var fit =
            Math.Min(unit, Math.Min(size.X / Math.Max(1, Border.Left + Border.Right), size.Y / Math.Max(1, Border.Top + Border.Bottom)));
        var from = ImageArea;
        ReadOnlySpan<float> fromX = [from.Left, from.Left + Border.Left, from.Right - Border.Right, from.Right],
            fromY = [from.Top, from.Top + Border.Top, from.Bottom - Border.Bottom, from.Bottom],
            toX = [0, Border.Left * fit, size.X - Border.Right * fit, size.X],
            toY = [0, Border.Top * fit, size.Y - Border.Bottom * fit, size.Y];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                DrawPart(canvas, texture, new(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]),
                    new(toX[column], toY[row], toX[column + 1], toY[row + 1]));
    }

    void DrawTiles(SKCanvas canvas, Texture texture, Vector2 size, float unit)
    {
        var (width, height) = (Area.Width * unit, Area.Height * unit);
        canvas.ClipRect(new(0, 0, size.X, size.Y));
        for (var bottom = size.Y; bottom > 0; bottom -= height)
            for (var left = 0f; left < size.X; left += width)
                DrawPart(canvas, texture, ImageArea, new(left, bottom - height, left + width, bottom));
    }

    static void DrawPart(SKCanvas canvas, Texture texture, SKRect from, SKRect to, bool isWhole = false)
    {
        if (from.Width <= 0 || from.Height <= 0 || to.Width <= 0 || to.Height <= 0) return;
        var matrix = canvas.TotalMatrix;
        var scale = Math.Max(new Vector2(matrix.ScaleX, matrix.SkewY).Length() * to.Width / from.Width,
            new Vector2(matrix.SkewX, matrix.ScaleY).Length() * to.Height / from.Height);
        // Parts of a whole must meet without a seam, and so must pictures that stand upright side by side.
        using var paint = isWhole && matrix is not { SkewX: 0, SkewY: 0 } ? new SKPaint { IsAntialias = true } : null;
        if (texture.IsSharp) canvas.DrawImage(texture.Image, from, to, _sharp, paint);
        else
        {
            var image = texture.Reduced(scale);
            var (x, y) = ((float)image.Width / texture.Width, (float)image.Height / texture.Height);
            canvas.DrawImage(image, new(from.Left * x, from.Top * y, from.Right * x, from.Bottom * y), to, _linear, paint);
        }
    }
}
