using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using AssetBundles;
using NV.Cloud;
using NV.Settings;

namespace NV.Network.MediaSet;

/// <summary>Knows which activities there are, by which names, and the configuration that came with the list.</summary>
public partial class ActivityMetaManager : Component
{
    const string ListName = "activitymeta", ListAsset = "ActivityMeta";
    const float PollTime = 0.1f, UpdateTime = 5; // seconds

    /// <summary>After how many seconds a student who can't begin is told so. Before that, it is only tried again.</summary>
    const double LongestSilence = 10;

    static readonly ManagerInstance<ActivityMetaManager> _instance = new();

    readonly List<ActivityDetails> _activityDetails = [];
    readonly Dictionary<string, string> _appConfig = [];
    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    bool _activityCollectionsAvailable;

    /// <summary>The version of the list that was read last. A newer one may not have come yet.</summary>
    string? _listVersion;

    public static ActivityMetaManager? Instance => _instance.Value;

    /// <summary>Tells this program from others, for which other content is made.</summary>
    internal static string ProgramVersion
    {
        get
        {
            using var file = new StreamReader(typeof(ActivityMetaManager).Assembly.GetManifestResourceStream("Version.txt")!);
            return file.ReadToEnd().Trim().Replace(" ", "");
        }
    }

    /// <summary>Whether the program has been updated while this one was open: what lies on the disk now suits the new one.</summary>
    public static bool IsOutdated => Path.Combine(Run.Current.Options.ContentFolder, "version") is var file && File.Exists(file)
        && File.ReadAllText(file) is not "" and var made && made != ProgramVersion;

    /// <summary>Whether activities can be looked up.</summary>
    public bool HasActivities => _activityCollectionsAvailable;

    public ActivityDatasetCollection ActivityCollection { get; private set; } = new();
    public ClientActivitiesSupported ClientActivitiesSupported { get; private set; } = new();

    public string GetConfigOrDefault(string key, string defaultValue, bool logMissing = true)
    {
        if (_appConfig.TryGetValue(key, out var value)) return value;
        if (logMissing) Log.Warning($"Requested key: '{key}' - not found in App Config Options.");
        return defaultValue;
    }

    /// <summary>Calls back once the activities can be looked up.</summary>
    public void WaitForActivityCollectionPopulation(Action callback) => Start(WaitFor(() => _activityCollectionsAvailable, callback));

    /// <summary>Chooses the product whose activities this client supports, as the sequencer is told.</summary>
    public static void SetActivityCollectionProduct(Product product)
    {
        Log.Info("Product set: " + product);
        if (Instance is not { } manager) Log.Error("ActivityMetaManager is Null");
        else manager.NameProduct(((LegacyProduct)(int)product).ToString());
    }

    /// <summary>Reads the list: a whole <see cref="ActivityMeta"/>, or its entries alone.</summary>
    internal void ParseActivityMetaJson(string json)
    {
        _activityDetails.Clear();
        _appConfig.Clear();
        var root = JsonNode.Parse(json);
        if (root is JsonArray entries) _activityDetails.AddRange(entries.Select(entry => JsonRecord.Read<ActivityDetails>(entry)));
        else
        {
            var meta = JsonRecord.Read<ActivityMeta>(json);
            _activityDetails.AddRange(meta.activityDetailsList);
            foreach (var entry in meta.appConfig) _appConfig[entry.Key] = entry.Value;
        }
        GlobalEventManager.Instance?.InvokeMetaLoaded();
    }

