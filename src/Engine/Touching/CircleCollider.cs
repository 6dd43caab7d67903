namespace NV.Engine;

public sealed class CircleCollider : Collider
{
    internal float _radius = 0.5f;

    readonly Vector2[] _middle = new Vector2[1];

    public CircleCollider() { }
    public CircleCollider(float radius) => _radius = radius;

    public float Radius { get => _radius; set => _radius = value; }

    internal override float Rounding => _radius;

    internal override ReadOnlySpan<Vector2> Shape
    {
        get
        {
            _middle[0] = _offset;
            return _middle;
        }
    }
}
