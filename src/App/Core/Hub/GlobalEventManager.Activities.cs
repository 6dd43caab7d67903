using Manager;
using NV.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

namespace NV.Managers;

/// <summary>Changes of activity, each an <see cref="ActivityChange"/>. The latest one wins.</summary>
public partial class GlobalEventManager
{
    const float LogoutTime = 0.5f;

    Routine? _logout;
    ActivityChange? _change;

    /// <summary>The scene that is wanted could not be loaded. <see cref="ChangeActivity(bool)"/> tries again.</summary>
    public bool HasFailedToLoad => _change is { HasFailed: true };

    public void ChangeActivity(string activity, int dataset, int timesThrough, Language language, Dictionary<string,
        string>? activitySpecificData)
    {
        if (_isLeavingForGood && !OwnScenes.IsStart(activity) && !OwnScenes.IsFarewell(activity))
        {
            Log.Info($"'{activity}' comes too late: the student is leaving.");
            return;
        }
        LeaveAtOnce();
        _sessionData.SetActivity(activity);
        _sessionData.SetDataset(dataset);
        _sessionData.TimesThrough = timesThrough;
        if (language != Language.None) _sessionData.SupportLanguage = language;
        _sessionData.ActivitySpecificData = activitySpecificData ?? [];
        Singleton<ActivityTroubleshootingData>.Instance.Reset();
        ChangeActivity(false);
    }

    /// <summary>
    /// Goes to the activity that the session data names. A reward screen stays until its next button calls <see cref="LoadNextScene"/>.
    /// </summary>
    /// <param name="forceLoad">Also from a reward screen at once.</param>
    public void ChangeActivity(bool forceLoad)
    {
        LeaveAtOnce();
        if (NavBarManager.Instance is { } bar)
        {
            bar.HideTestingReminder();
            if (OwnScenes.IsStart(_sessionData.Activity)) bar.HideNavBarInterface(true);
            else bar.ShowNavBarInterface(true);
        }
        TimerManager.Instance.Live?.EnableTimeout(true);
        Enter(GameState.Activity);
        _change?.Drop();
        var activity = _sessionData.Activity;
        var change = _change = new(activity, _change);
        if (forceLoad) change.Place();
        Start(change.Run(OnFetched, () => OnPlacing(activity), OnPlaced, OnFailed));
    }

    /// <summary>The activity lacks something that did not come. The student can have all of it brought again.</summary>
    public void FailActivity(string reason) =>
        Diagnostics.Instance.Live?.HardFail(reason, true, retry: () => ChangeActivity(forceLoad: true));

    /// <summary>
    /// The activity has nothing to ask. The sequencer is asked for another, by itself or when the student wants; but where something did
    /// not come, all of this one is brought again.
    /// </summary>
    public void AskForAnother(string reason)
    {
        if (Diagnostics.Instance is not { Retry: not null }) Start(Ask(reason));
    }

    IEnumerator<Wait> Ask(string reason)
    {
        var signIn = SignIn.Number;
        if (Diagnostics.Instance is { } diagnostics) yield return Start(diagnostics.WaitToRetry(reason));
        if (signIn == SignIn.Number && _sessionData.SessionActive)
            NetworkRequestManager.Instance!.HandleRequest(LoginHelper.StartSequence(_sessionData.Product, enableTimeout: true));
    }

    /// <summary>Whether the student is elsewhere than on a reward screen.</summary>
    public bool RewardSceneNameCheck() => !OwnScenes.IsReward(Scenes.Active.Name);

    /// <summary>Goes to the scene whose content was fetched; while it is still being fetched, as soon as it is there.</summary>
    public void LoadNextScene()
    {
        if (HasFailedToLoad) ChangeActivity(forceLoad: true);
        else _change?.Place();
    }

