using NV.Network;

namespace NV;

/// <summary>What is known of a request that failed for good, without the secrets that it or its answer carried.</summary>
public class FailedWebRequestInfo
{
    public OrderedDictionary<string, string> ResponseHeader = [];
    public string ResponseBody, ResponseError, URL;
    public long ResponseErrorCode;
    public bool DidTimeout;

    public FailedWebRequestInfo(WebExchange exchange, bool didTimeout)
    {
        foreach (var (name, value) in exchange.ResponseHeaders)
            if (!name.Contains("cookie", StringComparison.OrdinalIgnoreCase)) ResponseHeader[name] = Secrets.Mask(value);
        ResponseBody = exchange.Text.Contains('\uFFFD') ? "Non Text Body" : Secrets.Mask(exchange.Text);
        ResponseError = exchange.Error;
        URL = Secrets.Mask(exchange.Url);
        ResponseErrorCode = exchange.Status;
        DidTimeout = didTimeout;
    }

    public override string ToString() =>
        $"[FailedWebRequestInfo] URL: {URL}, ResponseHeader: {string.Concat(ResponseHeader.Select(header => $"K:{header.Key}-V:{header.Value}"))}, ResponseBody: {ResponseBody}, ResponseError: {ResponseError}, Http Error Code: {ResponseErrorCode}, Timeout?: {DidTimeout}";
}
