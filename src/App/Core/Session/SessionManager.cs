using System.Globalization;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Network.Cloud.Session;

namespace NV.Managers;

/// <summary>
/// Runs a session from the choice of a product until the student signs out or the time is used up, with a heartbeat every minute. The
/// session's data is cleared once the next scene is there.
/// </summary>
public class SessionManager : Component
{
    const float HeartbeatInterval = 60, MonitorInterval = 15;
    static readonly TimeSpan _largeGap = TimeSpan.FromMinutes(2);
    static readonly ManagerInstance<SessionManager> _instance = new();

    readonly Heartbeat _heartbeatBuilder = Heartbeat.Instance;
    readonly SessionTimes _sessionTimes = SessionTimes.Instance;
    readonly SessionData _sessionData = SessionData.Instance;

    /// <summary>The last heartbeat: its time, by a clock that nobody can change, and the time that was counted until then.</summary>
    (long Time, double GameTime, double Slept, TimeSpan Pauses)? _lastUpdate;

    public static SessionManager? Instance => _instance.Value;

    public bool SessionActive => _sessionData.SessionActive && _sessionData.SessionId != Guid.Empty
        && TokenData.Instance.access_token != "";

    /// <summary>How many seconds earlier sessions of this week took.</summary>
    public int SessionTimeToDate { get; set; }

    /// <summary>How many seconds earlier sessions of today took.</summary>
    public int DailySessionTime { get; set; }

    /// <summary>The pauses of the whole session: an activity that begins between two heartbeats has none of those before it.</summary>
    TimeSpan CountedPauses => _sessionTimes.SessionPausedTime + _sessionTimes.GetCurrentPauseTime();

    public void OnProductSelected(object? sender, ProductArgs args)
    {
        Log.Info($"Session starting for {_sessionData.UserName} at {Clock.Wall.GetLocalNow():g}");
        Log.Info($"Session Time after product selection: {_sessionData.SessionTime}");
        _sessionData.SessionActive = true;
        _sessionTimes.StartSession(args.SessionTime);
        MarkUpdate();
        PerformHeartbeat();
        FetchUsage();
    }

    public void OnSessionEnd(object? sender, SessionEndArgs args)
    {
        _sessionTimes.InSession = false;
        PerformHeartbeat(args.Status);
    }

    public IEnumerator<Wait> SendHeartbeat()
    {
        while (true)
        {
            yield return Wait.Seconds(HeartbeatInterval);
            if (SessionActive && _sessionTimes.InSession) PerformHeartbeat(); // none follows the closing one
        }
    }

    public IEnumerator<Wait> MonitorSessionTime()
    {
        while (true)
        {
            yield return Wait.Seconds(MonitorInterval);
            if (SessionActive && _sessionTimes.ShouldForcefullyEndCurrentActivity)
                GlobalEventManager.Instance!.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeOverGracePeriod);
        }
    }

    public void PerformHeartbeat(SessionEndingStatus? status = null)
    {
        CountGap();
        MarkUpdate();
        Outbox.Instance.Add(new SessionTime
        {
            Session = _sessionData.SessionId.ToString(), Heartbeat = _heartbeatBuilder.BuildHeartbeatJson(status),
        });
    }

    public IEnumerator<Wait> GetUsageData() => Fetch(CloudCommunication.GetStudentUsageData(), seconds => SessionTimeToDate = seconds);
    public IEnumerator<Wait> GetDailyUsage() => Fetch(CloudCommunication.GetDailyStudentUsageData(), seconds => DailySessionTime = seconds);

    /// <summary>Forgets who was signed in.</summary>
    public void Reset()
    {
        Singleton<RewardsData>.Instance.Forget();
        _lastUpdate = null;
        _sessionData.SessionId = Guid.Empty;
        _sessionData.StudentId = _sessionData.StudentName = _sessionData.UserName = _sessionData.ImpersonatorName = "";
        TokenData.Instance = new();
        SessionTimeToDate = DailySessionTime = 0;
        SignIn.Change();
    }

    /// <summary>Forgets the session, since a new sign-in begins.</summary>
    public void ForceTokenReset() => Reset();

    /// <summary>
    /// Clears the data of a session that has ended, once the next scene is there. A student who is still signed in stays known: on the
    /// farewell, and in the games before it.
    /// </summary>
    public void CheckForSessionReset()
    {
        if (!_sessionTimes.HasEnded) return;
        Log.Info("Check for session resest");
        var student = (_sessionData.StudentName, _sessionData.UserName, _sessionData.ImpersonatorName, _sessionData.LanguageNT,
            _sessionData.LanguageNVW);
        _sessionData.Reset();
        if (TokenData.Instance.access_token != "")
            (_sessionData.StudentName, _sessionData.UserName, _sessionData.ImpersonatorName, _sessionData.LanguageNT,
                _sessionData.LanguageNVW) = student;
        _sessionTimes.EndSession();
        FetchUsage(); // the totals have the session now; until here, the pause screen added it to them
    }

    protected override void Created() => _instance.Claim(this);

    protected override void Started()
    {
        var hub = GlobalEventManager.Instance!;
        hub.OnProductSelected += OnProductSelected;
        hub.OnSessionEnd += OnSessionEnd;
        hub.OnFlagsEvaluated += (_, _) =>
        {
            if (_sessionTimes.InSession) FetchUsage();
        };
        Start(SendHeartbeat());
        Start(MonitorSessionTime());
    }

    /// <summary>
    /// Finds time in which the machine was asleep, which doesn't count as play: between two heartbeats, neither the game ran nor a pause
    /// was counted.
    /// </summary>
    void CountGap()
    {
        if (_lastUpdate is not { } last) return;
        var gap = Clock.Wall.GetElapsedTime(last.Time);
        if (gap <= _largeGap) return;
        var uncounted = gap - TimeSpan.FromSeconds(Clock.Now - last.GameTime) - (CountedPauses - last.Pauses);
        if (uncounted < TimeSpan.FromSeconds(1)) return;
        Log.Warning("Large gap during heartbeats, adding pause time: " + uncounted.TotalSeconds.ToString(CultureInfo.InvariantCulture));
        // the activity's clock stood still during sleep
        _sessionTimes.AddPauseTime(uncounted - TimeSpan.FromSeconds(Clock.SleptSoFar - last.Slept));
    }

    void MarkUpdate() => _lastUpdate = (Clock.Wall.GetTimestamp(), Clock.Now, Clock.SleptSoFar, CountedPauses);

    void FetchUsage()
    {
        if (FlagManager.Instance.Live?.IsEnabled(FlagManager.FLAG_KEY_SESSION_TIME_UI) != true) return;
        Start(GetUsageData());
        Start(GetDailyUsage());
    }

    static IEnumerator<Wait> Fetch(NetworkRequestYieldable<string> request, Action<int> store)
    {
        var signIn = SignIn.Number;
        yield return Wait.For(request);
        if (request.Success && signIn == SignIn.Number && int.TryParse(request.Result, CultureInfo.InvariantCulture, out var seconds))
            store(seconds);
    }
}
