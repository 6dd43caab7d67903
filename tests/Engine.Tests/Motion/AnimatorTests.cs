/*
 * Checks how an Animator moves between states, drives its clips and lets go of what it animates.
 * The constructor wires one tree, "thing", from a listener, an animator and a stone: the clips
 * write the stone's position, angle and scale, and their timed calls add words to the listener.
 * Show puts that tree into a scene, and from then on time passes only through _run, so each test
 * sets parameters, plays some seconds and compares the state name, the stone and the words heard.
 * Dispose ends the stepped run after each test.
 */
using System.Numerics;
using Xunit;
using static NV.Engine.Flow;

namespace NV.Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>Hears what clips call.</summary>
    sealed class Listener : Component
    {
        public readonly List<string> Heard = [];
        public void Hear(string word) => Heard.Add(word);
    }

    /// <summary>
    /// Stands in for real time: nothing moves on until a test calls Play with seconds or Frame for
    /// a single frame.
    /// </summary>
    readonly SteppedRun _run = new();
    /// <summary>
    /// The stone rests at x = 1 rather than 0, so that falling back to its own place can be told
    /// from being reset to zero.
    /// </summary>
    readonly SceneObject _stone = new("stone") { LocalPosition = new(1, 0, 0) };
    readonly Listener _listener = new();
    readonly Animator _animator;

    public AnimatorTests()
    {
        // Lasts one second: x runs evenly from 1 to 3 while the angle turns two full rounds
        // backwards. The calls sit at the start, the middle and the very end, so that both edges
        // are covered.
        var roll = new AnimationClip("Roll")
        {
            new AngleKeys(_stone, (0, 0), (1, -720)) { Ease = Ease.Linear },
            new PositionKeys(_stone, (0, new(1, 0, 0)), (1, new(3, 0, 0))) { Ease = Ease.Linear },
            { 0, Call(_listener, l => l.Hear("go")) }, { 0.5f, Call(_listener, l => l.Hear("half")) },
            { 1, Call(_listener, l => l.Hear("end")) },
        };
        // A loop of half a second whose scale goes 1, 2, 1. It begins and ends on the same value,
        // and the beat falls exactly on the seam.
        var pulse = new AnimationClip("Pulse", loops: true) { new ScaleKeys(_stone, (0, 1), (0.25f, 2), (0.5f, 1)),
            { 0.5f, Call(_listener, l => l.Hear("beat")) } };
        // "still" has no clip and takes 0.2 seconds to blend in. "roll" leaves by itself when its
        // clip is over, while "dance" loops and is left only through one of its two conditions.
        _animator = new()
        {
            Parameters = [new("play"), new("Speed", 0f), new("Dance", false)],
            States =
            [
                new("still", blend: 0.2f) { On("play", "roll"), On("Dance", "dance") },
                new("roll", roll) { Then("still") },
                new("dance", pulse) { new When("Dance", "==", 0, "still"), new When("Speed", ">", 0.5f, "roll") },
            ],
        };
        // The tree needs no field of its own, as it can be reached through _animator.Object once
        // the animator has been added.
        _ = new SceneObject("thing") { _listener, _animator, _stone };
    }

    public void Dispose() => _run.Dispose();

    SceneObject Show() => Scenes.Create("Test").Add(_animator.Object);

    [Fact]
    public void A_trigger_plays_a_clip_once_with_its_calls_and_then_all_is_at_rest()
    {
        Show();
        _animator.SetTrigger("play"); // before the first frame
        // At 0.6 seconds x should be 1 + 2 * 0.6 = 2.2; the range below leaves room for the length
        // of a frame.
        _run.Play(0.6);
        Assert.Equal(("roll", false), (_animator.StateName, _animator.GetBool("play")));
        Assert.InRange(_stone.LocalPosition.X, 2, 2.3f);
        Assert.Equal(["go", "half"], _listener.Heard);
        // Now 1.1 seconds in: the clip ended at 1 and the blend of 0.2 is about half done, so x
        // lies between 3 and 1. The next 0.3 seconds outlast the blend.
        _run.Play(0.5);
        Assert.Equal("still", _animator.StateName);
        Assert.InRange(_stone.LocalPosition.X, 1.1f, 2.9f); // glides back
        _run.Play(0.3);
        Assert.Equal(new Vector3(1, 0, 0), _stone.LocalPosition);
        Assert.Equal(["go", "half", "end"], _listener.Heard);
        _stone.LocalPosition = new(5, 0, 0); // what stands still belongs to others
        _run.Play(0.1);
        Assert.Equal(5, _stone.LocalPosition.X);
    }

    [Fact]
    public void Clips_loop_until_a_parameter_leads_on_and_stand_still_with_time_or_switched_off()
    {
        Show();
        _animator.SetBool("Dance", true);
        // Beats fall at 0.5 and 1.0, which makes two. The third round is then 0.3 seconds old and
        // shrinking from 2, so the scale is not 1.
        _run.Play(1.3);
        Assert.Equal(("dance", 2), (_animator.StateName, _listener.Heard.Count));
        var size = _stone.LocalScale;
        Assert.NotEqual(Vector3.One, size);
        // A stopped clock and a switched-off animator are tried one after the other, and neither
        // may move the clip on by even a frame.
        Clock.Scale = 0;
        _run.Play(0.2);
        Clock.Scale = 1;
        _animator.IsOn = false;
        _run.Play(0.2);
        Assert.Equal(size, _stone.LocalScale);
        _animator.IsOn = true;
        _animator.SetFloat("Speed", 1);
        _run.Play(0.1);
        Assert.Equal("roll", _animator.StateName);
        Assert.Equal(Vector3.One, _stone.LocalScale); // the clip that ended left nothing behind
    }

    [Fact]
    public void Jumps_samples_and_new_beginnings()
    {
        var thing = Show();
        _run.Frame();
        // Starts the clip at its very end, so one frame later "still" has followed. The calls at
        // 0, 0.5 and 1 stay unheard, because a jump does not catch up on what it skipped.
        _animator.Play("roll", 1);
        _run.Frame();
        Assert.Equal("still", _animator.StateName);
        Assert.Empty(_listener.Heard);

        _animator.IsOn = false;
        // Sampling writes the pose at once, without a frame and with the animator off. A quarter
        // of the way x is 1 + 0.5 = 1.5, and the angle -720 / 4 = -180 reads as 180.
        _animator.Sample(_animator.Clips.First(), 0.25f);
        Assert.Equal((1.5f, 180), (_stone.LocalPosition.X, (int)Math.Round(_stone.LocalAngle)));

        _animator.IsOn = true;
        _animator.SetBool("Dance", true);
        _run.Play(0.3);
        // Going inactive takes the animator back to its beginning at once: first state, parameters
        // at their first values, and the scale that the pulse had changed restored.
        thing.IsActive = false;
        Assert.Equal(("still", false, Vector3.One), (_animator.StateName, _animator.GetBool("Dance"), _stone.LocalScale));
    }

    [Fact]
    public void Copies_and_stored_scenes_animate_their_own_parts()
    {
        var writer = new SceneWriter();
        var data = writer.Write([_animator.Object]);
        Assert.Empty(writer.Problems);
        var read = Scenes.Create("Read").Add(SceneReader.Read(data, "test", (_, _) => null)[0]);
        Show();
        // Both trees are made before the loop starts, one read back from written data and one
        // copied. Each has to move its own stone to about x = 2 and call its own listener, while
        // the stone and listener they came from stay untouched.
        foreach (var thing in new[] { read, Scenes.Active.Add(_animator.Object.Copy()) })
        {
            thing.Get<Animator>()!.SetTrigger("play");
            _run.Play(0.5);
            Assert.True(thing.Child("stone")!.LocalPosition.X > 1.5f);
            Assert.Equal(1, _stone.LocalPosition.X);
            Assert.NotEmpty(thing.Get<Listener>()!.Heard);
        }
        Assert.Empty(_listener.Heard);
    }
}
