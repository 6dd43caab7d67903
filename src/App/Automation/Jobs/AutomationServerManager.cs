using NV.Automation.Handlers;
using NV.Cloud.DTO;
using NV.Network.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Recording;
using NV.Settings;

namespace NVEAutomation;

/// <summary>
/// The job that an automation server has given to this device, if there is one. It counts as running from the moment it is installed, and
/// while this component is on; switching it off ends the job.
/// </summary>
public class AutomationServerManager : Component
{
    /// <summary>Used in place of a student's token. It gives no access, and only shows that somebody is playing.</summary>
    const string Token = "automation";

    static readonly ManagerInstance<AutomationServerManager> _instance = new();

    AutomationJobType _jobType;
    IAutomationJobHandler? _handler;

    public static AutomationServerManager? Instance => _instance.Value;

    /// <summary>Whether a job of any type is running.</summary>
    public static bool HasJob => Instance?.IsAutomationJobExecuting(AutomationJobType.Unknown) == true;

    /// <summary>Whether the job, not the sequencer, says what is played next.</summary>
    public static bool ChoosesActivities => Instance?.ShouldHandleSequence() == true;

    /// <summary>The id of the present job; empty without one.</summary>
    public string JobId { get; private set; } = "";

    /// <summary>The products that this device offers to run.</summary>
    public List<Product> ProductsToRun { get; set; } = [Product.NVW, Product.NT];

    /// <summary>Whether nothing of the session is left to be played, or the job has failed and said so.</summary>
    public bool IsOver => Handler is not AutomationJobHandler { HasFailed: false } || OwnScenes.IsFarewell(SessionData.Instance.Activity);

    /// <summary>What does the present job; none if it can't be done.</summary>
    public IAutomationJobHandler? Handler => _handler.Live;

    public bool IsAutomationJobExecuting(AutomationJobType jobType) =>
        IsOn && JobId != "" && (jobType == AutomationJobType.Unknown || jobType == _jobType);

    /// <summary>Takes over what the server has answered. A job that can't be done gets no handler, and the log says why.</summary>
    public void Install(ClientAutomationAssignment job)
    {
        _ = Enum.TryParse(job.jobType, ignoreCase: true, out AutomationJobType type);
        if (!Enum.TryParse(job.product, ignoreCase: true, out Product product) || product is not (Product.NVW or Product.NT))
            product = Product.NVW;
        SetJobId(job.jobId);
        SetJobType(type);
        SetProduct(product);
        DestroyHandler();
        var handler = SessionData.Instance.SessionId == Guid.Empty ? null : type switch
        {
            AutomationJobType.SimpleAutomation => Object.Add(new SimpleAutomationJobHandler()).SetInstructions(job.instructions),
            AutomationJobType.StudentSequenceAutomation => Object.Add(new StudentSequenceJobHandler()).SetProduct(product)
                .SetInstructions(job.instructions),
            _ => null,
        };
        if (handler == null) Log.Error("Automation job type not defined properly. Unable to set handler.");
        else SetHandler(handler);
    }

    /// <summary>Sets the id of the job. The session gets the same one, if it can have it.</summary>
    public void SetJobId(string jobId)
    {
        JobId = jobId;
        _ = Guid.TryParse(jobId, out var session);
        SessionData.Instance.SessionId = session;
    }

    public void SetJobType(AutomationJobType jobType) => _jobType = jobType;
    public void SetProduct(Product product) => ProductSetting.Instance.Product = product;
    public void SetHandler(IAutomationJobHandler handler) => _handler = handler;

    /// <summary>Tells when a session ends in the middle, which is no success. If the job has more sessions, it goes on.</summary>
    public void TellOfLogout()
    {
        if (IsOver) return;
        var session = SessionData.Instance;
        GlobalEventManager.Instance!.InvokeAutomationStateChanged(
            Handler is AutomationJobHandler { HasMoreSessions: true } ? AutomationUpdateState.Error : AutomationUpdateState.Failed,
            $"Unexpected logout during {session.Activity}:{session.DataSetNum}");
    }

    // Without a job the sequencer decides, and there is nothing to repeat.
    public bool ShouldHandleSequence() => IsOn && Handler?.ShouldHandleSequence() == true;
    public void QueueNextActivity() => Handler?.QueueNextActivity();
    public bool IsNextAnswerCorrect() => Handler?.IsNextAnswerCorrect() ?? true;
    public bool ShouldRepeatSession() => Handler?.ShouldRepeat() == true;
    public void MarkSessionComplete() => Handler?.MarkSessionComplete();
    public double GetAutomationProgress() => Handler?.GetJobProgress() ?? 0;

    /// <summary>Whether the job decides which answers are right.</summary>
    public bool IsManagingAnswers() => _jobType == AutomationJobType.StudentSequenceAutomation;

    /// <summary>Begins an installed job, or its next session.</summary>
    public void BeginServerDrivenAutomation()
    {
        if (Handler is not { } handler || JobId == "") return;
        TokenData.Instance.access_token = Token;
        LogHandler.Instance.Live?.ProcessEarlyLogs();
        AutomationManager.Instance.Live?.IsOn = true;
        TimerManager.Instance.Live?.EnableTimeout(true);
        IsOn = true;
        AutomationNotificationListener.Instance.Live?.RememberJob();
        handler.BeginAutomation();
    }

    /// <summary>Leaves nothing of the last job behind.</summary>
    public void ResetStateForNewAutomationJob()
    {
        IsOn = true;
        ClearInternalData();
        Log.Info("Reset session for new automation");
        SessionManager.Instance.Live?.ForceTokenReset();
        SessionData.Instance.Reset();
        RecordingManager.Instance.Live?.StopRecording(null, save: false);
        AutomationManager.Instance.Live?.IsOn = false;
    }

    /// <summary>Ends a job that runs here, since somebody else wants the device.</summary>
    public void Disable()
    {
        if (HasJob)
            GlobalEventManager.Instance!.InvokeAutomationStateChanged(AutomationUpdateState.Failed, "Somebody else has taken the device.");
        IsOn = false;
    }

    public void ClearInternalData()
    {
        (_jobType, JobId) = (AutomationJobType.Unknown, "");
        DestroyHandler();
    }

    public void DestroyHandler()
    {
        foreach (var handler in Object.GetAll<AutomationJobHandler>()) handler.Destroy();
        _handler = null;
    }

    protected override void Created() => _instance.Claim(this);
    protected override void SwitchedOn() => Log.Info("AutomationServerManager Enabled");

    protected override void SwitchedOff()
    {
        Log.Info("AutomationServerManager Disabled");
        ClearInternalData();
    }
}
