using NV.Common.Yieldables;
using NV.Network.Request;
using NV.Network.Response;
using NV.Settings;

namespace NV.Common;

public static partial class YieldableHelpers
{
    /// <summary>Sends a request for a bundle of a media server.</summary>
    /// <param name="isWanted">Asked again and again: once nobody wants the bundle, it is given up.</param>
    public static NetworkRequestYieldable<Bundle> AssetBundleYieldable(string relativeUrl, string hash,
        Action<NetworkResponse<Bundle>>? callback, int retries, Func<bool>? isWanted = null, bool isOptional = false) =>
        new(new GetAssetBundleRequest(relativeUrl, hash, callback)
        {
            TimeoutTime = EnginePreferencesProvider.Instance.GetInt(PreferenceKeys.MediaTimeout), RetryLimit = retries, IsWanted = isWanted,
            NonEssential = isOptional,
        });

    public static NetworkRequestYieldable<M> GetRequestYieldable<M>(string url, Action<NetworkResponse<M>>? callback) =>
        new(new GetRequest<M>(url, callback));
}
