using System.Globalization;
using System.Text.RegularExpressions;
using NV.Cloud;
using NV.Effects;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Network.Response;

namespace NV.Rewards;

/// <summary>
/// Between two activities: shows what the last one and the teacher have earned the student, while the next one is fetched. The scene's
/// machine says what comes when; with nothing to show, the next activity comes by itself.
/// </summary>
public partial class RewardScreen : Component
{
    /// <summary>How many seconds a bar takes to fill for a whole level.</summary>
    const float BarTime = 3;

    /// <summary>After how many seconds of silence a child that does nothing is told how to go on.</summary>
    const float Moment = 2;

    const float CollectStep = 0.06f, Instantly = 0.000001f, LevelUpTime = 0.3f, LevelUpSize = 1.3f;

    /// <summary>Interface units: where the coins overlap more and more, and how wide one is.</summary>
    const float RowWidth = 245, CoinWidth = 80;

    /// <summary>How many coins of a grant are shown at most; it is paid and counted whole.</summary>
    const int MostSilverCoins = 40;

    /// <summary>The coin of which each that is shown is a copy; it sleeps. Its machine has "Color" and "Value".</summary>
    internal SceneObject _coin = null!;
    internal Grid _bitArea = null!;
    internal Clickable? _museumeClickable;
    internal Slider _progressBar = null!;
    internal SmartText _scoreText = null!, _teacherAwardedBitsActivityText = null!;
    internal Particles _levelUpFirework = null!;
    internal AudioClip _fireworkSFX = null!;

    internal Label _nextLevelText = null!, _balanceText = null!, _titleText = null!;

    /// <summary>The words of praise, with a place for the student's name.</summary>
    internal string _praise = "";

    /// <summary>The sentences in the place of the praise when there is nothing to collect.</summary>
    internal string[] _quotes = [];

    /// <summary>The praise, without the name, and how to go on, as they are said.</summary>
    internal AudioClip _praiseClip = null!, _goOnClip = null!;
    internal AudioClip[] _quoteClips = [];

    /// <summary>The voice that tells of the games.</summary>
    internal GuidedTour _tour = null!;

    /// <summary>The activity that waits while a reward game is played, and whose it is.</summary>
    static readonly PerRun<(SessionData Next, int SignIn)?> _lastSessionData = new();

    readonly RewardsData _rewards = Singleton<RewardsData>.Instance;
    readonly SessionData _sessionData = SessionData.Instance;
    readonly List<TeacherAssignedBoosterBits> _teacherAssignedBits = [];
    Sequence? _sequence, _levelUpBarSequence;
    int _score, _totalScore, _level, _levelUpThreshold = RewardsData.LevelUpThreshold, _teacherBitsAdded, _uncollected;
    bool _quoteScreen, _nextActivityReady, _tutorialPlaying, _isReady, _hasActivityBitsToSetup, _isLast;

    /// <summary>How many coins are on the screen and not collected yet. The next activity waits for them.</summary>
    public int Coins { get; internal set; }

    public bool HasBitsToCollect => _hasActivityBitsToSetup || _teacherAssignedBits.Count > 0;

    /// <summary>Whether the student is in a reward game, or on the way to one.</summary>
    internal static bool HasWaitingActivity => _lastSessionData.Value is var (_, signIn) && signIn == SignIn.Number;

    static GlobalEventManager Hub => GlobalEventManager.Instance!;
    static ProgressManager Progress => ProgressManager.Instance!;
    static Clickable Next => NavBarManager.Instance!.NavbarNextButton;
    static int SilverValue => ProgressManager.CoinValues[ProgressManager.BoosterBit.Silver];

    /// <summary>Shows the level as it was before, and the coins that the last activity has earned.</summary>
    public void Setup()
    {
        _levelUpThreshold = RewardsData.LevelUpThreshold;
        _uncollected = Progress.BitsRewardedLastActivity + _teacherBitsAdded;
        var before = _rewards.XP - _uncollected;
        _score = _totalScore = before % _levelUpThreshold;
        ShowLevel(RewardsData.LevelAtXP(before));
        _progressBar.Value = PartOf(_score);
        IncreaseScore(0);
        foreach (var coin in Progress.RewardedBits) CreateCoin(coin, coin == ProgressManager.BoosterBit.Orange ? Progress.RewardedOrangeBits
            : 0);
        AdjustSpacing();
        _hasActivityBitsToSetup = _tutorialPlaying = false;
    }

