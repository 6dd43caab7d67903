using System.Globalization;
using NV.Effects;
using NV.Input;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// The frame around every screen: the bar with its buttons, and bars beside the play area. It has all screens that lie over the
/// activities, and leads from one activity to the next. It lasts for the whole run.
/// </summary>
public partial class NavBarManager : Component
{
    const int LongestBoosterBits = 8;

    // Where things are

    /// <summary>Holds the screens that lie over everything.</summary>
    internal SceneObject _navBarScale;
    internal Canvas _canvas;
    internal Rectangle _navBar;
    internal Image _navBarImage, _leftBarImage, _rightBarImage, _topBarImage, _centerButtonBackground;
    internal Rectangle _leftBar, _rightBar, _topBar;

    // Buttons

    internal SceneObject _navBarButtons, _centerButtonInlayParent, _standardPanel, _rewardsPanel;

    /// <summary>The buttons of the bar. "Timeout" repeats the instruction, as the idle time-out does.</summary>
    internal Clickable _pauseButton, _settingsButton, _timeoutButton, _nextButton, _translateInstructionButton, _replayActivityButton,
        _rewardsShopButton;
    internal Sprite _centerButtonIcon, _nextHalo;
    internal Group _centerButton;
    internal Picture _nextStepSprite, _checkmarkSprite, _nextActivitySprite, _exitSprite, _editSprite, _closeSprite;
    internal string _nextStepText = "Next Step", _checkmarkText = "Submit", _nextActivityText = "Next Activity", _exitText = "Exit",
        _editText = "Edit", _closeText = "Close";

    // What is told on the bar

    internal Label _studentName, _boosterBitsText, _levelText;
    internal Slider _levelSlider;

    // What belongs to it

    internal RecordModuleManager _recordModuleManager;
    internal KeyboardManager _keyboardManager;
    internal StudentRatingManager _studentRatingManager;
    internal AssistModeManager _assistModeManager;

    internal SceneObject _presentationModeUI;
    internal Clickable _presentationModeExit;
    internal Color _presentationThemeColor = Color.White;

    static readonly ManagerInstance<NavBarManager> _instance = new();

    readonly RewardsData _rewardsData = Singleton<RewardsData>.Instance;
    Picture? _translateInstructionStartingButtonSprite;
    Sprite? _translateButtonImage;
    ScreenReaderElement _centerButtonAccessibility = null!;

    public enum NavBarView { STANDARD, MUSEUM_ACTIVITY }
    public enum NextButtonStyle { NEXT_STEP, NEXT_ACTIVITY, SUBMIT, EXIT, EDIT, CLOSE }

    public static NavBarManager? Instance => _instance.Value;

    /// <summary>Whether a light behind the next button says that it matters most.</summary>
    public bool NextGlows { set => _nextHalo.IsOn = value; }

    public Clickable nextButton => _nextButton;
    public Clickable NavbarNextButton => _nextButton;
    public Clickable NavbarReplayInstructionButton => _timeoutButton;
    public Clickable NavbarPauseButton => _pauseButton;
    public Clickable NavbarSettingsButton => _settingsButton;
    public Clickable NavbarTranslateInstructionButton => _translateInstructionButton;
    public Clickable NavbarReplayActivityButton => _replayActivityButton;
    public Clickable NavbarResumeButton => _pauseScreenManager._resumeButton;
    public Clickable ShopButton => _rewardsShopButton;
    public StudentRatingManager StudentRatingManager => _studentRatingManager;
    public AssistModeManager AssistModeManager => _assistModeManager;
    public KeyboardManager KeyboardManager => _keyboardManager;
    public RecordModuleManager RecordModuleManager => _recordModuleManager;

    public bool TimedOutButtonEnabled { get => _timeoutButton.Enabled; set => _timeoutButton.Enabled = value; }
    public bool TranslateButtonEnabled { get => _translateInstructionButton.Enabled; set => _translateInstructionButton.Enabled = value; }

