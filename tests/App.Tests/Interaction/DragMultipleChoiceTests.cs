using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;
using Mode = NV.Common.MultiChoiceInputInteractionMode;

namespace NV.App.Tests;

public class DragMultipleChoiceTests
{
    /// <summary>Slots in a row above, choices named by letters in a row below.</summary>
    sealed class Board : IDisposable
    {
        public readonly DragFixture Drag = new();
        public readonly DragMultipleChoice Choice;

        public Board(string choices, int slots, DragMultipleChoice? choice = null)
        {
            Choice = choice ?? new() { _shuffleChoices = false, _insertMode = Mode.ClickAndDrag, _removeMode = Mode.ClickAndDrag };
            var board = new SceneObject("Board") { Choice };
            for (var i = 0; i < slots; i++)
            {
                Choice._locations.Add(new());
                board.Add(DragFixture.Box($"slot{i}", 1.5f * i - 3, 1, Choice._locations[i]));
            }
            for (var i = 0; i < choices.Length; i++)
            {
                Choice._draggables.Add(new() { dropZoneBehavior = DropZoneBehavior.TWEEN_TO_CENTER_OF_DROP_ZONE });
                board.Add(DragFixture.Box(choices[i..(i + 1)], 1.5f * i - 3, -1, Choice._draggables[i]));
            }
            Choice.OnChange += (_, args) => Drag.Heard.Add($"{args.Triggered}={args.GameObject}");
            Drag.Scene.Add(board);
            Drag.Stepped.Frame();
        }

        /// <summary>What stands in the slots by its number of choice, and "-".</summary>
        public string Slots => Show(Choice.GetResults(false, false));

        public string Show(IEnumerable<SceneObject?> objects) =>
            string.Concat(objects.Select(item => item == null ? "-" : Choice._draggables.FindIndex(choice => choice.Object == item)
                .ToString()));

        public void Put(string slots)
        {
            for (var i = 0; i < slots.Length; i++)
                if (slots[i] != '-') Choice.SetChoiceManually(Choice._draggables[slots[i] - '0'].Object, Choice._locations[i].Object);
            Drag.Listen();
        }

        public void DropOn(int choice, int slot)
        {
            var place = Choice._locations[slot].Object.Position;
            Drag.Drop(Choice._draggables[choice], place.X, place.Y);
        }

        public void Click(int choice)
        {
            SyntheticPointer.Click(Choice._draggables[choice].Object);
            Drag.Stepped.Play(0.6);
        }

        public bool IsHome(int choice) => IsNear(choice, 1.5f * choice - 3, -1);
        public bool IsIn(int choice, int slot) => IsNear(choice, 1.5f * slot - 3, 1);
        public void Dispose() => Drag.Dispose();

        bool IsNear(int choice, float x, float y) => Vector3.Distance(Choice._draggables[choice].Object.Position, new(x, y, 0)) < 0.01f;
    }

    [Theory]
    [InlineData("012", true, "", true, "012", "---")]
    [InlineData("0-2", true, "", false, "0-2", "---")]
    [InlineData("021", true, "", false, "0--", "-21")]
    [InlineData("021", true, "(1, 2)", true, "021", "---")]
    [InlineData("321", true, "(1,2,)-(0,3)", true, "321", "---")]
    [InlineData("120", false, "", true, "012", "---")]
    [InlineData("140", false, "", false, "01-", "-4-")]
    public void Slots_are_judged(string slots, bool orderMatters, string rules, bool areAllCorrect, string correct, string incorrect)
    {
        using var board = new Board("abcde", 3);
        board.Choice.OrderMatteers = orderMatters;
        board.Choice.ParseTranspositionRules(rules);
        board.Put(slots);
        Assert.Equal(areAllCorrect, board.Choice.AreAllCorrect());
        Assert.Equal(correct, board.Show(board.Choice.GetCorrectlyPlaced()));
        Assert.Equal(incorrect, board.Show(board.Choice.GetIncorrectlyPlaced()));
    }

    [Fact]
    public void The_answer_key_and_what_is_left_can_be_asked()
    {
        using var board = new Board("abcde", 3);
        var choice = board.Choice;
        choice.ParseTranspositionRules("(1,3)");
        Assert.Equal("012", board.Show(choice.GetCorrects(false)));
        Assert.Equal("0132", board.Show(choice.GetCorrects(true)));
        Assert.Equal("34", board.Show(choice.GetIncorrects()));
        Assert.Null(choice.GetCorrespondingDropZones(choice._draggables[4].Object));
        Assert.Equal("slot1", Assert.Single(choice.GetCorrespondingDropZones(choice._draggables[3].Object)!).Name);
        board.Put("-4");
        Assert.Equal("4", board.Show(choice.GetResults(true, true)));
        Assert.Equal("0123", board.Show(choice.GetUnusedDraggables()));
        Assert.Equal(["slot0", "slot2"], choice.GetEmptyDropZones().Select(zone => zone.Name));
        Assert.Null(choice.GetChoice(3));
        using var none = new Board("", 2);
        Assert.False(none.Choice.AreAllCorrect());
    }

