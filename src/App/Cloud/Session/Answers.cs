using NV.Network.Cloud.Session;

namespace NV.FSMActions.Gameplay;

/// <summary>
/// Counts the student's answers in one activity by question, which usually means a skill of the sequencer. The counts stay during the
/// reward screen, where the report is made from them.
/// </summary>
public class Answers
{
    static readonly PerRun<int> _questionNumber = new();

    OrderedDictionary<string, Question> _questions = [];
    int _overallCorrectAnswers, _overallIncorrectAnswers;

    public Answers()
    {
        Reset();
        GlobalEventManager.WhenPresent(hub =>
        {
            hub.OnSceneChange += OnSceneChange;
            hub.OnLogin += OnLogin;
        });
    }

    public static Answers Instance => Singleton<Answers>.Instance;

    public int TotalAnswers => _overallCorrectAnswers + _overallIncorrectAnswers;
    internal int CorrectAnswers => _overallCorrectAnswers;
    public float OverallCorrect => Share(_overallCorrectAnswers, TotalAnswers);

    public string[] CompletelyCorrectAnswerIds => Ids(question => question is { TimesCorrectlyAnswered: > 0, TimesIncorrectlyAnswered: 0 });
    public string[] PartiallyCorrectAnswerIds =>
        Ids(question => question is { TimesCorrectlyAnswered: > 0, TimesIncorrectlyAnswered: > 0 });
    public string[] CompletelyIncorrectAnswerIds =>
        Ids(question => question is { TimesCorrectlyAnswered: 0, TimesIncorrectlyAnswered: > 0 });
    public List<string> SkillsScoredTo => [.. _questions.Keys];

    /// <summary>All that was counted, to be stored and restored.</summary>
    internal CountedAnswers Counted
    {
        get => new()
        {
            Right = _overallCorrectAnswers, Wrong = _overallIncorrectAnswers, LastNumber = _currentQuestionNumber,
            Questions = [.. _questions.Select(entry => entry.Value.Counted(entry.Key))],
        };
        set
        {
            (_overallCorrectAnswers, _overallIncorrectAnswers, _currentQuestionNumber) = (value.Right, value.Wrong, value.LastNumber);
            _questions = [];
            foreach (var counted in value.Questions) _questions[counted.Id] = new(counted);
        }
    }

    static int _currentQuestionNumber { get => _questionNumber.Value; set => _questionNumber.Value = value; }

    public void Reset()
    {
        _questions = [];
        _overallCorrectAnswers = _overallIncorrectAnswers = _currentQuestionNumber = 0;
    }

    public void SetQuestionAnswered(string? questionId, bool correct, int responseNumber = -1, int overrideQuestionNumber = -1,
        int overrideAttemptNumber = -1) =>
        SetLegacyQuestionAnswered(SkillOf(questionId), correct, responseNumber, overrideQuestionNumber, overrideAttemptNumber);

    /// <summary>
    /// Records an answer under exactly this id. A later attempt at a numbered response is recorded, but doesn't change the counts.
    /// </summary>
    public void SetLegacyQuestionAnswered(string? questionId, bool correct, int responseNumber = -1, int overrideQuestionNumber = -1,
        int overrideAttemptNumber = -1)
    {
        if (string.IsNullOrEmpty(questionId))
        {
            Log.Warning("Could not save answer due to missing id");
            return;
        }
        if (overrideQuestionNumber >= 0) _currentQuestionNumber = overrideQuestionNumber;
        if (!_questions.TryGetValue(questionId, out var question))
        {
            if (overrideQuestionNumber < 0) _currentQuestionNumber++;
            _questions[questionId] = question = new(_currentQuestionNumber);
        }
        if (correct) _overallCorrectAnswers++;
        else _overallIncorrectAnswers++;
        if (responseNumber < 0 || overrideAttemptNumber <= 1) question.Count(correct);
        if (responseNumber >= 0) question.AddResponse(responseNumber, overrideQuestionNumber, overrideAttemptNumber);
    }

    public Question? GetQuestionInfoById(string? questionId) => string.IsNullOrEmpty(questionId)
        ? null : _questions.GetValueOrDefault(SkillOf(questionId)!);

