namespace NV.Engine;

/// <summary>
/// A flat shape that pointers and rays hit and that notices others touching it (see <see cref="Body"/>). Depth plays no part
/// unless the shape has a <see cref="Thickness"/>.
/// </summary>
public abstract class Collider : Component
{
    internal Vector2 _offset;
    internal float _thickness;
    internal bool _isTrigger;

    readonly Outline _outline = new();

    protected Collider() => Touchable = new(this);

    public Vector2 Offset { get => _offset; set => _offset = value; }

    /// <summary>Whether it is only noticed, and never in the way of a body that forces move.</summary>
    public bool IsTrigger { get => _isTrigger; set => _isTrigger = value; }

    /// <summary>How far it reaches from front to back in world units, half of it before the object; 0 is through the whole world.</summary>
    public float Thickness { get => _thickness; set => _thickness = value; }

    /// <summary>The box around it as it lies now.</summary>
    public Bounds Bounds
    {
        get
        {
            var area = Outline.Area;
            return new(new(area.Center, Object.Position.Z), new(area.Size, _thickness));
        }
    }

    internal Vector2 Middle => Outline.Area.Center;

    /// <summary>The corners in the object's own space; a circle has one, its middle, and a capsule two.</summary>
    internal abstract ReadOnlySpan<Vector2> Shape { get; }

    /// <summary>How far the shape reaches around its corners.</summary>
    internal virtual float Rounding => 0;

    internal Touchable Touchable { get; }

    /// <summary>The shape in the world as it lies now, good until the next look.</summary>
    internal Outline Outline
    {
        get
        {
            var scale = Rounding == 0 ? default : Vector3.Abs(Object.Scale);
            _outline.Set(Shape, Rounding * Math.Max(scale.X, scale.Y), Object.World);
            return _outline;
        }
    }

    /// <summary>Whether a point of the world lies in the shape, seen from the front.</summary>
    public bool Contains(Vector2 point) => Outline.Contains(point);

    /// <summary>How far a point is from the edge of the shape; 0 inside.</summary>
    internal float DistanceTo(Vector2 point) => Outline.DistanceTo(point);

    /// <summary>Whether the two overlap as they lie now.</summary>
    /// <param name="between">How far apart they may be and still count.</param>
    public bool Overlaps(Collider other, float between = 0) => Outline.Overlaps(other.Outline, between);

    /// <summary>Whether the two touched in the last step; one of them has to belong to a <see cref="Body"/>.</summary>
    public bool IsTouching(Collider other) => Engine.Overlaps.AreTouching(this, other);

    /// <summary>Whether the shape holds a point of the object's own plane.</summary>
    internal bool ContainsLocal(Vector2 point)
    {
        _outline.Set(Shape, Rounding, Matrix4x4.Identity);
        return _outline.Contains(point);
    }
}
