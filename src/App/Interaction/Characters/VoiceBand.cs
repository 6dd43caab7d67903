namespace NV.Animation;

/// <summary>Measures how loud a source is within a range of pitches, from what it has put out last.</summary>
static class VoiceBand
{
    const int SAMPLES = 256, FMAX = 20000;

    /// <summary>Loudness counts from the least to the most of these, as logarithms.</summary>
    const float Quietest = -10, Loudest = -2;

    static readonly float[] _window = [.. Enumerable.Range(0, 2 * SAMPLES).Select(Window)];

    public static float LoudnessOf(AudioSource source, float low, float high)
    {
        if (source.Clip.Live is not { Rate: > 0 and var rate }) return 0;
        low = Math.Clamp(low, 20, FMAX);
        high = Math.Clamp(high, low, FMAX);
        Span<float> heard = stackalloc float[2 * SAMPLES];
        source.GetOutput(heard);
        for (var i = 0; i < heard.Length; i++) heard[i] *= _window[i];
        int first = (int)(low * SAMPLES / FMAX), last = Math.Min((int)(high * SAMPLES / FMAX), SAMPLES - 1);
        var sum = 0f;
        for (var bin = first; bin <= last; bin++) sum += Strength(heard, MathF.Tau * bin * FMAX / SAMPLES / rate);
        return (Math.Clamp(MathF.Log(sum / (last - first + 1)), Quietest, Loudest) - Quietest) / (Loudest - Quietest);
    }

    /// <summary>How much there is of one pitch, given as the angle by which it turns from one sample to the next.</summary>
    static float Strength(ReadOnlySpan<float> values, float turn)
    {
        if (turn > MathF.PI) return 0; // higher than the sound can hold
        var factor = 2 * MathF.Cos(turn);
        float before = 0, last = 0;
        foreach (var value in values) (before, last) = (last, value + factor * last - before);
        return MathF.Sqrt(Math.Max(0, last * last + before * before - factor * last * before));
    }

    /// <summary>Fades both ends out, so that one pitch doesn't count as its neighbours; all together make 1.</summary>
    static float Window(int i)
    {
        const float A = 0.35875f, B = 0.48829f, C = 0.14128f, D = 0.01168f;
        var turn = MathF.Tau * i / (2 * SAMPLES);
        return (A - B * MathF.Cos(turn) + C * MathF.Cos(2 * turn) - D * MathF.Cos(3 * turn)) / (A * 2 * SAMPLES);
    }
}
