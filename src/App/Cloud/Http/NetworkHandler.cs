using System.Globalization;
using Manager;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Network;
using NV.Network.Request;

namespace NV;

public class NetworkEventArgs(NetworkRequest request) : EventArgs
{
    public NetworkRequest NetworkRequest => request;
}

/// <summary>
/// Runs requests: their attempts, the waits between these, the one queue of requests that must not overlap, and the log of it all. To wait
/// for a request, use <c>NetworkRequestYieldable</c>.
/// </summary>
public class NetworkHandler
{
    /// <summary>How many seconds lie between two looks of the waiting helpers.</summary>
    const float RequestWaitTime = 0.15f;

    /// <summary>After how many milliseconds an exchange counts as a delayed session.</summary>
    const int DelayedSession = 30000;

    static readonly PerRun<List<NetworkRequest>> _queue = new(() => []);
    static readonly PerRun<NetworkRequestYieldable<TokenData>?> _renewal = new();
    static readonly PerRun<(FailedWebRequestInfo Info, int SignIn)?> _lastFailed = new();

    public static NetworkHandler Instance => Singleton<NetworkHandler>.Instance;

    public event EventHandler<NetworkEventArgs>? RequestSucceeded, RequestRetrying, RequestFailed, RequestGivenUp;

    /// <summary>The sequential requests in the order of submission; the first one runs.</summary>
    public static IReadOnlyList<NetworkRequest> SequencerRequestQueue => _queue.Value;

    /// <summary>The last request of this sign-in whose retries ran out, for the screens that show it.</summary>
    public static FailedWebRequestInfo? LastFailedWebRequest => _lastFailed.Value is { } failed && failed.SignIn == SignIn.Number
        ? failed.Info : null;

    public void HandleRequest<T>(NetworkRequest<T> request, bool isSequential) =>
        NetworkRequestManager.Instance!.HandleRequest(Handle(request, isSequential));

    /// <summary>Calls back once every listed request has finished.</summary>
    public void WaitForRequests(Action callback, List<NetworkRequest> requests) =>
        NetworkRequestManager.Instance!.HandleRequest(WaitFor(() => requests.All(request => request.Finished), callback));

    /// <summary>Calls back with the first value that is there.</summary>
    public void WaitForNonNull<T>(Func<T?> func, Action<T> callback) where T : class
    {
        T? value = null;
        NetworkRequestManager.Instance!.HandleRequest(WaitFor(() => (value = func()) != null, () => callback(value!)));
    }

    public static string AddQueryParameter(string url, string parameter, string value) =>
        $"{url}{(url.Contains('?') ? '&' : '?')}{parameter}={value}";

    public static void LogFormat(LogKind level, bool isLogMessage, bool nonEssential, string format, params object?[] args)
    {
        if (isLogMessage) return;
        var line = string.Format(CultureInfo.InvariantCulture, format, args);
        if (nonEssential || level == LogKind.Info) Log.Info(line);
        else if (level == LogKind.Warning) Log.Warning(line);
        else Log.Error(line);
    }

    public void StoreFailedResponseInfo(WebExchange webRequest, bool didTimeout, bool isLogMessage)
    {
        if (isLogMessage) return;
        var info = new FailedWebRequestInfo(webRequest, didTimeout);
        _lastFailed.Value = (info, SignIn.Number);
        LogHandler.ForceLog(new LogEntry { Message = info.ToString(), TimeStamp = Clock.Wall.GetLocalNow()
            .ToString("g", CultureInfo.InvariantCulture) });
    }

    public static string BuildRequestInfo<T>(WebExchange webRequest, NetworkRequest<T> request) =>
        $"{webRequest.Url} attempt {request.Attempts}, previous result: {webRequest.Status}:{(webRequest.Error == "" ? "none" : webRequest.Error)} payload: {(request.RequiresMediaServer || webRequest.Text == "" ? "empty" : webRequest.Text)}";

