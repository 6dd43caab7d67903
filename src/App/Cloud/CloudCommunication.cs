using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Network;
using NV.Network.Cloud;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Artifacts;
using NV.Network.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Network.Request;
using NV.Network.Response;
using NV.Settings;
using NVEAutomation;
using static NV.Cloud.CallFlags;

namespace NV.Cloud;

/// <summary>
/// All operations of the cloud services. Calling one sends the request. It returns a step to wait for, or null if there is nothing to send.
/// </summary>
public static class CloudCommunication
{
    /// <summary>The status of a record that wasn't written, because somebody else had changed it.</summary>
    internal const int HasChanged = 412;

    const int RefreshThreshold = 10; // minutes
    const string Records = "records", Sound = "sound";
    const string ClientId = CloudUrlProvider.ClientId, ExchangeClient = "NativeSsoTokenExchange";
    const string Assignment = "v2.0/students/{0}/sequenceAssignment?product={1}&clientActivitySupport={2}";

    static readonly CloudOperation
        _grant = new("POST", urls => urls.AuthApi, "connect/token", Form, Retries: 0, Holds: "access_token"),
        _identityGrant = _grant with { Base = urls => urls.OrbitAuthApi, Retries = 1 },
        _oneTimeToken = new("POST", urls => urls.AuthApi, "transfer/initiate", Authorised | Critical | Form),
        _products = new("GET", urls => urls.PermissionsApi, "v1.0/permissions/user/{0}/products", Authorised | Critical,
            Holds: "products"),
        _siteCode = new("GET", urls => urls.ManagerApiVersioned, "sitecodes/{0}", Retries: 1),
        _settings = new("GET", urls => urls.ManagerApiVersioned, "settings", Authorised),
        _student = new("GET", urls => urls.ManagerApiVersioned, "students/{0}", Authorised | Critical, Holds: "username"),
        _nextActivity = new("GET", urls => urls.SequencerApi, Assignment, Authorised | Critical | Sequential | Once | MayBeMissing,
            Holds: "selectedContent.activity"),
        _completedActivity = new("POST", urls => urls.SequencerApi, Assignment + "&omitNextActivity={3}",
            Authorised | Critical | Sequential | Once | MayBeRefused, Holds: "selectedContent.activity"),
        _activityProgress = new("PUT", urls => urls.SequencerApi, "v2.0/students/{0}/activitySavedData",
            Authorised | Critical | Sequential | Once | MayBeRefused),
        _testSection = new("GET", urls => urls.SequencerApi, "/v1.1/testSections?testSectionIdentifier={0}", Critical | Sequential),
        _supportedActivities = new("POST", urls => urls.SequencerApi, "v2.0/activities/support", Authorised | Sequential),
        _readStudentData = new("GET", urls => urls.StudentDataApi, "v1.2/studentData/{0}", Authorised | Sequential | Stored, Line: Records),
        _writeStudentData = new("PUT", urls => urls.StudentDataApi, "v1.2/studentData/{0}", Authorised | Sequential, Line: Records),
        _heartbeat = new("PUT", urls => urls.StudentDataApi, "v0.1/session/{0}?ClientVersion={1}", Authorised | MayBeRefused),
        _totals = new("GET", urls => urls.SessionService, "session/totals?studentIds={0}&start={1}&end={2}&weekDaysOnly=false", Authorised),
        _logs = new("POST", urls => urls.LogApi, "v0.2/logs", LogUpload),
        _caliperLogs = new("POST", urls => urls.LogApi, "v0.2/logs/caliper", LogUpload),
        _tracking = new("POST", urls => urls.DataGatheringApi, "v1.0/DataGathering",
            Authorised | NonEssential | Once | MayBeRefused),
        _mediaVersion = new("GET", urls => urls.ClientApi, "v1.0/metaversion/{0}/{1}", Critical, Timeout: 15),
        _flags = new("POST", urls => urls.FlagApi, "lang-client/api/v1/evaluation/batch", Foreign, Holds: "evaluationResults"),
        _abFlags = new("POST", urls => urls.SemaphoreApi, "v1.0/Semaphore", Authorised | NonEssential),
        _recordingIds = new("POST", urls => urls.RecordingApiVersioned, "activities/recordings", Authorised | Sequential | Once,
            Holds: "recordingIds", Line: Sound),
        _recording = new("PUT", urls => urls.RecordingApiVersioned, "activities/recordings/{0}", Authorised | Sequential, Timeout: 0,
            Line: Sound),
        _artifact = new("POST", urls => urls.ArtifactApiVersioned, "students/{0}/artifacts", Authorised | Once | MayBeRefused),
        _job = new("POST", urls => urls.AutomationApi, "/clients/jobs/retrieve"),
        _jobUpdate = new("POST", urls => urls.AutomationApi, "/clients/jobs/{0}/update", Once),
        _developer = new("POST", urls => urls.ManagerApi, "{0}", Form, Retries: 2);

