namespace NV.Actions.Engine;

/// <summary>Sets a trigger of an animator, and waits for the state to which that leads.</summary>
public class TriggerAnimation : AnimationAction
{
    /// <summary>The name of the one layer that animators have.</summary>
    const string OnlyLayer = "Base Layer";

    /// <summary>The machine's own object if left out.</summary>
    public Var<SceneObject?>? Animator;
    public string OnFinishEvent = "";
    public Var<string> LayerName = OnlyLayer, TriggerName = "";

    /// <summary>The state to wait for; empty for whichever comes next.</summary>
    public Var<string> TargetState = "";

    protected override string EventWhenOver => OnFinishEvent;

    protected override void Enter()
    {
        var target = GivenOrOwn(Animator);
        var animator = target?.Get<Animator>();
        if ((target == null ? "GameObject is null." : animator == null ? "GameObject does not contain an animator component."
            : ProblemOf(animator)) is { } problem)
        {
            Log.Warning(problem);
            Finish();
        }
        else Run(animator!);
    }

    protected override IEnumerator<Wait> Begin(Animator animator)
    {
        var start = animator.State;
        animator.SetTrigger(TriggerName);
        if (!Wait.Value) yield break;
        while (IsOnItsWay(animator, TargetState.Value == "" ? animator.State != start : animator.StateName == TargetState.Value))
            yield return NV.Engine.Wait.Frame;
    }

    protected override void ShowEnd(Animator animator) => animator.Play(TargetState, 1);

    string? ProblemOf(Animator animator) =>
        LayerName.Value != OnlyLayer ? $"Invalid Animator Controller Layer Name: Layer '{LayerName.Value}' does not exist in controller '"
            + $"{animator.Object.Name}'."
        : !animator.Has(TriggerName) ? $"Invalid Trigger Name: Controller '{animator.Object.Name}' does not contain the parameter '"
            + $"{TriggerName.Value}'."
        : TargetState.Value != "" && !animator.States.Any(state => state.Name == TargetState.Value)
            ? $"Invalid Animator State Name: State '{TargetState.Value}' does not exist in Animator Controller '{animator.Object.Name}'."
        : null;
}
