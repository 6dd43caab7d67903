#pragma warning disable CS0067 // the hub is being written
using NV.Cloud.DTO;

namespace NV.Managers;

/// <summary>The event hub of the application, and the keeper of what it is doing.</summary>
public class GlobalEventManager : Component
{
    static readonly ManagerInstance<GlobalEventManager> _instance = new();
    static readonly PerRun<Action<GlobalEventManager>?> _waiting = new();

    public event EventHandler? Skip, NavigateBack, ActivityComplete, ActivityReady, OnLogout, OnSceneLoaded, OnPause, OnPauseEnd, OnInput, MetaLoaded, OnFlagsEvaluated;
    public event EventHandler<SceneArgs>? OnSceneChange;
    public event EventHandler<LoginArgs>? OnLogin;
    public event EventHandler<LoginFailedArgs>? OnLoginFail;
    public event EventHandler<SessionEndArgs>? OnSessionEnd;
    public event EventHandler<SettingsResponse>? OnSettingsChanged;
    public event EventHandler<InputArgs>? OnInputStateChanged;
    public event EventHandler<ProductArgs>? OnProductSelected;
    public event EventHandler<GenericEventArgs<GameState>>? OnStateChanged;
    public event EventHandler<AutomationStateArgs>? OnAutomationStateChanged;

    public static GlobalEventManager? Instance => _instance.Value;

    /// <summary>Calls back with the hub: at once, or when it is created. For services that may be made before it.</summary>
    public static void WhenPresent(Action<GlobalEventManager> callback)
    {
        if (Instance is { } hub) callback(hub);
        else _waiting.Value += callback;
    }

    public bool IsPaused => false;

    public void ChangeActivity(bool forceLoad) { }
    public void GoToEndOfSessionScreen(SessionEndingStatus status) { }
    public void LoginFailed(string errorMsg) { }
    public void InvokeMetaLoaded() => MetaLoaded.RaiseEvent(this, EventArgs.Empty);

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        Callbacks.Run(_waiting.Value, this);
        _waiting.Value = null;
    }
}
