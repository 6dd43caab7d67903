/// <summary>Moves the record panel of the navigation bar.</summary>
public abstract class RecordModuleMove : MachineAction
{
    /// <summary>Until it has arrived.</summary>
    public Var<bool> Wait = true;

    protected abstract void Move(RecordModuleManager module, Action arrived);

    protected override void Enter()
    {
        if (NavBarManager.Instance is { } bar) Move(bar.RecordModuleManager, MovementFinished);
        if (NavBarManager.Instance == null || !Wait.Value) Finish();
    }

    public void MovementFinished()
    {
        if (Wait.Value) Finish();
    }
}

public class OpenRecordModule : RecordModuleMove
{
    protected override void Move(RecordModuleManager module, Action arrived) => module.OpenRecordingModule(arrived);
}

public class CloseRecordModule : RecordModuleMove
{
    protected override void Move(RecordModuleManager module, Action arrived) => module.CloseRecordingModule(arrived);
}

/// <summary>What the record button would do.</summary>
public class SetNavBarRecordButtonDisplay : OneShotAction
{
    public RecordModuleManager.RecordButtonStyle RecordButtonStyle;

    protected override void Act() => NavBarManager.Instance.Live?.RecordModuleManager.ChangeRecordButtonSprite(RecordButtonStyle);
}

public class SetRecordingOverlayEnabled : OneShotAction
{
    public Var<bool> Enable = true;

    protected override void Act() => NavBarManager.Instance.Live?.RecordModuleManager.EnableRecordingOverlay(Enable.Value);
}
