using NV.Actions.NavBar;

public class OpenRecordModule : ModuleAction
{
    protected override void Move(NavBarManager bar, Action moved) => bar.RecordModuleManager.OpenRecordingModule(moved);
}

public class CloseRecordModule : ModuleAction
{
    protected override void Move(NavBarManager bar, Action moved) => bar.RecordModuleManager.CloseRecordingModule(moved);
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