    IEnumerator<Wait> Handle<T>(NetworkRequest<T> request, bool isSequential)
    {
        var queue = _queue.Value;
        if (isSequential) queue.Add(request);
        try
        {
            while (isSequential && !ReferenceEquals(queue.Find(request.SharesQueueWith), request)) yield return Wait.Frame;
            while (!IsReady(request) && !request.IsPointless) yield return Wait.Frame;
            if (!request.IsPointless) request.Url = CloudDeployment.Current.Complete(request.Url);
            request.StartTime = Clock.Wall.GetLocalNow().DateTime;
            var (started, begun) = (Clock.Wall.GetTimestamp(), Clock.RealNow);
            while (!request.Finished)
            {
                if (request.IsPointless)
                {
                    GiveUp(request, "Nobody waits for it any more.");
                    break;
                }
                request.Attempts++;
                ChooseServer(request);
                using var exchange = request.CreateRequest();
                exchange.IsOnlyTry = request.RetryLimit == 0;
                LogFormat(LogKind.Info, request.IsLogMessage, request.NonEssential, "Attempting network communication: [{0}] {1}",
                    request.Method, request.Url);
                if (!request.RequiresMediaServer)
                    exchange.Url = AddQueryParameter(exchange.Url, "stamp", request.StartTime.Ticks.ToString(CultureInfo.InvariantCulture));
                exchange.Send();
                while (!exchange.IsDone && !request.IsPointless) yield return Wait.Frame;

                if (request.IsPointless) continue;
                if (request.IsAnswered(exchange))
                {
                    RequestSucceeded.RaiseEvent(null, new(request));
                    LogSuccess(request, exchange, Clock.Wall.GetElapsedTime(started));
                    request.PopulateResponse(exchange);
                }
                else if (request.NeedsNewToken(exchange))
                {
                    foreach (var wait in RenewToken(request)) yield return wait;
                }
                else if (!request.NeedsSignIn && request.Attempts <= request.RetryLimit
                    && Clock.RealNow - begun < request.RetryTime) // without sleep: whoever has just woken needs time to connect
                {
                    foreach (var wait in request.WaitBeforeRetrying()) yield return wait;
                    if (request.IsPointless) continue;
                    RequestRetrying.RaiseEvent(null, new(request));
                    LogFormat(LogKind.Warning, request.IsLogMessage, request.NonEssential, "Retrying network request: {0}",
                        BuildRequestInfo(exchange, request));
                }
                else
                {
                    StoreFailedResponseInfo(exchange, exchange.DidTimeout, request.IsLogMessage);
                    RequestFailed.RaiseEvent(null, new(request));
                    LogFormat(LogKind.Error, request.IsLogMessage, request.NonEssential, "Network retries exhausted on request: {0}",
                        BuildRequestInfo(exchange, request));
                    request.PopulateResponse(exchange);
                }
            }
        }
        finally
        {
            queue.Remove(request);
            if (!request.Finished) GiveUp(request, "The request was stopped.");
        }
    }

    /// <summary>
    /// Renews the token once for all requests that wait for it. If there is no new token, the request ends like any other refusal.
    /// </summary>
    static IEnumerator<Wait> RenewToken(NetworkRequest request)
    {
        if (request.TakeNewToken()) yield break; // another request has renewed it already
        var renewal = _renewal.Value is { } running && !running.IsComplete() ? running : _renewal.Value = CloudCommunication.RenewToken();
        while (!renewal.IsComplete()) yield return Wait.Frame;
        if (request.TakeNewToken()) yield break;
        request.HasRefusedToken = true;
        request.NeedsSignIn = renewal.Response is { ResponseCode: 400 or 401 };
    }

    void GiveUp<T>(NetworkRequest<T> request, string reason)
    {
        RequestGivenUp.RaiseEvent(null, new(request));
        request.Abandon(reason);
    }

    static bool IsReady(NetworkRequest request) => request.RequiresMediaServer
        ? MediaServerSelector.Instance!.IsReady : CloudDeployment.Current.IsReady;

    /// <summary>A bundle comes from whichever media server is current when the attempt begins.</summary>
    static void ChooseServer(NetworkRequest request)
    {
        if (request.RequiresMediaServer) request.Url = MediaServerSelector.Instance!.GetUrlForAssetBundle(request.RelativeUrl);
    }

    static void LogSuccess<T>(NetworkRequest<T> request, WebExchange exchange, TimeSpan elapsed)
    {
        if (request.IsLogMessage) return;
        var milliseconds = (int)Math.Min(elapsed.TotalMilliseconds, int.MaxValue);
        var throughput = elapsed > TimeSpan.Zero ? exchange.Bytes.Length / 1024f / (float)elapsed.TotalSeconds : 0;
        LogFormat(LogKind.Info, false, request.NonEssential,
            "Successfully executed network request: {0} attempt {1}, result: {2}, time: {3} ms, throughput: {4} KB/s",
            exchange.Url, request.Attempts, exchange.Status, milliseconds, throughput);
        LogHandler.ForceLog(new MeasurementDetails
        {
            Message = "Measurement", Server = exchange.Url, Throughput = throughput, Elapsed = milliseconds,
            DownloadedBytes = (ulong)exchange.Bytes.Length,
            OperatingSystem = System.Runtime.InteropServices.RuntimeInformation.OSDescription,
        });
        if (milliseconds > DelayedSession)
            LogHandler.ForceLog(new MeasurementDetails { Message = "Delayed Session", DelayedSession = true, Server = exchange.Url });
    }

    static IEnumerator<Wait> WaitFor(Func<bool> condition, Action callback)
    {
        while (!condition()) yield return Wait.Seconds(RequestWaitTime);
        Callbacks.Run(callback);
    }
}
