using NV.Input;

namespace NV.Actions.Engine;

public class MarkGameObjectCorrect : TargetAction
{
    protected override void Act(SceneObject? target) => CorrectAnswer.Mark(target, true);
}

public class MarkGameObjectIncorrect : TargetAction
{
    protected override void Act(SceneObject? target) => CorrectAnswer.Mark(target, false);
}

public class MarkGameObjectCorrectOrIncorrect : TargetAction
{
    public Var<bool> IsCorrect = false;

    /// <summary>The id that the object gets; empty, it keeps its own.</summary>
    public Var<string>? Id;

    protected override void Act(SceneObject? target) => CorrectAnswer.Mark(target, IsCorrect.Value, Id?.Value);
}

/// <summary>Marks several objects alike.</summary>
public class MarkGameObjectArrayCorrectOrIncorrect : OneShotAction
{
    public Var<SceneObject?[]> GameObjectArray = Array.Empty<SceneObject?>();
    public Var<bool> IsCorrect = false;
    public Var<string>? Id;

    protected override void Act()
    {
        foreach (var target in GameObjectArray.Value) CorrectAnswer.Mark(target, IsCorrect.Value, Id?.Value);
    }
}

/// <summary>Marks several objects, each in its own way.</summary>
public class MarkGameObjectsCorrectOrIncorrect : OneShotAction
{
    public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();
    public Var<bool[]> Corrects = Array.Empty<bool>();

    /// <summary>The ids of the objects: none, or one for each.</summary>
    public Var<string?[]> Ids = Array.Empty<string?>();

    protected override void Act()
    {
        SceneObject?[] targets = GameObjects.Value;
        bool[] corrects = Corrects.Value;
        string?[] ids = Ids.Value;
        if (corrects.Length != targets.Length || (ids.Length > 0 && ids.Length != targets.Length))
        {
            Log.Error("array lengths do not match!");
            return;
        }
        for (var i = 0; i < targets.Length; i++)
            if (CorrectAnswer.Mark(targets[i], corrects[i]) is { } marker && ids.Length > 0) marker.Id = ids[i] ?? "";
    }
}