    static CloudUrlProvider UrlProvider => CloudUrlProvider.Instance;
    static CloudSiteCodeProvider SiteCodeProvider => CloudSiteCodeProvider.Instance;
    static SessionData Session => SessionData.Instance;
    static string LegacyProduct => ProductSetting.Instance.LegacyProduct.ToString();
    static int ActivitySupport => ActivityMetaManager.Instance?.ClientActivitiesSupported.ClientActivitySupport ?? 0;

    // Signing in

    public static NetworkRequestYieldable<TokenData> Authenticate(string username, string password) => Post<TokenData>(_grant, new()
    {
        ["grant_type"] = "password", ["username"] = $"{username}@{SiteCodeProvider.SiteCode}", ["password"] = password,
        ["client_id"] = ClientId,
    });

    public static NetworkRequestYieldable<TokenData> PKCEAuth(string codeVerifier, string authCode, string redirectUri) =>
        Post<TokenData>(_identityGrant, new()
    {
        ["grant_type"] = "authorization_code", ["code_verifier"] = codeVerifier, ["client_id"] = ClientId, ["code"] = authCode,
        ["redirect_uri"] = redirectUri, ["scope"] = UrlProvider.GetScopesForPKCELogin(),
    });

    public static NetworkRequestYieldable<TokenData> RedeemOneTimeToken(string token) => Post<TokenData>(_grant with { Retries = 1 }, new()
    {
        ["grant_type"] = "ott", ["ott"] = token, ["client_id"] = ClientId, ["redirect_uri"] = UrlProvider.GetReturnUriForClient,
    });

    public static NetworkRequestYieldable<TokenData> OrbitSSOTokenExchange(string SSOTokenToExchange) => Post<TokenData>(_grant, new()
    {
        ["grant_type"] = "urn:ietf:params:oauth:grant-type:token-exchange", ["client_id"] = ExchangeClient,
        ["client_secret"] = GetClientSecret(ExchangeClient),
        ["subject_token"] = SSOTokenToExchange, ["subject_token_type"] = "urn:ietf:params:oauth:token-type:access_token",
    });

    public static NetworkRequestYieldable<TokenData> AuthenticateSSO() => Post<TokenData>(_grant, new()
    {
        ["grant_type"] = "ssotoken", ["encryptedtoken"] = SSOLoginDetails.Instance.ResponseDetails,
        ["signature"] = SSOLoginDetails.Instance.Signature, ["client_id"] = ClientId,
    });

    /// <summary>Renews the token; null if it is valid for a while, or can't be renewed.</summary>
    public static NetworkRequestYieldable<TokenData>? RefreshToken()
    {
        var token = TokenData.Instance;
        return token.refresh_token == "" || token.expires - Clock.Wall.GetLocalNow().DateTime >= TimeSpan.FromMinutes(RefreshThreshold)
            ? null : RenewToken();
    }

    /// <summary>Asks for a new token in place of the present one, even if the student goes home meanwhile and stays signed in.</summary>
    public static NetworkRequestYieldable<TokenData> RenewToken()
    {
        var old = TokenData.Instance;
        return new(Prepare(_grant with { Retries = 3 }, new PostFormRequest<TokenData>(Address(_grant), new()
        {
            ["grant_type"] = "refresh_token", ["refresh_token"] = old.refresh_token, ["client_id"] = ClientId,
        }) { MayTakeIn = () => TokenData.Instance == old, ExpectedStatus = 400 }, null)); // a refusal is final
    }

