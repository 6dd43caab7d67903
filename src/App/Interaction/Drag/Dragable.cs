namespace NV.Input;

/// <summary>
/// Lets the student drag its object with the pointer; one object of the whole application is dragged at a time. Let go, it does on
/// the drop zone below it what its behaviour says, or it reports that there is none and goes back.
/// </summary>
public class Dragable : Component
{
    const float CenterTimePerUnit = 0.25f;

    /// <summary>The part of the screen in which the pointer moves things.</summary>
    static readonly Rect _bounds = new(0, 0.002f, 1, 0.996f);

    public bool ShouldReturnToStartPosition = true;
    public DropZoneBehavior dropZoneBehavior;

    /// <summary>Whether its middle follows the pointer, not the place where it was taken.</summary>
    internal bool _snapToCenter;

    public float ReturnTime = 0.25f;

    /// <summary>What is added to the depth while it is dragged.</summary>
    public float ZOffset;

    /// <summary>What is added to the depth when it is centred on a zone.</summary>
    public float DropZOffset;

    /// <summary>The only direction in which it moves; zero lets it move in all.</summary>
    public Vector2 ConstraintVector;

    /// <summary>Where it is centred on a zone, from that one's middle.</summary>
    public Vector2 DropOffsets;

    public float ColliderScaleDuringDrag = 1;

    /// <summary>
    /// Whether it is made for small hands: what comes to lie a little beside a zone is dropped there, too, and whoever misses all zones
    /// hears the task again.
    /// </summary>
    internal bool _isEasy;

    Clickable? _clickable;
    BoxCollider? _boxCollider2D;
    CircleCollider? _circleCollider2D;
    Vector2 _boxColliderSize;
    float _circleColliderRadius;
    Vector3 _startPosition, _startClick, _takenFrom;
    Vector3? _home;
    Tween? _returnTween;
    PointerEvent? _pointer;

    /// <summary>Where it was dropped last.</summary>
    DropZone? _zone;

    /// <summary>Raised when it was let go while no zone was below it.</summary>
    public event EventHandler<GameObjectArgs>? OnDroppedNotOnDropZone;

    /// <summary>Raised when a drag has begun, and when one has ended and all that follows from it has begun.</summary>
    internal event EventHandler? Taken, Released;

    /// <summary>What is being dragged, or none.</summary>
    public static SceneObject? Selected { get => DragState.Selected; set => DragState.Selected = value; }

    public Clickable Clickable => _clickable.Live ?? (_clickable = Object.GetOrAdd<Clickable>());

    /// <summary>The place to which it returns.</summary>
    public Vector3 StartPosition { get => _startPosition; set => _startPosition = value; }

    /// <summary>Where it waits to be placed; unless a board has said that, where it was taken from.</summary>
    internal Vector3 Home { get => _home ?? _startPosition; set => _home = value; }

    public bool InReturnTween => _returnTween is { IsDone: false, IsPaused: false };

    public void OnDragStartEvent(object? sender, PointerEventArgs e)
    {
        if (!IsOn) return;
        _pointer = e.EventData!.IsDragging ? e.EventData : null;
        if (InReturnTween || Camera.Main is not { } camera) return;
        // a mouse and a finger can hold two things
        if (Selected != Object && Selected.Live?.Get<Dragable>() is { IsOn: true } other) other.LetGo();
        var isHeld = Selected == Object; // by keys or another finger
        Selected = Object;
        DropZone.LeaveTarget(Object);
        var pointer = e.EventData;
        if (!isHeld) _startPosition = Tweens.Grab(Object) ?? Object.Position;
        // a fast finger is far from there by now
        _startClick = camera.ScreenToWorld(pointer.IsDragging ? pointer.PressPosition : pointer.Position);
        _takenFrom = Object.Position;
        ResizeCollider(true);
        if (_snapToCenter) Object.Position = new(_startClick.X, _startClick.Y, _takenFrom.Z + ZOffset);
        Taken.RaiseEvent(this, EventArgs.Empty);
        pointer.Use();
    }

