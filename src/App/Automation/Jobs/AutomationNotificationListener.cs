using NV;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Cloud;
using NV.Network.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Network.Request;
using NV.Settings;

namespace NVEAutomation;

/// <summary>Tells the automation server how its job goes.</summary>
public class AutomationNotificationListener : Component
{
    static readonly ManagerInstance<AutomationNotificationListener> _instance = new();

    readonly SessionData _session = SessionData.Instance;

    /// <summary>The session's own record of it ends with the session.</summary>
    string _completed = "";

    public string _failureMessage => $"Job failed on {Place} at {Now}.";
    public string _errorMessage => $"Error encountered during {Place}.";
    public string _jobCompleteMessage => $"Final activity: {_completed} completed at {Now}.";
    public string _jobUpdateMessage => $"{Place} sent update at {Now}.";
    public string _sessionCompleteMessage => "Session completed";

    string Place => $"{_session.Activity}:{_session.DataSetNum}";
    static DateTime Now => Clock.Wall.GetLocalNow().DateTime;

    /// <summary>Nothing without a job. What it says is as of now, even if the job ends with it.</summary>
    public void SendStateUpdate(string message, string updateState)
    {
        if (AutomationServerManager.HasJob) Start(ProcessStateChangedAlert(message, updateState));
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

    /// <summary>The log lines of a post that failed go with the next one.</summary>
    IEnumerator<Wait> ProcessStateChangedAlert(string message, string updateState)
    {
        var update = new ClientAssignmentUpdateRequest
        {
            Product = _session.Product.ToString(), Platform = AutomationDevice.Platform, DeviceId = AutomationDevice.Id,
            Progress = AutomationServerManager.Instance!.GetAutomationProgress(), Message = message,
            UpdateType = updateState.ToLowerInvariant(),
        };
        var post = CloudCommunication.SendSessionUpdateToAutomationApi(update);
        yield return post;
        if (!post.Success && AutomationServerManager.HasJob) LogHandler.KeepAutomationLogs(update.data.logs);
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
        var previous = args.PreviousScene.ToLowerInvariant();
        if (previous == "automation" || previous.StartsWith("reward", StringComparison.Ordinal)
            || (previous.StartsWith("endofsession", StringComparison.Ordinal) && args.NextScene == OwnScenes.Automation)) return;
        _completed = _session.CompletedSequenceName;
        SendStateUpdate($"{args.PreviousScene} transitioning to {args.NextScene} at {Now}.",
            $"{args.PreviousScene}_{_session.PreviousDataSetNum}_complete");
    }

    /// <summary>An update that didn't arrive is no error of the job, and would only cause the next one.</summary>
    void OnRequestFailed(object? sender, NetworkEventArgs args)
    {
        if (!args.NetworkRequest.Url.StartsWith(CloudUrlProvider.Instance.AutomationApi, StringComparison.Ordinal)) ReportError();
    }

    void OnInternetFailed(object? sender, GenericEventArgs<string> args) => ReportError();

    /// <summary>The job learns of it, too.</summary>
    void OnHardFailed(object? sender, GenericEventArgs<string> args)
    {
        if (AutomationServerManager.HasJob)
            GlobalEventManager.Instance!.InvokeAutomationStateChanged(AutomationUpdateState.Failed, _failureMessage);
    }

    void ReportError() => SendStateUpdate(_errorMessage, nameof(AutomationUpdateState.Error));
}
