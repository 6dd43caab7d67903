using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>
/// A student of the sample school who uses the application without a window: signs in, plays the activities that are asked for, and leaves.
/// A failure throws a <see cref="PlayFault"/>, which describes the state of the application.
/// </summary>
sealed class PlayedStudent : IDisposable
{
    const string Name = "mateo", Password = "luna", School = "SCHOOL1"; // has both products
    const int FramesToALook = 25, LinesToKeep = 500;
    const double ForAScreen = 20, ForTheReward = 120, ForAnActivity = 1200; // seconds
    const float ThinkingTime = 0.3f;

    /// <summary>What may be downloaded until the first activity is there, in MB: thirty children may share one slow line.</summary>
    const double MostDownloaded = 4;

    /// <summary>Warnings that are no fault: tracking takes only one skill for each answer, and a monkey may stay in a menu.</summary>
    static readonly string[] _harmless = ["found in Legacy scores but not in new data tracking", "Large gap during heartbeats"];

    readonly SteppedApplication _application;
    readonly List<string> _problems = [];
    readonly ConcurrentQueue<string> _log = [];

    /// <summary>The number of answers for each skill.</summary>
    readonly Dictionary<string, int> _answered = [];
    CatalogueActivity _activity = null!;
    HashSet<string> _skills = [];
    int _dataset, _first, _reports;
    long _begun;
    PlayFault? _stuck;

    /// <summary>What is wrong with the bar after the activity is complete.</summary>
    string? _undone;

    public PlayedStudent(string contentFolder, int seed)
    {
        _application = new(contentFolder, seed: seed);
        Log.Written += line =>
        {
            _log.Enqueue($"{Clock.RealNow:0.00} {line.Message}");
            if (_log.Count > LinesToKeep) _log.TryDequeue(out _);
            if (line.Message.StartsWith(WordPicture.SmallText, StringComparison.Ordinal))
                Texts.NoteSmall($"{line.Message[WordPicture.SmallText.Length..]} in dataset {_dataset}");
            if (line.Message.StartsWith(AutomationManager.KeyFault, StringComparison.Ordinal)
                || line.Message.StartsWith(AutomationManager.HandFault, StringComparison.Ordinal)) Missed.Add(line.Message);
            else if (line.Kind != LogKind.Info && !_harmless.Any(line.Message.Contains)) _problems.Add(line.Message);
        };
        Hub.OnSceneLoaded += (_, _) =>
        {
            if (Hub.RewardSceneNameCheck()) Activities++;
        };
        // noted here, since the auto-player then signs the student out
        Hub.OnAutomationStateChanged += (_, args) => _stuck ??= Stuck(args.Message);
        Hub.OnLogout += (_, _) => HasLeft = true;
        Hub.ActivityComplete += (_, _) =>
        {
            if (Answered != null) return;
            (Answered, _undone) = (new(), UndoneSteps());
        };
    }

    public static GlobalEventManager Hub => GlobalEventManager.Instance!;
    public static AutomationManager Player => AutomationManager.Instance!;

    public SteppedRun Stepped => _application.Stepped;
    public LocalCloud Cloud => _application.Cloud;

    /// <summary>What had been answered when the activity was complete; null until then.</summary>
    public Collected? Answered { get; private set; }

    /// <summary>Everything that the student couldn't do with keys, or with a hand.</summary>
    public SortedSet<string> Missed { get; } = new(StringComparer.Ordinal);

    /// <summary>Whether the student has no pointer, and hears the screen reader.</summary>
    public bool UsesKeys { get; set; }

    /// <summary>What the student touches the screen with; without it, things are told directly.</summary>
    public IHand? Hand { get; set; }

    /// <summary>How many seconds the whole activity may take.</summary>
    public double MostTime { get; set; } = ForAnActivity;

    public TextCheck Texts { get; } = new();

    /// <summary>Called before each frame in which the student waits, and after everything that a monkey does.</summary>
    public Action? Watches { get; set; }

    /// <summary>Whether the play goes on even if the log has warnings.</summary>
    public bool IsTolerant { get; set; }

    /// <summary>The reports as the cloud has stored them.</summary>
    public List<string> Reports { get; } = [];

    /// <summary>The records of all questions.</summary>
    public List<DataWrapper> Tracked { get; } = [];

    /// <summary>The number of answers in the reports.</summary>
    public int Answers { get; private set; }

    /// <summary>The number of activities that have begun since the application started.</summary>
    public int Activities { get; private set; }

    /// <summary>Whether the student was signed out.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>Whether the student is in the activity that was asked for, complete or not.</summary>
    public bool IsThere => Activities == _first && !HasLeft && Scenes.Active.Name == _activity.Activity;

