using NV.Cloud.DTO;
using NV.Network.MediaSet;
using NV.Settings;

namespace NV.Network.Cloud.Session;

/// <summary>Knows who is playing what. Only the site code is stored.</summary>
public class SessionData
{
    /// <summary>The scenes that are no activities: leaving them completes nothing.</summary>
    static readonly string[] nonSequenceActivites = ["rewardscreen", "rewardscreenesp", "root", "endofsession", "endofproduct",
        "endofsessionesp"];

    string _siteCode = "";

    public SessionData() => Reset();

    public static SessionData Instance => Singleton<SessionData>.Instance;

    public string StudentName { get; set; } = "";
    public string StudentId { get; set; } = "";
    public string UserName { get; set; } = "";

    /// <summary>The sequencer's name of the activity before. For reports and stars, use <see cref="ActivityPlay"/>.</summary>
    public string CompletedSequenceName { get; set; } = "";

    /// <summary>The current activity's scene.</summary>
    public string Activity { get; set; } = "";
    public string PreviousActivity { get; set; } = "";

    /// <summary>The scene chosen for the student's grade, if there is one.</summary>
    public string VariantSceneName { get; set; } = "";
    public string ImpersonatorName { get; set; } = "";
    public ActivitySource ActivitySource { get; set; }
    public int PreviousDataSetNum { get; set; }
    public int LastCompletedDataSetNum { get; set; }
    public int DataSetNum { get; set; }

    /// <summary>How often the student has played the activity before.</summary>
    public int TimesThrough { get; set; }
    public string LevelIdentifier { get; set; } = "";
    public bool LevelCompleted { get; set; }
    public string SequenceIdentifier { get; set; } = "";
    public GradeLevel GradeLevel { get; set; }
    public Guid SessionId { get; set; }
    public DateTime LastGetNextActivityTime { get; set; }
    public Language LanguageNT { get; set; }
    public Language LanguageNVW { get; set; }
    public ExpectedSkill[] ExpectedSkills { get; set; } = [];
    public Dictionary<string, string> ActivitySpecificData { get; set; } = [];

    /// <summary>The values that the activity wants to keep for the student.</summary>
    public OrderedDictionary<string, string> ActivitySaveData { get; set; } = [];

    /// <summary>The same values as the services take them. An entry without a value deletes the stored one.</summary>
    public List<ActivitySavedData> SavedEntries =>
        [.. ActivitySaveData.Select(static entry => new ActivitySavedData { Key = entry.Key, Value = entry.Value ?? "" })];

    /// <summary>How many minutes a session takes.</summary>
    public int SessionTime { get; set; }
    public TestSection? TestSection { get; set; }
    public TestSectionInstance? TestSectionInstance { get; set; }
    public bool SessionActive { get; set; }
    public string OrganizationIds { get; set; } = "";
    public bool WasLaunchedExternally { get; set; }
    public LoginType LaunchSource { get; set; }

    public Product Product => ProductSetting.Instance.Product;
    public bool ProductLanguageIsSupportLanguage => ProductSetting.Instance.DefaultLanguage == SupportLanguage;

    /// <summary>The languages for help. In the Spanish product these are only English and Spanish.</summary>
    public Language SupportLanguage
    {
        get => Product switch { Product.NVW => LanguageNVW, Product.NT => LanguageNT, _ => throw NotSupported() };
        set
        {
            switch (Product)
            {
                case Product.NVW: LanguageNVW = value; break;
                case Product.NT: LanguageNT = value is Language.English ? value : Language.Spanish; break;
                default: throw NotSupported();
            }
        }
    }

    public string SiteCode
    {
        get => _siteCode != "" ? _siteCode : _siteCode = EnginePreferencesProvider.Instance.GetString(PreferenceKeys.CloudSiteCode);
        set
        {
            if (!SiteCodeInfo.IsAcceptable(value))
            {
                Log.Warning("A site code that names no known environment is not kept.");
                return;
            }
            _siteCode = value;
            var preferences = EnginePreferencesProvider.Instance;
            // the test student of a job has another school; it isn't stored, since the program may end in the middle
            if (NVEAutomation.AutomationServerManager.HasJob) preferences.SetForThisRun(PreferenceKeys.CloudSiteCode, value);
            else preferences.SetString(PreferenceKeys.CloudSiteCode, value);
        }
    }

    public void Reset()
    {
        Log.Info("Session data reset");
        StudentName = UserName = CompletedSequenceName = Activity = PreviousActivity = VariantSceneName = ImpersonatorName = "";
        ActivitySource = ActivitySource.Unknown;
        PreviousDataSetNum = LastCompletedDataSetNum = DataSetNum = 1;
        TimesThrough = 0;
        LevelIdentifier = SequenceIdentifier = "";
        LevelCompleted = SessionActive = WasLaunchedExternally = false;
        GradeLevel = GradeLevel.Other;
        SessionId = Guid.Empty;
        LastGetNextActivityTime = default;
        (LanguageNT, LanguageNVW) = (Language.Spanish, Language.English);
        ExpectedSkills = [];
        ActivitySpecificData = [];
        ActivitySaveData = [];
        TestSection = null;
        TestSectionInstance = null;
    }

    /// <summary>Sets the language as the student's record has it.</summary>
    public void SetLanguageNT(Language language) => LanguageNT = language;

    public void SetLanguageNVW(Language language) => LanguageNVW = language;

    public bool IsInternalScene(string activity) => nonSequenceActivites.Contains(activity.ToLowerInvariant());

    /// <summary>Sets the activity. Comes before <see cref="SetDataset"/>.</summary>
    public void SetActivity(string newActivity)
    {
        PreviousActivity = Activity;
        if (!IsInternalScene(Activity))
        {
            CompletedSequenceName = SequenceNameOf(Activity);
            LastCompletedDataSetNum = DataSetNum;
        }
        Activity = SceneNameOf(newActivity);
        if (CompletedSequenceName == "") CompletedSequenceName = Activity;
    }

    /// <summary>The scene of an activity that the sequencer names.</summary>
    public static string SceneNameOf(string activity) =>
        ActivityMetaManager.Instance.Live?.ActivityCollection.GetSceneNameBySequenceName(activity) ?? activity;

    /// <summary>What the sequencer calls the activity of a scene.</summary>
    public string SequenceNameOf(string scene) => ActivityMetaManager.Instance.Live?.ActivityCollection.GetSequenceNameBySceneName(scene)
        ?? scene;

    public void SetDataset(int dataset) => (PreviousDataSetNum, DataSetNum) = (DataSetNum, dataset);

    public void UpdateActivitySource(bool isInPlaylist) => ActivitySource = isInPlaylist ? ActivitySource.Playlist : LaunchSource switch
    {
        LoginType.ActivityExplorer => ActivitySource.ActivityExplorer,
        LoginType.ActionAreaTool => ActivitySource.ActionAreaTool,
        LoginType.Unknown => ActivitySource.Unknown,
        _ => ActivitySource.Sequence,
    };

    public void SetOrganizationIds(string[]? list) => OrganizationIds = string.Join(",", list ?? []);

    public bool IsImpersonatingUser() => !string.IsNullOrEmpty(ImpersonatorName);

    NotSupportedException NotSupported() => new($"Product: {Product}, not supported.");
}
