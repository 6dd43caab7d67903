namespace NV.Engine;

/// <summary>Has any shape without holes. Without points of its own it follows the outline of the object's sprite.</summary>
public sealed class PolygonCollider : Collider
{
    internal Vector2[]? _points;

    Vector2[] _shape = [], _fitted = [];
    Vector2[]? _outline;
    Vector2 _size;

    public PolygonCollider() { }
    public PolygonCollider(params Vector2[] points) => _points = points;

    /// <summary>The corners around the offset, in order.</summary>
    public IReadOnlyList<Vector2> Points { get => Corners; set => _points = [.. value]; }

    internal override ReadOnlySpan<Vector2> Shape
    {
        get
        {
            var corners = Corners;
            if (_offset == default) return corners;
            if (_shape.Length != corners.Length) _shape = new Vector2[corners.Length];
            for (var i = 0; i < corners.Length; i++) _shape[i] = corners[i] + _offset;
            return _shape;
        }
    }

    Vector2[] Corners => _points ?? (Object?.Get<Sprite>() is { Picture: { } picture } sprite ? Fit(picture, sprite.Size) : []);

    /// <summary>The outline of a picture, as large as that is shown.</summary>
    Vector2[] Fit(Picture picture, Vector2 size)
    {
        var outline = PictureOutline.Of(picture);
        if (size == picture.Size) return outline;
        if (!ReferenceEquals(outline, _outline) || size != _size)
            (_outline, _size, _fitted) = (outline, size, Array.ConvertAll(outline, corner => corner * size / picture.Size));
        return _fitted;
    }
}
