using System.Globalization;
using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.FSMActions.Gameplay;
using NV.Network.Cloud.Session;
using NV.Rewards;

namespace NV.Managers;

/// <summary>
/// Keeps what a student did in a session, and the avatar and settings that the cloud has, so that screens can show them without waiting.
/// </summary>
public class SessionDataManager : Component
{
    /// <summary>The frame rates that the application can be told to aim at.</summary>
    const int LeastFrameRate = 20, MostFrameRate = 120;

    static readonly string[] _bookActivities = ["DecodableBooks", "ListenToAStory", "Newsbreak"];
    static readonly string[] _wordActivities = ["VocrabIsland", "WordSurvivor", "MatchItUp", "WordATron", "RecognizeEverydayWords",
        "ShowWhatYouKnow"];
    static readonly ManagerInstance<SessionDataManager> _instance = new();

    /// <summary>The sign-in in which the store has answered, either with a record or that there is none.</summary>
    readonly Dictionary<StudentDataKey, int> _answered = [];

    /// <summary>The sign-in whose record is being read.</summary>
    readonly Dictionary<StudentDataKey, int> _reading = [];

    NVAvatar? _avatar;

    /// <summary>The frame rate for students who have no flag for another one.</summary>
    int? _ownFrameRate;

    public static SessionDataManager? Instance => _instance.Value;

    public int ActivitiesCompleted { get; set; }
    public int BooksRead { get; set; }
    public int WordsLearned { get; set; }

    /// <summary>How long the last session was when it ended.</summary>
    public TimeSpan SessionTime { get; set; }
    public Dictionary<ProgressManager.BoosterBit, int> TotalBits { get; set; } = [];

    /// <summary>The student's avatar, or the default one as long as there is none.</summary>
    public NVAvatar Avatar { get => _avatar ?? new(); set => _avatar = value; }
    public bool HasAvatar => _avatar != null;

    /// <summary>The avatar as the cloud has it; null for none.</summary>
    internal JsonObject? StoredAvatar { get; set; }
    public string AvatarGallery { get; set; } = "";
    public AvatarPurchases? AvatarPurchases { get; set; }
    public SessionSettings? AccessibilitySettings { get; set; }

    public static int ClampFrameRate(int frames) => Math.Clamp(frames, LeastFrameRate, MostFrameRate);

    /// <summary>Whether a record may be saved: the student's old one must have been read before, or changes would be lost.</summary>
    public bool MaySave(StudentDataKey key) => _answered.TryGetValue(key, out var signIn) && signIn == SignIn.Number;

    /// <summary>Whether the cloud has not answered yet.</summary>
    public bool IsReading(StudentDataKey key) => _reading.TryGetValue(key, out var signIn) && signIn == SignIn.Number;

    public void OnLogin(object? sender, LoginArgs args)
    {
        Start(LoadAvatar());
        Start(LoadGallery());
        Start(LoadAvatarPurchases());
        Start(LoadSessionSettings());
    }

    public IEnumerator<Wait> LoadAvatar() => Load<JsonObject>(StudentDataKey.AvatarData,
        avatar => (StoredAvatar, _avatar) = (avatar, avatar == null ? null : JsonRecord.Read<NVAvatar>(avatar)));
    public IEnumerator<Wait> LoadGallery() => Load<string>(StudentDataKey.AvatarGallery, gallery => AvatarGallery = gallery ?? "");
    public IEnumerator<Wait> LoadAvatarPurchases() => Load<AvatarPurchases>(StudentDataKey.AvatarPurchases,
        purchases => AvatarPurchases = purchases);

    /// <summary>
    /// Reads a record again, because another machine may have changed it. If the record is known already, this waits only a moment.
    /// Otherwise it waits until the record has been read, with a second try if needed; <see cref="MaySave"/> tells whether that worked.
    /// </summary>
    public IEnumerator<Wait> ReadAgain(StudentDataKey key)
    {
        while (IsReading(key) && !MaySave(key)) yield return Wait.Frame;
        var isKnown = MaySave(key);
        if (!IsReading(key))
        {
            Start(key switch
            {
                StudentDataKey.AvatarData => LoadAvatar(),
                StudentDataKey.AvatarGallery => LoadGallery(),
                StudentDataKey.SessionSettings => LoadSessionSettings(),
                _ => LoadAvatarPurchases(),
            });
        }
        if (isKnown)
            foreach (var wait in YieldableHelpers.WaitShortly(() => !IsReading(key))) yield return wait;
        else
            while (IsReading(key)) yield return Wait.Frame;
    }

