using NV.Network.Cloud.Session;

namespace NV.Actions.Session;

/// <summary>Lets a scene go on for longer, or less long, once the session's time is used up.</summary>
public class SetOverSessionLimitForCurrentScene : MachineAction
{
    public Var<int> OverSessionTimeLimit = 360;

    protected override void Enter()
    {
        SessionTimes.Instance.SetSessionTimeExceededLimitForCurrentScene(OverSessionTimeLimit.Value);
        Finish();
    }
}
