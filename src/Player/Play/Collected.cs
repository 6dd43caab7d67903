using System.Text.Json.Nodes;
using NV.Common;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Services;

namespace NV.Player;

/// <summary>What a student has answered and kept in an activity, to be found again in the report that the cloud has stored.</summary>
sealed class Collected
{
    readonly Dictionary<string, (int Answers, int Right, string Responses)> _skills = Answers.Instance.SkillsScoredTo.ToDictionary(skill =>
        skill, Look);

    /// <summary>What was saved, without the records: the report itself has them.</summary>
    readonly Dictionary<string, string> _saved = SessionData.Instance.ActivitySaveData.ToDictionary(saved => saved.Key,
        saved => SavedProgress.IsOfRecords(saved.Key) ? "" : saved.Value);

    /// <summary>How the steps of the bar went, whatever their order; one without steps doesn't tell it.</summary>
    readonly string _steps = ProgressManager.Instance is { IsProgressBar: false } bar
        ? string.Join(' ', bar.ProgressElements.Select(step => step.State).Order()) : "";

    public int Count => _skills.Values.Sum(skill => skill.Answers);
    public bool IsAllRight => _skills.Values.All(skill => skill.Right == skill.Answers);

    /// <summary>Whether the student can do anything wrong there: reading aloud is always right.</summary>
    public static bool CanBeWrong => TrackingManager.Instance?.Uploaded?.ScoreData is not { Count: > 0 } questions
        || questions.Exists(static question => question.DataType != nameof(ScoredQuestionType.NoDistractor));

    /// <summary>
    /// What is on record of the whole activity, a line for each thing. Which wrong answers were chosen is left out, and so is the order of
    /// the questions.
    /// </summary>
    public IEnumerable<string> Lines(DataWrapper? tracked) =>
    [
        $"steps: {_steps}", .. _skills.Select(skill => $"{skill.Key}: {skill.Value.Right} of {skill.Value.Answers}").Order(),
        .. (tracked?.ScoreData ?? []).Select(question => $"question {question.QuestionIdentifier}, {question.SkillName}, "
            + $"'{string.Join(", ", question.Targets.Order())}': "
            + string.Join(' ', question.Attempts.Select(attempt => attempt.Correct ? "right" : "wrong"))).Order(),
    ];

    /// <summary>Which questions were answered. Wrong answers may be right by chance, where several things are put in order.</summary>
    public static IEnumerable<string> Questions(DataWrapper? tracked) => (tracked?.ScoreData ?? [])
        .Where(question => question.Attempts.Count > 0).Select(question => $"question {question.QuestionIdentifier}: answered").Order();

    /// <summary>Throws when the report is of something else, or says anything else.</summary>
    /// <param name="skills">What answers count for.</param>
    /// <param name="seconds">How long the student was there at most.</param>
    public void Check(JsonNode report, CatalogueActivity activity, int dataset, HashSet<string> skills, double seconds)
    {
        var data = report["CompletedActivityData"]!;
        Expect("product", activity.Product, (string?)report["Product"]);
        Expect("activity", $"{activity.Activity} {dataset}", $"{data["Activity"]} {data["DataSetNum"]}");
        var elapsed = TimeSpan.Parse((string)data["ElapsedTime"]!, System.Globalization.CultureInfo.InvariantCulture).TotalSeconds;
        if (elapsed <= 0 || elapsed > seconds)
            throw new PlayFault($"The activity took {elapsed:0} s, says the report; the student was there for {seconds:0} s");
        var scores = data["Scores"]?.AsArray() ?? [];
        Expect("skills", string.Join(", ", skills),
            string.Join(", ", scores.Select(score => (string?)score!["Skill"])));
        CheckAllReported(skills);
        foreach (var score in scores) CheckScore(score!);
        CheckTracking(scores, activity.Activity, dataset);
        Expect("saved progress", Lines(_saved),
            Lines(data["ActivitySavedDataCollection"]!.AsArray().ToDictionary(entry => (string)entry!["Key"]!,
            entry => (string)entry!["Value"]!)));
    }

    /// <summary>Checks that each answer is in the report under one of its skills, unless nobody expects any.</summary>
    void CheckAllReported(HashSet<string> expected)
    {
        var reported = expected.Where(_skills.ContainsKey).SelectMany(QuestionsOf).ToHashSet();
        if (expected.Count > 0 && _skills.Keys.Except(expected).FirstOrDefault(skill => !QuestionsOf(skill).All(reported.Contains)) is { } left)
            throw new PlayFault($"The report leaves out what was answered for {left}");

        IEnumerable<string> QuestionsOf(string skill) =>
            _skills[skill].Responses.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(response => response.Split(':')[0]);
    }

