namespace AssetBundles;

/// <summary>Holds a bundle. Disposing of this unloads the bundle with every asset that came from it.</summary>
public sealed class LoadedAssetBundle(Bundle assetBundle) : IDisposable
{
    public Bundle AssetBundle { get; } = assetBundle;

    public void Dispose() => AssetBundle.Unload();
}
