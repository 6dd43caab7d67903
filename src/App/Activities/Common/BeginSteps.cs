using NV.Network.Cloud.Session;

namespace NV.Activities;

/// <summary>
/// Shows how many steps there are. Where there is nothing to ask, the activity fails, and the machine goes no further: it isn't finished.
/// </summary>
public sealed class BeginSteps : MachineAction
{
    public Var<int> Count = 0;

    /// <summary>The number of steps. Some are shown even if there are no questions.</summary>
    public Var<int> Questions = 1;
    public Var<bool> UseBar = false;

    protected override void Enter()
    {
        if (Count.Value <= 0 || Questions.Value <= 0)
        {
            FailActivity();
            return;
        }
        ProgressManager.Instance.Live?.Begin(Count.Value, UseBar.Value);
        Finish();
    }

    internal static void FailActivity()
    {
        var session = SessionData.Instance;
        var reason = $"Dataset {session.DataSetNum} of '{session.Activity}' has no question that can be asked.";
        Log.Error(reason);
        GlobalEventManager.Instance.Live?.Activities.AskForAnother(reason);
    }
}
