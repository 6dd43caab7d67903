namespace NV.Engine;

/// <summary>A rectangle. Without a size of its own it covers what the object shows, or its rectangle in the interface layer.</summary>
public sealed class BoxCollider : Collider
{
    internal Vector2 _size;

    readonly Vector2[] _corners = new Vector2[4];

    public BoxCollider() { }
    public BoxCollider(float width, float height) => _size = new(width, height);

    public Vector2 Size { get => Area.Size; set => _size = value; }

    internal override ReadOnlySpan<Vector2> Shape
    {
        get
        {
            var area = Area;
            (_corners[0], _corners[1]) = (new(area.Left, area.Bottom), new(area.Right, area.Bottom));
            (_corners[2], _corners[3]) = (new(area.Right, area.Top), new(area.Left, area.Top));
            return _corners;
        }
    }

    Rect Area
    {
        get
        {
            if (_size != default || Object is null) return Rect.FromCenter(_offset, _size);
            return (Object.Get<Visual>()?.Extent ?? Object.Rectangle?.Rect ?? default).Offset(_offset);
        }
    }
}
