using NV.Common.Yieldables;
using NV.Settings;

namespace AssetBundles;

/// <summary>
/// All bundles that are loaded or on their way, each once, however many <see cref="BundleSet"/>s use it. Scripts that load content by
/// steps of their own have one set at hand: the one that <see cref="InitializeManifest"/> opened last.
/// </summary>
public partial class AssetBundleManager : Component
{
    const int Retries = 3;

    static readonly ManagerInstance<AssetBundleManager> _instance = new();

    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    readonly OrderedDictionary<string, LoadedAssetBundle> _loadedAssetBundles = [];
    readonly Dictionary<string, NetworkRequestYieldable<Bundle>> _downloadingBundles = [];
    readonly List<BundleSet> _sets = [];
    BundleSet? _current;

    public static AssetBundleManager? Instance => _instance.Value;

    public string[] LoadedAssetBundles => [.. _loadedAssetBundles.Keys];
    public bool ManifestAvailable => _current is { HasManifest: true };

    /// <summary>Whether all bundles were loaded: false once anything failed in a run that loads bundles.</summary>
    public bool BundlesLoadedCorrectly { get; set; } = true;

    /// <summary>Opens content for a caller, who has to close it.</summary>
    /// <param name="dataset">Chooses the variants of bundles.</param>
    /// <param name="isOptional">Whoever asks gets on without it.</param>
    public BundleSet Use(string scene, string dataset, bool isOptional = false)
    {
        var set = new BundleSet(this, scene, dataset) { IsOptional = isOptional };
        _sets.Add(set);
        return set;
    }

    /// <summary>Chooses the variant of a bundle by the dataset's number.</summary>
    public void SetVariants(string ds) => _current?.Dataset = ds;

    /// <summary>The bundle, or null while it is being downloaded.</summary>
    public LoadedAssetBundle? GetLoadedAssetBundle(string name) => _loadedAssetBundles.GetValueOrDefault(name);

    public bool IsAssetBundleDownloaded(string name) => _loadedAssetBundles.ContainsKey(name);

    /// <summary>Whether the selector may look for a version's bundles where those of the branch are missing.</summary>
    public bool IsVersionFallbackEnabledAndRunning() => _sets.Exists(IsFallingBack);

    /// <summary>
    /// Loads the manifest of a scene in the place of the one that is at hand. A scene that the activity list doesn't know changes nothing.
    /// </summary>
    public IEnumerator<Wait> InitializeManifest(string scene, string version, bool ignoreBranch)
    {
        if (ManifestAvailable && _current!.Root == BundleSet.RootOf(scene)) yield break;
        var set = Use(scene, _current?.Dataset ?? "");
        foreach (var wait in set.Open(version, ignoreBranch)) yield return wait;
        if (set.Folder != "") _current = set;
        else set.Close();
    }

    public IEnumerator<Wait> LoadAssetBundles(string[] names)
    {
        if (!ManifestAvailable)
        {
            Diagnostics.Instance.Live?.HardFail("No Manifest Found.", true);
            yield break;
        }
        var set = _current!;
        foreach (var wait in set.Load(names)) yield return wait;
        BundlesLoadedCorrectly = set.IsWhole;
    }

    /// <summary>Loads a bundle and, at the same time, all that it needs.</summary>
    public IEnumerator<Wait> LoadAssetBundle(string name) => (_current ??= Use("", "")).LoadOne(name);

    public void UnloadBundlesForScene(string scene)
    {
        foreach (var set in _sets.FindAll(set => set.Root == BundleSet.RootOf(scene))) set.Close();
    }

    public void UnloadAllBundles()
    {
        foreach (var set in _sets.ToArray()) set.Close();
    }

    public void UnloadAssetBundle(LoadedAssetBundle bundle)
    {
        var name = _loadedAssetBundles.FirstOrDefault(entry => entry.Value == bundle).Key;
        bundle.Dispose();
        if (name != null) _loadedAssetBundles.Remove(name);
        Log.Info(name + " has been unloaded successfully");
    }

    /// <summary>The download that runs already, or a new one.</summary>
    internal NetworkRequestYieldable<Bundle> Fetch(string name, BundleSet set) => _downloadingBundles.GetValueOrDefault(name)
        ?? DownloadBundle(name, set);

    internal void Release(BundleSet set, string scene)
    {
        _sets.Remove(set);
        if (ReferenceEquals(_current, set)) _current = null;
        foreach (var name in set.Names)
        {
            if (IsUsed(name) || GetLoadedAssetBundle(name) is not { } bundle) continue;
            Log.Info($"Unloading bundle: {name} associated with scene: {scene}");
            UnloadAssetBundle(bundle);
        }
    }

    internal void StopVersionFallback(BundleSet set)
    {
        if (IsFallingBack(set)) MediaServerSelector.Instance.Live?.ResetMediaServerVersionFallback();
    }

    protected override void Created() => _instance.Claim(this);
    protected override void Started() => BundleCache.OfThisRun.Trim();

    bool IsFallingBack(BundleSet set) => set is { FallbackVersion: not "", Branch: not "" }
        && _preferences.GetBoolean(PreferenceKeys.FallBackToMasterVersion);

    bool IsUsed(string bundle) => _sets.Exists(set => set.Names.Contains(bundle));

    NetworkRequestYieldable<Bundle> DownloadBundle(string name, BundleSet set)
    {
        var url = $"{set.Folder}/{name}";
        Log.Info("Download URL: " + url);
        var retries = Retries;
        if (IsFallingBack(set) && MediaServerSelector.Instance is { } selector)
        {
            (selector.Branch, selector.FallbackVersion) = (set.Branch, set.FallbackVersion);
            retries = 2 * selector.MediaServers.Servers.Count;
        }
        var hash = set.Manifest?.HashOf(name) ?? "";
        var download = YieldableHelpers.AssetBundleYieldable(url, hash, response => OnDownloadComplete(name, response), retries,
            isWanted: () => IsUsed(name), set.IsOptional);
        if (!download.IsComplete()) _downloadingBundles.Add(name, download);
        return download;
    }

    void OnDownloadComplete(string name, NV.Network.Response.NetworkResponse<Bundle> response)
    {
        _downloadingBundles.Remove(name);
        if (response.Data.Live is not { } bundle)
        {
            if (IsUsed(name)) Log.Error($"Failed to download bundle: {name} Response: {response.ResponseCode} Message: {response.Error}");
            return;
        }
        Log.Info("Loaded bundle successfully: " + name);
        _loadedAssetBundles[name] = new(bundle);
        if (!IsUsed(name)) UnloadAssetBundle(_loadedAssetBundles[name]); // its scene has gone meanwhile
    }
}
