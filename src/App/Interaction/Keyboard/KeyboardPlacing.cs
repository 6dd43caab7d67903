namespace NV.Input;

/// <summary>
/// For dragging with keys: Enter takes a thing to the nearest drop zone, arrows move it to other zones, Enter lets go, and Escape gives up.
/// Components that listen to drags notice no difference to a pointer.
/// </summary>
public sealed class KeyboardPlacing : KeyboardTarget
{
    /// <summary>How far it moves to begin a drag, on a screen of 1280 × 720.</summary>
    const float Nudge = 16;

    /// <summary>Within how many units it lies at a place.</summary>
    const float Near = 0.3f;

    bool _isTaken;

    /// <summary>Whether it was taken from a place.</summary>
    bool _hasLain;

    /// <summary>The place above which it is held.</summary>
    SceneObject? _over;

    /// <summary>Whether keys can drag it: a thing that can also be pressed needn't be dragged.</summary>
    protected override bool CanUse =>
        Get<Control>() == null && Get<Dragable>() is { IsOn: true, InReturnTween: false, Clickable.Enabled: true };

    internal SceneObject? Over => _over.Live;

    /// <summary>Whether nobody else has ended the drag meanwhile.</summary>
    internal bool IsHeld => _isTaken && SyntheticPointer.IsDown && Dragable.Selected == Object;

    /// <summary>What is written on the place above which the thing is held, or which of the places that is.</summary>
    protected override string Spot
    {
        get
        {
            if (!IsHeld || _over.Live is not { } place) return "";
            var text = place.Get<ScreenReaderElement>()?.TextToRead ?? ScreenReaderElement.WrittenOn(place);
            if (text == "") text = place.Get<DropZone>()?._name ?? "";
            return text != "" ? text : string.Format(null, ShellTexts.Show("Place {0}", ScreenReader.ContentLanguage),
                Zones().OrderBy(zone => -MathF.Round(PlaceOf(zone).Y)).ThenBy(zone => PlaceOf(zone).X).ToList().IndexOf(place) + 1);
        }
    }

    bool IsWaiting => NearestTo(PlaceOf(Object)) is { } nearest && Vector2.Distance(PlaceOf(nearest), PlaceOf(Object)) > Near;

    protected override void Use()
    {
        if (IsHeld)
        {
            _isTaken = false;
            SyntheticPointer.Release();
            if (!_hasLain && ReferenceEquals(Focus.Current, Object)) GoOn();
            return;
        }
        _hasLain = !IsWaiting;
        if (NearestTo(PlaceOf(Object)) is { } nearest && Take())
        {
            var place = SyntheticPointer.PlaceOf(nearest);
            // it may lie there already, and no drag begins without a way
            SyntheticPointer.Move(place + new Vector2(0, Nudge * Screen.Scale));
            SyntheticPointer.Move(place);
            (_isTaken, _over) = (true, nearest);
        }
    }

    protected override bool Move(Vector2 direction)
    {
        if (!IsHeld) return false;
        var next = Zones().Select(zone => (Zone: zone, Way: PlaceOf(zone) - PlaceOf(Object)))
            .Select(zone => (zone.Zone, Along: Vector2.Dot(zone.Way, direction), All: zone.Way.Length()))
            .Where(zone => zone.Along > 0.1f).OrderBy(zone => zone.Along < zone.All / 2) // else something far aside would be out of reach
            .ThenBy(zone => zone.All).FirstOrDefault().Zone;
        if (next is not null) SyntheticPointer.Move(SyntheticPointer.PlaceOf(_over = next));
        return true;
    }

    protected override bool GiveUp()
    {
        if (!IsHeld) return false;
        _isTaken = false;
        SyntheticPointer.Cancel();
        return true;
    }

    /// <summary>Moves the focus to the next thing that still waits to be placed. In reading order, the bar might come first.</summary>
    void GoOn()
    {
        var next = Scenes.FindAll<KeyboardPlacing>()
            .Where(other => other != this && other is { IsWorking: true, CanUse: true, IsWaiting: true })
            .OrderBy(other => -MathF.Round(PlaceOf(other.Object).Y)).ThenBy(other => PlaceOf(other.Object).X).FirstOrDefault();
        if (next != null) Focus.Set(next.Object);
    }

    internal SceneObject? NearestTo(Vector2 point) => Zones().MinBy(zone => Vector2.Distance(PlaceOf(zone), point));

    IEnumerable<SceneObject> Zones() => Object.GetAbove<IDropPlaces>()?.Places
        ?? Scenes.FindAll<DropZone>().Where(zone => zone.IsWorking).Select(zone => zone.Object);

    static Vector2 PlaceOf(SceneObject thing) => new(thing.Position.X, thing.Position.Y);
}
