using NV.Effects;
using Mode = NV.Common.MultiChoiceInputInteractionMode;

namespace NV.Input;

/// <summary>How choices get into their slots and out of them.</summary>
public partial class DragMultipleChoice
{
    const float InsertTime = 0.25f;

    /// <summary>Fills a slot, or empties it without a choice, and tells so.</summary>
    public void SetChoice(Dragable? draggable, DropZone zone, int index)
    {
        if (index < 0 || index >= _results.Count) return; // no slot any more
        _results[index] = draggable.Live?.Object;
        if (draggable != null)
        {
            if (!_removeMode.HasFlag(Mode.Drag)) draggable.IsOn = false;
            if (!_swapMode && !HasRoom(zone)) zone.Close();
        }
        OnChange.RaiseEvent(this, new() { GameObject = _results[index], Triggered = zone.Object });
    }

    /// <summary>Puts the choice into the zone's slot, swaps it with what is there, or sends it back.</summary>
    public void InsertAndSetItem(DropZone zone, Dragable draggable)
    {
        var choice = draggable.Object;
        if (!IsOurs(draggable)) return;
        int index = SlotAt(zone), before = SlotOf(choice);
        if (before >= 0 && _locations[before] == zone) return; // it settles where it was
        if (!_allowInsertsWhereZonesAreTouching && IsStillTouchingCorrespondingDropZone(choice)
            && _locations[before].IsAsNearAs(zone, choice.Get<Collider>()!))
        {
            draggable.ReturnToStartPosition(true, true); // its own slot is under it yet
            return;
        }
        var isAllowed = index >= 0 && index < _results.Count
            && (!_disallowIncorrects || GetCorrespondingDropZones(choice)?.Contains(zone.Object) == true);
        if (isAllowed && _results[index] == null)
        {
            if (before >= 0)
            {
                _locations[before].IsOn = true;
                _results[before] = null;
            }
        }
        else if (isAllowed && _swapMode) MakeWay(_results[index]!.Get<Dragable>()!, draggable, before);
        else
        {
            draggable.ReturnToStartPosition(true, true);
            return;
        }
        SetChoice(draggable, zone, index);
    }

    /// <summary>The first empty slot where the choice is right, or −1.</summary>
    public int IndexOfNextCorrectEmptyDropZoneForDragable(Dragable draggable)
    {
        foreach (var target in GetCorrespondingDropZones(draggable.Object) ?? [])
        {
            if (target.Get<DropZone>() is not { } zone)
            {
                Log.Error($"Drop zone doesn't have drop zone? {target.Name}");
                continue;
            }
            if (HasRoom(zone)) return SlotAt(zone);
        }
        return -1;
    }

    public bool IsStillTouchingCorrespondingDropZone(SceneObject? choice)
    {
        var index = SlotOf(choice);
        return index >= 0 && choice!.Get<Collider>() is { IsWorking: true } own && _locations[index].IsUnder(own);
    }

    /// <summary>What shows that something is above the zone.</summary>
    public SceneObject GetHighlightableDropZoneGameObject(SceneObject zone)
    {
        var index = _locations.FindIndex(location => ReferenceEquals(location.Object, zone));
        return index >= 0 && index < _locationSprites.Count ? _locationSprites[index] : zone;
    }

    /// <summary>Empties the choice's slot; both can be used again.</summary>
    /// <param name="useReturnTween">Brings it back to its start also if it usually stays where it is.</param>
    /// <param name="returnToStart">Otherwise it stays where it is for now.</param>
    public void RemoveChoice(SceneObject? choice, bool useReturnTween, bool returnToStart)
    {
        var index = SlotOf(choice);
        if (index < 0) return;
        _results[index] = null;
        var number = IndexOf(choice!);
        if (number >= 0)
        {
            var draggable = _draggables[number];
            draggable.StartPosition = _startLocations[number];
            if (returnToStart) draggable.ReturnToStartPosition(useReturnTween, true);
            Free(draggable);
        }
        _locations[index].IsOn = true;
        SetChoice(null, _locations[index], index);
    }

