using NV.Cloud.DTO;
using NV.Input;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Managers;

/// <summary>Asks whether the student is still there, and signs out after ten minutes without an answer.</summary>
public class TimeOutScreenManager : Overlay
{
    const float LongestFrame = 1; // seconds

    internal Clickable _resumeButton, _logoutButton;
    internal ShellText _userNameHeader, _timerText;
    internal SceneObject _pauseOverlayRoot;
    internal float _timeoutLengthInSeconds = 600;
    internal string _timerBaseText = "If you do not continue, you will be automatically logged out in {0}", _userNameBaseText = "Hi, {0}!";

    readonly SessionData _sessionData = SessionData.Instance;
    Timer? _timeoutTimer;
    DateTimeOffset _lastUpdate;

    public bool IsOpen => _pauseOverlayRoot.IsActive;

    protected override SceneObject? MainButton => _resumeButton.Object;

    /// <summary>Nobody is signed in: a developer tries something out.</summary>
    bool IsForDevelopers => _sessionData.UserName == "" && TokenData.Instance.access_token == "";

    public void Open()
    {
        if (IsOpen) return;
        Enter(_pauseOverlayRoot);
        _logoutButton.Enabled = !IsForDevelopers;
        _userNameHeader.Text = new(_userNameBaseText, Label.Plain(_sessionData.StudentName));
        _timeoutTimer?.Dispose();
        (_timeoutTimer, _lastUpdate) = (new(_timeoutLengthInSeconds), Clock.Wall.GetUtcNow());
        CountDown(0);
    }

    public void Close() => Leave();
    public void HandleResume(object? sender, PointerEventArgs args) => Close();

    public void HandleLogout(object? sender, PointerEventArgs args)
    {
        Close();
        Logout();
    }

    public void Logout() => GlobalEventManager.Instance!.Logout(true, false);

    protected override void GoBack() => Close();

    protected override void Created()
    {
        _resumeButton.PointerClick += HandleResume;
        _logoutButton.PointerClick += HandleLogout;
    }

    /// <summary>Nobody answers while the machine sleeps, either: no frame tells of that time, only the clock on the wall.</summary>
    protected override void Update()
    {
        if (_timeoutTimer == null) return;
        var passed = (float)(Clock.Wall.GetUtcNow() - _lastUpdate).TotalSeconds;
        _lastUpdate = Clock.Wall.GetUtcNow();
        CountDown(passed > LongestFrame ? passed : Clock.RealDelta);
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        _timeoutTimer?.Dispose();
    }

    void CountDown(float seconds)
    {
        if (IsForDevelopers || AutomationManager.Instance is { IsWorking: true })
        {
            _timerText.Text = "Dev mode enabled, timeout disabled";
            return;
        }
        if (_timeoutTimer!.Tick(seconds))
        {
            HandleLogout(this, new());
            return;
        }
        var left = TimeSpan.FromSeconds(_timeoutTimer.TimeRemaining);
        _timerText.Text = new(_timerBaseText, left.Minutes == 0 ? $"{left.Seconds}s" : $"{left.Minutes}:{left.Seconds:00}");
    }
}
