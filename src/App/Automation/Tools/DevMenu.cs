/*
 * Runs the developers' menu and its pages. Switching the component on or off slides the whole menu
 * in or out, while a stack of page names tells what is open inside it: PushState opens a page,
 * PopState closes the one on top, and PopAll is used before leaving for another scene. The log and
 * sound panels are not on that stack and are switched by their own buttons. Other managers do the
 * actual work of ending timers, changing activities or playing by itself, and several of them may
 * be absent, which the Live checks allow for.
 */
using NV.Input;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

/// <summary>
/// The developers' menu at the edge of the window: it skips, ends and interrupts, switches the auto-player, and leads to the other tools.
/// Developer mode is on while this component is. <see cref="PasswordBox"/> guards the way to it.
/// </summary>
public class DevMenu : Component
{
    /// <summary>
    /// These names are the marks on the stack; PushState and PopState must handle the same ones, or
    /// a page would open and not close.
    /// </summary>
    const string MainPage = "Main", WarpPage = "Warp";

    /// <summary>How far panels go away, and how long that takes.</summary>
    const float MenuAway = 220, WarpAway = 1500, MenuTime = 0.5f, WarpTime = 0.25f;

    static readonly Color _off = new(0.5f, 0.5f, 0.5f);
    static readonly ManagerInstance<DevMenu> _instance = new();

    internal Clickable _showHideButton, _warpClickable, _automationClickable, _skipActivity, _endTimers, _interupt, _timeout, _showLogs,
        _showAudio, _showModules, _showCharacters, _showTechnicalDetails, _showAutomationMode, _lockDevMenu;

    /// <summary>The area behind the warp page, which takes clicks beside it.</summary>
    internal Clickable _catchAll;
    internal DropDown _automationModeDropdown;
    internal Toggle _showFigures;
    internal SceneObject _menu, _menuLayout, _automationIcon, _audioPanels;
    internal DevMenuHandler _warpMenu;
    internal DevConsole _devConsole;
    internal Label _showHideText, _inputStateText, _memoryText, _fpsText;

    /// <summary>
    /// The open pages, the latest on top. Empty means that only the Show button is to be seen.
    /// </summary>
    readonly Stack<string> _state = new();

    /// <summary>The menu, once somebody has opened it.</summary>
    public static DevMenu? Instance => _instance.Value;

    static NavBarManager Bar => NavBarManager.Instance!;

    public void ToggleDevMode() => SetDevModeEnabled(!IsOn);

    public void SetDevModeEnabled(bool isActive)
    {
        // This does the visible part, as SwitchedOn and SwitchedOff move the menu.
        IsOn = isActive;
        if (isActive) LogHandler.Instance.Live?.DevModeEnabled();
        Log.Info("Dev Mode " + (isActive ? "Enabled" : "Disabled"));
    }

    public void PushState(string state)
    {
        // A page that is already on top is not pushed again, otherwise it would take two clicks to
        // close it.
        if (_state.TryPeek(out var top) && top == state) return;
        _state.Push(state);
        if (state == MainPage)
        {
            _showHideText.Text = "Hide";
            _menuLayout.IsActive = true;
            Slide(_menuLayout, 0, MenuTime, Ease.OutBack);
        }
        else if (state == WarpPage)
        {
            // The page is switched on before it slides, so that it can be seen coming.
            _catchAll.Object.IsActive = _warpMenu.Object.IsActive = true;
            Mark(_warpClickable, true);
            Slide(_warpMenu.Object, 0, WarpTime, Ease.OutQuad);
            // The fields are filled at each opening, so what was typed and not saved gives way to
            // the current settings.
            _warpMenu.LoadSettings();
            _warpMenu.PrepopulateBitsAndXP();
        }
    }

    /// <summary>
    /// Has the form of an event handler so that a click on the area behind the page can call it
    /// directly. With nothing open it does nothing.
    /// </summary>
    public void PopState(object? sender, EventArgs args)
    {
        if (!_state.TryPop(out var state)) return;
        if (state == MainPage)
        {
            _showHideText.Text = "Show";
            // The layout is switched off only when the slide has ended, so that it can be seen
            // leaving.
            Slide(_menuLayout, MenuAway, MenuTime, Ease.InBack).Then(() => _menuLayout.IsActive = false);
        }
        else if (state == WarpPage)
        {
            // The area behind goes at once, not after the slide, so the next click already reaches
            // the activity.
            _catchAll.Object.IsActive = false;
            Mark(_warpClickable, false);
            Slide(_warpMenu.Object, WarpAway, WarpTime, Ease.InQuad).Then(() => _warpMenu.Object.IsActive = false);
        }
    }

    public void PopAll(object? sender, EventArgs args)
    {
        while (_state.Count > 0) PopState(sender, args);
    }

