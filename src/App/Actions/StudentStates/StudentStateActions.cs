namespace NV.FSMActions.StudentStates;

/// <summary>Says what the student does now; afterwards, what it did before goes on.</summary>
public class PushStudentState : OneShotAction
{
    public Var<StudentState> ToState = StudentState.Instruction;
    public Var<string> OptionalModifier = "";

    protected override void Act() => StudentStateManager.Instance?.Push(ToState.Value, OptionalModifier.Value);
}

/// <summary>Says that the student has gone on to something else.</summary>
public class SwapStudentState : OneShotAction
{
    public Var<StudentState> ToState = StudentState.Instruction;
    public Var<string> OptionalModifier = "";

    protected override void Act() => StudentStateManager.Instance?.SwapState(ToState.Value, OptionalModifier.Value);
}

/// <summary>Says what the student does for as long as the machine's state lasts; afterwards, what it did before goes on.</summary>
public class HoldStudentState : MachineAction
{
    public Var<StudentState> ToState = StudentState.Instruction;

    protected override void Enter()
    {
        StudentStateManager.Instance.Live?.Push(ToState.Value, "");
        Finish();
    }

    protected override void Exit() => StudentStateManager.Instance.Live?.Leave(ToState.Value);
}

public class PopStudentState : OneShotAction
{
    [Output] public Var<StudentState>? WasState;

    protected override void Act()
    {
        if (StudentStateManager.Instance?.Pop(true) is { } left) WasState?.Value = left;
    }
}