    /// <summary>Fills the maps with the entries that have datasets or that stand in for another one.</summary>
    internal void PopulateActivityCollections()
    {
        var variants = _activityDetails.SelectMany(entry => entry.Variants).Select(variant => variant.VariantActivity).ToHashSet();
        ActivityCollection = new();
        foreach (var entry in _activityDetails)
            if (entry.Datasets.Length > 0 || variants.Contains(entry.ActivityName)) ActivityCollection.Add(entry);
        var product = _activityCollectionsAvailable ? ClientActivitiesSupported.Product : nameof(LegacyProduct.NVE);
        _activityCollectionsAvailable = true;
        ClientActivitiesSupported = new() { SupportedActivities = ActivityCollection.GetSupportedActivities() };
        NameProduct(product);
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        var version = ProgramVersion;
        Log.Info("Starting Nuvela Learning client version: " + version);
        // each program has content of its own, also if it is started again before it knows which
        if (_preferences.GetString(PreferenceKeys.AppVersion) != version) _preferences.SetString(PreferenceKeys.MediaVersion, "");
        _preferences.SetString(PreferenceKeys.AppVersion, version);
    }

    protected override void Started() => Start(LoadList());

    /// <summary>Loads the list. Nobody can begin without it, so it is tried until it is there; the screens show each failure.</summary>
    IEnumerator<Wait> LoadList()
    {
        for (var isFirst = true; ; isFirst = false)
        {
            var isKnown = _preferences.GetString(PreferenceKeys.MediaVersion) != "";
            var asking = Start(AskVersion(isNeeded: !isKnown));
            yield return isKnown ? Start(YieldableHelpers.WaitShortly(() => asking.IsDone)) : asking;
            var version = _preferences.GetString(PreferenceKeys.MediaVersion);
            Log.Info("Using activity meta version: " + version);
            // the media servers have nothing without a version
            if (version != "" || _preferences.GetBoolean(PreferenceKeys.UseStreamingAssetsPath)) yield return Start(LoadContent(version));
            if (HasActivities)
            {
                if (!isFirst) Diagnostics.Instance.Live?.Recover();
                if (_activityDetails.Count > 0 || GetConfigOrDefault(ForcedPopupUI.ConfigKeyHardError, "", false) == "") yield break;
                // The services have nothing for this program yet. They may be updated while it is open.
                do
                {
                    yield return Wait.RealSeconds(UpdateTime); // a screen that tells so stops the game
                    yield return Start(AskVersion(isNeeded: false));
                }
                while (_preferences.GetString(PreferenceKeys.MediaVersion) == _listVersion);
                continue;
            }
            Log.Error("Could not load Activity Meta.");
            yield return Start(Diagnostics.Instance!.WaitToRetry("Could not load Activity Meta."));
        }
    }

    IEnumerator<Wait> LoadContent(string version)
    {
        var content = AssetBundleManager.Instance!.Use(ListName, "");
        yield return Start(content.Open(version));
        yield return Start(content.Load(ListName));
        var list = AssetBundleManager.Instance!.LoadAssetAsync<TextAsset>(ListAsset);
        yield return list;
        if (list.Result != null && TryTake(list.Result.Text)) _listVersion = version;
        if (_listVersion != version || _activityDetails.Count == 0) content.Close();
    }

    /// <summary>
    /// Asks for the version of the list. If there is no answer, the last known version is used; a late answer counts from the next start
    /// on.
    /// </summary>
    IEnumerator<Wait> AskVersion(bool isNeeded)
    {
        var question = CloudCommunication.GetMediaInfo(_preferences.GetString(PreferenceKeys.Environment),
            _preferences.GetString(PreferenceKeys.AppVersion), isNeeded);
        if (isNeeded) question.Request.RetryTime = LongestSilence;
        yield return question;
        if (question.Success && VersionIn(question.Result) is { } current) _preferences.SetString(PreferenceKeys.MediaVersion, current);
    }

    bool TryTake(string json)
    {
        try
        {
            ParseActivityMetaJson(json);
            PopulateActivityCollections();
            return true;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            Log.Error($"The activity list can't be read: {exception.Message}");
            return false;
        }
    }

