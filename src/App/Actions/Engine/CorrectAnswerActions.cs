using NV.Input;

namespace NV.Actions.Engine;

/// <summary>Judges an object by its mark.</summary>
public class IsGameObjectCorrect : TargetAction
{
    [Output] public Var<bool>? IsCorrect;
    public string? TrueEvent, FalseEvent;

    protected override void Act(SceneObject? target)
    {
        var isCorrect = CorrectAnswer.IsRight(target);
        IsCorrect?.Value = isCorrect;
        Send(isCorrect ? TrueEvent : FalseEvent);
    }
}

/// <summary>Finds all marked objects on and below another, inactive ones included.</summary>
public class GetArrayOfCorrectAnswersWithId : OneShotAction
{
    public Var<SceneObject?>? ParentGameObject;

    /// <summary>The id that they must have; empty for any.</summary>
    public Var<string> Id = "";
    [Output] public Var? StoreArray;
    public Var<bool> GetOnlyEnabledCorrectAnswers = false;

    protected override void Act()
    {
        if (StoreArray?.Type.GetElementType() != typeof(SceneObject))
        {
            Log.Warning("StoreArray is the wrong type of array. It needs to be an array of GameObject.");
            return;
        }
        var markers = ParentGameObject?.Value?.GetAllBelow<CorrectAnswer>(withInactive: true) ?? [];
        StoreArray.Boxed = markers.Where(marker => (marker.IsOn || !GetOnlyEnabledCorrectAnswers.Value)
            && (Id.Value == "" || marker.Id == Id.Value))
            .Select(marker => marker.Object).ToArray();
    }
}

/// <summary>Whether two objects belong together.</summary>
public class DoCorrectAnswerIdsMatch : OneShotAction
{
    public Var<SceneObject?>? GameObject1, GameObject2;
    [Output] public Var<bool>? IdsAreSame;
    public string? TrueEvent, FalseEvent;

    protected override void Act()
    {
        if (GivenOrOwn(GameObject1) is not { } first || GameObject2?.Value is not { } second)
            Log.Error("One or both GameObjects are null.");
        else if (first.Get<CorrectAnswer>() is not { } one || second.Get<CorrectAnswer>() is not { } other)
            Log.Error("One or both GameObjects are missing a CorrectAnswer component.");
        else
        {
            var areSame = one.Id == other.Id;
            IdsAreSame?.Value = areSame;
            Send(areSame ? TrueEvent : FalseEvent);
        }
    }
}

public class GetCorrectAnswerId : TargetAction
{
    [Output] public Var<string>? CorrectAnswerId;

    protected override void Act(SceneObject? target)
    {
        if (target == null) Log.Error("GameObject is null.");
        else CorrectAnswerId?.Value = target.Get<CorrectAnswer>()?.Id ?? "";
    }
}

/// <summary>Changes the id of a marked object; one without a mark gets none.</summary>
public class SetCorrectAnswerId : TargetAction
{
    public Var<string> ID = "";

    protected override void Act(SceneObject? target)
    {
        if (target == null) Log.Error("GameObject is null.");
        else target.Get<CorrectAnswer>()?.Id = ID.Value;
    }
}
