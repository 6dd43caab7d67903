using NV.Effects;
using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits for what the student does with anything at a drop zone, and tells whether the zone wanted it.</summary>
public class WaitForDragInput : DropZoneWait
{
    public Var<SceneObject?>? DropZoneObject;

    /// <summary>Also the zones below the object.</summary>
    public Var<bool> UseChildrenDropZones = false;
    public DragInteractionStates InteractionType = DragInteractionStates.DropOnZone;

    /// <summary>What was dragged, and the zone.</summary>
    public Var<SceneObject?>? TriggeringGameObject, TriggeredGameObject;
    public string? OnNonDesiredEvent;
    public Var<bool> DropZoneTrackAutomation = true;

    /// <summary>Takes the colour instead of the zone's object.</summary>
    public Var<SceneObject?>? ObjectToHighlightOnHover;
    public Var<bool> SuppressWarning = false;

    SwapColor? _highlight;

    public enum DragInteractionStates { DragIntoZone, DragOutOfZone, DropOnZone }

    protected override NV.Common.DragInteractionStates Awaited => (NV.Common.DragInteractionStates)InteractionType;

    protected override bool Listen()
    {
        if (DropZoneObject?.Value is not { } target) return false;
        TriggeringGameObject?.Value = null;
        TriggeredGameObject?.Value = null;
        var isOffered = DropZoneTrackAutomation.Value && InteractionType != DragInteractionStates.DragOutOfZone;
        IEnumerable<DropZone?> below = UseChildrenDropZones.Value ? target.GetAllBelow<DropZone>() : [];
        foreach (var zone in below.Prepend(target.Get<DropZone>()).OfType<DropZone>().Distinct()) Await(zone, isOffered);
        CheckZones();
        return Zones.Count > 0;
    }

    protected override void StopListening()
    {
        CheckZones();
        base.StopListening();
    }

    protected override void Report(GameObjectArgs drag) => Tell(drag, EventToCall);
    protected override void ReportWrong(GameObjectArgs drag) => Tell(drag, OnNonDesiredEvent);

    protected override void BeginHover(SceneObject zone, Color color) =>
        _highlight = Highlight(ObjectToHighlightOnHover?.Value ?? DropZoneObject?.Value ?? zone, color);

    protected override void EndHover(SceneObject zone) => RevertColors();
    protected override void RevertColors() => _highlight.Live?.IsOn = false;

    void Tell(GameObjectArgs drag, string? eventName)
    {
        TriggeringGameObject?.Value = drag.GameObject;
        TriggeredGameObject?.Value = drag.Triggered;
        Report(eventName);
    }

    void CheckZones()
    {
        if (Zones.Count == 0 && !SuppressWarning.Value && DropZoneObject?.Value is { } target) Log.Error($"Game object '{target.Name}' does not have a DropZone");
    }
}
