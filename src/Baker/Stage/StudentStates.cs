namespace NV.Baker;

/// <summary>
/// Lets the machines of an activity tell the log when it introduces something and when it rewards the child, so that recipes needn't do
/// that. Questions, and what is said before them, are logged by themselves.
/// </summary>
static class StudentStates
{
    public static void AddTo(Activity activity)
    {
        var machines = activity.Roots.SelectMany(tree => tree.GetAllBelow<StateMachine>(withInactive: true)).ToList();
        var states = machines.SelectMany(machine => machine.States).ToList();
        foreach (var state in states.Where(state => state.Actions.Any(EarnsCoin)))
            state._actions.Insert(0, new HoldStudentState { ToState = StudentState.Reward });
        if (machines.Where(BeginsTheScene).MaxBy(machine => machine.States.Count) is not { } play) return;
        var introduces = activity.Name.Contains("Intro", StringComparison.OrdinalIgnoreCase)
            || states.Any(state => state.Actions.Any(action => action is EnterQuestion or EnterQuestionWithChoices));
        var turnsPages = states.Any(state => state.Actions.Any(action => action is SetProgressIndex));
        play.States[0]._actions.Insert(0, new SwapStudentState
        {
            ToState = introduces && !turnsPages ? StudentState.Intro : StudentState.Other,
        });
    }

    /// <summary>Whether the machine runs from the start, and never returns to its first state.</summary>
    static bool BeginsTheScene(StateMachine machine) => machine is { IsOn: true, States: [var first, ..] }
        && !machine.Always.Concat(machine.States.SelectMany(state => state.Transitions)).Any(way => way.Target == first.Name);

    /// <summary>Whether a step earns a coin: in a test the bar only goes on.</summary>
    static bool EarnsCoin(MachineAction action) => action is SetProgressByNumber
        or SetProgress { Value: { IsLiteral: false } or { Value: not ProgressState.Incomplete } };
}
