using NV.Cloud;
using NV.Network;
using NV.Network.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Managers;

/// <summary>The answer of a page from which the student returns.</summary>
public enum LoginStep { UnknownLoginStep, ProductSelected, BenchmarkRequired }

public class UrlArgs(UrlParameterProvider provider) : EventArgs
{
    public UrlParameterProvider urlParameterProvider = provider;
}

/// <summary>
/// Applies the address with which the program was started, and those that arrive while it runs. Since they come from anywhere, settings for
/// developers need a developer's right, and settings that choose servers end with the run.
/// </summary>
public partial class UrlParameterProvider : Component
{
    static readonly PerRun<string> _processedLaunchUrl = new(() => "");

    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    ActivityStartupInfo? _activityStartupInfo;
    string _ott = "", _authCode = "", _loginStep = "", _redirectURL = "", _launchUrl = "";
    bool _isAnnouncing, _isRunner;

    /// <summary>
    /// Whether the address has signed a student out for the next one, so that it still counts when the first screen comes.
    /// </summary>
    bool _isOnItsWay;

    /// <summary>Settings from addresses that arrived while a student was at work. They hold for the next student.</summary>
    readonly List<Action> _forNextStudent = [];

    /// <summary>Raised when an address was applied that begins something new.</summary>
    public event EventHandler<UrlArgs>? OnUrlChange;

    /// <summary>Raised when a page has answered.</summary>
    public event EventHandler<UrlArgs>? OnDeepLink;

    /// <summary>The last address that was opened, even if it had no effect.</summary>
    public string OpenedWith { get; private set; } = "";

    /// <summary>Whether the address names an automation runner; after a student, the device goes back to its jobs.</summary>
    public bool StartAutomationRunner { get; private set; }

    /// <summary>The activity that the last address asks for. It isn't null if the address had any parameters.</summary>
    public ActivityStartupInfo? GetActivityStartupInfo() => _activityStartupInfo;

    public void ClearActivityStartupInfo() => _activityStartupInfo = null;

    /// <summary>A one-time token to sign in with, or empty.</summary>
    public string GetOtt() => _ott;

    public void RedeemOtt() => _ott = "";
    public string GetAuthCodeForPKCELogin() => _authCode;
    public LoginStep GetLoginStep() => _loginStep.ToEnum<LoginStep>();

    /// <summary>The page to which the student goes next. Empty unless it is one of ours, because a token is sent along.</summary>
    public string GetRedirectURL() => CloudDeployment.Current.HasPage(Uri.UnescapeDataString(_redirectURL)) ? _redirectURL : "";

