using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network;
using NV.Network.Cloud;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// Leads from the start scene into the first activity: by the way that the launch asks for, or else with the sign-in card. One attempt
/// runs at a time. What an earlier one still gets as an answer changes nothing.
/// </summary>
public partial class LoginManager : Component
{
    internal SceneObject _loginScreenRoot = null!;
    internal LoginAdapter _loginAdapter = null!;
    internal ProductSelectionAdapter _productSelectionAdapter = null!;
    internal ULPLogin _ulpLogin = null!;

    EnginePreferencesProvider _preferences = null!;
    UrlParameterProvider _urlParameterProvider = null!;
    LoginType _loginType = LoginType.Unknown;
    Routine? _attempt;
    bool _mustChoose;

    static GlobalEventManager Hub => GlobalEventManager.Instance!;
    static SessionData Session => SessionData.Instance;

    /// <summary>Whether the student signs in here, not somewhere else before.</summary>
    public static bool IsLoginTypeInteractive(LoginType loginType) => loginType is LoginType.Manual or LoginType.SSO or LoginType.QR
        or LoginType.HTMLToken;

    /// <summary>Finds out how this launch begins. The first way that applies is taken.</summary>
    public void InitializeLogin()
    {
        Log.Info("Initializing Login");
        BeginAnew();
        TimerManager.Instance.Live?.EnableTimeout(false);
        _preferences = EnginePreferencesProvider.Instance;

        if (_urlParameterProvider.GetActivityStartupInfo() is { Activity: not "" } startup)
        {
            Log.Info("Starting Specific Activity Launch.");
            StartExternallySpecifiedActivity(startup);
        }
        else if (_urlParameterProvider.StartAutomationRunner)
        {
            Log.Info("Starting Automation Runner Login");
            StartAutomationRunner();
        }
        else if (_urlParameterProvider.GetOtt() is { Length: > 0 } token)
        {
            Log.Info("Starting OTT redemption login.");
            StartOttRedemption(token);
        }
        else if (SSOLoginDetails.Instance.IsSSO)
        {
            Log.Info("Starting SSO login");
            ShowWaiting();
            _attempt = Start(SsoLogin());
        }
        else if (HasPage)
        {
            Log.Info("Starting PKCE Login");
            StartPKCELoginThroughULP();
        }
        else
        {
            Log.Info("Starting Manual Login");
            InitializeLoginAdapter(true, null);
        }
    }

    /// <summary>
    /// Called when a new launch address has arrived. If somebody is signed in, that student is signed out first, which leads here again.
    /// </summary>
    public void UrlChanged(object? sender, UrlArgs args)
    {
        if (TokenData.Instance.access_token != "") Hub.Logout(true, false);
        else InitializeLogin();
    }

    public void InitializeLoginAdapter(bool showLoginCard, string? errorMessage)
    {
        ShowCard(true);
        _loginAdapter.Initialize(new("", "", _preferences.GetString(PreferenceKeys.CloudSiteCode),
            _preferences.GetString(PreferenceKeys.AppVersion), errorMessage, showLoginCard,
            Session is { LaunchSource: LoginType.ActivityExplorer, WasLaunchedExternally: true }));
    }

    public void HandleLoginFailed() => InitializeLoginAdapter(true, null);

    /// <summary>
    /// Begins a sign-in. A site code that can't be used is an error; otherwise the school of an earlier student would be used.
    /// </summary>
    public void HandleStartLogin(object? sender, StartLoginEventArgs args)
    {
        Log.Info("Handle Start Login called");
        BeginAnew();
        if (!SiteCodeInfo.IsAcceptable(args.SiteCode))
        {
            Hub.LoginFailed(StaticData.SiteCodeError);
            return;
        }
        Session.SiteCode = args.SiteCode;
        _loginType = args.LoginType;
        _attempt = Start(ManualLogin(args.UserName, args.Password));
    }

    public void HandleLoginComplete(object? sender, LoginArgs args)
    {
        Log.Info("Handle Login Complete called");
        _attempt = Start(SetAvailableProducts());
    }

    public void SwitchToProductSelectionScreen()
    {
        _loginScreenRoot.IsActive = false;
        _ulpLogin.Object.IsActive = false;
        if (_loginType == LoginType.PKCEWithOTTRedirect) Hub.Logout(true, false);
        else _productSelectionAdapter.Initialize(_loginType, _mustChoose);
    }

    public void HandleProductSelected(object? sender, ProductSelectedEventArgs args)
    {
        Log.Info("Handle Product Selected called");
        ProductSetting.Instance.Product = args.SelectedProduct;
        Hub.InvokeProductSelected(args.SelectedProduct);
        StartProductInitialization(args.SelectedProduct);
    }

    public void StartProductInitialization(Product product) => _attempt = Start(StartSequence(product));

