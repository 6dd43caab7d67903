using NV.Activities;
using NV.Input;

namespace NV.Managers;

/// <summary>
/// The card on which students sign in: it gathers what they type, and shows why it failed. It keeps no password: the field is emptied
/// as soon as the sign-in begins.
/// </summary>
public partial class LoginAdapter : Component
{
    const float PortalPause = 5; // seconds
    const int ClicksForScreenReader = 5;

    internal TextField _username = null!, _password = null!, _sitecodeInput = null!, _sitecodeDisplay = null!;
    internal PressButton _loginButton = null!;

    /// <summary>The card as a whole; it can't be seen until the way to sign in is known.</summary>
    internal Group _canvasGroupPanel = null!;
    internal SceneObject _loadingIndicator = null!, _waitingIndicator = null!;
    internal StateMachine _sitecodeFsm = null!;
    internal SceneObject _loginErrorBox = null!;
    internal Mascot _mascot = null!;
    internal ShellText _errorMessage = null!;
    internal PressButton _portalButton = null!;
    internal SceneObject _editSiteCodeButton = null!;
    internal ShellText _siteCodeHeader = null!, _versionNumber = null!;
    internal Clickable _versionClickable = null!;
    internal SceneObject _webCamDialog = null!;
    internal PressButton _scanButton = null!;
    internal SceneObject _activityExplorerModal = null!;

    float _lastPortalOpenTime = float.NegativeInfinity;
    int _numVersionTextClicks;

    /// <summary>Raised when somebody wants to sign in.</summary>
    public event EventHandler<StartLoginEventArgs>? OnLoginStartPressed;

    public void Initialize(InitializationInfo info)
    {
        _lastPortalOpenTime = float.NegativeInfinity;
        SetCredentials(info.UserName, info.Password);
        ShowSiteCode(info.SiteCode);
        _versionNumber.Text = ShellTexts.With($"<b>Version:</b> {info.VersionNumber}");
        _mascot.Feel(MascotMood.Happy);
        if (!string.IsNullOrEmpty(info.ErrorMessage)) ShowErrorMessage(info.ErrorMessage);
        if (info.ShowLoginCard) EnableLoginCard();
        if (!info.ShowActivityExplorerModal) return;
        _activityExplorerModal.IsActive = true;
        Focus.Container = _activityExplorerModal;
        Focus.Clear();
    }

    /// <summary>The action of the login button. If the site code is missing, it opens the field for that.</summary>
    public void Login()
    {
        if (_username.Text == "" || _password.Text == "" || !_loginButton.IsInteractable) return;
        if (_sitecodeInput.Text == "") Focus.Set(_sitecodeInput.Object, Focus.IsShown);
        else Login(LoginType.Manual);
    }

    public void Login(LoginType loginType)
    {
        _sitecodeInput.Text = WithoutGaps(_sitecodeInput.Text);
        var start = new StartLoginEventArgs { UserName = _username.Text, Password = _password.Text, SiteCode = _sitecodeInput.Text,
            LoginType = loginType };
        _password.Text = "";
        _loginButton.IsInteractable = false;
        _webCamDialog.IsActive = false; // or the card of the next child would take this one's place
        HideErrorMessage();
        WaitingForLogin(true);
        OnLoginStartPressed.RaiseEvent(this, start);
    }

    /// <summary>Shows the card, or hides it when something else takes its place.</summary>
    public void Show(bool isShown)
    {
        _canvasGroupPanel.Object.IsActive = isShown;
        _loadingIndicator.IsActive &= isShown;
    }

    public void SetCredentials(string userName, string password) => (_username.Text, _password.Text) = (userName, password);

    public void EnableLoginCard()
    {
        Log.Info("Enabling login card: ");
        _canvasGroupPanel.Alpha = 1;
        _loadingIndicator.IsActive = false;
        WaitingForLogin(false);
        FocusFirstEmpty();
    }

    public void ShowErrorMessage(ShellMessage message)
    {
        _errorMessage.Text = message;
        _loginErrorBox.IsActive = true;
        _mascot.Feel(MascotMood.Thinking);
        _webCamDialog.IsActive = false; // it has the same place
    }

