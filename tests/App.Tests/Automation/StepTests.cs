using System.Numerics;
using NV.Actions.Automation;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Player;
using Xunit;
using ClickType = NVEAutomation.AutomationManager.ClickType;
using Mode = NVEAutomation.AutomationManager.Mode;

namespace NV.App.Tests;

public class StepTests
{
    [Theory]
    [InlineData(Mode.CorrectOnly, false, "right right")]
    [InlineData(Mode.IncorrectOnly, false, "wrong wrong")]
    [InlineData(Mode.IncorrectOnly, true, "wrong wrong")]
    public void It_answers_as_it_is_told_to_ten_frames_apart(Mode mode, bool isStrict, string expected)
    {
        using var fixture = new PlayerFixture();
        (fixture.Player.Options.InitialChoiceMode, fixture.Player.Options.UseStrictChoiceMode) = (mode, isStrict);
        fixture.Add("right", true, -2);
        fixture.Add("wrong", false, 2);
        fixture.Add("unmarked");
        Assert.Equal(expected, fixture.Play(11));
        Assert.Equal("", fixture.Play(9));
    }

    [Fact]
    public void Without_an_answer_of_the_wanted_kind_it_takes_another_unless_it_is_strict()
    {
        using var fixture = new PlayerFixture();
        fixture.Player.Options.InitialChoiceMode = Mode.IncorrectOnly;
        fixture.Add("right", true);
        Assert.Equal("right", fixture.Play(10));
        fixture.Player.Options.UseStrictChoiceMode = true;
        Assert.Equal("", fixture.Play(10));
        fixture.Add("next", true, 2, mark: new() { AdvanceActivity = true });
        Assert.Equal("next", fixture.Play(10));
    }

    /// <summary>After a wrong answer comes a right one, unless the wrong one doesn't count.</summary>
    [Theory, InlineData(false, "wrong right"), InlineData(true, "wrong wrong")]
    public void A_wrong_answer_counts_unless_a_machine_forgives_it(bool isForgiven, string expected)
    {
        using var fixture = new PlayerFixture();
        (fixture.Player.Options.InitialChoiceMode, fixture.Player.Options.MaxIncorrectAttempts) = (Mode.IncorrectOnly, 1);
        fixture.Add("right", true, -2);
        fixture.Add("wrong", false, 2);
        var first = fixture.Play(5);
        if (isForgiven) Enter(fixture, new AutomationDecrementCurrentIncorrect());
        Assert.Equal(expected, first + " " + fixture.Play(10));
    }

    /// <summary>What was clicked once, and what has answered by itself, does so again.</summary>
    [Fact]
    public void A_machine_begins_anew_with_the_player()
    {
        using var fixture = new PlayerFixture();
        fixture.Add("once", true, mark: new() { AutomationClickOnce = true });
        Assert.Equal("once", fixture.Play(30));
        for (var visit = 0; visit < 2; visit++)
        {
            Enter(fixture, new AutomationResetAlreadyClicked());
            Assert.Equal("once", fixture.Play(30));
        }
        SmartText text = new();
        fixture.Scene.Add(new SceneObject("text") { new Label("one"), text });
        fixture.Player.Track(text, runLate: false);
        fixture.Player.Remove(text, trackRemoval: true);
        Enter(fixture, new AutomationResetAutomatables());
        Assert.Same(text, Assert.Single(fixture.Player.Automatables(late: false)));
    }

    static void Enter(PlayerFixture fixture, MachineAction action)
    {
        fixture.Player.IsOn = false;
        fixture.Scene.Perform(action);
        fixture.Stepped.Frame();
    }

    [Fact]
    public void One_click_is_enough_for_a_group_and_for_what_says_so()
    {
        using var fixture = new PlayerFixture();
        var group = fixture.Scene.Add(new("Group"));
        Clickable[] members = [fixture.Add("a", true, -2, group), fixture.Add("b", true, 2, group)];
        fixture.Player.TrackGroup(group, members);
        Assert.Equal(1, fixture.Play(50).Length);
        fixture.Add("once", true, mark: new() { AutomationClickOnce = true });
        Assert.Equal("once", fixture.Play(50));
        fixture.Player.ResetAlreadyClicked();
        Assert.NotEqual("", fixture.Play(10));
    }

