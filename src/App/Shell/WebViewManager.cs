using NV.Common.Yieldables;
using NV.Network.Request;

namespace NV.Managers;

/// <summary>
/// Pages of the identity service. Without a page view in the application, those that nobody needs to see are plain requests.
/// </summary>
public static class WebViewManager
{
    public static void LoadURLSilently(string url) =>
        _ = new NetworkRequestYieldable<string>(new GetRequest<string>(url) { RetryLimit = 0, NonEssential = true });
}
