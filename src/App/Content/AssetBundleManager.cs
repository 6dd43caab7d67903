using System.Text.RegularExpressions;
using NV.Common.Yieldables;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace AssetBundles;

/// <summary>
/// Finds, loads and unloads the bundles of activities. They come from the content folder as it was baked; nothing is downloaded yet.
/// </summary>
public partial class AssetBundleManager : Component
{
    const string Folder = "assetbundles/linux";

    static readonly ManagerInstance<AssetBundleManager> _instance = new();

    readonly Dictionary<string, List<Bundle>> _dependencies = []; // the loaded bundles by the root they were loaded for
    BundleManifest? _assetBundleManifest;
    string _rootActivityManifest = "", _requestedDS = "";

    public static AssetBundleManager? Instance => _instance.Value;

    public bool ManifestAvailable => _assetBundleManifest != null;

    /// <summary>False once anything failed in a run that loads bundles.</summary>
    public bool BundlesLoadedCorrectly { get; set; } = true;

    /// <summary>Chooses the variant of a bundle by the dataset's number.</summary>
    public void SetVariants(string ds) => _requestedDS = ds;

    public IEnumerator<Wait> InitializeManifest(string scene, string version, bool ignoreBranch)
    {
        var root = RootOf(scene);
        if (ManifestAvailable && root == _rootActivityManifest) yield break;
        _rootActivityManifest = root;
        _assetBundleManifest = null;
        var loading = Load(root);
        yield return loading;
        Take(loading);
        _assetBundleManifest = (BundleManifest?)loading.Result?.Find("AssetBundleManifest", typeof(BundleManifest));
        if (!ManifestAvailable) Log.Error("Could not get manifest: " + root);
    }

    public IEnumerator<Wait> LoadAssetBundles(string[] names)
    {
        if (_assetBundleManifest is not { IsDestroyed: false } manifest)
        {
            Diagnostics.Instance.Live?.HardFail("No Manifest Found.", true);
            yield break;
        }
        BundlesLoadedCorrectly = true;
        foreach (var name in names)
        {
            if (!manifest.Names.Contains(name))
            {
                Log.Warning("Bundle not found in Manifest: " + name);
                continue;
            }
            var downloads = GetDependencies(manifest, name).Append(name).Where(wanted => Bundle.Loaded.All(bundle => bundle.Name != wanted)).Select(Load).ToList();
            foreach (var download in downloads)
            {
                while (!download.IsDone) yield return Wait.Frame;
                Take(download);
            }
        }
    }

    /// <summary>The first loaded bundle that has an asset of that name and type, perhaps only among those of the current activity.</summary>
    public Bundle? GetBundleNameForAsset(string assetName, bool limitToCurrentActivity, Type? type = null) =>
        (limitToCurrentActivity && _dependencies.TryGetValue(RootOf(SessionData.Instance.Activity), out var own) ? own : Bundle.Loaded)
            .FirstOrDefault(bundle => bundle != null && bundle.Contains(assetName, type));

    public ResultYieldable<T> LoadAssetAsync<T>(string assetName, bool supressFileNotFound = false, string bundleToUse = "", bool limitToCurrentActivity = false) where T : Asset
    {
        var bundle = bundleToUse == "" ? GetBundleNameForAsset(assetName, limitToCurrentActivity, typeof(T)) : Bundle.Loaded.FirstOrDefault(bundle => bundle.Name == bundleToUse);
        if (bundle == null && !supressFileNotFound) Log.Warning("The asset was not found in any of the current bundles: " + assetName);
        return new AssetYieldable<T>(bundle, assetName);
    }

    public void UnloadBundlesForScene(string scene)
    {
        if (!_dependencies.Remove(RootOf(scene), out var bundles)) return;
        foreach (var bundle in bundles)
        {
            Log.Info($"Unloading bundle: {bundle.Name} associated with scene: {scene}");
            bundle.Unload();
        }
    }

    protected override void Created() => _instance.Claim(this);

    static string RootOf(string scene) => scene.ToLowerInvariant() + "_root";

    Loading<Bundle> Load(string name) => Bundle.Load(Path.Combine(Run.Current.Options.ContentFolder, Folder, _rootActivityManifest, name));

    void Take(Loading<Bundle> loading)
    {
        if (loading.Result is not { } bundle) BundlesLoadedCorrectly = false;
        else if (_dependencies.TryGetValue(_rootActivityManifest, out var bundles)) bundles.Add(bundle);
        else _dependencies[_rootActivityManifest] = [bundle];
    }

    /// <summary>What a bundle needs, in the variants for the student's language and the dataset; only those that exist.</summary>
    IEnumerable<string> GetDependencies(BundleManifest manifest, string name)
    {
        var support = SessionData.Instance.SupportLanguage;
        var language = support == Language.None || support == ProductSetting.Instance.DefaultLanguage ? "" : support.ToString().ToLowerInvariant();
        return manifest.DependenciesOf(name)
            .Where(needed => language != "" || !needed.Contains("_lang."))
            .Select(needed => Variant().Replace(needed, match => (match.Groups["lang"].Success, match.Groups["ds"].Success) switch
            {
                (true, true) => $".{language}_{_requestedDS}",
                (true, false) => "." + language,
                _ => "." + _requestedDS,
            }))
            .Distinct().Where(manifest.Names.Contains);
    }

    [GeneratedRegex(@"\.(?<lang>\D+?)?_?(?<ds>\d+)?$")]
    private static partial Regex Variant();
}