    /// <summary>Lets the bar grow by what was collected, through as many levels as that makes.</summary>
    public void IncreaseScore(int value)
    {
        _score += value;
        _totalScore += value;
        _uncollected -= value;
        _balanceText.Text = (_rewards.BoosterBits - _uncollected).ToString("N0", CultureInfo.InvariantCulture);

        _levelUpBarSequence?.Stop(); // a level that it had still to reach is reached by the new one
        var left = _score;
        _levelUpBarSequence = new Sequence { Fill(PartOf(left), from: _progressBar.Value) };
        for (left -= _levelUpThreshold; left >= 0; left -= _levelUpThreshold)
        {
            _levelUpBarSequence.Add(Fill(0, from: 0).Then(IncreaseLevel));
            _levelUpBarSequence.Add(Fill(PartOf(left), from: 0));
        }
    }

    public void CollectCoin() => Coins = Math.Max(0, Coins - 1);
    public void SetCoinsToZero() => Coins = 0;

    /// <summary>
    /// Whether a level was gained, now or some time ago, and no game was played since. A student without any time left is offered one next
    /// time.
    /// </summary>
    public bool HasCollectedEnoughBitsForMuseum() => !_isLast && (_totalScore >= _levelUpThreshold || _rewards.EarnedRewardsVisit);

    public void StartTutorial() => _tutorialPlaying = true;

    public void SetTutorialComplete()
    {
        _tutorialPlaying = false;
        _rewards.RewardSystemTutorialFinished = true;
        _rewards.SaveChanges();
    }

    /// <summary>Whether the next activity is ready; if not, there is time for a quote, and it comes by itself.</summary>
    public bool SwitchToQuoteScreenIfActivityNotReady()
    {
        if (!_nextActivityReady) _quoteScreen = true;
        return _nextActivityReady;
    }

    public void ShowQuote()
    {
        var quote = Chance.Int(0, _quotes.Length);
        _titleText.Text = _quotes[quote];
        OwnLanguage.Say(_quoteClips[quote]);
    }

    /// <summary>Shows the coins of the next grant, and what it was given for.</summary>
    public void SetupNextTeacherAwardedBits()
    {
        CleanupBoosterBits();
        if (_teacherAssignedBits.Count == 0) return;
        var grant = _teacherAssignedBits[0];
        _teacherAssignedBits.RemoveAt(0);
        var shown = Math.Min(grant.amount, MostSilverCoins);
        for (var i = 0; i < shown; i++)
        {
            CreateCoin(ProgressManager.BoosterBit.Silver, 0);
            Progress.AddCoin(ProgressManager.BoosterBit.Silver);
        }
        if (grant.amount > shown)
        {
            IncreaseScore((grant.amount - shown) * SilverValue);
            SessionDataManager.Instance.Live?.AddBit(ProgressManager.BoosterBit.Silver, grant.amount - shown);
        }
        if (_teacherAssignedBits.Count == 0) SessionDataManager.Instance.Live?.AddSilverBits(); // which counts those of all grants
        AdjustSpacing();
        _teacherAwardedBitsActivityText.Text = RemoveReadingLevelAndStuff(SplitCamelCase(grant.activity));
    }

    /// <summary>Takes the coins out of the grid, wherever they are by now.</summary>
    public void CleanupBoosterBits()
    {
        foreach (var coin in _bitArea.Object.Children.ToList()) coin.MoveTo(null);
    }

    /// <summary>Collects what the student hasn't, one after the other.</summary>
    public IEnumerator<Wait> ForceCollectCoins()
    {
        foreach (var coin in _bitArea.Object.Children.ToList())
        {
            if (coin.Live?.GetBelow<Clickable>() is not { } clickable) continue;
            clickable.OnPointerEnter(null);
            yield return Wait.Seconds(CollectStep);
        }
    }

