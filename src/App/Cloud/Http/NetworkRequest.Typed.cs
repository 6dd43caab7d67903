using System.Text.Json;
using NV.Network.Response;

namespace NV.Network.Request;

/// <summary>A request whose answer is read as a T.</summary>
public abstract class NetworkRequest<T> : NetworkRequest
{
    /// <summary>Called once with the result.</summary>
    public Action<NetworkResponse<T>>? Callback;

    /// <summary>An upload of log entries, which is not logged itself.</summary>
    public bool IsLogMessage;

    /// <summary>An answer that is no T is no success.</summary>
    public bool MustBeReadable;

    /// <summary>Adds to the text of the answer what the service doesn't know yet.</summary>
    public Func<string, string>? Complete;

    Action? _apply;
    bool _isUnreadable;

    /// <summary>A new exchange for the next attempt.</summary>
    public abstract WebExchange CreateRequest();

    /// <summary>
    /// Hands over the result. What an answer changes in the application happens only here: after a success, and while the sign-in that
    /// asked for it lasts.
    /// </summary>
    public void PopulateResponse(WebExchange webRequest)
    {
        var data = ConvertData(webRequest);
        var response = new NetworkResponse<T>
        {
            Success = IsSuccess(webRequest) && !(MustBeReadable && _isUnreadable), Url = webRequest.Url, Error = webRequest.Error,
            ResponseCode = webRequest.Status,
            Data = data, TrackingId = TrackingId, Version = webRequest.ResponseHeaders.GetValueOrDefault("ETag") ?? "",
        };
        if (response.Success && IsOfThisSignIn) Callbacks.Run(_apply);
        Finish(response);
    }

    /// <summary>Ends a request that was never sent.</summary>
    public void Abandon(string reason) => Finish(new() { Url = Url, Error = reason, TrackingId = TrackingId });

    /// <summary>None for an empty body, "null", and one that can't be read.</summary>
    protected virtual T? ConvertData(WebExchange webRequest)
    {
        var text = webRequest.Text is "null" ? "" : webRequest.Text;
        if (Complete != null && IsSuccess(webRequest)) text = Complete(text);
        if (text == "") return default;
        if (typeof(T) == typeof(string)) return (T)(object)text;
        try
        {
            var (record, apply) = JsonRecord.Parse(text, typeof(T));
            _apply = apply;
            return (T)record;
        }
        catch (Exception exception) when (exception is JsonException or MissingMethodException)
        {
            _isUnreadable = true;
            Log.Warning($"Could not parse json of type: {typeof(T).Name} with json: {text}");
            return default;
        }
    }

    void Finish(NetworkResponse<T> response)
    {
        Finished = true;
        Callbacks.Run(Callback, response);
    }
}
