using System.Numerics;
using System.Reflection;
using NV.Activities.GalacticGoal;
using NV.Activities.GoForTheGold;
using NV.Activities.SilabasPracticaAvanzada;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class BallAndMineTests : IDisposable
{
    readonly SteppedRun _stepped = new();
    readonly Scene _scene = Scenes.Create("Test");

    public void Dispose() => _stepped.Dispose();

    [Fact]
    public void A_portal_works_once_until_it_is_left()
    {
        StateMachine player = new("Player"), game = new("Game");
        var travels = player.Int("Travels");
        player.States = [new("Wait") { new Transition("PlayerWarp", "Travel") },
            new("Travel") { new Add(travels, 1), new Transition("FINISHED", "Wait") }];
        var script = new GoForTheGold { _gameplayFSM = game, _gameFSM = game, _playerFSM = player, _player = new("Player"),
            _playerClickable = new() };
        SceneObject[] things = [.. new[] { 0, 4 }.Select(_ =>
            new SceneObject("Portal") { new CircleCollider(0.3f), new Portal { _goForTheGold = script } })];
        (things[0].Get<Portal>()!._portalDestination, things[1].Get<Portal>()!._portalDestination) =
            (things[1].Get<Portal>()!, things[0].Get<Portal>()!);
        script._player.Add(new CircleCollider(0.2f));
        script._player.Add(new Body());
        foreach (var thing in (SceneObject[])[.. things, script._player, new("Machines") { player, game, script._playerClickable, script }])
            _scene.Add(thing);
        (things[1].Position, script._player.Position) = (new(4, 0, 0), new(-2, 0, 0));
        _stepped.Play(0.1);
        Visit(0);
        Assert.Equal(1, travels.Value);
        Visit(4); // where the portal has brought the player
        Assert.Equal(1, travels.Value);
        Visit(2);
        Visit(4);
        Assert.Equal(2, travels.Value);

        void Visit(float x)
        {
            script._player.Position = new(x, 0, 0);
            _stepped.Play(0.1);
        }
    }

    [Fact]
    public void Who_goes_on_steering_comes_out_of_a_portal_all_the_same()
    {
        var script = Corridor();
        PointerInput.ReportKey(Key.RightArrow, isDown: true);
        _stepped.Play(0.5);
        script.Start(script.Travel(new(2, 0, 0)));
        _stepped.Play(1);
        Assert.InRange(script._player.Position.X, 2, 4);
    }

    [Fact]
    public void A_finger_that_trembles_at_the_edge_of_a_portal_brings_nobody_back()
    {
        var script = Corridor();
        Portal here = new() { _goForTheGold = script }, there = new() { _goForTheGold = script, _portalDestination = here };
        foreach (var portal in (Portal[])[here, there]) _scene.Add(new SceneObject("Portal") { portal });
        here.Object.Position = script._player.Position;
        Move(0);
        script.Warp(here, there, enteringPortal: true);
        script.Start(script.Travel(new(3, 0, 0)));
        foreach (var way in (float[])[0.45f, 0.6f, 0.45f, 0.6f]) Move(way);
        _stepped.Play(1);
        Assert.Equal(3, script._player.Position.X);
        Move(2);
        Assert.InRange(script._player.Position.X, -2, 2.9f);

        void Move(float way)
        {
            var place = SyntheticPointer.PlaceOf(here.Object.Position + new Vector3(way, 0, 0));
            if (way == 0) PointerInput.ReportFingerDown(0, place);
            else PointerInput.ReportFingerMove(0, place);
            _stepped.Play(0.3);
        }
    }

    /// <summary>A mine with ten cells in a row, and the walker in the first one.</summary>
    GoForTheGold Corridor()
    {
        var game = new StateMachine("Game");
        game.Declare("PlayerSpeed", 1f);
        var script = new GoForTheGold { _gameplayFSM = game, _gameFSM = game, _playerFSM = game, _player = new("Player"),
            _playerClickable = new(), _corridors = new() { _columns = 10, _rows = 1, BottomLeftOrigin = new("Origin") } };
        foreach (var thing in (SceneObject[])[script._player, script._corridors.BottomLeftOrigin, new("Camera") { new Camera() },
            new("Game") { game, script._corridors, script._playerClickable, new BoxCollider(10, 1), script }])
            _scene.Add(thing);
        script._player.Position = script._corridors.BottomLeftOrigin.Position = new(-4, 0, 0);
        _stepped.Frame();
        script._corridors.MapArea();
        script.StartGame();
        return script;
    }

    [Fact]
    public void Only_the_words_of_this_sentence_are_right()
    {
        var play = new StateMachine("Gameplay");
        foreach (var text in (string[])["WordVideo", "TargetWord", "SpellingHint"]) play.Text(text);
        foreach (var number in (string[])["progressUnits", "TotalQuestions"]) play.Int(number);
        play.Bool("IsLastWord");
        play.Thing("CorrectWordGoal");
        SmartText[] slots = [.. Enumerable.Range(0, 3).Select(_ => new SmartText())];
        var sentence = new SmartText();
        var script = new GalacticGoal
        {
            _json = new() { Text = """
                { "Datasets": { "1": [
                    { "Question": { "TargetWord": "knock", "Correct": "knock", "Distractor1": "sleep", "Distractor2": "swim",
                        "ClozeSentence": "I _ on the door.", "FullSentence": "I knock on the door.", "SpellingGameBlanks": "kn_ck" } },
                    { "Question": { "TargetWord": "dig", "Correct": "dig", "Distractor1": "fly", "Distractor2": "sing",
                        "ClozeSentence": "Dogs _ holes.", "FullSentence": "Dogs dig holes.", "SpellingGameBlanks": "d_g" } } ] } }
                """ },
            _activityFSM = play, _sentenceFSM = play, _spellingFSM = play, _gameFSM = play, _ballFSM = play, _bluePlayerAIFSM = play,
            _sentence = sentence, _wordSlots = slots,
        };
        foreach (var text in (SmartText[])[.. slots, sentence])
            _scene.Add(new SceneObject("Text") { new Label(), text, new CorrectAnswer() });
        _scene.Add(new("Script") { script, play });
        _stepped.Frame();
        script.Setup(1);
        Assert.Equal((4, 4), (script.AnswersInAll, play.Get<int>("progressUnits")));
        foreach (var word in (string[])["knock", "dig"])
        {
            script.LoadNextSentence();
            Assert.Equal(word, Assert.Single(slots, slot => CorrectAnswer.IsRight(slot.Object)).Text);
            Assert.Contains("_____", sentence.Text);
            script.LoadNextSpellingGameBlank();
            Assert.Equal(1, script.Letters.Count(letter => word.Contains(letter)));
        }
        script.LoadNextSentence();
        Assert.DoesNotContain(slots, slot => CorrectAnswer.IsRight(slot.Object));
    }

    /// <summary>
    /// Each player throws what it has at the moment of its motion, and stretches for the other one's ball, which bounces off.
    /// </summary>
    [Fact]
    public void Players_throw_and_block_the_ball()
    {
        var play = new StateMachine("Play");
        play.Declare("ballSpeed", 1f);
        play.Bool("gameOver", true);
        play.Thing("TargetGoal");
        GalacticGoal script = new() { _ball = new("ball") { new CircleCollider(0.3f), new Body() }, _redPlayer = new("red"),
            _bluePlayer = new("blue"), _activityFSM = play, _gameFSM = play, _ballFSM = play, _bluePlayerAIFSM = play };
        script._ball.Add(new Ball { _galacticGoal = script });
        Animator animator = new() { Parameters = [new("Block")], States = [new("idle") { Flow.On("Block", "block") }, new("block")] };
        NV.Activities.GalacticGoal.Player red = new() { _galacticGoal = script, _isPlayer = true, HasBall = true },
            blue = new() { _galacticGoal = script, HasBall = true };
        SceneObject hand = new("BluePlayerDeflect") { new CircleCollider(0.2f), animator,
            new SceneObject("reach") { new CircleCollider(0.5f), new PlayerBlock { _galacticGoal = script, _playerAnimator = animator } } };
        script._redPlayer.Add(red);
        script._bluePlayer.Add(blue);
        foreach (var thing in (SceneObject[])[script._ball, script._redPlayer, script._bluePlayer, hand, new("Script") { play }])
            _scene.Add(thing);
        hand.Position = new(1.2f, 1, 0); // on the way up
        _stepped.Play(0.1);
        red.HandlePassAnimationEvent();
        Assert.True(script.PlayerBall);
        Assert.True(_stepped.PlayUntil(() => !script.PlayerBall, 2));
        _stepped.Play(0.1);
        Assert.Equal("block", animator.StateName);
        red.HandlePassAnimationEvent(); // it has thrown it already
        Assert.False(script.PlayerBall);
    }

    [Fact]
    public void A_billboard_stops_the_car_once()
    {
        var play = new StateMachine("Gameplay");
        SceneObject Thing(string name) => _scene.Add(new SceneObject(name));
        var template = Thing("Billboard");
        var road = new SilabasPracticaAvanzada { _gameplayFSM = play, roadObjects = [template], roadsideObjects = [template],
            billboards = [template], roadDash = template, _question = Thing("Question"), _car = Thing("Car") };
        foreach (var place in typeof(SilabasPracticaAvanzada).GetFields(BindingFlags.Instance | BindingFlags.NonPublic)
            .Where(field => field.FieldType == typeof(SceneObject) && field.GetValue(road) == null))
            place.SetValue(road, Thing(place.Name));
        var asked = play.Int("Asked");
        play.States = [new("Wait") { new Transition("Question Ready", "Ask") },
            new("Ask") { new Add(asked, 1), new Transition("FINISHED", "Wait") }];
        _scene.Add(new("Road") { play, road });
        _stepped.Frame();
        road.SetSpeed(560, true);
        var board = road.SpawnBillboard();
        _stepped.Play(6);
        Assert.Equal((1, 0f), (asked.Value, road._speed));
        Assert.InRange(board.LocalScale.X, 0.85f, 0.9f);
        road.SetSpeed(560, true);
        _stepped.Play(4);
        Assert.Equal((1, true), (asked.Value, board.IsDestroyed));
    }
}