    /// <summary>Plays a reward game; the activity that was to come follows it.</summary>
    public IEnumerator<Wait> GoToMuseumActivity(string activity)
    {
        _tour.Stop();
        while (!_isReady) yield return Wait.Frame;
        var next = new SessionData
        {
            ExpectedSkills = [.. _sessionData.ExpectedSkills], ActivitySpecificData = new(_sessionData.ActivitySpecificData),
            TimesThrough = _sessionData.TimesThrough,
        };
        next.SetActivity(_sessionData.Activity);
        next.SetDataset(_sessionData.DataSetNum);
        _lastSessionData.Value = (next, SignIn.Number);
        _quoteScreen = true;
        Next.PointerClick -= NavbarNext_LoadScene;
        Next.Enabled = false;
        Hub.ActivityReady += OnActivityReady;
        Progress.Clear();
        Hub.FireRewardLeft(); // or the next activity would earn these coins again
        Hub.ChangeActivity(activity, activity == "SmoothieOperator" ? 0 : 1, 0, Language.None, null);
        Hub.PushState(GameState.Museum);
    }

    public void CreateCoin(ProgressManager.BoosterBit color, int orangeValue)
    {
        var coin = _coin.Copy(_bitArea.Object, name: "Coin_" + color);
        coin.LocalScale = Vector3.One;
        var machine = coin.GetBelow<StateMachine>(withInactive: true)!;
        machine.Set("Color", color.ToString());
        machine.Set("Value", color == ProgressManager.BoosterBit.Orange ? orangeValue : ProgressManager.CoinValues[color]);
        coin.IsActive = true;
        Coins++;
    }

    /// <summary>Moves coins together, so that two rows of them always find room.</summary>
    public void AdjustSpacing()
    {
        var columns = (int)MathF.Ceiling(Coins * 0.5f);
        _bitArea.Columns = Math.Max(1, columns);
        _bitArea.Spacing = new(columns > 1 ? Math.Min(RowWidth / (columns - 1) - CoinWidth, 0) : 0, 0);
    }

    public void IncreaseLevel()
    {
        _score -= _levelUpThreshold;
        if (_museumeClickable.Live is { Enabled: false } entry) entry.Enabled = true;
        _sequence?.Stop();
        _levelUpFirework.Play();
        AudioManager.Instance.Live?.PlayAudioOnChannel(_fireworkSFX, AudioChannel.MultiSound);
        var badge = _scoreText.Object.Parent!;
        _sequence = new Sequence { Tween.Scale(badge, new Vector3(LevelUpSize, LevelUpSize, 1), LevelUpTime),
            Tween.Scale(badge, Vector3.One, LevelUpTime) };
        ShowLevel(_level + 1);
    }

    public static string SplitCamelCase(string s) => BeforeCapital.Replace(s, "$1 ");

    /// <summary>A title without its reading level: "Story Time (L500)" is told as "Story Time".</summary>
    public static string RemoveReadingLevelAndStuff(string s) => s.IndexOf('(') is var bracket and > 0 ? s[..(bracket - 1)] : s;

