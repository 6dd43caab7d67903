using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits for what the student does with anything at one drop zone. Picture and text of the zone take its colour alike.</summary>
public class DragInput : AnyDragWait
{
    public Var<DropZone?>? DropZoneObject;
    public DragInteractionStates InteractionType = DragInteractionStates.DropOnZone;

    /// <summary>The own colours of what has the other one.</summary>
    readonly Dictionary<Visual, Color> _colors = [];

    public enum DragInteractionStates { DragIntoZone, DragOutOfZone, DropOnZone }

    protected override NV.Common.DragInteractionStates Awaited => (NV.Common.DragInteractionStates)InteractionType;

    protected override bool Listen()
    {
        if (DropZoneObject?.Value is not { } zone) return false;
        _colors.Clear();
        Await([zone]);
        return true;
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
