using NV.Input;

namespace NVEAutomation;

/// <summary>The auto-player's drags: along a given way, a place each frame, or to the zone where a thing belongs.</summary>
public partial class AutomationManager
{
    Clickable? _dragged;
    Vector3 _dropPlace;
    double _dragStart;
    bool _isDragging;
    List<Vector2> _path = [];

    /// <summary>The pair that is being dragged along the path.</summary>
    DragPair? _pair;

    /// <summary>Whether the auto-player has something in its hand.</summary>
    internal bool IsMoving => _isDragging || _path.Count > 0;

    void ForgetDrag() => (_path, _pair, _dragged, _isDragging, _dropPlace) = ([], null, null, false, default);

    /// <summary>Lets go of what the auto-player holds. It will try again later.</summary>
    void BreakOffDrag()
    {
        if (!_isDragging && _path.Count == 0) return;
        _dragged.Live?.OnEndDrag(new() { IsLost = true }, force: true);
        if (_path.Count > 0 && _pair != null) _drags.Insert(0, _pair);
        ForgetDrag();
    }

    bool DragAlong()
    {
        if (_path.Count > 0) return FollowPath();
        _drags.RemoveAll(drag => drag is { From.IsDestroyed: true } or { To.IsDestroyed: true });
        if (_drags.Count == 0) return false;
        if (_drags[0].From.Live?.Get<Dragable>() is { InReturnTween: true }) return false; // from a wrong place; nobody can take it yet
        (_framesToWait, _framesSinceAction) = (1, 0);
        _path = [.. (_pair = _drags[0]).Path];
        _drags.RemoveAt(0);
        if (_path.Count == 0) return false;
        var pointer = PointerAt(_path[0]);
        if (Under<Clickable>(pointer) is not { } target)
        {
            _framesToWait = Options.WaitForFrames;
            _path.Clear();
            return false;
        }
        if (ByHand(new HandMove(target.Object, Way: _path)))
        {
            _path = [];
            return true;
        }
        _dragged = target;
        Log.Info($"Auto-Dragging at point: {_path[0]}");
        if (IsIllegal(pointer)) return false;
        Take(target, pointer);
        return true;
    }

    bool FollowPath()
    {
        if (_dragged.Live is not { } dragged)
        {
            _path.Clear();
            return false;
        }
        var point = _path[0];
        _path.RemoveAt(0);
        var pointer = PointerAt(point);
        if (IsIllegal(pointer)) return false;
        Log.Info($"Auto-move at point: {point}");
        dragged.OnDrag(pointer);
        (_framesToWait, _framesSinceAction) = (1, 0);
        if (_path.Count > 0) return true;
        pointer = PointerAt(Flat(dragged.Object.Position));
        if (Under<DropZone>(pointer) is { } zone)
        {
            Log.Info("Automation drag entering dropzone: " + zone.Object.Name);
            zone.RaiseOnEnterDropZone(this, new() { GameObject = dragged.Object, Triggered = zone.Object });
        }
        if (IsIllegal(pointer)) return false;
        Log.Info($"Auto-Drop at point: {point}");
        Release(dragged, pointer);
        return Acted();
    }

    bool DragToZone()
    {
        _framesToWait = 0;
        return _isDragging ? Carry() : BeginDrag();
    }

