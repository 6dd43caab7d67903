using Xunit;
using static NV.Engine.Tests.TestSounds;

namespace NV.Engine.Tests;

public sealed class AudioSourceTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly AudioSource _source = new();
    readonly SceneObject _object;

    public AudioSourceTests() => Scenes.Create("Test").Add(_object = new SceneObject("Speaker") { _source });

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(1, 1, 60), InlineData(1, 2, 30), InlineData(0.1, 1, 6), InlineData(0.105, 1, 7)]
    public void A_sound_ends_on_time_without_a_device_and_while_the_game_stands_still(double seconds, float pitch, int frames)
    {
        Clock.Scale = 0;
        (_source.Clip, _source.Pitch) = (Tone(seconds), pitch);
        _source.Play();
        Assert.True(_source.IsPlaying);
        for (var i = 1; i < frames; i++) _run.Frame();
        Assert.True(_source.IsPlaying);
        Assert.Equal((frames - 1) / 60f * pitch, _source.Time, 1e-4);
        _run.Frame();
        Assert.False(_source.IsPlaying);
        Assert.Equal(0, _source.Time);
    }

    [Fact]
    public void What_is_heard_when_the_machine_falls_asleep_goes_on_when_it_wakes()
    {
        _source.Clip = Tone(2);
        _source.Play();
        _run.Play(1);
        _run.Frame(60);
        Assert.True(_source.IsPlaying);
        Assert.InRange(_source.Time, 1, 1.3);
    }

    [Fact]
    public void Pausing_keeps_the_position_and_stopping_resets_it()
    {
        var clip = Tone(2);
        _source.Time = 0.5f;
        _source.Clip = clip;
        Assert.Equal(0.5f, _source.Time);
        _source.Play();
        _run.Play(0.5);

        _source.Pause();
        Assert.False(_source.IsPlaying);
        _run.Play(0.5);
        _source.Clip = clip;
        Assert.Equal(1, _source.Time, 1e-4);
        _source.Play();
        _run.Play(0.5);
        Assert.Equal(1.5, _source.Time, 1e-4);

        _source.Time = 0.25f;
        Assert.Equal((0.25f, true), (_source.Time, _source.IsPlaying));
        _source.Play();
        Assert.Equal(0, _source.Time);
        _run.Play(0.5);
        _source.Clip = Tone(1);
        Assert.Equal((0, false), (_source.Time, _source.IsPlaying));
        _source.Play();
        _run.Play(0.5);
        _source.Stop();
        Assert.Equal((0, false), (_source.Time, _source.IsPlaying));
        _source.Resume();
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void One_shots_overlap_without_becoming_the_clip()
    {
        _source.PlayOnce(Tone(0.5));
        _run.Play(0.25);
        _source.PlayOnce(Tone(0.5), 0.5f);
        Assert.Null(_source.Clip);
        _run.Play(0.25);
        Assert.True(_source.IsPlaying);

        _source.Pause();
        _run.Play(1);
        Assert.False(_source.IsPlaying);
        _source.Resume();
        Assert.True(_source.IsPlaying);
        _run.Play(0.25);
        Assert.False(_source.IsPlaying);

        _source.PlayOnce(Tone(0.5));
        _source.PlayOnce(Tone(0.5));
        _source.Stop();
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void A_loop_goes_on_and_everything_can_be_held()
    {
        (_source.Clip, _source.Loop) = (Tone(0.4), true);
        _source.Play();
        _run.Play(1);
        Assert.Equal((0.2, true), (Math.Round(_source.Time, 3), _source.IsPlaying));
        AudioMixer.IsPaused = true;
        _run.Play(0.5);
        Assert.Equal((0.2, true), (Math.Round(_source.Time, 3), _source.IsPlaying));
    }

    [Fact]
    public void A_source_that_is_off_stops()
    {
        (_source.Clip, _source.PlayOnStart) = (Tone(5), true);
        Assert.False(_source.IsPlaying);
        _object.IsActive = false;
        _source.Play();
        Assert.False(_source.IsPlaying);
        _object.IsActive = true;
        Assert.True(_source.IsPlaying);
        _source.IsOn = false;
        Assert.False(_source.IsPlaying);
        _source.IsOn = true;
        _source.Clip!.Destroy();
        _run.Frame();
        Assert.False(_source.IsPlaying);
        _source.Play();
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void The_output_can_be_measured()
    {
        _source.Clip = new("steps", [.. Enumerable.Repeat(0.5f, 24000), .. Enumerable.Repeat(0f, 24000)], 1, 48000);
        _source.Volume = 0.5f;
        var output = new float[1024];
        _source.Play();
        _run.Play(0.25);
        _source.GetOutput(output);
        Assert.Equal(0.25, Loudness(output), 1e-6);
        _run.Play(0.5);
        _source.GetOutput(output);
        Assert.Equal(0, Loudness(output));
    }
}
