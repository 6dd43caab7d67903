namespace NV.Common.Yieldables;

/// <summary>An asset on its way out of a bundle. Making one starts the loading; awaiting it only waits.</summary>
public class AssetYieldable<T> : ResultYieldable<T> where T : Asset
{
    readonly Loading<T>? _loading;

    /// <param name="assetBundle">Without one, or with one that is gone, there is no result.</param>
    public AssetYieldable(Bundle? assetBundle, string assetName) => _loading = assetBundle.Live?.Load<T>(assetName);

    public override T? Result => _loading?.Result;
    public override bool Success => Result != null;
    public override bool IsComplete() => _loading is not { IsDone: false };
    public override void OnStart() { }
    public override void Restart() { }
}

/// <summary>Several parts of content on their way, in the order in which they were asked for; null for those that there aren't.</summary>
public sealed class AssetsYieldable<T>(IEnumerable<ResultYieldable<T>> assets) : ResultYieldable<T?[]> where T : Asset
{
    readonly ResultYieldable<T>[] _assets = [.. assets];

    public override T?[] Result => Array.ConvertAll(_assets, static asset => asset.Result);
    public override bool Success => Array.TrueForAll(_assets, static asset => asset.Success);
    public override bool IsComplete() => Array.TrueForAll(_assets, static asset => asset.IsComplete());
    public override void OnStart() { }
    public override void Restart() { }
}
