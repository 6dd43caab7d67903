using System.Globalization;
using NV.Cloud;
using NV.Network;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

namespace NV.Managers;

/// <summary>The parameters of a launch address, and what each does.</summary>
public partial class UrlParameterProvider
{
    public const string
        ActivityKey = "activity", DataSetKey = "dataset", LanguageKey = "language", Grade = "grade", SiteCodeKey = "sitecode",
        EnvironmentKey = "env", Product = "product", OneTimeToken = "ott", AuthCodeKey = "code", LoginStep = "loginstep",
        RedirectURL = "redirecturl", UsernameKey = "username", PasswordKey = "password", Role = "role", Signature = "signature",
        ResponseDetails = "responsedetails", Platform = "platform", BranchNameKey = "branchname",
        StreamingAssetsKey = "usestreamingassets", FallbackMasterKey = "fallbackmaster", MediaServerKey = "mediaserver",
        MediaTimeout = "mediatimeout", ServerTimeout = "servertimeout", SessionTimeKey = "sessiontime", Framerate = "framerate",
        VideoLogging = "logvideo", LogScoring = "logscoring", VerboseLogging = "verboselog", EnableTTS = "tts",
        RateFrequency = "ratefrequency", TriggeredByKey = "triggeredby", AutomateKey = "automate", AutomationMode = "automationmode",
        AutomationRate = "automationrate", AutomationDelay = "automationdelay", AutomationDragTime = "automationdragtime",
        AutomationVisualizeClicks = "automationvisualizeclicks", AutomationRunnerNameKey = "automationrunnername",
        AutomationRunnerIdKey = "automationrunnerid";

    const float SlowestRate = 0.5f, FastestRate = 100;
    const float MediaServerDelay = 2;

    static readonly string[] _secretKeys = [PasswordKey, OneTimeToken, AuthCodeKey, Signature, ResponseDetails];

    /// <summary>The settings of one address that the next one doesn't keep.</summary>
    static readonly string[] _resetKeys =
    [
        PreferenceKeys.OverrideSessionTime, PreferenceKeys.AutoLoginUsername, PreferenceKeys.AutoLoginPassword, PreferenceKeys.MediaTimeout,
        PreferenceKeys.ServerTimeout,
    ];

    static readonly IReadOnlyDictionary<string, Action<UrlParameterProvider, string>> _effects =
        new Dictionary<string, Action<UrlParameterProvider, string>>
    {
        // What to begin with
        [ActivityKey] = (url, value) => url._activityStartupInfo!.Activity = OneLine(value),
        [DataSetKey] = (url, value) => WithNumber(value, number => url._activityStartupInfo!.DataSet = number),
        [LanguageKey] = (url, value) => WithMember<Language>(value, language => url._activityStartupInfo!.Language = language),
        [Grade] = (url, value) => WithMember<GradeLevel>(value, grade =>
        {
            url.ForNextStudent(() => SessionData.Instance.GradeLevel = grade);
            url._activityStartupInfo!.Grade = grade; // if somebody is signed out first, the session forgets it
        }),
        [Product] = (url, value) => url.ForNextStudent(() => ProductSetting.Instance.Product = value.ToEnum<Product>()),
        [TriggeredByKey] = (url, value) =>
        {
            LogHandler.ForceLog(new TriggeredByDetails { Message = "External App Trigger", TriggerSource = value });
            url._activityStartupInfo!.TriggeredBy = value.ToLowerInvariant();
        },

        // Who signs in, and where
        [SiteCodeKey] = (url, value) => url.ForNextStudent(() => url.TakeSiteCode(value.Split('@'))),
        [EnvironmentKey] = (url, value) => url.ForNextStudent(() => url.TakeEnvironment(value.ToUpperInvariant())),
        [OneTimeToken] = (url, value) => url._ott = value,
        [AuthCodeKey] = (url, value) => url._authCode = value,
        [LoginStep] = (url, value) => url._loginStep = value,
        [RedirectURL] = (url, value) => url._redirectURL = value,
        [UsernameKey] = (url, value) => url._preferences.SetString(PreferenceKeys.AutoLoginUsername, value),
        [PasswordKey] = (_, _) => { },
        [Role] = (_, value) => SSOLoginDetails.Instance.Role = value,
        [Signature] = (_, value) => SSOLoginDetails.Instance.Signature = value,
        [ResponseDetails] = (_, value) => SSOLoginDetails.Instance.ResponseDetails = value,
        [Platform] = (url, value) => url._preferences.SetString(PreferenceKeys.Platform, value),

        // Where content comes from
        [BranchNameKey] = ForDevelopers((url, value) => url._preferences.SetForThisRun(PreferenceKeys.BranchNameForBundles, value)),
        [StreamingAssetsKey] = ForDevelopers((url, _) => url._preferences.SetForThisRun(PreferenceKeys.UseStreamingAssetsPath, true)),
        [FallbackMasterKey] = ForDevelopers((url, value) =>
        {
            if (bool.TryParse(value, out var isOn)) url._preferences.SetForThisRun(PreferenceKeys.FallBackToMasterVersion, isOn);
        }),
        [MediaServerKey] = ForDevelopers((url, value) => url.Start(UseMediaServer(value))),

        // How long, how fast, how much is logged
        [MediaTimeout] = (url, value) =>
            WithNumber(value, number => url._preferences.SetInt(PreferenceKeys.MediaTimeout, Math.Max(1, number))),
        [ServerTimeout] = (url, value) =>
            WithNumber(value, number => url._preferences.SetInt(PreferenceKeys.ServerTimeout, Math.Max(1, number))),
        [SessionTimeKey] = (url, value) =>
        {
            if (value.Equals("infinity", StringComparison.OrdinalIgnoreCase)) url._preferences.SetInt(PreferenceKeys.OverrideSessionTime,
                int.MaxValue);
            else WithNumber(value, number => url._preferences.SetInt(PreferenceKeys.OverrideSessionTime, Math.Max(1, number)));
        },
        [Framerate] = (url, value) => WithNumber(value, number => url.ForNextStudent(() =>
        {
            number = SessionDataManager.ClampFrameRate(number);
            Log.Warning("Setting frame rate to: " + number);
            Clock.FrameRate = number;
        })),
        [VideoLogging] = (url, _) => url._preferences.SetBoolean(PreferenceKeys.VideoLogging, true),
        [LogScoring] = (url, _) => url._preferences.SetBoolean(PreferenceKeys.LogScoringDetails, true),
        [VerboseLogging] = (_, _) => LogHandler.Instance.Live?.ApplyVerboseLogging(),
        [EnableTTS] = (_, _) => ScreenReader.IsForAll = true,
        [RateFrequency] = (_, value) => WithNumber(value, number => StudentRatingManager.RateFrequency = number),

        // The auto-player
        [AutomateKey] = WithPlayer((player, _) => player.IsOn = true),
        [AutomationMode] = WithPlayer((player, value) => WithNumber(value, player.SetAutomationModeFromInt)),
        [AutomationRate] =
            WithPlayer((player, value) => WithFloat(value, rate => player.SetDesiredTimeScale(Math.Clamp(rate, SlowestRate, FastestRate)))),
        [AutomationDelay] = WithPlayer((player, value) => WithNumber(value, player.SetDelay)),
        [AutomationDragTime] = WithPlayer((player, value) => WithFloat(value, player.DragTime)),
        [AutomationVisualizeClicks] = WithPlayer((player, value) =>
        {
            if (value.Equals("true", StringComparison.OrdinalIgnoreCase)) player.VisualizeClicks(true);
        }),
        [AutomationRunnerNameKey] = ForAutomation((url, value) => url.NameRunner(PreferenceKeys.WebGlAutomationDeviceName, value)),
        [AutomationRunnerIdKey] = ForAutomation((url, value) => url.NameRunner(PreferenceKeys.WebGlAutomationDeviceId, value)),
    };

