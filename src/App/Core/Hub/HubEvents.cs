using NV.Cloud.DTO;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Managers;

/// <summary>What the parts of the application tell each other, through the hub: the events, each with what raises it.</summary>
public abstract class HubEvents : Component
{
    /// <summary>Raised when a sound or film that is playing should stop.</summary>
    public event EventHandler? Skip;

    /// <summary>Raised when somebody wants to go back: open screens close.</summary>
    public event EventHandler? NavigateBack;

    /// <summary>Raised when the student has done everything that an activity asks. It may go on, and be complete again later.</summary>
    public event EventHandler? ActivityComplete;

    /// <summary>Raised when the student has collected the rewards and goes on to the next activity.</summary>
    public event EventHandler? RewardLeft;

    /// <summary>Raised when the content of the next scene has been fetched.</summary>
    public event EventHandler? ActivityReady;

    public event EventHandler? OnLogout;

    /// <summary>
    /// Raised when the student leaves the scene. Its machines, routines and input have stopped, and nothing of what was done there has been
    /// cleared: whoever still has some of it keeps it now.
    /// </summary>
    public event EventHandler? OnLeave;

    /// <summary>Raised before the scenes change, and after.</summary>
    public event EventHandler<SceneArgs>? OnSceneChange;
    public event EventHandler? OnSceneLoaded;

    public event EventHandler? OnPause, OnPauseEnd;

    /// <summary>Raised when a key or button was pressed anywhere.</summary>
    public event EventHandler? OnInput;

    /// <summary>Raised when the student has done nothing for a while, and hears the task again.</summary>
    public event EventHandler? OnTimeout;

    public event EventHandler<LoginArgs>? OnLogin;
    public event EventHandler<LoginFailedArgs>? OnLoginFail;
    public event EventHandler<SessionEndArgs>? OnSessionEnd;
    public event EventHandler<SettingsResponse>? OnSettingsChanged;
    public event EventHandler<InputArgs>? OnInputStateChanged;
    public event EventHandler<ProductArgs>? OnProductSelected;
    public event EventHandler<GenericEventArgs<GameState>>? OnStateChanged;

    /// <summary>Raised when the list of activities can be read.</summary>
    public event EventHandler? MetaLoaded;

    public event EventHandler? OnFlagsEvaluated;
    public event EventHandler<AutomationStateArgs>? OnAutomationStateChanged;

    public void Interupt() => Skip.RaiseEvent(this, EventArgs.Empty);

    /// <summary>Lets the topmost open screen go back. If none is open, the listeners are told.</summary>
    public void InvokeNavigateBack()
    {
        if (!Overlay.TakeBack()) NavigateBack.RaiseEvent(this, EventArgs.Empty);
    }

    public void FireRewardLeft() => RewardLeft.RaiseEvent(this, EventArgs.Empty);
    public void LoginComplete() => OnLogin.RaiseEvent(this, new(SessionData.Instance.StudentName));
    public void LoginFailed(ShellMessage errorMsg) => OnLoginFail.RaiseEvent(this, new(errorMsg));
    public void InvokeSettingsChanged(SettingsResponse settings) => OnSettingsChanged.RaiseEvent(this, settings);

    public void InputStateChanged(bool disabled, bool preservePauseTimer) =>
        OnInputStateChanged.RaiseEvent(this, new() { Disabled = disabled, PreservePauseTimer = preservePauseTimer });

    public void InvokeProductSelected(Product product) =>
        OnProductSelected.RaiseEvent(this, new(product, SessionData.Instance.SessionTime));

    public void InvokeMetaLoaded() => MetaLoaded.RaiseEvent(this, EventArgs.Empty);
    public void InvokeFlagsEvaluated() => OnFlagsEvaluated.RaiseEvent(this, EventArgs.Empty);

    public void InvokeAutomationStateChanged(AutomationUpdateState automationState, string optionalMessage) =>
        OnAutomationStateChanged.RaiseEvent(this, new(automationState, optionalMessage));

    internal void InvokeActivityComplete() => ActivityComplete.RaiseEvent(this, EventArgs.Empty);
    internal void InvokeActivityReady() => ActivityReady.RaiseEvent(this, EventArgs.Empty);
    internal void InvokeLogout() => OnLogout.RaiseEvent(this, EventArgs.Empty);
    internal void InvokeLeave() => OnLeave.RaiseEvent(this, EventArgs.Empty);

    internal void InvokeSceneChange(string nextScene) =>
        OnSceneChange.RaiseEvent(this, new() { PreviousScene = Scenes.Active.Name, NextScene = nextScene });

    internal void InvokeSceneLoaded() => OnSceneLoaded.RaiseEvent(this, EventArgs.Empty);
    internal void InvokePause() => OnPause.RaiseEvent(this, EventArgs.Empty);
    internal void InvokePauseEnd() => OnPauseEnd.RaiseEvent(this, EventArgs.Empty);
    internal void InvokeInput() => OnInput.RaiseEvent(this, EventArgs.Empty);
    internal void InvokeTimeout() => OnTimeout.RaiseEvent(this, EventArgs.Empty);
    internal void InvokeSessionEnd(SessionEndingStatus status) => OnSessionEnd.RaiseEvent(this, new(status));
    internal void InvokeStateChanged(GameState state) => OnStateChanged.RaiseEvent(this, new() { Value = state });
}
