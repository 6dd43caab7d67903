namespace NV.Engine;

/// <summary>A rectangle whose shorter sides are half circles.</summary>
public sealed class CapsuleCollider : Collider
{
    internal Vector2 _size = new(0.5f, 1);

    readonly Vector2[] _middles = new Vector2[2];

    public CapsuleCollider() { }
    public CapsuleCollider(float width, float height) => _size = new(width, height);

    public Vector2 Size { get => _size; set => _size = value; }

    internal override float Rounding => Math.Min(_size.X, _size.Y) / 2;

    internal override ReadOnlySpan<Vector2> Shape
    {
        get
        {
            var reach = _size / 2 - new Vector2(Rounding);
            (_middles[0], _middles[1]) = (_offset - reach, _offset + reach);
            return _middles;
        }
    }
}
