namespace NV.Animation;

/// <summary>Freezes the animation of its object while the application is paused.</summary>
public class AnimationTracker : Component
{
    static readonly PerRun<HashSet<TrackedAnimation>> _trackedAnimators = new(() => []);

    TrackedAnimation? _myAnimator;

    public static void PauseAll()
    {
        foreach (var animation in _trackedAnimators.Value)
        {
            animation.WasEnabled = animation.Enabled;
            animation.Enabled = false;
        }
    }

    public static void ResumeAll()
    {
        foreach (var animation in _trackedAnimators.Value) animation.Enabled = animation.WasEnabled;
    }

    protected override void Created()
    {
        if (Get<Animator>() is { } animator) _myAnimator = new() { AnimatorController = animator };
    }

    protected override void SwitchedOn()
    {
        if (_myAnimator != null) _trackedAnimators.Value.Add(_myAnimator);
    }

    protected override void SwitchedOff()
    {
        if (_myAnimator != null) _trackedAnimators.Value.Remove(_myAnimator);
    }
}
