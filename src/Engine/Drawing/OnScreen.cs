using System.Collections;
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

    /// <summary>Leads from its own units to pixels from the top left.</summary>
    internal SKMatrix Matrix { get; init; }

    /// <summary>Where a point of its own space is seen, in pixels from the bottom left.</summary>
    internal Vector2 PlaceOf(Vector2 point)
    {
        var place = Matrix.MapPoint(point.X, point.Y);
        return new(place.X, Screen.Height - place.Y);
    }

    /// <summary>
    /// The pixels of an area that it really paints, row by row from the top. Most pictures have transparent parts, and texts have gaps
    /// between their letters.
    /// </summary>
    public BitArray Paints(Rect place)
    {
        int width = (int)place.Width, height = (int)place.Height;
        var painted = new BitArray(width * height);
        var seen = place.Common(Place).Common(Seen);
        if (seen is not { Width: > 0, Height: > 0 } || painted.Length == 0) return painted;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.ClipRect(new(seen.Left - place.Left, place.Top - seen.Top, seen.Right - place.Left, place.Top - seen.Bottom));
            canvas.SetMatrix(SKMatrix.Concat(SKMatrix.CreateTranslation(-place.Left, place.Top - Screen.Height), Matrix));
            var item = new DrawItem { Visual = Visual, World = Visual.Object.World, Extent = Visual.Extent, Color = Color.White };
            Visual.Describe(ref item);
            Visual.Paint(canvas, item);
        }
        var pixels = bitmap.GetPixelSpan();
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) painted[y * width + x] = pixels[y * bitmap.RowBytes + 4 * x + 3] > Solid;
        return painted;
    }
}
