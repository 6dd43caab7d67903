namespace NV.Engine;

/// <summary>
/// A flat shape in the world: a point, a line or a closed polygon, made thicker by a radius all around. Circles, capsules and
/// boxes are all of this kind, so one test serves every pair.
/// </summary>
sealed class Outline
{
    Vector2[] _points = new Vector2[4];
    int _count;

    public float Radius { get; private set; }

    /// <summary>The rectangle around it.</summary>
    public Rect Area { get; private set; }

    public ReadOnlySpan<Vector2> Points => _points.AsSpan(0, _count);

    /// <summary>Takes over a shape from the space of an object.</summary>
    public void Set(ReadOnlySpan<Vector2> local, float radius, in Matrix4x4 world)
    {
        Reserve(local.Length);
        _count = local.Length;
        for (var i = 0; i < local.Length; i++) _points[i] = Vector2.Transform(local[i], world);
        Radius = radius;
        Measure();
    }

    /// <summary>What a shape covers on a straight way to where it is now.</summary>
    public void SetSwept(Outline now, Vector2 way)
    {
        var ends = now._count * 2;
        Reserve(ends * 2 + 1);
        var all = _points.AsSpan(ends + 1, ends); // after what becomes the hull
        for (var i = 0; i < now._count; i++) (all[2 * i], all[2 * i + 1]) = (now._points[i], now._points[i] - way);
        _count = Hull(all, _points);
        Radius = now.Radius;
        Measure();
    }

    public bool Contains(Vector2 point)
    {
        if (!Area.Contains(point)) return false;
        if (IsInside(point)) return true;
        for (var i = 0; i < Edges; i++)
            if (DistanceSquared(point, _points[i], End(i)) <= Radius * Radius) return true;
        return false;
    }

    /// <summary>How far a point is from its edge; 0 inside.</summary>
    public float DistanceTo(Vector2 point)
    {
        if (IsInside(point)) return 0;
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < Edges; i++) nearest = Math.Min(nearest, DistanceSquared(point, _points[i], End(i)));
        return Math.Max(0, MathF.Sqrt(nearest) - Radius);
    }

    /// <summary>Whether two shapes overlap. Neighbours that share no more than an edge don't.</summary>
    /// <param name="between">How far apart they may be and still count.</param>
    public bool Overlaps(Outline other, float between = 0)
    {
        const float Slack = -1e-4f;
        if (_count == 0 || other._count == 0 || !Area.Grow(Slack + between).Overlaps(other.Area)) return false;
        if (IsInside(other._points[0]) || other.IsInside(_points[0])) return true;
        var reach = Radius + other.Radius + between;
        for (var i = 0; i < Edges; i++)
            for (var j = 0; j < other.Edges; j++)
                if (Meet(_points[i], End(i), other._points[j], other.End(j), reach * reach)) return true;
        return false;
    }

    /// <summary>How far along the way, from 0 to 1, a ray enters the shape; one that begins inside hits at once.</summary>
    public float? Cast(Vector2 from, Vector2 way)
    {
        if (Contains(from)) return 0;
        float? nearest = null;
        for (var i = 0; i < Edges; i++)
        {
            Vector2 a = _points[i], b = End(i);
            if (Radius > 0)
            {
                var side = Vector2.Normalize(new Vector2(a.Y - b.Y, b.X - a.X)) * Radius;
                if (a != b) nearest = Nearer(nearest, Crossing(from, way, a + side, b + side), Crossing(from, way, a - side, b - side));
                nearest = Nearer(nearest, CircleCrossing(from - a, way), CircleCrossing(from - b, way));
            }
            else nearest = Nearer(nearest, Crossing(from, way, a, b), null);
        }
        return nearest;
    }

    /// <summary>A line has one edge, and so has a point.</summary>
    int Edges => _count < 3 ? Math.Min(_count, 1) : _count;

    Vector2 End(int edge) => _points[edge + 1 == _count ? 0 : edge + 1];

    bool IsInside(Vector2 point)
    {
        if (_count < 3) return false;
        var isInside = false;
        for (int i = 0, before = _count - 1; i < _count; before = i++)
        {
            Vector2 a = _points[i], b = _points[before];
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X) isInside = !isInside;
        }
        return isInside;
    }

    void Reserve(int count)
    {
        if (_points.Length < count) _points = new Vector2[count];
    }

    void Measure()
    {
        if (_count == 0)
        {
            Area = default;
            return;
        }
        Vector2 min = _points[0], max = min;
        foreach (var point in Points) (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        Area = Rect.FromEdges(min.X, min.Y, max.X, max.Y).Grow(Radius);
    }

    float? CircleCrossing(Vector2 fromCenter, Vector2 way)
    {
        var (a, half, c) = (way.LengthSquared(), Vector2.Dot(fromCenter, way), fromCenter.LengthSquared() - Radius * Radius);
        var root = half * half - a * c;
        if (a == 0 || root < 0) return null;
        var at = (-half - MathF.Sqrt(root)) / a;
        return at is >= 0 and <= 1 ? at : null;
    }

    static float? Nearer(float? a, float? b, float? c)
    {
        if (b < a || a == null) a = b;
        return c < a || a == null ? c : a;
    }

    static float? Crossing(Vector2 from, Vector2 way, Vector2 a, Vector2 b)
    {
        var edge = b - a;
        var cross = Cross(way, edge);
        if (cross == 0) return null;
        var at = Cross(a - from, edge) / cross;
        return at is >= 0 and <= 1 && Cross(a - from, way) / cross is >= 0 and <= 1 ? at : null;
    }

    static bool Meet(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float reachSquared) =>
        Crossing(a, b - a, c, d) != null
        || DistanceSquared(a, c, d) <= reachSquared || DistanceSquared(b, c, d) <= reachSquared
        || DistanceSquared(c, a, b) <= reachSquared || DistanceSquared(d, a, b) <= reachSquared;

    static float DistanceSquared(Vector2 point, Vector2 a, Vector2 b)
    {
        var edge = b - a;
        var length = edge.LengthSquared();
        var at = length == 0 ? 0 : Math.Clamp(Vector2.Dot(point - a, edge) / length, 0, 1);
        return Vector2.DistanceSquared(point, a + edge * at);
    }

    /// <summary>Writes the corners of the narrowest shape around all points, and answers how many there are.</summary>
    static int Hull(Span<Vector2> points, Span<Vector2> hull)
    {
        points.Sort(static (a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        var count = 0;
        for (int pass = 0, least = 2; pass < 2; pass++, least = count + 1)
            for (var i = 0; i < points.Length; i++)
            {
                if (pass == 1 && i == 0) continue;
                var point = pass == 0 ? points[i] : points[^(i + 1)];
                while (count >= least && Cross(hull[count - 1] - hull[count - 2], point - hull[count - 2]) <= 0) count--;
                hull[count++] = point;
            }
        return Math.Max(1, count - 1); // the last is the first again
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
