using NV.Input;

namespace NV.Managers;

/// <summary>The screens that lie over the activities: they come with the bar and are opened through it.</summary>
public partial class NavBarManager
{
    /// <summary>Covers everything from one scene to the next.</summary>
    internal SceneObject LoadingOverlay;
    internal SceneObject LoadingSpinner;
    internal TestingReminder _testingReminder;
    internal PauseScreenManager _pauseScreenManager;
    internal SettingsMenuManager _settingsMenuManager;
    internal Attribution AttributionPrefab;
    internal TimeOutScreenManager _timeoutScreen;
    internal AutoPlayDialog _autoPlayEnabledMenu;
    internal ForcedPopupUI _forcedPopup;
    internal PasswordBox _passwordBox;
    internal SceneObject _developerTools;
    TechnicalDetailsManager? _technicalDetails;
    DevMenu? _devMenu;

    /// <summary>Darkens what lies behind the open screen on top, and keeps pointers from it.</summary>
    internal SceneObject _veil;

    public event Action? OnAutoplayMenuClosed;

    public SettingsMenuManager SettingsMenuManager => _settingsMenuManager;
    public TimeOutScreenManager TimeoutScreen => _timeoutScreen;

    public bool IsPauseMenuOpen() => _pauseScreenManager.IsOpen;
    public void ClosePauseMenu(object? sender, EventArgs args) => _pauseScreenManager.Close(() => _pauseButton.IsOn = true);

    public void GoToTimeoutScreen() => TimeoutScreen.Open();
    public void OpenAttributionTab() => AttributionPrefab.Open();

    public void GoToTechnicalDetailsScreen() =>
        (_technicalDetails.Live ?? (_technicalDetails = MakeOverlay<TechnicalDetailsManager>("Prefabs/TechnicalDetails")))
            .Open();

    public DevMenu DevMenu => _devMenu.Live ?? (_devMenu = Make<DevMenu>("Prefabs/DevMenu", _developerTools));
    public void CloseDevMenu() => _devMenu.Live?.PopAll(this, EventArgs.Empty);
    public void GoToAutomatiohModeScreen() => DevMenu.GoToAutomationMode();

    public void OpenAutoplayMenu()
    {
        _autoPlayEnabledMenu.Open();
        _autoPlayEnabledMenu.OnClose += TellAutoplayMenuClosed;
    }

    public void CloseAutoplayMenu() => _autoPlayEnabledMenu.Close();
    public bool IsAutoplayDialogOpen() => _autoPlayEnabledMenu.IsOpen;

    public void ShowLoadingSpinner(bool show)
    {
        LoadingSpinner.IsActive = show;
        if (!show) MoveLoadingSpinner(0, 0);
    }

    public void MoveLoadingSpinner(float x, float y) => LoadingSpinner.LocalPosition = new(x, y, 0);

    public void ShowTestingReminder()
    {
        if (FlagManager.Instance is { } flags && flags.IsEnabled(FlagManager.FLAG_KEY_ENABLE_TESTING_REMINDER))
            _testingReminder.Object.IsActive = true;
    }

    public void HideTestingReminder() => _testingReminder.Object.IsActive = false;

    /// <summary>Makes a screen that few ever open, when it is first wanted.</summary>
    internal T MakeOverlay<T>(string template) where T : Overlay
    {
        var overlay = Make<T>(template, _navBarScale);
        overlay.Object.IsActive = false;
        return overlay;
    }

    static T Make<T>(string template, SceneObject place) where T : Component
    {
        var made = ProgramContent.Place(template);
        made.MoveTo(place, keepPlace: false);
        return made.Get<T>()!;
    }

    /// <summary>
    /// Hides the screens after all of them have been created: even while they are closed, they listen to the hub and take settings.
    /// </summary>
    void HideOverlays()
    {
        foreach (var overlay in (SceneObject[])[LoadingOverlay, LoadingSpinner, _veil, _testingReminder.Object, _pauseScreenManager.Object,
            _settingsMenuManager.Object, AttributionPrefab.Object, _timeoutScreen.Object, _autoPlayEnabledMenu.Object, _forcedPopup.Object,
            _presentationModeUI])
            overlay.IsActive = false;
        ChangeNavBarView(NavBarView.STANDARD);
    }

    void OpenPauseMenu(object? sender, PointerEventArgs args)
    {
        _pauseScreenManager.Open();
        _pauseButton.Get<NVButton>()?.NormalState();
    }

    void OpenSettingsMenu(object? sender, PointerEventArgs args)
    {
        SettingsMenuManager.Open();
        _settingsButton.Get<NVButton>()?.NormalState();
    }

    /// <summary>
    /// Closes all screens, so that nothing of a student's session, or of an activity that developers leave, stays open for the next one.
    /// </summary>
    internal void CloseScreens()
    {
        _pauseScreenManager.Close();
        SettingsMenuManager.Close();
        TimeoutScreen.Close();
        AttributionPrefab.Close();
        _technicalDetails.Live?.Close();
        _passwordBox.Hide();
    }

    void TellAutoplayMenuClosed() => Callbacks.Run(OnAutoplayMenuClosed);
}
