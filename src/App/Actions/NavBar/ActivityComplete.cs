using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Network.Cloud.Session;

/// <summary>Ends the activity: it is reported and rewarded, and the next button leads on.</summary>
public class ActivityComplete : OneShotAction
{
    /// <summary>Goes on at once, without waiting for the student.</summary>
    public Var<bool> ForceLetsGo = false;

    /// <summary>Whether it is a test, which praises nobody: the next button is there, and calm.</summary>
    public bool IsTest;

    public static void ShowScoringInfo(string currentActivity) => Answers.Instance.LogCollected(currentActivity);

    protected override void Act()
    {
        Log.Info("Activity Complete Called");
        ShowScoringInfo(SessionData.Instance.Activity);
        Clickable.InputDisabled = false;
        GlobalEventManager.Instance.Live?.FireActivityComplete();
        if (ForceLetsGo.Value) NavBarManager.Instance.Live?.PromptStudentRating(this, EventArgs.Empty);
        else NavBarManager.Instance.Live?.OpenWayOn(isCalm: IsTest);
    }
}

/// <summary>Takes the end back: the next button no longer leads on.</summary>
public class ActivityUnComplete : OneShotAction
{
    protected override void Act()
    {
        NavBarManager.Instance.Live?.ClearLoadRewardSceneEvent();
        if (NavButtons.CenterButton.Find() is not { } next) return;
        next.Pulse(false);
        next.Withdraw();
    }
}
