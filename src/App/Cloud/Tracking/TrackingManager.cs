using System.Globalization;
using NV.Activities;
using NV.Cloud;
using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// Records each question of an activity: what was offered and in which order, every attempt that counts, the time it took, and what was
/// touched before. Everything is sent when the activity is complete.
/// </summary>
public class TrackingManager : Component
{
    const string DefaultQuestionIdentifier = "No Question Identifier Provided";

    /// <summary>The recorded choice of a student who has let the time run out, or left a place empty.</summary>
    internal const string Nothing = "–";

    static readonly ManagerInstance<TrackingManager> _instance = new();

    readonly OrderedDictionary<string, TrackedQuestionData> _scoring = [];
    readonly List<ItemAtTime> _clickedItems = [];
    readonly SessionData _sessionData = SessionData.Instance;
    List<string> _choicesOverride = [], _targetOverride = [], _distractorOverride = [], _orderOverride = [];
    string _questionIdentifier = DefaultQuestionIdentifier;
    string? _unfinished;
    bool _useObjectName;
    int _trackStartingIndex;
    SceneObject? _lastClickedChoice;

    public static TrackingManager? Instance => _instance.Value;

    /// <summary>How many game seconds went by since the question was asked, or since the last attempt.</summary>
    public float TimeTaken { get; set; }

    public string QuestionIdentifier
    {
        get => _questionIdentifier;
        set => (_questionIdentifier, TimeTaken) = (value, 0);
    }

    // Set by actions for the next attempt, in place of what was touched or found on the screen. Each is used once.
    public List<string> QuestionChoice { get => Take(ref _choicesOverride); set => _choicesOverride = value; }
    public List<string> QuestionTargetsOverride { get => Take(ref _targetOverride); set => _targetOverride = value; }
    public List<string> QuestionDistractorsOverride { get => Take(ref _distractorOverride); set => _distractorOverride = value; }
    public List<string> OrderOverride { get => Take(ref _orderOverride); set => _orderOverride = value; }

    /// <summary>
    /// Tells for the next attempt what could be chosen, in its order on the screen, and what of it is right; the rest are distractors. What
    /// earlier attempts at the question offered stays on record.
    /// </summary>
    public void SayOffered(IEnumerable<string> offered, IEnumerable<string> right)
    {
        string[] before = _scoring.GetValueOrDefault(_questionIdentifier) is { Attempts.Count: > 0 } open ? [.. open.Order] : [];
        (_orderOverride, _targetOverride) = ([.. before, .. before.Length == 0 ? offered : offered.Except(before)], [.. right]);
        string[] elsewhere = [.. _targetOverride.Except(_orderOverride)]; // the right answer may have had other capitals in the offer
        _distractorOverride = [.. _orderOverride.Except(_targetOverride).Where(text => !text.IsAmong(elsewhere))];
    }

    /// <summary>
    /// For students who choose themselves which question to answer: the open record becomes that of this question, with its time and
    /// touches.
    /// </summary>
    public void TurnTo(int questionNumber)
    {
        var identifier = questionNumber.ToString(CultureInfo.InvariantCulture);
        if (identifier == _questionIdentifier) return;
        var left = Open(_questionIdentifier);
        if (left.Attempts.Count == 0) _scoring.Remove(_questionIdentifier);
        var question = Open(_questionIdentifier = identifier);
        (question.QuestionIdentifier, question.DataType) = (identifier, left.DataType);
    }

    /// <summary>What was recorded of the last activity.</summary>
    internal DataWrapper? Uploaded { get; private set; }

    public int TrackedItemLength => _clickedItems.Count;

    /// <summary>Opens a question whose answers carry <see cref="CorrectAnswer"/> markers below a parent.</summary>
    public void SetupQuestion(ScoredQuestionType type, int questionNumber, SceneObject? answerParent, bool useObjectName = false,
        QuestionBehaviourType subType = QuestionBehaviourType.nil)
    {
        _useObjectName = useObjectName;
        var markers = Offered(answerParent);
        SetupQuestion(type, questionNumber.ToString(CultureInfo.InvariantCulture), NamesOf(markers, isCorrect: true),
            NamesOf(markers, isCorrect: false),
            InScreenOrder(markers.Select(marker => marker.Object)), answerParent == null ? QuestionBehaviourType.nil : subType);
    }

