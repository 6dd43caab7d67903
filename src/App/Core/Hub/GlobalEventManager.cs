using Manager;
using NV.Input;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// The hub of the application. It tells all parts what happens, and passes their requests on to the classes behind it. A part that needs
/// only one of these classes may use that directly.
/// </summary>
public class GlobalEventManager : HubEvents
{
    static readonly ManagerInstance<GlobalEventManager> _instance = new();
    static readonly PerRun<Action<GlobalEventManager>?> _waiting = new();

    readonly GamePause _pause;

    public GlobalEventManager()
    {
        States = new(this);
        _pause = new(this, States);
        Departure = new(this, _pause);
        Activities = new(this, States, Departure);
        Ending = new(this, States, _pause, Departure, Activities);
    }

    public static GlobalEventManager? Instance => _instance.Value;

    internal GameStates States { get; }
    internal Departure Departure { get; }
    internal ActivityChanges Activities { get; }
    internal SessionEnding Ending { get; }

    /// <summary>Whether a developer has given the password, so that the administrator keys work.</summary>
    public bool IsAdmin { get; set; }

    public GameState GameplayState => States.Top;

    /// <summary>
    /// Whether the game is paused, even if something else lies on top of the pause: troubleshooting, a failure, or a teacher who shows the
    /// activity.
    /// </summary>
    public bool IsPaused => States.HavePause;

    public bool InputEnabled { get => !Clickable.InputDisabled; set => Clickable.InputDisabled = !value; }

    /// <summary>Calls back with the hub, at once or as soon as it is created. For services that may be made before it.</summary>
    public static void WhenPresent(Action<GlobalEventManager> callback)
    {
        if (Instance is { } hub) callback(hub);
        else _waiting.Value += callback;
    }

    public void PushState(GameState state) => States.Push(state);
    public GameState PopState(bool fireEvent) => States.Pop(fireEvent);

    /// <summary>Leaves the top state, whatever it is.</summary>
    /// <param name="mustBe">Only for the reader of the call: which state should be on top.</param>
    public GameState PopAndAssert(GameState mustBe) => PopState(true);

    /// <summary>Replaces what the application is doing. Open screens stay, with their pause.</summary>
    public GameState SwapState(GameState state)
    {
        var left = GameplayState;
        States.Enter(state);
        return left;
    }

    public void Pause() => _pause.Begin();
    public void Resume() => _pause.End();

    public void ChangeActivity(string activity, int dataset, int timesThrough, Language language,
        Dictionary<string, string>? activitySpecificData) =>
        Activities.Begin(activity, dataset, timesThrough, language, activitySpecificData);

    /// <summary>Goes to the activity that the session data names.</summary>
    /// <param name="forceLoad">Also from a reward screen at once.</param>
    public void ChangeActivity(bool forceLoad) => Activities.Begin(forceLoad);

    /// <summary>Goes to the scene whose content was fetched, or is being fetched.</summary>
    public void LoadNextScene() => Activities.Place();

    public void FetchNextActivity() => Start(NetworkRequestManager.Instance!.FetchNextActivity());

    /// <summary>Whether the student is elsewhere than on a reward screen.</summary>
    public bool RewardSceneNameCheck() => !OwnScenes.IsReward(Scenes.Active.Name);

    /// <summary>Completes the activity, unless the student has left it.</summary>
    public void FireActivityComplete()
    {
        if (Departure.HasLeft || ActivityPlay.Latest.IsOver) return;
        SavedProgress.Forget();
        InvokeActivityComplete(); // the coins are counted
        ActivityPlay.Complete();
    }

    /// <inheritdoc cref="SessionEnding.Logout"/>
    public void Logout(bool clearAuthSession, bool returnToProductSelection) => Ending.Logout(clearAuthSession, returnToProductSelection);

    public void GoToEndOfSessionScreen(SessionEndingStatus status) => Ending.GoToFarewell(status);

    /// <summary>
    /// A launch address that arrives while a student is at work signs the student out, and takes effect with the next sign-in.
    /// </summary>
    public void UrlChanged(object? sender, UrlArgs args)
    {
        if (Scenes.Loaded.Count == 0 || Scenes.Loaded[0].Name == OwnScenes.Start) return;
        AutomationServerManager.Instance.Live?.Disable();
        Logout(true, false);
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        if (Get<UrlParameterProvider>() is { } provider) provider.OnUrlChange += UrlChanged;
        Callbacks.Run(_waiting.Value, this);
        _waiting.Value = null;
    }

    protected override void Started() => PushState(GameState.Login);
    protected override void Update() => HubKeys.Read(this);
}
