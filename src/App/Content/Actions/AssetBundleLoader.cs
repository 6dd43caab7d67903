using AssetBundles;
using NV.Common.Yieldables;

namespace NV.FSMActions.AssetBundle;

/// <summary>Loads assets of a kind from the loaded bundles, by name. The action goes on when all have been found or missed.</summary>
public abstract class AssetBundleLoader<T> : MachineAction where T : Asset
{
    /// <summary>Whether the asset may be missing: then nothing is logged.</summary>
    public Var<bool> SupressFileNotFound = false;

    Routine? _loading;

    /// <summary>Begins to load. Loading that an earlier visit has begun is stopped, because it would overwrite the new result.</summary>
    protected void Load(IEnumerator<Wait> steps)
    {
        _loading?.Stop();
        _loading = Start(steps);
    }

    /// <param name="assetLoaded">Gets the asset, or null.</param>
    protected static IEnumerator<Wait> LoadAsset(string assetName, Action<T?> assetLoaded, bool supressFileNotFound)
    {
        var asset = AssetBundleManager.Instance!.LoadAssetAsync<T>(assetName, supressFileNotFound);
        while (!asset.IsComplete()) yield return Wait.Frame;
        if (!asset.Success && !supressFileNotFound) Log.Warning($"No asset found in bundle with name [{assetName}]");
        assetLoaded(asset.Result);
    }

    /// <param name="assetsLoaded">Gets the assets in the order of their names, with null for each that is missing.</param>
    protected static IEnumerator<Wait> LoadAssets(string[]? assetNames, Action<T?[]> assetsLoaded, bool supressFileNotFound)
    {
        ResultYieldable<T>[] assets =
            [.. (assetNames ?? []).Select(name => AssetBundleManager.Instance!.LoadAssetAsync<T>(name, supressFileNotFound))];
        foreach (var wait in YieldableHelpers.WaitAll(assets)) yield return wait;
        if (!supressFileNotFound && assets.Any(asset => !asset.Success))
            Log.Warning("One or more assets were not found in the asset bundle");
        assetsLoaded([.. assets.Select(asset => asset.Result)]);
    }

    /// <summary>Keeps what was loaded, and ends the action.</summary>
    protected void Store(Var? variable, object? result)
    {
        if (variable != null) variable.Boxed = result;
        Finish();
    }

    /// <summary>The object below which copies of templates go; none, and an error, if the scene gives none.</summary>
    protected static SceneObject? ParentOf(Var<SceneObject?>? parent)
    {
        var target = parent?.Value;
        if (target == null) Log.Error("No parent provided, failed to create prefab!");
        return target;
    }
}
