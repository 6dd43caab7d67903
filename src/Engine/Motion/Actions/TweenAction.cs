namespace NV.Engine;

/// <summary>Changes an object over time. It finishes with the change, also when the object is destroyed meanwhile.</summary>
public abstract class TweenAction : MachineAction
{
    /// <summary>The machine's own object if left out.</summary>
    public Var<SceneObject?>? Target;

    /// <summary>How long it waits before it begins.</summary>
    public float After;

    public Var<float> Seconds = 0.25f;
    public Ease Ease;

    /// <summary>How often it plays, −1 for ever.</summary>
    public int Times = 1;

    Tween? _tween;

    /// <summary>The change as the scene wants it, or none when the object has nothing to change.</summary>
    protected abstract Tween? Make(SceneObject target);

    protected override void Enter()
    {
        var target = Target == null ? Object : Target.Value;
        _tween = target == null ? null : Make(target)?.Delay(After).Ease(Ease).Repeat(Times);
        if (_tween != null) return;
        Log.Warning($"{GetType().Name} of {Machine!.Describe()} has nothing to change.");
        Finish();
    }

    protected override void Update()
    {
        if (_tween!.IsDone) Finish();
    }
}