    [Fact]
    public void A_point_is_used_once_and_one_that_hits_nothing_holds_nobody_up()
    {
        using var fixture = new PlayerFixture();
        fixture.Add("thing", x: 2);
        fixture.Player.Track(new Vector2(-3, 0), ClickType.Progress);
        fixture.Player.Track(new Vector2(2, 0), ClickType.Correct);
        fixture.Player.Track("x");
        var typed = new List<string>();
        KeyboardInputManager.Instance!.OnKeyPressedEvent += (_, args) => typed.Add(args.InputString);
        fixture.Play(1);
        Assert.Equal(["x"], typed);
        Assert.Equal("thing", fixture.Play(60));

        fixture.Player.Options.InitialChoiceMode = Mode.IncorrectOnly;
        fixture.Player.Track("a");
        fixture.Play(10);
        fixture.Player.Track("c");
        fixture.Play(10);
        Assert.Equal(["x", "b", "a"], typed);
    }

    /// <summary>Also where game time runs so fast that the drag takes no more than a frame.</summary>
    [Theory, InlineData(Mode.CorrectOnly, 1, "house drop sun"), InlineData(Mode.IncorrectOnly, 1, "garden drop sun")]
    [InlineData(Mode.CorrectOnly, 20, "house drop sun")]
    public void Things_are_dragged_to_where_they_belong_or_not(Mode mode, float rate, string expected)
    {
        using var fixture = new PlayerFixture();
        Clock.Scale = rate;
        fixture.Player.Options.InitialChoiceMode = mode;
        foreach (var (name, x) in new[] { ("house", -2), ("garden", 2) })
        {
            var zone = new DropZone();
            fixture.Scene.Add(DragFixture.Box(name, x, 2, zone, new CorrectAnswer { Id = name }));
            zone.OnDropOnZone += (_, args) => fixture.Done.Add($"{args.Triggered} drop {args.GameObject}");
            fixture.Player.Track(zone);
        }
        fixture.Scene.Add(DragFixture.Box("sun", 0, -2, new Dragable(),
            new CorrectAnswer { Id = "house", IsOn = mode == Mode.CorrectOnly }));
        Assert.Equal(expected, fixture.Play(rate > 1 ? 6 : 36));
    }

    [Fact]
    public void A_way_is_followed_to_the_zone_at_its_end()
    {
        using var fixture = new PlayerFixture();
        var zone = new DropZone();
        var end = fixture.Scene.Add(DragFixture.Box("end", 2, 1, zone));
        var pen = fixture.Scene.Add(DragFixture.Box("pen", -2, 0, new Dragable()));
        zone.OnDropOnZone += (_, args) => fixture.Done.Add($"{args.GameObject}");
        fixture.Player.Track(pen, end, 5);
        Assert.Equal("pen", fixture.Play(12));
    }

    /// <summary>Nobody would hear of its end, and the player would believe that it had answered.</summary>
    [Fact]
    public void A_child_that_drags_waits_while_there_is_a_pause()
    {
        using var fixture = new PlayerFixture();
        fixture.Player.Options.ThinkingTime = 0.1f;
        var zone = new DropZone();
        var end = fixture.Scene.Add(DragFixture.Box("end", 2, 1, zone));
        var pen = fixture.Scene.Add(DragFixture.Box("pen", -2, 0, new Dragable()));
        zone.OnDropOnZone += (_, args) => fixture.Done.Add($"{args.GameObject}");
        fixture.Player.Track(pen, end, 20);
        for (var frame = 0; !fixture.Player.IsMoving && frame < 60; frame++) fixture.Play(1);
        Clickable.InputDisabled = true;
        Assert.Equal("", fixture.Play(60));
        Clickable.InputDisabled = false;
        Assert.Equal("pen", fixture.Play(60));
    }

