using NV.Activities.DividiendoSilabasPractica;
using NV.Activities.DividiendoSonidosPractica;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class RockPracticeTests : IDisposable
{
    const string Questions = """
        { "Datasets": { "1": [
            { "Question": { "SkillName": "Sounds", "TargetWord": "oso", "NumberofSounds": 3, "NumberofSyllables": 2 } },
            { "Question": { "SkillName": "Sounds", "TargetWord": "lapis", "NumberofSounds": 5, "NumberofSyllables": 5 } },
            { "Question": { "SkillName": "Sounds", "TargetWord": "lapices", "NumberofSounds": 7, "NumberofSyllables": 7 } } ] } }
        """;

    readonly SteppedRun _run = new();
    readonly StateMachine _play = new("Gameplay");
    readonly List<string> _log = [];

    public RockPracticeTests()
    {
        Log.Written += line => _log.Add(line.Message);
        foreach (var name in new[] { "TotalQuestions", "QuestionIndex", "NumberOfRocks", "NumberofSounds", "NumberofSyllables" })
            _play.Int(name);
        foreach (var name in new[] { "SkillName", "TargetWord", "Word", "Other" }) _play.Text(name);
        _play.Declare<string[]>("Parts", []);
        _play.Bool("AnswerWasCorrect");
        foreach (var name in new[] { "CurrentRocks", "CurrentRatGroup" }) _play.Declare<SceneObject[]>(name, []);
        for (var group = 1; group <= 4; group++)
            _play.Declare<SceneObject[]>($"RatGroup{group}",
                [.. Enumerable.Range(0, 5)
                .Select(_ =>
                new SceneObject($"rat{group}") { new Sprite(), new SceneObject("holder") { new BoxCollider(1, 1), new DropZone() } })]);
    }

    public void Dispose() => _run.Dispose();

    SceneObject[] Things(string name) => _play.Find<SceneObject[]>(name)!.Value;

    T Add<T, TQuestion>(T script) where T : RockPractice<TQuestion> where TQuestion : RockQuestion, new()
    {
        var rock = new SceneObject("rock") { new SceneObject("look") { new Animator(), new SceneObject("speaker") }, new Clickable(),
            new CorrectAnswer(), new Dragable(), new ScreenReaderElement() };
        rock.IsActive = false;
        (script._json, script._gameplayFSM, script._rockTemplates, script._rockParent, script._dmc) =
            (new TextAsset { Name = "questions", Text = Questions }, _play, [rock, rock], new("loose"), new() { _shuffleChoices = false });
        var scene = Scenes.Create("Test");
        scene.Add(new SceneObject("game") { script, _play, script._dmc, script._rockParent });
        for (var group = 1; group <= 4; group++)
            foreach (var rat in Things($"RatGroup{group}")) scene.Add(rat);
        script.SetupDataset(1);
        return script;
    }

    /// <summary>Puts rocks with these marks to the rats, a blank for none; answers what the script thinks of it.</summary>
    bool Answer<TQuestion>(RockPractice<TQuestion> script, string marks) where TQuestion : RockQuestion, new()
    {
        script.SetUpRats(3);
        script.SetNewDropZones();
        var rocks = Things("CurrentRocks");
        for (int i = 0, next = 0; i < marks.Length; i++)
        {
            if (marks[i] == ' ') continue;
            rocks[next].Get<CorrectAnswer>()!.Id = marks[i].ToString();
            script._dmc.SetChoiceManually(rocks[next++], Things("CurrentRatGroup")[i].Children[0]);
        }
        script.CheckIfCorrect();
        return _play.Find<bool>("AnswerWasCorrect")!.Value;
    }

    [Theory]
    [InlineData("oso", true)]
    [InlineData("  oso", true)]
    [InlineData("os o", false)]
    [InlineData("soo", false)]
    [InlineData("os", false)]
    [InlineData("osom", false)]
    [InlineData("", false)]
    public void Sounds_follow_each_other_from_any_rat_on(string marks, bool isRight)
    {
        var script = Add<DividiendoSonidosPractica, DividiendoSonidosPracticaQuestionData>(new());
        script.SetupQuestion(1);
        Assert.Equal(isRight, Answer(script, marks));
    }

    [Theory]
    [InlineData("01", true)]
    [InlineData("  01", true)]
    [InlineData("0 1", false)]
    [InlineData("10", false)]
    [InlineData("01-", false)]
    public void Syllables_are_counted(string marks, bool isRight)
    {
        var script = Add<DividiendoSilabasPractica, DividiendoSilabasPracticaQuestionData>(new());
        script.SetupQuestion(1);
        Assert.Equal(isRight, Answer(script, marks));
    }

    [Fact]
    public void One_rock_more_than_parts_lies_in_the_row_and_the_pool_stays()
    {
        var script = Add<DividiendoSonidosPractica, DividiendoSonidosPracticaQuestionData>(new());
        script.SetupQuestion(1);
        Assert.Equal([-1.5f, -0.5f, 0.5f, 1.5f], Things("CurrentRocks").Select(rock => rock.LocalPosition.X));
        script.SetupDataset(1);
        script.SetupQuestion(2);
        Assert.Equal([-2.5f, -1.5f, -0.5f, 0.5f, 1.5f, 2.5f], Things("CurrentRocks").Select(rock => rock.LocalPosition.X));
        Assert.Equal(6, script._rockParent.Children.Count);
        script.SetupQuestion(3);
        Assert.Equal("Error in Rock Set Up", _log[^1]);
    }

    [Fact]
    public void A_rat_that_has_a_rock_stands_up_and_keeps_it()
    {
        var script = Add<DividiendoSonidosPractica, DividiendoSonidosPracticaQuestionData>(new());
        (script._ratSprite, script._ratSpriteStand) = ("stoops", "stands");
        script.SetupQuestion(1);
        script.SetUpRats(7);
        Assert.Equal("Broke Through To Default", _log[^1]);
        Assert.Equal("rat1", Things("CurrentRatGroup")[0].Name);

        Answer(script, " o");
        script.SetRatSprites();
        var (rats, rock) = (Things("CurrentRatGroup"), Things("CurrentRocks")[0]);
        Assert.Equal([("stoops", 0.7f), ("stands", 0.5f), ("stoops", 0.5f), ("stoops", 0.4f), ("stoops", 0.2f)],
            rats.Select(rat => (rat.Get<Sprite>()!._picture!.Name, rat.LocalPosition.Y)));
        Assert.Equal(rats[1].Children[0], rock.Parent);

        script._dmc.RemoveChoice(rock, false, false);
        script.SetRatSprites();
        Assert.Equal(script._rockParent, rock.Parent);
    }
}
