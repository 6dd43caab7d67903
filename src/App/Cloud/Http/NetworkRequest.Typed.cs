using System.Text.Json;
using NV.Network.Response;

namespace NV.Network.Request;

/// <summary>A request whose answer is read as a T.</summary>
public abstract class NetworkRequest<T> : NetworkRequest
{
    /// <summary>Called once with the result.</summary>
    public Action<NetworkResponse<T>>? Callback;

    /// <summary>Whether it is an upload of log entries, which is not logged itself.</summary>
    public bool IsLogMessage;

    /// <summary>Whether an answer that can't be read as a T is a failure.</summary>
    public bool MustBeReadable;

    /// <summary>A member that the answer must have, or one in it ("a.b"); empty for none.</summary>
    public string Holds = "";

    /// <summary>Whether the answer may still change something here; left out, it may during the sign-in that asked for it.</summary>
    public Func<bool>? MayTakeIn;

    /// <summary>Adds changes to the answer that the service doesn't know yet.</summary>
    public Func<string, string>? Complete;

    Action? _apply;
    bool _isUnreadable;

    /// <summary>A new exchange for the next attempt.</summary>
    public abstract WebExchange CreateRequest();

    /// <summary>Whether the request has succeeded: an answer without the expected member is a failure, whatever its status.</summary>
    public override bool IsSuccess(WebExchange webRequest) => base.IsSuccess(webRequest)
        && (Holds == "" || IsAnswer(webRequest.Text)) && !(MustBeReadable && IsEmptyWord(webRequest));

    /// <summary>
    /// Hands over the result. Only here may an answer change the application: after a success, and during the sign-in that asked for it.
    /// </summary>
    public void PopulateResponse(WebExchange webRequest)
    {
        var data = ConvertData(webRequest);
        var response = new NetworkResponse<T>
        {
            Success = IsSuccess(webRequest) && !(MustBeReadable && _isUnreadable), Url = webRequest.Url, Error = webRequest.Error,
            ResponseCode = webRequest.Status,
            Data = data, TrackingId = TrackingId, Version = VersionIn(webRequest),
        };
        if (response.Success && (MayTakeIn?.Invoke() ?? IsOfThisSignIn)) Callbacks.Run(_apply);
        Finish(response);
    }

    /// <summary>Ends a request that was never sent.</summary>
    public void Abandon(string reason) => Finish(new() { Url = Url, Error = reason, TrackingId = TrackingId });

    /// <summary>Reads the answer's data; null for an empty body, for "null", and for one that can't be read.</summary>
    protected virtual T? ConvertData(WebExchange webRequest)
    {
        var text = webRequest.Text.Trim() is "null" or "" ? "" : webRequest.Text;
        try
        {
            if (MustBeReadable && text != "" && typeof(T) != typeof(string) && !JsonRecord.Fits(text, typeof(T)))
                throw new JsonException("It is no such record."); // it comes from a filter
            if (Complete != null && IsSuccess(webRequest)) text = Complete(text);
            if (text == "") return default;
            if (typeof(T) == typeof(string)) return (T)(object)text;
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

    /// <summary>The version as the service wrote it, without the mark "weak" that a proxy adds when it compresses the answer.</summary>
    static string VersionIn(WebExchange answer)
    {
        var version = answer.ResponseHeaders.GetValueOrDefault("ETag") ?? "";
        if (version.StartsWith("W/", StringComparison.Ordinal)) version = version[2..];
        return version.StartsWith('"') ? version : "";
    }

    bool IsAnswer(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            var value = document.RootElement;
            foreach (var name in Holds.Split('.'))
                if (value.ValueKind != JsonValueKind.Object || !value.TryGetProperty(name, out value)) return false;
            if (value.ToString() == "") return false; // null, too
            if (typeof(T) != typeof(string)) JsonRecord.Parse(text, typeof(T));
            return true;
        }
        catch (JsonException) { return false; }
    }

    void Finish(NetworkResponse<T> response)
    {
        Finished = true;
        Callbacks.Run(Callback, response);
    }
}
