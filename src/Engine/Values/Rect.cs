/*
 * Describes a rectangle by its lower left corner and its size, and builds each result as a new
 * value; sizes aren't checked, so FromEdges with left 5 and right 3 gives a width of -2.
 */
namespace NV.Engine;

/// <summary>An upright rectangle with y up: X and Y are its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);
    public Vector2 Min => new(X, Y);

    public static Rect FromCenter(Vector2 center, Vector2 size) => new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);
    public static Rect FromEdges(float left, float bottom, float right, float top) => new(left, bottom, right - left, top - bottom);

    public bool Contains(Vector2 point) => point.X >= Left && point.X <= Right && point.Y >= Bottom && point.Y <= Top;
    /// <summary>
    /// The comparisons are strict: rectangles that only share an edge don't overlap, though
    /// Contains counts a point on that edge for both.
    /// </summary>
    public bool Overlaps(Rect other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;
    public Rect Union(Rect other) => FromEdges(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right),
        Math.Max(Top, other.Top));

    /// <summary>What lies in both, which may be nothing.</summary>
    public Rect Common(Rect other)
    {
        var (left, bottom) = (Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom));
        // Right and top are held at or above left and bottom, so that no size turns negative:
        // spans from 0 to 2 and from 5 to 6 give left 5, right 5 and width 0.
        return FromEdges(left, bottom, Math.Max(left, Math.Min(Right, other.Right)), Math.Max(bottom, Math.Min(Top, other.Top)));
    }

    public Rect Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);
    public Rect Offset(Vector2 by) => new(X + by.X, Y + by.Y, Width, Height);
}