    /// <summary>
    /// The secret of the application, if it has one. It belongs to the deployment and is stored in "Secrets.txt" in the data folder.
    /// </summary>
    public static string GetClientSecret(string clientName)
    {
        var file = Path.Combine(Run.Current.Options.DataFolder, "Secrets.txt");
        var member = UrlProvider.EnvironmentPrefix switch { "test" => "test", "rc" => "rc", _ => "prod" };
        try
        {
            if (File.Exists(file) && (string?)JsonNode.Parse(File.ReadAllText(file))?[clientName]?[member] is { Length: > 0 } secret)
                return secret;
        }
        catch (Exception exception) when (exception is JsonException or IOException or InvalidOperationException) { }
        Log.Error("Client Secret not found.");
        return "";
    }

    public static NetworkRequestYieldable<OneTimeTokenData> GenerateOneTimeUseToken() => Post<OneTimeTokenData>(_oneTimeToken, []);
    public static NetworkRequestYieldable<OneTimeTokenDataNVAuth> GenerateOneTimeUseTokenNvAuth() =>
        Post<OneTimeTokenDataNVAuth>(_oneTimeToken, []);
    public static NetworkRequestYieldable<ProductsResponse> GetProducts(string studentId) => Get<ProductsResponse>(_products, studentId);

    /// <summary>Ends the sign-in with the identity service.</summary>
    public static void LogUserOut() => WebViewManager.Instance?.SignOut();

    public static void ReturnToProductSelection() { }

    // School and student

    public static NetworkRequestYieldable<string> ValidateSiteCode() => Get<string>(_siteCode, SiteCodeProvider.SiteCode);
    public static ResultYieldable<SettingsResponse> GetSettings() => Get<SettingsResponse>(_settings);

    public static ResultYieldable<StudentData> GetStudent()
    {
        if (TokenData.Instance.id != "") return Get<StudentData>(_student, TokenData.Instance.id);
        Log.Info("User has not logged in, cannot get settings details");
        return new SimulateResultYieldable<StudentData>(null, false);
    }

    // Sequencer

    public static NetworkRequestYieldable<ActivityData> GetNextActivity()
    {
        var address = Address(_nextActivity, Session.StudentId, LegacyProduct, ActivitySupport);
        return new(Prepare(_nextActivity, new GetRequest<ActivityData>(address) { MayTakeIn = UntilSessionEnds() }, null),
            isSequential: true);
    }

    /// <summary>
    /// Asks whose turn it is for a student who comes back, as for one who has just signed in. Only the caller hears of the answer.
    /// </summary>
    internal static NetworkRequestYieldable<ActivityData> GetPresentActivity(string product, Func<bool> isWanted)
    {
        var address = Address(_nextActivity, Session.StudentId, product, ActivitySupport);
        return new(Prepare(Unawaited(_nextActivity), new GetRequest<ActivityData>(address)
        {
            IsWanted = isWanted, MayTakeIn = static () => false,
        }, null), isSequential: true);
    }

    /// <param name="sessionComplete">No next activity is wanted.</param>
    /// <param name="callId">The id of an earlier try with the same report, so that it counts once.</param>
    /// <param name="product">The product in which the activity was completed; left out, the present one.</param>
    /// <param name="answered">Called with the result, even if the student has left meanwhile.</param>
    /// <param name="isAwaited">The student can't go on without the answer.</param>
    public static NetworkRequestYieldable<ActivityData> ProcessCompletedActivity(string activityCompleteJson, bool sessionComplete,
        string? callId = null, string? product = null, Action<NetworkResponse<ActivityData>>? answered = null, bool isAwaited = true)
    {
        var address = Address(_completedActivity, Session.StudentId, product ?? LegacyProduct, ActivitySupport, sessionComplete);
        var operation = isAwaited ? _completedActivity : Unawaited(_completedActivity);
        if (sessionComplete) operation = operation with { Holds = "" };
        return new(Prepare(operation, new UploadRequest<ActivityData>(address, activityCompleteJson)
        {
            Callback = answered, IsWanted = UntilStudentReturns(), MayTakeIn = sessionComplete ? static () => false : UntilSessionEnds(),
        }, callId), isSequential: true);
    }