    public void SetupQuestion(ScoredQuestionType type, string questionIdentifier, SceneObject[]? correctAnswers,
        SceneObject[]? incorrectAnswers, bool useObjectName = false, QuestionBehaviourType subType = QuestionBehaviourType.nil)
    {
        _useObjectName = useObjectName;
        if (correctAnswers == null || incorrectAnswers == null)
        {
            SetupQuestion(type, questionIdentifier, [], [], [], QuestionBehaviourType.nil);
            return;
        }
        SceneObject[] all = [.. correctAnswers, .. incorrectAnswers];
        var markers = all.Select(answer => answer.Get<CorrectAnswer>()).OfType<CorrectAnswer>().ToList();
        SetupQuestion(type, questionIdentifier, NamesOf(markers, isCorrect: true), NamesOf(markers, isCorrect: false), InScreenOrder(all),
            subType);
    }

    public void SetupQuestion(ScoredQuestionType type, string questionIdentifier, List<string> targets, List<string> distractors,
        List<string> order, QuestionBehaviourType subType = QuestionBehaviourType.nil)
    {
        (QuestionIdentifier, _unfinished) = (questionIdentifier, null);
        var question = Open(questionIdentifier);
        question.QuestionIdentifier = questionIdentifier;
        question.DataType = type.ToString();
        if (subType != QuestionBehaviourType.nil) question.QuestionType = subType.ToString();
        (question.Distractors, question.Targets, question.Order) = (distractors, targets, order);
        _trackStartingIndex = _clickedItems.Count;
    }

    /// <summary>Whether a question of this activity was opened under that name, and isn't one to continue after an interruption.</summary>
    internal bool IsKnown(string questionIdentifier) => _scoring.ContainsKey(questionIdentifier) && questionIdentifier != _unfinished;

    internal List<TrackedQuestionData> Questions => [.. _scoring.Values];

    /// <summary>Takes up what was recorded before the student was interrupted.</summary>
    internal void TakeUp(List<TrackedQuestionData> questions)
    {
        _scoring.Clear();
        foreach (var question in questions) _scoring[question.QuestionIdentifier] = question;
    }

    /// <summary>The attempts at a question so far.</summary>
    internal List<Attempt> AttemptsAt(string questionIdentifier) => _scoring.GetValueOrDefault(questionIdentifier)?.Attempts ?? [];

    /// <summary>The student was interrupted in the middle of a question. The next question with that name continues it.</summary>
    internal void GoOnWith(string questionIdentifier) => _unfinished = questionIdentifier;

    /// <summary>
    /// The number of mistakes that the student made before an interruption, in the question that now continues; 0 in a new question.
    /// </summary>
    internal int MissesBefore => _unfinished == null ? 0 : AttemptsAt(_unfinished).Count;

    /// <summary>
    /// For children who choose themselves what to answer next, so that each thing is a question of its own. Tells which question it was,
    /// and what could be chosen for it.
    /// </summary>
    public void SayAnswer(int questionNumber, string choice, IEnumerable<string> offered, string right)
    {
        TurnTo(questionNumber);
        QuestionChoice = [choice];
        SayOffered(offered, [right]);
    }

    /// <summary>The skills that the open question counts for, known once an attempt has named them.</summary>
    public string SkillOfQuestion => _scoring.GetValueOrDefault(_questionIdentifier)?.SkillName ?? "";