    public void ShowNavBarInterface(bool shouldShowCenterButtonInlay)
    {
        _navBarButtons.IsActive = true;
        if (shouldShowCenterButtonInlay) _centerButtonInlayParent.IsActive = true;
    }

    public void HideNavBarInterface(bool shouldHideCenterButtonInlay)
    {
        _navBarButtons.IsActive = false;
        if (shouldHideCenterButtonInlay) _centerButtonInlayParent.IsActive = false;
    }

    public void ChangeCenterButtonSprite(NextButtonStyle style)
    {
        if (_nextButton.IsKept) return;
        (Picture, string, string)? look = style switch
        {
            NextButtonStyle.NEXT_STEP => (_nextStepSprite, _nextStepText, "green arrow"),
            NextButtonStyle.NEXT_ACTIVITY => (_nextActivitySprite, _nextActivityText, "green arrow"),
            NextButtonStyle.SUBMIT => (_checkmarkSprite, _checkmarkText, "green check"),
            NextButtonStyle.EXIT => (_exitSprite, _exitText, ""),
            NextButtonStyle.EDIT => (_editSprite, _editText, ""),
            NextButtonStyle.CLOSE => (_closeSprite, _closeText, ""),
            _ => null,
        };
        if (look is not var (picture, text, said)) return;
        _centerButtonIcon.Picture = picture;
        (_centerButtonAccessibility.Text, _centerButtonAccessibility.Look) = (text, said);
    }

    /// <summary>Forgets the last instruction: until there is a new one, nothing can be repeated or translated.</summary>
    internal void ForgetInstruction()
    {
        if (AudioManager.Instance is { } audio) (audio.TimeoutAudio, audio.TranslateAudio) = (null, null);
        TimedOutButtonEnabled = TranslateButtonEnabled = false;
    }

    public string GetCenterButtonStyleName() => _centerButtonIcon.Picture?.Name ?? "";

    public void ChangeNavBarView(NavBarView view)
    {
        if (!Enum.IsDefined(view)) return;
        _rewardsPanel.IsActive = view == NavBarView.MUSEUM_ACTIVITY;
        _standardPanel.IsActive = view == NavBarView.STANDARD;
    }

    public NavBarView GetNavBarView() => _standardPanel.IsActive ? NavBarView.STANDARD : NavBarView.MUSEUM_ACTIVITY;

    public void EnableSettingsMenuButton(bool enabled) => _settingsButton.Object.IsActive = enabled;

    /// <summary>A number that is too long for its place loses its end.</summary>
    public void UpdateBoosterBits(int boosterBits)
    {
        var text = boosterBits.ToString("N0", CultureInfo.InvariantCulture);
        _boosterBitsText.Text = text.Length > LongestBoosterBits ? text[..LongestBoosterBits] + ".." : text;
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        _pauseButton.PointerClick += OpenPauseMenu;
        _settingsButton.PointerClick += OpenSettingsMenu;
        _timeoutButton.PointerClick += TimeoutButtonClicked;
        _translateInstructionButton.PointerClick += TranslateClicked;
        _pauseScreenManager.OnPresentationModeClicked += PresentationModeStart;
        _presentationModeExit.PointerClick += PresentationModeEnd;
        _rewardsData.BoosterBitsChanged += OnBoosterBitsChanged;
        if (_nextButton.Get<ScreenReaderElement>() == null) Log.Error("Missing center accessibility button component. Adding it now.");
        _centerButtonAccessibility = _nextButton.Object.GetOrAdd<ScreenReaderElement>();
    }

    protected override void SwitchedOn() => HideOverlays();

