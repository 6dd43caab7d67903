using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// Knows which features a remote service has switched on: some for the device, the others for the student who is signed in.
/// What was not evaluated counts as off.
/// </summary>
public class FlagManager : Component
{
    public const string
        FLAG_KEY_AUTO_LAUNCH_SEXTANT = "kd9jy5cfn9i47y613",
        FLAG_KEY_FORCE_MP4 = "kjyw9biydw96jekor",
        FLAG_KEY_ENABLE_TESTING_REMINDER = "kiz4oheuc3o3heoy7",
        FLAG_KEY_EXCESSIVE_TIMEOUT_VALUE = "kwn7za8b9puzddav1",
        FLAG_KEY_SETTINGS_MENU_ENABLED = "k7pbkaj51stzam8qx",
        FLAG_KEY_VIDEO_STALL_VALUES = "kwhwu6vuargruxk4t",
        FLAG_KEY_SESSION_TIME_UI = "k9r8ibnvjp49m4fzq",
        FLAG_KEY_FORCE_30_FPS = "kpscd2f6z51djwvvu",
        FLAG_KEY_ENABLE_VIDEO_LOGGING = "k3bsqkqd3vunn2xxs",
        FLAG_KEY_BYPASS_NT_LOCKOUT_DUE_TO_QUILLETBENCHMARK = "kotjvrjhmoexssxvc",
        FLAG_KEY_PKCE_LOGIN = "kb3qw44qpn66b54qz";

    /// <summary>Organisations that a student's context may hold.</summary>
    public const int MAX_SUPPORTED_ORGS = 3;

    const string Unknown = "Unknown"; // everything is drawn on the processor

    static readonly string[] _flagsToEvaluateForUser =
    [
        FLAG_KEY_AUTO_LAUNCH_SEXTANT, FLAG_KEY_FORCE_MP4, FLAG_KEY_ENABLE_TESTING_REMINDER, FLAG_KEY_EXCESSIVE_TIMEOUT_VALUE, FLAG_KEY_SETTINGS_MENU_ENABLED,
        FLAG_KEY_VIDEO_STALL_VALUES, FLAG_KEY_SESSION_TIME_UI, FLAG_KEY_FORCE_30_FPS, FLAG_KEY_ENABLE_VIDEO_LOGGING, FLAG_KEY_BYPASS_NT_LOCKOUT_DUE_TO_QUILLETBENCHMARK,
    ];

    static readonly string[] _flagsToEvaluateForSystem = [FLAG_KEY_PKCE_LOGIN];
    static readonly ManagerInstance<FlagManager> _instance = new();

    readonly OrderedDictionary<int, Flag> _flags = [];

    public enum EntityType { System, Student }

    public static FlagManager? Instance => _instance.Value;

    /// <summary>The device's flags have been asked for, whatever came of it.</summary>
    public bool SystemFlagsHaveBeenFetched { get; private set; }

    public IEnumerator<Wait> FetchFlagsForSystem()
    {
        for (var steps = EvaluateFlags(GenerateEntityForSystem(), _flagsToEvaluateForSystem); steps.MoveNext();) yield return steps.Current;
        SystemFlagsHaveBeenFetched = true;
    }

    public IEnumerator<Wait> FetchFlagsForStudent(SessionData? sessionData)
    {
        if (string.IsNullOrEmpty(sessionData?.StudentId))
        {
            Log.Error("Failed to evaluate flags for user, invalid session data.");
            yield break;
        }
        for (var steps = EvaluateFlags(GenerateEntityForStudent(sessionData)!, _flagsToEvaluateForUser); steps.MoveNext();) yield return steps.Current;
    }

    /// <summary>An answer that comes after the student has left is not taken in.</summary>
    public IEnumerator<Wait> EvaluateFlags(Entity entity, IReadOnlyList<string> flagsToEvaluate)
    {
        var signIn = SignIn.Number;
        var request = CloudCommunication.EvaluateFlags(CreateEvalBatchJSON(entity, flagsToEvaluate));
        yield return Wait.For(request);
        if (entity.IsStudent && signIn != SignIn.Number) yield break;
        if (request.Success) HandleEvaluationResponse(request.Result ?? "");
        else Log.Error("Failed to determine flags Evaluate request failed!");
    }

    public static Entity GenerateEntityForSystem()
    {
        Log.Info($"CPU TYPE: {Device.Processor}, GPU TYPE: {Unknown}, GPU VERSION: {Unknown}, {Device.Name}, {Device.Model}");
        var entity = new Entity(EnginePreferencesProvider.Instance.DeviceId, EntityType.System);
        AddDevice(entity.EntityContext);
        return entity;
    }

