using NV.Network.Request;

/// <summary>
/// Tells the screens about trouble: something is tried again, something has failed for good, or everything works again. A hard failure ends
/// the activity.
/// </summary>
public class Diagnostics : Component
{
    const float RetryTime = 5; // seconds

    static readonly ManagerInstance<Diagnostics> _instance = new();

    readonly HashSet<object> _problemBehaviours = [];
    readonly HashSet<NetworkRequest> _retryingRequests = [];

    /// <summary>The host that didn't answer, if that is the only trouble.</summary>
    string _failedHost = "";

    /// <summary>Raised when a new sign-in begins.</summary>
    public event EventHandler? Reset;

    /// <summary>Raised with true when something that the student needs is slow, and with false when that is over.</summary>
    public event EventHandler<GenericEventArgs<bool>>? Retrying;

    /// <summary>Raised with the address that failed, or the reason of a hard failure.</summary>
    public event EventHandler<GenericEventArgs<string>>? InternetFailed;

    public event EventHandler<GenericEventArgs<string>>? HardFailed;

    /// <summary>Raised when trouble is over that was only a wait for the services.</summary>
    public event EventHandler? Recovered;

    public static Diagnostics? Instance => _instance.Value;

    /// <summary>Whether the student may leave the failure screen by signing out.</summary>
    public bool Recoverable { get; private set; } = true;

    /// <summary>The address that failed, or why the activity can't go on.</summary>
    public ShellMessage Reason { get; private set; } = "";

    /// <summary>Tries again what has failed for good, when the student asks for it. Null while that is under way.</summary>
    public Action? Retry { get; set; }

    /// <summary>Goes on without what has failed, if the student can do without it.</summary>
    public Action? GoOn { get; private set; }

    /// <summary>Whether the last thing that the student needed did not arrive, because no service could be reached.</summary>
    public bool IsOffline { get; private set; }

    public bool ProblemsExist => _retryingRequests.Count > 0 || _problemBehaviours.Count > 0;

    public void AddProblem(object behaviour)
    {
        _problemBehaviours.Add(behaviour);
        ReportRetrying(true);
    }

    public void ClearProblem(object behaviour)
    {
        _problemBehaviours.Remove(behaviour);
        ReportRetrying(ProblemsExist);
    }

    /// <summary>Tells that the running activity can't go on. Callers log the reason first.</summary>
    /// <param name="retry">Tries again, when the student asks for it.</param>
    /// <param name="goOn">Goes on without it, if that is possible.</param>
    public void HardFail(ShellMessage reason, bool recoverable, Action? retry = null, Action? goOn = null)
    {
        (Recoverable, Retry, GoOn, Reason, _failedHost) = (recoverable, retry, goOn, reason, "");
        InternetFailed.RaiseEvent(this, new() { Value = reason.English });
        HardFailed.RaiseEvent(this, new() { Value = reason.English });
    }

    /// <summary>
    /// Waits before another try of something that the student needs. The try comes after a while, or as soon as the student asks for it.
    /// </summary>
    /// <param name="goOn">Goes on without it, if that is possible.</param>
    public IEnumerator<Wait> WaitToRetry(ShellMessage reason, Action? goOn = null)
    {
        var isWanted = false;
        HardFail(reason, true, retry: () => isWanted = true, goOn);
        for (var until = Clock.RealNow + RetryTime; !isWanted && Clock.RealNow < until;) yield return Wait.Frame;
    }

    /// <summary>Tells that what had failed works again.</summary>
    public void Recover()
    {
        (_failedHost, Retry) = ("", null);
        Recovered.RaiseEvent(this, EventArgs.Empty);
    }

    /// <summary>Whether a student can't go on without the answer.</summary>
    public static bool IsEssential(NetworkRequest request) => !request.NonEssential && (request.IsCritical || request.RequiresMediaServer);

    protected override void Created() => _instance.Claim(this);

    protected override void Started()
    {
        var requests = NetworkHandler.Instance;
        requests.RequestRetrying += OnRetry;
        requests.RequestSucceeded += OnSucceeded;
        requests.RequestFailed += OnFail;
        requests.RequestGivenUp += OnGivenUp;
        GlobalEventManager.Instance!.OnSceneChange += OnSceneChange;
    }

    void OnRetry(object? sender, NetworkEventArgs args)
    {
        if (!IsMissed(args.NetworkRequest)) return;
        _retryingRequests.Add(args.NetworkRequest);
        ReportRetrying(true);
    }

    void OnSucceeded(object? sender, NetworkEventArgs args)
    {
        if (_failedHost != "" && HostOf(args.NetworkRequest) == _failedHost) Recover();
        if (!IsEssential(args.NetworkRequest)) return;
        IsOffline = false;
        _retryingRequests.Remove(args.NetworkRequest);
        ReportRetrying(ProblemsExist);
    }

    void OnFail(object? sender, NetworkEventArgs args)
    {
        _retryingRequests.Remove(args.NetworkRequest);
        if (!IsMissed(args.NetworkRequest)) return;
        if (args.NetworkRequest.NeedsSignIn)
        {
            GlobalEventManager.Instance!.Ending.AskToSignInAgain();
            return;
        }
        IsOffline = StaticData.IsOffline(NetworkHandler.LastFailedWebRequest?.ResponseErrorCode ?? 0);
        if (Retry == null) (_failedHost, Reason) = (HostOf(args.NetworkRequest), args.NetworkRequest.Url);
        InternetFailed.RaiseEvent(this, new() { Value = args.NetworkRequest.Url });
    }

    void OnGivenUp(object? sender, NetworkEventArgs args)
    {
        if (_retryingRequests.Remove(args.NetworkRequest)) ReportRetrying(ProblemsExist);
    }

    void OnSceneChange(object? sender, SceneArgs args)
    {
        if (!OwnScenes.IsStart(args.NextScene)) return;
        (Recoverable, Retry, _failedHost) = (true, null, "");
        Reset.RaiseEvent(this, EventArgs.Empty);
        _retryingRequests.Clear();
    }

    /// <summary>Whether the failure of a request matters. That of a student who has left doesn't.</summary>
    static bool IsMissed(NetworkRequest request) => IsEssential(request) && (request.IsOfThisSignIn || !request.RequiresAuthorization);

    static string HostOf(NetworkRequest request) => Uri.TryCreate(request.Url, UriKind.Absolute, out var address) ? address.Authority : "";

    void ReportRetrying(bool isSlow) => Retrying.RaiseEvent(this, new() { Value = isSlow });
}