    /// <summary>Goes from the sign-in screen to the activity.</summary>
    /// <param name="times">
    /// How often the student seems to have played the dataset before. Left out, it is the number of the dataset, so that each dataset gets
    /// other data of the activity.
    /// </param>
    public void Begin(CatalogueActivity activity, int dataset, int? times = null)
    {
        (_activity, _dataset) = (activity, dataset);
        SignIn();
        // a report on the way out of the last activity has arrived by now, and can't use up this turn
        Cloud.Deal(Name, activity.Product, activity.Activity, dataset, times ?? Math.Max(0, Array.IndexOf(activity.Datasets, dataset)));
        (Answered, HasLeft) = (null, false); // a student who goes on at the very end is complete at once
        Pick(activity.Product);
        ScreenReader.IsForAll = UsesKeys;
        var before = Activities;
        Await(() => Activities > before, ForAScreen, "The activity doesn't come");
        if (Scenes.Active.Name != activity.Activity || SessionData.Instance.DataSetNum != dataset)
            throw Stuck($"{activity.Activity} {dataset} was expected, not this");
        var bundles = Directory.CreateDirectory(Path.Combine(Run.Current.Options.DataFolder, "bundles")).GetFiles();
        if (before == 0 && bundles.Sum(file => file.Length) / 1e6 is > MostDownloaded and var size)
            throw Stuck($"{size:0.0} MB have to be downloaded before it begins");
        _skills = [.. activity.SkillsIn(dataset, SessionData.Instance.ActivitySpecificData.Values).Select(skill => skill.SkillId)];
        Singleton<RewardsData>.Instance.RewardSystemTutorialFinished = true; // it is shown only the very first time
        _answered.Clear();
        (_first, _reports, _begun) = (Activities, Cloud.Arrived(ArrivalKind.Report).Count, Clock.Wall.GetTimestamp());
    }

    /// <summary>
    /// Lets the auto-player go on until the activity is complete, reported and rewarded, and the next one has begun. Returns what the
    /// student had answered, all of which was found in the report.
    /// </summary>
    public Collected Finish(AutomationManager.Mode mode)
    {
        Player.Options.InitialChoiceMode = mode;
        (Player.Options.UsesKeys, Player.Options.Hand) = (UsesKeys, Hand);
        if (UsesKeys || Hand != null) Player.Options.ThinkingTime = ThinkingTime;
        Player.IsOn = true;
        Player.Acting = Texts.Touch;
        var marks = new MarkCheck();
        CheckSkills(isLate: true); // the questions that somebody else has answered are gone by now
        Await(() =>
        {
            if (Clock.Frame % FramesToALook == 0) Texts.Look();
            if (marks.Look() is { } leftOver) throw Stuck(leftOver);
            CheckSkills();
            return Answered != null;
        }, MostTime, "The activity has no end");
        CheckJudgement(mode);
        if (_undone != null) throw Stuck(_undone);
        ReadFarewell();
        Await(() => Activities > _first, ForTheReward, "The next activity doesn't come");
        Player.IsOn = false;
        var arrived = Cloud.Arrived(ArrivalKind.Report);
        if (arrived.Count != _reports + 1) throw Stuck($"{arrived.Count - _reports} reports have arrived");
        try
        {
            Answered!.Check(JsonNode.Parse(arrived[0].Json)!, _activity, _dataset, _skills,
                Clock.Wall.GetElapsedTime(_begun).TotalSeconds);
        }
        catch (PlayFault fault) { throw Stuck(fault.Message); }
        Reports.Add(arrived[0].Json);
        if (TrackingManager.Instance?.Uploaded is { } tracked && (tracked.Activity, tracked.DataSet) == (_activity.Activity, _dataset))
            Tracked.Add(tracked);
        Answers += Answered.Count;
        return Answered;
    }

    /// <summary>Waits a moment, since the auto-player would go on before anybody could see the screen.</summary>
    void ReadFarewell()
    {
        const double Seconds = 3;
        Player.IsOn = false;
        var end = Clock.RealNow + Seconds;
        Await(() =>
        {
            if (IsThere && Clock.Frame % FramesToALook == 0) Texts.Look(isFarewell: true);
            return Clock.RealNow > end;
        }, ForAScreen, "Time stands still");
        Player.IsOn = true;
    }

    /// <summary>Lets the auto-player give this many answers, and waits a moment. False if the activity is complete before that.</summary>
    public bool Answer(int count)
    {
        const double Moment = 0.5;
        Player.IsOn = true;
        Await(() => Answered != null || (TrackingManager.Instance?.Questions.Sum(question => question.Attempts.Count) ?? 0) >= count,
            ForAnActivity, "The activity has no end");
        var end = Clock.RealNow + Moment;
        Await(() => Clock.RealNow > end, ForAScreen, "Time stands still");
        Player.IsOn = false;
        return Answered == null;
    }

    /// <summary>Checks how the answers were judged, while the machine that has done that is still there.</summary>
    void CheckJudgement(AutomationManager.Mode mode)
    {
        if (_skills.Count == 0) return;
        if (mode == AutomationManager.Mode.CorrectOnly && !Answered!.IsAllRight) throw Stuck("Right answers count as wrong");
        if (mode == AutomationManager.Mode.IncorrectOnly && Answered!.IsAllRight && Collected.CanBeWrong)
            throw Stuck("Wrong answers count as right");
    }

