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

    /// <summary>How often it plays, −1 for ever; there and back makes two times.</summary>
    public int Times = 1;
    public bool ThereAndBack;

    /// <summary>Goes on while the game is paused.</summary>
    public bool InRealTime;

    /// <summary>Off, the action finishes at once and the change goes on by itself.</summary>
    public bool IsAwaited = true;

    Tween? _tween;

    /// <summary>The change as the scene wants it, or none when the object has nothing to change.</summary>
    protected abstract Tween? Make(SceneObject target);

    protected override void Enter()
    {
        var target = Target == null ? Object : Target.Value;
        _tween = target == null ? null : Make(target)?.Delay(After).Ease(Ease).Repeat(Times, ThereAndBack).InRealTime(InRealTime);
        if (_tween == null) Log.Warning($"{GetType().Name} of {Machine!.Describe()} has nothing to change.");
        if (_tween == null || !IsAwaited) Finish();
    }

    protected override void Update()
    {
        if (_tween!.IsDone) Finish();
    }
}
