using System.Text.Json;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Response;
using NV.Settings;
using Nuvela.Activities.Media;

namespace NV.Managers;

/// <summary>
/// Knows from which server the content comes: first the school's own servers, as its settings name them, then the content network. If a
/// server fails, the next one is used. Of the school's own servers, the one that answers first is taken.
/// </summary>
public class MediaServerSelector : Component
{
    const int MediaServerCheckInterval = 60; // seconds
    const string ValidationFile = "validation.txt";

    static readonly ManagerInstance<MediaServerSelector> _instance = new();

    MediaServers? _mediaServers;
    bool _serversManuallySet, _mediaServerResponded;

    public static MediaServerSelector? Instance => _instance.Value;

    /// <summary>The current server, or empty.</summary>
    public static string CurrentServer => Instance.Live?.MediaServers.CurrentMediaServer ?? "";

    /// <summary>The branch in the addresses of bundles. While all servers fail, the version takes its place.</summary>
    public string Branch { get; set; } = "";
    public string FallbackVersion { get; set; } = "";

    public IPreferencesProvider Preferences { get; set; } = EnginePreferencesProvider.Instance;
    public ILocalPathHelper LocalPathHelper { get; set; } = new LocalPathHelper();

    /// <summary>Whether bundles are read from this machine.</summary>
    public bool IsUsingStreamingAssets => Preferences.GetBoolean(PreferenceKeys.UseStreamingAssetsPath);

    /// <summary>Whether content can be requested yet; requests wait until it can.</summary>
    public bool IsReady => IsUsingStreamingAssets || CloudDeployment.Current.IsReady;

    /// <summary>The servers to choose from; empty until the selector is ready.</summary>
    public MediaServers MediaServers
    {
        get
        {
            if (_mediaServers != null || !IsReady) return _mediaServers ?? new();
            SetServersFromPreferences();
            if (_mediaServers!.Servers.Count == 0 || IsUsingStreamingAssets)
                SetPossibleMediaServers([], false, MediaServerUrlConverter.DefaultDomain);
            return _mediaServers;
        }
    }

    /// <summary>Makes the list anew: these servers, then the content network.</summary>
    /// <param name="manualSet">They hold until the program ends, whatever the settings name later.</param>
    public void SetPossibleMediaServers(List<string> potentials, bool manualSet, string mediaServerDomainName)
    {
        if (_serversManuallySet) return;
        SetServersFromPreferences();
        var own = MediaServerUrlConverter.GetValidServers(potentials, mediaServerDomainName);
        _serversManuallySet = manualSet && own.Count > 0;
        var local = new List<string>();
        if (IsUsingStreamingAssets)
        {
            Log.Info("Adding streaming assets path");
            local.Add(LocalPathHelper.GetStreamingAssetsPath());
        }
        _mediaServers!.UpdateMediaServersList([.. local.Concat(own)
            .Concat(MediaServerUrlConverter.GetValidServers([MediaServerUrlConverter.ContentNetwork], mediaServerDomainName)).Distinct()]);
        if (IsUsingStreamingAssets) _mediaServers.RevertToPrimaryMediaServer();
        SetMediaServerPreferences();
    }

    public void ResetMediaServerVersionFallback() => MediaServers.VersionFallbackEnabledAndActive = false;

    /// <param name="relativePath">Platform, root and version or branch, then the bundle.</param>
    public string GetUrlForAssetBundle(string relativePath)
    {
        var server = MediaServers.CurrentMediaServer;
        var parts = relativePath.Split('/');
        if (MediaServers.VersionFallbackEnabledAndActive && Branch != "" && parts.Length > 3 && parts[2] == Branch)
            parts[2] = FallbackVersion;
        return server + (IsLocal(server) ? "" : "assetbundles/") + string.Join('/', parts);
    }

