/*
 * Checks how routines, iterators started on a component that yield waits, are timed, ordered,
 * stopped and ended by a failure. xUnit makes a new instance for each test, so each has its own
 * run, owner and lists. The constructor puts the owner into a scene, and playing the run then
 * moves its routines on.
 */
using Xunit;

namespace NV.Engine.Tests;

public sealed class RoutinesTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly Probe _owner = new("owner");
    readonly List<string> _heard = [], _errors = [];

    public RoutinesTests()
    {
        Log.Written += line => _errors.Add(line.Message);
        Scenes.Create("Test").Add(new SceneObject("tree") { _owner });
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Advance returns true count times, then runs last and returns false, so Steps(3) needs four
    /// calls to end.
    /// </summary>
    sealed class Steps(int count, Action? last = null) : IStep
    {
        public bool Advance()
        {
            if (count-- > 0) return true;
            last?.Invoke();
            return false;
        }
    }

    /// <summary>How many frames each wait takes: none ends in the frame that began it.</summary>
    [Fact]
    public void Waits_last_as_long_as_they_say()
    {
        IEnumerator<Wait> Nested(int frames) { while (frames-- > 0) yield return Wait.Frame; }
        IEnumerator<Wait> Outer(int frames) { yield return _owner.Start(Nested(frames)); }
        // 30 frames for half a second means steps of 1/60 s. At scale 100 a single frame covers
        // it, and at scale 0 frames and real time still pass.
        foreach (var (name, scale, frames, wait) in new (string, float, int, Func<Wait>)[]
        {
            ("frame", 0, 1, () => Wait.Frame),
            ("no time", 1, 1, () => Wait.Seconds(0)),
            ("game time", 1, 30, () => Wait.Seconds(0.5f)),
            ("game time, fast", 100, 1, () => Wait.Seconds(0.5f)),
            ("real time, paused", 0, 30, () => Wait.RealSeconds(0.5f)),
            ("a routine that is done", 1, 1, () => _owner.Start(Nested(0))),
            ("a routine", 1, 3, () => _owner.Start(Outer(3))),
            ("a step that is done", 1, 1, () => Wait.For(new Steps(0))),
            ("a step", 1, 3, () => Wait.For(new Steps(3))),
            ("no step", 1, 1, () => Wait.For(default(IStep))),
        })
        {
            Clock.Scale = scale;
            int from = Clock.Frame, to = -1;
            IEnumerator<Wait> Routine()
            {
                // The wait is made here, inside the running routine, so that its time and any
                // inner routine begin in the frame kept in from.
                yield return wait();
                to = Clock.Frame;
            }
            _owner.Start(Routine());
            Assert.Equal(-1, to);
            _run.PlayUntil(() => to >= 0, 2);
            Assert.True(frames == to - from, $"{name}: {to - from} frames");
        }
        // Game time stands still at scale 0, so a whole second of playing doesn't finish a wait of
        // 0.1 s.
        Clock.Scale = 0;
        var paused = _owner.Start(Single(Wait.Seconds(0.1f)));
        _run.Play(1);
        Assert.False(paused.IsDone);
    }

    static IEnumerator<Wait> Single(Wait wait) { yield return wait; }

    [Fact]
    public void Those_that_began_to_wait_first_go_on_first()
    {
        IEnumerator<Wait> Say(string name, params Wait[] waits)
        {
            foreach (var wait in waits)
            {
                yield return wait;
                _heard.Add(name);
            }
        }
        _owner.Start(Say("a", Wait.Seconds(0.02f), Wait.Frame, Wait.Frame));
        _owner.Start(Say("b", Wait.Frame, Wait.Frame, Wait.Frame, Wait.Frame));
        _owner.Start(Say("c", Wait.Frame, Wait.Frame, Wait.Frame));
        _run.Play(0.1);
        // a waits 0.02 s, which is two frames of 1/60 s, so b and c speak alone in the first. In
        // the second a leads because its wait began first, and that order holds until c ends after
        // three words and b after four.
        Assert.Equal("b c a b c a b c a b", string.Join(' ', _heard));
    }

    /// <summary>Whatever ends a routine, its last block runs once, and a step that is under way still finishes.</summary>
    [Fact]
    public void A_stopped_one_cleans_up()
    {
        var stops = new (string Name, Action<Component, Routine> Stop)[]
        {
            ("by hand", (_, routine) => routine.Stop()),
            ("object off", (owner, _) => owner.Object.IsActive = false),
            ("object gone", (owner, _) => owner.Object.Destroy()),
            ("component gone", (owner, _) => owner.Destroy()),
        };
        foreach (var inside in new[] { false, true })
            foreach (var (name, stop) in stops)
            {
                _heard.Clear();
                var owner = Scenes.Active.Add(new SceneObject("x") { new Probe("x") }).Get<Probe>()!;
                Routine? routine = null;
                IEnumerator<Wait> Work()
                {
                    try
                    {
                        yield return Wait.Frame;
                        // routine is set by now: this runs a frame later, after Start has
                        // returned.
                        if (inside) stop(owner, routine!);
                        _heard.Add("step");
                        yield return Wait.Frame;
                        _heard.Add("never");
                    }
                    finally { _heard.Add("finally"); }
                }
                routine = owner.Start(Work());
                if (!inside) stop(owner, routine);
                _run.Play(0.1);
                Assert.True(routine.IsDone, name);
                // Stopped from inside, the body runs on to its next yield, hence step before
                // finally. Stopped right after Start, it has a last block to run only because
                // Start has already taken it into the try; an iterator that never began would skip
                // it.
                Assert.Equal(inside ? "step finally" : "finally", string.Join(' ', _heard));
            }
        _owner.IsOn = false;
        Assert.False(_owner.Start(Single(Wait.Frame)).IsDone); // a component that is off only misses its updates
    }

    [Fact]
    public void A_failure_ends_one_routine_and_shows_to_who_waits()
    {
        IEnumerator<Wait> Fail()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("broken");
        }
        Exception? seen = null;
        IEnumerator<Wait> Outer()
        {
            var inner = _owner.Start(Fail());
            yield return inner;
            seen = inner.Failure;
        }
        var outer = _owner.Start(Outer());
        _run.Play(0.1);
        Assert.True(outer.IsDone);
        Assert.Null(outer.Failure);
        Assert.Equal("broken", seen?.Message);
        // The failure is logged once, and reading it from inner doesn't pass it on to outer.
        Assert.Contains("broken", Assert.Single(_errors));
    }

    [Fact]
    public void A_step_may_end_its_own_routine()
    {
        Routine? routine = null;
        IEnumerator<Wait> Work()
        {
            // The first Advance returns true, so Stop comes with the second, once routine has been
            // set. That call also reports the step as done, yet the routine must not go on.
            yield return Wait.For(new Steps(1, () => routine!.Stop()));
            _heard.Add("never");
        }
        routine = _owner.Start(Work());
        _run.Play(0.1);
        Assert.True(routine.IsDone);
        Assert.Empty(_heard);
        Assert.Empty(_errors);
    }
}
