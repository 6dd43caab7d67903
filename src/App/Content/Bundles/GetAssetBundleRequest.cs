using AssetBundles;
using NV.Network.Response;

namespace NV.Network.Request;

/// <summary>A bundle from whichever media server is current, or from the cache.</summary>
public class GetAssetBundleRequest : NetworkRequest<Bundle>
{
    readonly string _hash;

    /// <param name="hash">Of its content, as the manifest has it; empty to fetch it anew whatever it holds.</param>
    public GetAssetBundleRequest(string relativeUrl, string hash, Action<NetworkResponse<Bundle>>? callback = null) =>
        (RelativeUrl, _hash, Callback) = (relativeUrl, hash, callback);

    /// <summary>Each attempt has more time than the one before.</summary>
    public override WebExchange CreateRequest() => new BundleExchange(Url, _hash) { TimeoutTime = TimeoutTime * Math.Max(1, Attempts) };

    protected override Bundle? ConvertData(WebExchange webRequest)
    {
        var bundle = ((BundleExchange)webRequest).Bundle;
        if (bundle != null) Bundle.Open(bundle);
        return bundle;
    }
}
