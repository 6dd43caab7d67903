using System.Numerics;
using NV.Actions.Input;
using NV.Common;
using NV.Engine;
using NV.Input;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public sealed class DragActionTests : IDisposable
{
    readonly DragFixture _drag = new();
    readonly List<string> _log = [], _states = [];
    readonly Dragable _tile, _other;
    readonly DropZone _zone;
    readonly Sprite _look = new();
    StateMachine _machine = null!;

    public DragActionTests()
    {
        Log.Written += line => _log.Add(line.Message);
        _drag.Scene.Add(new("Player") { new AutomationManager { IsOn = false } });
        _tile = _drag.AddDragable("tile", -2, 0, DropZoneBehavior.RETURN_TO_START_POSITION);
        _other = _drag.AddDragable("other", -2, 2, DropZoneBehavior.RETURN_TO_START_POSITION);
        _zone = _drag.AddZone("zone", 2, 0);
        _zone.Object.Add(_look);
        _drag.Stepped.Frame();
    }

    public void Dispose() => _drag.Dispose();

    /// <summary>Each event leads to a state of its name.</summary>
    void Enter(MachineAction action, params string[] events)
    {
        _machine = new("Test");
        var waiting = new State("Waiting") { action };
        foreach (var name in events) waiting.Add(new Transition(name, name));
        _machine.States = [waiting, .. events.Select(name => new State(name))];
        _drag.Scene.Add(new SceneObject("Machine") { _machine });
        _drag.Stepped.Frame();
        _log.Clear();
    }

    [Theory]
    [InlineData(DragInteractionStates.DragIntoZone, true)]
    [InlineData(DragInteractionStates.DragOutOfZone, true)]
    [InlineData(DragInteractionStates.DropOnZone, true)]
    [InlineData(DragInteractionStates.DropOutOfZone, false)]
    public void What_is_listed_is_reported_and_the_rest_only_colours_the_zone(DragInteractionStates interaction, bool hasZone)
    {
        Var<SceneObject?> dragged = new(null), zone = new(_tile.Object);
        var hidden = _drag.AddZone("hidden", 2, 2);
        hidden.Object.IsActive = false;
        Enter(new WaitForDragAndDropInput { Dragables = new([null, _tile.Object]), DropZones = new([null, _zone.Object, hidden.Object]),
            InteractionType = interaction, Dragable = dragged, DropZone = zone, RevertToNormalColor = true }, "FINISHED");

        _drag.Take(_other);
        _drag.Carry(2, 0);
        Assert.Equal(new Color(0, 1, 1), _look.Color);
        _drag.Carry(0, 2);
        Assert.Equal(Color.White, _look.Color);
        SyntheticPointer.Release();
        _drag.Stepped.Play(1);
        Assert.Equal("Waiting", _machine.ActiveStateName);

        _drag.Take(_tile);
        _drag.Carry(2, 0);
        if (interaction != DragInteractionStates.DropOnZone) _drag.Carry(0, -2);
        SyntheticPointer.Release();
        _drag.Stepped.Frame();
        Assert.Equal("FINISHED", _machine.ActiveStateName);
        Assert.Equal((_tile.Object, hasZone ? _zone.Object : null), (dragged.Value, zone.Value));
        Assert.Equal(Color.White, _look.Color);
    }

    [Fact]
    public void A_zone_tells_what_it_wants_from_what_it_does_not()
    {
        _zone.ForceDesired = false;
        _zone._desiredDropObjects = [_tile.Object];
        Var<SceneObject?> dragged = new(null), zone = new(null);
        WaitForDragInput Wait() => new() { DropZoneObject = _zone.Object, UseChildrenDropZones = true, TriggeringGameObject = dragged,
            TriggeredGameObject = zone, OnNonDesiredEvent = "Unwanted" };
        Enter(Wait(), "FINISHED", "Unwanted");
        _drag.Drop(_other, 2, 0);
        Assert.Equal(("Unwanted", _other.Object, _zone.Object), (_machine.ActiveStateName, dragged.Value, zone.Value));
        Enter(Wait(), "FINISHED", "Unwanted");
        Assert.Null(dragged.Value);
        _drag.Drop(_tile, 2, 0);
        Assert.Equal(("FINISHED", _tile.Object), (_machine.ActiveStateName, dragged.Value));
    }

    [Fact]
    public void Zones_below_an_object_are_awaited_until_the_state_is_left()
    {
        var below = _drag.AddZone("below", 2, 2);
        var parent = _drag.Scene.Add(new SceneObject("parent"));
        _zone.Object.MoveTo(parent);
        below.Object.MoveTo(parent);
        Enter(new WaitForDragInput { DropZoneObject = parent }, "FINISHED");
        Assert.Equal("FINISHED", _machine.ActiveStateName);

        Var<SceneObject?> reached = new(null);
        Enter(new WaitForDragInput { DropZoneObject = parent, UseChildrenDropZones = true, Wait = false, TriggeredGameObject = reached },
            "Leave");
        foreach (var zone in new[] { _zone, below })
        {
            _drag.Drop(_tile, 2, zone.Object.Position.Y);
            Assert.Same(zone.Object, reached.Value);
        }
        _machine.Send("Leave");
        _drag.Drop(_tile, 2, 0);
        Assert.Same(below.Object, reached.Value);
    }

    [Fact]
    public void Picture_and_text_of_a_zone_get_their_own_colours_back()
    {
        var text = new Label("zone") { Color = Color.Green };
        _zone.Object.Add(text);
        Enter(new DragInput { DropZoneObject = _zone, RevertToNormalColor = true, Wait = false }, "Leave");
        for (var i = 0; i < 2; i++)
        {
            _drag.Take(_tile);
            _drag.Carry(2, 0);
            Assert.Equal((new Color(0, 1, 1), new Color(0, 1, 1)), (_look.Color, text.Color));
            SyntheticPointer.Release();
            _drag.Stepped.Play(1);
        }
        _machine.Send("Leave");
        Assert.Equal((Color.White, Color.Green), (_look.Color, text.Color));
    }

    [Fact]
    public void Draggables_are_sent_back_and_changed()
    {
        _tile.Object.Position = new(0, 3, 0);
        var below = new Dragable { ReturnTime = 9 };
        _tile.Object.Add(new SceneObject("below") { below }).IsActive = false;
        Enter(new ReturnDraggableToStart { GameObject = _tile.Object, WithTween = false });
        Assert.Equal(new Vector3(-2, 0, 0), _tile.Object.Position);
        Enter(new UpdateDraggable { GameObject = _tile.Object, SetChildDraggables = true, ReturnTime = 2, ZOffset = -1,
            DropZoneBehavior = DropZoneBehavior.STAY_WHERE_DROPPED });
        Assert.Equal((2, 2, new Vector3(-2, 0, 0), DropZoneBehavior.STAY_WHERE_DROPPED, false),
            (_tile.ReturnTime, below.ReturnTime, _tile.StartPosition, _tile.dropZoneBehavior, _tile.ShouldReturnToStartPosition));
    }

    [Theory]
    [InlineData(0f, false)]
    [InlineData(1f, false)]
    [InlineData(0.5f, true)]
    public void A_forced_drag_drops_like_a_student_and_the_auto_player_rests_meanwhile(float time, bool isEven)
    {
        var player = AutomationManager.Instance!;
        player.IsOn = true;
        Var<Vector2>[] path = [new Vector2(-2, 0), new Vector2(2, 0)];
        Enter(isEven ? new ForceDragUsingUpdate { Path = path, Time = time } : new ForceDrag { Path = path, Time = time }, "FINISHED");
        Assert.Equal(time == 0, player.IsOn);
        _drag.Stepped.Play(1);
        Assert.Equal(("FINISHED", true), (_machine.ActiveStateName, player.IsOn));
        Assert.Contains("zone drop tile", _drag.Heard);
    }

    [Fact]
    public void A_forced_drag_that_is_left_puts_the_thing_back_and_one_over_nothing_ends()
    {
        AutomationManager.Instance!.IsOn = true;
        Enter(new ForceDragUsingUpdate { Path = [new Vector2(-2, 0), new Vector2(2, 0)], Time = 2 }, "Leave");
        _drag.Stepped.Play(1);
        Assert.NotEqual(-2, _tile.Object.Position.X);
        _machine.Send("Leave");
        _drag.Stepped.Play(1);
        Assert.Equal(-2, _tile.Object.Position.X, 3);
        Assert.Equal((null, true), (Dragable.Selected, AutomationManager.Instance.IsOn));

        Enter(new ForceDrag { Path = [new Vector2(3, 3), new Vector2(2, 0)] }, "FINISHED");
        Assert.Equal("FINISHED", _machine.ActiveStateName);
        Enter(new ForceDragUsingUpdate { Path = [new Vector2(-2, 0)], Time = 0.2f }, "FINISHED");
        Assert.Equal("FINISHED", _machine.ActiveStateName);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(1f)]
    public void A_drop_that_leads_back_into_its_state_begins_the_next_forced_drag(float time)
    {
        AutomationManager.Instance!.IsOn = true;
        List<SceneObject?> released = [];
        foreach (var thing in new[] { _tile, _other }) thing.Clickable.PointerUp += (_, _) => released.Add(thing.Object);
        var machine = new StateMachine("Loop");
        var start = machine.Declare("Start", new Vector2(-2, 0));
        machine.States =
        [
            new("Drag")
            {
                new WaitForDragInput { DropZoneObject = _zone.Object, EventToCall = "Dropped", DropZoneTrackAutomation = false },
                new ForceDrag { Path = [start, new Vector2(2, 0)], Time = time }, new Transition("Dropped", "Next"),
            },
            new("Next") { new Set(start, new Var<Vector2>(new(-2, 2))), new Transition("FINISHED", "Drag") },
        ];
        _drag.Scene.Add(new SceneObject("Machine") { machine });
        _drag.Stepped.Play(2);
        Assert.Equal([_tile.Object, _other.Object], released);
        Assert.Equal(["zone drop tile", "zone drop other"], _drag.Heard.Where(line => line.Contains("drop")));
        Assert.True(AutomationManager.Instance.IsOn);
    }

    [Fact]
    public void A_thing_that_is_held_goes_back_when_it_may_no_longer_be_dragged()
    {
        _drag.Take(_tile);
        _drag.Carry(0, -2);
        Enter(new EnableDragable { Gameobject = new(_tile.Object), EnabledDrag = false });
        SyntheticPointer.Release();
        _drag.Stepped.Play(1);
        Assert.Equal((null, -2f, 0f), (Dragable.Selected, _tile.Object.Position.X, _tile.Object.Position.Y));
    }

    [Fact]
    public void A_board_is_asked_about_its_slots_and_takes_choices_back()
    {
        var board = new DragMultipleChoice { _shuffleChoices = false, _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag,
            _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag };
        _drag.Scene.Add(new SceneObject("Board") { board });
        var second = _drag.AddZone("second", 2, 2);
        _drag.Stepped.Frame();
        Enter(new SetupMultiChoiceDrag { component = board.Object, OrderMatters = true, Draggables = new([_tile.Object, _other.Object]),
            Locations = new([_zone.Object, second.Object]) });
        Var<bool> isMade = new(true), isFull = new(true), isRight = new(true), fits = new(false);
        Var<SceneObject?> choice = new(null), place = new(null);
        Var<SceneObject?[]> key = new([]);
        Assert.Equal("no choice, not full, wrong", Ask());
        board.SetChoiceManually(_tile.Object, second.Object);
        board.SetChoiceManually(_other.Object, _zone.Object);
        Assert.Equal("other, full, wrong", Ask());
        Enter(new MultiChoiceDragRemoveChoice { DragMultipleChoiceObject = board.Object, ChoiceObject = _tile.Object });
        Enter(new MultiChoiceResetChoice { ParentObject = board.Object, ChoiceObject = _other.Object });
        _drag.Stepped.Play(1);
        Assert.Equal(("no choice, not full, wrong", new Vector2(-2, 0)), (Ask(), new(_tile.Object.Position.X, _tile.Object.Position.Y)));

        Enter(new MultiChoiceIsPotentialChoiceCorrectForLocation { component = board.Object, potentialChoice = _other.Object,
            locationIndex = 1, result = fits });
        Enter(new MultiChoiceGetACorrectDropZoneForChoice { component = board.Object, Choice = _other.Object, Result = place });
        Enter(new MultiChoiceAnswerKey { ParentObject = board.Object, Correct = key });
        Assert.Equal((true, second.Object, _tile.Object), (fits.Value, place.Value, key.Value[0]));
        Enter(new MultiChoiceShowCorrect { ParentObject = board.Object });
        _drag.Stepped.Play(1);
        Assert.Equal("tile, full, right", Ask());

        // What is right stays, what is wrong is refused, and what goes home goes to where it was last.
        Enter(new MultiChoiceReset { ParentObject = board.Object, Reshuffle = false });
        _drag.Stepped.Play(1);
        Enter(new MultiChoiceDragForceCorrects { DragMultipleChoiceObject = board.Object, DisallowIncorrects = true });
        _drag.Drop(_other, 2, 0);
        Assert.Equal("no choice, not full, wrong", Ask());
        _drag.Drop(_tile, 2, 0);
        for (var visit = 0; visit < 2; visit++) Enter(new MultiChoiceLockCorrectChoices { ParentObject = board.Object });
        _drag.Drop(_tile, -2, 0);
        Assert.Equal("tile, not full, wrong", Ask());
        _other.Object.Position = new(-1, -2, 0);
        Enter(new MultiChoiceResetStartLocations { component = board.Object });
        _drag.Drop(_other, 0, 1);
        Assert.Equal(new Vector3(-1, -2, 0), _other.Object.Position);

        string Ask()
        {
            Enter(new MultiChoiceAnyChoicesMade { component = board.Object, result = isMade });
            Enter(new MultiChoiceDragAllSlotsFilled { DragMultipleChoiceObject = board.Object, AllSlotsFilled = isFull });
            Enter(new MultiChoiceIsCorrect { ParentObject = board.Object, Correct = isRight });
            Enter(new MultiChoiceGetChoice { multiChoiceGameObject = board.Object, currentChoice = choice });
            return $"{(isMade.Value ? choice.Value?.Name : "no choice")}, {(isFull.Value ? "full" : "not full")}, {(isRight.Value ? "right" : "wrong")}";
        }
    }

    [Fact]
    public void A_board_tells_of_each_slot_judges_by_letters_and_is_set_up_anew()
    {
        var board = new DragMultipleChoice { _shuffleChoices = false, _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag,
            _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag };
        _drag.Scene.Add(new SceneObject("Board") { board });
        var third = _drag.AddDragable("third", -2, -2);
        DropZone[] zones = [_zone, _drag.AddZone("second", 2, 2), _drag.AddZone("last", 2, -2)];
        _drag.Stepped.Frame();
        for (var i = 0; i < 2; i++) // a second set-up hears each drop once, too
            Enter(new SetupMultiChoiceDrag { component = new(board.Object), OrderMatters = true,
                Draggables = new([_tile.Object, _other.Object, third.Object]), Locations = new([.. zones.Select(zone => zone.Object)]) });
        foreach (var (word, isNeeded) in (ReadOnlySpan<(string, bool)>)[("se\u0301", false), ("see", true)]) // an accent needs no place
        {
            Enter(new MultiChoiceSpellingConfiguration { ParentObject = new(board.Object), Word = word });
            Assert.Equal(isNeeded, zones[2].Object.IsActive);
        }
        var heard = 0;
        board.OnChange += (_, _) => heard++;
        Var<SceneObject?[]> given = new([_tile.Object]);
        Enter(new MultiChoiceResults { ParentObject = new(board.Object), FullResultsNoHeadOrTailNulls = given });
        Assert.Empty(given.Value); // not what another question has left there

        Var<SceneObject?> place = new(null);
        var next = new MultiChoiceGetNextCorrectDropZoneForChoice { component = new(board.Object), result = place, loopEvent = "Next",
            choices = new([_other.Object, third.Object, third.Object, null]) };
        foreach (var expected in new[] { zones[1].Object, zones[2].Object, null, null, zones[1].Object }) // round again from the start
        {
            Enter(next, "Next");
            Assert.Same(expected, place.Value);
        }
        Var<SceneObject?> dropped = new(null);
        Var<SceneObject?[]> wrong = new([]);

        Enter(Wait(), "All", "Full", "Some");
        board.SetChoiceManually(_tile.Object, zones[0].Object);
        Assert.Equal(("Some", _tile.Object, 1), (_machine.ActiveStateName, dropped.Value, heard));
        board.SetChoiceManually(third.Object, zones[1].Object); // one e is as good as the other
        Enter(Wait(), "All", "Full", "Some");
        board.SetChoiceManually(_other.Object, zones[2].Object);
        Assert.Equal("All", _machine.ActiveStateName);
        foreach (var isTaken in (bool[])[false, true]) // what was filled before anybody listened
        {
            Enter(new MultiChoiceDrag { ParentObject = new(board.Object), TakesFull = isTaken }, Transition.Finished);
            Assert.Equal(isTaken, _machine.ActiveStateName == Transition.Finished);
        }
        Enter(new MultiChoiceResults { ParentObject = new(board.Object), InCorrect = wrong });
        Assert.All(wrong.Value, Assert.Null);

        MultiChoiceDrag Wait() => new() { ParentObject = new(board.Object), DroppedGameObject = dropped, OnAllCorrect = "All",
            OnComplete = "Full", OnChange = "Some" };
    }
}
