using NV.Input;

namespace NV.Actions.Input;

/// <summary>Tells what stands where on a board, and what of it is right.</summary>
public class MultiChoiceResults : MultiChoiceParentAction
{
    [Output] public Var<SceneObject?[]>? Correct, InCorrect, EmptyDropZones;

    /// <summary>The choices by slots; the second one begins and ends with a choice, and an empty board has none.</summary>
    [Output] public Var<SceneObject?[]>? FullResults, FullResultsNoHeadOrTailNulls;

    protected override void Act(DragMultipleChoice board)
    {
        Correct?.Value = board.GetCorrectlyPlaced();
        InCorrect?.Value = board.GetIncorrectlyPlaced();
        EmptyDropZones?.Value = board.GetEmptyDropZones();
        FullResults?.Value = [.. board.GetResults(false, false)];
        FullResultsNoHeadOrTailNulls?.Value = [.. board.GetResults(true, true)];
    }
}

public class MultiChoiceAnswerKey : MultiChoiceParentAction
{
    [Output] public Var<SceneObject?[]>? Correct, Incorrect;

    protected override void Act(DragMultipleChoice board)
    {
        Correct?.Value = board.GetCorrects(false);
        Incorrect?.Value = board.GetIncorrects();
    }
}

public class MultiChoiceIsCorrect : MultiChoiceParentAction
{
    [Output] public Var<bool>? Correct;

    protected override void Act(DragMultipleChoice board) => Correct?.Value = board.AreAllCorrect();
}

public class MultiChoiceDragAllSlotsFilled : MultiChoiceDragAction
{
    [Output] public Var<bool>? AllSlotsFilled;

    protected override void Act(DragMultipleChoice board) => AllSlotsFilled?.Value = board.AllSlotsFilled();
}

public class MultiChoiceAnyChoicesMade : MultiChoiceComponentAction
{
    [Output] public Var<bool>? result;

    protected override void Act(DragMultipleChoice board) => result?.Value = board.AnyChoicesMade();
}

/// <summary>Finds out what stands in a slot.</summary>
public class MultiChoiceGetChoice : MultiChoiceAction
{
    public Var<int> choiceIndex = 0;
    public Var<SceneObject?>? multiChoiceGameObject;
    [Output] public Var<SceneObject?>? currentChoice;

    protected override void Act() => Act(multiChoiceGameObject?.Value, MultiChoiceComponentAction.NoHolder,
        MultiChoiceComponentAction.NoBoard, Log.Error);

    protected override void Act(DragMultipleChoice board) => currentChoice?.Value = board.GetChoice(choiceIndex.Value);
}

/// <summary>Whether a choice would be right in a slot.</summary>
public class MultiChoiceIsPotentialChoiceCorrectForLocation : MultiChoiceComponentAction
{
    public Var<SceneObject?>? potentialChoice;
    public Var<int> locationIndex = 0;
    [Output] public Var<bool>? result;

    protected override void Act(DragMultipleChoice board)
    {
        if (potentialChoice?.Value is not { } choice) Log.Error("Potential Choice game object is null");
        else result?.Value = board.GetCorrespondingDropZones(choice)?.Exists(zone =>
            board.GetIndexOfDropZone(zone.Get<DropZone>()!) == locationIndex.Value) == true;
    }
}

/// <summary>A zone where a choice is right, or none.</summary>
public class MultiChoiceGetACorrectDropZoneForChoice : OneShotAction
{
    public Var<SceneObject?>? component, Choice;
    [Output] public Var<SceneObject?>? Result;

    protected override void Act() =>
        Result?.Value = Given(component)?.Get<DragMultipleChoice>() is { } board && Given(Choice) is { } choice
            ? board.GetCorrespondingDropZones(choice)?.FirstOrDefault() : null;
}
