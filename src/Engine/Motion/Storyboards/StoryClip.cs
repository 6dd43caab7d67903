namespace NV.Engine;

/// <summary>A stretch of a storyboard's time, and what happens in it.</summary>
public abstract class StoryClip
{
    internal float _at;

    public float At => _at;
    public float End => _at + Seconds;
    public abstract float Seconds { get; }

    /// <summary>Called when the storyboard begins, or begins again.</summary>
    protected internal virtual void Prepare(Director director, SceneObject? target) { }

    /// <summary>Called in each frame within the clip, the last time with its end.</summary>
    /// <param name="before">Seconds into the clip; negative when it begins. A jump may lead right to its end.</param>
    protected internal abstract void Show(Director director, SceneObject? target, float before, float now);
}

/// <summary>Moves things by keys.</summary>
public sealed class MotionClip : StoryClip
{
    internal AnimationClip _motion = null!;

    internal MotionClip() { }
    public MotionClip(AnimationClip motion) => _motion = motion;

    public override float Seconds => _motion.Seconds;

    protected internal override void Show(Director director, SceneObject? target, float before, float now)
    {
        _motion.Show(now, 1);
        _motion.Call(director, before, now);
    }
}

/// <summary>Shows the track's object for its time, and hides it otherwise. At the storyboard's end it stays as it is.</summary>
public sealed class ShownClip : StoryClip
{
    internal float _seconds;

    internal ShownClip() { }
    public ShownClip(float seconds) => _seconds = seconds;

    public override float Seconds => _seconds;

    protected internal override void Prepare(Director director, SceneObject? target) => target?.IsActive = false;

    protected internal override void Show(Director director, SceneObject? target, float before, float now) =>
        target?.IsActive = now < _seconds || End >= director.Duration;
}
