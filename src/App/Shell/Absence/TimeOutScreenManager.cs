using NV.Cloud.DTO;
using NV.Input;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// Asks whether the student is still there, and signs out after ten minutes without an answer. <see cref="TimerManager"/> says when.
/// </summary>
public class TimeOutScreenManager : Overlay
{
    internal Clickable _resumeButton, _logoutButton;
    internal ShellText _userNameHeader, _timerText;
    internal SceneObject _pauseOverlayRoot;
    internal float _timeoutLengthInSeconds = 600;
    internal string _timerBaseText = "If you do not continue, you will be automatically logged out in {0}", _userNameBaseText = "Hi, {0}!";

    readonly SessionData _sessionData = SessionData.Instance;
    Absence _absence = null!;

    public bool IsOpen => _pauseOverlayRoot.IsActive;

    protected override SceneObject? MainButton => _resumeButton.Object;

    /// <summary>Whether nobody is signed in: then a developer tries something out.</summary>
    bool IsForDevelopers => _sessionData.UserName == "" && TokenData.Instance.access_token == "";

    bool IsCounting => !IsForDevelopers && AutomationManager.Instance is not { IsWorking: true };

    /// <param name="away">Seconds for which nobody has been there to answer.</param>
    public void Open(float away = 0)
    {
        if (IsOpen) return;
        Enter(_pauseOverlayRoot);
        _logoutButton.Enabled = !IsForDevelopers;
        _userNameHeader.Text = _sessionData.StudentName == "" ? "Hi!"
            : new ShellMessage(_userNameBaseText, Label.Plain(_sessionData.StudentName));
        _absence = new(_timeoutLengthInSeconds - away);
        ShowTime();
    }

    /// <summary>
    /// Called when the machine has slept beyond the time at which the question was due. An open screen counts that time by itself.
    /// </summary>
    /// <param name="canAsk">Otherwise nothing happens as long as there would be time to answer.</param>
    public void Wake(float away, bool canAsk)
    {
        if (IsOpen || !IsCounting) return;
        if (away >= _timeoutLengthInSeconds) Absence.SignOut();
        else if (canAsk) Open(away);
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

    protected override void Update()
    {
        if (!IsCounting) _absence = new(_timeoutLengthInSeconds);
        else if (_absence.IsOver)
        {
            Close();
            Absence.SignOut();
        }
        ShowTime();
    }

    void ShowTime()
    {
        var left = TimeSpan.FromSeconds(_absence.Left);
        _timerText.Text = !IsCounting ? "Dev mode enabled, timeout disabled"
            : new ShellMessage(_timerBaseText, left.Minutes == 0 ? $"{left.Seconds}s" : $"{left.Minutes}:{left.Seconds:00}");
    }
}
