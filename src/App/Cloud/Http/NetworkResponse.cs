namespace NV.Network.Response;

/// <summary>How a request ended. A success may carry no data.</summary>
public class NetworkResponse<T>
{
    public bool Success;

    /// <summary>The address of the last attempt, as sent.</summary>
    public string Url = "";

    /// <summary>The HTTP status, 0 when none was received.</summary>
    public long ResponseCode;

    public string Error = "";
    public T? Data;
    public string TrackingId = "";

    /// <summary>The version of the record, if the service tells it.</summary>
    public string Version = "";
}
