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
/// Records each question of an activity: what was offered and in which order, every scored attempt, the time it took and what was
/// touched on the way. The whole set is sent when the activity is complete.
/// </summary>
public class TrackingManager : Component
{
    const string DefaultQuestionIdentifier = "No Question Identifier Provided";

    /// <summary>Chosen by whoever has let the time pass, or left a place empty.</summary>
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

    /// <summary>Game seconds since the question was asked, or since the last attempt.</summary>
    public float TimeTaken { get; set; }

    public string QuestionIdentifier
    {
        get => _questionIdentifier;
        set => (_questionIdentifier, TimeTaken) = (value, 0);
    }

    // What a scoring action says in place of what was touched or found; each is used once.
    public List<string> QuestionChoice { get => Take(ref _choicesOverride); set => _choicesOverride = value; }
    public List<string> QuestionTargetsOverride { get => Take(ref _targetOverride); set => _targetOverride = value; }
    public List<string> QuestionDistractorsOverride { get => Take(ref _distractorOverride); set => _distractorOverride = value; }
    public List<string> OrderOverride { get => Take(ref _orderOverride); set => _orderOverride = value; }

    /// <summary>
    /// Says for the next attempt what stood there to be chosen, in its order, and what of it is right: all else is a distractor. What stood
    /// there at earlier attempts at the question stays on record.
    /// </summary>
    public void SayOffered(IEnumerable<string> offered, IEnumerable<string> right)
    {
        string[] before = _scoring.GetValueOrDefault(_questionIdentifier) is { Attempts.Count: > 0 } open ? [.. open.Order] : [];
        (_orderOverride, _targetOverride) = ([.. before, .. before.Length == 0 ? offered : offered.Except(before)], [.. right]);
        string[] elsewhere = [.. _targetOverride.Except(_orderOverride)]; // what is right may have other capitals where it was offered
        _distractorOverride = [.. _orderOverride.Except(_targetOverride).Where(text => !text.IsAmong(elsewhere))];
    }

    /// <summary>
    /// The student has chosen itself which question to answer: what is open becomes that one, with the time and the touches that it took.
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
        SceneObject[]? incorrectAnswers,
        bool useObjectName = false, QuestionBehaviourType subType = QuestionBehaviourType.nil)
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
        List<string> order,
        QuestionBehaviourType subType = QuestionBehaviourType.nil)
    {
        (QuestionIdentifier, _unfinished) = (questionIdentifier, null);
        var question = Open(questionIdentifier);
        question.QuestionIdentifier = questionIdentifier;
        question.DataType = type.ToString();
        if (subType != QuestionBehaviourType.nil) question.QuestionType = subType.ToString();
        (question.Distractors, question.Targets, question.Order) = (distractors, targets, order);
        _trackStartingIndex = _clickedItems.Count;
    }

    /// <summary>Whether a question of this activity was opened under that name, and isn't to be gone on with.</summary>
    internal bool IsKnown(string questionIdentifier) => _scoring.ContainsKey(questionIdentifier) && questionIdentifier != _unfinished;

    internal List<TrackedQuestionData> Questions => [.. _scoring.Values];

    /// <summary>What was recorded before the student was interrupted.</summary>
    internal void TakeUp(List<TrackedQuestionData> questions)
    {
        _scoring.Clear();
        foreach (var question in questions) _scoring[question.QuestionIdentifier] = question;
    }

    /// <summary>The attempts at a question so far.</summary>
    internal List<Attempt> AttemptsAt(string questionIdentifier) => _scoring.GetValueOrDefault(questionIdentifier)?.Attempts ?? [];

    /// <summary>The student was interrupted in the middle of a question: what is asked next under that name is the same one.</summary>
    internal void GoOnWith(string questionIdentifier) => _unfinished = questionIdentifier;

    /// <summary>How often the student has erred in the question that it goes on with next; never in a new one.</summary>
    internal int MissesBefore => _unfinished == null ? 0 : AttemptsAt(_unfinished).Count;

    /// <summary>
    /// Where children choose themselves what they answer next, each thing is a question of its own: says which one that was, and what there
    /// was to choose for it.
    /// </summary>
    public void SayAnswer(int questionNumber, string choice, IEnumerable<string> offered, string right)
    {
        TurnTo(questionNumber);
        QuestionChoice = [choice];
        SayOffered(offered, [right]);
    }

    /// <summary>What the open question counts for, once an attempt has said so.</summary>
    public string SkillOfQuestion => _scoring.GetValueOrDefault(_questionIdentifier)?.SkillName ?? "";

    /// <summary>Records one attempt at the open question.</summary>
    public void ScoreQuestion(string skillName, bool correct)
    {
        if (!_scoring.ContainsKey(_questionIdentifier)) Log.Warning("Should not happen. Did you forget to setup your question?!");
        var question = Open(_questionIdentifier);
        if (QuestionTargetsOverride is { Count: > 0 } targets)
        {
            question.Targets = targets;
            question.Distractors.RemoveAll(targets.Contains); // it may be right a little later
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

    /// <summary>What is clicked counts, whatever was pressed before: it may have been pressed while it was still switched off.</summary>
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

    /// <summary>Where nothing stands on the label, there is a picture: it is called as the screen reader says it.</summary>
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

    /// <summary>Answers in an activity that was left, or has to begin again, are no part of the next report.</summary>
    void OnSceneChange(object? sender, SceneArgs e)
    {
        ForgetQuestions();
        _clickedItems.Clear();
        (_choicesOverride, _targetOverride, _distractorOverride, _orderOverride) = ([], [], [], []); // of an activity that was left
        _trackStartingIndex = 0;
        _lastClickedChoice = null;
    }

    /// <summary>Answers are counted in two places, and should be about the same skills.</summary>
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
    /// Answers that are away are of an earlier question, unless none has come yet, and so are phrases that can't be tapped any more and
    /// cards that were found. What is marked within an answer is a part of it.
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

    /// <summary>Top row first, then left to right, by tenths of a unit.</summary>
    internal static IEnumerable<SceneObject> ByPlace(IEnumerable<SceneObject> answers) =>
        answers.OrderByDescending(answer => (int)(answer.Position.Y * 10)).ThenBy(answer => (int)(answer.Position.X * 10));

    static List<string> Take(ref List<string> list)
    {
        var taken = list;
        list = [];
        return taken;
    }
}
