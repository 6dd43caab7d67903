using NV.Input;

namespace NV.Actions.Input;

/// <summary>Sends a draggable thing back to where it came from.</summary>
public class ReturnDraggableToStart : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<bool> WithTween = true;

    /// <summary>Whether its collider gets back the size that it has at rest.</summary>
    public Var<bool> RevertCollider = false;

    /// <summary>Whether no drop zone counts as aimed at any more.</summary>
    public Var<bool> ForceClearDropZoneTarget = false;

    protected override void Act()
    {
        if (GameObject?.Value is not { } target)
        {
            Log.Warning($"Trying to return draggable on a Null FSM GameObject: {GameObject?.Name}.");
            return;
        }
        if (target.Get<Dragable>() is not { } dragable) return;
        dragable.ReturnToStartPosition(forceReturn: true, WithTween.Value);
        if (RevertCollider.Value) dragable.ResizeCollider(false);
        if (ForceClearDropZoneTarget.Value) DropZone._target = null;
    }
}

/// <summary>Changes how things are dragged: all settings at once, but for the place to return to.</summary>
public class UpdateDraggable : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<bool> ShouldReturnToStart = false, SnapToCenter = false;
    public Var<DropZoneBehavior> DropZoneBehavior = default(DropZoneBehavior);
    public Var<float> ReturnTime = 0, ZOffset = 0;
    public Var<Vector2> ConstraintVector = Vector2.Zero;
    public Var<Vector3> StartPosition = Vector3.Zero;
    public Var<bool> OverrideStartPos = false;

    /// <summary>Whether what is below the object is meant, too, shown or not.</summary>
    public Var<bool> SetChildDraggables = false;

    protected override void Act()
    {
        if (GameObject?.Value is not { } target)
        {
            Log.Error("GameObject is null.");
            return;
        }
        foreach (var dragable in SetChildDraggables.Value ? target.GetAllBelow<Dragable>(withInactive: true) : target.GetAll<Dragable>())
        {
            if (OverrideStartPos.Value) dragable.StartPosition = StartPosition.Value;
            dragable.ShouldReturnToStartPosition = ShouldReturnToStart.Value;
            dragable._snapToCenter = SnapToCenter.Value;
            dragable.dropZoneBehavior = DropZoneBehavior.Value;
            dragable.ReturnTime = ReturnTime.Value;
            dragable.ZOffset = ZOffset.Value;
            dragable.ConstraintVector = ConstraintVector.Value;
        }
    }
}