    [Fact]
    public void A_click_inserts_and_the_next_one_removes()
    {
        using var board = new Board("abc", 2);
        board.Click(2);
        Assert.True(board.IsIn(2, 0));
        board.Click(0);
        board.Click(1); // no slot left
        Assert.Equal("20", board.Slots);
        board.Click(2);
        Assert.True(board.IsHome(2) && board.IsHome(1));
        Assert.Equal(["slot0=c", "slot1=a", "slot0="], board.Drag.Listen());
    }

    /// <summary>Small hands needn't meet a slot, but they have met something else here.</summary>
    [Fact]
    public void On_a_full_slot_or_at_its_home_a_choice_is_not_beside_another_slot()
    {
        using var board = new Board("ab", 2);
        board.Choice._locations[1].Object.Position -= new Vector3(0.3f, 0, 0);
        foreach (var choice in board.Choice._draggables)
        {
            choice._isEasy = true;
            choice.Object.Position += new Vector3(0, 0.8f, 0); // almost touches the slots
        }
        board.Choice.Setup();
        board.DropOn(0, 0);
        board.DropOn(1, 0);
        board.Drag.Drop(board.Choice._draggables[1], -2.9f, 1.6f); // nearer to the full one
        Assert.Equal("0-", board.Slots);
        board.DropOn(1, 1);
        board.DropOn(0, 1); // it still touches its own
        Assert.Equal("01", board.Slots);
        board.Drag.Drop(board.Choice._draggables[0], -3, -0.2f);
        Assert.Equal("-1", board.Slots);
        board.Choice._swapMode = true;
        board.Choice.Setup();
        board.DropOn(0, 0);
        board.Choice.LockChoice(board.Choice._draggables[0].Object); // nothing takes its place any more
        board.DropOn(1, 0);
        Assert.Equal("0-", board.Slots);
    }

    [Fact]
    public void Where_only_right_choices_are_let_in_others_go_home()
    {
        using var board = new Board("abcd", 3);
        board.Choice.DisallowIncorrects = true;
        board.Choice.ParseTranspositionRules("(0,1)");
        board.DropOn(0, 2);
        board.Click(3);
        Assert.True(board.IsHome(0) && board.IsHome(3));
        board.DropOn(0, 1); // may stand for b
        board.Click(1);
        Assert.True(board.IsIn(0, 1) && board.IsIn(1, 0));
        board.DropOn(0, 2); // taken out, refused
        Assert.True(board.IsHome(0));
        Assert.Equal("1--", board.Slots);
    }

    [Fact]
    public void A_choice_is_dragged_from_slot_to_slot_and_out()
    {
        using var board = new Board("abc", 3);
        board.DropOn(0, 0);
        board.DropOn(0, 2);
        Assert.True(board.IsIn(0, 2));
        Assert.Equal(["slot0=a", "slot2=a"], board.Drag.Listen());
        board.DropOn(1, 2); // taken
        Assert.True(board.IsHome(1));
        board.Drag.Drop(board.Choice._draggables[0], 3, 2.5f);
        Assert.True(board.IsHome(0));
        Assert.Equal(["slot2="], board.Drag.Listen());
        board.DropOn(1, 2);
        Assert.Equal("--1", board.Slots);
    }

    [Fact]
    public void A_zone_takes_as_many_choices_as_it_has_slots()
    {
        using var board = new Board("abcd", 2);
        var (choice, zone) = (board.Choice, board.Choice._locations[0]);
        choice.DisallowIncorrects = true;
        choice.ResetDraggablesAndLocations(choice._draggables, [zone, zone, choice._locations[1]]);
        choice.ParseTranspositionRules("(0,1)");
        board.DropOn(1, 0);
        board.DropOn(2, 0);
        Assert.Equal(("1--", true), (board.Slots, zone.IsOn));
        Assert.True(board.IsHome(2));
        board.DropOn(0, 0);
        Assert.Equal(("10-", false), (board.Slots, zone.IsOn));
        Assert.Equal(["slot0=b", "slot0=a"], board.Drag.Listen());
        choice.ShowCorrectAnswer();
        Assert.True(choice.AreAllCorrect());
        for (var i = 0; i < 9; i++)
        {
            choice.ShuffleDropZonePositions();
            Assert.NotEqual(zone.Object.Position, choice._locations[2].Object.Position);
        }
    }

    [Fact]
    public void Two_choices_swap()
    {
        using var board = new Board("abc", 3);
        board.Choice._swapMode = true;
        board.DropOn(0, 0);
        board.DropOn(1, 2);
        board.Drag.Listen();
        board.Choice._draggables[1].IsOn = false; // handlers in another order
        board.Choice._draggables[1].IsOn = true;
        board.DropOn(1, 0);
        Assert.True(board.IsIn(1, 0) && board.IsIn(0, 2));
        Assert.Equal(["slot0=b"], board.Drag.Listen());
        board.DropOn(2, 0);
        Assert.True(board.IsIn(2, 0) && board.IsHome(1));
        Assert.Equal("2-0", board.Slots);
    }