    /// <summary>Whether somebody has given the developers' password, or the installation is one for developers.</summary>
    static bool IsForDevelopers => GlobalEventManager.Instance is { IsAdmin: true } || CloudDeployment.Current.AllowsDeveloperHosts;

    /// <summary>Stores the site code on this machine. An environment in it holds only for this run.</summary>
    void TakeSiteCode(string[] parts)
    {
        SessionData.Instance.SiteCode = parts[0];
        if (parts.Length > 1) TakeEnvironment(parts[^1].ToUpperInvariant());
    }

    void TakeEnvironment(string name)
    {
        if (!Enum.TryParse<Environment>(name, out var environment))
        {
            Log.Warning($"Failed to update Environment by query parameter provided was not recognized, received {OneLine(name)} . Using : {_preferences.GetString(PreferenceKeys.Environment)}");
            return;
        }
        if (!Enum.IsDefined(environment)) return;
        Use(environment);
        Log.Info("Environment updated by query parameter. Environment : " + environment);
    }

    void NameRunner(string key, string value)
    {
        if (value == "") return;
        StartAutomationRunner = _isRunner = true;
        _preferences.SetString(key, value);
    }

    /// <summary>Chooses the media server of the address, later than the selector makes its own list.</summary>
    static IEnumerator<Wait> UseMediaServer(string server)
    {
        yield return Wait.Seconds(MediaServerDelay);
        MediaServerSelector.Instance.Live?.SetPossibleMediaServers([server], true,
            Nuvela.Activities.Media.MediaServerUrlConverter.DefaultDomain);
    }

    static Action<UrlParameterProvider, string> ForDevelopers(Action<UrlParameterProvider, string> effect) => (url, value) =>
    {
        if (IsForDevelopers) effect(url, value);
        else Log.Warning("Only developers can choose where content comes from; that part of the launch address is ignored.");
    };

    /// <summary>Links from outside must not let the auto-player play for a child, or take a machine away from a class.</summary>
    static Action<UrlParameterProvider, string> ForAutomation(Action<UrlParameterProvider, string> effect) => (url, value) =>
    {
        if (IsForDevelopers || CloudDeployment.Current.AllowsAutomation) effect(url, value);
        else Log.Warning("This installation allows no automation; that part of the launch address is ignored.");
    };

    static Action<UrlParameterProvider, string> WithPlayer(Action<AutomationManager, string> effect) => ForAutomation((_, value) =>
    {
        if (AutomationManager.Instance is { } player) effect(player, value);
    });

    static void WithNumber(string value, Action<int> use)
    {
        if (int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)) use(number);
    }

    static void WithFloat(string value, Action<float> use)
    {
        if (float.TryParse(value, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var number)
            && float.IsFinite(number)) use(number);
    }

    /// <summary>Finds a member by its exact name or its number.</summary>
    static void WithMember<T>(string value, Action<T> use) where T : struct, Enum
    {
        if (Enum.TryParse<T>(value, out var member) && Enum.IsDefined(member)) use(member);
    }
}
