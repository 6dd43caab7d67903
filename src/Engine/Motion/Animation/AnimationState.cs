using System.Collections;

namespace NV.Engine;

/// <summary>
/// A clip that an animator plays, and what leads on from there: <c>new("rolling", roll) { On("restart", "still") }</c>. Without a
/// clip, everything is at rest.
/// </summary>
public sealed class AnimationState : IEnumerable
{
    internal string _name = "";
    internal AnimationClip? _clip;
    internal float _speed = 1, _blend;
    internal List<When> _ways = [];
    internal List<AnimationBehaviour> _behaviours = [];

    internal AnimationState() { }

    /// <param name="blend">For how many seconds things glide from where they were to where the clip has them.</param>
    public AnimationState(string name, AnimationClip? clip = null, float speed = 1, float blend = 0) => (_name, _clip, _speed, _blend) =
        (name, clip, speed, blend);

    public string Name => _name;
    public AnimationClip? Clip => _clip;
    public float Speed => _speed;
    public float Blend => _blend;
    public IReadOnlyList<When> Ways => _ways;

    /// <summary>How many seconds the clip takes, at its own speed.</summary>
    public float Length => _clip?.Seconds ?? 0;

    public void Add(When way) => _ways.Add(way);
    public void Add(AnimationBehaviour behaviour) => _behaviours.Add(behaviour);

    IEnumerator IEnumerable.GetEnumerator() => _ways.GetEnumerator();
}

/// <summary>Something that happens whenever an animator enters a state, or as long as it is there.</summary>
public abstract class AnimationBehaviour
{
    protected internal virtual void Entered(Animator animator) { }
    protected internal virtual void Updated(Animator animator) { }
}
