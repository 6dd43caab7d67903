using Xunit;
using static NV.Engine.Tests.TestSounds;

namespace NV.Engine.Tests;

public sealed class AudioMixerTests : IDisposable
{
    sealed class Ear : IAudioOutput
    {
        public bool IsTaking { get; set; } = true;
        public bool IsAwake { get; set; }
        public void Wake() => IsAwake = true;
        public void Dispose() { }
    }

    readonly SteppedRun _run = new();
    readonly AudioSource _source = new();
    readonly Ear _ear = new();

    public AudioMixerTests()
    {
        AudioMixer.Current.Connect = _ => _ear;
        Scenes.Create("Test").Add(new SceneObject("Speaker") { _source });
    }

    public void Dispose() => _run.Dispose();

    static float[] Listen(int samples)
    {
        var output = new float[2 * samples];
        for (var at = 0; at < output.Length; at += 480) AudioMixer.Current.Mix(output.AsSpan(at, Math.Min(480, output.Length - at)));
        return [.. output.Where((_, i) => i % 2 == 0)];
    }

    [Fact]
    public void What_is_heard_is_the_clip()
    {
        _source.Clip = Tone(0.1);
        _source.Play();
        Assert.True(_ear.IsAwake);
        Assert.Equal([.. Samples(_source.Clip), .. new float[200]], Listen(5000));
        Assert.True(_source.IsPlaying); // until the next frame begins
        _run.Frame();
        Assert.False(_source.IsPlaying);
    }

    [Theory]
    [InlineData(24000, 1, 220), InlineData(48000, 2, 440), InlineData(32000, 0.5f, 110)]
    public void Other_rates_and_pitches_are_smooth(int rate, float pitch, double heard)
    {
        (_source.Clip, _source.Pitch, _source.Loop) = (Tone(1, 220, rate: rate), pitch, true);
        _source.Play();
        var expected = Samples(Tone(1, heard));
        var output = Listen(47000);
        Assert.True(Loudness([.. output.Zip(expected, (a, b) => a - b)]) < 0.001);
    }

    [Fact]
    public void Nothing_clicks()
    {
        // Whatever happens, no two neighbouring samples lie further apart than in the tone itself, or a little more.
        (_source.Clip, _source.Loop) = (Tone(0.5, 100), true);
        _source.Play();
        List<float> output = [.. Listen(25000)];
        void Then(Action change)
        {
            change();
            output.AddRange(Listen(1111));
        }
        Then(_source.Pause);
        Then(_source.Resume);
        Then(() => _source.Volume = 0.2f);
        Then(() => _source.Mute = true);
        Then(() => (_source.Mute, _source.Volume) = (false, 1));
        Then(() => AudioMixer.IsPaused = true);
        Then(() => AudioMixer.IsPaused = false);
        Then(() => _source.Time = 0.123f);
        Then(_source.Stop);
        Assert.True(output.Zip(output.Skip(1), (a, b) => Math.Abs(a - b)).Max() < 0.015);
        Assert.Equal(0, output[^1]);
    }

    [Fact]
    public void Many_loud_sounds_stay_within_bounds()
    {
        for (var i = 0; i < 8; i++) _source.PlayOnce(Tone(0.1));
        Assert.InRange(Listen(4800).Max(Math.Abs), 0.9, 1);
    }

    [Fact]
    public void The_frames_take_over_from_an_output_that_fails()
    {
        _source.Clip = Tone(1);
        _source.Play();
        _run.Play(2);
        Assert.Equal((0, true), (_source.Time, _source.IsPlaying));
        Listen(24000);
        _ear.IsTaking = false;
        _run.Play(0.25);
        Assert.Equal(0.75, _source.Time, 1e-4);
        _run.Play(0.25);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void Nobody_records_in_a_run_without_a_microphone()
    {
        Assert.Empty(Microphone.Devices);
        Assert.Null(Microphone.Start(null, 120, 12000));
        Assert.False(Microphone.IsRecording);
        Microphone.End();
    }

    [Fact]
    public void The_level_falls_when_a_recording_hears_no_more()
    {
        using var run = new SteppedRun(new() { Voice = [0.5f] });
        Microphone.Start(null, 1, 12000);
        run.Play(0.9);
        Assert.Equal(0.5f, Level());
        run.Play(2);
        Assert.Equal((0, true), (Level(), Microphone.IsRecording));

        static float Level()
        {
            var heard = new float[100];
            Microphone.GetLatest(heard);
            return heard.Average();
        }
    }
}
