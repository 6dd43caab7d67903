using NV.Effects;
using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits for what the student does with some draggable things at some drop zones, or that one is let go elsewhere.</summary>
public class WaitForDragAndDropInput : DropZoneWait
{
    public Var<SceneObject?[]> Dragables = Array.Empty<SceneObject?>(), DropZones = Array.Empty<SceneObject?>();
    public DragInteractionStates InteractionType;

    /// <summary>What was dragged, and where to.</summary>
    [Output] public Var<SceneObject?>? Dragable, DropZone;

    readonly List<Dragable> _dragables = [];

    protected override DragInteractionStates Awaited => InteractionType;

    protected override bool Listen()
    {
        foreach (var target in Dragables.Value)
        {
            if (target == null) continue;
            if (target.Get<Dragable>() is { } dragable) _dragables.Add(dragable);
            else Log.Error($"Game object [{target.Name}] does not have a dragable component");
        }
        foreach (var target in DropZones.Value)
            if (target is { IsDestroyed: false, IsActive: true } && target.Get<DropZone>() is { } zone) Await(zone, isOffered: true);
        if (InteractionType == DragInteractionStates.DropOutOfZone)
            foreach (var dragable in _dragables) dragable.OnDroppedNotOnDropZone += OnDroppedElsewhere;
        CheckType();
        return true;
    }

    protected override void Hear(GameObjectArgs drag)
    {
        if (_dragables.Exists(dragable => dragable.Object == drag.GameObject)) Tell(drag);
    }

    protected override void BeginHover(SceneObject zone, Color color) => Highlight(zone, color);
    protected override void EndHover(SceneObject zone) => zone.Get<SwapColor>()?.IsOn = false;

    protected override void RevertColors()
    {
        foreach (var zone in DropZones.Value) zone.Live?.Get<SwapColor>()?.IsOn = false;
    }

    protected override void StopListening()
    {
        base.StopListening();
        foreach (var dragable in _dragables) dragable.OnDroppedNotOnDropZone -= OnDroppedElsewhere;
        _dragables.Clear();
        CheckType();
    }

    void OnDroppedElsewhere(object? sender, GameObjectArgs e)
    {
        if (!Zones.Any(zone => zone.Object == e.Triggered)) Tell(e);
    }

    void Tell(GameObjectArgs drag)
    {
        Dragable?.Value = drag.GameObject;
        DropZone?.Value = drag.Triggered;
        Report();
    }

    void CheckType()
    {
        if (!Enum.IsDefined(InteractionType)) Log.Error($"Unsupported Interaction type: {InteractionType}");
    }
}
