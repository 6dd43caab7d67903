using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// Four countdowns for the machines of activities, and the idle time-out: machines hear "TimedOut" when a student does nothing for a
/// while, three times in a row. The fourth time, <see cref="TimeOutScreenManager"/> asks whether somebody is still there.
/// </summary>
public class TimerManager : Component
{
    public const int MAX_TIMERS = 4, PAUSE_AFTER_TIMEOUT = 3, MIN_TIMEOUT_MULTIPLIER = 1, MAX_TIMEOUT_MULTIPLIER = 100;
    public const float DEFAULT_TIMEOUT_TIME = 15, READING_TIMEOUT_TIME = 60;

    /// <summary>For how many seconds a machine can be closed without this counting as an absence.</summary>
    const double LongestNap = 120;

    static readonly ManagerInstance<TimerManager> _instance = new();
    static readonly string[] _expired = [.. Enumerable.Range(0, MAX_TIMERS).Select(number => $"Timer{number}Expired")];

    readonly Timer?[] _timers = new Timer?[MAX_TIMERS];

    /// <summary>What was left of each timer before the last tick; the idle time-out comes last.</summary>
    readonly float[] remaining = new float[MAX_TIMERS + 1];

    float _timeoutTime;
    int _timeoutMultiplier = 1, _numberOfTimeoutsInState;

    /// <summary>How many long texts are there to be read.</summary>
    int _longTexts;
    Timer? _timeOutTimer;
    List<AudioClip>? _trackingAudios;
    bool _areTimeoutsEnabledInThisActivity, _inputDisabled, _timeoutDisabled;

    public static TimerManager? Instance => _instance.Value;

    /// <summary>
    /// How many seconds without input are idle, with the student's own multiplier. Setting it sets the time without that; 0 or less stands
    /// for 15, or for 60 beside a <see cref="LongText"/>.
    /// </summary>
    public float TimeoutTime
    {
        get => (_timeoutTime > 0 ? _timeoutTime : _longTexts > 0 ? READING_TIMEOUT_TIME : DEFAULT_TIMEOUT_TIME) * _timeoutMultiplier;
        set => _timeoutTime = value;
    }

    /// <summary>Whether the idle time runs in this scene.</summary>
    public bool CanTimeout { get => _areTimeoutsEnabledInThisActivity; set => _areTimeoutsEnabledInThisActivity = value; }

    /// <summary>How often in a row the idle time has run out, and machines heard of it.</summary>
    public int NumberOfTimeouts => _numberOfTimeoutsInState;

    public void StartTimer(int timerNumber, float time)
    {
        if (timerNumber is >= 0 and < MAX_TIMERS) Replace(ref _timers[timerNumber], new(time));
    }

    public void PauseTimer(int timerNumber) => TimerAt(timerNumber)?.Pause();
    public void ResumeTimer(int timerNumber) => TimerAt(timerNumber)?.Resume();
    public void RestartTimer(int timerNumber) => TimerAt(timerNumber)?.Restart();

    /// <summary>What was left of a timer in the last frame; 0 where there is none.</summary>
    public float GetTimeRemaining(int timerNumber) => TimerAt(timerNumber) == null ? 0 : remaining[timerNumber];

    /// <summary>The time that a student sees: a countdown that has run out stays at 0.</summary>
    public float GetTimeToShow(int timerNumber) => TimerAt(timerNumber) is { IsOver: true } ? 0 : GetTimeRemaining(timerNumber);

    /// <summary>Lets all countdowns run out in the next frame.</summary>
    public void ForceAllTimeout()
    {
        foreach (var timer in _timers) timer?.TimeRemaining = 0;
    }

    /// <summary>Shortens the countdowns that are longer; false when none was.</summary>
    public bool AutomationForceTimeout(float setTo)
    {
        if (setTo <= 0)
        {
            Log.Info("Automation tried to reset timers to 0. NOT ALLOWED.");
            return false;
        }
        var isShortened = false;
        foreach (var timer in _timers)
        {
            if (timer == null || timer.TimeRemaining <= setTo) continue;
            timer.TimeRemaining = setTo;
            isShortened = true;
        }
        return isShortened;
    }

    /// <summary>Begins the idle time again, since somebody is there.</summary>
    /// <param name="preservePauseCount">The time-outs so far still count.</param>
    public void RestartTimeoutTimer(bool preservePauseCount)
    {
        if (_inputDisabled || _timeoutDisabled) return;
        if (!preservePauseCount) _numberOfTimeoutsInState = 0;
        _timeOutTimer ??= new(TimeoutTime);
        _timeOutTimer.Restart();
    }

    /// <summary>Begins an idle time that leaves room for an instruction.</summary>
    public void StartTimeOutTimer(List<AudioClip>? clips)
    {
        Replace(ref _timeOutTimer, new(TimeoutTime + (clips?.Sum(clip => clip.Live?.Length ?? 0) ?? 0)));
        _trackingAudios = clips;
    }

