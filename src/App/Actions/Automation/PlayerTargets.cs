using NVEAutomation;

namespace NV.Actions.Automation;

/// <summary>A way along which the auto-player drags, from one thing to another.</summary>
public class AutomationDrag : AutoPlayerAction
{
    const int FewestSteps = 5;

    public Var<SceneObject?>? A, B;
    [Output] public Var<int> Steps = FewestSteps;

    protected override void Act(AutomationManager player)
    {
        if (A?.Value is not { } from || B?.Value is not { } to)
        {
            Log.Warning("Automation Drag is missing a path!");
            return;
        }
        var steps = Steps.Value = System.Math.Max(FewestSteps, Steps.Value);
        Vector2 start = new(from.Position.X, from.Position.Y), end = new(to.Position.X, to.Position.Y);
        player.Track([.. Enumerable.Range(0, steps).Select(step => Vector2.Lerp(start, end, (float)step / steps)), end], 10);
    }
}

/// <summary>A drag that leads on, and is neither right nor wrong.</summary>
public class TrackDragableToDropZone : AutoPlayerAction
{
    public Var<SceneObject?>? Dragable, DropZone;

    protected override void Act(AutomationManager player)
    {
        if (Dragable?.Value is not { } thing) Log.Error("Invalid Dragable");
        else if (DropZone?.Value is not { } zone) Log.Error("Invalid DropZone");
        else player.Track(thing, zone, 10);
    }
}

/// <summary>Does something to a control that a student would do, and lets a frame pass.</summary>
public abstract class AutomationControlAction : MachineAction
{
    public Var<SceneObject?>? Target;

    int _frame;

    /// <summary>Does it to an object; false when there is nothing to wait for.</summary>
    protected abstract bool Act(SceneObject? target);

    protected override void Enter()
    {
        _frame = Clock.Frame;
        if (!Act(Target?.Value)) Finish();
    }

    protected override void Update()
    {
        if (Clock.Frame > _frame) Finish();
    }
}

public class AutomationToggle : AutomationControlAction
{
    public Var<bool> State = true;

    protected override bool Act(SceneObject? target)
    {
        if (target == null) Log.Warning("Automation Toggle is missing an object!");
        else if (target.Get<Toggle>() is not { } toggle) Log.Warning("Automation Toggle is missing a Toggle!");
        else if (AutomationManager.Instance is { IsOn: true })
        {
            toggle.IsChecked = State.Value;
            return true;
        }
        return false;
    }
}

public class AutomationScrollView : AutomationControlAction
{
    public Var<Vector2> Position = default(Vector2);

    protected override bool Act(SceneObject? target)
    {
        if (target?.Get<UIScrollViewHelper>() is not { } view)
        {
            Log.Warning("Automation ScrollView is missing a UIScrollViewHelper!");
            return false;
        }
        view.SetupAutomation(Position.Value);
        return true;
    }
}
