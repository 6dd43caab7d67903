using NV.Settings;

namespace NVEAutomation;

/// <summary>What an automation server knows this device by: what somebody has entered, or else the system's own.</summary>
static class AutomationDevice
{
    public static string Name => Entered(PreferenceKeys.WebGlAutomationDeviceName) ?? Device.Name;
    public static string Id => Entered(PreferenceKeys.WebGlAutomationDeviceId) ?? EnginePreferencesProvider.Instance.DeviceId;
    public static string Platform => (LogHandler.Instance.Live?.GetPlatForm() ?? NV.Logging.Platform.Unknown).ToString();

    static string? Entered(string key) => EnginePreferencesProvider.Instance.GetString(key) is { Length: > 0 } text ? text : null;
}