    bool Carry()
    {
        if (_dragged.Live is not { } dragged || dragged.Get<Dragable>() is not { } dragable)
        {
            _isDragging = false;
            return false;
        }
        var way = Options.DragTime > 0 ? Math.Clamp((float)(Clock.Now - _dragStart) / Options.DragTime, 0, 1) : 1;
        var start = dragable.StartPosition;
        var pointer = SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(Vector3.Lerp(start, _dropPlace with { Z = start.Z }, way)));
        if (IsIllegal(pointer))
        {
            if (way == 1) BreakOffDrag(); // the way can't be finished
            return false;
        }
        dragged.OnDrag(pointer);
        _framesSinceAction = 0;
        if (way < 1) return true;
        Release(dragged, pointer);
        _isDragging = false;
        Remove(dragged);
        return Acted();
    }

    bool BeginDrag()
    {
        var zones = _dropZones.Where(zone => zone is { IsDestroyed: false, Object.IsActiveInScene: true }).ToList();
        var things = zones.Count == 0 ? [] : Scenes.FindAll<Dragable>()
            .FindAll(thing => thing is { IsWorking: true, Clickable.IsOn: true, InReturnTween: false });
        if (things.Count == 0) return Idle();
        var isRight = UseCorrect;
        var wanted = things.FindAll(thing => thing.Get<CorrectAnswer>() is { } answer && answer.IsOn == isRight);
        if (wanted.Count == 0 && Options.UseStrictChoiceMode) return Idle();
        UpdateNumIncorrectAttempts(isRight);
        if (wanted.Count > 0) things = wanted;
        var target = (things.FindAll(thing => !zones.Exists(zone => LiesIn(zone, thing))) is { Count: > 0 } away ? away : things)
            .GetRandomObject();
        var zone = ChooseZone(zones, target.Object, isRight);
        if (ByHand(new HandMove(target.Object, Place: zone.Object))) return true;
        _dropPlace = PlaceToDrop(zone);
        (_dragged, _dragStart) = (target.Clickable, Clock.Now);
        Log.Info("Auto-Dragging: " + target.Object.Name);
        CheckKeys(target.Object);
        var pointer = SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(target.Object.Position));
        if (IsIllegal(pointer)) return false;
        Take(target.Clickable, pointer);
        (_isDragging, _framesSinceAction) = (true, 0);
        return true;
    }

    /// <summary>A zone that wants the thing by name, or by its answer's id; for a wrong answer, one that doesn't.</summary>
    internal static DropZone ChooseZone(List<DropZone> zones, SceneObject thing, bool isRight)
    {
        var id = thing.Get<CorrectAnswer>()?.Id ?? "";
        var matching = zones.FindAll(zone => ReferenceEquals(zone._desiredDropObject, thing));
        if (matching.Count == 0) matching = zones.FindAll(zone => zone.Get<CorrectAnswer>() is { } answer
            && (id == "" ? answer.IsOn : answer.Id == id));
        if (!isRight) matching = [.. zones.Except(matching)];
        return (matching.Count > 0 ? matching : zones).GetRandomObject();
    }

    internal static Vector3 PlaceToDrop(DropZone zone)
    {
        if (zone.AutomationDropLocation.Live is { } given) return given.Position;
        var place = Flat(zone.Object.Position);
        var collider = zone.Get<Collider>();
        if (collider == null || collider.Contains(place)) return new(place, 0);
        if (collider is not PolygonCollider { Points: { Count: > 0 } corners }) return collider.Bounds.Center;
        var corner = corners.MinBy(corner => corner.LengthSquared());
        return new(place + corner + (corner.Length() > 0.00001f ? Vector2.Normalize(corner) * 0.1f : default), 0);
    }

    /// <summary>Whether a thing lies in a zone already: a drag there wouldn't move it.</summary>
    static bool LiesIn(DropZone zone, Dragable thing) =>
        IsTooShort(SyntheticPointer.PlaceOf(thing.Object), SyntheticPointer.PlaceOf(PlaceToDrop(zone)));

    static void Take(Clickable target, PointerEvent pointer)
    {
        target.OnPointerDown(pointer);
        target.OnBeginDrag(pointer);
    }

    static void Release(Clickable target, PointerEvent pointer)
    {
        target.OnPointerUp(pointer);
        target.OnEndDrag(pointer);
    }

    static T? Under<T>(PointerEvent pointer) where T : Component =>
        PointerInput.HitsAt(pointer.Position).Select(hit => hit.Object!.Get<T>()).FirstOrDefault(found => found != null);

    /// <summary>Does nothing, as nothing can be dragged now: the other steps get their turn, and then there is a pause.</summary>
    bool Idle()
    {
        _framesToWait = Options.WaitForFrames;
        return false;
    }

    bool IsIllegal(PointerEvent pointer)
    {
        var place = pointer.Position;
        if (place is { X: >= 0, Y: >= 0 } && place.X <= Screen.Width && place.Y <= Screen.Height) return false;
        Log.Info($"Automation attempted to click Illegal point: {place}");
        Idle();
        return true;
    }
}