    /// <param name="disableTimeout">Until <see cref="ResumeTimeoutTimer"/> or <see cref="EnableTimeout"/>, nothing starts it again.</param>
    public void PauseTimeoutTimer(bool disableTimeout)
    {
        if (_timeOutTimer == null || _timeoutDisabled) return;
        _timeoutDisabled = disableTimeout;
        _timeOutTimer.Pause();
    }

    public void ResumeTimeoutTimer()
    {
        if (_timeOutTimer == null) return;
        _timeoutDisabled = false;
        _timeOutTimer.Resume();
    }

    /// <summary>Lets the idle time restart and pause, or not. One that runs goes on when this is disabled.</summary>
    public void EnableTimeout(bool enable) => _timeoutDisabled = !enable;

    public void ForceTimeout() => _timeOutTimer?.TimeRemaining = 0;

    /// <summary>Asks at once whether somebody is there.</summary>
    public void ForcePauseTimeout()
    {
        _numberOfTimeoutsInState = PAUSE_AFTER_TIMEOUT;
        HandleTimeout();
    }

    public void UpdateMultipier(int newMultiplier) => _timeoutMultiplier = newMultiplier;

    internal void CountLongText(int change) => _longTexts += change;

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        GlobalEventManager.WhenPresent(hub =>
        {
            hub.OnInputStateChanged += OnInputStateChanged;
            hub.OnSceneChange += OnSceneChange;
        });
    }

    protected override void Update()
    {
        for (var number = 0; number < MAX_TIMERS; number++)
            if (HasExpired(_timers[number], number)) Machines.Broadcast(_expired[number]);
        var isWaiting = GlobalEventManager.Instance is { Activities.AreAwaited: true }; // a student who waits for us can't do anything
        if (Clock.Slept > 0) CountSleep(canAsk: _areTimeoutsEnabledInThisActivity && !isWaiting);
        var isListening = ScreenReader.IsSpeaking || AudioManager.Instance is { IsTelling: true };
        if (_areTimeoutsEnabledInThisActivity && !isWaiting && !isListening && HasExpired(_timeOutTimer, MAX_TIMERS))
            HandleTimeout();
    }

    protected override void Destroyed()
    {
        ClearTimers();
        if (GlobalEventManager.Instance is not { } hub) return;
        hub.OnInputStateChanged -= OnInputStateChanged;
        hub.OnSceneChange -= OnSceneChange;
    }

    Timer? TimerAt(int number) => number is >= 0 and < MAX_TIMERS ? _timers[number] : null;

    bool HasExpired(Timer? timer, int number)
    {
        if (timer == null) return false;
        remaining[number] = timer.TimeRemaining;
        return timer.Tick(Clock.Delta);
    }

    /// <summary>
    /// Nobody is there while the machine sleeps: when it wakes, it is as after that much idle time, in whatever scene. What is too short
    /// for the question doesn't count, since somebody has just come back.
    /// </summary>
    void CountSleep(bool canAsk)
    {
        var away = (float)Clock.Slept - (PAUSE_AFTER_TIMEOUT + 1) * TimeoutTime;
        if (away < 0 || Clock.Slept <= LongestNap || AutomationServerManager.HasJob) return;
        NavBarManager.Instance.Live?.TimeoutScreen.Wake(away, canAsk && GlobalEventManager.Instance is { IsPaused: false });
    }

    void HandleTimeout()
    {
        if (_numberOfTimeoutsInState >= PAUSE_AFTER_TIMEOUT && !AutomationServerManager.HasJob)
        {
            NavBarManager.Instance.Live?.TimeoutScreen.Open();
            return;
        }
        TrackingManager.Instance.Live?.TrackInteractedItem("TimedOut");
        AudioManager.Instance.Live?.PlayTimeoutAudio();
        Machines.Broadcast("TimedOut");
        _numberOfTimeoutsInState++;
        _timeOutTimer?.Restart();
        GlobalEventManager.Instance.Live?.InvokeTimeout();
    }

    void OnInputStateChanged(object? sender, InputArgs args)
    {
        _inputDisabled = args.Disabled;
        if (!args.Disabled)
        {
            RestartTimeoutTimer(args.PreservePauseTimer);
            return;
        }
        PauseTimeoutTimer(false);
        if (!args.PreservePauseTimer) _numberOfTimeoutsInState = 0;
    }

    void OnSceneChange(object? sender, SceneArgs args)
    {
        ClearTimers();
        Array.Clear(remaining);
        _numberOfTimeoutsInState = 0;
        _timeoutTime = 0;
        _trackingAudios?.Clear(); // the audio manager's own list: old instructions are not repeated in the new scene
        _areTimeoutsEnabledInThisActivity = !OwnScenes.IsStart(args.NextScene);
    }

    void ClearTimers()
    {
        for (var number = 0; number < MAX_TIMERS; number++) Replace(ref _timers[number], null);
        Replace(ref _timeOutTimer, null);
    }

    static void Replace(ref Timer? timer, Timer? next)
    {
        timer?.Dispose();
        timer = next;
    }
}
