using NV.Input;

namespace NV.Actions.Input;

/// <summary>Does something with a <see cref="DragMultipleChoice"/>. The log says if the scene names none.</summary>
public abstract class MultiChoiceAction : OneShotAction
{
    protected abstract void Act(DragMultipleChoice board);

    private protected void Act(SceneObject? holder, string noHolder, string noBoard, Action<string> report)
    {
        if (holder == null) report(noHolder);
        else if (holder.Get<DragMultipleChoice>() is not { } board) report(noBoard);
        else Act(board);
    }
}

/// <summary>An action whose board is called "ParentObject".</summary>
public abstract class MultiChoiceParentAction : MultiChoiceAction
{
    internal const string NoParent = "ParentObject is null / has not been set.", NoBoard = "No DragMultipleChoice components found.";

    public Var<SceneObject?>? ParentObject;

    protected override void Act() => Act(ParentObject?.Value, NoParent, NoBoard, Log.Warning);
}

/// <summary>An action whose board is called "DragMultipleChoiceObject".</summary>
public abstract class MultiChoiceDragAction : MultiChoiceAction
{
    public Var<SceneObject?>? DragMultipleChoiceObject;

    protected sealed override void Act() => Act(DragMultipleChoiceObject?.Value, "DragMultipleChoiceObject is null / has not been set.",
        MultiChoiceParentAction.NoBoard, Log.Warning);
}

/// <summary>An action whose board is called "component".</summary>
public abstract class MultiChoiceComponentAction : MultiChoiceAction
{
    internal const string NoHolder = "Multi Choice game object is null", NoBoard = "Multi Choice component not found on Game Object!";

    public Var<SceneObject?>? component;

    protected sealed override void Act() => Act(component?.Value, NoHolder, NoBoard, Log.Error);
}