    /// <summary>The server for videos, which are never read from this machine.</summary>
    public string GetVideoMediaServer() => MediaServers.CurrentMediaServer is var server && IsLocal(server)
        ? MediaServerUrlConverter.ContentNetwork : server;

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        var requests = NetworkHandler.Instance;
        requests.RequestFailed += FailMediaServer;
        requests.RequestRetrying += FailMediaServer;
        requests.RequestSucceeded += OnSucceeded;
        GlobalEventManager.WhenPresent(hub => hub.OnSettingsChanged += HandleSettingsChanged);
    }

    protected override void Started() => Start(ValidateMediaServer());

    static bool IsLocal(string server) => server.StartsWith("file:", StringComparison.Ordinal);

    /// <summary>Reads the stored list. It may be old, so only servers that are approved now are used.</summary>
    void SetServersFromPreferences()
    {
        _mediaServers = new();
        var stored = Preferences.GetString(PreferenceKeys.MediaServerString);
        if (stored == "") return;
        try
        {
            var servers = JsonRecord.Read<MediaServers>(stored);
            var current = servers.CurrentMediaServer;
            _mediaServers.Servers = servers.Servers.FindAll(server => MediaServerUrlConverter.IsApproved(server)
                && (IsUsingStreamingAssets || !IsLocal(server)));
            _mediaServers.SetMediaServer(current);
        }
        catch (JsonException) { Log.Warning("Could not deserialize old media servers: " + stored); }
    }

    void SetMediaServerPreferences()
    {
        var json = JsonRecord.Write(_mediaServers);
        Preferences.SetString(PreferenceKeys.MediaServerString, json);
        Log.Info("Media Servers set: " + json);
    }

    void HandleSettingsChanged(object? sender, SettingsResponse settings)
    {
        if (settings.mediaservers.Length == 0) return;
        var domain = settings.MediaServerDomainNameOverride;
        SetPossibleMediaServers([.. settings.mediaservers.SelectMany(entry => entry.urls)], false, domain != "" ? domain
            : MediaServerUrlConverter.DefaultDomain);
    }

    void FailMediaServer(object? sender, NetworkEventArgs args)
    {
        var server = MediaServers.CurrentMediaServer;
        if (!args.NetworkRequest.RequiresMediaServer || server == ""
            || !args.NetworkRequest.Url.StartsWith(server, StringComparison.Ordinal)) return;
        Log.Warning("Media server has failed: " + server);
        MediaServers.UseNextMediaServerIfAny();
        Log.Warning("New media server selected: " + MediaServers.CurrentMediaServer);
    }

    /// <summary>Lets what is on this machine come first again.</summary>
    void OnSucceeded(object? sender, NetworkEventArgs args)
    {
        if (!args.NetworkRequest.RequiresMediaServer || !IsUsingStreamingAssets || MediaServers._currentMediaServerIndex == 0) return;
        MediaServers.RevertToPrimaryMediaServer();
        SetMediaServerPreferences();
    }

    IEnumerator<Wait> ValidateMediaServer()
    {
        while (true)
        {
            yield return Wait.Seconds(MediaServerCheckInterval);
            var candidates = GetNonActualMediaBoosters();
            var current = MediaServers.CurrentMediaServer;
            if (candidates.Count > 1
                || (candidates.Count == 1 && candidates[0] != current
                && current == MediaServerUrlConverter.ContentNetwork)) CheckMediaServers(candidates);
        }
    }

    /// <summary>The school's own servers; those of a developer may be on this machine.</summary>
    List<string> GetNonActualMediaBoosters() =>
        MediaServers.Servers.FindAll(server => server != MediaServerUrlConverter.ContentNetwork && !IsLocal(server)
            && !IsThisMachine(server));

    static bool IsThisMachine(string server) => new Uri(server).IsLoopback && !CloudDeployment.Current.AllowsDeveloperHosts;

    void CheckMediaServers(List<string> candidates)
    {
        Log.Info("Checking media sever availability for: " + string.Join(", ", candidates));
        _mediaServerResponded = false;
        foreach (var server in candidates)
            _ = new Common.Yieldables.NetworkRequestYieldable<string>(new Network.Request.GetRequest<string>(server + ValidationFile,
                MediaServerValidated) { RetryLimit = 1 });
    }

    /// <summary>The first answer of a round decides.</summary>
    void MediaServerValidated(NetworkResponse<string> response)
    {
        var end = response.Url.IndexOf(ValidationFile, StringComparison.OrdinalIgnoreCase);
        if (!response.Success || _mediaServerResponded || end < 0 || !MediaServers.SetMediaServer(response.Url[..end])) return;
        _mediaServerResponded = true;
        SetMediaServerPreferences();
        Log.Info("Media server responded first and will be used for subsequent requests: " + MediaServers.CurrentMediaServer);
    }
}