    /// <summary>Locks a placed choice: nothing of it reacts any more, until it is removed or the board begins anew.</summary>
    public void LockChoice(SceneObject? choice)
    {
        var index = SlotOf(choice);
        if (index < 0 || _locked.Contains(choice!)) return;
        _locked.Add(choice!);
        if (choice!.Get<Dragable>() is { } draggable) draggable.IsOn = false;
        SwitchInput(choice, false);
        _locations[index].Close();
    }

    /// <summary>Notes what stands in a slot, without any test or movement.</summary>
    public void SetChoiceManually(SceneObject? draggableObject, SceneObject? zoneObject)
    {
        var (draggable, zone) = (draggableObject.Live?.Get<Dragable>(), zoneObject.Live?.Get<DropZone>());
        if (draggable == null || zone == null)
            Log.Error($"Null Variable in DragMultipleChoice.SetChoiceManually\nDraggable: {draggable.Live?.Object.Name ?? "null"}\nDropZone: {zone.Live?.Object.Name ?? "null"}");
        if (zone != null) SetChoice(draggable, zone, _locations.IndexOf(zone));
    }

    /// <summary>Empties every slot.</summary>
    /// <param name="reshuffle">The choices also change places, if they are shuffled at all.</param>
    public void ResetAllChoices(bool reshuffle)
    {
        EndDrag();
        KillAllDraggableTweens();
        RemoveAll(_results);
        if (reshuffle && _shuffleChoices) ShuffleChoicePositions();
    }

    /// <summary>Brings whatever flies to where it was going.</summary>
    public void KillAllDraggableTweens()
    {
        foreach (var draggable in _draggables) Tweens.Finish(draggable.Object);
    }

    /// <summary>Takes out what is wrong and fills each empty slot with a right choice.</summary>
    public void ShowCorrectAnswer()
    {
        EndDrag();
        RemoveAll(GetIncorrectlyPlaced());
        for (var i = 0; i < _results.Count; i++)
        {
            if (_results[i] != null || GetItemForLocation(i) is not { } draggable) continue;
            var place = _locations[i].Object.Position;
            Tween.Move(draggable.Object, place with { Z = place.Z + draggable.DropZOffset }, InsertTime);
            SetChoice(draggable, _locations[i], i);
        }
    }

    /// <summary>A choice that is right in that slot and stands in none yet.</summary>
    public Dragable? GetItemForLocation(int position)
    {
        if (CorrectFor(position) is not { } own) return null;
        IEnumerable<SceneObject> others = _orderMatters ? GroupOf(own) ?? [] : GetCorrects(false);
        return others.Prepend(own).FirstOrDefault(choice => !_results.Contains(choice)).Live?.Get<Dragable>();
    }

    /// <summary>Keeps this many slots, from the first on.</summary>
    public void AdjustNumberActiveLocations(int numExpected)
    {
        var count = Math.Min(Math.Max(numExpected, 1), _locations.Count);
        if (count != numExpected) Log.Warning($"Wanted to adjust do expect {numExpected} answers, but can only do {count}.");
        if (_allowUnusedLocations) count = _locations.Count;
        for (var i = _locations.Count - 1; i >= 0; i--) // a zone stays for the first of its slots
        {
            _locations[i].Object.IsActive = i < count;
            if (i < _locationSprites.Count) _locationSprites[i].IsActive = i < count;
        }
        RemoveAll(_results.Skip(count));
        _results = [.. _locations.Take(count).Select((_, i) => i < _results.Count ? _results[i] : null)];
    }

    void InsertOnClick(object? sender, PointerEventArgs e)
    {
        var draggable = ((Clickable)sender!).Get<Dragable>()!;
        var choice = draggable.Object;
        var index = _disallowIncorrects && GetCorrects(false).Contains(choice)
            ? IndexOfNextCorrectEmptyDropZoneForDragable(draggable)
            : _results.FindIndex(result => result == null);
        if (ReferenceEquals(e, _lastHandledPointerEvent) || index < 0 || _results.Contains(choice) || draggable.InReturnTween) return;
        _lastHandledPointerEvent = e;
        var place = _locations[index].Object.Position;
        Tween.Move(choice, _shouldTweenZPosWhenClicked ? place : place with { Z = choice.Position.Z }, InsertTime);
        draggable.StartPosition = _startLocations[IndexOf(choice)]; // should it be refused
        InsertAndSetItem(_locations[index], draggable);
    }

