namespace NV.Baker;

/// <summary>What every sound goes through before it is a clip. All of it works on one channel.</summary>
static class Waveform
{
    /// <summary>How loud speech is on average while it sounds; effects and music stay below it.</summary>
    public const float SpeechLevel = 0.1f;

    const float HighestPeak = 0.9f;

    /// <summary>Changes how many samples a second has, with nothing audible lost or added.</summary>
    public static float[] Resample(float[] samples, int from, int to)
    {
        if (from == to) return samples;
        const int taps = 48;
        var divisor = (int)System.Numerics.BigInteger.GreatestCommonDivisor(from, to);
        int up = to / divisor, down = from / divisor;
        var cutoff = Math.Min(1, to / (double)from) * 0.96;
        var filter = new float[up * taps];
        for (var phase = 0; phase < up; phase++)
            for (var tap = 0; tap < taps; tap++)
            {
                var x = tap - taps / 2 + 1 - phase / (double)up;
                var window = Math.Pow(Math.Cos(Math.PI * x / taps), 2);
                filter[phase * taps + tap] =
                    (float)(window * cutoff * (x == 0 ? 1 : Math.Sin(Math.PI * x * cutoff) / (Math.PI * x * cutoff)));
            }
        var result = new float[(int)((long)samples.Length * up / down)];
        for (var i = 0; i < result.Length; i++)
        {
            var at = (long)i * down;
            var first = (int)(at / up) - taps / 2 + 1;
            var factors = filter.AsSpan((int)(at % up) * taps, taps);
            var sum = 0f;
            for (var tap = Math.Max(0, -first); tap < taps && first + tap < samples.Length; tap++) sum += factors[tap]
                * samples[first + tap];
            result[i] = sum;
        }
        return result;
    }

    /// <summary>Brings what sounds, pauses left out, to an average level.</summary>
    public static void Even(Span<float> samples, int rate, float level)
    {
        var levels = Levels(samples, rate / 50);
        if (levels.Length == 0) return;
        var threshold = levels.Max() * 0.2f;
        var loud = levels.Where(each => each >= threshold).Select(each => each * each).DefaultIfEmpty().Average();
        var peak = 0f;
        foreach (var sample in samples) peak = Math.Max(peak, Math.Abs(sample));
        if (peak == 0) return;
        var gain = Math.Min(level / MathF.Sqrt(loud), HighestPeak / peak);
        foreach (ref var sample in samples) sample *= gain;
    }

    /// <summary>Whether most of a sound is as high as that of s or f.</summary>
    public static bool IsHiss(ReadOnlySpan<float> samples)
    {
        float sum = 0, change = 0;
        for (var i = 1; i < samples.Length; i++)
        {
            sum += samples[i] * samples[i];
            change += (samples[i] - samples[i - 1]) * (samples[i] - samples[i - 1]);
        }
        return change > 0.05f * sum;
    }

    /// <summary>Makes both ends of a sound softer.</summary>
    public static void Fade(Span<float> samples, int rate, double fadeIn = 0.006, double fadeOut = 0.03)
    {
        int rising = Math.Min(samples.Length, (int)(rate * fadeIn)), falling = Math.Min(samples.Length, (int)(rate * fadeOut));
        for (var i = 0; i < rising; i++) samples[i] *= Ease(i / (float)rising);
        for (var i = 0; i < falling; i++) samples[^(i + 1)] *= Ease(i / (float)falling);
    }

    static float Ease(float part) => 0.5f - 0.5f * MathF.Cos(MathF.PI * part);

    /// <summary>The loudness of each stretch of that many samples.</summary>
    static float[] Levels(ReadOnlySpan<float> samples, int size)
    {
        var levels = new float[samples.Length / size];
        for (var i = 0; i < levels.Length; i++)
        {
            var sum = 0f;
            foreach (var sample in samples.Slice(i * size, size)) sum += sample * sample;
            levels[i] = MathF.Sqrt(sum / size);
        }
        return levels;
    }
}
