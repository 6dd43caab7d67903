namespace NV.Actions.DebugActions;

/// <summary>Stops where a debugger is attached, to go on step by step. It holds up its state for a frame.</summary>
public class DebugBreak : MachineAction
{
    protected override void Enter()
    {
        if (System.Diagnostics.Debugger.IsAttached) System.Diagnostics.Debugger.Break();
        Start(WaitAFrame());
    }

    IEnumerator<Wait> WaitAFrame()
    {
        yield return Wait.Frame;
        Finish();
    }
}
