namespace NV.Engine;

/// <summary>
/// Plays a clip, and any number of other clips once. Calls have their effect at once. What a sound does by itself, such as ending, is seen
/// at the start of the next frame. A source that is switched off stops, and can't play.
/// </summary>
public class AudioSource : Component
{
    const float HighestPitch = 4;

    internal AudioClip? _clip;
    internal float _volume = 1, _pitch = 1;
    internal bool _isLooping, _isMuted, _playsOnStart;

    readonly List<Voice> _extras = [];
    Voice? _main;
    double _time;

    /// <summary>The clip to play. Another one ends the one that plays and begins at 0; the same one again changes nothing.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (ReferenceEquals(_clip, value)) return;
            if (_clip is not null) _time = 0;
            _clip = value;
            _main?.Stop();
        }
    }

    /// <summary>How many seconds it is from the clip's start. Pausing keeps it, stopping and ending reset it.</summary>
    public float Time
    {
        get => (float)(Main is { } main ? main.Position / main.Clip.Rate : _time);
        set
        {
            _time = Math.Max(0, value);
            if (_clip != null && Main is { } main) Begin(main.IsPaused);
        }
    }

    /// <summary>The position in samples per channel.</summary>
    public int TimeSamples => Main is { } main ? (int)main.Position : (int)(_time * (_clip.Live?.Rate ?? 0));

    /// <summary>How loud it is, from 0 to 1.</summary>
    public float Volume { get => _volume; set => _volume = Math.Clamp(value, 0, 1); }

    /// <summary>How fast it plays, and thus how high it sounds: 1 is normal, 0 stands still.</summary>
    public float Pitch { get => Math.Clamp(_pitch, 0, HighestPitch); set => _pitch = value; }

    public bool Loop { get => _isLooping; set => _isLooping = value; }

    /// <summary>Whether the clip goes on, but isn't heard.</summary>
    public bool Mute { get => _isMuted; set => _isMuted = value; }

    /// <summary>Plays the clip whenever the source is switched on, the first time included.</summary>
    public bool PlayOnStart { get => _playsOnStart; set => _playsOnStart = value; }

    /// <summary>Whether anything plays: false as soon as everything is paused, stopped or ended.</summary>
    public bool IsPlaying => Main is { IsPlaying: true } || _extras.Exists(static extra => extra.IsPlaying);

    /// <summary>Whether the clip that played last has come to its end, and nobody has stopped it.</summary>
    internal bool HasEnded => _main is { HasEnded: true };

    internal float Loudness => _isMuted ? 0 : _volume;

    /// <summary>Plays the clip: on from where it was paused or the position was set; from the start if it is playing.</summary>
    public void Play()
    {
        if (!IsWorking || _clip == null) return;
        var goesOn = Main is { IsPaused: true };
        Resume();
        if (!goesOn) Begin();
    }

    /// <summary>Plays a clip over whatever sounds here already; it does not become the source's clip.</summary>
    public void PlayOnce(AudioClip? clip, float volume = 1)
    {
        if (!IsWorking || clip == null) return;
        _extras.RemoveAll(static extra => extra.IsOver);
        _extras.Add(new(this, clip, 0, Math.Clamp(volume, 0, 1), mayLoop: false));
        AudioMixer.Current.Add(_extras[^1]);
    }

    /// <summary>Holds all that sounds here.</summary>
    public void Pause() => SetPaused(true);

    /// <summary>Lets all go on that was paused; starts nothing.</summary>
    public void Resume() => SetPaused(false);

    /// <summary>Ends all that sounds here.</summary>
    public void Stop()
    {
        _time = 0;
        _main?.Stop();
        foreach (var extra in _extras) extra.Stop();
        _extras.Clear();
    }

    /// <summary>
    /// The last values that went out, first channel only, muted or not: 1,024 of them make a level meter. Whoever needs a
    /// spectrum computes it from these.
    /// </summary>
    public void GetOutput(Span<float> values)
    {
        values.Clear();
        if (Main is { IsPlaying: true } main) main.AddLatest(values);
        foreach (var extra in _extras)
            if (extra.IsPlaying) extra.AddLatest(values);
    }

    protected override void SwitchedOn()
    {
        if (_playsOnStart) Play();
    }

    protected override void SwitchedOff() => Stop();

    Voice? Main => _main is { IsOver: false } ? _main : null;

    void Begin(bool isPaused = false)
    {
        _main?.Stop();
        _main = new(this, _clip!, _time * _clip!.Rate, 1, mayLoop: true) { IsPaused = isPaused };
        _time = 0;
        AudioMixer.Current.Add(_main);
    }

    void SetPaused(bool isPaused)
    {
        if (_main != null) _main.IsPaused = isPaused;
        foreach (var extra in _extras) extra.IsPaused = isPaused;
    }
}
