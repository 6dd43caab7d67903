using System.Globalization;

namespace NV.Network.Cloud.Session;

/// <summary>
/// Measures how much of the prescribed time a student has used: the time since the session began, without pauses and long stretches without
/// input. The clock can't be set back, and stands still while the machine sleeps.
/// </summary>
public class SessionTimes
{
    const int WindowInSecondsToStartNextActivity = 180, DefaultWindowInSecondsToForcefullyEndCurrentActivity = 360, SessionTimeCap = 10800,
        DefaultGapThreshold = 299;

    static readonly TimeSpan _longActivity = TimeSpan.FromMinutes(30), _smallestCorrection = TimeSpan.FromSeconds(1);

    (DateTimeOffset Time, long Stamp)? _sessionStart;
    TimeSpan? _startedAt, _pausedAt, _lastInput, _activityStartTime;
    TimeSpan _totalActivityPausedTime, _largeInputGaps;
    int _forceEndActivityTimeLimit = DefaultWindowInSecondsToForcefullyEndCurrentActivity;

    public bool InSession;

    /// <summary>Whether the session is over, and its data has still to be cleared.</summary>
    public bool HasEnded => !InSession && _startedAt != null;

    /// <summary>After how many seconds a gap without input isn't counted at all.</summary>
    public int GapThreshold = DefaultGapThreshold;

    public SessionTimes() => GlobalEventManager.WhenPresent(hub =>
    {
        hub.OnSceneChange += OnSceneChange;
        hub.OnPause += OnPause;
        hub.OnPauseEnd += OnPauseEnd;
        hub.OnInput += OnInput;
        hub.OnFlagsEvaluated += (_, _) => TakeGapThreshold();
        hub.OnLogout += (_, _) => GapThreshold = DefaultGapThreshold;
    });

    public static SessionTimes Instance => Singleton<SessionTimes>.Instance;

    public TimeSpan SessionPrescribedTime { get; private set; } = TimeSpan.MaxValue;
    public TimeSpan SessionPausedTime { get; private set; }

    /// <summary>
    /// When the session began, by the clock as it is set now: by an older setting, the session could end before it began. Unset outside a
    /// session.
    /// </summary>
    public DateTimeOffset SessionStartTime
    {
        get
        {
            if (_sessionStart is not { } noted) return default;
            var start = Clock.Wall.GetLocalNow() - Clock.Wall.GetElapsedTime(noted.Stamp);
            return (start - noted.Time).Duration() < _smallestCorrection ? noted.Time : start;
        }
    }

    public TimeSpan RawSessionTime => Now - (_startedAt ?? Now);
    public TimeSpan InactiveSessionTime => SessionPausedTime + GetCurrentPauseTime() + _largeInputGaps;

    /// <summary>How much of the session counts.</summary>
    public TimeSpan SessionElapsedTime
    {
        get
        {
            var elapsed = RawSessionTime - InactiveSessionTime;
            if (elapsed >= TimeSpan.Zero) return elapsed;
            Log.Warning($"SessionElapsedTime is negative ({TimeSpan.Zero}). Raw Session Time: {RawSessionTime}, Session Paused Time: {SessionPausedTime}, Current Pause Time: {GetCurrentPauseTime()}, Large Input Gap Time: {_largeInputGaps}");
            return TimeSpan.Zero;
        }
    }

    /// <summary>How long the current activity has taken, with the reward screen after it.</summary>
    public TimeSpan ActivityElapsedTime
    {
        get
        {
            if (_activityStartTime is not { } start) return TimeSpan.Zero;
            var elapsed = Now - start - _totalActivityPausedTime - GetCurrentPauseTime();
            if (elapsed > _longActivity)
                Log.Warning($"ActivityElapsedTime is longer than it should be ({elapsed}). DateTime.Now: {Clock.Wall.GetLocalNow()}, ActivityStartTime: {start}, TotalActivityPauseTime: {_totalActivityPausedTime}, CurrentPauseTime: {GetCurrentPauseTime()}");
            return elapsed < TimeSpan.Zero ? TimeSpan.Zero : elapsed;
        }
    }

    public bool ShouldStartNextActivity => !InSession
        || (SessionPrescribedTime - SessionElapsedTime).TotalSeconds >= WindowInSecondsToStartNextActivity;

    public bool ShouldForcefullyEndCurrentActivity => InSession
        && (SessionElapsedTime.TotalSeconds > SessionPrescribedTime.TotalSeconds + _forceEndActivityTimeLimit
            || RawSessionTime.TotalSeconds > SessionTimeCap);

    static TimeSpan Now => Clock.Wall.GetElapsedTime(0) - TimeSpan.FromSeconds(Clock.SleptSoFar);

    /// <param name="sessionTime">Minutes.</param>
    public void StartSession(int sessionTime)
    {
        Clear();
        _startedAt = Now;
        _sessionStart = (Clock.Wall.GetLocalNow(), Clock.Wall.GetTimestamp());
        SessionPrescribedTime = TimeSpan.FromMinutes(sessionTime);
        TakeGapThreshold();
        InSession = true;
    }

    public void EndSession()
    {
        Clear();
        InSession = false;
        SessionPrescribedTime = TimeSpan.MaxValue;
        _sessionStart = null;
    }

    public TimeSpan GetCurrentPauseTime() => Now - (_pausedAt ?? Now);
    public TimeSpan GetTimeSinceLastInput() => Now - (_lastInput ?? Now);

    /// <summary>Counts time in which the activity itself stood still, although the application wasn't paused.</summary>
    public void AddPauseTime(TimeSpan span) => _totalActivityPausedTime += span;

    public void SetSessionTimeExceededLimitForCurrentScene(int seconds) => _forceEndActivityTimeLimit = seconds;
    public int GetSessionTimeExceededLimitForCurrentScene() => _forceEndActivityTimeLimit;

    void Clear()
    {
        SessionPausedTime = _totalActivityPausedTime = _largeInputGaps = default;
        _startedAt = _activityStartTime = _pausedAt = _lastInput = null;
    }

    void TakeGapThreshold()
    {
        if (FlagManager.Instance?.GetFlag(FlagManager.FLAG_KEY_EXCESSIVE_TIMEOUT_VALUE)?.Attachment is { } attachment
            && int.TryParse(attachment["valueInSeconds"]?.ToString(), CultureInfo.InvariantCulture, out var seconds)) GapThreshold =
                seconds;
    }

    void OnPause(object? sender, EventArgs e)
    {
        if (InSession) _pausedAt = _lastInput = Now;
    }

    void OnPauseEnd(object? sender, EventArgs e)
    {
        if (!InSession) return;
        _totalActivityPausedTime += GetCurrentPauseTime();
        SessionPausedTime += GetCurrentPauseTime();
        _pausedAt = null;
        _lastInput = Now;
    }

    void OnInput(object? sender, EventArgs e)
    {
        if (!InSession || GlobalEventManager.Instance is { IsPaused: true }) return;
        var gap = GetTimeSinceLastInput();
        if (gap.TotalSeconds > GapThreshold) _largeInputGaps += gap;
        _lastInput = Now;
    }

    void OnSceneChange(object? sender, SceneArgs args)
    {
        _forceEndActivityTimeLimit = DefaultWindowInSecondsToForcefullyEndCurrentActivity;
        if (!InSession || OwnScenes.IsReward(args.NextScene) || OwnScenes.IsFarewell(args.NextScene)) return;
        _activityStartTime = Now;
        _totalActivityPausedTime = -GetCurrentPauseTime(); // an open screen stays; when it closes, all of its pause is added
    }
}