    /// <param name="isWanted">Whether somebody still waits for it. Left out, the student can't go on without the answer.</param>
    /// <param name="student">Left out, the present one.</param>
    /// <param name="earlier">A request under the sign-in that this one needs, which may be over.</param>
    public static ResultYieldable<string> SaveActivityProgress(ActivityProgress activityProgress, Func<bool>? isWanted = null,
        string? student = null, NetworkRequest? earlier = null)
    {
        var address = Address(_activityProgress, student ?? Session.StudentId);
        var operation = isWanted == null ? _activityProgress : Unawaited(_activityProgress);
        var upload = new UploadRequest<string>(address, JsonRecord.Write(activityProgress)) { IsWanted = isWanted };
        var request = Prepare(operation, upload, null);
        if (earlier != null) request.GoOnWith(earlier);
        return new NetworkRequestYieldable<string>(request, isSequential: true);
    }

    public static ResultYieldable<TestSection> GetTestSection(string testSectionIdentifier) =>
        Get<TestSection>(_testSection, testSectionIdentifier);
    public static NetworkRequestYieldable<string> UploadSupportedActivities() =>
        Send<string>(_supportedActivities, ActivityMetaManager.Instance?.ClientActivitiesSupported ?? new());

    // The student's records

    /// <summary>One of the student's records, with all changes that still wait to be made to it.</summary>
    public static NetworkRequestYieldable<T> GetStudentDataValue<T>(string key)
    {
        var request = Prepare(_readStudentData, new GetRequest<T>(Address(_readStudentData, key)), null);
        request.Complete = json => Outbox.Instance.WithChanges(key, json);
        return new(request, isSequential: true);
    }

    /// <summary>Overwrites a whole record. To change a part of one, use the <see cref="Outbox"/>.</summary>
    public static NetworkRequestYieldable<string> SetStudentDataValue(string key, object value) =>
        SetStudentDataJson(key, JsonRecord.Write(value));
    public static NetworkRequestYieldable<string> SetStudentDataJson(string key, string value) =>
        Submit<string>(_writeStudentData, value, null, key);

    /// <summary>A record as the cloud has it, to be changed; also for a student who has left.</summary>
    /// <param name="earlier">A request under the same sign-in.</param>
    internal static NetworkRequestYieldable<string> ReadRecord(string key, NetworkRequest? earlier)
    {
        var request = Prepare(_readStudentData, new GetRequest<string>(Address(_readStudentData, key)), null);
        return Follow(request, earlier);
    }

    /// <summary>Writes a record that was just read. The status is <see cref="HasChanged"/> if somebody else has written it since.</summary>
    internal static NetworkRequestYieldable<string> WriteRecord(string key, string json, NetworkRequestYieldable<string> read)
    {
        var request = Prepare(_writeStudentData, new UploadRequest<string>(Address(_writeStudentData, key), json), null);
        if (read.Response!.Version is { Length: > 0 } version) request.AddHeader("If-Match", version);
        else
        {
            // there may be a record, if it was a filter that said there was none
            if (string.IsNullOrEmpty(read.Result)) request.AddHeader("If-None-Match", "*");
            request.RetryLimit = 0; // a second attempt might overwrite what another machine has written in between
        }
        request.ExpectedStatus = HasChanged;
        return Follow(request, read.Request);
    }

    // Session, telemetry, media, flags

    /// <param name="session">The present one if left out.</param>
    public static NetworkRequestYieldable<string> SendHeartbeat(string heartbeatJson, string? session = null) =>
        Submit<string>(_heartbeat, heartbeatJson, null, session ?? Session.SessionId.ToString(),
            EnginePreferencesProvider.Instance.GetString(PreferenceKeys.AppVersion));

    public static NetworkRequestYieldable<string> GetDailyStudentUsageData() => GetTotals(Clock.Wall.GetLocalNow().Date);

    /// <summary>Asks how long the student has played since Sunday.</summary>
    public static NetworkRequestYieldable<string> GetStudentUsageData() => GetTotals(GetThisWeek());

    public static NetworkRequestYieldable<string> UploadLogs(string json) => Submit<string>(_logs, json, null);
    public static NetworkRequestYieldable<string> UploadCaliperLogs(string json) => Submit<string>(_caliperLogs, json, null);

