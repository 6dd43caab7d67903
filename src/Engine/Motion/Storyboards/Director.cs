namespace NV.Engine;

/// <summary>What a director does at the end of its storyboard.</summary>
public enum WrapMode { Hold, Loop, None }

/// <summary>Plays a storyboard in game time. Stopped or ended, it leaves everything as it is.</summary>
public sealed class Director : Animated
{
    internal Storyboard? _storyboard;
    internal WrapMode _wrapMode = WrapMode.None;

    readonly Dictionary<StoryTrack, SceneObject?> _bindings = [];
    readonly List<Place> _places = [];
    float _time;

    /// <summary>One clip, and how much of it has been shown.</summary>
    sealed class Place(StoryTrack track, StoryClip clip)
    {
        public readonly StoryTrack Track = track;
        public readonly StoryClip Clip = clip;
        public float Shown = -1;
    }

    /// <summary>The storyboard that it plays; setting another one ends that.</summary>
    public Storyboard? Storyboard
    {
        get => _storyboard;
        set
        {
            if (ReferenceEquals(_storyboard, value)) return;
            Stop();
            _storyboard = value;
        }
    }

    public WrapMode WrapMode { get => _wrapMode; set => _wrapMode = value; }

    public float Duration => _storyboard?.Seconds ?? 0;

    /// <summary>Setting it jumps to that time, and shows everything as it is then. Sounds on the way there aren't played.</summary>
    public float Time
    {
        get => _time;
        set
        {
            var time = Math.Clamp(value, 0, Duration);
            if (HasBegun && time < _time) Prepare();
            _time = time;
            if (HasBegun) Show();
        }
    }

    /// <summary>Whether it has begun: from the start until it is stopped, also while it holds its end.</summary>
    public bool HasBegun { get; private set; }

    public bool IsPlaying => HasBegun && IsWorking;

    /// <summary>How fast it plays: 1 is normal, and each start sets it back.</summary>
    public float Speed { get; set; } = 1;

    public void Play()
    {
        if (_storyboard == null || HasBegun) return;
        (HasBegun, Speed) = (true, 1);
        _places.AddRange(_storyboard.Tracks.SelectMany(track => track.Select(clip => new Place(track, clip))));
        Prepare();
        Show();
    }

    public void Stop()
    {
        (HasBegun, _time) = (false, 0);
        _places.Clear();
    }

    /// <summary>Lets one track move another object than its own, for this director only.</summary>
    public void Bind(StoryTrack track, SceneObject? target) => _bindings[track] = target;

    protected override void SwitchedOff()
    {
        if (!Object.IsActiveInScene) Stop();
    }

    private protected override void Step()
    {
        if (!HasBegun) return;
        var (time, duration) = (_time + Clock.Delta * Speed, Duration);
        _time = Math.Min(time, duration);
        Show();
        if (time < duration || !HasBegun || _wrapMode == WrapMode.Hold) return; // a call may have stopped it
        if (_wrapMode == WrapMode.None || duration <= 0)
        {
            Stop();
            return;
        }
        Prepare();
        _time = time % duration;
        Show();
    }

    void Prepare()
    {
        foreach (var place in _places)
        {
            place.Shown = -1;
            place.Clip.Prepare(this, TargetOf(place.Track));
        }
    }

    void Show()
    {
        for (var i = 0; i < _places.Count; i++)
        {
            var place = _places[i];
            var (before, now) = (place.Shown, Math.Min(_time - place.Clip.At, place.Clip.Seconds));
            if (now < 0 || now == before) continue;
            place.Shown = now;
            place.Clip.Show(this, TargetOf(place.Track), before, now);
        }
    }

    SceneObject? TargetOf(StoryTrack track) => _bindings.TryGetValue(track, out var bound) ? bound.Live : track.Target;
}