    protected override void Started()
    {
        Hub.SwapState(GameState.Login);
        Hub.OnLogin += HandleLoginComplete;
        Hub.OnLogout += HandleLogout;
        _loginAdapter.OnLoginStartPressed += HandleStartLogin;
        _productSelectionAdapter.OnProductSelected += HandleProductSelected;
        _urlParameterProvider = Hub.Get<UrlParameterProvider>()!;
        Start(Startup());
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.OnLogin -= HandleLoginComplete;
            hub.OnLogout -= HandleLogout;
        }
        _urlParameterProvider.Live?.OnUrlChange -= UrlChanged;
    }

    /// <summary>
    /// Shows the card at once if no other way to sign in is possible, so that students can write while the rest is loading. The last start
    /// tells whether there is a page instead.
    /// </summary>
    IEnumerator<Wait> Startup()
    {
        var hadPage = HasPage;
        var mustWait = hadPage || HasOtherWayIn;
        if (!mustWait)
        {
            Begin();
            yield return Wait.Frame; // in which the card is seen
        }
        var flags = FlagManager.Instance is { SystemFlagsHaveBeenFetched: false } manager ? manager.Start(manager.FetchFlagsForSystem())
            : null;
        if (mustWait) yield return Start(YieldableHelpers.WaitShortly(() => flags is not { IsDone: false }));
        if (PermissionManager.Instance is { } permissions) yield return permissions.RequestNeededPermissions();
        if (mustWait) Begin();
        while (flags is { IsDone: false }) yield return Wait.Frame;
        if (HasPage != hadPage && _attempt == null && WebViewManager.Instance is not { IsInUse: true }) InitializeLogin();

        void Begin()
        {
            if (Hub.Ending.KeptSignIn is { } kept && TokenData.Instance.access_token != "") GoOn(kept);
            else InitializeLogin();
            if (Hub.Ending.Notice is { } notice) Hub.LoginFailed(notice);
            (Hub.Ending.KeptSignIn, Hub.Ending.Notice) = (null, null);
            _urlParameterProvider.OnUrlChange += UrlChanged;
        }
    }

    /// <summary>Goes on after a start. A student who comes back from a product is still signed in.</summary>
    void GoOn(LoginType loginType)
    {
        _preferences = EnginePreferencesProvider.Instance;
        (_loginType, _mustChoose) = (loginType, true);
        ShowWaiting();
        _attempt = Start(LoginHelper.SetStudentData(loginType));
    }

    /// <summary>Whether students sign in on the identity service's page, or did so when that was last known.</summary>
    static bool HasPage => FlagManager.Instance is { } flags && flags.HasPageForLogin;

    bool HasOtherWayIn => _urlParameterProvider.StartAutomationRunner || _urlParameterProvider.GetActivityStartupInfo()
        is { Activity: not "" }
        || _urlParameterProvider.GetOtt() != "" || SSOLoginDetails.Instance.IsSSO;

    /// <summary>The card or the screen that leads to the page.</summary>
    void ShowCard(bool isShown)
    {
        _loginAdapter.Show(isShown);
        _ulpLogin.Object.IsActive = !isShown;
    }

    /// <summary>Shows that the student only has to wait. If that fails, the usual way to sign in appears.</summary>
    void ShowWaiting()
    {
        InitializeLoginAdapter(false, null);
        if (!HasPage) return;
        ShowCard(false);
        _ulpLogin.ShowWaiting();
    }

    /// <summary>Ends an earlier attempt. Answers to it are ignored from now on.</summary>
    void BeginAnew()
    {
        _attempt?.Stop();
        (_loginType, _mustChoose) = (LoginType.Unknown, false);
        ExternalProductLauncher.Instance.Live?.Reset();
        SessionManager.Instance.Live?.ForceTokenReset();
    }

    void HandleLogout(object? sender, EventArgs args) => _attempt?.Stop();

    IEnumerator<Wait> ManualLogin(string userName, string password)
    {
        yield return Start(WaitForActivityList());
        Log.Info("Starting manual login for this session");
        var request = CloudCommunication.Authenticate(userName, password);
        yield return request;
        if (!request.Success) Log.Error($"Login failed for user: {userName}, {request.Response?.Error}");
        yield return Start(LoginHelper.ProcessLoginResponse(request, _loginType));
    }

    IEnumerator<Wait> SetAvailableProducts()
    {
        var request = CloudCommunication.GetProducts(TokenData.Instance.id);
        yield return request;
        while (!request.Success)
        {
            const string reason = "Failed to retrieve available products for user.";
            Log.Error(reason);
            yield return Start(Diagnostics.Instance!.WaitToRetry(reason));
            request = CloudCommunication.GetProducts(TokenData.Instance.id);
            yield return request;
            if (request.Success) Diagnostics.Instance.Recover();
        }
        AvailableProducts.Instance.Initialize(request.Result);
        SwitchToProductSelectionScreen();
    }

    IEnumerator<Wait> StartSequence(Product product)
    {
        yield return Start(WaitForActivityList());
        yield return Start(LoginHelper.StartSequence(product, true));
    }

    static IEnumerator<Wait> WaitForActivityList()
    {
        while (ActivityMetaManager.Instance is not { HasActivities: true }) yield return Wait.Frame;
    }
}
