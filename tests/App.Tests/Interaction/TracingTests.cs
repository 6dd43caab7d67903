using System.Numerics;
using NV.Actions.Engine;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public sealed class TracingTests : IDisposable
{
    readonly DragFixture _drag = new();
    readonly PathFollower _tracer;
    int _completed;

    public TracingTests()
    {
        SceneObject start = new("Start"), demo = new("Demo");
        var end = new SceneObject("End") { new CircleCollider(0.3f), new DropZone() };
        _tracer = new()
        {
            _startObject = start, _endObject = end.Get<DropZone>()!, _demoObject = demo, _drawer = Pen(), _drawerTemplate = Pen(),
        };
        _tracer._drawerTemplate.IsActive = false;
        _drag.Scene.Add(new("Tracer") { _tracer, start, end, demo, _tracer._drawer, _tracer._drawerTemplate });
        _tracer.OnComplete += () => _completed++;
    }

    public void Dispose() => _drag.Dispose();

    static SceneObject Pen()
    {
        var line = new Line { IsInWorld = true };
        return new("Drawer") { new CircleCollider(0.3f), new Dragable { ReturnTime = 0 }, new SceneObject("Line") { line,
            new LineDrawer { _lineRenderer = line } } };
    }

    /// <summary>Holds the pen along these places, a tenth of a unit in each frame.</summary>
    void Trace(params Vector2[] places)
    {
        SyntheticPointer.Press(DragFixture.PlaceOf(places[0].X, places[0].Y));
        for (var i = 1; i < places.Length; i++)
            for (var way = 0f; way <= 1; way += 0.1f / Vector2.Distance(places[i - 1], places[i]))
            {
                var place = Vector2.Lerp(places[i - 1], places[i], way);
                SyntheticPointer.Move(DragFixture.PlaceOf(place.X, place.Y));
                _drag.Stepped.Frame();
            }
        SyntheticPointer.Release();
        _drag.Stepped.Play(0.1);
    }

    [Fact]
    public void A_path_is_traced_from_start_to_end_and_stays()
    {
        var line = new Vector3[] { new(-2, 0, 0), new(0, 1, 0), new(2, 0, 0) };
        _tracer.Setup(line, demoOnly: true, curvedPath: false);
        _tracer.Setup(line, demoOnly: false, curvedPath: false); // a demonstration comes before
        _drag.Stepped.Play(0.1);

        Trace(new(-2, 0), new(-1, 0.5f), new(-1, -1)); // leaves it
        Assert.Equal(0, _completed);
        Assert.Equal(-2, _tracer._drawer.Position.X, 0.01f);
        Trace(new(-2, 0), new(0, 1)); // lets go too early
        Assert.Equal(0, _completed);
        Trace(new(-2, 0), new(0, 1), new(2, 0));
        Assert.Equal(1, _completed);
        Assert.Equal(2, Assert.Single(_tracer.Object.Children, child => child.Name == "CompletedPath").Position.X, 0.7f);

        _tracer.Setup(line, demoOnly: false, curvedPath: false);
        _drag.Stepped.Play(0.1);
        Trace(new(-2, 0), new(0, 1), new(2, 0));
        Assert.Equal(2, _completed);
        _tracer.Reset();
        _drag.Stepped.Frame();
        Assert.DoesNotContain(_tracer.Object.Children, child => child.Name == "CompletedPath");
    }

    /// <summary>On a slow machine the mouse tells of many places in a frame.</summary>
    [Fact]
    public void A_path_is_traced_and_drawn_as_well_at_ten_frames_a_second()
    {
        _tracer.Setup([new(-2, 0, 0), new(0, 2, 0), new(2, 0, 0)], demoOnly: false, curvedPath: false);
        _drag.Stepped.Play(0.1);
        var line = _tracer._drawer.GetBelow<Line>()!;
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, DragFixture.PlaceOf(-2, 0));
        for (var step = 1; step <= 60; step++)
        {
            var x = step / 15f - 2;
            PointerInput.ReportMove(DragFixture.PlaceOf(x, 2 - MathF.Abs(x)));
            if (step % 12 == 0) _drag.Stepped.Frame(0.1);
        }
        Assert.Equal(1, _completed);
        Assert.Contains(Enumerable.Range(0, line.Count), point => Vector3.Distance(line[point], new(0, 2, 0)) < 0.2f);
    }

    /// <summary>Whoever doesn't trace it is not kept for ever, and nothing of the last figure stays.</summary>
    [Fact]
    public void A_machine_lets_the_student_trace_a_path_for_a_while()
    {
        SceneObject path = new("path") { new SceneObject("a"), new SceneObject("b") };
        path.Children[1].LocalPosition = new(2, 0, 0);
        _drag.Scene.Add(path);
        var machine = new StateMachine("Test")
        {
            States =
            [
                new("Trace") { new TracePath { PathFollowerObject = _tracer, PathParent = path, CurvedPath = false, TimeOutTime = 4,
                    TimeoutEvent = "Late" }, Flow.On("Late", "Late"), Flow.Then("Traced") },
                new("Late") { Flow.On("Again", "Trace") }, new("Traced") { new ResetTracing { PathFollowerObject = _tracer.Object },
                    Flow.On("Again", "Trace") },
            ],
        };
        _drag.Scene.Add(new SceneObject("machine") { machine });
        for (var visit = 0; visit < 2; visit++)
        {
            _drag.Stepped.Play(0.5);
            Trace(new(0, 0), new(2, 0));
            Assert.Equal(("Traced", visit + 1), (machine.ActiveStateName, _completed));
            _drag.Stepped.Frame();
            Assert.DoesNotContain(_tracer.Object.Children, child => child.Name == "CompletedPath");
            machine.Send("Again");
            _drag.Stepped.Play(3.5);
            Assert.Equal("Trace", machine.ActiveStateName);
            _drag.Stepped.Play(1);
            Assert.Equal("Late", machine.ActiveStateName);
            machine.Send("Again");
        }
    }

    [Fact]
    public void A_closed_figure_is_not_done_at_its_start_and_a_dot_takes_one_tap()
    {
        _tracer.Setup([new(0, 1, 0), new(-1, 0, 0), new(0, -1, 0), new(1, 0, 0), new(0, 1, 0)], demoOnly: false, curvedPath: true);
        _drag.Stepped.Play(0.1);
        Trace(new(0, 1), new(-0.2f, 0.95f), new(0, 1));
        Assert.Equal(0, _completed);
        Trace([.. Enumerable.Range(0, 33).Select(i => new Vector2(-MathF.Sin(i * MathF.Tau / 32), MathF.Cos(i * MathF.Tau / 32)))]);
        Assert.Equal(1, _completed);

        _tracer.Setup([new(1, 1, 0)], demoOnly: true, curvedPath: true);
        _tracer.Setup([new(1, 1, 0)], demoOnly: false, curvedPath: true);
        var shown = 0;
        _tracer.Demo(-1, () => shown++);
        _drag.Stepped.Play(0.1);
        SyntheticPointer.Press(DragFixture.PlaceOf(1, 1));
        SyntheticPointer.Release();
        _drag.Stepped.Play(1);
        Assert.Equal((2, 1), (_completed, shown));
    }

    /// <summary>It ends with the last time that it is shown, or when somebody skips that; then it is shown all the same.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_machine_waits_while_a_path_is_shown(bool isSkipped)
    {
        Scenes.Lasting.Add(new SceneObject("Managers") { new GlobalEventManager(), new AutomationManager { IsOn = false } });
        SceneObject path = new("path") { new SceneObject("a"), new SceneObject("b") };
        path.Children[1].LocalPosition = new(2, 0, 0);
        _drag.Scene.Add(path);
        var machine = new StateMachine("Test") { States = [new("Show") { new DemoTracePath { PathFollowerObject = _tracer,
            PathParent = path, CurvedPath = false }, Flow.Then("Shown") }, new("Shown") { Flow.On("Again", "Show") }] };
        _drag.Scene.Add(new SceneObject("machine") { machine });
        for (var visit = 0; visit < 2; visit++)
        {
            _drag.Stepped.Play(0.5);
            Assert.Equal(("Show", 1), (machine.ActiveStateName, AutomationManager.Instance!.SkipableItems));
            if (isSkipped) GlobalEventManager.Instance!.Interupt();
            _drag.Stepped.Play(isSkipped ? 0.05 : 0.6);
            Assert.Equal(("Shown", 0), (machine.ActiveStateName, AutomationManager.Instance.SkipableItems));
            Assert.Equal(isSkipped ? 1.1f : 2, _tracer._demoObject.Position.X, 0.1f);
            machine.Send("Again");
        }
    }

    [Fact]
    public void The_path_is_shown_as_often_as_wanted()
    {
        _tracer.Setup([new(0, 0, 0), new(4, 0, 0)], demoOnly: true, curvedPath: false);
        var shown = 0;
        _tracer.Demo(2, () => shown++);
        _drag.Stepped.Play(1);
        Assert.Equal(2, _tracer._demoObject.Position.X, 0.2f);
        _drag.Stepped.Play(4); // two seconds of rest lie between
        Assert.Equal(2, _tracer._demoObject.Position.X, 0.2f);
        Assert.Equal(0, shown);
        _drag.Stepped.Play(3.2);
        Assert.Equal(1, shown);
    }
}