    /// <param name="callId">That of an earlier try with the same data, so that it counts once.</param>
    public static NetworkRequestYieldable<string> SendTrackedData(object data, string? callId = null) =>
        Submit<string>(_tracking, JsonRecord.Write(data), callId);

    /// <param name="isAwaited">The student can't go on without the answer.</param>
    public static NetworkRequestYieldable<string> GetMediaInfo(string environment, string appVersion, bool isAwaited = true) =>
        Get<string>(isAwaited ? _mediaVersion : Unawaited(_mediaVersion), environment, appVersion);
    public static NetworkRequestYieldable<string> EvaluateFlags(string customData) => Submit<string>(_flags, customData, null);
    public static NetworkRequestYieldable<string> RequestAbFlags(string data) => Submit<string>(_abFlags, data, null);

    // Recordings and writing

    /// <param name="callId">That of an earlier try with the same recordings, so that they are announced once.</param>
    public static NetworkRequestYieldable<StoreRecordingsMetaDataResponse>? GetRecordingIds(object recordingsMetaData,
        string? callId = null)
    {
        if (JsonRecord.Write(recordingsMetaData) is { Length: > 0 } json and not "null")
            return Submit<StoreRecordingsMetaDataResponse>(_recordingIds, json, callId);
        Log.Warning("Invalid recordings metadata provided, cannot make request");
        return null;
    }

    /// <param name="announced">The request that got the id. The recording belongs to its student, whoever is signed in by now.</param>
    public static NetworkRequestYieldable<string> UploadRecording(string id, byte[] bytes, string trackingId,
        NetworkRequestYieldable<StoreRecordingsMetaDataResponse>? announced = null)
    {
        var upload = new UploadRequest<string>(Address(_recording, id), bytes) { ContentType = NetworkRequest.OctetStream };
        var request = Prepare(_recording, upload, null);
        request.TrackingId = trackingId;
        if (announced != null) request.GoOnWith(announced.Request);
        return new(request, isSequential: true);
    }

    /// <param name="callId">That of an earlier try with the same text, so that it counts once.</param>
    public static NetworkRequestYieldable<string>? UploadWritingArtifact(string jsonArray, string? callId = null)
    {
        if (TokenData.Instance.id == "") Log.Info("Cannot upload writing artifact without valid student id");
        else if (jsonArray == "") Log.Info("Invalid writing artifact metadata provided, cannot make request");
        else return Submit<string>(_artifact, jsonArray, callId, TokenData.Instance.id);
        return null;
    }

    // Automation

    public static NetworkRequestYieldable<ClientAutomationAssignment> GetClientAutomationAssignment() =>
        Send<ClientAutomationAssignment>(_job, new GetClientAssignmentRequest
        {
            Products = [.. AutomationServerManager.Instance?.ProductsToRun.Select(product => product.ToString()) ?? []],
            Platform = AutomationDevice.Platform, DeviceName = AutomationDevice.Name, DeviceId = AutomationDevice.Id,
        });

    /// <param name="callId">The same each time that the same update is sent.</param>
    public static NetworkRequestYieldable<string> SendSessionUpdateToAutomationApi(string jobId, ClientAssignmentUpdateRequest request,
        string callId) => Submit<string>(_jobUpdate, JsonRecord.Write(request), callId, jobId);

    public static NetworkRequestYieldable<TokenData> AutomationSendInfo(string machineName, string OS, string clientVersion,
        string mediaEnvironment, string mediaVersion) =>
        Post<TokenData>(_developer, new OrderedDictionary<string, string>
        {
            ["machineName"] = machineName, ["OS"] = OS, ["clientVersion"] = clientVersion, ["mediaEnvironment"] = mediaEnvironment,
            ["mediaVersion"] = mediaVersion,
        }, "clientInfo");

    public static ResultYieldable<string> GetAutomationInfo(string activity) =>
        Post<string>(_developer, new OrderedDictionary<string, string>
        {
            ["activity"] = activity, ["defaultSettings"] = JsonRecord.Write(AutomationManager.Instance.Live?.Options ?? new()),
        }, "getAutomationInfo");

    public static ResultYieldable<string> SwwAlertAutomationServer(string activity) =>
        Post<string>(_developer, new OrderedDictionary<string, string> { ["activity"] = activity }, "automationSwwAlert");

    // One way for all