    public void OnDragMoveEvent(object? sender, PointerEventArgs e)
    {
        if (!IsOn || Selected != Object || Camera.Main is not { } camera) return;
        var pointer = e.EventData!;
        if (!_bounds.Contains(camera.ScreenToViewport(pointer.Position)) || pointer.Hit.Object.Live?.Parent is { Name: "FramePieces" })
            return;
        var world = camera.ScreenToWorld(pointer.Position);
        if (_snapToCenter) Object.Position = new(world.X, world.Y, Object.Position.Z);
        else
        {
            var way = new Vector2(world.X - _startClick.X, world.Y - _startClick.Y);
            if (IsConstrained) way = ConstraintVector * Vector2.Dot(way, ConstraintVector) / ConstraintVector.LengthSquared();
            Object.Position = new(_takenFrom.X + way.X, _takenFrom.Y + way.Y, _startPosition.Z + ZOffset);
        }
        if (_isEasy) DropZone.ChooseTarget(Object); // before it touches one
        pointer.Use();
    }

    public void OnDragEndEvent(object? sender, PointerEventArgs e)
    {
        _pointer = null;
        if (!IsOn || Selected != Object) return;
        if (e.EventData!.IsLost) LetGo();
        else Drop();
        e.EventData.Use();
    }

    /// <summary>Gives the collider its size for a drag, or its own again.</summary>
    public void ResizeCollider(bool setToDragScale)
    {
        if (ColliderScaleDuringDrag is 0 or 1 || Get<ResizeColliderOnDrag>() != null) return;
        var factor = setToDragScale ? ColliderScaleDuringDrag : 1;
        if (_boxCollider2D.Live is { } box) box.Size = _boxColliderSize * factor;
        if (_circleCollider2D.Live is { } circle) circle.Radius = _circleColliderRadius * factor;
    }

    /// <summary>Ends its drag and moves it back, if that is forced or it should; otherwise only its depth.</summary>
    public void ReturnToStartPosition(bool forceReturn, bool withTween)
    {
        if (Selected == Object) TakeAway();
        if (!forceReturn && !ShouldReturnToStartPosition)
        {
            Object.Position = Object.Position with { Z = _startPosition.Z };
            return;
        }
        if (withTween) _returnTween = Tween.Move(Object, _startPosition, ReturnTime);
        else Place(_startPosition);
        ResizeCollider(false);
    }

    /// <summary>Ends its drag and moves it onto the zone of the latest drop, if that is forced or its behaviour.</summary>
    public void MoveToCenterOfDropZone(bool forceMove, bool useTween)
    {
        EndDrag();
        var centers = dropZoneBehavior is DropZoneBehavior.INSTANTLY_CENTER_ON_DROP_ZONE or DropZoneBehavior.TWEEN_TO_CENTER_OF_DROP_ZONE;
        if ((!forceMove && !centers) || (_zone.Live ?? DropZone._oldTarget) is not { } zone) return;
        var center = zone.Object.Position;
        var target = new Vector3(center.X + DropOffsets.X, center.Y + DropOffsets.Y, _startPosition.Z + DropZOffset);
        var way = target - Object.Position;
        if (useTween) Tween.Move(Object, target, CenterTimePerUnit * new Vector2(way.X, way.Y).Length());
        else Place(target);
    }

    /// <summary>Whether it is meant for a zone: it lies there, or almost, and not nearer to its home or where it was taken.</summary>
    internal bool IsMeantFor(Collider zone, Collider own)
    {
        const float Beside = 0.25f;
        var (left, place) = (zone.DistanceTo(own.Middle), Flat(Object.Position));
        return zone.Overlaps(own, Beside) && left <= Vector2.Distance(place, Flat(_startPosition))
            && left <= Vector2.Distance(place, Flat(Home));
    }

    /// <summary>Ends its drag as a release outside every zone does, wherever it is.</summary>
    internal void LetGo()
    {
        EndDrag();
        DropZone.LeaveTarget(Object);
        Drop();
    }

    /// <summary>Takes the object out of the hand that still holds it: something else moves it now, or it has gone.</summary>
    void TakeAway()
    {
        EndDrag();
        DropZone.LeaveTarget(Object);
        ResizeCollider(false);
    }

