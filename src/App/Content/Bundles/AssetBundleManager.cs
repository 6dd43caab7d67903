using NV.Common.Yieldables;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace AssetBundles;

/// <summary>
/// Finds, downloads and unloads the bundles of activities. What belongs to an activity stands in the manifest of its root bundle; one
/// manifest is held at a time. A bundle that several activities use goes with the last of them.
/// </summary>
public partial class AssetBundleManager : Component
{
    const string ListScene = "activitymeta", RootEnding = "_root";
    const int Retries = 3;

    static readonly ManagerInstance<AssetBundleManager> _instance = new();

    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    readonly OrderedDictionary<string, LoadedAssetBundle> _loadedAssetBundles = [];
    readonly Dictionary<string, NetworkRequestYieldable<Bundle>> _downloadingBundles = [];
    readonly Dictionary<string, HashSet<string>> _dependencies = []; // the bundles that each root has asked for
    BundleManifest? _assetBundleManifest;
    string _rootActivityManifest = "", _relativeUrl = "", _requestedDS = "", _fallbackVersion = "", _branch = "";

    public static AssetBundleManager? Instance => _instance.Value;

    public string[] LoadedAssetBundles => [.. _loadedAssetBundles.Keys];
    public bool ManifestAvailable => _assetBundleManifest != null;

    /// <summary>False once anything failed in a run that loads bundles.</summary>
    public bool BundlesLoadedCorrectly { get; set; } = true;

    /// <summary>Chooses the variant of a bundle by the dataset's number.</summary>
    public void SetVariants(string ds) => _requestedDS = ds;

    /// <summary>None while it is being downloaded.</summary>
    public LoadedAssetBundle? GetLoadedAssetBundle(string name) => _loadedAssetBundles.GetValueOrDefault(name);

    public bool IsAssetBundleDownloaded(string name) => _loadedAssetBundles.ContainsKey(name);

    /// <summary>Whether the selector may look for a version's bundles where those of the branch are missing.</summary>
    public bool IsVersionFallbackEnabledAndRunning() =>
        _fallbackVersion != "" && _branch != "" && _preferences.GetBoolean(PreferenceKeys.FallBackToMasterVersion);

    /// <summary>Loads the manifest of a scene in the place of the one that is held. A scene that the activity list doesn't know changes nothing.</summary>
    /// <param name="version">The version of its content; the one in the activity list if left out.</param>
    public IEnumerator<Wait> InitializeManifest(string scene, string version, bool ignoreBranch)
    {
        var isStreaming = _preferences.GetBoolean(PreferenceKeys.UseStreamingAssetsPath);
        if (!isStreaming && version == "" && scene != ListScene)
        {
            if (ActivityMetaManager.Instance.Live?.ActivityCollection.GetActivityInfo(scene) is not { } entry)
            {
                Log.Error($"The activity list has no '{scene}'.");
                yield break;
            }
            version = entry.Version;
        }
        var root = RootOf(scene);
        if (ManifestAvailable && root == _rootActivityManifest) yield break;
        if (GetLoadedAssetBundle(_rootActivityManifest) is { } old) UnloadAssetBundle(old);

        var branch = ignoreBranch || scene.Contains(ListScene) ? "" : Branch;
        (_fallbackVersion, _branch) = branch != "" ? (version, branch) : ("", "");
        _rootActivityManifest = root;
        _assetBundleManifest = null;
        _relativeUrl = string.Join('/', new[] { Utility.GetPlatformName(), root, branch != "" ? branch : isStreaming ? "" : version }.Where(part => part != ""));
        Own(root);
        var download = Fetch(root);
        while (!download.IsComplete()) yield return Wait.Frame;
        StopVersionFallback();
        _assetBundleManifest = (BundleManifest?)download.Result.Live?.Find("AssetBundleManifest", typeof(BundleManifest));
        if (!ManifestAvailable) Log.Error("Could not get manifest: " + root);
    }

    /// <summary>Loads bundles of the manifest, one after the other, each with what it needs.</summary>
    public IEnumerator<Wait> LoadAssetBundles(string[] names)
    {
        if (!ManifestAvailable)
        {
            Diagnostics.Instance.Live?.HardFail("No Manifest Found.", true);
            yield break;
        }
        BundlesLoadedCorrectly = true;
        foreach (var name in names)
        {
            if (_assetBundleManifest.Live?.Names.Contains(name) == true)
                for (var steps = LoadAssetBundle(name); steps.MoveNext();) yield return steps.Current;
            else
            {
                Log.Warning("Bundle not found in Manifest: " + name);
                BundlesLoadedCorrectly = false;
            }
        }
    }

