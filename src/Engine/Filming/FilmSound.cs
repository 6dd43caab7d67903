namespace NV.Engine;

/// <summary>
/// A film's sound on its way to our own mixer. The library hands it over a little ahead; a few seconds of it lie in a clip that plays round
/// and round, in step with the pictures.
/// </summary>
sealed class FilmSound(AudioSource source)
{
    public const int Rate = 48000;

    const int Seconds = 8;

    /// <summary>How many seconds nobody notices between picture and sound, and after how many a film that stands still is silent.</summary>
    const double Tolerance = 0.15, Patience = 0.3;

    readonly AudioClip _latest = new("film", Seconds * Rate, 1, Rate);
    readonly float[] _silence = new float[Rate];
    int _count;
    double _lastPosition, _lastMove;

    public float Volume { set => source.Live?.Volume = value; }

    /// <summary>Takes new sound. The library calls it, on its thread.</summary>
    public void Add(ReadOnlySpan<short> heard)
    {
        var samples = new float[heard.Length];
        for (var i = 0; i < samples.Length; i++) samples[i] = heard[i] / (float)short.MaxValue;
        Write(samples, _count);
        _count = (_count + samples.Length) % _latest.Samples;
        Write(_silence, _count); // what comes after it is old
    }

    public void Rewind() => _count = 0;

    /// <summary>Keeps the sound together with the film, every frame.</summary>
    public void Follow(double position, bool isPlaying)
    {
        if (source == null) return;
        if (position != _lastPosition) (_lastPosition, _lastMove) = (position, Clock.RealNow);
        if (!isPlaying || Clock.RealNow > _lastMove + Patience)
        {
            if (source.Clip == _latest) source.Pause();
            return;
        }
        var due = position % Seconds;
        var off = Math.Abs(source.Time - due);
        if (source.Clip == _latest && source.IsPlaying && Math.Min(off, Seconds - off) < Tolerance) return;
        (source.Clip, source.Loop) = (_latest, true);
        source.Time = (float)due;
        if (!source.IsPlaying) source.Play();
    }

    void Write(ReadOnlySpan<float> samples, int at)
    {
        var first = Math.Min(samples.Length, _latest.Samples - at);
        _latest.SetSamples(samples[..first], at);
        _latest.SetSamples(samples[first..]);
    }
}
