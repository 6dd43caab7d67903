using SkiaSharp;

namespace NV.Engine;

/// <summary>What an item looks like on the screen, painted once and laid into the picture as often as needed.</summary>
sealed class Look : IDisposable
{
    /// <summary>Empty pixels around it, so that turned edges come out smooth.</summary>
    const int Margin = 1;

    /// <summary>While something grows, what was painted smaller or larger serves between these limits.</summary>
    const float MostEnlarged = 1.3f, MostReduced = 0.45f;

    /// <summary>What is more times larger than the part that can be seen is painted in that part only.</summary>
    const int MostHidden = 4;

    DrawItem _item;
    SKMatrix _matrix;
    SKRectI _seen;
    SKBitmap? _pixels;

    /// <summary>What it covers, from the pixel on which the object's own point lies, or from the screen's corner if it is bound to its place.</summary>
    public SKRectI Area { get; private set; }

    /// <summary>It was painted for one place on the screen: because of masks or perspective, or because the whole would be too large.</summary>
    public bool IsBound { get; private set; }

    public bool IsEmpty => _pixels == null;

    public Surface Surface { get; private set; }

    /// <summary>Whether it can show the item as it is now.</summary>
    /// <param name="isMoving">Then one that must be turned or stretched a little will do.</param>
    public bool Serves(in DrawItem item, in SKMatrix matrix, SKRectI seen, bool isMoving)
    {
        if (_pixels == null || !ReferenceEquals(item.Content, _item.Content) || item.Version != _item.Version || item.Extent != _item.Extent
            || !ReferenceEquals(item.Effect, _item.Effect) || item.EffectVersion != _item.EffectVersion
            || !ReferenceEquals(item.Masks, _item.Masks) || Painted(item) != Painted(_item)) return false;
        if (IsBound) return matrix == _matrix && seen == _seen;
        if (matrix.ScaleX == _matrix.ScaleX && matrix.SkewX == _matrix.SkewX && matrix.SkewY == _matrix.SkewY && matrix.ScaleY == _matrix.ScaleY) return true;
        return isMoving && LargestStretch(Linear(_matrix), Linear(matrix)) is > MostReduced and < MostEnlarged;
    }

    /// <summary>Paints it anew.</summary>
    /// <param name="seen">The pixels of the screen that may show it.</param>
    /// <param name="unit">How many of them a unit of the world is long.</param>
    public void Paint(in DrawItem item, in SKMatrix matrix, SKRectI seen, float unit, Surroundings? around)
    {
        (_item, _matrix, _seen) = (item, matrix, seen);
        var place = matrix;
        (place.TransX, place.TransY) = (0, 0);
        var isFlat = matrix is { Persp0: 0, Persp1: 0, Persp2: 1 };
        Area = isFlat ? Around(place, item, unit) : default;
        IsBound = !isFlat || item.Masks != null || Pixels.Count(Area) > MostHidden * Pixels.Count(seen) + 4096;
        if (IsBound)
        {
            place = matrix;
            Area = Pixels.Common(Around(matrix, item, unit), seen);
        }
        if (Area.Width <= 0 || Area.Height <= 0)
        {
            Dispose();
            return;
        }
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
        item.Effect?.Apply(Surface, unit);
        item.Masks?.Apply(Surface, Area, around, item.Visual.MaskInteraction == MaskInteraction.InsideMask);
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

    /// <summary>The pixels that an item may cover, margin included.</summary>
    public static SKRectI Around(in SKMatrix matrix, in DrawItem item, float unit)
    {
        var area = Pixels.Around(matrix.MapRect(Pixels.Of(item.Extent)));
        var margin = Margin + (item.Effect?.Margin(unit) ?? 0);
        return new(area.Left - margin, area.Top - margin, area.Right + margin, area.Bottom + margin);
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