    void RemoveOnClick(object? sender, PointerEventArgs e)
    {
        var choice = ((Clickable)sender!).Object;
        if (ReferenceEquals(e, _lastHandledPointerEvent) || !_results.Contains(choice)) return;
        _lastHandledPointerEvent = e;
        RemoveChoice(choice, true, true);
    }

    /// <summary>Takes a choice back that was dragged off its own zone: by now another one would have placed it anew.</summary>
    void RemoveOnDrag(object? sender, EventArgs e)
    {
        var choice = ((Dragable)sender!).Object;
        if (!IsStillTouchingCorrespondingDropZone(choice)) RemoveChoice(choice, true, true);
    }

    void LocationOnOnEnterDropZone(object? sender, GameObjectArgs e)
    {
        var zone = (DropZone)sender!;
        if (e.GameObject.Live?.Get<Dragable>() is not { } draggable || !IsOurs(draggable) || _dontColorSwapOnHover) return;
        if (_disallowIncorrects && _locations.IndexOf(zone) != _draggables.IndexOf(draggable)) return;
        GetHighlightableDropZoneGameObject(zone.Object).GetOrAdd<SwapColor>().Highlight(_highlightColor);
    }

    void LocationOnOnExitDropZone(object? sender, GameObjectArgs e)
    {
        if (e.GameObject.Live?.Get<Dragable>() is { } draggable && IsOurs(draggable)) StopHighlight(e.Triggered!);
    }

    void LocationOnOnDropOnZone(object? sender, GameObjectArgs e)
    {
        StopHighlight(e.Triggered!);
        InsertAndSetItem(e.Triggered!.Get<DropZone>()!, e.GameObject!.Get<Dragable>()!);
    }

    void StopHighlight(SceneObject zone)
    {
        if (GetHighlightableDropZoneGameObject(zone).Get<SwapColor>() is { } highlight) highlight.IsOn = false;
    }

    bool IsOurs(Dragable draggable)
    {
        if (_draggables.Contains(draggable)) return true;
        Log.Warning(MultipleComponentsWarning);
        return false;
    }

    /// <summary>Sends what stands in the slot to where the new choice comes from.</summary>
    /// <param name="before">The slot that the new choice leaves, or −1.</param>
    void MakeWay(Dragable occupant, Dragable draggable, int before)
    {
        if (before < 0)
        {
            occupant.StartPosition = _startLocations[_draggables.IndexOf(occupant)];
            occupant.ReturnToStartPosition(true, true);
        }
        else
        {
            occupant.StartPosition = draggable.StartPosition;
            FlyInBow(occupant.Object, draggable.StartPosition);
            _results[before] = occupant.Object;
        }
        occupant.IsOn = _insertMode.HasFlag(Mode.Drag);
    }

    /// <summary>Moves a choice a little to the right of the straight way, so that two that swap don't collide.</summary>
    void FlyInBow(SceneObject choice, Vector3 to)
    {
        var from = choice.Position;
        var aside = Vector3.Cross(to - from, choice.Forward);
        var middle = (from + to) / 2 + (aside.Length() > 0.00001f ? Vector3.Normalize(aside) : default);
        Tween.Follow(choice, new([from, middle, to], isSmooth: true), _swapDuration);
    }

    void RemoveAll(IEnumerable<SceneObject?> choices)
    {
        foreach (var choice in choices.ToArray()) RemoveChoice(choice, true, true);
    }

    /// <summary>Lets go of what is dragged, so that it takes part in what happens to all.</summary>
    void EndDrag()
    {
        if (_draggables.Find(draggable => ReferenceEquals(draggable.Object, Dragable.Selected)) is { } dragged) dragged.LetGo();
    }

    /// <summary>Lets a thing be placed again.</summary>
    void Free(Dragable draggable)
    {
        draggable.IsOn = true;
        if (_locked.Remove(draggable.Object)) SwitchInput(draggable.Object, true);
    }

    static void SwitchInput(SceneObject choice, bool isOn)
    {
        if (choice.Get<NVButton>() is { } button) button.IsOn = isOn;
        if (choice.Get<Clickable>() is { } clickable) clickable.IsOn = isOn;
    }
}
