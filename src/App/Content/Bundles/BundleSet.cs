using System.Diagnostics.CodeAnalysis;
using NV.Common.Yieldables;
using NV.Network.MediaSet;
using NV.Settings;

namespace AssetBundles;

/// <summary>
/// The content that one scene, book or list uses: the manifest of an activity, and the bundles that were loaded from it. Whoever opens a
/// set has to close it. Sets don't affect each other.
/// </summary>
/// <param name="dataset">Chooses the variants of bundles.</param>
public sealed partial class BundleSet(AssetBundleManager bundles, string scene, string dataset)
{
    internal const string ListScene = "activitymeta";

    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    BundleManifest? _manifest;

    /// <summary>The bundle with the manifest.</summary>
    public string Root { get; } = RootOf(scene);

    /// <summary>The names of all that was asked for, whether it is there yet or not.</summary>
    internal HashSet<string> Names { get; } = [];

    internal string Dataset { get; set; } = dataset;

    /// <summary>Whether the student isn't told if it can't be loaded.</summary>
    public bool IsOptional { get; init; }

    /// <summary>Where it lies on any media server.</summary>
    internal string Folder { get; private set; } = "";

    /// <summary>Where a bundle that the branch lacks may be looked for.</summary>
    internal string Branch { get; private set; } = "";
    internal string FallbackVersion { get; private set; } = "";

    [MemberNotNullWhen(true, nameof(Manifest))]
    public bool HasManifest => _manifest is { IsDestroyed: false };

    internal BundleManifest? Manifest => _manifest.Live;

    /// <summary>Whether all that was asked for came.</summary>
    public bool IsWhole { get; private set; } = true;

    /// <summary>Whether a file that the media servers have did not arrive.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Whether nobody needs it any more: downloads that still run are given up.</summary>
    public bool IsClosed { get; private set; }

    internal static string RootOf(string scene) => scene.ToLowerInvariant() + "_root";

    /// <summary>Loads the manifest. A scene that the activity list doesn't know has none.</summary>
    /// <param name="version">Of the content; the one in the activity list if left out.</param>
    public IEnumerator<Wait> Open(string version = "", bool ignoreBranch = false)
    {
        IsWhole = false;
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
        var branch = ignoreBranch || scene.Contains(ListScene) ? "" : ChosenBranch();
        (FallbackVersion, Branch) = branch != "" ? (version, branch) : ("", "");
        string[] parts = [Utility.GetPlatformName(), Root, branch != "" ? branch : isStreaming ? "" : version];
        Folder = string.Join('/', parts.Where(part => part != ""));
        Names.Add(Root);
        if (!bundles.IsAssetBundleDownloaded(Root))
        {
            var download = bundles.Fetch(Root, this);
            while (!download.IsComplete()) yield return Wait.Frame;
            bundles.StopVersionFallback(this);
        }
        if (IsClosed) yield break;
        _manifest = (BundleManifest?)bundles.GetLoadedAssetBundle(Root)?.AssetBundle.Find("AssetBundleManifest", typeof(BundleManifest));
        IsWhole = HasManifest;
        HasFailed = !HasManifest;
        if (!HasManifest) Log.Error("Could not get manifest: " + Root);
    }

    /// <summary>Loads bundles of the manifest, one after the other, each with all that it needs.</summary>
    public IEnumerator<Wait> Load(params string[] names)
    {
        IsWhole = HasManifest;
        foreach (var name in names)
        {
            if (IsClosed) yield break;
            if (Manifest?.Names.Contains(name) == true)
                foreach (var wait in LoadOne(name)) yield return wait;
            else
            {
                Log.Warning("Bundle not found in Manifest: " + name);
                IsWhole = false;
            }
        }
    }

    /// <summary>Loads a bundle and, at the same time, all that it needs.</summary>
    internal IEnumerator<Wait> LoadOne(string name)
    {
        Log.Info("Loading Asset Bundle " + name);
        if (!HasManifest)
        {
            Log.Error("Please initialize AssetBundleManifest by calling AssetBundleManager.Initialize()");
            yield return Wait.Frame;
            yield break;
        }
        var needed = new List<string>();
        LoadDependencies(Manifest, name, needed);
        var missing = needed.Where(bundle => !bundles.IsAssetBundleDownloaded(bundle)).ToList();
        Names.UnionWith(needed);
        var downloads = missing.ConvertAll(bundle => bundles.Fetch(bundle, this));
        while (!downloads.TrueForAll(download => download.IsComplete())) yield return Wait.Frame;
        bundles.StopVersionFallback(this);
        if (downloads.TrueForAll(download => download.Success)) yield break;
        (IsWhole, HasFailed) = (false, !IsClosed);
    }

    /// <summary>Whether one of its own bundles has such an asset, whatever others have of that name.</summary>
    public bool Has<T>(string asset) where T : Asset => BundleWith(asset, typeof(T)) != null;

    /// <summary>An asset of its own bundles; without a result if there is none.</summary>
    public ResultYieldable<T> LoadAsset<T>(string asset) where T : Asset => new AssetYieldable<T>(BundleWith(asset, typeof(T)), asset);

    /// <summary>Releases everything that no other set uses.</summary>
    public void Close()
    {
        if (IsClosed) return;
        IsClosed = true;
        bundles.Release(this, scene);
    }

    Bundle? BundleWith(string asset, Type type) => Names.Select(name => bundles.GetLoadedAssetBundle(name)?.AssetBundle)
        .FirstOrDefault(bundle => bundle?.Contains(asset, type) == true);

    /// <summary>A branch is the name of one folder; anything else is none.</summary>
    string ChosenBranch()
    {
        var branch = _preferences.GetString(PreferenceKeys.BranchNameForBundles);
        if (branch == "" || FolderName.IsMatch(branch)) return branch;
        Log.Warning($"'{branch}' is no name of a branch; bundles come from their version.");
        return "";
    }
}
