using NV.Input;
using NVEAutomation;

namespace NV.Actions.Engine;

/// <summary>Shows how a path is traced. A skip ends the wait, not what is shown.</summary>
public class DemoTracePath : MachineAction
{
    public Var<Component?>? PathFollowerObject;

    /// <summary>The places of its children are the path.</summary>
    public Var<SceneObject?>? PathParent;
    public Var<bool> CurvedPath = true;

    /// <summary>How many times it is shown; below zero, for ever.</summary>
    public Var<int> TimesToLoop = 0;
    public Var<bool> Wait = true;

    bool _isSkippable;

    protected override void Enter()
    {
        if (Tracing.Begin(this, PathFollowerObject, PathParent, CurvedPath.Value, demoOnly: true) is not { } follower)
        {
            Finish();
            return;
        }
        follower.TraceLineActive(false);
        follower.StartEndPointsActive(false);
        follower.Demo(int.Max(-1, TimesToLoop.Value), OnComplete);
        SetSkippable(true);
        GlobalEventManager.Instance?.Skip += OnSkip;
        if (!Wait.Value) Finish();
    }

    protected override void Exit() => StopWaiting();

    void OnSkip(object? sender, EventArgs e) => OnComplete();

    void OnComplete()
    {
        StopWaiting();
        if (Wait.Value) Finish();
    }

    void StopWaiting()
    {
        GlobalEventManager.Instance?.Skip -= OnSkip;
        SetSkippable(false);
    }

    void SetSkippable(bool isSkippable)
    {
        if (isSkippable != _isSkippable && AutomationManager.Instance.Live is { } player) player.SkipableItems += isSkippable ? 1 : -1;
        _isSkippable = isSkippable;
    }
}

/// <summary>Lets the student trace a path.</summary>
public class TracePath : MachineAction
{
    public Var<Component?>? PathFollowerObject;
    public Var<SceneObject?>? PathParent;
    public Var<bool> CurvedPath = true;

    /// <summary>Whether the path is shown first; the student can begin meanwhile.</summary>
    public Var<bool> ShouldDemo = true;
    public Var<int> TimesToLoop = 0;
    public Var<bool> Wait = true;

    /// <summary>How many seconds of play there are; no limit if it isn't above zero.</summary>
    public Var<float> TimeOutTime = -1;
    public string TimeoutEvent = "";

    PathFollower? _follower;
    Timer? _timer;

    protected override void Enter()
    {
        _follower = Tracing.Begin(this, PathFollowerObject, PathParent, CurvedPath.Value, demoOnly: false);
        if (_follower != null)
        {
            _follower.OnComplete += OnComplete;
            if (ShouldDemo.Value) _follower.Demo(int.Max(-1, TimesToLoop.Value));
            if (TimeOutTime.Value > 0) _timer = new(TimeOutTime.Value);
        }
        if (!Wait.Value || _follower == null) Finish();
    }

    protected override void Update()
    {
        if (_timer?.Tick(Clock.Delta) != true) return;
        OnComplete();
        Send(TimeoutEvent);
    }

    protected override void Exit() => StopWaiting();

    void OnComplete()
    {
        StopWaiting();
        if (Wait.Value) Finish();
    }

    void StopWaiting()
    {
        _follower.Live?.OnComplete -= OnComplete;
        _timer?.Dispose();
        _timer = null;
    }
}

/// <summary>Takes away what was drawn before.</summary>
public class ResetTracing : OneShotAction
{
    public Var<SceneObject?>? PathFollowerObject;

    protected override void Act() => PathFollowerObject?.Value.Live?.Get<PathFollower>()?.Reset();
}

static class Tracing
{
    /// <summary>Begins the tracing; null, and a word in the log, if there is nothing to trace.</summary>
    public static PathFollower? Begin(MachineAction action, Var<Component?>? tracer, Var<SceneObject?>? path, bool isCurved, bool demoOnly)
    {
        if (tracer?.Value.Live is PathFollower follower && path?.Value.Live is { Children.Count: > 0 } parent)
        {
            follower.Setup(parent, demoOnly, isCurved);
            return follower;
        }
        Log.Warning($"{action.GetType().Name} has no path to trace in {action.Machine!.Describe()}.");
        return null;
    }
}
