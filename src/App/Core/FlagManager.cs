/*
 * Asks the flag service which features are on, keeps the answers by flag ID and lets other code
 * look them up by key. A fetch builds an entity for the device or the student, sends it with a
 * fixed list of keys through EvaluateFlags, and HandleEvaluationResponse puts the reply into
 * _flags and tells listeners. The fetches are coroutines: nothing is sent until they are stepped,
 * and a lookup before the answer finds no flag. Device and student flags share _flags, and a
 * logout removes all but the device's.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// Knows which features a remote service has switched on: some for the device, others for the student who is signed in. A flag without an
/// answer is off.
/// </summary>
public class FlagManager : Component
{
    /// <summary>
    /// GetFlag compares these keys exactly, case included. A new key must also go into one of the
    /// two lists below, or neither fetch asks for it.
    /// </summary>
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

    /// <summary>How many organisations a student's context may hold.</summary>
    public const int MAX_SUPPORTED_ORGS = 3;

    /// <summary>A stored preference: the last answer of the service.</summary>
    const string HadPage = "SignsInOnPage";

    static readonly string[] _flagsToEvaluateForUser =
    [
        FLAG_KEY_AUTO_LAUNCH_SEXTANT, FLAG_KEY_FORCE_MP4, FLAG_KEY_ENABLE_TESTING_REMINDER, FLAG_KEY_EXCESSIVE_TIMEOUT_VALUE,
        FLAG_KEY_SETTINGS_MENU_ENABLED,
        FLAG_KEY_VIDEO_STALL_VALUES, FLAG_KEY_SESSION_TIME_UI, FLAG_KEY_FORCE_30_FPS, FLAG_KEY_ENABLE_VIDEO_LOGGING,
        FLAG_KEY_BYPASS_NT_LOCKOUT_DUE_TO_QUILLETBENCHMARK,
    ];

    /// <summary>
    /// Serves twice: as the keys to ask for the device, and as the keys that OnLogout keeps. A
    /// student's key listed here would carry one student's answer over to the next.
    /// </summary>
    static readonly string[] _flagsToEvaluateForSystem = [FLAG_KEY_PKCE_LOGIN];
    static readonly ManagerInstance<FlagManager> _instance = new();

    /// <summary>
    /// Web defaults write property names in camel case, such as flagKeys, and read them in any
    /// case. Dictionary keys stay as written, so EntityContext still has "SiteCode".
    /// </summary>
    static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web);

    /// <summary>
    /// The int is the flag's ID, not a position. A repeated ID replaces the entry in its old place,
    /// which matters to GetFlag by key, as that takes the first match.
    /// </summary>
    readonly OrderedDictionary<int, Flag> _flags = [];

    public enum EntityType { System, Student }

    public static FlagManager? Instance => _instance.Value;

    /// <summary>Whether the device's flags have been asked for, with or without an answer.</summary>
    public bool SystemFlagsHaveBeenFetched { get; private set; }

    /// <summary>
    /// Whether students sign in on the page of the identity service. If the flag service doesn't answer, the last answer holds.
    /// </summary>
    public bool HasPageForLogin => EnginePreferencesProvider.Instance.GetBoolean(HadPage);

    public IEnumerator<Wait> FetchFlagsForSystem()
    {
        foreach (var wait in EvaluateFlags(GenerateEntityForSystem(), _flagsToEvaluateForSystem)) yield return wait;
        // Reached after a failed request too, since EvaluateFlags only logs it. So true doesn't
        // mean that there are any flags.
        SystemFlagsHaveBeenFetched = true;
    }

    public IEnumerator<Wait> FetchFlagsForStudent(SessionData? sessionData)
    {
        if (string.IsNullOrEmpty(sessionData?.StudentId))
        {
            Log.Error("Failed to evaluate flags for user, invalid session data.");
            yield break;
        }
        // The check above covers the one case in which GenerateEntityForStudent returns null, an
        // empty ID, so the ! holds.
        foreach (var wait in EvaluateFlags(GenerateEntityForStudent(sessionData)!, _flagsToEvaluateForUser))
            yield return wait;
    }

    /// <summary>An answer that comes after the student has left is ignored.</summary>
    public IEnumerator<Wait> EvaluateFlags(Entity entity, IReadOnlyList<string> flagsToEvaluate)
    {
        var signIn = SignIn.Number;
        var request = CloudCommunication.EvaluateFlags(CreateEvalBatchJSON(entity, flagsToEvaluate));
        yield return Wait.For(request);
        // The number was read before the wait: if it was 4 and is now 5, the student who asked is
        // gone. The device's flags hold whoever is signed in, so their answer is taken regardless.
        if (entity is StudentEntity && signIn != SignIn.Number) yield break;
        if (!request.Success) Log.Error("Failed to determine flags Evaluate request failed!");
        else
        {
            HandleEvaluationResponse(request.Result ?? "");
            // Comes after the response is handled, since IsEnabled reads _flags. A failed request
            // doesn't get here, which leaves the earlier preference in force.
            if (entity is SystemEntity) EnginePreferencesProvider.Instance.SetBoolean(HadPage, IsEnabled(FLAG_KEY_PKCE_LOGIN));
        }
    }

    public static Entity GenerateEntityForSystem()
    {
        Log.Info($"CPU TYPE: {Device.Processor}, GPU TYPE: {Device.Graphics.Name}, GPU VERSION: {Device.Graphics.DriverVersion}, {Device.Name}, {Device.Model}");
        return new SystemEntity();
    }

    public static Entity? GenerateEntityForStudent(SessionData sessionData)
    {
        if (sessionData.StudentId != "") return new StudentEntity(sessionData);
        Log.Error("Failed to generate entity required to evaluate flags for user, no valid ID");
        return null;
    }

    /// <summary>
    /// Sends one entity, though the format takes a list. Without a GlobalEventManager the pattern
    /// gives false, so EnableDebug is off.
    /// </summary>
    public static string CreateEvalBatchJSON(Entity entity, IReadOnlyList<string> flagKeys) =>
        JsonSerializer.Serialize(new EvaluateFlagsRequest([entity], flagKeys, GlobalEventManager.Instance is { IsAdmin: true }), _json);

    /// <summary>
    /// Merges rather than replaces: a flag that the answer leaves out keeps its earlier value.
    /// Listeners are told once, after the whole list, even an empty one; an unusable answer returns
    /// before that.
    /// </summary>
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
        if (root is not JsonObject answer || answer["evaluationResults"] is not JsonArray results)
        {
            Log.Error("Invalid response, no evaluation results.");
            return;
        }
        // Read gives null for an entry that is null or can't be read, so one bad entry is skipped
        // and the rest still count.
        foreach (var node in results)
            if (Read(node) is { } result)
                _flags[result.FlagID] = new() { ID = result.FlagID, FlagKey = result.FlagKey, VariantKey = result.VariantKey,
                    VariantAttachmentJSON = result.VariantAttachment?.ToJsonString() ?? "null" };
        GlobalEventManager.Instance.Live?.InvokeFlagsEvaluated();
    }

    public bool HasFlag(int flagID) => _flags.ContainsKey(flagID);
    public bool HasFlag(string flagKey) => GetFlag(flagKey) != null;
    /// <summary>
    /// Throws for an unknown ID, unlike the lookup by key, which returns null. Check with HasFlag
    /// first.
    /// </summary>
    public Flag GetFlag(int flagID) => _flags[flagID];

    /// <summary>The first one of that key, or none.</summary>
    public Flag? GetFlag(string flagKey) => _flags.Values.FirstOrDefault(flag => flag.FlagKey == flagKey);

    /// <summary>
    /// Case counts: "enabled" is off, as is any other variant. A missing flag gives null, which
    /// isn't equal either.
    /// </summary>
    public bool IsEnabled(string flagKey) => GetFlag(flagKey)?.VariantKey == "Enabled";

    public static void LogImpression(string flagKey, string variantKey) =>
        LogHandler.ForceLog(new FlagImpressionStat { FlagKey = flagKey, VariantKey = variantKey });

    protected override void Created()
    {
        if (!_instance.Claim(this)) Log.Error("Duplicate Flag Manager present, please delete.");
    }

    protected override void Started() => GlobalEventManager.Instance!.OnLogout += OnLogout;

    /// <summary>Clears the flags of a student, so that they don't hold for the next one.</summary>
    void OnLogout(object? sender, EventArgs args)
    {
        // ToList collects the matches first, because removing from _flags while enumerating it
        // would throw.
        foreach (var flag in _flags.Values.Where(flag => !_flagsToEvaluateForSystem.Contains(flag.FlagKey)).ToList())
            _flags.Remove(flag.ID);
    }

    static EvaluateFlagsResponse? Read(JsonNode? result)
    {
        try { return result.Deserialize<EvaluateFlagsResponse>(_json); }
        catch (JsonException exception)
        {
            Log.Warning("A feature flag can't be read: " + exception.Message);
            return null;
        }
    }

    public class Flag
    {
        public int ID;
        /// <summary>
        /// The text "null" is valid JSON, so Attachment gives null for a flag without one instead
        /// of failing to parse.
        /// </summary>
        public string FlagKey = "", VariantKey = "", VariantAttachmentJSON = "null";

        /// <summary>The attachment, where it is an object.</summary>
        public JsonObject? Attachment => JsonNode.Parse(VariantAttachmentJSON) as JsonObject;
    }

    /// <summary>The person or device for whom flags are evaluated, with all that is known of it.</summary>
    public abstract class Entity(string id, EntityType type)
    {
        public string EntityID => id;
        /// <summary>
        /// Gives "system" or "student". In the derived classes this property hides the enum of the
        /// same name, hence FlagManager.EntityType in their constructors.
        /// </summary>
        public string EntityType => type.ToString().ToLowerInvariant();
        public OrderedDictionary<string, string> EntityContext { get; } = [];

        /// <summary>
        /// Both kinds of entity call this from their constructors, so they share these keys.
        /// Assigning by key overwrites an earlier value of the same name.
        /// </summary>
        protected void AddDevice()
        {
            var preferences = EnginePreferencesProvider.Instance;
            EntityContext["Platform"] = (LogHandler.Instance.Live?.GetPlatForm() ?? Platform.Unknown).ConvertToFriendlyName();
            EntityContext["EngineVersion"] = typeof(Run).Assembly.GetName().Version?.ToString() ?? "";
            EntityContext["AppVersion"] = preferences.GetString(PreferenceKeys.AppVersion);
            EntityContext["MediaVersion"] = preferences.GetString(PreferenceKeys.MediaVersion);
            EntityContext["CPU"] = Device.Processor;
            EntityContext["GPU"] = Device.Graphics.Name;
            EntityContext["GPU_Version"] = Device.Graphics.DriverVersion;
            EntityContext["Device"] = Device.Name;
            EntityContext["Device_Model"] = Device.Model;
        }
    }

    public class SystemEntity : Entity
    {
        public SystemEntity() : base(EnginePreferencesProvider.Instance.DeviceId, FlagManager.EntityType.System) => AddDevice();
    }

    public class StudentEntity : Entity
    {
        public StudentEntity(SessionData sessionData) : base(sessionData.StudentId, FlagManager.EntityType.Student)
        {
            EntityContext["role"] = "student";
            EntityContext["SiteCode"] = sessionData.SiteCode;
            EntityContext["StudentName"] = sessionData.StudentName;
            EntityContext["StudentId"] = sessionData.StudentId;
            EntityContext["SequenceIdentifier"] = sessionData.SequenceIdentifier;
            EntityContext["UserName"] = sessionData.UserName;
            EntityContext["GradeLevel"] = sessionData.GradeLevel.ToString();
            EntityContext["SessionId"] = sessionData.SessionId.ToString();
            AddDevice();
            // Empty parts are dropped before counting, so "a,,b" gives two organisations. Spaces
            // aren't trimmed.
            var organizations = sessionData.OrganizationIds.Split(',', StringSplitOptions.RemoveEmptyEntries);
            if (organizations.Length > MAX_SUPPORTED_ORGS)
                Log.Warning($"User {sessionData.StudentId} belongs to more than {MAX_SUPPORTED_ORGS} orgs, may be missing orgcontext for flag evaluation.");
            // Numbers from 0: of "a,b,c,d" it adds a, b and c as Organization_0 to Organization_2,
            // while d only causes the warning.
            foreach (var (index, organization) in organizations.Take(MAX_SUPPORTED_ORGS).Index()) EntityContext["Organization_" + index] =
                organization;
        }
    }

    public record EvaluateFlagsRequest(IReadOnlyList<Entity> Entities, IReadOnlyList<string> FlagKeys, bool EnableDebug,
        bool StripEvalContext = true);

    /// <summary>The answer for one flag. Its other fields aren't needed here.</summary>
    public record EvaluateFlagsResponse(int FlagID, string FlagKey = "", string VariantKey = "", JsonNode? VariantAttachment = null);
}
