namespace NV.Actions.Engine;

/// <summary>Puts all that an animator moves back to how its clips begin.</summary>
public class ResetAnimation : OneShotAction
{
    public Var<Animator?>? Animator;

    protected override void Act() => Reset(Animator?.Value);

    protected internal override string? ErrorCheck() => Animator == null ? "Requires an Animator Object!" : null;

    internal static void Reset(Animator? animator)
    {
        foreach (var clip in animator?.Clips ?? []) animator!.Sample(clip, 0);
    }
}

public class ResetAnimationGameObject : OneShotAction
{
    public Var<SceneObject?>? Animator;

    protected override void Act() => ResetAnimation.Reset(Animator?.Value?.Get<Animator>());

    protected internal override string? ErrorCheck() => Animator == null ? "Requires an Animator Object!" : null;
}

/// <summary>Freezes an animation as it is, or in one of its frames.</summary>
public class StopAnimation : OneShotAction
{
    public Var<Animator?>? Animator;
    public Var<bool> StopOnFrame = false;
    public Var<int> Frame = 0;

    protected override void Act()
    {
        if (Animator?.Value is not { } animator) return;
        animator.IsOn = false;
        if (StopOnFrame.Value && animator.Clips.FirstOrDefault() is { } clip) animator.Sample(clip, Frame.Value / clip.FrameRate);
    }

    protected internal override string? ErrorCheck() => Animator == null ? "Requires an Animator Object!" : null;
}

/// <summary>Waits until a clip calls the object's <see cref="AnimationEventsManager"/> with a name.</summary>
public class WaitForAnimationEvent : MachineAction
{
    public Var<SceneObject?>? AnimatorObject;
    public string EventToWaitFor = "", StateEventToCall = "";

    AnimationEventsManager? _events;

    protected override void Enter()
    {
        _events = AnimatorObject?.Value?.Get<AnimationEventsManager>();
        if (_events != null) _events.OnAnimationEvent += AnimationEvent;
        else
        {
            Log.Warning($"{Machine!.Describe()} waits for '{EventToWaitFor}' of an object that has no animation events.");
            Finish();
        }
    }

    protected override void Exit()
    {
        if (_events != null) _events.OnAnimationEvent -= AnimationEvent;
    }

    void AnimationEvent(object? sender, AnimationTriggerArgs args)
    {
        if (args.EventName != EventToWaitFor) return;
        Send(StateEventToCall);
        Finish();
    }
}
