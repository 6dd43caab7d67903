using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits for anything that is dragged to or from some drop zones, and tells what it is and where.</summary>
public abstract class AnyDragWait : DropZoneWait
{
    /// <summary>What was dragged, and the zone.</summary>
    [Output] public Var<SceneObject?>? TriggeringGameObject, TriggeredGameObject;

    /// <summary>Whether the auto-player may drop something there, unless it is to be dragged away.</summary>
    public Var<bool> DropZoneTrackAutomation = true;

    protected void Await(IEnumerable<DropZone> zones)
    {
        TriggeringGameObject?.Value = null;
        TriggeredGameObject?.Value = null;
        foreach (var zone in zones) Await(zone, DropZoneTrackAutomation.Value && Awaited != DragInteractionStates.DragOutOfZone);
    }

    protected override void Hear(GameObjectArgs drag) => Tell(drag, EventToCall);

    protected void Tell(GameObjectArgs drag, string? eventName)
    {
        TriggeringGameObject?.Value = drag.GameObject;
        TriggeredGameObject?.Value = drag.Triggered;
        Report(eventName);
    }
}
