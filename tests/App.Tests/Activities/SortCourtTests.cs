using System.Numerics;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class SortCourtTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public SortCourtTests()
    {
        foreach (var name in (string[])["isLetterDataset", "playEnglishInstruction"]) _play.Bool(name);
        foreach (var name in (string[])["skillName", "categoryIconName"]) _play.Text(name);
        foreach (var name in (string[])["numOptionsToClick", "numOptionsToSubmit", "correctAnswerIndex"]) _play.Int(name);
        _play.Thing("forceCorrectRing");
        _play.Declare<SceneObject?[]>("introOptions", []);
        foreach (var name in (string[])["article1", "article2"]) _play.Declare<AudioClip?>(name);
    }

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(4, "-2.25 -0.08, -0.75 -0.08, 0.75 -0.08, 2.25 -0.08")]
    [InlineData(5, "-2.25 -0.08, -0.75 -0.08, 0.75 -0.08, 2.25 -0.08, 0 -1.58")]
    public void Balls_lie_in_rows_to_be_heard(int count, string places)
    {
        var court = Court<SortCourt>($$"""{"3": {{Dataset(count)}} }""");
        court.Setup(3);
        Assert.Equal(places.Split(", "), Balls(court).Where(ball => ball.Name.StartsWith('w'))
            .Select(ball => ball.Get<StateMachine>()!.Find<Vector3>("clickLayoutPosition")!.Value).OrderBy(place => -place.Z)
            .Select(place => FormattableString.Invariant($"{place.X:0.##} {place.Y:0.##}")));
        Assert.Equal((count, "CategoryIcon"), (_play.Find<int>("numOptionsToSubmit")!.Value,
            _play.Find<string>("categoryIconName")!.Value));
    }

    [Fact]
    public void A_ball_can_be_heard_again_before_the_others()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("SortCourt"));
        application.Stepped.Play(5);
        var heard = 0;
        AudioManager.Instance!.AudioQueued += (_, sound) => heard += sound.AudioToPlay.Count(clip => clip?.Name == "cake");
        for (var i = 1; i < 3; i++)
        {
            SyntheticPointer.Click(SyntheticPointer.PlaceOf(Scenes.FindObject("cake")!));
            application.Stepped.Play(1);
            Assert.Equal(i, heard);
        }
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, null)] // it has only been pressed
    public void A_ball_that_slips_out_of_the_hand_hops_on(bool isPaused, bool? isOverRing)
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("AClasificarPractica"));
        application.Stepped.Play(6);
        var court = Scenes.Find<SortCourt>()!;
        var ball = Balls(court).First(ball => ball.Get<BouncingBall>()!.IsThere);
        SyntheticPointer.Press(SyntheticPointer.PlaceOf(ball));
        if (isOverRing is { } isOver) SyntheticPointer.Move(isOver ? SyntheticPointer.PlaceOf(court._dropRings[0]) : Screen.Size / 2);
        application.Stepped.Play(0.2);
        if (isPaused) GlobalEventManager.Instance!.Pause();
        if (isPaused) SyntheticPointer.Release();
        else SyntheticPointer.Cancel();
        application.Stepped.Play(0.5);
        if (isPaused) GlobalEventManager.Instance!.Resume();
        application.Stepped.Play(1);
        var place = ball.Position;
        application.Stepped.Play(0.2);
        Assert.NotEqual(place, ball.Position);
    }

    [Fact]
    public void An_example_is_no_other_ball_whose_name_begins_like_it()
    {
        var court = Court<SortCourt>("""
            {"1": { "Options": [ { "ID": "option10", "TargetID": "1", "Text": "ten" }, { "ID": "Option1", "TargetID": "1", "Text": "one" },
                { "ID": "option2", "TargetID": "2", "Text": "two" } ] } }
            """);
        for (var i = 0; i < 5; i++) court.Setup(1); // in any order
        Assert.Equal(["option1", "option2"], _play.Find<SceneObject?[]>("introOptions")!.Value.Select(ball => ball!.Name));
    }

    [Fact]
    public void A_ball_belongs_in_the_ring_of_its_category()
    {
        var court = Court<AClasificarPractica>("""
            {"1": { "Questions": [ { "Word": "silla", "Category": "una", "ArticleUsed": "una" }, { "Word": "oso", "Category": "un", "ArticleUsed": "un" },
                { "Word": "pan", "Category": "el", "ArticleUsed": "el" } ] } }
            """);
        court._associatedAudios = ["a_una", "a_un"];
        court.Setup(1);
        Assert.Equal((2, 2), (Balls(court).Count(), _play.Find<int>("numOptionsToSubmit")!.Value)); // there are only two rings
        Assert.Equal(("a_una", "a_un"), (_play.Find<AudioClip?>("article1")!.Value!.Name, _play.Find<AudioClip?>("article2")!.Value!.Name));
        var (chair, bear) = (Balls(court).Single(ball => ball.Name == "1"), Balls(court).Single(ball => ball.Name == "2"));
        Assert.True(court.OptionOnSubmitted(chair, court._dropRings[0]));
        Assert.False(court.OptionOnSubmitted(bear, court._dropRings[0]));
        Assert.Equal((court._dropRings[1], 1), (_play.Find<SceneObject?>("forceCorrectRing")!.Value,
            _play.Find<int>("correctAnswerIndex")!.Value));
    }

    static IEnumerable<SceneObject> Balls(SortCourt court) => court._optionsParent.Children;

    static string Dataset(int count) => $$"""{ "Options": [ {{string.Join(',', Enumerable.Range(0, count).Select(i => $"w{i}")
        .Concat(["option1", "option2"]).Select(id => $$"""{ "ID": "{{id}}", "TargetID": "{{(id == "option2" ? 2 : 1)}}", "Text": "{{id}}" }"""))}} ] }""";

    T Court<T>(string questions) where T : SortCourt, new()
    {
        var machine = new StateMachine("Ball");
        machine.Float("zIndex");
        machine.Thing("reviewContainer");
        machine.Declare<Vector3>("clickLayoutPosition");
        var word = new Label("");
        SceneObject ball = new("ball")
        {
            machine, new Clickable(), new Dragable(), new CorrectAnswer(), word,
            new DragTile { _word = word, _right = new("right"), _wrong = new("wrong") },
        };
        var court = new T
        {
            _json = new() { Name = "questions", Text = questions }, _gameplayFSM = _play, _optionTemplate = ball, _textTemplate = ball,
            _letterTemplate = ball, _optionsParent = new("balls"), _dropZoneParent = Two(() => new("ring") { new CorrectAnswer(), Name() }),
            _outroParent = Two(() => new("panel") { Name(), new SceneObject("ReviewObjects") }),
        };
        Scenes.Active.Add(new SceneObject("court") { court, _play, court._optionsParent, court._dropZoneParent, court._outroParent });
        return court;

        static SceneObject Two(Func<SceneObject> make) => new("two") { make(), make() };
        static SceneObject Name() => new("name") { new Label(""), new SmartText() };
    }
}
