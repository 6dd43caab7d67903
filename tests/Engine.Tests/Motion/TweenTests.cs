/*
 * Checks tweens, sequences, easings and motion paths against values worked out by hand. A tween or
 * sequence runs as soon as it is created and moves on with the frames of _run, so tests create it,
 * play some seconds and look at the card or at the words that callbacks left in _heard. Many
 * tweens are made linear so that the value halfway is simple to state. The later tests cover what
 * ends a tween early: a newer tween on the same axis, Finish, Stop, Grab or the destruction of its
 * target.
 */
using System.Numerics;
using NV.Engine;
using Xunit;

namespace NV.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly SceneObject _card = new("card");
    readonly List<string> _heard = [];

    public TweenTests() => Scenes.Create("Test").Add(_card);

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Wraps a word into a callback, so that _heard shows both which callbacks ran and in what
    /// order.
    /// </summary>
    Action Hear(string word) => () => _heard.Add(word);

    static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-3f,
        $"{actual} instead of {expected}");

    [Fact]
    public void Easings_begin_at_0_end_at_1_and_mirror_each_other()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0), 1e-3);
            Assert.Equal(1, ease.At(1), 1e-3);
            // Only the easings that are symmetric about their middle have to pass through one half
            // at half time.
            if (ease.ToString().StartsWith("InOut")) Assert.Equal(0.5, ease.At(0.5f), 1e-3);
        }
        Assert.Equal(0.75f, Ease.Default.At(0.5f), 1e-4);
        // The Back easings leave the range 0 to 1 on purpose: one overshoots its end, the other
        // first draws back below its start.
        Assert.True(Ease.OutBack.At(0.7f) > 1.05f);
        Assert.True(Ease.InBack.At(0.3f) < -0.05f);
        Assert.Equal(1, Ease.OutBounce.At(1 / 2.75f), 1e-3); // touches the ground
    }

    /// <summary>What an object looks like after half a second and after the whole second of each kind.</summary>
    [Fact]
    public void Every_kind_reaches_its_value()
    {
        // The parent stands at x = 10, so the child's position in the scene differs from its local
        // one. Move aims at the position in the scene, which is why child.Position is compared at
        // the end.
        var parent = Scenes.Active.Add(new SceneObject("parent") { LocalPosition = new(10, 0, 0) });
        var child = parent.Add(new SceneObject("child") { new Rectangle(100, 50) });
        var camera = _card.Add(new Camera());
        Tween.Move(child, new(4, 2, 1), 1).Ease(Ease.Linear);
        Tween.Scale(_card, Axis.Y, 3, 1).Ease(Ease.Linear);
        Tween.Resize(camera, 5, 1).Ease(Ease.Linear);
        Tween.Resize(child.Rectangle!, new(200, 50), 1);
        // Spin takes the turn itself, not a target angle: two rounds and a quarter leave the angle
        // at 90.
        Tween.Spin(_card, 720 + 90, 1);
        var count = 0;
        Tween.Value(() => count, value => count = value, 10, 1).Ease(Ease.Linear);

        _run.Play(0.5);
        Assert.Equal((1, 2, 1), (_card.LocalScale.X, _card.LocalScale.Y, _card.LocalScale.Z));
        // Halfway to 5 is 4, as the camera starts with a size of 3.
        Assert.Equal(4, camera.Size, 1e-4);
        Assert.Equal(5, count);
        _run.Play(0.5);
        AssertNear(new(4, 2, 1), child.Position);
        Assert.Equal(90, _card.LocalAngle, 1e-2);
        Assert.Equal((10, new Vector2(200, 50)), (count, child.Rectangle!.Size));
    }

    [Fact]
    public void Rotation_takes_the_shortest_way()
    {
        _card.LocalAngle = 10;
        // From 10 to 303 the short way is 67 degrees backwards. Half of that is 10 - 33.5 = -23.5,
        // which reads as 336.5.
        Tween.Rotate(_card, new(0, 0, 303), 1).Ease(Ease.Linear);
        _run.Play(0.5);
        Assert.Equal(336.5f, _card.LocalAngle, 1e-2);
    }

    [Fact]
    public void Speed_delay_pause_and_real_time_decide_when_it_ends()
    {
        // The way is 5 long, so at speed 10 it takes 0.5 seconds, and with the delay it ends at 1.
        // The checks fall at 0.45, within the delay, at 0.9, shortly before the end, and at 1.
        Tween.Move(_card, new(3, 4, 0)).AtSpeed(10).Delay(0.5f).Then(Hear("there"));
        _run.Play(0.45);
        Assert.Equal(Vector3.Zero, _card.Position);
        _run.Play(0.45);
        Assert.Empty(_heard);
        _run.Play(0.1);
        Assert.Equal(["there"], _heard);

        // With the clock stopped, the scaling stays at its start while the spin in real time comes
        // to its end.
        Clock.Scale = 0;
        Tween.Scale(_card, 2, 0.1f);
        Tween.Spin(_card, 90, 0.1f).InRealTime();
        _run.Play(0.2);
        Assert.Equal((1, 90), (_card.LocalScale.X, MathF.Round(_card.LocalAngle)));
    }

    [Fact]
    public void Repeats_start_again_or_go_there_and_back()
    {
        Tween.MoveLocal(_card, Axis.X, 1, 0.5f).Ease(Ease.Linear).Repeat(2).Then(Hear("twice"));
        // A count of -1 repeats without end, so this callback can only come from finishing the
        // tween by hand.
        var pulse = Tween.Scale(_card, 2, 0.5f).Ease(Ease.Linear).Repeat(-1, thereAndBack: true).Then(Hear("pulse"));
        // Both are half through their second round. The move has started again from 0 and is at
        // 0.5; the pulse is on its way back from 2 and is at 1.5.
        _run.Play(0.75);
        AssertNear(new(0.5f, 1.5f, 0), new(_card.LocalPosition.X, _card.LocalScale.X, 0));
        _run.Play(10);
        Assert.Equal(["twice"], _heard);

        _run.Play(0.1);
        // Only the endless pulse is left to finish. It lands on 1, where a way there and back
        // ends, and calls back; a second call finds nothing to do.
        Assert.Equal(1, Tweens.FinishAll());
        Assert.Equal(1, _card.LocalScale.X);
        Assert.Equal(["twice", "pulse"], _heard);
        Assert.True(pulse.IsDone);
        Assert.Equal(0, Tweens.FinishAll());
    }

    [Fact]
    public void A_sequence_plays_its_steps_in_order_and_repeats_from_the_start()
    {
        var sequence = new Sequence
        {
            Hear("begin"),
            Tween.MoveLocal(_card, Axis.X, 1, 0.000001f).Then(Hear("1")),
            Tween.MoveLocal(_card, Axis.X, 2, 0.000001f).Then(Hear("2")),
            { 0.5f, Hear("half") },
            0.25f,
            Tween.MoveLocal(_card, Axis.X, 3, 0.25f),
            Hear("end"),
        };
        sequence.Repeat(2).Then(Hear("all"));
        _run.Frame();
        Assert.Equal(["begin", "1", "2"], _heard);
        // One round takes 0.5 + 0.25 + 0.25 = 1 second, so two more seconds after the first frame
        // complete both rounds. The callback of the whole comes once, after the last.
        _run.Play(2);
        Assert.Equal(["begin", "1", "2", "half", "end", "begin", "1", "2", "half", "end", "all"], _heard);
        Assert.Equal(3, _card.LocalPosition.X);
    }

    [Fact]
    public void A_finished_pulse_lands_on_its_start_and_a_stopped_one_stays()
    {
        Sequence Pulse() => new() { Tween.Scale(_card, 2, 0.5f), Tween.Scale(_card, 1, 0.5f), Hear("end") };
        // Finishing must not play the countless rounds that remain: it lands on the last value of
        // a round and calls "end" a single time.
        Pulse().Repeat(int.MaxValue);
        _run.Play(0.25);
        Assert.Equal(1, Tweens.Finish(_card));
        Assert.Equal((1, "end"), (_card.LocalScale.X, string.Join(" ", _heard)));

        Pulse().Repeat();
        _run.Play(0.25);
        var scale = _card.LocalScale.X;
        // Unlike Finish, Stop leaves the scale where it was and calls nothing, so the one word
        // heard is still from the pulse before.
        Assert.Equal(1, Tweens.Stop(_card));
        _run.Play(2);
        Assert.Equal((scale, 1), (_card.LocalScale.X, _heard.Count));
    }

    [Fact]
    public void A_sequence_can_play_back()
    {
        new Sequence { Tween.MoveLocal(_card, Axis.X, 1, 0.5f).Ease(Ease.Linear), Tween.MoveLocal(_card, Axis.Y, 1, 0.5f)
            .Ease(Ease.Linear) }
            .Repeat(2, thereAndBack: true);
        // The way there takes 1 second, first x and then y. At 1.25 the way back has undone half
        // of y; at 1.75 y is 0 and x is half undone; at 2.25 everything is back at the start.
        _run.Play(1.25);
        AssertNear(new(1, 0.5f, 0), _card.LocalPosition);
        _run.Play(0.5);
        AssertNear(new(0.5f, 0, 0), _card.LocalPosition);
        _run.Play(0.5);
        AssertNear(default, _card.LocalPosition);
    }

    [Fact]
    public void An_object_follows_one_position_tween_on_each_axis()
    {
        Tween.Move(_card, new(5, 0, 0), 0.1f).Then(Hear("old"));
        _run.Play(0.05);
        // The second move takes over all axes of the first, which therefore ends without its
        // callback. Moves on different axes, as in the next step, run side by side.
        Tween.Move(_card, new(0, 5, 0), 0.2f).Then(Hear("new"));
        _run.Play(0.3);
        Assert.Equal(["new"], _heard);
        AssertNear(new(0, 5, 0), _card.Position);

        Tween.Move(_card, Axis.X, 2, 0.1f);
        Tween.Move(_card, Axis.Y, 1, 0.1f);
        _run.Play(0.1);
        AssertNear(new(2, 1, 0), _card.Position);

        var table = Scenes.Active.Add(new SceneObject("table") { LocalPosition = new(10, 0, 0) });
        var letter = table.Add(new SceneObject("letter"));
        Tween.MoveLocal(letter, Axis.X, 3, 0.4f);
        new Sequence { Tween.MoveLocal(letter, Axis.Y, 2, 0.2f), Tween.MoveLocal(letter, Axis.Y, 1, 0.2f) }; // in a bow
        _run.Play(0.1);
        // Grab gives the place the object was heading for, in the scene and not in its parent: x =
        // 10 + 3, and y = 1 from the last step of the sequence, although that step has not begun.
        AssertNear(new(13, 1, 0), Tweens.Grab(letter)!.Value);

        new Sequence { Tween.Move(_card, new(8, 8, 0), 0.1f), Tween.Move(_card, new(9, 9, 0), 0.1f), Hear("flown") };
        _run.Play(0.05);
        Assert.Equal(new(9, 9, 0), Tweens.Grab(_card));
        // Grab has also ended the flight: the position set here holds, "flown" is never heard, and
        // a second Grab finds no target.
        _card.Position = default;
        _run.Play(1);
        Assert.Equal(default, _card.Position);
        Assert.Equal(["new"], _heard);
        Assert.Null(Tweens.Grab(_card));
    }

    [Fact]
    public void A_zero_duration_applies_at_the_next_step_and_calls_back()
    {
        // Without a duration nothing happens on the spot. The value and the callback both wait for
        // the next step.
        Tween.Move(_card, Vector3.UnitX).Then(Hear("there"));
        Assert.Equal(default, _card.Position);
        _run.Frame();
        Assert.Equal((Vector3.UnitX, 1), (_card.Position, _heard.Count));
    }

    sealed class Waiter : Component
    {
        public bool IsOver;
        /// <summary>
        /// A routine can wait for a tween by yielding it; the flag then shows when the wait was
        /// over.
        /// </summary>
        public IEnumerator<Wait> Await(Tween tween)
        {
            yield return tween;
            IsOver = true;
        }
    }

    [Fact]
    public void A_destroyed_target_ends_it_without_callback_but_waits_end()
    {
        var waiter = Scenes.Active.Add(new SceneObject("waiter")).Add<Waiter>();
        // The routine waits on the very tween whose target is destroyed. The wait must end all the
        // same or the routine would hang, while the callbacks of the tween and of the endless
        // sequence stay silent.
        waiter.Start(waiter.Await(Tween.Move(_card, Vector3.UnitX, 1).Then(Hear("there"))));
        new Sequence { Tween.Spin(_card, 360, 1) }.Repeat().Then(Hear("spun"));
        _run.Play(0.5);
        Assert.False(waiter.IsOver);
        _card.Destroy();
        _run.Play(0.1);
        Assert.True(waiter.IsOver);
        _run.Play(2);
        Assert.Empty(_heard);
        Assert.Equal(0, Tweens.FinishAll());
    }

    [Fact]
    public void A_path_is_measured_by_its_length()
    {
        // The legs are 1 and 3 long. Half of 4 is 2, which is the first leg and 1 up the second;
        // by the number of points the middle would be the corner (1, 0, 0).
        var path = new MotionPath([new(0, 0, 0), new(1, 0, 0), new(1, 3, 0)]);
        Assert.Equal(4, path.Length);
        AssertNear(new(1, 1, 0), path.At(0.5f));
        Assert.Equal(90, path.AngleAt(1), 1e-3);

        var curve = new MotionPath([new(0, 0, 0), new(1, 1, 0), new(2, 0, 0)], isSmooth: true, resolution: 5);
        AssertNear(new(1, 1, 0), curve.At(0.5f));
        // Straight lines through the three points would measure 2 * 1.414 = 2.83, so the lower
        // bound proves that the path really bends.
        Assert.InRange(curve.Length, 2.84f, 3.2f);
        AssertNear(Vector3.UnitX, new MotionPath([Vector3.UnitX]).At(0.3f));

        // A length of 4 at speed 4 takes one second, so half a second leads to the middle of the
        // path, where it points straight up.
        Tween.Follow(_card, path, isFacing: true).AtSpeed(4).Ease(Ease.Linear);
        _run.Play(0.5);
        AssertNear(new(1, 1, 0), _card.Position);
        Assert.Equal(90, _card.LocalAngle, 1e-2);
    }

    [Fact]
    public void Steps_allocate_nothing()
    {
        for (var i = 0; i < 20; i++)
        {
            var target = Scenes.Active.Add(new SceneObject());
            Tween.Move(target, Vector3.One, 100);
            new Sequence { Tween.Spin(target, 360, 0.1f), Tween.Scale(target, 2, 0.1f) }.Repeat();
        }
        // Runs first so that starting up and several rounds of the sequences, 0.2 seconds each,
        // are over before counting. The moves last 100 seconds so that they are still running
        // then.
        _run.Play(1);
        Assert.Equal(0, Allocated.By(() => { for (var i = 0; i < 50; i++) Tweens.Step(); }));
    }

    [Fact]
    public void A_machine_waits_for_its_tween()
    {
        var machine = new StateMachine("Test")
        {
            States =
            [
                new("Move") { new MoveTo { Position = new Vector3(2, 0, 0), Seconds = 0.5f }, Flow.Then("Scale") },
                new("Scale") { new ScaleTo { Scale = new Vector3(3), Seconds = 0 } },
            ],
        };
        _card.Add(machine);
        _run.Play(0.4);
        Assert.Equal(1, _card.LocalScale.X);
        _run.Play(0.2);
        Assert.Equal((2, 3), (_card.Position.X, _card.LocalScale.X));
    }
}
