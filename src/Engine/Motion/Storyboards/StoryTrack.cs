using System.Collections;

namespace NV.Engine;

/// <summary>Clips, one after another. They move the object of the track; a director may choose another object for it.</summary>
public class StoryTrack : IEnumerable<StoryClip>
{
    internal string _name = "";
    internal SceneObject? _target;
    internal List<StoryClip> _clips = [];

    internal StoryTrack() { }
    public StoryTrack(string name, SceneObject? target = null) => (_name, _target) = (name, target);

    public string Name => _name;
    public SceneObject? Target => _target.Live;
    public float Seconds => _clips.Count == 0 ? 0 : _clips.Max(static clip => clip.End);

    public void Add(float at, StoryClip clip)
    {
        clip._at = at;
        _clips.Add(clip);
    }

    public void Add(float at, AnimationClip clip) => Add(at, new MotionClip(clip));

    public IEnumerator<StoryClip> GetEnumerator() => _clips.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