    [Fact]
    public void What_has_become_another_answer_before_a_hand_gets_there_is_left_alone()
    {
        using var fixture = new PlayerFixture();
        (fixture.Player.Options.Hand, fixture.Player.Options.ThinkingTime) = (Hand.All().First(), 0.1f);
        fixture.Player.Options.UseStrictChoiceMode = true;
        var balloon = fixture.Add("balloon", true).Object;
        for (var frame = 0; frame < 240; frame++)
        {
            balloon.Position += new Vector3(0.001f, 0, 0); // the hand waits for what moves
            if (frame == 60) CorrectAnswer.Mark(balloon, false);
            Assert.Equal("", fixture.Play(1));
        }
        CorrectAnswer.Mark(balloon, true);
        Assert.StartsWith("balloon", fixture.Play(60));
    }

    [Fact]
    public void What_flies_back_from_a_wrong_place_is_taken_again_once_it_is_there()
    {
        using var fixture = new PlayerFixture();
        fixture.Player.Options.SkipTweens = false;
        var zone = new DropZone();
        var end = fixture.Scene.Add(DragFixture.Box("end", 2, 1, zone));
        var pen = fixture.Scene.Add(DragFixture.Box("pen", -2, 0, new Dragable()));
        zone.OnDropOnZone += (_, args) => fixture.Done.Add($"{args.GameObject}");
        pen.Position = end.Position;
        pen.Get<Dragable>()!.ReturnToStartPosition(true, true);
        fixture.Player.Track(pen, end, 5);
        Assert.Equal("pen", fixture.Play(60));
    }

    /// <summary>Answers twice before it is done.</summary>
    sealed class Passage : Component, IAutomatableInSteps
    {
        public int Answers;

        public bool DoneAutomating => Answers == 2;

        public void Automate(bool useCorrect) => Answers++;
    }

    [Fact]
    public void What_answers_by_itself_is_asked_until_it_is_done_and_again_after_a_reset()
    {
        using var fixture = new PlayerFixture();
        var passage = new Passage();
        fixture.Scene.Add(new("Passage") { passage });
        fixture.Player.Track(passage, runLate: false);
        fixture.Add("thing", true);
        Assert.Equal("thing", fixture.Play(1)); // in the same frame
        Assert.Equal(1, passage.Answers);
        fixture.Play(40);
        Assert.Equal(2, passage.Answers);
        passage.Answers = 0;
        fixture.Player.ResetAutomatables();
        fixture.Play(40);
        Assert.Equal(2, passage.Answers);
    }

    [Fact]
    public void Being_told_to_wait_stops_everything()
    {
        using var fixture = new PlayerFixture();
        fixture.Add("thing", true);
        fixture.Player.Options.ForcedWait = 5;
        Assert.Equal("", fixture.Play(5));
        Assert.Equal("thing", fixture.Play(1));
        fixture.Player.ForceWaitFor(0);
        Assert.Equal(6, fixture.Player.Options.ForcedWait);
        Clickable.InputDisabled = true;
        Assert.Equal("", fixture.Play(30));
    }

    [Fact]
    public void A_run_that_is_stuck_ends()
    {
        using var fixture = new PlayerFixture();
        var told = new List<string>();
        fixture.Hub.OnAutomationStateChanged += (_, args) => told.Add($"{args.State} {args.Message}");
        fixture.Play(1);
        var machine = new StateMachine("Circle");
        machine.States = [new("A") { new Delay(0.001f), Flow.Then("B") }, new("B") { new Delay(0.001f), Flow.Then("A") }];
        fixture.Scene.Add(new("Machine") { machine });
        fixture.Stepped.Play(16);
        Assert.Empty(told);
        fixture.Stepped.Play(2);
        Assert.Equal(["Failed :1 Automation appears to be stuck. Ending it."], told.Take(1));
        Assert.False(fixture.Player.IsOn);

        machine.Object.Destroy();
        fixture.Player.ResetTracking();
        fixture.Player.IsOn = true;
        fixture.Stepped.Play(299);
        Assert.True(fixture.Player.IsOn);
        fixture.Stepped.Play(3);
        Assert.False(fixture.Player.IsOn);
    }
}
