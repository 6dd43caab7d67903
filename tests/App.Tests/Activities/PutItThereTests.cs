using System.Numerics;
using NV.Activities;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public class PutItThereTests
{
    [Fact]
    public void The_second_question_has_slots_sounds_and_a_skill_of_its_own()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        Var<string> video = play.Text("VideoName"), skill = play.Text("scoreSkill");
        var prep = play.Declare<AudioClip?>("Prep3Audio");
        foreach (var name in (string[])["targetAudio", "wordAudio", "Prep1Audio", "Prep2Audio"]) play.Declare<AudioClip?>(name);
        Var<SceneObject?> target = play.Thing("target"), correct = play.Thing("correctArtifact");
        var total = play.Int("totalQuestions");
        SceneObject[] Things(int count) => [.. Enumerable.Range(0, count).Select(_ => new SceneObject("thing") { new Sprite() })];
        AudioClip[] Clips(int count) => [.. Enumerable.Range(0, count).Select(_ => new AudioClip("clip", 10, 1, 10))];
        var word = new SmartText();
        var script = new PutItThere
        {
            Word = word, _gameplayFSM = play, DragObject = new("drag") { new Clickable(), new Sprite() },
            Slots = [.. Enumerable.Range(0, 6).Select(_ => new Picture())], Artifacts = [new(), new()],
            DropZones = [.. Things(3).Select(zone => new SceneObject("zone") { zone, new Sprite(), new DropZone() })],
            Corrects = Things(2), TargetHighlights = Things(2), ArtifactAudio = Clips(2), TargetAudio = Clips(2), PrepAudio = Clips(6),
            Json = new()
            {
                Text = """
                    [ {}, { "TargetPrepositions": ["on", "next to"], "SlotLocations": [ [], [ { "x": 1, "y": 2, "z": 3 }, { "x": 4 }, { "y": -5 } ] ] } ]
                    """,
            },
        };
        foreach (var thing in (SceneObject[])[script.DragObject, .. script.DropZones, new("word") { new Label(""), word },
            new("script") { script, play }]) test.Scene.Add(thing);

        script.Setup(2);
        script.LoadQuestion(0); // the first one has no slots
        Assert.Equal(2, script.NumberOf(1));
        Assert.Equal((1, "Prep2", "next to", "next_to"), (total.Value, video.Value, word.Text, skill.Value));
        Assert.Equal([new(1, 2, 3), new(4, 0, 0), new(0, -5, 0)], script.DropZones.Select(zone => zone.Position));
        Assert.Equal(new Vector3(1, 2, 3), script.Corrects[1].Position);
        Assert.Same(script.Slots[5], script.DropZones[2].Get<Sprite>()!.Picture);
        Assert.Same(script.PrepAudio[5], prep.Value);
        Assert.Equal((script.TargetHighlights[1], script.Corrects[1]), (target.Value, correct.Value));

        var zone = script.DropZones[0];
        script.DropableOnOnExitDropZone(zone.Get<DropZone>(), new());
        Assert.True(zone.Get<GrayEffect>()!.IsOn);
        script.DropableOnOnEnterDropZone(zone.Get<DropZone>(), new());
        Assert.False(zone.Get<GrayEffect>()!.IsOn);
    }

    [Fact]
    public void Only_places_at_the_asked_furniture_are_offered_and_none_is_called_by_its_phrase()
    {
        using var test = new ActionFixture();
        string[] phrases = ["under the table", "in the box", "on the table"], seen = ["between the legs", "the opening", "the upper edge"];
        Vector3[] spots = [new(-2, -1, 0), new(2, 0, 0), new(-2, 1, 0)];
        Verdict[] places = [.. spots.Select((spot, i) => new Verdict { _right = new("right"), _wrong = new("wrong") })];
        foreach (var (place, spot) in places.Zip(spots))
            test.Scene.Add(new SceneObject("place") { place, new ScreenReaderElement { Text = "Place" } }).Position = spot;
        var thing = test.Scene.Add(new SceneObject("thing") { new Sprite(), new Dragable(), new ScreenReaderElement { Text = "Thing" } });
        var board = new StandingPlaces { _thing = thing.Get<Dragable>()!, _places = places, _phrases = phrases, _seen = seen,
            _spots = spots };
        board.Clear(right: 2);
        board.Offer("Put the cat on the table.", phrases);
        Assert.Equal([true, false, true], places.Select(place => place.Object.IsActive));
        Assert.Equal(["between the legs", "the upper edge"], places.Where(place => place.Object.IsActive)
            .Select(place => place.Get<ScreenReaderElement>()!.TextToRead));
        Assert.Equal("the cat", thing.Get<ScreenReaderElement>()!.TextToRead);
        Assert.Equal(["on the table", "under the table"], board.InScreenOrder(phrases));
    }

    /// <summary>By keys alone, and by ear: first to another place than the right one, where there is more than one attempt.</summary>
    [Theory, InlineData("PutItThere", 3), InlineData("FrasesDeLugarIntroduccion", 2), InlineData("FrasesDeLugarPractica", 2),
        InlineData("FrasesDeLugarPrueba", 2)]
    public void Who_cannot_see_finds_every_place(string activity, int datasets)
    {
        using var play = new ActivityFixture(activity == "PutItThere" ? Product.NVW : Product.NT);
        for (var dataset = 1; dataset <= datasets; dataset++)
        {
            play.Open(activity, dataset);
            var said = KeyboardTargetTests.Listen();
            var board = Scenes.Find<StandingPlaces>()!;
            var isWrong = activity != "FrasesDeLugarPrueba";
            for (var answers = 0; play.Completions < dataset; answers++)
            {
                Assert.True(answers < 20, "it has no end");
                if (!play.Stepped.PlayUntil(() => play.Completions == dataset || board._thing.Clickable is { IsWorking: true,
                    Enabled: true }
                    || play.Machine.ActiveStateName == "Await review", 20)) Assert.Fail("nothing comes");
                if (play.Completions == dataset) break;
                if (play.Machine.ActiveStateName == "Await review")
                {
                    Press(Key.Tab);
                    Press(Key.Return);
                    play.Stepped.Play(3);
                    continue;
                }
                var wanted = board._places.First(place => place.Object.IsActive && CorrectAnswer.IsRight(place.Object) != isWrong)
                    .Get<ScreenReaderElement>()!.TextToRead;
                for (var i = 0; i < 12 && Focus.Current != board._thing.Object; i++) Press(Key.Tab);
                Press(Key.Return);
                Key[] arrows = [Key.UpArrow, Key.DownArrow, Key.LeftArrow, Key.RightArrow];
                for (var i = 0; i < 4 * 3 && said[^1] != wanted; i++) Press(arrows[i / 3]); // as far as it goes in each direction
                Assert.Equal(wanted, said[^1]);
                Press(Key.Return);
                play.Stepped.Play(0.5);
                isWrong = activity != "FrasesDeLugarPrueba" && !isWrong;
            }
        }
        Assert.Empty(play.Problems);

        void Press(Key key)
        {
            Focus.Send(new(key));
            play.Stepped.Play(0.1);
        }
    }
}