    /// <summary>The part of a question's answers that were right: 0 to 1, cut to two decimals.</summary>
    public float GetPercentCorrect(string questionId) =>
        GetQuestionInfoById(questionId) is { } question ? Share(question.TimesCorrectlyAnswered, question.TimesAnswered) : 0;

    public int TimesQuestionAttempted(string questionId) => GetQuestionInfoById(questionId)?.TimesAnswered ?? 0;

    public void LogCollected(string currentActivity)
    {
        foreach (var (id, question) in _questions)
        {
            Log.Info($"{{{{SCORING}}}} Activity: {(currentActivity == "" ? "Unknown" : currentActivity)} Skill id: {id} Mastered: {question.TimesIncorrectlyAnswered == 0} Percentage: {question.TimesCorrectlyAnswered}/{question.TimesAnswered}");
            foreach (var response in question.Responses)
                Log.Info($"{{{{SCORING}}}} Response to Skill id: {id} QuestionNumber: {response.QuestionNumber}; ResponseNumber: {response.ResponseNumber}; AttemptNumber: {response.AttemptNumber}");
        }
    }

    /// <summary>The skill as the sequencer writes it, which may have other capitals.</summary>
    static string? SkillOf(string? questionId)
    {
        var (id, expected) = (questionId?.AsSeen() ?? "", SessionData.Instance.ExpectedSkills);
        return Array.Exists(expected, skill => skill.skillId == id) ? id
            : Array.Find(expected, skill => id.Says(skill.skillId))?.skillId ?? id;
    }

    string[] Ids(Func<Question, bool> isWanted) => [.. _questions.Where(entry => isWanted(entry.Value)).Select(entry => entry.Key)];

    /// <summary>Cuts the score in single precision, on which machines in content rely: 7 of 10 gives 0.69.</summary>
    static float Share(int part, int whole) => whole == 0 ? 0 : (float)((double)((float)part / whole)).Truncate(2);

    void OnSceneChange(object? sender, SceneArgs args)
    {
        if (!OwnScenes.IsReward(args.NextScene)) Reset();
    }

    void OnLogin(object? sender, LoginArgs args) => Reset();

    public class Question(int questionNumber)
    {
        int _attemptNumber = 1;

        internal Question(CountedQuestion counted) : this(counted.Number)
        {
            (_attemptNumber, TimesCorrectlyAnswered, TimesIncorrectlyAnswered) = (counted.NextAttempt, counted.Right, counted.Wrong);
            Responses = counted.Responses;
        }

        public int TimesCorrectlyAnswered { get; set; }
        public int TimesIncorrectlyAnswered { get; set; }
        public int TimesAnswered => TimesCorrectlyAnswered + TimesIncorrectlyAnswered;
        public List<Response> Responses { get; } = [];

        internal CountedQuestion Counted(string id) => new()
        {
            Id = id, Number = questionNumber, NextAttempt = _attemptNumber, Right = TimesCorrectlyAnswered,
            Wrong = TimesIncorrectlyAnswered, Responses = Responses,
        };

        internal void Count(bool correct)
        {
            if (correct) TimesCorrectlyAnswered++;
            else TimesIncorrectlyAnswered++;
        }

        internal void AddResponse(int responseNumber, int overrideQuestionNumber, int overrideAttemptNumber) => Responses.Add(new()
        {
            QuestionNumber = overrideQuestionNumber > 0 ? overrideQuestionNumber : questionNumber,
            ResponseNumber = responseNumber,
            AttemptNumber = overrideAttemptNumber > 0 ? overrideAttemptNumber : _attemptNumber++,
        });
    }

    public class Response
    {
        public int QuestionNumber, ResponseNumber, AttemptNumber;
    }
}

/// <summary>The answers of an activity that can be continued another time.</summary>
public class CountedAnswers
{
    public int Right, Wrong, LastNumber;
    public List<CountedQuestion> Questions = [];
}

public class CountedQuestion
{
    public string Id = "";
    public int Number, NextAttempt = 1, Right, Wrong;
    public List<Answers.Response> Responses = [];
}
