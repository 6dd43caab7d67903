namespace NVEAutomation;

/// <summary>
/// The auto-player. Whatever waits for the student tells it what could be done; while it is switched on, it does that. This file holds how
/// it chooses and when it forgets; the others hold its targets, its steps, its drags and the watchdog.
/// </summary>
public partial class AutomationManager : Component
{
    public enum Mode { CorrectOnly, IncorrectOnly, Random }

    static readonly ManagerInstance<AutomationManager> _instance = new();

    public AutomationOptions Options = new();

    AutomationOptions? _savedOptions;
    float _forceTimersTo;
    int _incorrectAttempts;

    public static AutomationManager? Instance => _instance.Value;

    /// <summary>Whether it has been on in the current activity, whose answers are not a student's.</summary>
    public bool UsedInActivity { get; private set; }

    public Mode ChoiceMode => Options.OverrideModeToCorrect
        || (Options.MaxIncorrectAttempts > 0 && _incorrectAttempts >= Options.MaxIncorrectAttempts)
        ? Mode.CorrectOnly : Options.InitialChoiceMode;

    /// <summary>Whether the next answer is to be right. Each call may decide anew, so call it once for each attempt.</summary>
    public bool UseCorrect => AutomationServerManager.HasJob
        ? AutomationServerManager.Instance!.IsNextAnswerCorrect() : ChoiceMode switch
    {
        Mode.CorrectOnly => true,
        Mode.Random => Chance.Int(0, 2) == 0,
        _ => false,
    };

    /// <summary>Counts the wrong answers in a row.</summary>
    public void UpdateNumIncorrectAttempts(bool usingCorrectAnswer) => _incorrectAttempts = usingCorrectAnswer ? 0 : _incorrectAttempts + 1;

    public void DecrementCurrentNumIncorrectAttempts() => _incorrectAttempts = Math.Max(0, _incorrectAttempts - 1);

    public void SaveCurrentOptions() => _savedOptions = Options;
    public void LoadPreviousOptions() => Options = _savedOptions ?? Options;

    public void SetAutomationModeFromInt(int automationMode) => Options.InitialChoiceMode = (Mode)automationMode;

    /// <summary>Sets how fast time runs, from the next scene on.</summary>
    public void SetDesiredTimeScale(float timeScale)
    {
        Log.Info($"Automation time scale set to '{timeScale}'");
        Options.TimeScale = timeScale;
    }

    public void SetTimeScaleDirectly(float ts) => Clock.Scale = Math.Clamp(ts, 0.5f, 100);

    public void SetDelay(int frames)
    {
        frames = Math.Max(0, frames);
        Log.Info($"Automation frame delay set to '{frames}'");
        (Options.WaitForFrames, Options.Threshold) = (frames, frames * 3);
    }

    public void DragTime(float dragTime)
    {
        Log.Info($"Automation Dragtime set to '{dragTime}'");
        Options.DragTime = dragTime;
    }

    public void VisualizeClicks(bool showclicks)
    {
        Log.Info($"Automation ShowTouches set to '{showclicks}'");
        Options.VisualizeClicks = showclicks;
    }

    /// <summary>Forgets the targets of the scene, and what was done with them. Groups stay until their parents are destroyed.</summary>
    public void ResetTracking()
    {
        RestartWatchdog();
        ForgetTargets();
        ForgetDrag();
        (Options.SkipTweens, Options.ShouldClickThings, Options.UseCenterButton) = (true, true, true);
        (Options.OverrideModeToCorrect, Options.UseStrictChoiceMode, Options.ForceTimersTo) = (false, false, _forceTimersTo);
        SkipableItems = 0;
        ResetAlreadyClicked();
        TakeAction(1);
    }

    /// <summary>Begins to listen, also while it is off: targets of students' scenes have to be forgotten, too.</summary>
    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        Options.UseCenterButton = true;
        _forceTimersTo = Options.ForceTimersTo;
        GlobalEventManager.WhenPresent(Listen);
        if (MachineTrace.Instance is { } trace) trace.StateChangedHandler += OnStateChanged;
    }

    protected override void SwitchedOn()
    {
        Log.Info("AutomationManager Enabled");
        RestartTimers();
        UsedInActivity = true;
    }

    /// <summary>Resets everything for the next one who plays: the usual speed, nothing in its hand, and no marks of its clicks.</summary>
    protected override void SwitchedOff()
    {
        Log.Info("AutomationManager Disabled");
        BreakOffDrag();
        RemoveMarkers();
        if (Clock.Scale > 0) Clock.Scale = 1;
    }

    void Listen(GlobalEventManager hub)
    {
        hub.OnSceneChange += OnSceneChange;
        hub.OnSceneLoaded += OnSceneLoaded;
        hub.OnSessionEnd += OnSessionEnd;
        hub.OnLogout += OnLogout;
    }

    void OnSceneChange(object? sender, SceneArgs args) => ResetTracking();
    void OnSessionEnd(object? sender, SessionEndArgs args) => RestartWatchdog();

    void OnSceneLoaded(object? sender, EventArgs args)
    {
        if (_sessionData.Activity == OwnScenes.Start && AutomationServerManager.HasJob)
            Options = new();
        UsedInActivity = IsOn;
        if (IsOn) SetTimeScaleDirectly(Options.TimeScale);
    }

    void OnLogout(object? sender, EventArgs args)
    {
        if (AutomationServerManager.HasJob) LoadPreviousOptions();
        IsOn = false;
    }
}
