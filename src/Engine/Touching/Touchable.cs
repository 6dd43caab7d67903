namespace NV.Engine;

/// <summary>A collider as one step finds it.</summary>
sealed class Touchable(Collider collider)
{
    int _step = -1;
    Vector3 _position;

    public Collider Collider => collider;
    public Outline Outline { get; private set; } = null!;

    /// <summary>The body that it belongs to, if any.</summary>
    public Body? Body { get; set; }

    /// <summary>How it moved since the last step; nothing if it wasn't there.</summary>
    public Vector3 Way { get; private set; }

    /// <summary>The area that it covered since the last step; what lies outside can't have met it.</summary>
    public Rect Reach { get; private set; }

    public void Measure(int step)
    {
        Outline = collider.Outline;
        var position = new Vector3(Outline.Area.Center, collider.Object.Position.Z);
        Way = _step == step - 1 ? position - _position : default;
        Reach = Way == default ? Outline.Area : Outline.Area.Union(Outline.Area.Offset(new(-Way.X, -Way.Y)));
        (_step, _position) = (step, position);
    }

    /// <summary>Whether the two may touch: parts of one thing never do.</summary>
    public bool CanTouch(Touchable other)
    {
        if (Body is null && other.Body is null) return false;
        if (ReferenceEquals(Body?.Object ?? collider.Object, other.Body?.Object ?? other.Collider.Object)) return false;
        return Admits(Body, other) && Admits(other.Body, this);
    }

    public bool Touches(Touchable other) => Outline.Overlaps(other.Outline) && MeetsInDepth(other, 0);

    /// <summary>Whether it ran into the other on its way, seen from there.</summary>
    /// <param name="scratch">For the shape of the way.</param>
    public bool Passed(Touchable other, float longestWay, Outline scratch)
    {
        var way = Way - other.Way;
        if (way == default || way.Length() > longestWay) return false;
        var flat = new Vector2(way.X, way.Y);
        if (!MeetsInDepth(other, way.Z)) return false;
        scratch.SetSwept(Outline, flat);
        return scratch.Overlaps(other.Outline);
    }

    bool MeetsInDepth(Touchable other, float way)
    {
        if (collider.Thickness == 0 || other.Collider.Thickness == 0) return true;
        var now = _position.Z - other._position.Z;
        var before = now - way;
        return now * before < 0 || Math.Min(MathF.Abs(now), MathF.Abs(before)) <= (collider.Thickness + other.Collider.Thickness) / 2;
    }

    static bool Admits(Body? body, Touchable other) => body is null || (body.Mask >> other.Collider.Object.Layer & 1) != 0;
}
