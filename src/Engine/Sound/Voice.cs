namespace NV.Engine;

/// <summary>
/// One clip that sounds once; its source starts a new voice each time. <see cref="Mix"/>, <see cref="Skip"/> and
/// <see cref="Take"/> are called under the mixer's lock; the rest belongs to the main thread.
/// </summary>
sealed class Voice(AudioSource source, AudioClip clip, double from, float volume, bool mayLoop)
{
    /// <summary>Positions add up from frame times; less than this part of a sample is no difference.</summary>
    const double Tolerance = 1e-3;

    readonly ClipReader _reader = new(clip);
    double _at = from;
    float _gain = from > 0 ? 0 : float.NaN; // a clip's own beginning is not faded in
    volatile bool _isPaused, _isStopped, _isAtEnd;
    ClipReader? _meter;
    float[] _measured = [];

    /// <summary>How far it has played, in samples, as the mixer knew it at the start of the frame.</summary>
    public double Position { get; private set; } = from;

    /// <summary>Whether it has ended or was stopped.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether it has ended by itself.</summary>
    public bool HasEnded => _isAtEnd && !_isStopped;

    public bool IsPaused { get => _isPaused; set => _isPaused = value; }

    public bool IsPlaying => !IsOver && !_isPaused;

    public AudioClip Clip => clip;

    /// <summary>Whether nothing of it can be heard until somebody calls a method.</summary>
    public bool IsQuiet => _isAtEnd || ((_isPaused || _isStopped) && _gain is 0 or float.NaN);

    public void Stop()
    {
        _isStopped = true;
        IsOver = true;
    }

    /// <summary>Updates what the main thread sees in this frame. False once the voice has ended and can be dropped.</summary>
    /// <param name="isHeard">Whether a stopped voice still has to fade out.</param>
    public bool Take(bool isHeard)
    {
        if (clip.IsDestroyed) _isStopped = true;
        Position = _at;
        if (_isAtEnd || _isStopped) IsOver = true;
        return !_isAtEnd && !(_isStopped && (IsQuiet || !isHeard));
    }

    /// <summary>Moves on without being heard.</summary>
    public void Skip(double seconds)
    {
        if (!_isPaused && !_isStopped) Advance(seconds * clip.Rate * source.Pitch);
    }

    /// <summary>Adds what sounds next to interleaved stereo.</summary>
    /// <param name="scratch">Room for the clip's samples; grows as needed.</param>
    public void Mix(Span<float> output, int rate, ref float[] scratch)
    {
        if (IsQuiet) return;
        var count = output.Length / 2;
        var step = clip.Rate * (double)source.Pitch / rate;
        var target = _isPaused || _isStopped ? 0 : source.Loudness * volume;
        var gain = float.IsNaN(_gain) ? target : _gain;
        var change = (target - gain) / count; // spread over the block, so that no change of volume clicks

        // One sample before and two after each position, for a smooth curve through four.
        var channels = clip.Channels;
        var first = (int)_at - 1;
        var needed = ((int)(_at + step * (count - 1)) + 3 - first) * channels;
        if (scratch.Length < needed) scratch = new float[needed];
        Read(first, scratch.AsSpan(0, needed));

        var right = channels > 1 ? 1 : 0;
        for (var i = 0; i < count; i++, gain += change)
        {
            var at = _at + i * step;
            var sample = (int)at;
            var t = (float)(at - sample);
            var around = scratch.AsSpan((sample - 1 - first) * channels, 3 * channels + 1 + right);
            output[2 * i] += gain * Between(around, channels, t);
            output[2 * i + 1] += gain * Between(around[right..], channels, t);
        }
        _gain = target;
        Advance(count * step);
    }

    /// <summary>Adds the last values that led up to the position.</summary>
    public void AddLatest(Span<float> values)
    {
        var channels = clip.Channels;
        if (_measured.Length < values.Length * channels) _measured = new float[values.Length * channels];
        (_meter ??= new(clip)).Read((int)Position - values.Length, _measured.AsSpan(0, values.Length * channels));
        var gain = source.Volume * volume;
        for (var i = 0; i < values.Length; i++) values[i] += gain * _measured[i * channels];
    }

    bool IsLooping => mayLoop && source.Loop;

    void Advance(double samples)
    {
        _at += samples;
        if (_at < clip.Samples - Tolerance) return;
        if (IsLooping && clip.Samples > 0) _at = Math.Max(0, _at % clip.Samples);
        else _isAtEnd = true;
    }

    void Read(int from, Span<float> samples)
    {
        _reader.Read(from, samples);
        // After the end of a loop comes its beginning.
        for (var at = clip.Samples - from; IsLooping && clip.Samples > 0 && at * clip.Channels < samples.Length; at += clip.Samples)
            _reader.Read(0, samples[(at * clip.Channels)..]);
    }

    static float Between(ReadOnlySpan<float> samples, int channels, float t)
    {
        float a = samples[0], b = samples[channels], c = samples[2 * channels], d = samples[3 * channels];
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }
}
