using NV.Effects;
using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits for what the student does with anything at a drop zone, and tells whether the zone wanted it.</summary>
public class WaitForDragInput : AnyDragWait
{
    public Var<SceneObject?>? DropZoneObject;

    /// <summary>Whether the zones below the object are meant, too.</summary>
    public Var<bool> UseChildrenDropZones = false;
    public DragInteractionStates InteractionType = DragInteractionStates.DropOnZone;
    public string? OnNonDesiredEvent;

    /// <summary>Takes the colour instead of the zone's object.</summary>
    public Var<SceneObject?>? ObjectToHighlightOnHover;
    public Var<bool> SuppressWarning = false;

    SwapColor? _highlight;

    public enum DragInteractionStates { DragIntoZone, DragOutOfZone, DropOnZone }

    protected override NV.Common.DragInteractionStates Awaited => (NV.Common.DragInteractionStates)InteractionType;

    protected override bool Listen()
    {
        if (DropZoneObject?.Value is not { } target) return false;
        _highlight = null;
        Await(target.FirstAndBelow<DropZone>(UseChildrenDropZones.Value));
        CheckZones();
        return Zones.Count > 0;
    }

    protected override void StopListening()
    {
        CheckZones();
        base.StopListening();
    }

    protected override void HearWrong(GameObjectArgs drag) => Tell(drag, OnNonDesiredEvent);

    protected override void BeginHover(SceneObject zone, Color color) =>
        _highlight = Highlight(ObjectToHighlightOnHover?.Value ?? DropZoneObject?.Value ?? zone, color);

    protected override void EndHover(SceneObject zone) => RevertColors();
    protected override void RevertColors() => _highlight.Live?.IsOn = false;

    void CheckZones()
    {
        if (Zones.Count == 0 && !SuppressWarning.Value && DropZoneObject?.Value is { } target)
            Log.Error($"Game object '{target.Name}' does not have a DropZone");
    }
}
