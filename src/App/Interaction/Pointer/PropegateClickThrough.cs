namespace NV.Input;

/// <summary>A click on its object also goes to the first thing behind it, which then counts as the one that was chosen.</summary>
public class PropegateClickThrough : Component
{
    const float HAIR_DISTANCE = 0.01f;

    protected override void SwitchedOn() => Get<Clickable>()?.PointerClick += PassOn;
    protected override void SwitchedOff() => Get<Clickable>()?.PointerClick -= PassOn;

    void PassOn(object? sender, PointerEventArgs e)
    {
        var click = e.EventData!;
        var behind = PointerInput.HitsAt(click.PressPosition).Select(hit => hit.Object)
            .FirstOrDefault(thing => thing?.Position.Z >= Object.Position.Z + HAIR_DISTANCE && thing.Get<Clickable>() != null);
        if (behind == null) return;
        TrackingManager.Instance.Live?.PopTrackedList();
        TrackingManager.Instance.Live?.TrackInteractedItem(behind);
        behind.Get<Clickable>()!.OnPointerClick(click);
    }
}
