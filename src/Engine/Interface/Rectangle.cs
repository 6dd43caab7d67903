namespace NV.Engine;

/// <summary>
/// The place of an object in the interface layer: a rectangle held by its parent's. It decides on the object's x and y;
/// moving the object moves the rectangle. 100 interface units are one world unit on a canvas.
/// </summary>
public sealed class Rectangle : Component
{
    internal Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f), _anchored, _sizeDelta = new(100);

    Rect _rect;
    bool _isFresh = true; // its children have not heard of it yet

    public Rectangle() { }

    public Rectangle(float width, float height, float x = 0, float y = 0)
    {
        _sizeDelta = new(width, height);
        _anchored = new(x, y);
        _rect = RectOf(_sizeDelta);
    }

    /// <summary>A rectangle that fills its parent's but for the edges given.</summary>
    public static Rectangle Filling(float left = 0, float bottom = 0, float right = 0, float top = 0) => new(-left - right, -bottom - top)
    {
        _anchorMin = Vector2.Zero, _anchorMax = Vector2.One, _anchored = new((left - right) / 2, (bottom - top) / 2),
    };

    /// <summary>Where in the parent's rectangle the lower left and upper right corners are held, each from 0 to 1.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set { _anchorMin = value; Refit(); } }
    public Vector2 AnchorMax { get => _anchorMax; set { _anchorMax = value; Refit(); } }

    /// <summary>The point of the rectangle that lies on the object's position, from 0 to 1.</summary>
    public Vector2 Pivot { get => _pivot; set { _pivot = value; Refit(); } }

    /// <summary>Where the pivot lies, seen from the anchors.</summary>
    public Vector2 AnchoredPosition { get => _anchored; set { _anchored = value; Refit(); } }

    /// <summary>How much larger than the space between the anchors it is.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set { _sizeDelta = value; Refit(); } }

    /// <summary>The size as it came out; setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get => _rect.Size;
        set => SizeDelta = value - ParentRect.Size * (_anchorMax - _anchorMin);
    }

    /// <summary>The rectangle in the object's own space.</summary>
    public Rect Rect => _rect;

    /// <summary>Its corners in the world: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] WorldCorners()
    {
        var rect = Rect;
        return [Object.ToWorld(new(rect.Left, rect.Bottom, 0)), Object.ToWorld(new(rect.Left, rect.Top, 0)),
            Object.ToWorld(new(rect.Right, rect.Top, 0)), Object.ToWorld(new(rect.Right, rect.Bottom, 0))];
    }

    /// <summary>Works out size and place anew, and those of the rectangles it holds if it changed.</summary>
    internal void Refit()
    {
        if (Object is null) return;
        var parent = ParentRect;
        var rect = RectOf(parent.Size * (_anchorMax - _anchorMin) + _sizeDelta);
        Object.SetFlatPosition(AnchorPoint(parent) + _anchored);
        if (rect == _rect && !_isFresh) return;
        _isFresh = false;
        _rect = rect;
        foreach (var child in Object.Children) child.Rectangle?.Refit();
    }

    /// <summary>Finds its place once it has joined an object: one that had a place already keeps it.</summary>
    internal void Settle()
    {
        if (_anchored == default && Object.LocalPosition is not { X: 0, Y: 0 }) Follow();
        Refit();
    }

    /// <summary>Takes over the place to which somebody has moved the object.</summary>
    internal void Follow()
    {
        var position = Object.LocalPosition;
        _anchored = new Vector2(position.X, position.Y) - AnchorPoint(ParentRect);
    }

    internal override void Filled()
    {
        _isFresh = true;
        Refit();
    }

    Rect RectOf(Vector2 size) => new(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);

    Rect ParentRect => Object?.Parent?.Rectangle?.Rect ?? default;

    Vector2 AnchorPoint(Rect parent) => new Vector2(parent.X, parent.Y) + parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
}
