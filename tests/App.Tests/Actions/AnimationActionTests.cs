using System.Numerics;
using NV.Actions.Engine;
using NV.Engine;
using NV.Managers;
using NVEAutomation;
using Xunit;
using static NV.Engine.Flow;

namespace NV.App.Tests;

public sealed class AnimationActionTests : IDisposable
{
    readonly ActionFixture _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>A thing that rolls one unit to the right in a second.</summary>
    SceneObject Thing(params AnimationState[] states)
    {
        var thing = new SceneObject("thing");
        var roll = new AnimationClip("Roll") { new PositionKeys(thing, (0, default), (1, Vector3.UnitX)) };
        thing.Add(new Animator
        {
            Parameters = [new("play", false), new("go")],
            States = states.Length > 0 ? states
                : [new("idle") { On("play", "play"), On("go", "play") }, new("play", roll) { Then("idle") }],
        });
        return _test.Scene.Add(thing);
    }

    int FramesUntilLeft()
    {
        for (var frames = 0; frames < 2000; frames++, _test.Step())
            if (_test.Machine.ActiveStateName == "Left") return frames;
        return int.MaxValue;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_animation_is_awaited_unless_somebody_skips_it(bool isTriggered)
    {
        var thing = Thing();
        MachineAction action = isTriggered
            ? new TriggerAnimation { Animator = thing, TriggerName = "go", TargetState = "play", OnFinishEvent = "Leave" }
            : new PlayAnimation { Animator = thing, OnFinsihEvent = "Leave" };
        _test.Enter(action);
        Assert.InRange(FramesUntilLeft(), 55, 65);

        _test.Enter(action is PlayAnimation ? new PlayAnimation { Animator = thing, OnFinsihEvent = "Leave" }
            : new TriggerAnimation { Animator = thing, TriggerName = "go", OnFinishEvent = "Leave" });
        for (var i = 0; i < 10; i++) _test.Step();
        Assert.Equal(1, AutomationManager.Instance!.SkipableItems);
        GlobalEventManager.Instance!.Interupt();
        Assert.InRange(FramesUntilLeft(), 1, 2);
        Assert.Equal((0, 0), (AutomationManager.Instance.SkipableItems, _test.Log.Count));
    }

    [Fact]
    public void An_animation_plays_once_however_soon_its_state_is_left()
    {
        var thing = Thing();
        _test.Enter(new PlayAnimation { Animator = thing, Wait = false });
        _test.Leave();
        var frames = 0;
        for (var i = 0; i < 150; i++, _test.Step())
            if (thing.Get<Animator>()!.StateName == "play") frames++;
        Assert.InRange(frames, 55, 65);

        _test.Enter(new PlayAnimation { Animator = thing, Wait = false });
        for (var i = 0; i < 10; i++) _test.Step();
        thing.Get<Animator>()!.SetBool("play", true); // somebody else wants it again and again
        _test.Leave();
        Assert.True(thing.Get<Animator>()!.GetBool("play"));
    }

    [Fact]
    public void What_can_never_play_holds_nobody_up()
    {
        SceneObject thing = Thing(), stuck = Thing(new AnimationState("idle", new AnimationClip("x")), new("play")), none = new("none");
        MachineAction[] all =
        [
            new PlayAnimation(), new PlayAnimation { Animator = Thing(new AnimationState("idle")) },
            new TriggerAnimation { Animator = new(null) }, new TriggerAnimation(),
            new TriggerAnimation { Animator = thing, LayerName = "Top" },
            new TriggerAnimation { Animator = thing, TriggerName = "fly" },
            new TriggerAnimation { Animator = thing, TriggerName = "go", TargetState = "fly" },
            new WaitForAnimationEvent { AnimatorObject = none, EventToWaitFor = "beat" },
            new PlayTimeline { DirectorGO = none }, new FinishTimeline(), new SetTimelinePlaybackSpeed(), new SetTrackBinding(),
            new PlayAnimation { Animator = stuck },
        ];
        _test.Enter(all);
        Assert.Equal(
        [
            "Your game object has no animator", "Clip not found!", "GameObject is null.",
            "GameObject does not contain an animator component.",
            "Invalid Animator Controller Layer Name: Layer 'Top' does not exist in controller 'thing'.",
            "Invalid Trigger Name: Controller 'thing' does not contain the parameter 'fly'.",
            "Invalid Animator State Name: State 'fly' does not exist in Animator Controller 'thing'.",
            "machine 'Test' on 'Machine' in state 'State' waits for 'beat' of an object that has no animation events.",
            "No Playable Director component found on DirectorGO GameObject for the PlayTimeline action.",
            "No Playable Director component found on DirectorGO GameObject for the FinishTimeline action.",
            "No Playable Director component found on DirectorGO GameObject for the SetTimelineSpeed action.",
            "No Playable Director component found on DirectorGO GameObject for the SetTrackBinding action.",
        ], _test.Log);
        for (var i = 0; i < 700; i++) _test.Step();
        Assert.True(all[^1].IsFinished);
    }

    [Fact]
    public void A_frozen_animation_shows_a_frame_and_a_reset_one_its_beginning()
    {
        var thing = Thing();
        _test.Enter(new StopAnimation { Animator = thing.Get<Animator>(), StopOnFrame = true, Frame = 60 });
        Assert.Equal((1, false), (thing.LocalPosition.X, thing.Get<Animator>()!.IsOn));
        _test.Enter(new ResetAnimationGameObject { Animator = thing });
        Assert.Equal(0, thing.LocalPosition.X);
        thing.LocalPosition = new(3, 0, 0);
        _test.Enter(new ResetAnimation { Animator = thing.Get<Animator>() }, new ResetAnimation());
        Assert.Equal((0, "Requires an Animator Object!"), (thing.LocalPosition.X, new ResetAnimation().ErrorCheck()));
    }

    [Fact]
    public void A_machine_hears_of_a_moment_in_an_animation()
    {
        AnimationEventsManager events = new();
        var thing = Thing();
        thing.Add(events);
        for (var visit = 0; visit < 2; visit++)
        {
            _test.Enter(new WaitForAnimationEvent { AnimatorObject = thing, EventToWaitFor = "beat", StateEventToCall = "Leave" });
            events.TriggerEvent("Beat");
            Assert.Equal("State", _test.Machine.ActiveStateName);
            events.TriggerEvent("beat");
            Assert.Equal("Left", _test.Machine.ActiveStateName);
        }
    }

    [Fact]
    public void What_moves_is_stopped_where_it_is_or_at_its_end()
    {
        foreach (var (completes, x) in new[] { (false, 1f), (true, 2f) })
        {
            var thing = _test.Scene.Add(new SceneObject("thing"));
            Tween.Move(thing, new Vector3(2, 0, 0), 1).Ease(Ease.Linear);
            for (var i = 0; i < 30; i++) _test.Step();
            for (var visit = 0; visit < 2; visit++) _test.Enter(new StopTweens { gameObject = thing, CompleteTween = completes });
            for (var i = 0; i < 60; i++) _test.Step();
            Assert.Equal(x, thing.Position.X, 0.05f);
        }
    }

    [Fact]
    public void A_timeline_tells_of_its_end_once_whether_it_is_awaited_or_not()
    {
        SceneObject stage = _test.Scene.Add(new SceneObject("stage") { new Director() }), star = _test.Scene.Add(new SceneObject("star"));
        var story = new Storyboard("Story") { new StoryTrack("Star") { { 0.1f, new ShownClip(0.4f) } } };
        PlayTimeline play = new() { DirectorGO = stage, Timeline = story, WaitForFinish = false, FinishedEvent = "Leave" };
        _test.Enter(new SetTrackBinding { DirectorGO = stage, Timeline = story, TrackName = "?", ObjectToBind = star }, play,
            new Endless());
        Assert.True(play.IsFinished && !star.IsActive);
        Assert.InRange(FramesUntilLeft(), 28, 33);
        Assert.True(star.IsActive);

        _test.Enter(play = new() { DirectorGO = stage, Timeline = story }, new Endless());
        _test.Step();
        Assert.False(play.IsFinished);
        GlobalEventManager.Instance!.Interupt();
        Assert.True(play.IsFinished && stage.Get<Director>()!.IsPlaying);
    }

    [Fact]
    public void A_timeline_on_a_stage_that_is_shown_later_is_awaited_and_one_that_is_hidden_ends()
    {
        var stage = _test.Scene.Add(new SceneObject("stage") { new Director() });
        PlayTimeline play = new() { DirectorGO = stage, Timeline = new("Story") { new StoryTrack("Star") { { 0, new ShownClip(0.5f) } } },
            FinishedEvent = "Leave" };
        stage.IsActive = false;
        _test.Enter(play);
        for (var i = 0; i < 5; i++) _test.Step();
        Assert.True(play.IsActive);
        stage.IsActive = true;
        Assert.InRange(FramesUntilLeft(), 28, 33);

        _test.Enter(play);
        _test.Step();
        stage.IsActive = false;
        Assert.InRange(FramesUntilLeft(), 0, 2);
    }

    sealed class Endless : MachineAction
    {
        protected override void Enter() { }
    }
}
