namespace NV.Engine.Tests;

static class TestSounds
{
    /// <summary>A pure tone as plain samples.</summary>
    public static AudioClip Tone(double seconds, double pitch = 440, int channels = 1, int rate = 48000, string name = "tone")
    {
        var samples = new float[(int)Math.Round(seconds * rate) * channels];
        for (var i = 0; i < samples.Length; i++) samples[i] = (float)(0.5 * Math.Sin(2 * Math.PI * pitch * (i / channels) / rate));
        return new(name, samples, channels, rate);
    }

    public static float[] Samples(AudioClip clip, int from = 0, int? count = null)
    {
        var samples = new float[(count ?? clip.Samples - from) * clip.Channels];
        clip.GetSamples(samples, from);
        return samples;
    }

    public static double Loudness(ReadOnlySpan<float> values)
    {
        var sum = 0.0;
        foreach (var value in values) sum += value * value;
        return Math.Sqrt(sum / values.Length);
    }
}
