using Manager;
using NV.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Managers;

/// <summary>Changes of activity, each an <see cref="ActivityChange"/>. The latest one wins.</summary>
sealed class ActivityChanges(HubEvents hub, GameStates states, Departure departure)
{
    readonly SessionData _sessionData = SessionData.Instance;
    ActivityChange? _latest;

    /// <summary>Whether the student can only wait for the next scene.</summary>
    public bool AreAwaited => _latest is { IsAwaited: true } || NetworkRequestManager.Instance is { IsFetching: true };

    /// <summary>Whether the sequencer has chosen the activity.</summary>
    bool IsDealt => _sessionData.SessionActive && !OwnScenes.Contains(_sessionData.Activity)
        && !NV.Rewards.RewardScreen.HasWaitingActivity;

    /// <summary>Goes to another activity, but not once the student is leaving.</summary>
    public void Begin(string activity, int dataset, int timesThrough, Language language, Dictionary<string, string>? activitySpecificData)
    {
        if (departure.IsForGood && !OwnScenes.IsStart(activity) && !OwnScenes.IsFarewell(activity))
        {
            Log.Info($"'{activity}' comes too late: the student is leaving.");
            return;
        }
        departure.LeaveAtOnce();
        _sessionData.SetActivity(activity);
        _sessionData.SetDataset(dataset);
        _sessionData.TimesThrough = timesThrough;
        if (language != Language.None) _sessionData.SupportLanguage = language;
        _sessionData.ActivitySpecificData = activitySpecificData ?? [];
        Singleton<ActivityTroubleshootingData>.Instance.Reset();
        Begin(false);
    }

    /// <summary>
    /// Goes to the activity that the session data names. A reward screen stays until its next button calls <see cref="Place"/>.
    /// </summary>
    /// <param name="forceLoad">Also from a reward screen at once.</param>
    public void Begin(bool forceLoad)
    {
        departure.LeaveAtOnce();
        if (NavBarManager.Instance is { } bar)
        {
            bar.HideTestingReminder();
            if (OwnScenes.IsStart(_sessionData.Activity)) bar.HideNavBarInterface(true);
            else bar.ShowNavBarInterface(true);
        }
        TimerManager.Instance.Live?.EnableTimeout(true);
        states.Enter(GameState.Activity);
        Drop();
        var activity = _sessionData.Activity;
        var change = _latest = new(activity, _latest);
        if (forceLoad) change.Place();
        hub.Start(change.Run(OnFetched, () => OnPlacing(activity), OnPlaced, OnFailed));
    }

    /// <summary>
    /// Shows the scene whose content was fetched. If it is still being fetched, the scene appears as soon as it is there; if that has
    /// failed, it is fetched again.
    /// </summary>
    public void Place()
    {
        if (_latest is { HasFailed: true }) Begin(forceLoad: true);
        else _latest?.Place();
    }

    /// <summary>Gives up the next activity, which isn't wanted any more.</summary>
    public void Drop() => _latest?.Drop();

    /// <summary>
    /// Called when the activity can't go on. All of it is loaded again, by itself or when the student asks for it. A reward game can also
    /// be skipped.
    /// </summary>
    /// <param name="isMissing">
    /// A file didn't arrive, so another try may help. Otherwise the sequencer is asked for another activity.
    /// </param>
    public void Fail(string reason, bool isMissing = true)
    {
        if (isMissing || !IsDealt) hub.Start(BringAgain(reason));
        else AskForAnother(reason);
    }

    /// <summary>
    /// Called when the activity has nothing to ask. The sequencer is asked for another one, by itself or when the student wants it. But if
    /// a file was missing, this activity is loaded again.
    /// </summary>
    public void AskForAnother(string reason)
    {
        if (Diagnostics.Instance is not { Retry: not null }) hub.Start(Ask(reason));
    }

    IEnumerator<Wait> BringAgain(string reason)
    {
        if (Diagnostics.Instance is not { } diagnostics) yield break;
        var (signIn, failed) = (SignIn.Number, _latest);
        var isGame = NV.Rewards.RewardScreen.HasWaitingActivity && !OwnScenes.IsReward(_sessionData.Activity)
            && !OwnScenes.IsFarewell(_sessionData.Activity);
        yield return hub.Start(diagnostics.WaitToRetry(reason, goOn: isGame ? ReturnToReward : null));
        if (signIn == SignIn.Number && failed == _latest) Begin(forceLoad: true); // only if the student has gone nowhere else meanwhile
    }

    void ReturnToReward()
    {
        Begin(ProductSetting.Instance.RewardScreenName, 0, 0, Language.None, null);
        Place();
    }

    IEnumerator<Wait> Ask(string reason)
    {
        var signIn = SignIn.Number;
        if (Diagnostics.Instance is { } diagnostics) yield return hub.Start(diagnostics.WaitToRetry(reason));
        if (signIn == SignIn.Number && _sessionData.SessionActive)
            NetworkRequestManager.Instance!.HandleRequest(LoginHelper.StartSequence(_sessionData.Product, enableTimeout: true));
    }

    void OnFetched()
    {
        hub.InvokeActivityReady();
        if (!OwnScenes.IsReward(Scenes.Active.Name) || OwnScenes.IsStart(_sessionData.Activity)) _latest!.Place();
    }

    void OnPlacing(string activity)
    {
        departure.Leave();
        Diagnostics.Instance.Live?.Recover(); // failures from here on belong to the new scene
        hub.InvokeSceneChange(activity);
    }

    void OnPlaced()
    {
        hub.InvokeSceneLoaded();
        SessionManager.Instance.Live?.CheckForSessionReset();
        Device.Tidy();
    }

    /// <summary>
    /// Called when a change has failed. The old scene is still there, below a screen that offers to try again or to sign out. Signing out
    /// always works, since the first scene needs no content.
    /// </summary>
    void OnFailed(string reason, bool isMissing)
    {
        Log.Error(reason);
        Fail(reason, isMissing);
    }
}