    public IEnumerator<Wait> LoadSessionSettings() => Load<SessionSettings>(StudentDataKey.SessionSettings, settings =>
    {
        AccessibilitySettings = settings;
        if (settings != null || MaySave(StudentDataKey.SessionSettings)) // a student without settings may follow one who has some
            NavBarManager.Instance.Live?.SettingsMenuManager.Live?.LoadSessionSettings(settings ?? new());
    });

    public void SetFramerate()
    {
        if (FlagManager.Instance.Live?.GetFlag(FlagManager.FLAG_KEY_FORCE_30_FPS)?.Attachment?["frameRate"] is not { } member) return;
        if (!int.TryParse(member.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var frames))
            Log.Warning($"Target Frame Rate of {member.ToJsonString()} canont be parsed as an int.");
        else if (frames != ClampFrameRate(frames)) Log.Warning($"Target Frame Rate of {frames} is out of acceptable range. Did not set.");
        else
        {
            Log.Info($"Setting application frame rate to: {frames}");
            _ownFrameRate ??= Clock.FrameRate;
            Clock.FrameRate = frames;
        }
    }

    public void OnSceneChange(object? sender, SceneArgs args)
    {
        AddBook(args.PreviousScene);
        AddWords(args.PreviousScene);
        if (!OwnScenes.Contains(args.PreviousScene)) AddBoosterBits();
        AddActivity(args.PreviousScene);
        if (!OwnScenes.IsStart(args.NextScene)) return;
        ActivitiesCompleted = BooksRead = WordsLearned = 0;
        TotalBits = [];
        _avatar = null;
    }

    public void OnSessionEnd(object? sender, SessionEndArgs args) => SessionTime = SessionTimes.Instance.SessionElapsedTime;

    public void AddBook(string previousScene)
    {
        if (_bookActivities.Contains(previousScene)) BooksRead++;
    }

    public void AddWords(string previousScene)
    {
        if (!_wordActivities.Contains(previousScene)) return;
        WordsLearned += SessionData.Instance.ExpectedSkills.Count(skill => skill.Type == SkillType.Mastery
            && Answers.Instance.GetQuestionInfoById(skill.skillId) is { TimesIncorrectlyAnswered: 0 });
    }

    public void AddBoosterBits()
    {
        foreach (var bit in RewardedBits) AddBit(bit);
    }

    /// <summary>Adds the coins that a teacher has given.</summary>
    public void AddSilverBits()
    {
        foreach (var bit in RewardedBits)
            if (bit == ProgressManager.BoosterBit.Silver) AddBit(bit);
    }

    /// <summary>Counts a scene that is left; reward games and the avatar editor are activities, too.</summary>
    public void AddActivity(string previousScene)
    {
        if (!OwnScenes.IsStart(previousScene) && !OwnScenes.IsReward(previousScene) && !OwnScenes.IsFarewell(previousScene))
            ActivitiesCompleted++;
    }

    protected override void Created() => _instance.Claim(this);

    protected override void Started()
    {
        var hub = GlobalEventManager.Instance!;
        hub.OnLogin += OnLogin;
        hub.OnFlagsEvaluated += (_, _) => SetFramerate();
        hub.OnLogout += ForgetFrameRate;
        hub.OnSceneChange += OnSceneChange;
        hub.OnSessionEnd += OnSessionEnd;
    }

    void ForgetFrameRate(object? sender, EventArgs args)
    {
        if (_ownFrameRate is { } frames) Clock.FrameRate = frames;
        _ownFrameRate = null;
    }

    static IReadOnlyList<ProgressManager.BoosterBit> RewardedBits => ProgressManager.Instance.Live?.RewardedBits ?? [];

    internal void AddBit(ProgressManager.BoosterBit bit, int count = 1) => TotalBits[bit] = TotalBits.GetValueOrDefault(bit) + count;

    /// <summary>
    /// Loads a record, and keeps it if the student is still signed in. The record of an earlier student is cleared before.
    /// </summary>
    IEnumerator<Wait> Load<T>(StudentDataKey key, Action<T?> store) where T : class
    {
        if (!MaySave(key)) store(null);
        var signIn = _reading[key] = SignIn.Number;
        var request = CloudCommunication.GetStudentDataValue<T>(key.ToString());
        yield return Wait.For(request);
        if (IsReading(key)) _reading.Remove(key);
        if (!request.Success || signIn != SignIn.Number) yield break;
        _answered[key] = signIn;
        store(request.Result);
    }
}
