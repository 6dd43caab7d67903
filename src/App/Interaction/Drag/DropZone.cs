namespace NV.Input;

/// <summary>
/// An area on which a <see cref="Dragable"/> can be dropped. One zone at a time is the target: of those that the dragged object touches,
/// the one that is nearest to its middle.
/// </summary>
public class DropZone : Component
{
    /// <summary>What it is called for those who can't see it, if nothing is written there.</summary>
    internal string _name = "";

    /// <summary>The wanted object, or the parent of the wanted ones.</summary>
    internal SceneObject? _desiredDropObject;

    /// <summary>Whether only what is wanted can make it the target; otherwise the rest can, too, and is reported when dropped.</summary>
    public bool ForceDesired = true;

    public bool UseDesiredDropObjectChildren;

    /// <summary>Where the auto-player lets go; without it somewhere on the zone.</summary>
    public SceneObject? AutomationDropLocation;

    /// <summary>Whether only something that lies wholly inside makes it the target.</summary>
    internal bool _requireObjectOverZone;

    /// <summary>The things that it wants. Without any, everything is wanted.</summary>
    internal List<SceneObject> _desiredDropObjects = [];

    Collider? _collider;

    /// <summary>Whether it was switched off because it has all that it takes.</summary>
    internal bool IsFull { get; private set; }

    public event EventHandler<GameObjectArgs>? OnEnterDropZone, OnExitDropZone, OnDropOnZone, OnDropWrongObject;

    /// <summary>The zone on which a release would drop, or none.</summary>
    internal static DropZone? _target { get => DragState.Target; set => DragState.Target = value; }

    /// <summary>The target before; after a drop, the zone that the drop went to.</summary>
    internal static DropZone? _oldTarget { get => DragState.OldTarget; set => DragState.OldTarget = value; }

    /// <summary>Where the object would be dropped as it is now, however fast it came here.</summary>
    internal static DropZone? ChooseTarget(SceneObject dragged)
    {
        if (dragged.Get<Collider>() is not { } own) return _target;
        if (_target is { } left && !left.IsUnder(own)) LeaveTarget(dragged);
        foreach (var zone in Scenes.FindAll<DropZone>())
            if (zone != _target && zone.IsUnder(own)) zone.Enter(own);
        return _target;
    }

    /// <summary>Makes no zone the target, whatever an earlier drag has left.</summary>
    internal static void LeaveTarget(SceneObject dragged)
    {
        if (_target is not { } zone) return;
        zone.SetTarget(null, dragged);
    }

    /// <summary>Called when a draggable was let go here.</summary>
    public void RaiseOnDropOnZone(object? source, GameObjectArgs args)
    {
        if (!Wants(args.GameObject))
        {
            OnDropWrongObject.RaiseEvent(this, args);
            return;
        }
        OnDropOnZone.RaiseEvent(source, args);
        (_oldTarget, _target) = (_target, null);
    }

    /// <summary>Acts as if the object had just touched the zone.</summary>
    public void RaiseOnEnterDropZone(object? source, GameObjectArgs args)
    {
        if (args.GameObject.Live?.Get<Collider>() is { } collider) Enter(collider);
    }

    /// <summary>Whether a thing lies no nearer to the other zone, as the student sees it; in both, their middles decide.</summary>
    internal bool IsAsNearAs(DropZone other, Collider thing) => DistanceTo(thing).CompareTo(other.DistanceTo(thing)) <= 0;

    /// <summary>Takes nothing more: it has all that it can take.</summary>
    internal void Close() => (IsOn, IsFull) = (false, true);

    /// <summary>Drops everybody who listens.</summary>
    public void UnWire() => OnEnterDropZone = OnExitDropZone = OnDropOnZone = OnDropWrongObject = null;

    protected override void Created()
    {
        _collider = Get<Collider>();
        if (_collider != null) _collider.IsTrigger = true;
        Object.GetOrAdd<Body>();
        if (_desiredDropObject.Live is { } wanted) _desiredDropObjects = UseDesiredDropObjectChildren ? [.. wanted.Children] : [wanted];
    }

    protected override void SwitchedOn() => IsFull = false;

    protected override void TriggerEnter(Collider other) => Enter(other);

    /// <summary>Takes over as soon as it is the nearest.</summary>
    protected override void TriggerStay(Collider other)
    {
        if (_target != this) Enter(other);
    }

    protected override void TriggerExit(Collider other)
    {
        if (_target != this || IsUnder(other) || (ForceDesired && !Wants(other.Object)) || other.Object != Dragable.Selected) return;
        if (IsOn) SetTarget(null, other.Object);
        else (_oldTarget, _target) = (this, null); // silent, but nothing is dropped on it from afar
    }

    protected override void Destroyed()
    {
        UnWire();
        DragState.Forget(this);
    }

    /// <summary>Whether the zone is under a thing as both are now, not as they were in the last step.</summary>
    internal bool IsUnder(Collider dragged) => _collider is { IsDestroyed: false, IsWorking: true } own
        && (dragged.Get<Dragable>() is { _isEasy: true } easy ? easy.IsMeantFor(own, dragged) && !IsBesideFull(dragged)
            : own.Overlaps(dragged));

    bool Wants(SceneObject? target) => _desiredDropObjects.Count == 0 || (target is not null && _desiredDropObjects.Contains(target));

    void Enter(Collider other)
    {
        var dragged = other.Object;
        if (!IsOn || (ForceDesired && !Wants(dragged)) || dragged != Dragable.Selected || IsBehind(_target, other)) return;
        if (dragged.Get<Dragable>() is { _isEasy: true } && !IsUnder(other)) return; // it touches this, but has hardly moved
        if (!_requireObjectOverZone || _collider.Live?.ContainsAll(other) == true) SetTarget(this, dragged);
    }

    /// <summary>Whether the other zone is touched, too, and no farther away.</summary>
    bool IsBehind(DropZone? current, Collider dragged) =>
        current is not null && current != this && current.IsUnder(dragged)
        && current.IsAsNearAs(this, dragged);

    /// <summary>Whether the thing lies beside this, and no farther from a zone that has all that it takes.</summary>
    bool IsBesideFull(Collider thing) => !IsFull && DistanceTo(thing).FromEdge > 0 && Scenes.FindAll<DropZone>()
        .Exists(zone => zone is { IsFull: true, _collider.IsDestroyed: false } && zone.IsAsNearAs(this, thing));

    (float FromEdge, float FromMiddle) DistanceTo(Collider thing) => _collider.Live is { } own
        ? (own.DistanceTo(thing.Middle), Vector2.Distance(own.Middle, thing.Middle)) : default;

    /// <summary>Changes the target. Whoever hears of the new one finds it current, and the one before it old.</summary>
    /// <param name="nextTarget">This zone, or none.</param>
    void SetTarget(DropZone? nextTarget, SceneObject triggeringDraggable)
    {
        if (_target is { } left && left != nextTarget)
            left.OnExitDropZone.RaiseEvent(left, new() { GameObject = triggeringDraggable, Triggered = left.Object });
        if (nextTarget != null)
        {
            (_oldTarget, _target) = (_target, nextTarget);
            OnEnterDropZone.RaiseEvent(this, new() { GameObject = triggeringDraggable, Triggered = Object });
        }
        (_oldTarget, _target) = (_target, nextTarget);
    }
}
