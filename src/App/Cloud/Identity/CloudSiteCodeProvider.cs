using NV.Settings;

namespace NV.Network.Cloud;

/// <summary>The stored site code, and the environment that it may name.</summary>
public class CloudSiteCodeProvider
{
    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;

    public CloudSiteCodeProvider()
    {
        var address = _preferences.GetString(PreferenceKeys.EngineAddress).ToLowerInvariant();
        if (!address.Contains("cloud")) return;
        var domain = _preferences.GetString(PreferenceKeys.DomainId);
        _preferences.SetString(PreferenceKeys.CloudSiteCode, address == "testcloud" ? domain + "@TEST" : domain);
        _preferences.DeleteKey(PreferenceKeys.DomainId);
        _preferences.DeleteKey(PreferenceKeys.EngineAddress);
    }

    public static CloudSiteCodeProvider Instance => Singleton<CloudSiteCodeProvider>.Instance;

    public bool HasValidSiteCode => Stored != "";
    public string SiteCode => Info.SiteCode;
    public string EnvironmentPrefix => Info.Environment;

    string Stored => _preferences.GetString(PreferenceKeys.CloudSiteCode);

    /// <summary>
    /// Reads a stored code. If it can't be read as a whole, its first part counts, without an environment, so that nobody is locked out.
    /// </summary>
    SiteCodeInfo Info => SiteCodeInfo.Parse(Stored.Count(character => character == '@') > 1 ? Stored[..Stored.IndexOf('@')] : Stored);
}
