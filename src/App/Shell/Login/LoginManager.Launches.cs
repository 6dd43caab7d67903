using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network;
using NV.Network.MediaSet;

namespace NV.Managers;

// The ways in that begin with a launch address or on a page.
public partial class LoginManager
{
    /// <summary>Begins an activity without signing in.</summary>
    public void StartExternallySpecifiedActivity(UrlParameterProvider.ActivityStartupInfo startup)
    {
        LogHandler.Instance.Live?.ProcessEarlyLogs();
        _loginType = startup.TriggeredBy switch { "activityexplorer" => LoginType.ActivityExplorer, "actionareatool" =>
            LoginType.ActionAreaTool, _ => LoginType.Unknown };
        _urlParameterProvider.ClearActivityStartupInfo();
        _attempt = Start(LaunchActivity(startup));
    }

    /// <summary>The scene that this leads to signs in by itself.</summary>
    public void StartAutomationRunner()
    {
        LogHandler.Instance.Live?.ProcessEarlyLogs();
        _loginType = LoginType.Manual;
        _attempt = Start(LaunchAutomation());
    }

    public void StartOttRedemption(string token)
    {
        ShowWaiting();
        _attempt = Start(RedeemOtt(token));
    }

    public void StartPKCELoginThroughULP()
    {
        BeginAnew();
        _loginType = LoginType.PKCE;
        ShowCard(false);
        _ulpLogin.StartFreshULPLogin();
    }

    /// <param name="mustChoose">No product has been chosen on the page.</param>
    public void StartPKCELogin(string codeVerifier, string authCode, string redirectUri, bool mustChoose = false)
    {
        _mustChoose = mustChoose;
        _attempt = Start(PKCELogin(codeVerifier, authCode, redirectUri));
    }

    /// <summary>Lets the student go on to a web product as soon as the sign-in is complete.</summary>
    public void TransitionFromPKCELoginToOTTRedirect(ExternalProduct product, string overrideUrl)
    {
        _loginType = LoginType.PKCEWithOTTRedirect;
        if (ExternalProductLauncher.Instance is not { } launcher) return;
        if (overrideUrl != "") launcher.SetOverrideURL(overrideUrl);
        launcher.SetProductToLaunch(product);
    }

    IEnumerator<Wait> LaunchActivity(UrlParameterProvider.ActivityStartupInfo startup)
    {
        yield return Start(WaitForActivityList());
        var activities = ActivityMetaManager.Instance!.ActivityCollection;
        var details = activities.GetActivityInfo(startup.Activity);
        if (details == null && activities.GetSceneNameBySequenceName(startup.Activity) is { } scene
            && activities.GetActivityInfo(scene) is { } byScene)
            (details, startup.Activity) = (byScene, scene);
        if (details?.Datasets.Contains(startup.DataSet) == true) Launch(startup);
        else
        {
            Log.Error($"Invalid Activity Specified: {startup.Activity}, {startup.DataSet}");
            InitializeLoginAdapter(true, "Invalid Activity Specified.");
        }
    }

    IEnumerator<Wait> LaunchAutomation()
    {
        yield return Start(WaitForActivityList());
        Launch(new() { Activity = OwnScenes.Automation, Language = Language.None });
    }

    void Launch(UrlParameterProvider.ActivityStartupInfo startup)
    {
        (Session.WasLaunchedExternally, Session.LaunchSource) = (true, _loginType);
        if (startup.Grade is { } grade) Session.GradeLevel = grade;
        Session.UpdateActivitySource(false);
        TimerManager.Instance.Live?.EnableTimeout(true);
        Hub.ChangeActivity(startup.Activity, startup.DataSet, startup.TimesThrough, startup.Language, startup.ActivitySpecificData);
    }

    /// <summary>A token that is refused stays for another try; the sign-out takes it away.</summary>
    IEnumerator<Wait> RedeemOtt(string token)
    {
        var request = CloudCommunication.RedeemOneTimeToken(token);
        yield return request;
        if (!request.Success)
        {
            Log.Error("Failed to redeem OTT");
            LoginHelper.Fail(LoginHelper.Explain(request, "Failed to redeem one time token"));
            yield break;
        }
        _urlParameterProvider.RedeemOtt();
        yield return Start(LoginHelper.ProcessLoginResponse(request, _loginType));
    }

    IEnumerator<Wait> SsoLogin()
    {
        yield return Start(WaitForActivityList());
        _loginType = LoginType.SSO;
        var details = SSOLoginDetails.Instance;
        var claims = TokenData.Instance; // it also tells which service takes the token
        claims.ProcessJWT(details.ResponseDetails);
        if (!claims.is_orbit)
            Log.Warning("Student's SSO provider is still using NVAuth. This authentication method is deprecated. Some functionality like the NT Benchmark may not work properly.");
        var request = claims.is_orbit
            ? CloudCommunication.OrbitSSOTokenExchange(details.ResponseDetails) : CloudCommunication.AuthenticateSSO();
        yield return request;
        if (!request.Success) Log.Error("Login failed for SSO user");
        if (!request.Success || request.Result is not { access_token: not "" })
        {
            LoginHelper.Fail(LoginHelper.Explain(request, StaticData.UserPassLoginError));
            yield break;
        }
        TokenData.Instance.requested_product = claims.requested_product;
        yield return Start(LoginHelper.ProcessLoginResponse(request, LoginType.SSO));
        details.ClearSsoAttempt();
    }

    IEnumerator<Wait> PKCELogin(string codeVerifier, string authCode, string redirectUri)
    {
        var request = CloudCommunication.PKCEAuth(codeVerifier, authCode, redirectUri);
        yield return request;
        if (!request.Success)
        {
            var error = request.Result?.error ?? "";
            Log.Error("PKCE login failed: " + error);
            LoginHelper.Fail(LoginHelper.Explain(request, ShellTexts.With($"Failed To login via PCKE flow: {error}")));
            yield break;
        }
        _ulpLogin.Cleanup();
        yield return Start(LoginHelper.ProcessLoginResponse(request, _loginType));
    }
}