    /// <summary>Skips the activity: all that is expected of the student counts as answered, and the reward follows.</summary>
    public void SkipActivityClick(object? sender, PointerEventArgs args)
    {
        if (!SessionData.Instance.SessionActive)
        {
            Log.Info("Can't skip this activity because we don't have a session.");
            return;
        }
        // The answers are filled in and the open screens closed while the activity is still the
        // current one; the change to the reward screen comes last.
        CompletedActivityBuilder.Instance.FakeScoringData();
        Bar.CloseScreens();
        PopAll(sender, args);
        LogHandler.Instance.Live?.Skip();
        GlobalEventManager.Instance!.ChangeActivity(ProductSetting.Instance.RewardScreenName, 0, 0, Language.None, null);
    }

    public void GoToAutomationMode()
    {
        // The auto-player and its sign are stopped and the session is ended before product and
        // scene change, so that it does not play on in the new scene.
        AutomationManager.Instance.Live?.IsOn = false;
        AnimateAutomation(false);
        GlobalEventManager.Instance!.Ending.EndSession();
        ProductSetting.Instance.Product = Product.NVW;
        GoTo(OwnScenes.Automation);
    }

    /// <summary>Lets the auto-player's sign turn while it plays.</summary>
    public void AnimateAutomation(bool active)
    {
        // A stopped tween leaves the sign at any angle and size, so both are reset before a new
        // turn starts from there.
        Tweens.Stop(_automationIcon);
        (_automationIcon.LocalAngle, _automationIcon.LocalScale, _automationIcon.IsActive) = (0, Vector3.One, active);
        Mark(_automationClickable, active);
        if (!active) return;
        // One full turn takes 2 s, while the size goes to 1.3 in 1.5 s and back again. Both run in
        // real time, so they go on while the game's time stands still.
        Tween.Spin(_automationIcon, -360, 2).Ease(Ease.Linear).Repeat().InRealTime();
        Tween.Scale(_automationIcon, 1.3f, 1.5f).Repeat(thereAndBack: true).InRealTime();
    }

    /// <param name="enable">Takes the lines with frame rate and memory away.</param>
    public void EnablePerformanceMetrics(bool enable) => _fpsText.Object.IsActive = _memoryText.Object.IsActive = !enable;