    /// <summary>
    /// Each question by its own number, with what was asked, what was offered and what was chosen. Where each has a coin of its own, that
    /// is golden if nothing was missed.
    /// </summary>
    void CheckTracking(JsonArray scores, string activity, int dataset)
    {
        var numbers = scores.SelectMany(score => score!["QuestionResponses"]!.AsArray())
            .Select(response => response!["QuestionNumber"]!.ToString()).Distinct().Order().ToList();
        var questions = TrackingManager.Instance?.Uploaded is { } tracked && (tracked.Activity, tracked.DataSet) == (activity, dataset)
            ? tracked.ScoreData : []; // else it is that of an activity before
        var answered = questions.FindAll(question => question.Attempts.Count > 0);
        if (scores.Count > 0 && answered.Count == 0) throw new PlayFault("Nothing was tracked");
        if (numbers.Count > 0) // what nobody judges counts for no skill
            ExpectTracked("questions", string.Join(' ', numbers), string.Join(' ', answered
                .Where(question => question.SkillName != "" || numbers.Contains(question.QuestionIdentifier))
                .Select(question => question.QuestionIdentifier).Order()));
        foreach (var question in answered)
        {
            var number = question.QuestionIdentifier;
            if (question.Targets.Count == 0 || !question.Targets.TrueForAll(IsSaid))
                throw new PlayFault($"The tracking doesn't say what the answer to question {number} was: '{string.Join(", ", question.Targets)}'");
            // what is read aloud, drawn or typed was not among others
            var isOffered = question.DataType == nameof(ScoredQuestionType.NoDistractor)
                || question.Order.Count + question.Distractors.Count > 0;
            if (!isOffered || !question.Order.Concat(question.Distractors).All(IsSaid))
                throw new PlayFault($"The tracking doesn't say what was offered in question {number}: '{string.Join(", ", question.Order.Concat(question.Distractors))}'");
            foreach (var attempt in question.Attempts)
            {
                var chosen = string.Join(", ", attempt.Choice);
                if (attempt.Choice.Count == 0 || !attempt.Choice.TrueForAll(IsSaid))
                    throw new PlayFault($"The tracking doesn't say what was chosen in question {number}: '{chosen}'");
                var isPlain = question.Order.Count > 0 && question.DataType != nameof(ScoredQuestionType.OrderMatters)
                    && !question.Distractors.Intersect(question.Targets).Any();
                if (isPlain && attempt.Correct != attempt.Choice.TrueForAll(question.Targets.Contains))
                    throw new PlayFault($"The tracking says that '{chosen}' is {(attempt.Correct ? "right" : "wrong")} in question {number}, where '{string.Join(", ", question.Targets)}' was asked for");
            }
        }

        var coins = _steps.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var golden = coins.Count(coin => coin == nameof(ProgressState.Correct));
        var flawless = answered.Count(question => question.Attempts.TrueForAll(attempt => attempt.Correct));
        if (coins.Length == answered.Count && !coins.Contains(nameof(ProgressState.Incomplete)) && golden != flawless)
            throw new PlayFault($"{golden} coins are golden, and the tracking knows {flawless} questions without a mistake");

        static bool IsSaid(string text) =>
            text is not ("" or "null") && !text.StartsWith("shape-", StringComparison.Ordinal); // drawn by the kit
    }

    static void ExpectTracked(string what, string expected, string actual)
    {
        if (expected != actual) throw new PlayFault($"The tracking has other {what} than the report: {actual} instead of {expected}");
    }

    void CheckScore(JsonNode score)
    {
        var skill = (string)score["Skill"]!;
        if (!_skills.TryGetValue(skill, out var known) || known.Answers == 0)
            throw new PlayFault($"Nothing was answered for the skill {skill}");
        if (score["Mastered"] is { } mastered) Expect(skill, known.Right == known.Answers, (bool)mastered);
        else Expect(skill, (known.Right, known.Answers), ((int)score["NumCorrect"]!, (int)score["NumPossible"]!));
        var responses = score["QuestionResponses"]!.AsArray();
        Expect($"answers for {skill}", known.Responses, string.Join(' ', responses
            .Select(response => $"{response!["QuestionNumber"]}:{response["ResponseNumber"]}:{response["AttemptNumber"]}")));
        if (responses.Count(response => (int)response!["AttemptNumber"]! <= 1 && (int)response["ResponseNumber"]! == 0) > known.Right)
            throw new PlayFault($"The report says of a wrong answer for {skill} that the right one was chosen");
    }

    static (int, int, string) Look(string skill)
    {
        var question = Answers.Instance.GetQuestionInfoById(skill)!;
        return (question.TimesAnswered, question.TimesCorrectlyAnswered,
            string.Join(' ',
                question.Responses.Select(response => $"{response.QuestionNumber}:{response.ResponseNumber}:{response.AttemptNumber}")));
    }

    static string Lines(Dictionary<string, string> saved) => string.Join(", ", saved.Select(entry => $"{entry.Key}={entry.Value}").Order());

    static void Expect<T>(string what, T expected, T actual)
    {
        if (!Equals(expected, actual)) throw new PlayFault($"The report has other {what}: {actual} instead of {expected}");
    }
}
