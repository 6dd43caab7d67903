using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits for what the student does with anything at one drop zone. Picture and text of the zone take its colour alike.</summary>
public class DragInput : DropZoneWait
{
    public Var<DropZone?>? DropZoneObject;
    public DragInteractionStates InteractionType = DragInteractionStates.DropOnZone;

    /// <summary>What was dragged, and the zone.</summary>
    public Var<SceneObject?>? TriggeringGameObject, TriggeredGameObject;
    public Var<bool> DropZoneTrackAutomation = true;

    /// <summary>The own colours of what has the other one.</summary>
    readonly Dictionary<Visual, Color> _colors = [];

    public enum DragInteractionStates { DragIntoZone, DragOutOfZone, DropOnZone }

    protected override NV.Common.DragInteractionStates Awaited => (NV.Common.DragInteractionStates)InteractionType;

    protected override bool Listen()
    {
        if (DropZoneObject?.Value is not { } zone) return false;
        TriggeringGameObject?.Value = null;
        TriggeredGameObject?.Value = null;
        _colors.Clear();
        Await(zone, isOffered: DropZoneTrackAutomation.Value && InteractionType != DragInteractionStates.DragOutOfZone);
        return true;
    }

    protected override void Report(GameObjectArgs drag)
    {
        TriggeringGameObject?.Value = drag.GameObject;
        TriggeredGameObject?.Value = drag.Triggered;
        Report();
    }

    protected override void BeginHover(SceneObject zone, Color color)
    {
        foreach (var visual in new Visual?[] { zone.Get<Sprite>(), zone.Get<Image>(), zone.Get<Label>() })
        {
            if (visual == null) continue;
            if (visual.Color != color || !_colors.ContainsKey(visual)) _colors[visual] = visual.Color; // a drop leaves the colour there
            visual.Color = color;
        }
    }

    protected override void EndHover(SceneObject zone) => RevertColors();

    protected override void RevertColors()
    {
        foreach (var (visual, color) in _colors) visual.Color = color;
        _colors.Clear();
    }
}