    /// <summary>Loads a bundle and, at the same time, all that it needs.</summary>
    public IEnumerator<Wait> LoadAssetBundle(string name)
    {
        Log.Info("Loading Asset Bundle " + name);
        if (_assetBundleManifest is not { IsDestroyed: false } manifest)
        {
            Log.Error("Please initialize AssetBundleManifest by calling AssetBundleManager.Initialize()");
            yield return Wait.Frame;
            yield break;
        }
        var downloads = LoadAssetBundleInternal(manifest, name);
        while (!downloads.TrueForAll(download => download.IsComplete())) yield return Wait.Frame;
        StopVersionFallback();
        if (downloads.Exists(download => !download.Success)) BundlesLoadedCorrectly = false;
    }

    public void UnloadBundlesForScene(string scene)
    {
        if (!_dependencies.Remove(RootOf(scene), out var names)) return;
        foreach (var name in names)
        {
            if (IsOwned(name) || GetLoadedAssetBundle(name) is not { } bundle) continue;
            Log.Info($"Unloading bundle: {name} associated with scene: {scene}");
            UnloadAssetBundle(bundle);
        }
    }

    public void UnloadAllBundles()
    {
        _dependencies.Clear();
        foreach (var (name, bundle) in _loadedAssetBundles.ToArray())
        {
            Log.Info("Unloading bundle: " + name);
            UnloadAssetBundle(bundle);
        }
        _rootActivityManifest = "";
    }

    public void UnloadAssetBundle(LoadedAssetBundle bundle)
    {
        var name = _loadedAssetBundles.FirstOrDefault(entry => entry.Value == bundle).Key;
        bundle.Dispose();
        if (name != null) _loadedAssetBundles.Remove(name);
        Log.Info(name + " has been unloaded successfully");
    }

    protected override void Created() => _instance.Claim(this);
    protected override void Started() => BundleCache.OfThisRun.Trim();

    static string RootOf(string scene) => scene.ToLowerInvariant() + RootEnding;

    /// <summary>A branch is the name of one folder; anything else is none.</summary>
    string Branch
    {
        get
        {
            var branch = _preferences.GetString(PreferenceKeys.BranchNameForBundles);
            if (branch == "" || FolderName().IsMatch(branch)) return branch;
            Log.Warning($"'{branch}' is no name of a branch; bundles come from their version.");
            return "";
        }
    }

    bool IsOwned(string bundle) => _dependencies.Values.Any(names => names.Contains(bundle));

    /// <summary>Notes that the current root needs the bundle; true when it is loaded already.</summary>
    bool Own(string bundle)
    {
        if (!_dependencies.TryGetValue(_rootActivityManifest, out var names)) _dependencies[_rootActivityManifest] = names = [];
        names.Add(bundle);
        return IsAssetBundleDownloaded(bundle);
    }

    /// <summary>The downloads to wait for, all under way: of the bundle and what it needs, but for what is loaded.</summary>
    List<NetworkRequestYieldable<Bundle>> LoadAssetBundleInternal(BundleManifest manifest, string name)
    {
        var needed = new List<string>();
        LoadDependencies(manifest, name, needed);
        return [.. needed.Where(bundle => !Own(bundle)).Select(Fetch)];
    }

    /// <summary>The download that runs already, or a new one.</summary>
    NetworkRequestYieldable<Bundle> Fetch(string name) => _downloadingBundles.GetValueOrDefault(name) ?? DownloadBundle(name);

    NetworkRequestYieldable<Bundle> DownloadBundle(string name)
    {
        var url = $"{_relativeUrl}/{name}";
        Log.Info("Download URL: " + url);
        var retries = Retries;
        if (IsVersionFallbackEnabledAndRunning() && MediaServerSelector.Instance is { } selector)
        {
            (selector.Branch, selector.FallbackVersion) = (_branch, _fallbackVersion);
            retries = 2 * selector.MediaServers.Servers.Count;
        }
        var download = YieldableHelpers.AssetBundleYieldable(url, _assetBundleManifest.Live?.HashOf(name) ?? "", response => OnDownloadComplete(name, response), retries);
        if (!download.IsComplete()) _downloadingBundles.Add(name, download);
        return download;
    }

    void OnDownloadComplete(string name, NV.Network.Response.NetworkResponse<Bundle> response)
    {
        _downloadingBundles.Remove(name);
        if (response.Data.Live is not { } bundle)
        {
            Log.Error($"Failed to download bundle: {name} Response: {response.ResponseCode} Message: {response.Error}");
            return;
        }
        Log.Info("Loaded bundle successfully: " + name);
        _loadedAssetBundles[name] = new(bundle);
        if (!IsOwned(name)) UnloadAssetBundle(_loadedAssetBundles[name]); // its scene has gone meanwhile
    }

    void StopVersionFallback()
    {
        if (IsVersionFallbackEnabledAndRunning()) MediaServerSelector.Instance.Live?.ResetMediaServerVersionFallback();
    }
}
