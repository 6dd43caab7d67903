using System.Numerics;
using System.Text.Json.Nodes;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public sealed class StopTheTimeBugsTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(12, 137, 375, 405, 375, true)]
    [InlineData(76, 524, 325, 400, 360, false)]
    [InlineData(77, 271, 334, 405, 378, false)]
    [InlineData(86, 440, 162, 400, 200, false)]
    public void A_landmark_is_held_at_its_own_point_whatever_was_cut_off_its_picture(int dataset, float x, float y, float left, float top,
        bool hasLayer)
    {
        // 1000 x 500 pixels of 100 to a unit, drawn twice as fine, of which half is transparent
        var picture = new Picture(new(1000, 1000), pixelsPerUnit: 200) { Overhang = new(-1000, 0, 0, 0) };
        var script = Script(dataset, ("A", "B"));
        script._landmark.Picture = picture;
        script.Setup(dataset);
        Assert.Equal((new Vector3((left - 400) / 100, (300 - top) / 100, 0), hasLayer),
            (_play.Get<Vector3>("LandmarkLocation"), _play.Get<bool>("HasLayer")));
        var extent = script._landmark.Picture!.Extent;
        Assert.Equal(-x / 100, extent.Left, 0.001f);
        Assert.Equal(y / 100, extent.Top, 0.001f);
    }

    [Fact]
    public void Answers_that_are_always_the_same_two_keep_their_sides()
    {
        var script = Script(1, ("No", "Yes"), ("Yes", "No"), ("No", "Yes"));
        script.Setup(1);
        script.SetupQuestion(0);
        Assert.Equal((true, "Yes", "No", 1), (_play.Get<bool>("StaticAnswers"), _play.Get<string>("LeftAnswerText"),
            _play.Get<string>("RightAnswerText"), script.RightAnswer));
        Assert.Equal(["Yes", "No"], script.Answers);
        Assert.Equal(["It is ________.1"], script.Reviewed(isLeft: true));
        Assert.Equal(["It is ________.0", "It is ________.2"], script.Reviewed(isLeft: false));
        Assert.Equal("It is BlankBlank.0", _play.Get<string>("QuestionAltText"));
        Assert.Equal("n/a", _play.Get<string>("SkillId"));

        var facts = Script(1, ("Fact", "Opinion"), ("Opinion", "Fact"), ("fact", "opinion"));
        facts.Setup(1);
        Assert.Equal(["It is ________.0", "It is ________.2"], facts.Reviewed(isLeft: true));

        var two = Script(3, ("built", "build"), ("wait", "waited"));
        two.Setup(3);
        two.SetupQuestion(1);
        Assert.Equal(["wait", "waited"], two.Answers.Order());

        foreach (var answers in (string[][])[["A", "B", "C"], ["A", "A"]])
        {
            var other = Script(2, [.. answers.Select(answer => (answer, "D"))]);
            other.Setup(2);
            Assert.False(_play.Get<bool>("StaticAnswers"));
        }
    }

    [Fact]
    public void A_dataset_without_questions_is_an_empty_one()
    {
        _play.Int("NumberOfQuestions").Value = 5;
        var script = Script(1, ("A", "B"));
        script.Setup(4);
        Assert.Equal(0, _play.Get<int>("NumberOfQuestions"));
        Assert.Empty(_play.Get<int[]>("QuestionNumbers")!);
        Assert.Contains(_test.Log, entry => entry.Contains("dataset 4"));
    }

    StopTheTimeBugs Script(int dataset, params (string Right, string Wrong)[] questions)
    {
        foreach (var name in (string[])["ReviewHeaderLeft", "ReviewHeaderRight", "SkillId", "LeftAnswerText", "RightAnswerText",
            "Question", "CorrectAnswer", "Distractor", "CorrectFeedbackText", "PartOfQuestion", "PartOfCorrect", "ReviewHighlight",
            "QuestionGraphicDescription", "QuestionAltText"]) _play.Text(name);
        foreach (var name in (string[])["NumberOfQuestions", "QuestionMode"]) _play.Int(name);
        foreach (var name in (string[])["StaticAnswers", "HasLayer"]) _play.Bool(name);
        _play.Declare<int[]>("QuestionNumbers", []);
        _play.Declare<Vector3>("LandmarkLocation", default);
        return new()
        {
            _gameplay = _play, _landmark = new() { Picture = new(new(10, 10)) },
            _json = new() { Text = new JsonObject { ["Datasets"] = new JsonObject { [$"{dataset}"] = new JsonArray([.. questions.Select(
                (question, i) => new JsonObject { ["Question"] = new JsonObject { ["Question"] = $"It is ________.{i}",
                    ["QuestionMode"] = "1", ["CorrectAnswer"] = question.Right, ["Distractor"] = question.Wrong } })]) } }.ToJsonString() },
        };
    }
}
