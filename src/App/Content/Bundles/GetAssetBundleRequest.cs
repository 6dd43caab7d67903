using AssetBundles;
using NV.Network.Response;

namespace NV.Network.Request;

/// <summary>A bundle from whichever media server is current, or from the cache.</summary>
public class GetAssetBundleRequest : NetworkRequest<Bundle>
{
    readonly string _hash;
    int _reported; // the last attempt whose failure was logged

    /// <param name="hash">Of its content, as the manifest has it; empty to fetch it anew whatever it holds.</param>
    public GetAssetBundleRequest(string relativeUrl, string hash, Action<NetworkResponse<Bundle>>? callback = null) =>
        (RelativeUrl, _hash, Callback) = (relativeUrl, hash, callback);

    /// <summary>
    /// Each attempt has more time than the one before. Large bundles need minutes where the connection is slow, but a slow server makes way
    /// for the next one, if there is one that hasn't had its turn.
    /// </summary>
    public override WebExchange CreateRequest()
    {
        var exchange = new BundleExchange(Url, _hash)
        {
            TimeoutTime = TimeoutTime * Math.Max(1, Attempts),
            // where the attempts aren't enough to come back to this server, it has its time as the last one of the list
            MayTakeLong = MediaServerSelector.Instance is { MediaServers: { Servers.Count: var count } servers }
                && (Attempts > count || (servers.IsAtLast && (Attempts == count || RetryLimit < count))),
        };
        if (exchange.IsCached) Log.Info("Pulling cached bundle " + Url);
        return exchange;
    }

    /// <summary>Whether the request has succeeded: an answer without a whole bundle is a failure, whatever its status.</summary>
    public override bool IsSuccess(WebExchange webRequest)
    {
        var exchange = (BundleExchange)webRequest;
        var isAnswered = base.IsSuccess(exchange);
        if (isAnswered && exchange.Bundle != null) return true;
        if (_reported == Attempts) return false;
        _reported = Attempts;
        if (isAnswered) Log.Warning($"Asset bundle downloaded but is malformed: {Url} ({exchange.Fault})");
        else Log.Warning($"Failed Request Code [{exchange.Status}] URL [{Url}]");
        return false;
    }

    protected override Bundle? ConvertData(WebExchange webRequest)
    {
        var bundle = ((BundleExchange)webRequest).Bundle;
        if (bundle != null) Bundle.Open(bundle);
        return bundle;
    }
}
