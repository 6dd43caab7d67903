using NV.Settings;

namespace NV.Managers;

/// <summary>The media servers in order of preference, and the current one. The preferences store this record.</summary>
public class MediaServers
{
    public List<string> Servers = [];
    public int _currentMediaServerIndex;

    /// <summary>Whether all servers have failed to give a branch's bundles: those of its version are asked for.</summary>
    [NonSerialized] public bool VersionFallbackEnabledAndActive;

    public string CurrentMediaServer => Servers.ElementAtOrDefault(_currentMediaServerIndex) ?? "";

    /// <summary>Whether the current server is the last one of the list.</summary>
    public bool IsAtLast => _currentMediaServerIndex >= Servers.Count - 1;

    /// <summary>Goes on to the next server; after the last one comes the first again.</summary>
    public void UseNextMediaServerIfAny()
    {
        if (++_currentMediaServerIndex < Servers.Count) return;
        LogHandler.ForceLog(new MeasurementDetails { AllMediaServersErroredOrTimedOut = true,
            Message = "All media servers errored or timed out, starting over in the list" });
        VersionFallbackEnabledAndActive = EnginePreferencesProvider.Instance.GetBoolean(PreferenceKeys.FallBackToMasterVersion);
        RevertToPrimaryMediaServer();
    }

    public void RevertToPrimaryMediaServer() => _currentMediaServerIndex = 0;

    /// <summary>The current server stays the current one if it is still among them.</summary>
    public void UpdateMediaServersList(List<string> urls)
    {
        if (Servers.Count > 0) _currentMediaServerIndex = Math.Max(0, urls.IndexOf(CurrentMediaServer));
        Servers = urls;
    }

    /// <summary>Goes to a server; false for one that is not in the list.</summary>
    public bool SetMediaServer(string url)
    {
        var index = Servers.IndexOf(url);
        if (index >= 0) _currentMediaServerIndex = index;
        return index >= 0;
    }
}