    public void EnableVideoLogging(bool enable) => EnginePreferencesProvider.Instance.SetBoolean(PreferenceKeys.VideoLogging, enable);

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        _showHideButton.PointerClick += ShowHide;
        _warpClickable.PointerClick += ShowWarpMenu;
        _catchAll.PointerClick += PopState;
        _automationClickable.PointerClick += ToggleAutomation;
        _automationModeDropdown.Changed += AutomationModeDropdownChanged;
        // The sense is turned round on purpose: a ticked box passes false, and
        // EnablePerformanceMetrics shows the lines on false.
        _showFigures.Changed += (_, isOn) => EnablePerformanceMetrics(!isOn);
        _skipActivity.PointerClick += SkipActivityClick;
        _endTimers.PointerClick += EndTimersOnPointerClick;
        _interupt.PointerClick += InteruptOnPointerClick;
        _timeout.PointerClick += TimeOutOnPointerClick;
        _showLogs.PointerClick += ShowLogsPointerClick;
        _showAudio.PointerClick += ShowAudioPointerClick;
        _showModules.PointerClick += (_, _) => GoTo(OwnScenes.ModuleBench);
        _showCharacters.PointerClick += (_, _) => GoTo(OwnScenes.CharacterBench);
        _showTechnicalDetails.PointerClick += ShowTechnicalDetailsPointerClick;
        _showAutomationMode.PointerClick += ShowAutomationModePointerClick;
        _lockDevMenu.PointerClick += LockDevMenuOnPointerClick;
        // The hub can outlive this menu, so Destroyed takes the handler off again.
        GlobalEventManager.Instance!.OnInputStateChanged += InputStateChanged;
        // The event tells only of changes, so the present state is shown once by hand.
        InputStateChanged(this, new() { Disabled = Clickable.InputDisabled });
        _menu.IsActive = _menuLayout.IsActive = _catchAll.Object.IsActive = _warpMenu.Object.IsActive = _automationIcon.IsActive =
            _audioPanels.IsActive = false;
        // Menu and layout each start 220 to the side, one inside the other. When the menu slides
        // to 0, only the Show button comes into sight, and the layout waits for its own slide.
        // Adding to the position keeps the height as it was laid out.
        _menu.Rectangle!.AnchoredPosition += new Vector2(MenuAway, 0);
        _menuLayout.Rectangle!.AnchoredPosition += new Vector2(MenuAway, 0);
        _warpMenu.Object.Rectangle!.AnchoredPosition += new Vector2(WarpAway, 0);
    }

    protected override void SwitchedOn()
    {
        _menu.IsActive = true;
        Slide(_menu, 0, MenuTime, Ease.OutQuad);
        // If the auto-player is already on when the menu comes in, its sign has to be started
        // here, since no click on the button did it.
        if (AutomationManager.Instance is not { IsOn: true }) return;
        Log.Info("Automation self-activated");
        AnimateAutomation(true);
    }

    protected override void SwitchedOff()
    {
        // The panel may already be destroyed when this is called, and then there is nothing left
        // to slide.
        if (_menu.Live is not { } menu) return;
        PopAll(this, EventArgs.Empty);
        _devConsole.Hide();
        _audioPanels.IsActive = false;
        // Hiding the panels does not touch the marks on their buttons, so these are cleared by
        // hand.
        Mark(_showLogs, false);
        Mark(_showAudio, false);
        Slide(menu, MenuAway, MenuTime, Ease.OutQuad).Then(() => menu.IsActive = false);
    }

    protected override void Update()
    {
        // Nothing is measured while the layout is hidden, and below that each text is filled only
        // if it is shown.
        if (!_menuLayout.IsActive) return;
        if (_memoryText.Object.IsActive)
        {
            int total = Device.TotalMemory, used = Device.UsedMemory;
            _memoryText.Text = $"Total: {total} MB, Used: {used} MB, Free: {total - used} MB";
        }
        if (_fpsText.Object.IsActive) _fpsText.Text = FrameRateLogger.Instance.Live?.GetFrameRateStats() ?? "";
    }

    protected override void Destroyed()
    {
        // The hub may be gone first, so it is tested here instead of being taken for granted as in
        // Created.
        if (GlobalEventManager.Instance is { } hub) hub.OnInputStateChanged -= InputStateChanged;
    }

    /// <summary>A slide takes the place of one that goes on, so that what comes back is not hidden by its going.</summary>
    static Tween Slide(SceneObject panel, float to, float seconds, Ease ease) =>
        Tween.MoveAnchored(panel, Axis.X, to, seconds).Ease(ease).InRealTime();

    /// <summary>Shows whether what a button stands for is on.</summary>
    static void Mark(Clickable button, bool isOn) => button.Object.Child("On")!.IsActive = isOn;

    void GoTo(string scene)
    {
        // ChangeActivity is called without an activity below, so the session must name the scene
        // and its dataset before that.
        SessionData.Instance.SetActivity(scene);
        SessionData.Instance.SetDataset(1);
        GlobalEventManager.Instance!.ChangeActivity(forceLoad: true);
        Bar.CloseScreens();
        PopAll(this, EventArgs.Empty);
    }

    void ShowHide(object? sender, PointerEventArgs args)
    {
        // Closes one page at a time: with the warp page open over the main page, the first click
        // closes the warp page and the second the menu.
        if (_state.Count > 0) PopState(sender, args);
        else PushState(MainPage);
    }

    /// <summary>
    /// A second click does not close the page, because PushState finds it on top already; a click
    /// beside it or on the Show button does.
    /// </summary>
    void ShowWarpMenu(object? sender, PointerEventArgs args) => PushState(WarpPage);
    void AutomationModeDropdownChanged(object? sender, int choice) => AutomationManager.Instance.Live?.SetAutomationModeFromInt(choice);
    void EndTimersOnPointerClick(object? sender, PointerEventArgs args) => TimerManager.Instance.Live?.ForceAllTimeout();
    void InteruptOnPointerClick(object? sender, PointerEventArgs args) => GlobalEventManager.Instance!.Interupt();
    void TimeOutOnPointerClick(object? sender, PointerEventArgs args) => TimerManager.Instance.Live?.ForceTimeout();
    void ShowTechnicalDetailsPointerClick(object? sender, PointerEventArgs args) => Bar.GoToTechnicalDetailsScreen();
    void ShowAutomationModePointerClick(object? sender, PointerEventArgs args) => Bar.GoToAutomatiohModeScreen();

    void ShowLogsPointerClick(object? sender, PointerEventArgs args)
    {
        _devConsole.ToggleVisibility();
        // The mark is read back from the console after the switch, so the two cannot disagree.
        Mark(_showLogs, _devConsole.IsVisible);
    }

    void ShowAudioPointerClick(object? sender, PointerEventArgs args)
    {
        _audioPanels.IsActive = !_audioPanels.IsActive;
        Mark(_showAudio, _audioPanels.IsActive);
    }

    void LockDevMenuOnPointerClick(object? sender, PointerEventArgs args)
    {
        // Switching off only puts the menu away; the password box has to withdraw its permission
        // as well.
        SetDevModeEnabled(false);
        Bar._passwordBox.Unauthorize();
    }

    void ToggleAutomation(object? sender, PointerEventArgs args)
    {
        // The sign's visibility serves as the on/off state, so whatever starts or stops the
        // auto-player must also call AnimateAutomation, or the next click would go the wrong way.
        var isOn = !_automationIcon.IsActive;
        Log.Info($"Automation active: {isOn}");
        AnimateAutomation(isOn);
        AutomationManager.Instance.Live?.IsOn = isOn;
    }

    /// <summary>
    /// A blocked input is shown grey and struck through, a working one white.
    /// </summary>
    void InputStateChanged(object? sender, InputArgs args) => (_inputStateText.Text, _inputStateText.Color) = args.Disabled
        ? ("<s>Input Disabled</s>", _off) : ("Input Enabled", Color.White);
}