    [Fact]
    public void What_lies_below_is_highlighted_until_the_drop()
    {
        using var board = new Board("ab", 1);
        var mark = new SceneObject("Mark") { new Sprite { Color = Color.Clear } };
        board.Drag.Scene.Add(mark);
        board.Choice._locationSprites.Add(mark);
        var sprite = mark.Get<Sprite>()!;
        board.Drag.Take(board.Choice._draggables[0]);
        board.Drag.Carry(-3, 1);
        Assert.Equal(Color.White, sprite.Color);
        board.Drag.Carry(0, 1);
        Assert.Equal(Color.Clear, sprite.Color);
        board.Drag.Carry(-3, 1);
        SyntheticPointer.Release();
        Assert.Equal(Color.Clear, sprite.Color);
    }

    [Fact]
    public void Slots_that_remain_keep_their_own_highlights()
    {
        using var board = new Board("ab", 3);
        var marks = Enumerable.Range(0, 3).Select(_ => new SceneObject("Mark") { new Sprite() }).ToList();
        var (choice, slots) = (board.Choice, board.Choice._locations);
        choice._locationSprites = marks;
        choice.ResetDraggablesAndLocations(choice._draggables, [slots[1], slots[2]]);
        Assert.Equal([marks[1], marks[2]], slots.Skip(1).Select(slot => choice.GetHighlightableDropZoneGameObject(slot.Object)));
    }

    [Theory]
    [InlineData("10-", true, "", "012")]
    [InlineData("2--", false, "", "210")]
    [InlineData("-0-", true, "(0,1)", "102")]
    [InlineData("34-", false, "", "012")]
    public void The_answer_is_shown(string slots, bool orderMatters, string rules, string shown)
    {
        using var board = new Board("abcde", 3);
        board.Choice.OrderMatteers = orderMatters;
        board.Choice.ParseTranspositionRules(rules);
        board.Put(slots);
        board.Choice.ShowCorrectAnswer();
        board.Drag.Stepped.Play(0.6);
        Assert.Equal(shown, board.Slots);
        Assert.True(board.Choice.AreAllCorrect());
        for (var slot = 0; slot < 3; slot++)
            if (slots[slot] != shown[slot]) Assert.True(board.IsIn(shown[slot] - '0', slot));
        Assert.True(board.IsHome(3) && board.IsHome(4));
    }

    /// <summary>All of a drag may fall into one frame of a slow machine.</summary>
    [Fact]
    public void A_choice_stays_where_it_is_dropped_however_long_a_frame_takes()
    {
        using var board = new Board("ab", 2);
        board.Drag.Stepped.Frame();
        Drag(from: -1, to: 1);
        Assert.Equal("0-", board.Slots);
        Drag(from: 1, to: 2.5f);
        Assert.Equal("--", board.Slots);

        void Drag(float from, float to)
        {
            PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, DragFixture.PlaceOf(-3, from));
            PointerInput.ReportButton(PointerEvent.Mouse, isDown: false, DragFixture.PlaceOf(-3, to));
            board.Drag.Stepped.Frame(0.1);
            board.Drag.Stepped.Play(0.6);
        }
    }

    [Fact]
    public void The_number_of_slots_follows_the_word()
    {
        using var board = new Board("abcd", 4);
        board.DropOn(3, 3);
        board.Choice.AdjustNumberActiveLocations(2);
        board.Drag.Stepped.Play(0.5);
        Assert.Equal("--", board.Slots);
        Assert.True(board.IsHome(3));
        Assert.Equal([true, true, false, false], board.Choice._locations.Select(zone => zone.Object.IsActive));
        board.Choice.AdjustNumberActiveLocations(9);
        Assert.Equal("----", board.Slots);
    }

    [Fact]
    public void A_reset_brings_all_home_even_what_is_held_and_locked()
    {
        using var board = new Board("abcde", 3);
        board.DropOn(0, 0);
        board.Choice.LockChoice(board.Choice._draggables[0].Object);
        board.Click(0);
        Assert.Equal("0--", board.Slots);
        board.Drag.Take(board.Choice._draggables[1]);
        board.Drag.Carry(2, 2);
        board.Choice.ShuffleChoices = true;
        board.Choice.ResetAllChoices(true);
        SyntheticPointer.Release();
        var places = board.Choice._draggables.Select(choice => choice.Object.Position).OrderBy(place => place.X);
        Assert.Equal([-3, -1.5f, 0, 1.5f, 3], places.Select(place => place.X));
        Assert.All(places, place => Assert.Equal(-1, place.Y));
        board.Click(0);
        Assert.Equal("0--", board.Slots);
    }

    [Fact]
    public void What_was_locked_is_free_on_a_new_board_and_can_be_locked_there_again()
    {
        using var board = new Board("ab", 2);
        for (var question = 0; question < 2; question++)
        {
            board.Choice.ResetDraggablesAndLocations([.. board.Choice._draggables], [.. board.Choice._locations]);
            board.Click(0);
            Assert.Equal("0-", board.Slots);
            board.Choice.LockChoice(board.Choice._draggables[0].Object);
            board.Click(0);
            Assert.Equal("0-", board.Slots);
        }
    }
}
