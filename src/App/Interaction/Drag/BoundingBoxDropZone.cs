namespace NV.Input;

/// <summary>Sends its object back to where it stood when it is let go outside a rectangle of the world.</summary>
public class BoundingBoxDropZone : Component
{
    internal float _x, _y, _width, _height;
    internal float _returnTime = 0.25f;

    Rect _boundingBox;
    Vector3 _origin;
    bool _isInBounds;

    public bool IsInBounds() => _isInBounds;

    protected override void Started()
    {
        Object.GetOrAdd<Clickable>().PointerUp += CheckBounds;
        _origin = Object.Position;
        var half = (Get<Sprite>()?.Bounds.Size.X ?? 0) / Object.LocalScale.X / 2;
        _boundingBox = new(_x + half, _y, _width - half, _height);
    }

    void CheckBounds(object? sender, PointerEventArgs e)
    {
        var place = Object.Position;
        _isInBounds = place.X > _boundingBox.Left && place.X < _boundingBox.Right && place.Y > _boundingBox.Bottom
            && place.Y < _boundingBox.Top;
        if (!_isInBounds) Tween.Move(Object, _origin, _returnTime);
    }
}
