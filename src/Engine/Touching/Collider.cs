namespace NV.Engine;

/// <summary>A flat shape that pointers hit and that notices others touching it; depth plays no part.</summary>
public abstract class Collider : Component
{
    internal Vector2 _offset;

    public Vector2 Offset { get => _offset; set => _offset = value; }

    public abstract Bounds Bounds { get; }

    /// <summary>Whether a point of the world lies in the shape.</summary>
    public abstract bool Contains(Vector2 point);
}
