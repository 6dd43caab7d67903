using NV.Actions.Engine;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class SlingTests : IDisposable
{
    readonly DragFixture _drag = new();

    public void Dispose() => _drag.Dispose();

    static ProjectilePath Path(int dots, float scale = 1) => new() { NodeTemplate = new("Dot"), _numberOfNodes = dots,
        _nodeDistanceScale = scale };

    [Fact]
    public void Dots_lie_on_the_way_of_the_shot()
    {
        var path = Path(10, 0.5f);
        _drag.Scene.Add(new("Path") { path });
        path.SetDirection(new(0, 1, 0));
        Assert.Equal(-8.8f, path.Object.Children[2].LocalPosition.Y, 0.001f);
        Assert.Equal([1, 0.9444f, 0.5f], new[] { 0, 1, 9 }.Select(i => MathF.Round(path.Object.Children[i].LocalScale.X, 4)));
        path.IsOn = false;
        Assert.DoesNotContain(path.Object.Children, dot => dot.IsActive);
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(0.1f, 2.1f)]
    public void Each_choice_has_its_zone_on_the_other_side_of_the_sling(float falloff, float farthest)
    {
        var sling = DragFixture.Box("Sling", 0, -2, new Dragable(), new NVButton(), new LimitPosition());
        var manager = new SlingshotManager
        {
            Draggable = sling, DropZoneFalloff = falloff, ChoiceParent = new("Choices"), ChoiceLocations = new("Places"),
            ChoiceTemplate = DragFixture.Box("Choice", 0, 9, new CorrectAnswer(), new Clickable()),
            DropZoneTemplate = DragFixture.Box("Zone", 0, 9, new CorrectAnswer(), new DropZone()),
        };
        manager.ChoiceTemplate.Add(new("Text") { new Label(), new SmartText() });
        foreach (var x in (float[])[-3, 0, 3]) manager.ChoiceLocations.Add(DragFixture.Box("Place", x, 2));
        _drag.Scene.Add(new("Manager") { manager, new StateMachine("Play"), manager.ChoiceTemplate, manager.DropZoneTemplate,
            manager.ChoiceParent, manager.ChoiceLocations, new("Path") { Path(5) } });
        _drag.Scene.Add(sling);
        _drag.Stepped.Frame();
        manager.AnswersAsStrings(["pa"], ["pe", "pi"], true);
        manager.SetupQuestion();

        Assert.Equal([-3, 0, 3], manager.OrderedChoices.Select(choice => choice.Position.X));
        Assert.Equal([farthest, 0, -farthest], manager.DropZones.Select(zone => MathF.Round(zone.Position.X, 3)));
        var right = manager.OrderedChoices.Single(CorrectAnswer.IsRight);
        Assert.Equal("Choice - pa", right.Name);
        Assert.Same(right, manager.GetAssociatedVisuals(manager.ForceCorrectChoice()!));
        Assert.Null(manager.GetAssociatedVisuals(sling));
        Assert.Equal(3 + 0.5f - 0.15f, sling.Get<LimitPosition>()!.Max.X, 0.001f);

        manager.SetupQuestion(); // nothing of the question before is left
        _drag.Stepped.Frame();
        Assert.Equal(6, manager.ChoiceParent.Children.Count);
    }

    [Fact]
    public void A_pull_over_its_zone_hits_the_answer()
    {
        var answers = new[] { -2f, 1 }.Select(x => DragFixture.Box("Answer", x, 2)).ToList();
        var zones = answers.ConvertAll(_ => DragFixture.Box("Zone", 0, 0, new DropZone()));
        var sling = new Slingshot
        {
            _slingDragable = new(), _rotationPoint = new("Pivot"), _projectilePath = Path(11), _answers = [.. answers],
            _dropzones = [.. zones], AimLocations = [.. answers],
        };
        sling._projectilePath.SampleStep = 0.1f;
        foreach (var thing in (SceneObject[])[new("Sling") { sling }, DragFixture.Box("Pull", 0, 0, sling._slingDragable),
            sling._rotationPoint, new("Path") { sling._projectilePath }, .. answers, .. zones])
            _drag.Scene.Add(thing);
        _drag.Stepped.Frame();
        for (var i = 0; i < 2; i++)
        {
            Assert.Same(answers[i], sling.GetAnswerFromDropZone(zones[i]));
            _drag.Take(sling._slingDragable);
            _drag.Carry(zones[i].Position.X, 0);
            var end = sling._projectilePath.Object.Children[^1].Position;
            Assert.Equal(answers[i].Position.X, end.X, 0.05f);
            Assert.Equal(2, end.Y, 0.05f);
            SyntheticPointer.Release();
            _drag.Stepped.Play(1);
        }

        // A machine that has moved the answers asks for new zones, which are pulled to as before.
        Var<SceneObject?> place = new(null), answer = new(null);
        var before = zones[0].Position.X;
        answers[0].Position = new(-3, 2, 0);
        var slingshot = sling.Object;
        _drag.Scene.Perform(new SlingshotSetAimLocations { Slingshot = slingshot, AimLocations = new([answers[1], null, answers[0]]) },
            new SlingshotResetDropZones { Slingshot = slingshot },
            new SlingshotGetAimLocationFromAnswer { Slingshot = slingshot, Answer = answers[0], AimLocation = place },
            new SlingshotGetAnswerFromDropZone { Slingshot = slingshot, DropZone = zones[1], Answer = answer });
        _drag.Stepped.Frame();
        Assert.Equal((1.5f, answers[0], answers[1]), (zones[0].Position.X / before, place.Value, answer.Value));
    }

    [Fact]
    public void Cards_are_turned_and_win_their_neighbours()
    {
        var puzzle = new FlipPuzzle { CardBackSprite = new Picture(new(30, 30)), Source = new(new Picture(new(300, 200))) };
        puzzle.Dimensions = (3, 2);
        _drag.Scene.Add(new("Picture") { puzzle.Source });
        puzzle.Source.Object.LocalScale = new(2);
        _drag.Scene.Add(new("Puzzle") { puzzle });
        _drag.Stepped.Frame();
        Assert.Equal("0,0 1,0 2,0 0,1 1,1 2,1", string.Join(' ', puzzle.Segments.Select(piece => piece.Name)));
        Assert.Equal(new(-2, -2, 0), puzzle.Segments[0].Position); // an even number leaves the middle half a piece off
        Assert.Equal((1, 5), (puzzle.SpacesOwned(3), puzzle.SpacesOwned(0)));

        for (var i = 0; i < 6; i++) puzzle.SetAt(i % 3, i / 3, 0);
        var corner = puzzle.Segments[0];
        Assert.Same(corner, puzzle.FlipSingle(corner, 1, true));
        Assert.Null(puzzle.FlipSingle(corner, 2, true));
        Assert.Equal([null, null, null, null], puzzle.PropegateFlip(corner, 1)); // free cards can't be won
        puzzle.SetAt(1, 0, 2);
        Assert.Equal([null, puzzle.Segments[1], null, null], puzzle.PropegateFlip(corner, 1));
        for (var i = 0; i < 6; i++) puzzle.SetAt(i % 3, i / 3, 1);
        Assert.NotNull(puzzle.AiPick());
    }
}
