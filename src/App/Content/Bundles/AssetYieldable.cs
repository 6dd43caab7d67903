using Manager;

namespace NV.Common.Yieldables;

/// <summary>An asset on its way out of a bundle. Making one starts the loading; awaiting it only waits.</summary>
public class AssetYieldable<T> : ResultYieldable<T> where T : Asset
{
    T? _result;
    bool _finished;

    /// <param name="assetBundle">Without one, or with one that is gone, there is no result.</param>
    public AssetYieldable(Bundle? assetBundle, string assetName) =>
        NetworkRequestManager.Instance!.HandleRequest(Pull(assetBundle, assetName));

    public override T? Result => _result;
    public override bool Success => _result != null;
    public override bool IsComplete() => _finished;
    public override void OnStart() { }
    public override void Restart() { }

    IEnumerator<Wait> Pull(Bundle? bundle, string name)
    {
        if (bundle != null)
        {
            var loading = bundle.Load<T>(name);
            yield return loading;
            _result = loading.Result;
        }
        _finished = true;
    }
}
