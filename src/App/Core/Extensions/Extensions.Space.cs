namespace NV.Common;

/// <summary>Places, sizes and numbers.</summary>
public static partial class Extensions
{
    public static Rect Expand(this Rect rect, float by) => rect.Expand(by, by);

    public static Rect Expand(this Rect rect, float x, float y) => Rect.FromEdges(rect.Left - x, rect.Bottom - y, rect.Right + x,
        rect.Top + y);

    public static Rect Merge(this Rect a, Rect b) => b == default ? a : a.Union(b);

    /// <summary>Whether the bounds of one collider hold all four corners of the other's.</summary>
    public static bool ContainsAll(this Collider self, Collider other)
    {
        var half = other.Bounds.Size / 2;
        var center = other.Object.Position;
        var bounds = self.Bounds.Face;
        return bounds.Contains(new(center.X - half.X, center.Y - half.Y)) && bounds.Contains(new(center.X + half.X, center.Y + half.Y));
    }

    /// <summary>Turns a place in the 800 × 600 layout, whose origin is its top left, into world units.</summary>
    public static Vector3 ConvertToEngineUnits(this Vector2 vector) => new((vector.X - 400) / 100, (300 - vector.Y) / 100, 0);

    public static Vector3 UiToWorld(this Vector3 self, bool isUi = true) => isUi ? self / 100 : self;

    public static Vector2 UiToWorld(this Vector2 self, bool isUi = true) => isUi ? self / 100 : self;

    /// <summary>
    /// The same picture, with its pivot at a point in pixels from the top left. Transparent edges that were cut off are counted in.
    /// </summary>
    public static Picture AlterPivotPoint(this Picture sprite, Vector2 regPoint)
    {
        var part = regPoint / (sprite.Size * sprite.PixelsPerUnit);
        return sprite.WithPivot(new(part.X, 1 - part.Y));
    }

    public static float Remap(this float value, float initialRangeLow, float initialRangeHigh, float targetRangeLow,
        float targetRangeHigh) =>
        (value - initialRangeLow) * (targetRangeHigh - targetRangeLow) / (initialRangeHigh - initialRangeLow) + targetRangeLow;

    /// <summary>Cuts a number off after some digits, toward zero.</summary>
    public static double Truncate(this double value, int digits)
    {
        var factor = Math.Pow(10, digits);
        return Math.Truncate(value * factor) / factor;
    }

    public static Vector2 RadianToVector2(this float radian) => new(MathF.Cos(radian), MathF.Sin(radian));

    public static Vector2 DegreeToVector2(this float degree) => (degree * 0.017453292f).RadianToVector2();
}
