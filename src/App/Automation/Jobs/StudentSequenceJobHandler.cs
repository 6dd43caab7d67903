using NV.Cloud;
using NV.Network.Cloud;
using NV.Network.Cloud.DTO.AutomationInstructions;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Settings;
using NVEAutomation;

namespace NV.Automation.Handlers;

/// <summary>
/// Signs a test student in, plays what the sequencer deals, and answers by a fixed pattern; as many sessions as the job wants, of the
/// length that it wants.
/// </summary>
public class StudentSequenceJobHandler : AutomationJobHandler, IAutomationJobHandler
{
    readonly string _siteCodeBefore = SessionData.Instance.SiteCode;
    readonly int _minutesBefore = EnginePreferencesProvider.Instance.GetInt(PreferenceKeys.OverrideSessionTime);

    StudentSequencingInstructions _instructions = new();
    Product _product;
    int _session, _answer;

    public override bool HasMoreSessions => _session + 1 < _instructions.sessionCount;

    public StudentSequenceJobHandler SetProduct(Product product)
    {
        _product = product;
        return this;
    }

    public IAutomationJobHandler? SetInstructions(string instructions)
    {
        var read = Read<StudentSequencingInstructions>(instructions);
        if (read == null || read.sessionCount < 1 || read.sessionMinutes < 1 || !SiteCodeInfo.IsAcceptable(read.siteCode)) return null;
        _instructions = read;
        SessionData.Instance.SiteCode = read.siteCode;
        return this;
    }

    public bool ShouldHandleSequence() => false;
    public void QueueNextActivity() => throw new NotSupportedException("The sequencer chooses this job's activities.");
    public bool ShouldRepeat() => _session < _instructions.sessionCount;

    public double GetJobProgress()
    {
        if (!ShouldRepeat()) return 1;
        var sessions = (_session + 1d) / _instructions.sessionCount;
        return sessions * Math.Min(1, SessionTimes.Instance.SessionElapsedTime.TotalMinutes / _instructions.sessionMinutes);
    }

    public void BeginAutomation()
    {
        Log.Info($"Starting automation; overriding session time: {_instructions.sessionMinutes}");
        EnginePreferencesProvider.Instance.SetForThisRun(PreferenceKeys.OverrideSessionTime, _instructions.sessionMinutes);
        Start(SignInStudent());
    }

    public bool IsNextAnswerCorrect()
    {
        long right = Math.Max(0, _instructions.correctAnswers), all = right + Math.Max(0, _instructions.incorrectAnswers);
        return all == 0 || _answer++ % all < right;
    }

    public void MarkSessionComplete()
    {
        _session++;
        if (ShouldRepeat())
            Hub.InvokeAutomationStateChanged(AutomationUpdateState.SessionCompleted,
                $"Session {_session}/{_instructions.sessionCount} completed.");
        else Complete("");
    }

    /// <summary>Lets no further session follow after a failure.</summary>
    protected override void Failed() => _session = _instructions.sessionCount;

    /// <summary>Gives the next student the school and the time that were there before.</summary>
    protected override void Destroyed()
    {
        base.Destroyed();
        SessionData.Instance.SiteCode = _siteCodeBefore;
        EnginePreferencesProvider.Instance.SetInt(PreferenceKeys.OverrideSessionTime, _minutesBefore);
    }

    IEnumerator<Wait> SignInStudent()
    {
        var login = CloudCommunication.Authenticate(_instructions.studentId, _instructions.studentPw);
        yield return login;
        if (login.Success)
            foreach (var wait in LoginHelper.ProcessLoginResponse(login, LoginType.Manual)) yield return wait;
        if (!login.Success || SessionData.Instance.UserName == "")
        {
            var reason = $"Login failed for user: {_instructions.studentId}, {(login.Success ? "no student" : login.Response?.Error)}";
            Refuse(reason);
            yield break;
        }
        Hub.InvokeProductSelected(_product);
        ActivityMetaManager.Instance!.WaitForActivityCollectionPopulation(() =>
            Hub.Start(LoginHelper.StartSequence(_product, enableTimeout: false)));
    }
}