    /// <summary>Records one attempt at the open question.</summary>
    public void ScoreQuestion(string skillName, bool correct)
    {
        if (!_scoring.ContainsKey(_questionIdentifier)) Log.Warning("Should not happen. Did you forget to setup your question?!");
        var question = Open(_questionIdentifier);
        if (QuestionTargetsOverride is { Count: > 0 } targets)
        {
            question.Targets = targets;
            question.Distractors.RemoveAll(targets.Contains); // a wrong answer may be right a little later
        }
        if (QuestionDistractorsOverride is { Count: > 0 } distractors) question.Distractors = distractors;
        if (OrderOverride is { Count: > 0 } order) question.Order = order;
        if (question.SkillName == "") question.SkillName = skillName;
        else if (skillName != "" && skillName != question.SkillName)
            Log.Warning($"Conflicting skill names '{question.SkillName}' and '{skillName}'!");
        question.Attempts.Add(new()
        {
            Choice = QuestionChoice is { Count: > 0 } choice ? choice : [GetIdentifier(_lastClickedChoice, _useObjectName)],
            Correct = correct, TimeToAnswer = TimeTaken, InteractionPath = GetTrackedRangeFrom(_trackStartingIndex),
        });
        TimeTaken = 0;
        _trackStartingIndex = _clickedItems.Count;
    }

    public void TrackInteractedItem(SceneObject go)
    {
        TrackChoice(go);
        TrackInteractedItem(GetId(go));
    }

    /// <summary>Records what was clicked, whatever was pressed before: that may have been switched off at the time.</summary>
    public void TrackChoice(SceneObject go)
    {
        if (go.Get<CorrectAnswer>() is { AdvanceActivity: false }) _lastClickedChoice = go;
    }

    public void TrackInteractedItem(string item) => _clickedItems.Add(new() { Item = item, AtQuestionTime = TimeTaken });

    public ItemAtTime PopTrackedList()
    {
        if (_clickedItems.Count == 0) return new() { Item = "none" };
        var last = _clickedItems[^1];
        _clickedItems.RemoveAt(_clickedItems.Count - 1);
        return last;
    }

    public List<ItemAtTime> GetTrackedRange(int start, int end) =>
        end > start && start >= 0 && start < _clickedItems.Count ? _clickedItems[start..Math.Min(end, _clickedItems.Count)] : [];

    public List<ItemAtTime> GetTrackedRangeFrom(int start) => GetTrackedRange(start, _clickedItems.Count);

    /// <summary>What the student sees of an object: its text or its picture; else its name.</summary>
    public static string GetIdentifier(SceneObject? obj, bool useObjectName)
    {
        if (obj == null) return "null";
        if (useObjectName) return obj.Name;
        if (obj.GetBelow<Label>() is { } label) return label.Layout.Text;
        var picture = obj.GetBelow<Sprite>() is { } sprite ? sprite.Picture : obj.GetBelow<Image>()?.Picture;
        return picture.Live?.Name ?? obj.Name;
    }

    /// <summary>The name of an answer: its text or, for a picture, what the screen reader says.</summary>
    public static string GetId(SceneObject obj) => obj.GetBelow<Label>()?.Layout.Text switch
    {
        { Length: > 0 } text => text,
        "" when obj.Get<ScreenReaderElement>() is { Text: { Length: > 0 } said } => said,
        _ => obj.Name,
    };

    public TrackedQuestionData? GetScoreDataByID(string scoreID) =>
        _scoring.Values.FirstOrDefault(question => question.SkillName == scoreID);

    /// <summary>Counts the answers anew from what was tracked.</summary>
    public void SetLegacyScores()
    {
        Answers.Instance.Reset();
        foreach (var question in _scoring.Values)
            if (question.SkillName != "")
                foreach (var attempt in question.Attempts) Answers.Instance.SetLegacyQuestionAnswered(question.SkillName, attempt.Correct);
        Answers.Instance.LogCollected("");
    }

    public void UploadData()
    {
        var play = ActivityPlay.Latest;
        var data = new DataWrapper
        {
            StudentID = _sessionData.StudentId, SiteCode = _sessionData.SiteCode,
            Product = ProductSetting.ProductNameForBackend(_sessionData.Product),
            Activity = play.Activity, DataSet = play.DataSetNum, TimesThrough = play.TimesThrough,
            Grade = _sessionData.GradeLevel.ToString(),
            Extra = string.Join('-', _sessionData.ActivitySpecificData
                .Where(entry => entry.Value != "" && !SavedProgress.IsOfRecords(entry.Key)).Select(entry => entry.Value)),
            ScoreData = [.. _scoring.Values],
        };
        Uploaded = data;
        if (AutomationManager.Instance is { UsedInActivity: true }) Log.Info("Automation used in activity - will not send data tracking.");
        else if (_sessionData.SessionActive) Outbox.Instance.Add(new TrackedAnswers { Answers = data, CallId = play.CallIdFor("answers") });
        Log.Info(JsonRecord.Write(data));
    }

