using NV.Cloud;
using NV.Network.Cloud;
using NV.Network.Cloud.Session;

namespace NVEAutomation;

/// <summary>Tells the automation server how its job goes.</summary>
public class AutomationNotificationListener : Component
{
    const float RetryTime = 30;

    static readonly ManagerInstance<AutomationNotificationListener> _instance = new();

    readonly SessionData _session = SessionData.Instance;
    readonly JobNews _news = JobNews.Read();

    /// <summary>The activity that was completed last. The session's own record of it ends with the session.</summary>
    string _completed = "";
    int _lastError;
    bool _isSending;

    public static AutomationNotificationListener? Instance => _instance.Value;

    /// <summary>Whether there is news for the server: until that knows all about one job, it is not asked for the next.</summary>
    public bool HasNews => _news.Updates.Count > 0;

    public string _failureMessage => $"Job failed on {Place} at {Now}.";
    public string _errorMessage => $"Error encountered during {Place}.";
    public string _jobCompleteMessage => $"Final activity: {_completed} completed at {Now}.";
    public string _jobUpdateMessage => $"{Place} sent update at {Now}.";
    public string _sessionCompleteMessage => "Session completed";

    string Place => $"{_session.Activity}:{_session.DataSetNum}";
    static DateTime Now => Clock.Wall.GetLocalNow().DateTime;

    /// <summary>Tells the server how the job goes; nothing without one. It says what is so now, even if the job ends with it.</summary>
    public void SendStateUpdate(string message, string updateState)
    {
        if (!AutomationServerManager.HasJob) return;
        _news.Updates.Add(Update(message, updateState, LogHandler.GetAutomationLogs()));
        Send();
    }

    /// <summary>Sends all updates that wait, also those of an earlier run.</summary>
    public void Send()
    {
        if (!_isSending && HasNews) Start(ProcessStateChangedAlert());
    }

    /// <summary>Stores that the job has begun, so that it is reported even if this device is switched off in the middle of it.</summary>
    public void RememberJob()
    {
        _news.IfStopped = AutomationServerManager.HasJob
            ? Update("The device stopped before the job ended.", nameof(AutomationUpdateState.Failed), []) : new();
        _news.Keep();
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        GlobalEventManager.WhenPresent(hub =>
        {
            hub.OnAutomationStateChanged += OnStateChanged;
            hub.OnSceneChange += OnSceneChange;
        });
        NetworkHandler.Instance.RequestFailed += OnRequestFailed;
    }

    protected override void Started()
    {
        if (Diagnostics.Instance is not { } diagnostics) return;
        diagnostics.InternetFailed += OnInternetFailed;
        diagnostics.HardFailed += OnHardFailed;
    }

    protected override void Destroyed()
    {
        NetworkHandler.Instance.RequestFailed -= OnRequestFailed;
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.OnAutomationStateChanged -= OnStateChanged;
            hub.OnSceneChange -= OnSceneChange;
        }
        if (Diagnostics.Instance is not { } diagnostics) return;
        diagnostics.InternetFailed -= OnInternetFailed;
        diagnostics.HardFailed -= OnHardFailed;
    }

    static JobUpdate Update(string message, string updateState, List<LogEntry> logs)
    {
        var job = AutomationServerManager.Instance!;
        return new()
        {
            JobId = job.JobId, CallId = Guid.NewGuid().ToString(),
            Request = new()
            {
                Product = SessionData.Instance.Product.ToString(), Platform = AutomationDevice.Platform, DeviceId = AutomationDevice.Id,
                Progress = job.GetAutomationProgress(), Message = message, UpdateType = updateState.ToLowerInvariant(),
                data = new() { logs = logs },
            },
        };
    }

    /// <summary>
    /// Sends one update after another, and repeats each until the server answers, since nobody else can tell it how the job went. An update
    /// that the server refuses is dropped. Each is stored one frame after it was made, before it is sent: by then it is known whether the
    /// job ended with it.
    /// </summary>
    IEnumerator<Wait> ProcessStateChangedAlert()
    {
        _isSending = true;
        yield return Wait.Frame;
        for (RememberJob(); HasNews; RememberJob())
        {
            var next = _news.Updates[0];
            var post = CloudCommunication.SendSessionUpdateToAutomationApi(next.JobId, next.Request, next.CallId);
            yield return post;
            if (post.Success || post.Response is { ResponseCode: > 0 and not (502 or 503 or 504) }) _news.Updates.RemoveAt(0);
            else yield return Wait.RealSeconds(RetryTime);
        }
        _isSending = false;
    }

    void OnStateChanged(object? sender, AutomationStateArgs args) => SendStateUpdate(args.Message is { Length: > 0 } told ? told
        : args.State switch
        {
            AutomationUpdateState.Complete => _jobCompleteMessage,
            AutomationUpdateState.Update => _jobUpdateMessage,
            AutomationUpdateState.Failed => _failureMessage,
            AutomationUpdateState.Error => _errorMessage,
            _ => _sessionCompleteMessage,
        }, args.State.ToString());

    void OnSceneChange(object? sender, SceneArgs args)
    {
        if (args.PreviousScene == OwnScenes.Automation) _completed = "";
        // from there no activity comes, and back there leads only the farewell, or a logout that cuts one short
        if (OwnScenes.Automation == args.PreviousScene || OwnScenes.Automation == args.NextScene
            || args.PreviousScene.StartsWith("reward", StringComparison.OrdinalIgnoreCase)) return;
        _completed = ActivityPlay.Latest.SequenceName;
        SendStateUpdate($"{args.PreviousScene} transitioning to {args.NextScene} at {Now}.",
            $"{args.PreviousScene}_{ActivityPlay.Latest.DataSetNum}_complete");
    }

    /// <summary>
    /// Reports failed requests. A failed update isn't an error of the job, and would only cause another one; requests that nobody needs
    /// don't count, either.
    /// </summary>
    void OnRequestFailed(object? sender, NetworkEventArgs args)
    {
        if (!args.NetworkRequest.NonEssential
            && !args.NetworkRequest.Url.StartsWith(CloudUrlProvider.Instance.AutomationApi, StringComparison.Ordinal)) ReportError();
    }

    void OnInternetFailed(object? sender, GenericEventArgs<string> args) => ReportError();

    /// <summary>Tells the job of a failure, too.</summary>
    void OnHardFailed(object? sender, GenericEventArgs<string> args)
    {
        if (AutomationServerManager.HasJob)
            GlobalEventManager.Instance!.InvokeAutomationStateChanged(AutomationUpdateState.Failed, _failureMessage);
    }

    /// <summary>Reports an error once, though a request that fails is told of by two.</summary>
    void ReportError()
    {
        if (_lastError != Clock.Frame) SendStateUpdate(_errorMessage, nameof(AutomationUpdateState.Error));
        _lastError = Clock.Frame;
    }
}
