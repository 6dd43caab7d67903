namespace AssetBundles;

/// <summary>Holds a bundle. Disposing of it ends that with every asset that came from it.</summary>
public sealed class LoadedAssetBundle(Bundle assetBundle) : IDisposable
{
    public Bundle AssetBundle { get; } = assetBundle;

    public void Dispose() => AssetBundle.Unload();
}
