using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace Manager;

/// <summary>
/// Reports each completed activity and moves the student on to the next one, or to the end of the session. It also hosts the routines
/// that must outlive every scene.
/// </summary>
public class NetworkRequestManager : Component
{
    static readonly ManagerInstance<NetworkRequestManager> _instance = new();

    bool _isFetching;

    /// <summary>A report whose answer has not come yet, and the sign-in that it belongs to.</summary>
    (CompletedWork Work, int SignIn)? _unsent;

    public static NetworkRequestManager? Instance => _instance.Value;

    public Routine HandleRequest(IEnumerator<Wait> routine) => Start(routine);

    /// <summary>
    /// Reports what the student has just left, or that report again which has failed, and goes on to what the answer says.
    /// </summary>
    public IEnumerator<Wait> FetchNextActivity()
    {
        if (_isFetching || TokenData.Instance.access_token == "" || OwnScenes.IsStart(SessionData.Instance.Activity)) yield break;
        _isFetching = true;
        try
        {
            var (signIn, isInSession) = (SignIn.Number, SessionTimes.Instance.InSession);
            var goesOn = SessionTimes.Instance.ShouldStartNextActivity;
            if (isInSession) LogHandler.LogSession("Student Session Update: ", "Fetch Next Activity Update");
            if (AutomationServerManager.ChoosesActivities) AutomationServerManager.Instance!.QueueNextActivity();
            else if (SignIn.IsOver) yield break; // while the reward came; the report has been sent
            else
            {
                if (_unsent is not { } kept || kept.SignIn != signIn) _unsent = (Outbox.Instance.TakeReport(), signIn);
                yield return Start(GetNextActivityFromSequencer(_unsent.Value.Work.Report, goesOn));
                // the failure screen offers another try, or the student has left, or has no time left
                if (_unsent != null || signIn != SignIn.Number || isInSession != SessionTimes.Instance.InSession) yield break;
            }
            if (goesOn) GlobalEventManager.Instance!.ChangeActivity(false);
            else GlobalEventManager.Instance!.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeNearlyExpired);
        }
        finally { _isFetching = false; }
    }

    /// <summary>Posts the report. The answer, once it is taken in, has made the next activity the current one.</summary>
    public IEnumerator<Wait> GetNextActivityFromSequencer(string completedJson, bool shouldRunNextActivity)
    {
        var signIn = SignIn.Number;
        var post = _unsent is { } unsent ? Outbox.Instance.Send(unsent.Work, !shouldRunNextActivity)
            : CloudCommunication.ProcessCompletedActivity(completedJson, !shouldRunNextActivity);
        yield return post;
        if (signIn != SignIn.Number) yield break;
        if (post.Success && (post.Result != null || !shouldRunNextActivity))
        {
            _unsent = null;
            yield break;
        }
        const string reason = "Could not upload the next activity data or get the next activity, failing";
        Log.Error(reason);
        Diagnostics.Instance.Live?.HardFail(reason, true, retry: GlobalEventManager.Instance!.FetchNextActivity);
    }

    /// <summary>Each score goes out with the fields of its own kind.</summary>
    public static string GetCompletedJson(ProcessCompletedActivityRequest completedData) => JsonRecord.Write(completedData);

    /// <summary>Says nothing to somebody who signs in meanwhile, or has written another code.</summary>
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

    /// <summary>While the student's token is still there.</summary>
    void SendWhatIsLeft(object? sender, EventArgs args) => Outbox.Instance.SendAll(isLeaving: true);

    /// <summary>A reward screen reports by itself what was completed before it.</summary>
    void OnSceneChange(object? sender, SceneArgs args) =>
        Outbox.Instance.SendAll(withReports: !OwnScenes.IsReward(args.NextScene) && !OwnScenes.IsReward(args.PreviousScene));
}