    /// <summary>Checks that an answer counts for the skills that its question names.</summary>
    void CheckSkills(bool isLate = false)
    {
        var given = NV.FSMActions.Gameplay.Answers.Instance;
        if (isLate) _answered.Clear();
        if (given.TotalAnswers == _answered.Values.Sum()) return;
        string[] asked = [.. Scenes.Find<DatasetScript>()?.Skills ?? []];
        foreach (var skill in given.SkillsScoredTo)
        {
            var times = given.TimesQuestionAttempted(skill);
            if (!isLate && times > _answered.GetValueOrDefault(skill) && asked.Length > 0 && !asked.Contains(skill))
                throw Stuck($"An answer counts for {skill}, and its question says {string.Join(" or ", asked)}");
            _answered[skill] = times;
        }
    }

    /// <summary>Checks that a student who has done everything has a coin for each step on the bar.</summary>
    static string? UndoneSteps()
    {
        if (ProgressManager.Instance is not { IsProgressBar: false } bar || !bar.IsProgressBarActive()) return null;
        var (steps, left) = (bar.ProgressElements.Count, bar.ProgressElements.Count(step => step.State == ProgressState.Incomplete));
        return left == 0 ? null : $"{left} of {steps} steps are still to be done on the bar when the activity is complete";
    }

    public void Leave()
    {
        Hub.Logout(true, false);
        Await(() => Scenes.Active.Name == "Root" && Scenes.Loaded.Count == 1, ForAScreen, "Signing out doesn't end");
    }

    /// <summary>Plays until a condition is true.</summary>
    /// <param name="otherwise">What is wrong if that never happens.</param>
    public void Await(Func<bool> condition, double mostSeconds, string otherwise)
    {
        var isThere = Stepped.PlayUntil(() =>
        {
            Watches?.Invoke();
            return (_problems.Count > 0 && !IsTolerant) || condition();
        }, mostSeconds);
        CheckProblems();
        if (!isThere) throw Stuck(otherwise);
    }

    public void CheckProblems()
    {
        Watches?.Invoke();
        if (_problems.Count > 0 && !IsTolerant) throw _stuck ?? Stuck(string.Join("; ", _problems.Take(3)));
    }

    /// <summary>Makes a fault with the states of all machines, a picture of the screen, and the last lines of the log.</summary>
    public PlayFault Stuck(string message)
    {
        var file = Path.Combine(Path.GetTempPath(),
            $"nuvela-{Scenes.Active.Name}-{SessionData.Instance.DataSetNum}-{Guid.NewGuid():N}.png");
        SteppedApplication.SavePicture(file);
        File.WriteAllLines(Path.ChangeExtension(file, ".log"), _log);
        var states = Machines.Running.Select(machine => $"\n      {machine.Describe()}{EmptyIn(machine)}");
        return new($"dataset {_dataset}: {message}\n      scene {string.Join(" + ", Scenes.Loaded.Select(scene => scene.Name))}, {Hub.GameplayState}{string.Concat(states)}\n      {file}");
    }

    public void Dispose() => _application.Dispose();

    /// <summary>Texts that are still empty. A misspelt variable is one of them, because nobody writes it.</summary>
    static string EmptyIn(StateMachine machine)
    {
        var names = machine.Variables.Where(variable => variable is Var<string> { Value: "" or null }).Select(variable => variable.Name);
        return names.Any() ? $", whose texts are empty: {string.Join(", ", names)}" : "";
    }

    /// <summary>Signs the student in. One who has only gone home is still signed in.</summary>
    void SignIn()
    {
        Await(() => IsChoosing() || Scenes.Find<LoginAdapter>() is { _canvasGroupPanel: { Alpha: 1, IsInteractable: true } }, ForAScreen,
            "There is no sign-in screen");
        if (IsChoosing()) return;
        var card = Scenes.Find<LoginAdapter>()!;
        Write(card._sitecodeInput, School);
        Write(card._username, Name);
        Write(card._password, Password);
        if (ScreenReader.IsOn) Enter(card._loginButton.Object); // with the screen reader, Enter in the field isn't enough
        Await(() => SessionData.Instance.UserName != "", ForAScreen, "The student isn't signed in");
    }

    static bool IsChoosing() => Scenes.Find<ProductSelectionAdapter>() != null;

    /// <summary>Types a text as a keyboard does, unless the field has it already.</summary>
    void Write(TextField field, string text)
    {
        if (field.Text == text) return;
        Focus.Set(field.Object);
        PointerInput.ReportText(text);
        Enter(field.Object);
    }

    void Enter(SceneObject target)
    {
        Focus.Set(target);
        PointerInput.ReportKey(Key.Return, isDown: true);
        PointerInput.ReportKey(Key.Return, isDown: false);
        Stepped.Frame();
    }

    void Pick(string product)
    {
        Await(() => Card() != null, ForAScreen, "There are no products");
        Stepped.Frame(); // a frame in which the cards get their places
        SyntheticPointer.Click(Card()!.Object);

        Clickable? Card() => Scenes.Find<ProductSelectionAdapter>() is { } products
            && (product == "NVE" ? products._wordcraftProductButton : products._spanishProductButton) is { IsWorking: true } card ? card
                : null;
    }
}