    /// <summary>Shows that somebody is being signed in: nothing on the card can be used meanwhile.</summary>
    public void WaitingForLogin(bool isWaiting)
    {
        _waitingIndicator.IsActive = isWaiting;
        _canvasGroupPanel.IsInteractable = !isWaiting;
    }

    public void CloseActivityExplorerModal()
    {
        _activityExplorerModal.IsActive = false;
        FocusFirstEmpty();
    }

    /// <summary>Moves the focus to the first empty field. Students who use the screen reader first hear why the sign-in failed.</summary>
    public void FocusFirstEmpty()
    {
        if (!_canvasGroupPanel.IsInteractable || _activityExplorerModal.IsActive) return;
        if (ScreenReader.IsActive && _loginErrorBox.IsActive)
        {
            Focus.Set(_errorMessage.Object, Focus.IsShown);
            return;
        }
        TextField[] fields = [_sitecodeInput, _username, _password];
        Focus.Set((Array.Find(fields, field => field.IsUsable && field.Text == "") ?? _password).Object, Focus.IsShown);
    }

    public void CloseTab()
    {
        Log.Info("Closing the tab");
        Run.Current.WantsToQuit = true;
    }

    protected override void Created()
    {
        GlobalEventManager.WhenPresent(Connect);
        _portalButton.Clicked += OpenPortal;
        _loginButton.Clicked += OnLoginButtonPressed;
        _scanButton.Clicked += OnScanButtonPressed;
        _username.Changed += AdjustLoginButton;
        _password.Changed += AdjustLoginButton;
        _sitecodeInput.Changed += AdjustLoginButton;
        _username.Submitted += OnUserNameEntered;
        _password.Submitted += OnPasswordEntered;
        _sitecodeInput.Submitted += OnSiteCodeEntered;
        _versionClickable.PointerClick += OnVersionTextClicked;
        _versionClickable._countsEachTap = true;
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.OnLoginFail -= LoginFailed;
            hub.NavigateBack -= OnNavigateBackPressed;
        }
        PermissionManager.Instance.Live?.OnPermissionRequestResponse -= HandleCameraPermission;
    }

    void Connect(GlobalEventManager hub)
    {
        hub.OnLoginFail += LoginFailed;
        hub.NavigateBack += OnNavigateBackPressed;
    }

    void LoginFailed(object? sender, LoginFailedArgs args)
    {
        ShowErrorMessage(args.Message);
        _portalButton.Object.IsActive = args.ErrorMsg == StaticData.TeacherLoginError;
        EnableLoginCard();
    }

    void HideErrorMessage()
    {
        _errorMessage.Text = "";
        _loginErrorBox.IsActive = false;
        _mascot.Feel(MascotMood.Happy);
    }

    void AdjustLoginButton(object? sender, string text) => _loginButton.IsInteractable = _username.Text != "" && _password.Text != "";

    void OnLoginButtonPressed(object? sender, EventArgs args) => Login();
    void OnUserNameEntered(object? sender, string text) => Focus.Set(_password.Object);

    void OnPasswordEntered(object? sender, string text)
    {
        if (!ScreenReader.IsOn) Login();
    }

    /// <summary>What lies on top closes first.</summary>
    void OnNavigateBackPressed(object? sender, EventArgs args)
    {
        if (GlobalEventManager.Instance is { IsPaused: true } || !Object.IsActiveInScene) return;
        if (_activityExplorerModal.IsActiveInScene) CloseActivityExplorerModal();
        else if (_webCamDialog.IsActiveInScene) _webCamDialog.IsActive = false;
        else Run.Current.WantsToQuit = true;
    }

    /// <summary>Opens the page once, even if a child clicks ten times.</summary>
    void OpenPortal(object? sender, EventArgs args)
    {
        var now = (float)Clock.RealNow;
        if (now - _lastPortalOpenTime <= PortalPause) return;
        _lastPortalOpenTime = now;
        SystemBrowser.Open(Network.Cloud.CloudUrlProvider.Instance.GetUriForExternalProduct(ExternalProduct.NVW_Portal));
    }

    void OnVersionTextClicked(object? sender, EventArgs args)
    {
        if (GlobalEventManager.Instance is not { IsAdmin: true }) return;
        if (++_numVersionTextClicks >= ClicksForScreenReader && !ScreenReader.IsOn) ScreenReader.IsForAll = true;
    }
}
