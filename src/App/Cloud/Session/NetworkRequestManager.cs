using NV;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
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

    CompletedActivityBuilder _builder = null!;
    NetworkRequestYieldable<ActivityData>? _post;
    bool _isFetching;

    /// <summary>A report that has not arrived yet: it is sent again, under the same call, before anything else is.</summary>
    (string Json, string CallId, int SignIn)? _unsent;

    public static NetworkRequestManager? Instance => _instance.Value;

    /// <summary><see cref="FetchNextActivity"/> sends it.</summary>
    public bool HasUnsentReport => _unsent is { } kept && kept.SignIn == SignIn.Number;

    public Routine HandleRequest(IEnumerator<Wait> routine) => Start(routine);

    public IEnumerator<Wait> FetchNextActivity()
    {
        if (_isFetching)
        {
            while (_isFetching && _post is { Response: not null }) yield return Wait.Frame; // a failure shows, and can be answered, before its try has ended
            if (_isFetching || !HasUnsentReport) yield break;
        }
        if (TokenData.Instance.access_token == "") yield break;
        _isFetching = true;
        try
        {
            var signIn = SignIn.Number;
            if (_unsent is not { } kept || kept.SignIn != signIn)
                _unsent = (GetCompletedJson(_builder.BuildRequest()), Guid.NewGuid().ToString(), signIn);
            var goesOn = SessionTimes.Instance.ShouldStartNextActivity;
            if (SessionTimes.Instance.InSession) LogHandler.LogSession("Student Session Update: ", "Fetch Next Activity Update");
            if (AutomationServerManager.ShouldHandleSequence)
            {
                _unsent = null;
                AutomationServerManager.QueueNextActivity();
            }
            else
            {
                yield return Start(GetNextActivityFromSequencer(_unsent.Value.Json, goesOn));
                if (_unsent != null || signIn != SignIn.Number) yield break; // the failure screen offers another try, or the student has left
            }
            if (goesOn) GlobalEventManager.Instance!.ChangeActivity(false);
            else GlobalEventManager.Instance!.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeNearlyExpired);
        }
        finally { _isFetching = false; }
    }

    /// <summary>Posts the report. The answer, once it is taken in, has made the next activity the current one.</summary>
    public IEnumerator<Wait> GetNextActivityFromSequencer(string completedJson, bool shouldRunNextActivity)
    {
        var post = _post = CloudCommunication.ProcessCompletedActivity(completedJson, !shouldRunNextActivity, _unsent?.CallId);
        yield return post;
        var isWhole = post.Success && (post.Result != null || !shouldRunNextActivity);
        if (isWhole) _unsent = null;
        else
        {
            const string reason = "Could not upload the next activity data or get the next activity, failing";
            Log.Error(reason);
            if (post.Success) Diagnostics.Instance.Live?.HardFail(reason, true); // of other failures the screen knows already
        }
    }

    /// <summary>Each score goes out with the fields of its own kind.</summary>
    public static string GetCompletedJson(ProcessCompletedActivityRequest completedData) => JsonRecord.Write(completedData);

    public IEnumerator<Wait> InitiateSiteCodeValidation()
    {
        var check = CloudCommunication.ValidateSiteCode();
        yield return check;
        if (check.Success) yield break;
        Log.Error("SiteCode validation failed.");
        GlobalEventManager.Instance!.LoginFailed(StaticData.SiteCodeError);
    }

    protected override void Created()
    {
        if (_instance.Claim(this)) _builder = CompletedActivityBuilder.Instance;
    }
}
