using Manager;
using NV.Animation;
using NV.Cloud.DTO;
using NV.Input;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// The hub of the application: tells its parts what happens to all of them, and keeps the stack of what it is doing. What it does
/// with activities is in the second file, what it does with keys and fingers in the third.
/// </summary>
public partial class GlobalEventManager : Component
{
    static readonly ManagerInstance<GlobalEventManager> _instance = new();
    static readonly PerRun<Action<GlobalEventManager>?> _waiting = new();

    readonly SessionData _sessionData = SessionData.Instance;
    readonly StateStack<GameState> _stateStack = new(GameState.Login);
    bool _pauseState; // whether input was off when the pause began

    /// <summary>Something that plays is to be cut short.</summary>
    public event EventHandler? Skip;

    /// <summary>Somebody wants to go back: what is open closes.</summary>
    public event EventHandler? NavigateBack;

    /// <summary>The student has done all that an activity asks. It may go on and be complete again.</summary>
    public event EventHandler? ActivityComplete;

    /// <summary>The student has collected the rewards and goes on to the next activity.</summary>
    public event EventHandler? RewardLeft;

    /// <summary>The content of the next scene has been fetched.</summary>
    public event EventHandler? ActivityReady;

    public event EventHandler? OnLogout;

    /// <summary>Before the scenes change, and after.</summary>
    public event EventHandler<SceneArgs>? OnSceneChange;
    public event EventHandler? OnSceneLoaded;

    public event EventHandler? OnPause, OnPauseEnd;

    /// <summary>A key or button went down somewhere.</summary>
    public event EventHandler? OnInput;

    public event EventHandler<LoginArgs>? OnLogin;
    public event EventHandler<LoginFailedArgs>? OnLoginFail;
    public event EventHandler<SessionEndArgs>? OnSessionEnd;
    public event EventHandler<SettingsResponse>? OnSettingsChanged;
    public event EventHandler<InputArgs>? OnInputStateChanged;
    public event EventHandler<ProductArgs>? OnProductSelected;
    public event EventHandler<GenericEventArgs<GameState>>? OnStateChanged;

    /// <summary>The list of activities can be read.</summary>
    public event EventHandler? MetaLoaded;

    public event EventHandler? OnFlagsEvaluated;
    public event EventHandler<AutomationStateArgs>? OnAutomationStateChanged;

    public static GlobalEventManager? Instance => _instance.Value;

    /// <summary>A developer has given the password; the administrator keys work.</summary>
    public bool IsAdmin { get; set; }

    public GameState GameplayState => _stateStack.Top;
    public bool IsPaused => GameplayState == GameState.Paused;
    public bool InputEnabled { get => !Clickable.InputDisabled; set => Clickable.InputDisabled = !value; }

    /// <summary>Calls back with the hub: at once, or when it is created. For services that may be made before it.</summary>
    public static void WhenPresent(Action<GlobalEventManager> callback)
    {
        if (Instance is { } hub) callback(hub);
        else _waiting.Value += callback;
    }

    public void PushState(GameState state)
    {
        _stateStack.Push(state);
        ReportState(state);
    }

    public GameState PopState(bool fireEvent)
    {
        var left = _stateStack.Pop();
        if (fireEvent && _stateStack.Count > 0) ReportState(GameplayState);
        return left;
    }

    /// <summary>Leaves the top state, whatever it is.</summary>
    /// <param name="mustBe">Tells the reader which one it should be.</param>
    public GameState PopAndAssert(GameState mustBe) => PopState(true);

    /// <summary>For an overlay that goes although another one lies on it.</summary>
    public void LeaveState(GameState state)
    {
        if (_stateStack.Remove(state)) ReportState(GameplayState);
    }

    /// <summary>Replaces what the application is doing; screens that lie over it stay, with their pause.</summary>
    public GameState SwapState(GameState state)
    {
        var left = GameplayState;
        Enter(state);
        return left;
    }

    /// <summary>Stops the game's time and its input. A pause over another one, on top of an open overlay, only joins the stack.</summary>
    public void Pause()
    {
        if (IsPaused) return;
        var standsStill = _stateStack.Contains(GameState.Paused);
        PushState(GameState.Paused);
        if (standsStill) return;
        Log.Info("Paused");
        Clock.Scale = 0;
        _pauseState = Clickable.InputDisabled;
        Clickable.InputDisabled = true;
        AnimationTracker.PauseAll();
        Machines.Broadcast("Paused");
        OnPause.RaiseEvent(this, EventArgs.Empty);
    }

    public void Resume()
    {
        if (!IsPaused) return;
        PopState(true);
        if (!_stateStack.Contains(GameState.Paused)) EndPause();
    }

    public void InputStateChanged(bool disabled, bool preservePauseTimer) =>
        OnInputStateChanged.RaiseEvent(this, new() { Disabled = disabled, PreservePauseTimer = preservePauseTimer });


    /// <summary>Nothing is completed any more by whoever has left.</summary>
    public void FireActivityComplete()
    {
        if (!HasLeft && !ActivityPlay.Latest.IsOver) ActivityComplete.RaiseEvent(this, EventArgs.Empty);
    }

    public void FireRewardLeft() => RewardLeft.RaiseEvent(this, EventArgs.Empty);
    public void FetchNextActivity() => Start(NetworkRequestManager.Instance!.FetchNextActivity());
    public void LoginComplete() => OnLogin.RaiseEvent(this, new(_sessionData.StudentName));
    public void LoginFailed(ShellMessage errorMsg) => OnLoginFail.RaiseEvent(this, new(errorMsg));
    public void InvokeSettingsChanged(SettingsResponse settings) => OnSettingsChanged.RaiseEvent(this, settings);
    public void InvokeProductSelected(Product product) => OnProductSelected.RaiseEvent(this, new(product, _sessionData.SessionTime));
    public void InvokeMetaLoaded() => MetaLoaded.RaiseEvent(this, EventArgs.Empty);
    public void InvokeFlagsEvaluated() => OnFlagsEvaluated.RaiseEvent(this, EventArgs.Empty);

    /// <summary>The open screen on top goes back; without one, whoever listens.</summary>
    public void InvokeNavigateBack()
    {
        if (!Overlay.TakeBack()) NavigateBack.RaiseEvent(this, EventArgs.Empty);
    }

    public void Interupt() => Skip.RaiseEvent(this, EventArgs.Empty);

    public void InvokeAutomationStateChanged(AutomationUpdateState automationState, string optionalMessage) =>
        OnAutomationStateChanged.RaiseEvent(this, new(automationState, optionalMessage));

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        if (Get<UrlParameterProvider>() is { } provider) provider.OnUrlChange += UrlChanged;
        Callbacks.Run(_waiting.Value, this);
        _waiting.Value = null;
    }

    protected override void Started() => PushState(GameState.Login);

    void EndPause()
    {
        Log.Info("Resumed");
        Clock.Scale = 1;
        if (!_pauseState) Clickable.InputDisabled = false; // otherwise it stays off, or was switched on meanwhile
        AnimationTracker.ResumeAll();
        Machines.Broadcast("Resumed After Pause");
        OnPauseEnd.RaiseEvent(this, EventArgs.Empty);
    }

    void ReportState(GameState state) => OnStateChanged.RaiseEvent(this, new() { Value = state });
}
