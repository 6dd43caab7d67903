using System.Text;
using NV.Network.Response;

namespace NV.Network.Request;

public class GetRequest<T> : NetworkRequest<T>
{
    public GetRequest(string url, Action<NetworkResponse<T>>? callback = null) => (Url, Callback) = (url, callback);

    public override WebExchange CreateRequest()
    {
        var exchange = new WebExchange("GET", Url) { TimeoutTime = TimeoutTime };
        AddHeadersToRequest(exchange);
        return exchange;
    }
}

/// <summary>The raw bytes of an answer.</summary>
public class GetBytesRequest(string url, Action<NetworkResponse<byte[]>>? callback = null) : GetRequest<byte[]>(url, callback)
{
    protected override byte[] ConvertData(WebExchange webRequest) => webRequest.Bytes;
}

/// <summary>Sends raw bytes or text.</summary>
public class UploadRequest<T> : NetworkRequest<T>
{
    public UploadRequest(string url, byte[] data, Action<NetworkResponse<T>>? callback = null) =>
        (Method, Url, Data, Callback) = ("POST", url, data, callback);

    public UploadRequest(string url, string data, Action<NetworkResponse<T>>? callback = null)
        : this(url, Encoding.UTF8.GetBytes(data), callback) { }

    public byte[] Data { get; }
    public string ContentType { get; init; } = JsonContentType;

    public override WebExchange CreateRequest()
    {
        var exchange = new WebExchange(Method, Url) { Body = Data, ContentType = ContentType, TimeoutTime = TimeoutTime };
        AddHeadersToRequest(exchange);
        return exchange;
    }
}

/// <summary>Sends an HTML form, its fields in the order given.</summary>
public class PostFormRequest<T>(string url, OrderedDictionary<string, string> data, Action<NetworkResponse<T>>? callback = null)
    : UploadRequest<T>(url, string.Join("&", data.Select(field => $"{Escape(field.Key)}={Escape(field.Value)}")), callback)
{
    public new OrderedDictionary<string, string> Data => data;

    public override WebExchange CreateRequest()
    {
        var exchange = new WebExchange(Method, Url) { Body = base.Data, ContentType = FormEncodedContentType, TimeoutTime = TimeoutTime };
        AddHeadersToRequest(exchange);
        return exchange;
    }

    static string Escape(string? text) => Uri.EscapeDataString(text ?? "").Replace("%20", "+");
}

/// <summary>Sends an empty form.</summary>
public class PostRequest<T>(string url, Action<NetworkResponse<T>>? callback = null) : PostFormRequest<T>(url, [], callback);

/// <summary>Sends JSON to services of others: without our token, version and headers.</summary>
public class CustomPostRequest<T> : NetworkRequest<T>
{
    public CustomPostRequest(string url, string body, Action<NetworkResponse<T>>? callback = null) =>
        (Method, Url, Body, Callback) = ("POST", url, Encoding.UTF8.GetBytes(body), callback);

    public byte[] Body { get; }

    public override WebExchange CreateRequest() =>
        new(Method, Url) { Body = Body, ContentType = "application/json; charset=UTF-8", TimeoutTime = TimeoutTime };
}