    static string? VersionIn(string? answer)
    {
        try { return JsonNode.Parse(answer ?? "")?["version"]?.ToString(); }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            Log.Warning($"The media version can't be read: {exception.Message}");
            return null;
        }
    }

    void NameProduct(string product)
    {
        ClientActivitiesSupported.Product = product;
        ClientActivitiesSupported.ClientActivitySupport = SupportNumber.Of(ClientActivitiesSupported);
    }

    static IEnumerator<Wait> WaitFor(Func<bool> condition, Action callback)
    {
        while (!condition()) yield return Wait.Seconds(PollTime);
        Callbacks.Run(callback);
    }

    /// <summary>The activities by the names of their scenes and by the sequencer's names.</summary>
    public partial class ActivityDatasetCollection
    {
        readonly SortedDictionary<string, string> _sequenceToScene = new(StringComparer.InvariantCulture),
            _sceneToSequence = new(StringComparer.InvariantCulture);
        readonly SortedDictionary<string, ActivityDetails> _sceneToActivityDetails = new(StringComparer.InvariantCulture);

        /// <summary>
        /// With <paramref name="remapVariants"/>, a variant's name finds the activity that it belongs to, unless it is one by itself.
        /// </summary>
        public ActivityDetails? GetActivityInfo(string activityName, bool remapVariants = false) =>
            (remapVariants ? Find(_varientActivity.Replace(activityName, "")) : null) ?? Find(activityName);

        public string GetSceneNameBySequenceName(string sequenceName) => _sequenceToScene.GetValueOrDefault(sequenceName, sequenceName);
        public string GetSequenceNameBySceneName(string sceneName) => _sceneToSequence.GetValueOrDefault(sceneName, sceneName);
        public List<ActivityDetails> GetAllActivityInfos() => [.. _sceneToActivityDetails.Values];
        public List<ActivityDetails> GetOnlyCompleteActivityInfos() =>
            [.. _sceneToActivityDetails.Values.Where(entry => entry.CompletedDatasets.Length > 0)];

        public SupportedActivity[] GetSupportedActivities() =>
            [.. GetOnlyCompleteActivityInfos()
                .Select(entry => new SupportedActivity { Activity = entry.SequenceName, SupportedDataSetNums = entry.CompletedDatasets })];

        /// <summary>Adds an entry. If two have the same name, the first one counts.</summary>
        internal void Add(ActivityDetails entry)
        {
            if (_sceneToSequence.ContainsKey(entry.ActivityName) || _sequenceToScene.ContainsKey(entry.SequenceName)) return;
            _sequenceToScene[entry.SequenceName] = entry.ActivityName;
            _sceneToSequence[entry.ActivityName] = entry.SequenceName;
            _sceneToActivityDetails[entry.ActivityName] = entry;
        }

        ActivityDetails? Find(string activityName) => _sceneToActivityDetails.TryGetValue(activityName, out var exact) ? exact
            : _sceneToActivityDetails.FirstOrDefault(entry =>
                entry.Key.Equals(activityName, StringComparison.InvariantCultureIgnoreCase)).Value;

        [GeneratedRegex("_(?:Secondary|Primary1|Primary2)$")]
        private static partial Regex _varientActivity { get; }
    }
}

/// <summary>The number by which client and sequencer tell whether they mean the same set of activities.</summary>
static class SupportNumber
{
    public static int Of(ClientActivitiesSupported record)
    {
        unchecked
        {
            var number = record.SupportedActivities.Length;
            foreach (var activity in record.SupportedActivities) number = number * 17 + Of(activity);
            return Enum.TryParse<LegacyProduct>(record.Product, ignoreCase: true, out var product) ? number + (int)product : number;
        }
    }

    static int Of(SupportedActivity activity)
    {
        unchecked
        {
            var number = activity.SupportedDataSetNums.Length;
            foreach (var dataset in activity.SupportedDataSetNums) number = number * 17 + dataset;
            return number + 7 * (Of(activity.Activity) + 91);
        }
    }

    internal static int Of(string text)
    {
        unchecked
        {
            int first = 5381, second = 5381;
            for (var i = 0; i < text.Length && text[i] != 0; i += 2)
            {
                first = first * 33 ^ text[i];
                if (i + 1 == text.Length || text[i + 1] == 0) break;
                second = second * 33 ^ text[i + 1];
            }
            return first + second * 1566083941;
        }
    }
}
