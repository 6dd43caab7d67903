using SkiaSharp;

namespace NV.Engine;

/// <summary>What an item looks like on the screen, painted once and laid into the picture as often as needed.</summary>
sealed class Look : IDisposable
{
    /// <summary>Empty pixels around it, so that turned edges come out smooth.</summary>
    const int Margin = 1;

    /// <summary>While something grows, what was painted smaller or larger serves between these limits.</summary>
    const float MostEnlarged = 1.3f, MostReduced = 0.45f;

    DrawItem _item;
    SKMatrix _matrix;
    SKRectI _cut;
    SKBitmap? _pixels;

    /// <summary>What it covers, from the pixel on which the object's own point lies, or from the screen's corner if it is cut.</summary>
    public SKRectI Area { get; private set; }

    /// <summary>Only what is seen was painted, because the whole would be too large or lies in perspective.</summary>
    public bool IsCut => _cut != default;

    public long Bytes => _pixels?.ByteCount ?? 0;

    public Surface Surface { get; private set; }

    /// <summary>Whether it can show the item as it is now.</summary>
    /// <param name="isMoving">Then one that must be turned or stretched a little will do.</param>
    public bool Serves(in DrawItem item, in SKMatrix matrix, bool isMoving)
    {
        if (_pixels == null || IsCut || !ReferenceEquals(item.Content, _item.Content) || item.Version != _item.Version
            || item.Extent != _item.Extent || Painted(item) != Painted(_item)) return false;
        if (matrix.ScaleX == _matrix.ScaleX && matrix.SkewX == _matrix.SkewX && matrix.SkewY == _matrix.SkewY && matrix.ScaleY == _matrix.ScaleY) return true;
        if (!isMoving) return false;
        var stretch = LargestStretch(Linear(_matrix), Linear(matrix));
        return stretch is > MostReduced and < MostEnlarged;
    }

    /// <summary>Paints it anew.</summary>
    /// <param name="seen">The pixels of the screen that may show it.</param>
    public void Paint(in DrawItem item, in SKMatrix matrix, SKRectI seen)
    {
        (_item, _matrix, _cut) = (item, matrix, default);
        var place = matrix;
        if (matrix is { Persp0: 0, Persp1: 0, Persp2: 1 })
        {
            (place.TransX, place.TransY) = (0, 0);
            Area = Around(place, item.Extent);
        }
        if (matrix is not { Persp0: 0, Persp1: 0, Persp2: 1 } || Pixels.Count(Area) > 4 * Pixels.Count(seen) + 4096)
        {
            place = matrix;
            _cut = Area = Pixels.Common(Around(matrix, item.Extent), seen);
        }
        if (Area.Width <= 0 || Area.Height <= 0) return;
        if (_pixels == null || _pixels.Width < Area.Width || _pixels.Height < Area.Height || _pixels.ByteCount > 16 * Pixels.Count(Area) + 4096)
        {
            _pixels?.Dispose();
            _pixels = new(new SKImageInfo(Area.Width, Area.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        }
        Surface = Surface.Of(_pixels) with { Width = Area.Width, Height = Area.Height };
        using var canvas = new SKCanvas(_pixels);
        canvas.Clear();
        canvas.SetMatrix(SKMatrix.Concat(SKMatrix.CreateTranslation(-Area.Left, -Area.Top), place));
        try { item.Visual.Paint(canvas, item); }
        catch (Exception exception) { Log.Exception(exception, item.Visual); }
    }

    /// <summary>From the screen's pixels to those of the look, when the item stands as the matrix says.</summary>
    public bool TryGetWayBack(in SKMatrix matrix, out Matrix3x2 back)
    {
        if (!Matrix3x2.Invert(Linear(matrix), out var toOwn)) { back = default; return false; }
        back = Matrix3x2.CreateTranslation(-matrix.TransX, -matrix.TransY) * toOwn * Linear(_matrix) * Matrix3x2.CreateTranslation(-Area.Left, -Area.Top);
        return Math.Abs(back.M11) + Math.Abs(back.M12) + Math.Abs(back.M21) + Math.Abs(back.M22) < 4096;
    }

    public void Dispose()
    {
        _pixels?.Dispose();
        _pixels = null;
    }

    /// <summary>The pixels that an extent covers, margin included.</summary>
    public static SKRectI Around(in SKMatrix matrix, Rect extent)
    {
        var area = Pixels.Around(matrix.MapRect(Pixels.Of(extent)));
        return new(area.Left - Margin, area.Top - Margin, area.Right + Margin, area.Bottom + Margin);
    }

    static Color Painted(in DrawItem item) => item.Visual.IsTinted ? Color.White : item.Color with { A = 1 };

    static Matrix3x2 Linear(in SKMatrix matrix) => new(matrix.ScaleX, matrix.SkewY, matrix.SkewX, matrix.ScaleY, 0, 0);

    /// <summary>How much longer the longest change makes a length; 0 when one of them is flat.</summary>
    static float LargestStretch(Matrix3x2 from, Matrix3x2 to)
    {
        if (!Matrix3x2.Invert(from, out var back)) return 0;
        var change = back * to;
        float a = change.M11, b = change.M12, c = change.M21, d = change.M22, sum = a * a + b * b + c * c + d * d, flat = a * d - b * c;
        return MathF.Sqrt((sum + MathF.Sqrt(Math.Max(0, sum * sum - 4 * flat * flat))) / 2);
    }
}