    protected override void Started()
    {
        var hub = GlobalEventManager.Instance!;
        hub.OnSceneChange += ResetNavBarStates;
        hub.OnSceneLoaded += ClearHideScreen;
        hub.ActivityComplete += LeadOn;
        hub.OnInputStateChanged += OnInputStateChanged;
        hub.OnLogin += OnLogin;
        hub.OnProductSelected += OnProductSelected;
        hub.OnLoginFail += OnLoginFail;
        hub.OnFlagsEvaluated += OnFlagsEvaluated;
        hub.OnLogout += OnLogout;
        hub.OnSessionEnd += SessionEnds;
        AudioManager.Instance!.AudioQueued += OnAudioQueued;
        OnBoosterBitsChanged(this, EventArgs.Empty);
        _translateButtonImage = _translateInstructionButton.Object.GetBelow<Sprite>(withInactive: true);
        _translateInstructionStartingButtonSprite = _translateButtonImage.Live?.Picture;
        ShowStudent("");
        DisableButtons();
        ChangeCenterButtonSprite(NextButtonStyle.SUBMIT); // as every activity begins
        _translateInstructionButton.Object.IsActive = false;
    }

    protected override void LateUpdate() => FitFrame();

    protected override void Destroyed()
    {
        _rewardsData.BoosterBitsChanged -= OnBoosterBitsChanged;
        if (AudioManager.Instance is { } audio) audio.AudioQueued -= OnAudioQueued;
        if (GlobalEventManager.Instance is not { } hub) return;
        hub.OnSceneChange -= ResetNavBarStates;
        hub.OnSceneLoaded -= ClearHideScreen;
        hub.ActivityComplete -= LeadOn;
        hub.OnInputStateChanged -= OnInputStateChanged;
        hub.OnLogin -= OnLogin;
        hub.OnProductSelected -= OnProductSelected;
        hub.OnLoginFail -= OnLoginFail;
        hub.OnFlagsEvaluated -= OnFlagsEvaluated;
        hub.OnLogout -= OnLogout;
        hub.OnSessionEnd -= SessionEnds;
    }

    void DisableButtons()
    {
        foreach (var button in (Clickable?[])[_timeoutButton, _nextButton, _translateInstructionButton, _replayActivityButton, _pauseButton,
            _recordModuleManager._replayRecordingButton])
        {
            if (button == null) continue;
            RemoveHighlights(button.Object);
            button.Enabled = false;
        }
    }

    static void RemoveHighlights(SceneObject button)
    {
        foreach (var highlight in (Component?[])[button.Get<SwapColor>(), button.Get<PulseScale>(), button.Get<OutlineSprite>()])
            highlight?.IsOn = false;
    }

    void OnInputStateChanged(object? sender, InputArgs args)
    {
        var audio = AudioManager.Instance!;
        TimedOutButtonEnabled = !args.Disabled && audio.HasTimeoutAudio;
        TranslateButtonEnabled = !args.Disabled && audio.HasTranslationAudio;
    }

    void OnAudioQueued(object? sender, AudioEventArgs args)
    {
        if (args.AudioChannel != AudioChannel.Instruction || Clickable.InputDisabled) return;
        TranslateButtonEnabled = AudioManager.Instance!.HasTranslationAudio;
        TimedOutButtonEnabled = true;
    }

    void TimeoutButtonClicked(object? sender, PointerEventArgs args)
    {
        AudioManager.Instance!.PlayTimeoutAudio();
        Machines.Broadcast("TimedOut");
    }

    void TranslateClicked(object? sender, PointerEventArgs args)
    {
        LogHandler.ForceLog(new() { Message = "Translate button pressed." });
        AudioManager.Instance!.PlayTranslation();
        Machines.Broadcast("NavBarTranslateClicked");
    }

    void OnBoosterBitsChanged(object? sender, EventArgs args)
    {
        _levelText.Text = _rewardsData.Level.ToString(CultureInfo.InvariantCulture);
        _levelSlider.Value = _rewardsData.PercentageOfNextLevelCompleted;
        UpdateBoosterBits(_rewardsData.BoosterBits);
    }
}
