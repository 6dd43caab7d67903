using NV.Input;

namespace NV.Actions.Input;

/// <summary>Gives a board its draggables and zones, and begins anew.</summary>
public class SetupMultiChoiceDrag : MultiChoiceComponentAction
{
    public Var<SceneObject?[]> Draggables = Array.Empty<SceneObject?>(), Locations = Array.Empty<SceneObject?>();
    public Var<bool> OrderMatters = false, ShuffleDraggables = false, ShuffleDropZones = false;

    protected override void Act(DragMultipleChoice board)
    {
        (board._shuffleChoices, board._shuffleDropZones, board._orderMatters) = (ShuffleDraggables.Value, ShuffleDropZones.Value,
            OrderMatters.Value);
        board.ResetDraggablesAndLocations(PartsOf<Dragable>(Draggables.Value), PartsOf<DropZone>(Locations.Value));
    }

    static List<T> PartsOf<T>(SceneObject?[] targets) where T : Component, new() =>
        [.. targets.Where(target => target != null).Select(target => target!.GetOrAdd<T>())];
}

/// <summary>Prepares a board for spelling a word: as many slots as letters, and equal letters may stand for each other.</summary>
public class MultiChoiceSpellingConfiguration : MultiChoiceParentAction
{
    public Var<string> Word = "";

    /// <summary>What the draggables say, if not the letters of the word.</summary>
    public Var<string[]> Letters = Array.Empty<string>();

    protected override void Act(DragMultipleChoice board)
    {
        var letters = Word.Value.Letters();
        board.GroupEqual(Letters.Value is { Length: > 0 } given ? given : letters);
        board.AdjustNumberActiveLocations(letters.Length);
    }
}

/// <summary>Sends the wrong choices back, or all of them.</summary>
public class MultiChoiceReset : MultiChoiceParentAction
{
    public Var<bool> IncorrectsOnly = false, Reshuffle = true;

    protected override void Act(DragMultipleChoice board)
    {
        if (!IncorrectsOnly.Value) board.ResetAllChoices(Reshuffle.Value);
        else foreach (var choice in board.GetIncorrectlyPlaced())
            if (choice != null) board.RemoveChoice(choice, true, true);
    }
}

/// <summary>Lets what is right stay where it is.</summary>
public class MultiChoiceLockCorrectChoices : MultiChoiceParentAction
{
    protected override void Act(DragMultipleChoice board)
    {
        foreach (var choice in board.GetCorrectlyPlaced())
            if (choice != null) board.LockChoice(choice);
    }
}

/// <summary>Sends one choice back.</summary>
public class MultiChoiceResetChoice : MultiChoiceParentAction
{
    public Var<SceneObject?>? ChoiceObject;
    public Var<bool> SuppressWarnings = false;

    protected override void Act() => Act(ParentObject?.Value, NoParent, NoBoard, Warn);

    protected override void Act(DragMultipleChoice board)
    {
        if (ChoiceObject?.Value is not { } choice) Warn("Choice Object is null / has not been set.");
        else if (choice.Get<Dragable>() == null) Warn("No Dragable components found.");
        else board.RemoveChoice(choice, true, true);
    }

    void Warn(string message)
    {
        if (!SuppressWarnings.Value) Log.Warning(message);
    }
}

public class MultiChoiceDragRemoveChoice : MultiChoiceDragAction
{
    public Var<SceneObject?>? ChoiceObject;
    public Var<bool> ReturnToStart = true;

    protected override void Act(DragMultipleChoice board)
    {
        if (ChoiceObject?.Value is { } choice) board.RemoveChoice(choice, true, ReturnToStart.Value);
        else Log.Warning("Choice is null.");
    }
}

public class MultiChoiceShowCorrect : MultiChoiceParentAction
{
    protected override void Act(DragMultipleChoice board) => board.ShowCorrectAnswer();
}

/// <summary>Sets whether slots refuse what is wrong there.</summary>
public class MultiChoiceDragForceCorrects : MultiChoiceDragAction
{
    public Var<bool> DisallowIncorrects = false;

    protected override void Act(DragMultipleChoice board) => board._disallowIncorrects = DisallowIncorrects.Value;
}

/// <summary>Lets choices return to where they are now.</summary>
public class MultiChoiceResetStartLocations : MultiChoiceComponentAction
{
    protected override void Act(DragMultipleChoice board) => board.ResetStartLocations();
}
