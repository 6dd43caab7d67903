namespace NV.Actions.DebugActions;

/// <summary>Where a debugger is attached it stops here, to go on step by step. It holds up its state for a frame.</summary>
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
