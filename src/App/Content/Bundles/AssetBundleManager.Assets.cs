using NV.Common.Yieldables;
using NV.Network.Cloud.Session;

namespace AssetBundles;

/// <summary>Single assets by name. Those of the current activity come before any of the same name that others still hold.</summary>
public partial class AssetBundleManager
{
    /// <summary>The first words of the log line about a missing asset; the name of the asset follows.</summary>
    internal const string Missing = "The asset was not found in any of the current bundles: ";

    List<BundleSet> OwnSets => _sets.FindAll(set => set.Root == BundleSet.RootOf(SessionData.Instance.Activity));

    /// <summary>What the current activity reads: questions, books, and other texts that belong to no sound or film.</summary>
    internal IEnumerable<TextAsset> Documents => OwnSets.SelectMany(set => set.Names).Distinct()
        .Select(name => GetLoadedAssetBundle(name)?.AssetBundle).OfType<Bundle>()
        .SelectMany(bundle => bundle.NamesOf<TextAsset>().Where(name => !name.EndsWith(".json", StringComparison.Ordinal))
            .Select(name => (TextAsset)bundle.Find(name, typeof(TextAsset))!))
        .Where(document => document.Text is ['{' or '[', ..]);

    /// <summary>The bundle that has an asset of that name, and of that type if one is given.</summary>
    public Bundle? GetBundleNameForAsset(string assetName, bool limitToCurrentActivity, Type? type = null)
    {
        var own = OwnSets;
        var inOthers = default(Bundle);
        foreach (var (name, loaded) in _loadedAssetBundles)
        {
            if (!loaded.AssetBundle.Contains(assetName, type)) continue;
            if (own.Exists(set => set.Names.Contains(name))) return loaded.AssetBundle;
            inOthers = loaded.AssetBundle;
        }
        return limitToCurrentActivity && own.Count > 0 ? null : inOthers;
    }

    public bool AssetBundleContains<T>(string assetName) where T : Asset => GetBundleNameForAsset(assetName, false, typeof(T)) != null;

    /// <param name="bundleToUse">The name of a loaded bundle; any if left out.</param>
    public ResultYieldable<T> LoadAssetAsync<T>(string assetName, bool supressFileNotFound = false, string bundleToUse = "",
        bool limitToCurrentActivity = false) where T : Asset
    {
        var bundle = bundleToUse == ""
            ? GetBundleNameForAsset(assetName, limitToCurrentActivity, typeof(T)) : GetLoadedAssetBundle(bundleToUse)?.AssetBundle;
        if (bundle == null && !supressFileNotFound)
            Log.Warning(Missing + assetName + (typeof(T) == typeof(AudioClip)
                ? ". If it is a text, nobody voiced it: give it to the questions by `With`." : ""));
        return new AssetYieldable<T>(bundle, assetName);
    }

    public AssetsYieldable<T> LoadAssetsAsync<T>(IEnumerable<string> assetNames, bool supressFileNotFound = false) where T : Asset =>
        new(assetNames.Select(name => LoadAssetAsync<T>(name, supressFileNotFound)));

    /// <summary>Calls back with the asset, or with null.</summary>
    public IEnumerator<Wait> LoadAssetAsync<T>(string assetName, Action<T?> callback, bool supressFileNotFound = false,
        string bundleToUse = "") where T : Asset
    {
        var asset = LoadAssetAsync<T>(assetName, supressFileNotFound, bundleToUse);
        while (!asset.IsComplete()) yield return Wait.Frame;
        Callbacks.Run(callback, asset.Result);
    }
}
