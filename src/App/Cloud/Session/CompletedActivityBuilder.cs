using System.Globalization;
using NV.Cloud.DTO;
using NV.FSMActions.Gameplay;
using NV.Network.Cloud.Session;
using NV.Network.Cloud.Tests.TestInstance;
using NV.Settings;

namespace NV.Network.Cloud.ActivityComplete;

/// <summary>Builds the report of a completed activity.</summary>
public class CompletedActivityBuilder
{
    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    readonly SessionData _sessionData = SessionData.Instance;
    readonly Answers _answers = Answers.Instance;

    public static CompletedActivityBuilder Instance => Singleton<CompletedActivityBuilder>.Instance;

    string ClientVersion => _preferences.GetString(PreferenceKeys.AppVersion);

    /// <summary>The report of the activity that the student is in, or has just left.</summary>
    public ProcessCompletedActivityRequest BuildRequest()
    {
        var scores = _sessionData.ExpectedSkills.Select(BuildScore).OfType<Score>().ToList();
        return new()
        {
            Product = ProductSetting.Instance.LegacyProduct.ToString(),
            CompletedActivityData = new()
            {
                Activity = ActivityPlay.Latest.SequenceName,
                DataSetNum = ActivityPlay.Latest.DataSetNum,
                ElapsedTime = SessionTimes.Instance.ActivityElapsedTime.ToString("c"),
                Scores = scores.Count > 0 ? scores : null,
                ActivitySavedDataCollection = _sessionData.SavedEntries,
                TestSectionInstance = _sessionData.TestSectionInstance,
                ClientVersion = ClientVersion,
            },
        };
    }

    /// <summary>Makes everything answered right, for developers who skip an activity.</summary>
    public void FakeScoringData()
    {
        foreach (var skill in _sessionData.ExpectedSkills) _answers.SetQuestionAnswered(skill.skillId, true);
        if (_sessionData.TestSection is { } section)
            _sessionData.TestSectionInstance = CreateTestSectionInstance(section,
                [.. section.TestQuestions.Select(question => question.TestQuestionId)], []);
    }

    /// <summary>Makes the record of a test. Every question has to be in one of the lists.</summary>
    public TestSectionInstance CreateTestSectionInstance(TestSection testSection, List<string> answerAsCorrectQuestions,
        List<string> answerAsIncorrectQuestions)
    {
        var now = Clock.Wall.GetLocalNow().DateTime;
        return new()
        {
            TestSectionInstanceId = testSection.TestSectionInstanceId,
            TestQuestionInstances = [.. testSection.TestQuestions.Select(question =>
            {
                var options = question.TestQuestionTestOptions;
                var chosen = answerAsCorrectQuestions.Contains(question.TestQuestionId) ? options.Where(option => option.Target)
                    : answerAsIncorrectQuestions.Contains(question.TestQuestionId) ? options.Where(option => !option.Target).Take(1)
                    : throw new ArgumentException($"Question {question.TestQuestionId} was not specified in the correct or incorrect list.");
                return new TestQuestionInstance
                {
                    TestQuestionId = question.TestQuestionId,
                    TimeStarted = now.AddMilliseconds(-5).ToString(CultureInfo.InvariantCulture),
                    TimeCompleted = now.ToString(CultureInfo.InvariantCulture),
                    TestOptionInstances =
                        [.. options.Select(option => new TestOptionInstance { TestOptionId = option.TestOptionId,
                        IsSelected = chosen.Contains(option) })],
                };
            })],
        };
    }

    Score? BuildScore(ExpectedSkill skill)
    {
        var question = _answers.GetQuestionInfoById(skill.skillId);
        switch (skill.Type)
        {
            case SkillType.Percentage or SkillType.Mastery when question == null:
                Log.Warning($"Activity: {ActivityPlay.Latest.SequenceName}; Dataset: {ActivityPlay.Latest.DataSetNum}; Expected {skill.Type.ToString().ToLowerInvariant()} skill: {skill.skillId} missing or was not set");
                return skill.Type == SkillType.Mastery ? new MasteryScore() : new PercentageScore();
            case SkillType.Percentage:
                return new PercentageScore
                {
                    Skill = skill.skillId, QuestionResponses = Responses(question!), NumPossible = (short)question!.TimesAnswered,
                    NumCorrect = (short)question.TimesCorrectlyAnswered,
                };
            case SkillType.Mastery:
                return new MasteryScore { Skill = skill.skillId, QuestionResponses = Responses(question!),
                    Mastered = question!.TimesIncorrectlyAnswered == 0 };
            default:
                Log.Warning($"Skill {skill.skillId} of type {skill.Type} has no score; the report goes out without it.");
                return null;
        }
    }

    List<QuestionResponse> Responses(Answers.Question question) => [.. question.Responses.Select(response => new QuestionResponse
    {
        QuestionNumber = (short)response.QuestionNumber, ResponseNumber = (short)response.ResponseNumber,
        AttemptNumber = (short)response.AttemptNumber,
        ProductVersion = ClientVersion,
    })];
}
