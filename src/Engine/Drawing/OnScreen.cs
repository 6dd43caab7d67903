using SkiaSharp;

namespace NV.Engine;

/// <summary>A visual where the screen shows it.</summary>
/// <param name="Place">What it covers, in pixels from the bottom left.</param>
/// <param name="Seen">What clips and the screen's edges leave to it.</param>
/// <param name="Opacity">Its own and that of all groups around it.</param>
/// <param name="IsFlat">No perspective makes it smaller or larger.</param>
public readonly record struct OnScreen(Visual Visual, Rect Place, Rect Seen, float Opacity, bool IsFlat)
{
    const int Solid = 150;

    /// <summary>From its own units to pixels from the top left.</summary>
    internal SKMatrix Matrix { get; init; }

    /// <summary>The part of a place where it can be seen: most pictures are transparent beside what they show, and texts beside
    /// their letters.</summary>
    public Rect Paints(Rect place)
    {
        place = place.Common(Place).Common(Seen);
        int width = (int)place.Width, height = (int)place.Height;
        if (width <= 0 || height <= 0) return default;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.SetMatrix(SKMatrix.Concat(SKMatrix.CreateTranslation(-place.Left, place.Top - Screen.Height), Matrix));
            var item = new DrawItem { Visual = Visual, World = Visual.Object.World, Extent = Visual.Extent, Color = Color.White };
            Visual.Describe(ref item);
            Visual.Paint(canvas, item);
        }
        var (left, right, bottom, top) = (width, 0, height, 0);
        var pixels = bitmap.GetPixelSpan();
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                if (pixels[y * bitmap.RowBytes + 4 * x + 3] > Solid)
                    (left, right, bottom, top) = (Math.Min(left, x), Math.Max(right, x + 1), Math.Min(bottom, height - 1 - y),
                        Math.Max(top, height - y));
        return right == 0 ? default : Rect.FromEdges(place.Left + left, place.Bottom + bottom, place.Left + right, place.Bottom + top);
    }
}
