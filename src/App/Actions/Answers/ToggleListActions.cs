namespace NV.Actions.ToggleListActions;

/// <summary>Shows other options in a list.</summary>
public class SetupToggleList : MachineAction
{
    public SceneObject? ToggleList;
    public Var<string[]> Lines = Array.Empty<string>();
    public Var<bool[]> CorrectState = Array.Empty<bool>();
    public Var<string[]> ElementNames = Array.Empty<string>();
    public Var<bool> Wait = true;
    public bool ShouldShuffle = true;

    protected override void Enter()
    {
        if (ToggleList.Live?.Get<ToggleList>() is { } list) Start(SetUp(list));
        else Log.Error("Toggle List gameobject must have a Toggle List component");
        if (!Wait.Value || ToggleList.Live?.Get<ToggleList>() == null) Finish();
    }

    IEnumerator<Wait> SetUp(ToggleList list)
    {
        foreach (var wait in list.Setup(Lines.Value, CorrectState.Value, ElementNames.Value, ShouldShuffle))
            yield return wait;
        Finish();
    }
}

/// <summary>Does something with answers of any kind.</summary>
public abstract class AnswersAction : OneShotAction
{
    public Var<SceneObject?>? ToggleList;

    protected abstract void Act(MultiAnswerBase answers);

    /// <summary>What the log says is missing.</summary>
    protected virtual string Missing => "toggle list";

    protected override void Act()
    {
        if (ToggleList?.Value?.Get<MultiAnswerBase>() is { } answers) Act(answers);
        else Log.Warning($"Missing {Missing} component in {Machine!.Name}");
    }
}

public class HighlightAll : AnswersAction
{
    public Var<MultiAnswerBase.ElementType> ElementType = MultiAnswerBase.ElementType.Correct;
    public Var<Color> HighlightColor = new Color(0, 1, 1);

    /// <summary>Whether no others can be clicked from now on.</summary>
    public Var<bool> ForceCorrect = false;
    public Var<bool> Additive = false;

    protected override void Act(MultiAnswerBase answers) =>
        answers.HighlightAll(ElementType.Value, HighlightColor.Value, ForceCorrect.Value, Additive.Value);
}

/// <summary>Judges what is chosen, and then marks it.</summary>
public class AreAllCorrect : AnswersAction
{
    [Output] public Var<bool>? IsCorrect;
    public Var<bool> ShouldLockInAnswers = true;
    public string? TrueEvent, FalseEvent;

    protected override void Act(MultiAnswerBase answers)
    {
        var isRight = answers.AreAllCorrect;
        IsCorrect?.Value = isRight;
        if (ShouldLockInAnswers.Value) answers.LockInAnswers();
        Send(isRight ? TrueEvent : FalseEvent);
    }
}

/// <summary>Whether anything is chosen.</summary>
public class AnswerSelected : AnswersAction
{
    public string? TrueEvent, FalseEvent;

    protected override void Act(MultiAnswerBase answers) => Send(answers.NumberSelected > 0 ? TrueEvent : FalseEvent);
}

public class DeselectAll : AnswersAction
{
    /// <summary>Whether what was found to be right stays.</summary>
    public Var<bool> KeepCorrects = false;

    protected override void Act(MultiAnswerBase answers) => answers.DeselectAll(KeepCorrects.Value);
}

public class DeselectAnswer : AnswersAction
{
    public Var<int> Index = 0;

    protected override string Missing => "toggle element";

    protected override void Act(MultiAnswerBase answers) => answers.SetAnswerOn(Index.Value, false, false);
}