    public static Entity? GenerateEntityForStudent(SessionData sessionData)
    {
        if (sessionData.StudentId == "")
        {
            Log.Error("Failed to generate entity required to evaluate flags for user, no valid ID");
            return null;
        }
        var entity = new Entity(sessionData.StudentId, EntityType.Student);
        var context = entity.EntityContext;
        context["role"] = "student";
        context["SiteCode"] = sessionData.SiteCode;
        context["StudentName"] = sessionData.StudentName;
        context["StudentId"] = sessionData.StudentId;
        context["SequenceIdentifier"] = sessionData.SequenceIdentifier;
        context["UserName"] = sessionData.UserName;
        context["GradeLevel"] = sessionData.GradeLevel.ToString();
        context["SessionId"] = sessionData.SessionId.ToString();
        AddDevice(context);
        var organizations = sessionData.OrganizationIds.Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (organizations.Length > MAX_SUPPORTED_ORGS)
            Log.Warning($"User {sessionData.StudentId} belongs to more than {MAX_SUPPORTED_ORGS} orgs, may be missing orgcontext for flag evaluation.");
        foreach (var (index, organization) in organizations.Take(MAX_SUPPORTED_ORGS).Index()) context["Organization_" + index] = organization;
        return entity;
    }

    public static string CreateEvalBatchJSON(Entity entity, IReadOnlyList<string> flagKeys) => new JsonObject
    {
        ["entities"] = new JsonArray(new JsonObject
        {
            ["entityID"] = entity.EntityID, ["entityType"] = entity.EntityType,
            ["entityContext"] = new JsonObject(entity.EntityContext.Select(entry => KeyValuePair.Create(entry.Key, (JsonNode?)entry.Value))),
        }),
        ["flagKeys"] = new JsonArray([.. flagKeys.Select(key => (JsonNode)key)]),
        ["enableDebug"] = GlobalEventManager.Instance is { IsAdmin: true },
        ["stripEvalContext"] = true,
    }.ToJsonString();

    public void HandleEvaluationResponse(string response)
    {
        JsonNode? root = null;
        try { root = JsonNode.Parse(response); }
        catch (JsonException) { }
        if (root == null)
        {
            Log.Error("Failed to parse flag response!");
            return;
        }
        if (root is not JsonObject { } answer || answer["evaluationResults"] is not JsonArray results)
        {
            Log.Error("Invalid response, no evaluation results.");
            return;
        }
        foreach (var result in results)
        {
            if (result is not JsonObject || !int.TryParse(result["flagID"]?.ToString(), out var id)) continue;
            _flags[id] = new()
            {
                ID = id, FlagKey = result["flagKey"]?.ToString() ?? "", VariantKey = result["variantKey"]?.ToString() ?? "",
                VariantAttachmentJSON = result["variantAttachment"]?.ToJsonString() ?? "null",
            };
        }
        GlobalEventManager.Instance.Live?.InvokeFlagsEvaluated();
    }

    public bool HasFlag(int flagID) => _flags.ContainsKey(flagID);
    public bool HasFlag(string flagKey) => GetFlag(flagKey) != null;
    public Flag GetFlag(int flagID) => _flags[flagID];

    /// <summary>The first one of that key, or none.</summary>
    public Flag? GetFlag(string flagKey) => _flags.Values.FirstOrDefault(flag => flag.FlagKey == flagKey);

    public bool IsEnabled(string flagKey) => GetFlag(flagKey)?.VariantKey == "Enabled";

    public static void LogImpression(string flagKey, string variantKey) => LogHandler.ForceLog(new FlagImpressionStat { FlagKey = flagKey, VariantKey = variantKey });

    protected override void Created()
    {
        if (!_instance.Claim(this)) Log.Error("Duplicate Flag Manager present, please delete.");
    }

    protected override void Started() => GlobalEventManager.Instance!.OnLogout += OnLogout;

    /// <summary>What held for one student says nothing of the next.</summary>
    void OnLogout(object? sender, EventArgs args)
    {
        foreach (var flag in _flags.Values.Where(flag => !_flagsToEvaluateForSystem.Contains(flag.FlagKey)).ToList()) _flags.Remove(flag.ID);
    }

    static void AddDevice(OrderedDictionary<string, string> context)
    {
        var preferences = EnginePreferencesProvider.Instance;
        context["Platform"] = (LogHandler.Instance.Live?.GetPlatForm() ?? Platform.Unknown).ConvertToFriendlyName();
        context["EngineVersion"] = typeof(Run).Assembly.GetName().Version?.ToString() ?? "";
        context["AppVersion"] = preferences.GetString(PreferenceKeys.AppVersion);
        context["MediaVersion"] = preferences.GetString(PreferenceKeys.MediaVersion);
        context["CPU"] = Device.Processor;
        context["GPU"] = Unknown;
        context["GPU_Version"] = Unknown;
        context["Device"] = Device.Name;
        context["Device_Model"] = Device.Model;
    }

    public class Flag
    {
        public int ID;
        public string FlagKey = "", VariantKey = "", VariantAttachmentJSON = "null";

        /// <summary>The attachment, where it is an object.</summary>
        public JsonObject? Attachment => JsonNode.Parse(VariantAttachmentJSON) as JsonObject;
    }

    /// <summary>Whom flags are evaluated for, and what is known of it.</summary>
    public class Entity(string id, EntityType type)
    {
        public string EntityID => id;
        public string EntityType => type.ToString().ToLowerInvariant();
        public OrderedDictionary<string, string> EntityContext { get; } = [];

        internal bool IsStudent => type == FlagManager.EntityType.Student;
    }
}
