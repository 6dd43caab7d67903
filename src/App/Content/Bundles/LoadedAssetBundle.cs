namespace AssetBundles;

/// <summary>Disposing of it ends the bundle with every asset that came from it.</summary>
public sealed class LoadedAssetBundle(Bundle assetBundle) : IDisposable
{
    public Bundle AssetBundle { get; } = assetBundle;

    public void Dispose() => AssetBundle.Unload();
}