    protected override void Created() => _instance.Claim(this);

    protected override void Started()
    {
        var hub = GlobalEventManager.Instance!;
        hub.ActivityComplete += OnActivityComplete;
        hub.OnSceneChange += OnSceneChange;
        hub.OnLogin += OnLogin;
    }

    protected override void Update() => TimeTaken += Clock.Delta;

    void OnActivityComplete(object? sender, EventArgs e)
    {
        CompareWithScores();
        if (_scoring.Count > 0) UploadData();
        ForgetQuestions();
    }

    void OnLogin(object? sender, LoginArgs e) => ForgetQuestions();

    void ForgetQuestions()
    {
        _scoring.Clear();
        (QuestionIdentifier, _unfinished) = (DefaultQuestionIdentifier, null);
    }

    /// <summary>Forgets the answers of an activity that was left or begins again, so that they aren't in the next report.</summary>
    void OnSceneChange(object? sender, SceneArgs e)
    {
        ForgetQuestions();
        _clickedItems.Clear();
        // they may be left over from another activity
        (_choicesOverride, _targetOverride, _distractorOverride, _orderOverride) = ([], [], [], []);
        _trackStartingIndex = 0;
        _lastClickedChoice = null;
    }

    /// <summary>Warns if the two places that count answers name different skills.</summary>
    void CompareWithScores()
    {
        var tracked = _scoring.Values.Select(question => question.SkillName).Where(skill => skill != "").ToHashSet();
        var scored = Answers.Instance.SkillsScoredTo;
        foreach (var skill in tracked.Except(scored, Wording.Comparer))
            Log.Warning($"Skill name '{skill}' found in new data tracking but not in Legacy scores!");
        if (_scoring.Count == 0) return;
        foreach (var skill in scored.Except(tracked, Wording.Comparer))
            Log.Warning($"Skill name '{skill}' found in Legacy scores but not in new data tracking!");
    }

    TrackedQuestionData Open(string identifier) => _scoring.TryGetValue(identifier, out var question)
        ? question : _scoring[identifier] = new();

    /// <summary>
    /// The answers that can be chosen now. Hidden ones belong to an earlier question, unless none is visible yet; so do phrases that can't
    /// be tapped any more, and cards that were found. A marked thing inside an answer is a part of it.
    /// </summary>
    static List<CorrectAnswer> Offered(SceneObject? parent)
    {
        var present = parent.Live?.GetAllBelow<CorrectAnswer>() ?? [];
        var markers = present.Count > 0 ? present : parent.Live?.GetAllBelow<CorrectAnswer>(withInactive: true) ?? [];
        markers.RemoveAll(marker => marker.Get<Phrase>() is { IsOpen: false } || marker.Get<ChoiceCard>() is { IsFound: true });
        return markers.FindAll(marker => !markers.Exists(other => other.Object != marker.Object && marker.Object.IsBelow(other.Object)));
    }

    List<string> NamesOf(List<CorrectAnswer> markers, bool isCorrect) =>
        [.. markers.Where(marker => marker.IsOn == isCorrect)
            .Select(marker => GetIdentifier(marker.Object, _useObjectName) is { Length: > 0 } name ? name : marker.Object.Name)];

    List<string> InScreenOrder(IEnumerable<SceneObject> answers) =>
        [.. ByPlace(answers).Select(answer => GetIdentifier(answer, _useObjectName))];

    /// <summary>Sorts by rows from the top, then from left to right. Differences below a tenth of a unit don't count.</summary>
    internal static IEnumerable<SceneObject> ByPlace(IEnumerable<SceneObject> answers) =>
        answers.OrderByDescending(answer => (int)(answer.Position.Y * 10)).ThenBy(answer => (int)(answer.Position.X * 10));

    static List<string> Take(ref List<string> list)
    {
        var taken = list;
        list = [];
        return taken;
    }
}