    protected override void Created()
    {
        Object.GetOrAdd<KeyboardPlacing>();
        _boxCollider2D = Get<BoxCollider>();
        _circleCollider2D = Get<CircleCollider>();
        _startPosition = Object.Position;
        if (IsConstrained) _snapToCenter = false;
    }

    protected override void SwitchedOn()
    {
        Clickable.DragStart += OnDragStartEvent;
        Clickable.Drag += OnDragMoveEvent;
        Clickable.DragEnd += OnDragEndEvent;
        if (_boxCollider2D.Live is { } box) _boxColliderSize = box.Size;
        if (_circleCollider2D.Live is { } circle) _circleColliderRadius = circle.Radius;
    }

    /// <summary>A release that was never heard, because input was off by then, must not leave it hanging in the air.</summary>
    protected override void LateUpdate()
    {
        if (Selected == Object && Tweens.DestinationOf(Object) != null) TakeAway();
        if (_pointer is not { IsDragging: false } pointer) return;
        _pointer = null;
        if (Selected == Object) LetGo();
        Clickable.OnEndDrag(pointer, force: true); // others have missed it, too
    }

    protected override void SwitchedOff()
    {
        if (Selected == Object) // nobody would hear that it is let go
        {
            if (Object.IsActiveInScene) ReturnToStartPosition(false, true);
            else TakeAway();
        }
        ResizeCollider(false);
        Clickable.DragStart -= OnDragStartEvent;
        Clickable.Drag -= OnDragMoveEvent;
        Clickable.DragEnd -= OnDragEndEvent;
    }

    protected override void Destroyed() => DragState.Forget(Object);

    /// <summary>Whether it missed every zone: it was neither put back, nor taken out of one.</summary>
    bool HasMissed => Get<Collider>()?.Contains(Flat(_startPosition)) == false
        && !Scenes.FindAll<DropZone>().Exists(zone => zone.Get<Collider>()?.Contains(Flat(_startPosition)) == true);

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);

    bool IsConstrained => ConstraintVector.LengthSquared() >= 1e-10f;

    void Drop()
    {
        var isLetGo = Selected == Object;
        var target = isLetGo ? DropZone.ChooseTarget(Object) : DropZone._target;
        EndDrag();
        if (_snapToCenter) Object.Position -= new Vector3(0, 0, ZOffset);
        ResizeCollider(false);
        _zone = target;
        if (target is { } zone)
        {
            zone.RaiseOnDropOnZone(this, new() { GameObject = Object, Triggered = zone.Object });
            if (!InReturnTween) Settle(); // else it was refused
        }
        else
        {
            if (_isEasy && isLetGo && HasMissed) AudioManager.Instance?.Remind();
            OnDroppedNotOnDropZone.RaiseEvent(this, new() { GameObject = Object });
            ReturnToStartPosition(false, true);
        }
        Released.RaiseEvent(this, EventArgs.Empty);
    }

    void Settle()
    {
        switch (dropZoneBehavior)
        {
            case DropZoneBehavior.INSTANTLY_CENTER_ON_DROP_ZONE: MoveToCenterOfDropZone(false, false); break;
            case DropZoneBehavior.TWEEN_TO_CENTER_OF_DROP_ZONE: MoveToCenterOfDropZone(false, true); break;
            case DropZoneBehavior.STAY_WHERE_DROPPED:
                Object.Position = Object.Position with { Z = _startPosition.Z };
                if (_isEasy && Tweens.DestinationOf(Object) == null) ComeOnto(_zone); // else whoever heard of the drop moves it
                break;
            default: ReturnToStartPosition(false, true); break;
        }
    }

    /// <summary>Moves the object so far that its middle lies on the zone.</summary>
    void ComeOnto(DropZone? zone)
    {
        const float Time = 0.1f;
        if (zone.Live?.Get<Collider>() is not { } area || Get<Collider>() is not { } own) return;
        var room = area.Outline.Area;
        var way = Vector2.Clamp(own.Middle, room.Min, room.Min + room.Size) - own.Middle;
        if (way != default) Tween.Move(Object, Object.Position + new Vector3(way, 0), Time);
    }

    void EndDrag()
    {
        if (Selected == Object) Selected = null;
    }

    void Place(Vector3 position)
    {
        Tweens.Grab(Object);
        Object.Position = position;
    }
}
