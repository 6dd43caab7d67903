namespace NV.Input;

public class FloatEventData : EventArgs
{
    public float Float;
}

/// <summary>Tells in which direction a pointer is swept over its object.</summary>
public class SwipeInput : Component
{
    /// <summary>The shortest swipe, in pixels of a screen of 1280 × 720.</summary>
    public float Threshold = 100;

    /// <summary>How many degrees on both sides of each diagonal are ignored, because the direction of such a swipe isn't clear.</summary>
    public float DiagonalDeadZone;

    /// <summary>Looks at the pointer in every frame, even if it drags nothing, and takes only one swipe for each press.</summary>
    internal bool _continual;

    /// <summary>Whether what was dragged goes back with each swipe.</summary>
    internal bool _returnToStart;

    Vector2 _clickLocation;
    bool _ready;

    /// <summary>Raised with the direction of a swipe: degrees, counter-clockwise from the right.</summary>
    public event EventHandler<FloatEventData>? SwipedAngle;
    public event EventHandler<PointerEventArgs>? SwipeUp, SwipeRight, SwipeDown, SwipeLeft;

    /// <summary>Which of four directions an angle is meant for.</summary>
    public static ArrowDirections DirectionOf(float angle) => angle switch
    {
        <= 45 or >= 315 => ArrowDirections.Right,
        < 135 => ArrowDirections.Up,
        < 225 => ArrowDirections.Left,
        _ => ArrowDirections.Down,
    };

    public void Swipe(Vector2 dir)
    {
        var angle = dir == default ? 0 : Angles.Wrap(MathF.Atan2(dir.Y, dir.X) * 180 / MathF.PI);
        if (DiagonalDeadZone > 0 && Math.Abs(angle % 90 - 45) < DiagonalDeadZone) return;
        if (_returnToStart) Get<Dragable>()?.ReturnToStartPosition(true, true);
        SwipedAngle.RaiseEvent(this, new() { Float = angle });
        (DirectionOf(angle) switch
        {
            ArrowDirections.Right => SwipeRight,
            ArrowDirections.Up => SwipeUp,
            ArrowDirections.Left => SwipeLeft,
            _ => SwipeDown,
        }).RaiseEvent(this, new());
    }

    protected override void Started()
    {
        if (Get<Clickable>() is not { } clickable) return;
        clickable.PointerDown += OnPress;
        clickable.Drag += OnDrag;
    }

    protected override void Update()
    {
        if (!_continual || !_ready || !IsSwept(Pointer.Position)) return;
        _ready = false;
        SwipeTo(Pointer.Position);
    }

    protected override void Destroyed()
    {
        if (Get<Clickable>() is not { } clickable) return;
        clickable.PointerDown -= OnPress;
        clickable.Drag -= OnDrag;
    }

    /// <summary>A press that only repeats begins no swipe.</summary>
    void OnPress(object? sender, PointerEventArgs args)
    {
        if (args.EventData is { } pointer) (_clickLocation, _ready) = (pointer.Position, true);
    }

    void OnDrag(object? sender, PointerEventArgs args)
    {
        if (_ready && args.EventData is { } pointer && IsSwept(pointer.Position)) SwipeTo(pointer.Position);
    }

    bool IsSwept(Vector2 place) => Vector2.Distance(place, _clickLocation) > Threshold * Screen.Scale;

    /// <summary>Judges the whole way of the pointer, since a single step may be one pixel in any direction.</summary>
    void SwipeTo(Vector2 place)
    {
        var way = place - _clickLocation;
        _clickLocation = place;
        Swipe(way);
    }
}
