using NV.Network.Request;
using NV.Network.Response;

namespace NV.Common.Yieldables;

/// <summary>A step that ends with a result.</summary>
public abstract class ResultYieldable<T> : Yieldable
{
    public abstract T? Result { get; }
    public abstract bool Success { get; }
}

/// <summary>A request that has been sent. The constructor sends it; awaiting only waits.</summary>
public class NetworkRequestYieldable<T> : ResultYieldable<T>
{
    readonly NetworkRequest<T> _request;
    readonly Action<NetworkResponse<T>>? _callback;

    public NetworkRequestYieldable(NetworkRequest<T> request, bool isSequential = false)
    {
        _request = request;
        _callback = request.Callback;
        request.Callback = Complete;
        NetworkHandler.Instance.HandleRequest(request, isSequential);
    }

    public NetworkRequest Request => _request;

    /// <summary>The answer; null until the request has ended.</summary>
    public NetworkResponse<T>? Response { get; private set; }

    public override T? Result
    {
        get
        {
            if (Response == null) Log.Info("You need to wait for the bundle download to complete");
            return Response == null ? default : Response.Data;
        }
    }

    public override bool Success => Response is { Success: true };
    public override bool IsComplete() => _request.Finished;
    public override void OnStart() { }
    public override void Restart() { }

    void Complete(NetworkResponse<T> response)
    {
        Response = response;
        Callbacks.Run(_callback, response);
    }
}

/// <summary>A success without a result, there at once.</summary>
public class NoOpResultYieldable<T> : SimulateResultYieldable<T>
{
    public NoOpResultYieldable() : base(default, true) { }
}

/// <summary>A given result, there at once.</summary>
public class SimulateResultYieldable<T>(T? forcedResult, bool success) : ResultYieldable<T>
{
    public override T? Result => forcedResult;
    public override bool Success => success;
    public override bool IsComplete() => true;
    public override void OnStart() { }
    public override void Restart() { }
}
