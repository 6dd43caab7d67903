using System.Text.Json.Nodes;
using NV.FSMActions.Gameplay;
using NV.Network.Cloud.Session;
using NV.Services;

namespace NV.Player;

/// <summary>What a student has answered and kept in an activity, to be found again in the report that the cloud has stored.</summary>
sealed class Collected
{
    readonly Dictionary<string, (int Answers, int Right, string Responses)> _skills = Answers.Instance.SkillsScoredTo.ToDictionary(skill => skill, Look);
    readonly Dictionary<string, string> _saved = new(SessionData.Instance.ActivitySaveData);

    public int Count => _skills.Values.Sum(skill => skill.Answers);
    public bool IsAllRight => _skills.Values.All(skill => skill.Right == skill.Answers);

    /// <summary>Throws when the report is of something else, or says anything else.</summary>
    /// <param name="seconds">How long the student was there at most.</param>
    public void Check(JsonNode report, CatalogueActivity activity, int dataset, double seconds)
    {
        var data = report["CompletedActivityData"]!;
        Expect("product", activity.Product, (string?)report["Product"]);
        Expect("activity", $"{activity.Activity} {dataset}", $"{data["Activity"]} {data["DataSetNum"]}");
        var elapsed = TimeSpan.Parse((string)data["ElapsedTime"]!, System.Globalization.CultureInfo.InvariantCulture).TotalSeconds;
        if (elapsed <= 0 || elapsed > seconds) throw new PlayFault($"The activity took {elapsed:0} s, says the report; the student was there for {seconds:0} s");
        var scores = data["Scores"]?.AsArray() ?? [];
        Expect("skills", string.Join(", ", activity.Skills.Select(skill => skill.SkillId)), string.Join(", ", scores.Select(score => (string?)score!["Skill"])));
        foreach (var score in scores) CheckScore(score!);
        Expect("saved progress", Lines(_saved), Lines(data["ActivitySavedDataCollection"]!.AsArray().ToDictionary(entry => (string)entry!["Key"]!, entry => (string)entry!["Value"]!)));
    }

    void CheckScore(JsonNode score)
    {
        var skill = (string)score["Skill"]!;
        if (!_skills.TryGetValue(skill, out var known) || known.Answers == 0) throw new PlayFault($"Nothing was answered for the skill {skill}");
        if (score["Mastered"] is { } mastered) Expect(skill, known.Right == known.Answers, (bool)mastered);
        else Expect(skill, (known.Right, known.Answers), ((int)score["NumCorrect"]!, (int)score["NumPossible"]!));
        Expect($"answers for {skill}", known.Responses, string.Join(' ', score["QuestionResponses"]!.AsArray()
            .Select(response => $"{response!["QuestionNumber"]}:{response["ResponseNumber"]}:{response["AttemptNumber"]}")));
    }

    static (int, int, string) Look(string skill)
    {
        var question = Answers.Instance.GetQuestionInfoById(skill)!;
        return (question.TimesAnswered, question.TimesCorrectlyAnswered,
            string.Join(' ', question.Responses.Select(response => $"{response.QuestionNumber}:{response.ResponseNumber}:{response.AttemptNumber}")));
    }

    static string Lines(Dictionary<string, string> saved) => string.Join(", ", saved.Select(entry => $"{entry.Key}={entry.Value}").Order());

    static void Expect<T>(string what, T expected, T actual)
    {
        if (!Equals(expected, actual)) throw new PlayFault($"The report has other {what}: {actual} instead of {expected}");
    }
}
