using NVEAutomation;

namespace NV.Actions.Engine;

/// <summary>Sets an animator going and, if wanted, waits until the clip that this leads to has played or somebody skips it.</summary>
public abstract class AnimationAction : MachineAction
{
    /// <summary>An animator that needs longer to get somewhere never will, and must not hold up the child.</summary>
    const float MostSeconds = 10;

    public Var<bool> Wait = true;

    Animator? _animator;
    Routine? _routine;
    float _left, _patience;

    protected abstract string EventWhenOver { get; }

    /// <summary>Sets the animator going, and waits until the awaited clip plays.</summary>
    protected abstract IEnumerator<Wait> Begin(Animator animator);

    /// <summary>Shows how it ends, since somebody doesn't want to see the rest.</summary>
    protected abstract void ShowEnd(Animator animator);

    protected void Run(Animator animator) => _routine = Start(Play(animator));

    protected override void Exit() => _routine?.Stop();

    /// <summary>Whether there is still something to wait for before an animator has arrived.</summary>
    protected bool IsOnItsWay(Animator animator, bool hasArrived)
    {
        if (hasArrived || !IsShown(animator)) return false;
        if ((_patience -= Clock.Delta) > 0) return true;
        Log.Warning($"The animator of '{animator.Object.Path}' stays in '{animator.StateName}'; {Machine!.Describe()} goes on.");
        return false;
    }

    IEnumerator<Wait> Play(Animator animator)
    {
        (animator.IsOn, _animator, _patience) = (true, animator, MostSeconds);
        foreach (var wait in Begin(animator)) yield return wait;
        if (Wait.Value && IsShown(animator))
        {
            _left = animator.State?.Length ?? 0;
            GlobalEventManager.Instance?.Skip += Interrupt;
            AutomationManager.Instance?.SkipableItems += 1;
            try
            {
                for (; _left > 0 && IsShown(animator); _left -= Clock.Delta) yield return NV.Engine.Wait.Frame;
            }
            finally
            {
                GlobalEventManager.Instance?.Skip -= Interrupt;
                AutomationManager.Instance?.SkipableItems -= 1;
            }
        }
        Send(EventWhenOver);
        Finish();
    }

    void Interrupt(object? sender, EventArgs e)
    {
        _left = 0;
        if (IsShown(_animator)) ShowEnd(_animator!);
    }

    static bool IsShown(Animator? animator) => animator.Live is { Object.IsActiveInScene: true };
}
