using System.Globalization;
using System.Net.NetworkInformation;
using System.Text;
using AssetBundles;
using NV.Network.Cloud.Session;
using NV.Recording;
using NV.Settings;

namespace NV.Managers;

/// <summary>What support asks for, in groups: the session, the program, the device, and what last went wrong. No secret is in it.</summary>
public class TechDetails
{
    const int MostStates = 5;

    readonly List<TechDetail> _techDetailsList = [];
    readonly SessionData _session = SessionData.Instance;
    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;

    public TechDetails()
    {
        AddSession();
        AddProduct();
        AddDevice();
        AddRunning();
        if (NetworkHandler.LastFailedWebRequest is { } failed) AddFailure(failed);
    }

    public IReadOnlyList<TechDetail> All => _techDetailsList;

    /// <summary>All details but the microphone's level, as support gets them.</summary>
    public string GetTroubleshootingLogString()
    {
        var report = new StringBuilder("Troubleshooting Details\n");
        foreach (var detail in _techDetailsList.Where(detail => !detail.HasVolumeVisualizer))
        {
            if (detail.Section != "") report.Append(detail.Section).Append('\n');
            report.Append(detail.DetailKey).Append('\t').Append(detail.DetailValue).Append('\n');
        }
        return report.ToString();
    }

    void AddSession()
    {
        AddDetail("Activity", "Activity: Dataset", $"{_session.Activity}: {_session.DataSetNum}");
        AddDetail("", "Times Through", _session.TimesThrough);
        foreach (var (title, value) in Singleton<ActivityTroubleshootingData>.Instance.Data) AddDetail("", title, value);
        AddDetailBreak();
        var isSignedIn = _session.SessionId != Guid.Empty;
        if (isSignedIn) AddDetail("User", "Username", _session.UserName);
        else AddDetail("User", "Login Status", "Not Logged In");
        AddDetail("", "SiteCode", _session.SiteCode);
        AddDetail("", "Primary Language", _session.SupportLanguage is Language.None ? Language.English : _session.SupportLanguage);
        if (isSignedIn)
        {
            AddDetail("", "Grade Level", _session.GradeLevel);
            if (SessionTimes.Instance is { InSession: true } times)
                AddDetail("", "Elapsed/Prescribed Time",
                    $"{(int)times.SessionElapsedTime.TotalMinutes}/{(int)times.SessionPrescribedTime.TotalMinutes} minutes");
        }
        AddDetailBreak();
    }

    void AddProduct()
    {
        AddDetail("Product", "Platform", LogHandler.Instance.Live?.GetPlatForm());
        AddDetail("", "Application Version", _preferences.GetString(PreferenceKeys.AppVersion));
        AddDetail("", "Product", ProductSetting.FriendlyProductName(ProductSetting.Instance.Product));
        AddDetail("", "Media Version", _preferences.GetString(PreferenceKeys.MediaVersion));
        AddDetail("", "Current Media Server", MediaServerSelector.CurrentServer);
        foreach (var server in MediaServerSelector.Instance.Live?.MediaServers.Servers ?? []) AddDetail("", "Saved Media Server", server);
        AddDetailBreak();
    }

    void AddDevice()
    {
        AddDetail("Device", "Device Name", Device.Name);
        AddDetail("", "Operating System", Device.OperatingSystem);
        AddDetail("", "Device Model", Device.Model);
        AddDetail("", "Touch Screen", YesOrNo(Device.HasTouchScreen));
        AddDetail("", "Accelerometer", YesOrNo(false));
        var microphone = RecordingManager.Instance!.MicrophonePlugin;
        AddDetail("", "Mic Present", microphone.MicrophoneStatus);
        if (microphone.MicrophoneStatus == MicrophoneStatus.Ready)
        {
            AddDetail("", "Mic Has Permission", YesOrNo(microphone.IsAuthorized));
            if (microphone.IsAuthorized) _techDetailsList.Add(new() { DetailKey = "Mic Volume", HasVolumeVisualizer = true });
        }
        AddDetail("", "Screen Resolution", $"{Screen.Width} x {Screen.Height}");
        AddDetail("", "Connection Type", NetworkInterface.GetIsNetworkAvailable() ? "Local Network" : "Not Connected");
        AddDetailBreak();
        int total = Device.TotalMemory, used = Device.UsedMemory;
        AddDetail("", "Memory", $"{total} MB");
        AddDetail("", "Memory Availability", $"{total - used} MB");
        AddDetail("", "Memory Used", $"{used} MB");
        AddDetail("", "Processor Type", Device.Processor);
        AddDetail("", "Processor Count", Device.ProcessorCount);
        AddDetail("", "Processor Speed", Device.ProcessorSpeed is > 0 and var speed ? $"{speed} MHz" : "");
        var card = Device.Graphics;
        AddDetail("", "Graphics Name", card.Name);
        AddDetail("", "Graphics Memory Size", card.Memory > 0 ? $"{card.Memory} MB" : "");
        AddDetail("", "Graphics Platform", Device.GraphicsPlatform);
        AddDetail("", "Graphics Version", card.DriverVersion);
        AddDetailBreak();

        static string YesOrNo(bool value) => value ? "Yes" : "No";
    }

    void AddRunning()
    {
        AddGroup("States", "Active State", MachineTrace.Instance.Live?.CurrentActiveStates.Take(MostStates)
            .Select(state => $"{state.Key} {state.Value}"));
        AddGroup("Bundles", "Loaded Asset Bundle", AssetBundleManager.Instance.Live?.LoadedAssetBundles);
    }

    void AddFailure(FailedWebRequestInfo failed)
    {
        AddDetail("Bad Response", "Response Http Error Code", failed.ResponseErrorCode);
        AddDetail("", "Did we timeout?", failed.DidTimeout);
        foreach (var (name, value) in failed.ResponseHeader) AddDetail("", name, value);
        AddDetail("", "Response Data", failed.ResponseBody);
        AddDetail("", "Response Error", failed.ResponseError);
        AddDetailBreak();
    }

    void AddGroup(string section, string key, IEnumerable<string>? values)
    {
        var before = _techDetailsList.Count;
        foreach (var value in values ?? []) AddDetail(_techDetailsList.Count == before ? section : "", key, value);
        if (_techDetailsList.Count > before) AddDetailBreak();
    }

    /// <summary>What has no value gets no line.</summary>
    void AddDetail(string section, string key, object? value)
    {
        var text = Secrets.Mask(Convert.ToString(value, CultureInfo.InvariantCulture)!.Trim());
        if (text != "") _techDetailsList.Add(new() { Section = section, DetailKey = key, DetailValue = text });
    }

    void AddDetailBreak() => _techDetailsList[^1].SpaceBeneath = true;
}
