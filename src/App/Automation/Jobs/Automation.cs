using NV.Cloud;
using NV.Settings;
using NVEAutomation;

namespace NV.Activities.Automation;

/// <summary>
/// The home of a device that works for an automation server: it asks for a job every half a minute, and comes back here after each session.
/// </summary>
public class Automation : Component
{
    const float FirstCheck = 5, NextChecks = 30;
    const string When = "yyyy/MM/dd hh:mm:ss";

    internal PressButton StartAutomationButton = null!, LookNowButton = null!;
    internal Label StartAutomationButtonText = null!, TillNextJobCheck = null!, LastJobCheck = null!, LastJobId = null!,
        LastJobFinished = null!, IsScanningText = null!;
    internal Toggle NtToggle = null!, NvwToggle = null!, BothToggle = null!;
    internal TextField DeviceNameInput = null!, DeviceIdInput = null!;
    internal SceneObject IsScanningImage = null!, IsNotScanningImage = null!;

    Timer _jobScan = new(FirstCheck);
    bool _isScanning = true, _canScan = true, _isAsking;

    static AutomationServerManager Jobs => AutomationServerManager.Instance!;
    static string Now => Clock.Wall.GetLocalNow().ToString(When, System.Globalization.CultureInfo.InvariantCulture);

    public void SetAllowAutomationScanning()
    {
        _isScanning = !_isScanning && _canScan;
        ResetWebGlScreenText();
    }

    /// <summary>Asks for a job at once.</summary>
    public void QueueAutomation() => Start(RetrieveJob());

    public void SetProduct(List<Product> products) => Jobs.ProductsToRun = products;

    public void SetDeviceName(string name) => Enter(PreferenceKeys.WebGlAutomationDeviceName, name);
    public void SetDeviceId(string id) => Enter(PreferenceKeys.WebGlAutomationDeviceId, id);

    public void ResetWebGlScreenText()
    {
        IsScanningText.Text = $"Scanner {(_isScanning ? "Online" : "Offline")}...";
        StartAutomationButtonText.Text = (_isScanning ? "Stop" : "Start") + " Automation";
        IsScanningImage.LocalScale = _isScanning ? Vector3.One : default;
        IsNotScanningImage.LocalScale = _isScanning ? default : Vector3.One;
    }

    protected override void Started()
    {
        var offered = Jobs.ProductsToRun is not [var only] ? BothToggle : only == Product.NT ? NtToggle : NvwToggle;
        offered.IsChecked = true; // as it was before the last job
        Offer(NtToggle, Product.NT);
        Offer(NvwToggle, Product.NVW);
        Offer(BothToggle, Product.NVW, Product.NT);
        StartAutomationButton.Clicked += (_, _) => SetAllowAutomationScanning();
        LookNowButton.Clicked += (_, _) => QueueAutomation();
        DeviceNameInput.Text = EnginePreferencesProvider.Instance.GetString(PreferenceKeys.WebGlAutomationDeviceName);
        DeviceIdInput.Text = EnginePreferencesProvider.Instance.GetString(PreferenceKeys.WebGlAutomationDeviceId);
        DeviceNameInput.Changed += (_, name) => SetDeviceName(name);
        DeviceIdInput.Changed += (_, id) => SetDeviceId(id);
        ResetWebGlScreenText();
        AutomationNotificationListener.Instance.Live?.Send();
        if (AutomationServerManager.HasJob)
        {
            LastJobId.Text = Jobs.JobId;
            LastJobFinished.Text = Now;
            Jobs.MarkSessionComplete();
            if (Jobs.ShouldRepeatSession())
            {
                Jobs.BeginServerDrivenAutomation();
                return;
            }
        }
        TimerManager.Instance.Live?.EnableTimeout(false);
        Jobs.ResetStateForNewAutomationJob();
        _jobScan.ResetInterval(FirstCheck);
    }

    protected override void Update()
    {
        TillNextJobCheck.Text = $"{_jobScan.TimeRemaining:n2} seconds...";
        if (!_isScanning || !_jobScan.Tick(Clock.Delta)) return;
        _jobScan.ResetInterval(NextChecks);
        Start(RetrieveJob());
    }

    protected override void Destroyed() => _jobScan.Dispose();

    /// <summary>Asks for a job: one question at a time, and an answer counts only while nothing else has begun.</summary>
    IEnumerator<Wait> RetrieveJob()
    {
        if (AutomationServerManager.HasJob || _isAsking || AutomationNotificationListener.Instance is { HasNews: true }) yield break;
        _isAsking = true;
        var request = CloudCommunication.GetClientAutomationAssignment();
        yield return request;
        _isAsking = false;
        LastJobCheck.Text = Now;
        if (request is not { Response.ResponseCode: 200, Result: { } job } || AutomationServerManager.HasJob) yield break;
        Jobs.Install(job);
        if (Jobs.Handler != null)
        {
            Jobs.BeginServerDrivenAutomation();
            yield break;
        }
        GlobalEventManager.Instance!.InvokeAutomationStateChanged(AutomationUpdateState.Error,
            "The job can't be done: its type, id or instructions are wrong.");
        Jobs.ResetStateForNewAutomationJob();
    }

    void Offer(Toggle toggle, params List<Product> products) => toggle.Changed += (_, isOn) =>
    {
        if (isOn) SetProduct(products);
    };

    /// <summary>Keeps the device's name or id. Without both, the server wouldn't know whom it gives a job to.</summary>
    void Enter(string key, string text)
    {
        var preferences = EnginePreferencesProvider.Instance;
        preferences.SetString(key, text);
        _canScan = preferences.GetString(PreferenceKeys.WebGlAutomationDeviceName) != ""
            && preferences.GetString(PreferenceKeys.WebGlAutomationDeviceId) != "";
        _isScanning = false;
        StartAutomationButton.IsInteractable = _canScan;
        ResetWebGlScreenText();
    }
}
