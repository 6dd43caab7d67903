/*
 * Checks that an exception in a hook, handler, routine or drawing step is logged and stays
 * contained while the rest of the frame goes on. The first test fills a scene with parts that
 * throw, drives them with input, frames and pictures, and compares the logged words with a list of
 * expected ones. A BusyProbe in the same scene shows that a later frame still runs whole. The
 * second test logs from many threads and counts the lines that reach a subscriber.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace NV.Engine.Tests;

/// <summary>Whatever throws ends alone: the rest of the frame, and all later ones, go on.</summary>
public class FailureTests
{
    /// <summary>
    /// Each member throws its own word, by which the test tells where a log line came from. A new
    /// one needs a word of its own and a place in the expected list.
    /// </summary>
    sealed class Broken : Component, IPointerDown, IPointerEnter, IMeasured
    {
        protected override void Created() => throw new InvalidOperationException("created");
        protected override void SwitchedOn() => throw new InvalidOperationException("on");
        protected override void Started() => throw new InvalidOperationException("started");
        protected override void Update() => throw new InvalidOperationException("update");
        protected override void TriggerStay(Collider other) => throw new InvalidOperationException("touch");
        protected override void SwitchedOff() => throw new InvalidOperationException("off");
        protected override void Destroyed() => throw new InvalidOperationException("destroyed");
        public void PointerDown(PointerEvent e) => throw new InvalidOperationException("press");
        public void PointerEnter(PointerEvent e) => throw new InvalidOperationException("enter");
        public void Throw() => throw new InvalidOperationException("call");
        public Vector2 PreferredSize => throw new InvalidOperationException("layout");
        public IEnumerator<Wait> Steps()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("routine");
        }
    }

    sealed class BrokenFocus : Component, IFocusable
    {
        public bool CanFocus => throw new InvalidOperationException("focus");
        public void FocusChanged(bool isFocused) { }
        public void Activate() { }
    }

    sealed class BrokenVisual : Visual
    {
        public override Rect Extent => new(-1, -1, 2, 2);
        protected internal override void Describe(ref DrawItem item) { }
        protected internal override void Paint(SKCanvas canvas, in DrawItem item) => throw new InvalidOperationException("paint");
    }

    [Fact]
    public void What_fails_holds_up_nothing_else()
    {
        using var run = new SteppedRun();
        var errors = new List<string>();
        // Keeps what follows the last space. Without one LastIndexOf gives -1, and the slice from
        // 0 is the whole message.
        Log.Written += line => errors.Add(line.Message[(line.Message.LastIndexOf(' ') + 1)..]);
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera() });
        var broken = new Broken();
        // A calls what throws and then moves to B, so reaching B shows that a failed call doesn't
        // halt the flow.
        var machine = new StateMachine("m") { States = [new("A") { Flow.Call(broken, b => b.Throw()), Flow.Then("B") }, new("B")] };
        var thing = scene.Add(new("broken") { new Rectangle(1, 1), new FitContent(), broken, new BrokenVisual(), new BoxCollider(2, 2),
            new Body(), machine });
        scene.Add(new("behind") { new BoxCollider(1, 1), new BrokenFocus() }).LocalPosition = new(0, 0, 1);
        scene.Add(new("probe") { new BusyProbe("probe") });
        broken.Start(broken.Steps());
        Tween.Value(() => 0f, _ => throw new InvalidOperationException("tween"), 1f, 1);
        run.Run.Post(() => throw new InvalidOperationException("posted"));
        for (var i = 0; i < 3; i++)
        {
            // With i at 0, 1 and 2 the button goes down, up and down again.
            PointerInput.ReportButton(PointerEvent.Mouse, isDown: i % 2 == 0, Screen.Size / 2);
            PointerInput.ReportKey(Key.Tab, isDown: true);
            run.Frame();
            // Reading Heard empties it, so the check after the loop sees just the frame that
            // follows the destruction.
            _ = Probe.Heard;
            Display.Picture().Dispose();
        }
        Assert.Equal("B", machine.ActiveStateName);
        thing.Destroy();
        run.Frame();

        Assert.Equal("probe fixed, probe update, probe late", Probe.Heard);
        // Distinct is needed because a hook such as Update throws again with each frame.
        Assert.Equal(["call", "created", "destroyed", "enter", "focus", "layout", "off", "on", "paint", "posted", "press", "routine",
            "started", "touch", "tween", "update"], errors.Distinct().Order());
        Assert.Single(errors, "layout"); // a step that fails with every frame fills no log
    }

    [Fact]
    public void No_line_of_any_thread_is_lost()
    {
        using var run = new SteppedRun();
        var lines = new List<string>();
        Log.Written += line =>
        {
            // A plain List has no lock, so this counts on Log calling its subscribers one at a
            // time.
            lines.Add(line.Message);
            Log.Info("of a subscriber"); // comes to nobody
        };
        Parallel.For(0, 1000, number =>
        {
            using var entered = run.Run.Enter();
            Log.Info($"{number}");
        });
        // The numbers 0 to 999 are all different, and a delivered line of the subscriber itself
        // would make it 1001.
        Assert.Equal(1000, lines.Distinct().Count());
    }
}
