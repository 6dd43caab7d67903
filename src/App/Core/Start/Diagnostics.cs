using NV.Network.Request;

/// <summary>
/// Turns trouble into signals for the screens: something is being retried, something failed for good, all is forgotten. A hard failure
/// ends the activity.
/// </summary>
public class Diagnostics : Component
{
    const float RetryTime = 5; // seconds

    static readonly ManagerInstance<Diagnostics> _instance = new();

    readonly HashSet<object> _problemBehaviours = [];
    readonly HashSet<NetworkRequest> _retryingRequests = [];

    /// <summary>A service that didn't answer, where nothing but that is wrong.</summary>
    string _failedHost = "";

    /// <summary>A new sign-in begins.</summary>
    public event EventHandler? Reset;

    /// <summary>True while something that the student needs is slow.</summary>
    public event EventHandler<GenericEventArgs<bool>>? Retrying;

    /// <summary>The address that failed, or the reason of a hard failure.</summary>
    public event EventHandler<GenericEventArgs<string>>? InternetFailed;

    public event EventHandler<GenericEventArgs<string>>? HardFailed;

    /// <summary>Whoever only had to wait for the services can go on.</summary>
    public event EventHandler? Recovered;

    public static Diagnostics? Instance => _instance.Value;

    /// <summary>The student may leave the failure screen by signing out.</summary>
    public bool Recoverable { get; private set; } = true;

    /// <summary>The address that failed, or why the activity can't go on.</summary>
    public ShellMessage Reason { get; private set; } = "";

    /// <summary>Does again what failed for good, when the student wants. None once it is under way.</summary>
    public Action? Retry { get; set; }

    /// <summary>Leads past what failed, where the student can do without it.</summary>
    public Action? GoOn { get; private set; }

    /// <summary>The last thing that the student can't go on without did not come, because no service could be reached.</summary>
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

    /// <summary>The running activity can't go on. Callers log the reason first.</summary>
    /// <param name="retry">What the student can have tried again.</param>
    /// <param name="goOn">Where it can do without that.</param>
    public void HardFail(ShellMessage reason, bool recoverable, Action? retry = null, Action? goOn = null)
    {
        (Recoverable, Retry, GoOn, Reason, _failedHost) = (recoverable, retry, goOn, reason, "");
        InternetFailed.RaiseEvent(this, new() { Value = reason.English });
        HardFailed.RaiseEvent(this, new() { Value = reason.English });
    }

    /// <summary>
    /// Before the next try of something that a student can't go on without: it comes by itself after a while, or when the student wants.
    /// </summary>
    /// <param name="goOn">Where it can do without that.</param>
    public IEnumerator<Wait> WaitToRetry(ShellMessage reason, Action? goOn = null)
    {
        var isWanted = false;
        HardFail(reason, true, retry: () => isWanted = true, goOn);
        for (var until = Clock.RealNow + RetryTime; !isWanted && Clock.RealNow < until;) yield return Wait.Frame;
    }

    /// <summary>What had failed works again.</summary>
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

    /// <summary>What a student who has left was still sending disturbs nobody.</summary>
    static bool IsMissed(NetworkRequest request) => IsEssential(request) && (request.IsOfThisSignIn || !request.RequiresAuthorization);

    static string HostOf(NetworkRequest request) => Uri.TryCreate(request.Url, UriKind.Absolute, out var address) ? address.Authority : "";

    void ReportRetrying(bool isSlow) => Retrying.RaiseEvent(this, new() { Value = isSlow });
}
