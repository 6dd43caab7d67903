using System.Globalization;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// What the pause button opens: who plays what, and the ways out. A teacher can move it out of sight to show the activity, which
/// stays paused.
/// </summary>
public class PauseScreenManager : Overlay
{
    const float TweenTime = 0.5f;

    internal Clickable _resumeButton, _logoutButton, _presentationModeButton, _troubleshootingButton, _attributionButton;
    internal ShellText _logoutButtonTextGO;
    internal Rectangle _pauseOverlayRoot;
    internal float _presentationModeTweenHeight = 6;
    internal ShellText _studentDetail, _activtyDetail, _productVersionText, _mediaVersionText, _studentState, _sessionTime,
        _sessionTimePast7Days;
    internal Vector3 _basePosition = new(0, 0, -20);

    /// <summary>The voice of the screen, silent once the student goes on, and while a teacher shows the activity.</summary>
    internal ScreenVoice _voice;

    readonly SessionData _sessionData = SessionData.Instance;
    bool _inPresentationMode, _isClosing;
    float _wayOut;
    Action? _onClosed;

    public event Action? OnPresentationModeClicked;

    public bool IsOpen => _pauseOverlayRoot.Object.IsActive;

    protected override SceneObject? MainButton => _resumeButton.Object;
    protected override bool HasVeil => !_inPresentationMode;
    protected override SceneObject? KeyArea => _inPresentationMode ? NavBarManager.Instance!._presentationModeUI : base.KeyArea;

    public void Open()
    {
        if (IsOpen) return;
        _studentState.Object.IsActive = DevMenu.Instance is { IsOn: true };
        _studentState.Text = ShellTexts.With($"State: {StudentStateManager.Instance.Live?.CurrentStateAsString}");
        _logoutButtonTextGO.Text = ShouldUserLogout() ? "Logout" : "Back to Home";
        _voice.IsOn = true;
        Enter(_pauseOverlayRoot.Object);
        _logoutButton.Enabled = _sessionData.UserName != "";
        _studentDetail.Text = _sessionData.UserName == "" ? "" : Label.Plain($"{_sessionData.StudentName} - {_sessionData.UserName}");
        _activtyDetail.Text = $"{(_sessionData.Activity != "" ? _sessionData.Activity : Scenes.Active.Name)}: {_sessionData.DataSetNum}";
        var preferences = EnginePreferencesProvider.Instance;
        _productVersionText.Text = ShellTexts.With($"Version: {preferences.GetString(PreferenceKeys.AppVersion)}");
        _mediaVersionText.Text = ShellTexts.With($"Media Version: {preferences.GetString(PreferenceKeys.MediaVersion)}");
        ShowMinutes();
        if (_isClosing) return; // whoever heard of the pause wants none
        Move(1, new(_basePosition.X, _basePosition.Y - 3, _pauseOverlayRoot.Object.Position.Z));
    }

    /// <param name="onComplete">Once it has gone; not called when it was not open.</param>
    public void Close(Action? onComplete = null)
    {
        if (!IsOpen) return;
        _onClosed += onComplete;
        if (_isClosing) return;
        if (_inPresentationMode)
        {
            NavBarManager.Instance!.PresentationModeEnd(this, new()); // which closes this screen, too
            return;
        }
        _isClosing = true;
        _voice.IsOn = false;
        Move(0, Object.Position + new Vector3(-3.5f, -2.75f, 0)).Then(HasClosed);
    }

    public void PresentationModeCloseClicked(object? sender, EventArgs args)
    {
        if (!_inPresentationMode) return;
        _inPresentationMode = false;
        _pauseOverlayRoot.Object.Position -= new Vector3(0, _wayOut, 0);
        GlobalEventManager.Instance!.States.Leave(GameState.TeacherMode);
        Close();
    }

    /// <summary>Whether to sign the student out, as there is no other product to go back to.</summary>
    public bool ShouldUserLogout() => AvailableProducts.Instance.TotalNumberOfEnabledInternalProducts < 2;

    public void Login(object? sender, PointerEventArgs args) => GlobalEventManager.Instance!.LoginComplete();

    protected override void GoBack() => Close();

    protected override void Created()
    {
        _resumeButton.PointerClick += OnClose;
        _logoutButton.PointerClick += Logout;
        _presentationModeButton.PointerClick += PresentationModeOpenClicked;
        _troubleshootingButton.PointerClick += OpenTroubleshootingDialog;
        _attributionButton.PointerClick += OpenAttribution;
    }

    Tween Move(float scale, Vector3 place)
    {
        var root = _pauseOverlayRoot.Object;
        Tween.Scale(root, scale, TweenTime).InRealTime();
        return Tween.Move(root, place, TweenTime).InRealTime();
    }

    void HasClosed()
    {
        _isClosing = false;
        Leave();
        var onClosed = _onClosed;
        _onClosed = null;
        Callbacks.Run(onClosed);
    }

    void ShowMinutes()
    {
        _sessionTime.Text = _sessionTimePast7Days.Text = "";
        if (FlagManager.Instance is not { } flags || !flags.IsEnabled(FlagManager.FLAG_KEY_SESSION_TIME_UI)) return;
        var times = SessionTimes.Instance;
        var isInSession = times.SessionStartTime != default;
        if (!isInSession && !OwnScenes.IsFarewell(Scenes.Active.Name))
        {
            _sessionTime.Text = _sessionTimePast7Days.Text = "Unable to get session start time";
            return;
        }
        var counted = isInSession ? times.SessionElapsedTime.TotalSeconds : 0;
        var usage = SessionManager.Instance;
        _sessionTime.Text = ShellTexts.With($"Daily Minutes: {Minutes(usage?.DailySessionTime ?? 0)}");
        _sessionTimePast7Days.Text = ShellTexts.With($"Weekly Minutes: {Minutes(usage?.SessionTimeToDate ?? 0)}");

        string Minutes(int seconds) => Math.Floor((counted + seconds) / 60).ToString(CultureInfo.InvariantCulture);
    }

    void PresentationModeOpenClicked(object? sender, PointerEventArgs args)
    {
        if (_inPresentationMode || _isClosing) return;
        Callbacks.Run(OnPresentationModeClicked);
        GlobalEventManager.Instance!.PushState(GameState.TeacherMode);
        _inPresentationMode = true;
        _voice.IsOn = false;
        ShowTop();
        Focus.Set(NavBarManager.Instance!._presentationModeExit.Object, Focus.IsShown);
        _wayOut = Math.Max(_presentationModeTweenHeight, HeightSeen());
        Tween.Move(_pauseOverlayRoot.Object, Object.Position + new Vector3(0, _wayOut, 0), TweenTime).InRealTime();
    }

    /// <summary>How high the part of the world is that is seen: square and upright windows show more than the play area.</summary>
    float HeightSeen() => Object.GetAbove<Canvas>()?.Camera.Live is { } camera
        ? camera.ViewportToWorld(Vector2.UnitY).Y - camera.ViewportToWorld(Vector2.Zero).Y : 0;

    void OnClose(object? sender, PointerEventArgs args) => Close();
    void OpenTroubleshootingDialog(object? sender, PointerEventArgs args) => NavBarManager.Instance!.GoToTechnicalDetailsScreen();
    void OpenAttribution(object? sender, PointerEventArgs args) => NavBarManager.Instance!.OpenAttributionTab();

    void Logout(object? sender, PointerEventArgs args)
    {
        var isLeaving = ShouldUserLogout();
        Close();
        GlobalEventManager.Instance!.Logout(isLeaving, !isLeaving);
    }
}