    static NetworkRequestYieldable<T> Get<T>(CloudOperation operation, params object[] arguments) =>
        Submit<T>(operation, null, null, arguments);

    static NetworkRequestYieldable<T> Post<T>(CloudOperation operation, OrderedDictionary<string, string> form,
        params object[] arguments) =>
        new(Prepare(operation, new PostFormRequest<T>(Address(operation, arguments), form), null), operation.Flags.HasFlag(Sequential));

    static NetworkRequestYieldable<T> Send<T>(CloudOperation operation, object record, params object[] arguments) =>
        Submit<T>(operation, JsonRecord.Write(record), null, arguments);

    static NetworkRequestYieldable<T> Submit<T>(CloudOperation operation, string? json, string? callId, params object[] arguments)
    {
        var address = Address(operation, arguments);
        NetworkRequest<T> request = operation.Flags.HasFlag(Foreign) ? new CustomPostRequest<T>(address, json!)
            : json == null ? new GetRequest<T>(address) : new UploadRequest<T>(address, json);
        return new(Prepare(operation, request, callId), operation.Flags.HasFlag(Sequential));
    }

    static CloudOperation Unawaited(CloudOperation operation) => operation with { Flags = operation.Flags & ~Critical | NonEssential };

    /// <summary>Whether the present session goes on: after it the farewell is on its way, and no activity.</summary>
    static Func<bool> UntilSessionEnds()
    {
        var (signIn, isInSession) = (SignIn.Number, SessionTimes.Instance.InSession);
        return () => signIn == SignIn.Number && isInSession == SessionTimes.Instance.InSession;
    }

    /// <summary>A report is still sent after a sign-out. If the same student signs in again, that sign-in sends it anew.</summary>
    static Func<bool> UntilStudentReturns()
    {
        var (signIn, student) = (SignIn.Number, Session.StudentId);
        return () => !SignIn.HasReturned(student, signIn);
    }

    /// <summary>Continues under the sign-in of an earlier request, until the student returns and everything is sent anew.</summary>
    static NetworkRequestYieldable<string> Follow(NetworkRequest<string> request, NetworkRequest? earlier)
    {
        request.IsWanted = earlier?.IsWanted ?? UntilStudentReturns();
        if (earlier != null) request.GoOnWith(earlier);
        return new(request, isSequential: true);
    }

    static NetworkRequest<T> Prepare<T>(CloudOperation operation, NetworkRequest<T> request, string? callId)
    {
        var flags = operation.Flags;
        request.Method = operation.Method;
        request.RetryLimit = operation.Retries;
        request.RequiresAuthorization = flags.HasFlag(Authorised);
        request.IsCritical = flags.HasFlag(Critical);
        request.NonEssential = flags.HasFlag(NonEssential);
        request.IsLogMessage = flags.HasFlag(LogUpload);
        request.IncludeAttemptHeader = flags.HasFlag(Once);
        if (flags.HasFlag(MayBeMissing)) request.ExpectedStatus = 404;
        request.MustBeReadable = flags.HasFlag(Stored);
        request.MayBeRefused = flags.HasFlag(MayBeRefused);
        request.Holds = operation.Holds;
        if (flags.HasFlag(Once)) request.AddHeader("callIdentifier", callId ?? Guid.NewGuid().ToString());
        request.Line = operation.Line;
        if (operation.Timeout is { } seconds) request.TimeoutTime = seconds;
        return request;
    }

    /// <summary>Encodes an argument, so that it stays one part of the address, whatever characters it has.</summary>
    static string Address(CloudOperation operation, params object[] arguments) =>
        operation.Base(UrlProvider) + string.Format(null, CompositeFormat.Parse(operation.Path),
            [.. arguments.Select(argument => (object)Uri.EscapeDataString(argument.ToString()!))]);

    static NetworkRequestYieldable<string> GetTotals(DateTime start)
    {
        var today = Clock.Wall.GetLocalNow().Date;
        return Get<string>(_totals, TokenData.Instance.id, $"{start.Year}/{start.Month}/{start.Day}",
            $"{today.Year}/{today.Month}/{today.Day}");
    }

    static DateTime GetThisWeek()
    {
        var today = Clock.Wall.GetLocalNow().Date;
        return today.AddDays(-(int)today.DayOfWeek);
    }
}
