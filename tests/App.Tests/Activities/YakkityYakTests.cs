using NV.Common;
using NV.Engine;
using NV.Network.Cloud.Session;
using Xunit;

namespace NV.App.Tests;

public sealed class YakkityYakTests : IDisposable
{
    const string Questions = """
        { "BackgroundScroll": [0, 150], "Datasets": [ { "Number": 7, "TargetSoundList": [1, 1, 1, 1, 1], "TargetSkills": ["a", "a", "a", "a", "a"] },
          { "Number": 9, "TargetSoundList": [3, 3, 3, 3, 3], "TargetSkills": ["m sound", "m sound", "m sound", "m sound", "m sound"] } ] }
        """;

    readonly SteppedRun _run = new();
    readonly StateMachine _play = new("Gameplay");
    readonly SmartText _score = new(), _letter = new();
    readonly YakkityYak _script;

    public YakkityYakTests()
    {
        foreach (var name in (string[])["string_highScore", "string_targetSkill", "string_videoName"]) _play.Text(name);
        foreach (var name in (string[])["int_mediaIndex", "int_correctIndex"]) _play.Int(name);
        _play.Thing("go_correctBox");
        _play.Declare<float[]>("array_backgroundScrollY", []);
        _script = new()
        {
            Json = new() { Name = "questions", Text = Questions }, _gameplayFSM = _play, _lettterText = _letter, _cornerScoreText = _score,
            _boxes = new("boxes") { new SceneObject("Box3"), new SceneObject("Box13") }, _backgroundMain = new("surface"),
            _yaks = new("yaks")
            {
                new SceneObject("LandingYak"), new SceneObject("JumpingYak"),
                new SceneObject("para") { new BoxCollider(1, 1), new Body() },
            },
            _collectStarsSfx = "coin",
        };
        Scenes.Create("Test").Add(new SceneObject("game") { _script, _play, _script._boxes, _script._backgroundMain });
        Scenes.Active.Add(_script._yaks);
        Scenes.Active.Add(new SceneObject("score") { new Label("= 0"), _score });
        Scenes.Active.Add(new SceneObject("letter") { new Label(""), _letter });
    }

    public void Dispose() => _run.Dispose();

    string Text(string name) => _play.Find<string>(name)!.Value;

    [Fact]
    public void A_question_is_that_of_its_dataset_whatever_number_it_has()
    {
        _script.Setup(2);
        _script.SetupQuestion(0);
        Assert.Equal(("m", "Box3", 2), (_letter.Text, _play.Find<SceneObject?>("go_correctBox")!.Value!.Name,
            _play.Find<int>("int_correctIndex")!.Value));
        Assert.Equal([3, 1.5f], _play.Find<float[]>("array_backgroundScrollY")!.Value);
        Assert.EndsWith(".3", Text("string_videoName"), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("many", "= 4", "4", "4")]
    [InlineData("12", "= 4", "12", null)]
    [InlineData("4", "= 4", "4", null)]
    [InlineData("", "=", "0", null)]
    public void The_most_stars_are_kept_whatever_was_kept_before(string before, string score, string best, string? saved)
    {
        SessionData.Instance.ActivitySpecificData["HighScore"] = before;
        _script.Setup(1);
        _score.SetText(score, false);
        _script.WrapUp();
        Assert.Equal((best, saved), (Text("string_highScore"), SessionData.Instance.ActivitySaveData.GetValueOrDefault("HighScore")));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(120)]
    public void Yaks_catch_as_many_stars_at_any_frame_rate(int framesInSecond)
    {
        foreach (var (name, x) in new[] { ("RewardStar1", 1f), ("RewardStar2", 2.4f), ("Star", 1.5f), ("RewardStar3", 3.4f) })
        {
            SceneObject star = new(name) { new CircleCollider(0.2f) { IsTrigger = true } };
            star.LocalPosition = new(x, 0, 0);
            Scenes.Active.Add(star);
        }
        _script.Setup(1);
        _script.BeginParachuting();
        PointerInput.ReportKey(Key.RightArrow, true);
        for (var frame = 0; frame < framesInSecond; frame++) _run.Run.Frame(1.0 / framesInSecond);
        Assert.Equal("= 2", _score.Text);
        Assert.Equal(2.5f, _script._yaks.LocalPosition.X, 0.06f);
    }

    [Fact]
    public void The_shortest_press_moves_them_on_a_slow_machine_too()
    {
        _script.Setup(1);
        _script.BeginParachuting();
        PointerInput.ReportKey(Key.RightArrow, true);
        PointerInput.ReportKey(Key.RightArrow, false);
        for (var frame = 0; frame < 10; frame++) _run.Run.Frame(0.1);
        Assert.InRange(_script._yaks.LocalPosition.X, 0.05f, 0.5f);
    }
}
