namespace NV.Input;

/// <summary>Gives its object's collider another size while it is dragged.</summary>
public class ResizeColliderOnDrag : Component
{
    const float Least = 0.01f;

    /// <summary>The factors for width and height.</summary>
    public Vector2 ResizeMagnitude = Vector2.One;

    Clickable? _clickable;
    BoxCollider? _boxCollider2D;
    CircleCollider? _circleCollider2D;
    CapsuleCollider? _capsuleCollider2D;
    Vector2 _colliderSize;
    float _colliderRadius;
    bool _isResized;

    public void OnDragStart(object? sender, PointerEventArgs e)
    {
        if (!_isResized) Remember();
        _isResized = true;
        var size = Vector2.Max(_colliderSize * ResizeMagnitude, new(Least));
        Resize(size, Math.Max(_colliderRadius * ResizeMagnitude.Length(), Least));
    }

    public void OnDragEnd(object? sender, PointerEventArgs e) => Revert();

    /// <summary>Gives the collider its own size again.</summary>
    public void Revert()
    {
        if (_isResized) Resize(_colliderSize, _colliderRadius);
        _isResized = false;
    }

    protected override void Created()
    {
        _clickable = Object.GetOrAdd<Clickable>();
        _boxCollider2D = Get<BoxCollider>();
        _circleCollider2D = Get<CircleCollider>();
        _capsuleCollider2D = Get<CapsuleCollider>();
    }

    protected override void SwitchedOn()
    {
        _clickable!.DragStart += OnDragStart;
        _clickable.DragEnd += OnDragEnd;
        if (Get<Dragable>() is { } dragable) dragable.Released += OnReleased; // also heard while input is off
        Remember();
    }

    protected override void SwitchedOff()
    {
        _clickable!.DragStart -= OnDragStart;
        _clickable.DragEnd -= OnDragEnd;
        if (Get<Dragable>() is { } dragable) dragable.Released -= OnReleased;
        Revert();
    }

    void OnReleased(object? sender, EventArgs e) => Revert();

    void Remember()
    {
        _colliderSize = _boxCollider2D.Live?.Size ?? _capsuleCollider2D.Live?.Size ?? default;
        _colliderRadius = _circleCollider2D.Live?.Radius ?? 0;
    }

    /// <summary>Sizes its collider: only the first one there is.</summary>
    void Resize(Vector2 size, float radius)
    {
        if (_boxCollider2D.Live is { } box) box.Size = size;
        else if (_circleCollider2D.Live is { } circle) circle.Radius = radius;
        else if (_capsuleCollider2D.Live is { } capsule) capsule.Size = size;
    }
}
