using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace Manager;

/// <summary>
/// Reports each completed activity, and takes the student to the next one or to the end of the session. It also runs the routines that must
/// outlive every scene.
/// </summary>
public class NetworkRequestManager : Component
{
    const string Failure = "Could not upload the next activity data or get the next activity, failing";

    /// <summary>How often a report is sent to a service that fails, before the student goes on without it.</summary>
    const int MostTries = 3;

    static readonly ManagerInstance<NetworkRequestManager> _instance = new();

    /// <summary>The sign-in for which the next activity is being fetched.</summary>
    int? _fetching;

    /// <summary>A report whose answer has not come yet.</summary>
    CompletedWork? _unsent;

    public static NetworkRequestManager? Instance => _instance.Value;

    /// <summary>Whether the student waits for the sequencer's answer.</summary>
    public bool IsFetching => _fetching == SignIn.Number;

    public Routine HandleRequest(IEnumerator<Wait> routine) => Start(routine);

    /// <summary>
    /// Reports the activity that the student has just left, and goes where the answer says, with another try if needed. If the service
    /// answers but never takes the report, the next activity is asked for without it. A student whose time is up always gets the farewell.
    /// </summary>
    public IEnumerator<Wait> FetchNextActivity()
    {
        if (IsFetching || TokenData.Instance.access_token == "" || OwnScenes.IsStart(SessionData.Instance.Activity)) yield break;
        var (signIn, isInSession) = (SignIn.Number, SessionTimes.Instance.InSession);
        _fetching = signIn;
        try
        {
            var goesOn = SessionTimes.Instance.ShouldStartNextActivity;
            if (isInSession) LogHandler.LogSession("Student Session Update: ", "Fetch Next Activity Update");
            if (AutomationServerManager.ChoosesActivities) AutomationServerManager.Instance!.QueueNextActivity();
            else if (SignIn.IsOver) yield break; // the student has left during the reward; the report has been sent
            else
            {
                var work = _unsent = Outbox.Instance.TakeReport();
                for (var tries = 1;; tries++)
                {
                    yield return Start(GetNextActivityFromSequencer(work.Report, goesOn));
                    var isRefused = work.IsPostponed || (tries >= MostTries && !Diagnostics.Instance!.IsOffline);
                    if (_unsent != null && goesOn && isRefused && IsStillThere()) yield return Start(GetNextActivityWithout(work));
                    if (!IsStillThere()) yield break;
                    if (_unsent == null || !goesOn) break;
                    yield return Start(Diagnostics.Instance!.WaitToRetry(Failure));
                    if (!IsStillThere()) yield break;
                }
                Diagnostics.Instance.Live?.Recover();
            }
            if (goesOn) GlobalEventManager.Instance!.ChangeActivity(false);
            else GlobalEventManager.Instance!.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeNearlyExpired);
        }
        finally
        {
            if (_fetching == signIn) _fetching = null;
        }

        bool IsStillThere() => signIn == SignIn.Number && isInSession == SessionTimes.Instance.InSession;
    }

    /// <summary>Sends the report. Its answer makes the next activity the current one.</summary>
    public IEnumerator<Wait> GetNextActivityFromSequencer(string completedJson, bool shouldRunNextActivity)
    {
        var signIn = SignIn.Number;
        var post = _unsent is { } work ? Outbox.Instance.Send(work, !shouldRunNextActivity, isAwaited: shouldRunNextActivity)
            : CloudCommunication.ProcessCompletedActivity(completedJson, !shouldRunNextActivity, isAwaited: shouldRunNextActivity);
        yield return shouldRunNextActivity ? post : Start(YieldableHelpers.WaitShortly(post.IsComplete));
        if (signIn != SignIn.Number) yield break;
        if (post.Success && (post.Result != null || !shouldRunNextActivity))
        {
            _unsent = null;
            yield break;
        }
        if (post.IsComplete()) Log.Error(Failure);
    }

    /// <summary>Fetches the next activity while the report stays in the outbox.</summary>
    IEnumerator<Wait> GetNextActivityWithout(CompletedWork work)
    {
        var signIn = SignIn.Number;
        var next = CloudCommunication.GetNextActivity();
        yield return next;
        if (!next.Success || signIn != SignIn.Number) yield break;
        Outbox.Instance.Postpone(work);
        _unsent = null;
    }

    /// <summary>The report as JSON, in which each score has the fields of its own kind.</summary>
    public static string GetCompletedJson(ProcessCompletedActivityRequest completedData) => JsonRecord.Write(completedData);

    /// <summary>Checks a site code. The result is dropped if another student signs in meanwhile, or another code is typed.</summary>
    public IEnumerator<Wait> InitiateSiteCodeValidation()
    {
        var (signIn, code) = (SignIn.Number, SessionData.Instance.SiteCode);
        var check = CloudCommunication.ValidateSiteCode();
        yield return check;
        if (check.Success || signIn != SignIn.Number || code != SessionData.Instance.SiteCode) yield break;
        Log.Error("SiteCode validation failed.");
        GlobalEventManager.Instance!.LoginFailed(LoginHelper.Explain(check, StaticData.SiteCodeError));
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        GlobalEventManager.WhenPresent(hub =>
        {
            hub.OnLeave += FinishReport;
            hub.OnLogout += SendWhatIsLeft;
            hub.OnSceneChange += OnSceneChange;
        });
    }

    protected override void Started() => Outbox.Instance.TellSupport();

    void FinishReport(object? sender, EventArgs args) => Outbox.Instance.Leave();

    /// <summary>Sends everything while the student's token is still valid.</summary>
    void SendWhatIsLeft(object? sender, EventArgs args) => Outbox.Instance.SendAll(isLeaving: true);

    /// <summary>Sends what has waited; but a reward screen reports by itself what was completed before it.</summary>
    void OnSceneChange(object? sender, SceneArgs args)
    {
        Outbox.Instance.SendAll(withReports: !OwnScenes.IsReward(args.NextScene) && !OwnScenes.IsReward(args.PreviousScene));
        if (!OwnScenes.Contains(args.NextScene)) Outbox.Instance.SendPostponed();
    }
}
