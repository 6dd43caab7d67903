using System.Collections;

namespace NV.Engine;

/// <summary>
/// How things change together, and what is called meanwhile:
/// <c>new AnimationClip("Roll") { new AngleKeys(stone, (0, 0), (0.7f, -360)), { 0.7f, Call(script, s => s.Bump()) } }</c>.
/// It is as long as its last key or call says.
/// </summary>
public sealed class AnimationClip : IEnumerable
{
    internal string _name = "";
    internal bool _isLooping;
    internal float _seconds, _frameRate = 60;
    internal List<ClipKeys> _keys = [];
    internal List<ClipCall> _calls = [];

    internal AnimationClip() { }
    public AnimationClip(string name, bool loops = false) => (_name, _isLooping) = (name, loops);

    public string Name => _name;
    public bool IsLooping => _isLooping;
    public float Seconds => _seconds;

    /// <summary>How many frames a second has, for callers that count in frames.</summary>
    public float FrameRate => _frameRate;

    public IEnumerable<CallMethod> Calls => _calls.Select(call => call.Call);

    public void Add(ClipKeys keys)
    {
        _keys.Add(keys);
        _seconds = Math.Max(_seconds, keys.Seconds);
    }

    public void Add(float at, CallMethod call)
    {
        _calls.Add(new() { At = at, Call = call });
        _seconds = Math.Max(_seconds, at);
    }

    IEnumerator IEnumerable.GetEnumerator() => _keys.GetEnumerator();

    /// <summary>Notes how all things are at rest.</summary>
    internal void Bind()
    {
        foreach (var keys in _keys) keys.Bind();
    }

    /// <param name="part">How much of the way there from where things are now.</param>
    internal void Show(float time, float part)
    {
        foreach (var keys in _keys) keys.Show(time, part);
    }

    /// <summary>Brings all things to rest, except for those that another clip moves.</summary>
    internal void Rest(float part, AnimationClip? except = null)
    {
        foreach (var keys in _keys)
            if (except == null || !except._keys.Exists(keys.IsSame)) keys.Rest(part);
    }

    /// <summary>Makes the calls that are due after one time and up to another.</summary>
    internal void Call(Component caller, float after, float until)
    {
        foreach (var call in _calls)
            if (call.At > after && call.At <= until) call.Call.Run(caller, null);
    }
}

/// <summary>A method that a clip calls by name.</summary>
sealed class ClipCall
{
    public float At;
    public CallMethod Call = null!;
}
