using NV.Engine;

namespace NV.Player;

static class SoundMeasures
{
    public static readonly Measure[] All =
    [
        new("sound: mix 10 ms from 16 sources", 0.5, "ms", MixSixteen),
        new("sound: decode speech while it plays, part of a core", 1, "%", DecodeSpeech),
    ];

    static double MixSixteen()
    {
        using var run = new SteppedRun();
        var clip = new AudioClip("measure", Buzz(1), 1, AudioMixer.Rate);
        var speaker = new SceneObject("Speaker");
        for (var i = 0; i < 16; i++)
            speaker.Add(new AudioSource { _clip = clip, _isLooping = true, _playsOnStart = true, _pitch = 0.8f + i * 0.03f });
        Scenes.Create("Measure").Add(speaker);
        var buffer = new float[2 * AudioMixer.Rate / 100];
        return Measure.Milliseconds(500, () => AudioMixer.Current.Mix(buffer));
    }

    static double DecodeSpeech()
    {
        const int seconds = 10;
        var clip = new AudioClip("measure", Buzz(seconds), 1, AudioMixer.Rate).Compress(36000);
        var samples = new float[clip.Samples];
        return Measure.Milliseconds(1, () => clip.GetSamples(samples)) / 1000 / seconds * 100;
    }

    /// <summary>Something like a voice: a tone with overtones that comes and goes.</summary>
    static float[] Buzz(int seconds)
    {
        var samples = new float[seconds * AudioMixer.Rate];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = 0.2f * MathF.Sin(i * 0.0004f) * (MathF.Sin(i * 0.02f) + 0.5f * MathF.Sin(i * 0.06f) + 0.2f * MathF.Sin(i * 0.23f));
        return samples;
    }
}