    public void HandleUrl(string url)
    {
        if (_launchUrl != "") url = _launchUrl;
        OpenedWith = url;
        Log.Info("Handling URL: " + Mask(url));
        var isDeepLink = url.StartsWith(CloudUrlProvider.Instance.GetDeepLinkUri(false), StringComparison.OrdinalIgnoreCase);
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) && url != "")
            Log.Warning("The launch address can't be read and is ignored.");
        if (!isDeepLink && address != null) TakeEnvironmentFrom(address.Host);
        if (url != "" && url == _processedLaunchUrl.Value) return; // its settings hold already
        foreach (var key in _resetKeys) _preferences.ResetValue(key);
        if (address == null) return;

        var parameters = ParseQuery(address.Query);
        if (parameters.Count == 0) return;
        _activityStartupInfo = new();
        _authCode = _loginStep = _redirectURL = ""; // they came from an earlier page
        StartAutomationRunner = false;
        foreach (var (key, value) in parameters)
            if (_effects.TryGetValue(key.ToLowerInvariant(), out var effect)) effect(this, value);
            else _activityStartupInfo.ActivitySpecificData[key] = value;
        _processedLaunchUrl.Value = url;
        // A link of the application's own is the answer of a page, unless it brings a sign-in or an activity.
        var beginsAnew = SSOLoginDetails.Instance.IsSSO || parameters.Keys.Any(key => key.ToLowerInvariant() is ActivityKey
            or OneTimeToken);
        Announce(isDeepLink && !beginsAnew, url);
    }

    /// <summary>The address without the secrets in it, however they are written.</summary>
    public static string Mask(string url)
    {
        var query = url.IndexOf('?') + 1;
        return OneLine(query == 0 ? Secrets.Mask(url) : url[..query]
            + string.Join('&', url[query..].Split('&').Select(piece => Describe(Read(piece)))));
    }

    protected override void Created() => HandleUrl(Run.Current.Options.LaunchAddress);

    protected override void Started()
    {
        GlobalEventManager.Instance!.OnLogout += HandleLogout;
        GlobalEventManager.Instance.OnLoginFail += (_, _) => ForgetAddress();
        GlobalEventManager.Instance.OnSceneChange += HandleSceneChange;
        DeepLinks.Activated += DeepLinkActivated;
    }

    protected override void Destroyed() => DeepLinks.Activated -= DeepLinkActivated;

    void DeepLinkActivated(string link)
    {
        _launchUrl = link;
        HandleUrl(Run.Current.Options.LaunchAddress);
    }

    /// <summary>Lets the same address have its effect again if it comes again.</summary>
    void ForgetAddress() => _launchUrl = _processedLaunchUrl.Value = "";

    /// <summary>Unused sign-in keys are removed, unless they have just arrived for the next student.</summary>
    void HandleLogout(object? sender, EventArgs args)
    {
        _isOnItsWay = _isAnnouncing;
        if (_isAnnouncing) return;
        ForgetAddress();
        StartAutomationRunner = _isRunner;
        _ott = _authCode = _loginStep = _redirectURL = "";
        SSOLoginDetails.Instance.ClearSsoAttempt();
    }

    void Announce(bool isDeepLink, string url)
    {
        Log.Info((isDeepLink ? "Deep Link: " : "URL Change: ") + Mask(url));
        _isAnnouncing = true;
        (isDeepLink ? OnDeepLink : OnUrlChange).RaiseEvent(this, new(this));
        _isAnnouncing = false;
    }

    void HandleSceneChange(object? sender, SceneArgs args)
    {
        if (!OwnScenes.IsStart(args.NextScene)) return;
        // Whoever has played without a sign-in comes here without signing out. A device that goes on with its jobs keeps its address.
        if (!_isOnItsWay && args.NextScene == OwnScenes.Start) ForgetAddress();
        _isOnItsWay = false;
        foreach (var change in _forNextStudent) change();
        _forNextStudent.Clear();
    }

    /// <summary>
    /// While a student is at work, product, school and services stay until the next sign-in. Otherwise the last reports would be sent to
    /// the wrong place.
    /// </summary>
    void ForNextStudent(Action change)
    {
        if (SessionData.Instance.SessionActive || !SignIn.IsOver) _forNextStudent.Add(change);
        else change();
    }

    /// <summary>The host of the page that started the application tells which services it belongs to.</summary>
    void TakeEnvironmentFrom(string host)
    {
        host = host.ToLowerInvariant();
        var automation = CloudDeployment.Current.Host("AUTOMATION_APP_HOST").ToLowerInvariant();
        Environment? environment = host.Contains("testapp") ? Environment.TEST
            : host.Contains("rcapp") ? Environment.RC
            : automation != "" && host.Contains(automation) ? Environment.AUTOMATION
            : host.Contains("app") ? Environment.PRODUCTION : null;
        if (environment is not { } found) return;
        ForNextStudent(() => Use(found));
        Log.Info("Setting Environment from URL: " + found);
    }

    void Use(Environment environment)
    {
        _preferences.SetForThisRun(PreferenceKeys.Environment, environment.ToString());
        CloudUrlProvider.Instance.SetEnvironmentPrefix(environment);
    }

    /// <summary>Splits an address into parameters, and decodes them only then, so that a value may hold any character.</summary>
    static OrderedDictionary<string, string> ParseQuery(string query)
    {
        var parameters = new OrderedDictionary<string, string>();
        query = query.TrimStart('?');
        Log.Info("Parsing query string: " + Mask("?" + query));
        foreach (var piece in query.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var (key, value) = Read(piece);
            Log.Info("Found parameter: " + OneLine(Describe((key, value))));
            if (parameters.ContainsKey(key)) Log.Warning($"'{OneLine(key)}' stands twice in the launch address; the last one counts.");
            parameters[key] = value;
        }
        return parameters;
    }

    /// <summary>The value is empty without a "=", and with more than one that isn't encoded.</summary>
    static (string Key, string Value) Read(string piece)
    {
        var parts = piece.Split('=');
        return (Uri.UnescapeDataString(parts[0]), parts.Length == 2 ? Uri.UnescapeDataString(parts[1]) : "");
    }

    static string Describe((string Key, string Value) parameter) =>
        $"{parameter.Key}={(_secretKeys.Contains(parameter.Key.ToLowerInvariant()) ? "***" : Mask(parameter.Value))}";

    /// <summary>Removes line breaks, so that a text from outside can't fake lines of the log.</summary>
    static string OneLine(string text) =>
        string.Concat(text.Select(letter => char.IsControl(letter) || letter is '\u2028' or '\u2029' ? ' ' : letter));

    /// <summary>Names an activity to begin with, in place of one chosen by the sequencer.</summary>
    public class ActivityStartupInfo
    {
        public string Activity { get; set; } = "";
        public int DataSet { get; set; } = 1;
        public Language Language { get; set; } = Language.English;
        public int TimesThrough { get; set; }
        public GradeLevel? Grade { get; set; }

        /// <summary>The parameters that the application itself doesn't know.</summary>
        public Dictionary<string, string> ActivitySpecificData { get; set; } = [];
        public string TriggeredBy { get; set; } = "";
    }
}