    protected override void Started()
    {
        _isLast = !SessionTimes.Instance.ShouldStartNextActivity;
        _hasActivityBitsToSetup = Progress.RewardedBits.Count > 0;
        _teacherAssignedBits.AddRange(_rewards.BitsAssignedFromTeacher ?? []);
        if (_teacherAssignedBits.Count > 0)
        {
            _teacherBitsAdded = _teacherAssignedBits.Sum(grant => grant.amount) * SilverValue;
            _rewards.PayTeacherBits(_teacherBitsAdded);
        }
        _titleText.Text = string.Format(CultureInfo.InvariantCulture, _praise, _sessionData.StudentName == "" ? ""
            : ", " + Label.Plain(_sessionData.StudentName));
        var waiting = _lastSessionData.Value;
        _lastSessionData.Value = null;
        if (waiting is var (next, signIn) && signIn == SignIn.Number) ReturnFromMuseum(next);
        else
        {
            Hub.ActivityReady += OnActivityReady;
            Hub.FetchNextActivity();
        }
        var isOpen = HasCollectedEnoughBitsForMuseum();
        if (isOpen) _museumeClickable.Live?.Enabled = true;
        _quoteScreen = !HasBitsToCollect && !isOpen;
        if (HasBitsToCollect) OwnLanguage.Say(_praiseClip);
        else Progress.HideAllProgress();
        AudioManager.Instance!.TimeoutAudio = OwnLanguage.Of(_praiseClip); // the screen is left alone like an activity
        Get<StateMachine>()!.Send("StartActivity");
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.ActivityReady -= OnActivityReady;
            hub.OnSceneLoaded -= FetchWhatWaits;
        }
        if (NavBarManager.Instance is { } bar) bar.NavbarNextButton.PointerClick -= NavbarNext_LoadScene;
    }

    /// <summary>
    /// The activity that was to come follows at once. Before it comes a gift of the teacher, and if nothing was played, there still is the
    /// choice. A student whose time is over by now gets the farewell instead.
    /// </summary>
    void ReturnFromMuseum(SessionData next)
    {
        Hub.States.Leave(GameState.Activity); // which has taken the place of the game's; a pause may lie on it
        _sessionData.ExpectedSkills = next.ExpectedSkills;
        _sessionData.ActivitySpecificData = next.ActivitySpecificData;
        _sessionData.SetActivity(next.Activity);
        _sessionData.SetDataset(next.DataSetNum);
        _sessionData.TimesThrough = next.TimesThrough;
        _nextActivityReady = !_isLast && !HasBitsToCollect && !HasCollectedEnoughBitsForMuseum();
        if (_nextActivityReady) Hub.ChangeActivity(forceLoad: true);
        else Hub.OnSceneLoaded += FetchWhatWaits;
    }

    /// <summary>Asks for what waits, now that the scene is there: before, it would cut the change short that has led here.</summary>
    void FetchWhatWaits(object? sender, EventArgs args)
    {
        Hub.OnSceneLoaded -= FetchWhatWaits;
        Hub.ActivityReady += OnActivityReady;
        if (_isLast) Start(GoToFarewell());
        else Hub.ChangeActivity(forceLoad: false);
    }

    /// <summary>The change that has led here would still clear the data of a session that ends now.</summary>
    static IEnumerator<Wait> GoToFarewell()
    {
        yield return Wait.Frame;
        Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeNearlyExpired);
    }

    void OnActivityReady(object? sender, EventArgs args)
    {
        Hub.ActivityReady -= OnActivityReady;
        Start(ProcessOnActivityReady());
    }

    IEnumerator<Wait> ProcessOnActivityReady()
    {
        while (_tutorialPlaying || Coins > 0 || HasBitsToCollect) yield return Wait.Frame;
        _isReady = _nextActivityReady = true;
        NavBarManager.Instance!.ChangeCenterButtonSprite(NavBarManager.NextButtonStyle.NEXT_ACTIVITY);
        Next.Enabled = true;
        Next.Pulse(true);
        if (_quoteScreen)
        {
            Progress.Clear();
            Hub.FireRewardLeft();
            Hub.LoadNextScene();
            yield break;
        }
        Next.PointerClick += NavbarNext_LoadScene;
        Next.Offer();
        AudioManager.Instance!.TimeoutAudio = OwnLanguage.Of(_goOnClip);
        foreach (var step in AudioManager.Silence(Moment)) yield return step;
        if (Next.Enabled) OwnLanguage.Say(_goOnClip);
    }

    void NavbarNext_LoadScene(object? sender, PointerEventArgs args)
    {
        Next.PointerClick -= NavbarNext_LoadScene;
        Next.Withdraw();
        Next.Enabled = false; // a second press would be one on the way to a reward
        Progress.Clear();
        Hub.FireRewardLeft();
        Hub.LoadNextScene();
    }

    void ShowLevel(int level)
    {
        _level = level;
        _scoreText.Text = level.ToString(CultureInfo.InvariantCulture);
        _nextLevelText.Text = (level + 1).ToString(CultureInfo.InvariantCulture);
    }

    float PartOf(int score) => Math.Clamp(score / (float)_levelUpThreshold, 0, 1);

    Tween Fill(float part, float from) =>
        Tween.Value(_progressBar, static bar => bar.Value, static (bar, value) => bar.Value = value, part,
            Math.Max(Instantly, BarTime * (part - from))).Ease(Ease.Linear);

    [GeneratedRegex(@"(\w)(?=[A-Z])")]
    private static partial Regex BeforeCapital { get; }
}