    /// <summary>
    /// Ends the student's work, whatever is going on: paused, with an error on the screen, or in a scene that hangs.
    /// </summary>
    /// <param name="returnToProductSelection">The student stays signed in and picks a product again, unless the sign-in is cleared.</param>
    public void Logout(bool clearAuthSession, bool returnToProductSelection)
    {
        Log.Info("Logging out");
        Leave();
        _isLeavingForGood = true;
        KeptSignIn = returnToProductSelection && !clearAuthSession ? _sessionData.LaunchSource : null;
        _change?.Drop();
        CloseOverlays();
        _logout?.Stop();
        _logout = Start(ReturnToStart());
        OnLogout.RaiseEvent(this, EventArgs.Empty);
        EndSession();
        if (clearAuthSession) Callbacks.Run(CloudCommunication.LogUserOut); // without a cloud it fails
        else if (returnToProductSelection)
        {
            Log.Info("Returning to Product Selection");
            CloudCommunication.ReturnToProductSelection();
        }
    }

    /// <summary>The student's time is told, and what comes later is somebody else's.</summary>
    internal void EndSession()
    {
        if (_sessionData.SessionActive && !SessionTimes.Instance.HasEnded)
            OnSessionEnd.RaiseEvent(this, new(SessionEndingStatus.ForcedExit));
        SignIn.Change();
    }

    /// <summary>How the student had signed in who now comes back for another product.</summary>
    internal LoginType? KeptSignIn { get; set; }

    public void GoToEndOfSessionScreen(SessionEndingStatus status)
    {
        LeaveAtOnce();
        _isLeavingForGood = HasLeft;
        OnSessionEnd.RaiseEvent(this, new(status));
        ChangeActivity(ProductSetting.Instance.Product == Product.NT ? "EndOfSessionEsp" : "EndOfSession", 1, 0, Language.None, null);
        Enter(GameState.EndOfSession);
    }

    /// <summary>A launch address that arrives while a student is at work begins with a new sign-in.</summary>
    public void UrlChanged(object? sender, UrlArgs args)
    {
        if (Scenes.Loaded.Count == 0 || Scenes.Loaded[0].Name == OwnScenes.Start) return;
        AutomationServerManager.Instance.Live?.Disable();
        Logout(true, false);
    }

    void OnFetched()
    {
        ActivityReady.RaiseEvent(this, EventArgs.Empty);
        if (RewardSceneNameCheck() || OwnScenes.IsStart(_sessionData.Activity)) _change!.Place();
    }

    void OnPlacing(string activity)
    {
        Leave();
        OnSceneChange.RaiseEvent(this, new() { PreviousScene = Scenes.Active.Name, NextScene = activity });
    }

    void OnPlaced()
    {
        OnSceneLoaded.RaiseEvent(this, EventArgs.Empty);
        SessionManager.Instance.Live?.CheckForSessionReset();
        Device.Tidy();
    }

    /// <summary>
    /// The old scene is still there, under a screen that offers to try again or to sign out: the first scene needs no content.
    /// </summary>
    void OnFailed(string reason)
    {
        Log.Error(reason);
        FailActivity(reason);
    }

    /// <summary>In real time, so that nothing can hold it up.</summary>
    IEnumerator<Wait> ReturnToStart()
    {
        yield return Wait.RealSeconds(LogoutTime);
        CloseOverlays(); // a request may have failed meanwhile, and shown so
        var isAutomated = AutomationServerManager.HasJob;
        if (isAutomated) AutomationServerManager.Instance!.TellOfLogout();
        ChangeActivity(isAutomated ? OwnScenes.Automation : OwnScenes.Start, 1, 0, Language.None, null);
        Enter(GameState.Login);
    }

    /// <summary>What lies over the activity stays, so that a screen which is open can still close and end its pause.</summary>
    void Enter(GameState state)
    {
        _stateStack.Replace(state, static state => state is GameState.Paused or GameState.TechnicalDetails or GameState.Error
            or GameState.TeacherMode);
        ReportState(state);
    }

    void CloseOverlays()
    {
        var wasPaused = _stateStack.Contains(GameState.Paused);
        _stateStack.Clear();
        PushState(GameState.Login);
        if (wasPaused) EndPause();
        InputEnabled = true;
    }
}
