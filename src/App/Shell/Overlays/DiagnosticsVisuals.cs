using NV.Cloud.DTO;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// Tells a student that the connection is slow, or that the application can't go on. If another try may help, it is made by itself or when
/// the student taps. Signing out is always possible. A student who has gone away without that is signed out after a while; otherwise
/// somebody else could play under that name.
/// </summary>
public class DiagnosticsVisuals : Overlay
{
    const float LongestAbsence = 600; // seconds

    /// <summary>After how many idle seconds an activity itself asks whether somebody is there.</summary>
    const float IdleTime = 60;

    internal SceneObject _slowStatus, _DeadScreen, _details;
    internal Clickable _logoutButton, _detailsButton;

    /// <summary>What stands in the place of the logout button when there is something to be tried again.</summary>
    internal SceneObject _choice;
    internal Clickable _retryButton, _leaveButton;

    /// <summary>The button in the place of the leave button where the student can do without what failed.</summary>
    internal Clickable _goOnButton;
    internal ShellText _advice, _failedWebRequestResponseCode, _failedWebRequestUrl;
    internal Label _detailsText, _studentId;

    readonly SessionData _sessionData = SessionData.Instance;
    bool _slowPopupEnabled, _failed;

    /// <summary>
    /// The time since the first failure, as long as nobody has touched anything. It goes on if the failure comes again and again.
    /// </summary>
    Absence? _absence;

    /// <summary>For how many seconds a student could have done something, but hasn't.</summary>
    float _idle;

    protected override SceneObject? MainButton => (_choice.IsActive ? _retryButton : _logoutButton).Object;

    /// <summary>Does nothing: there is no way back to what has failed.</summary>
    protected override void GoBack() { }

    protected override void Started()
    {
        _logoutButton.PointerClick += LogoutButton;
        _leaveButton.PointerClick += LogoutButton;
        _retryButton.PointerClick += RetryButton;
        _goOnButton.PointerClick += GoOnButton;
        _detailsButton.PointerClick += DetailsButton;
        if (Diagnostics.Instance is not { } diagnostics) return;
        diagnostics.Retrying += RetryConnection;
        diagnostics.InternetFailed += FailedConnection;
        diagnostics.Reset += ResetVisuals;
        diagnostics.Recovered += CloseIfOver;
    }

    protected override void Update()
    {
        if (TokenData.Instance.access_token == "") return;
        _idle = _failed || GlobalEventManager.Instance is { Activities.AreAwaited: true } ? 0 : _idle + Clock.RealDelta;
        if (Keys.AnyWentDown || _idle > IdleTime) _absence = null;
        if (!_failed || !(_absence ??= new(LongestAbsence)).IsOver) return;
        _absence = null;
        ResetVisuals(this, EventArgs.Empty);
        Absence.SignOut();
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (Diagnostics.Instance is not { } diagnostics) return;
        diagnostics.Retrying -= RetryConnection;
        diagnostics.InternetFailed -= FailedConnection;
        diagnostics.Reset -= ResetVisuals;
        diagnostics.Recovered -= CloseIfOver;
    }

    void RetryConnection(object? sender, GenericEventArgs<bool> args)
    {
        if (_failed) return;
        _slowPopupEnabled = args.Value;
        _slowStatus.IsActive = _slowPopupEnabled;
    }

    void FailedConnection(object? sender, GenericEventArgs<string> args)
    {
        var hub = GlobalEventManager.Instance!;
        if (AutomationServerManager.HasJob)
        {
            hub.Logout(true, false);
            return;
        }
        if (_failed)
        {
            ShowFailure(); // more is known by now
            if (Focus.Current?.IsBelow(_DeadScreen) != true) Focus.Set(MainButton, Focus.IsShown);
            return;
        }
        LogHandler.ForceLog(new() { Message = "Network Diagnostic Screen shown to user." });
        LogHandler.Instance.Live?.SendLogBatchNow();
        _failed = true;
        _slowStatus.IsActive = false;
        ShowFailure();
        Enter(_DeadScreen);
        hub.PushState(GameState.Error);
    }

    void ShowFailure()
    {
        _choice.IsActive = Diagnostics.Instance is { Retry: not null };
        _logoutButton.Object.IsActive = !_choice.IsActive;
        _goOnButton.Object.IsActive = Diagnostics.Instance is { GoOn: not null };
        _leaveButton.Object.IsActive = !_goOnButton.Object.IsActive;
        var request = NetworkHandler.LastFailedWebRequest;
        _advice.Text = request is { ResponseErrorCode: StaticData.UpdateStatus }
            ? ActivityMetaManager.IsOutdated ? StaticData.UpdatedNotice : StaticData.UpdateError
            : Diagnostics.Instance is { IsOffline: true } ? StaticData.InternetNotConnectedError : "Please try again in a moment.";
        _studentId.Text = _sessionData.StudentId == "" ? ""
            : Label.Plain($"{_sessionData.UserName}@{_sessionData.SiteCode}:{_sessionData.StudentId}");
        _detailsText.Text = "Error:\n" + (_studentId.Text == "" ? "" : _studentId.Text + "\n");
        _failedWebRequestResponseCode.Object.IsActive = request != null && !_details.IsActive;
        if (request == null)
        {
            _failedWebRequestUrl.Text = Diagnostics.Instance!.Reason;
            _detailsText.Text += _failedWebRequestUrl.Label.Text;
            return;
        }
        _failedWebRequestResponseCode.Text = request.ResponseErrorCode == StaticData.DiskFullStatus ? StaticData.DiskFullError
            : ShellTexts.With($"Response Code: {request.ResponseErrorCode}");
        _failedWebRequestUrl.Text = ShellTexts.With($"Failed URL: {request.URL}");
        _detailsText.Text += "\nRequest Info:\n" + request;
    }

    void DetailsButton(object? sender, PointerEventArgs args) => ShowDetails(true);

    void RetryButton(object? sender, PointerEventArgs args)
    {
        var retry = Diagnostics.Instance!.Retry;
        Diagnostics.Instance.Retry = null;
        ResetVisuals(this, EventArgs.Empty);
        retry?.Invoke();
    }

    void GoOnButton(object? sender, PointerEventArgs args)
    {
        var goOn = Diagnostics.Instance!.GoOn;
        Diagnostics.Instance.Retry = null;
        ResetVisuals(this, EventArgs.Empty);
        goOn?.Invoke();
    }

    void LogoutButton(object? sender, PointerEventArgs args)
    {
        ResetVisuals(this, EventArgs.Empty);
        GlobalEventManager.Instance!.Logout(true, false);
    }

    /// <summary>Resets the screen, and ends the state that came with the failure: the next one must not begin with it.</summary>
    void ResetVisuals(object? sender, EventArgs args)
    {
        if (_failed) GlobalEventManager.Instance!.States.Leave(GameState.Error);
        _failed = false;
        Leave();
        _slowStatus.IsActive = false;
        ShowDetails(false);
        _failedWebRequestResponseCode.Text = _failedWebRequestUrl.Text = _studentId.Text = "";
    }

    void CloseIfOver(object? sender, EventArgs args)
    {
        if (_failed) ResetVisuals(sender, args);
    }

    void ShowDetails(bool isShown)
    {
        _details.IsActive = isShown;
        _detailsButton.Object.IsActive = _failedWebRequestResponseCode.Object.IsActive = _failedWebRequestUrl.Object.IsActive =
            _studentId.Object.IsActive = !isShown;
    }
}
