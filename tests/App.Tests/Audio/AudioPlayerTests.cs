using NV.Actions.Input;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public class AudioPlayerTests
{
    [Theory]
    [InlineData(1, 1)]
    [InlineData(0.05f, 0.1f)] // shorter than what counts as the end
    [InlineData(0, 0.1f)] // no clip
    public void It_tells_when_it_is_done(float length, float mostSeconds)
    {
        using var audio = new AudioFixture();
        var (player, ends) = (new AudioPlayer(), 0);
        audio.Scene.Add(new SceneObject("player") { new AudioSource { Clip = length > 0 ? AudioFixture.Clip("story", length) : null },
            player });
        player.AudioFinished += (_, _) => ends++;
        player.Reset();
        for (var time = 1; time <= 2; time++)
        {
            player.Play();
            audio.Run.Play(mostSeconds);
            Assert.Equal(time, ends);
        }
    }

    [Fact]
    public void A_slider_leads_through_the_clip_and_pauses_keep_the_place()
    {
        using var audio = new AudioFixture();
        var (camera, source, clickable) = (new Camera(), new AudioSource { Clip = AudioFixture.Clip("story", 10) }, new Clickable());
        var slider = new SceneObject("slider") { clickable };
        var player = new AudioPlayer { _sliderObject = slider, _xMin = -1, _xMax = 1 };
        var bar = new SceneObject("player") { source, player, slider };
        bar.LocalPosition = new(2, 0, 0);
        audio.Scene.Add(new SceneObject("camera") { camera });
        audio.Scene.Add(bar);
        player.Reset();
        player.Play();
        audio.Run.Play(2.5);
        Assert.Equal(-0.5f, slider.LocalPosition.X, 0.02f);

        var screen = camera.WorldToScreen(new(2.5f, 0, 0));
        var finger = new PointerEvent { Position = new(screen.X, screen.Y) };
        clickable.OnDrag(finger, force: true);
        audio.Run.Play(0.5);
        Assert.Equal((false, 0.5f), (source.IsPlaying, MathF.Round(slider.LocalPosition.X, 3)));
        GlobalEventManager.Instance!.Pause(); // the finger's end is never heard of
        audio.Run.Play(1);
        GlobalEventManager.Instance.Resume();
        audio.Run.Play(0.5);
        Assert.Equal((true, 8f), (source.IsPlaying, MathF.Round(source.Time)));

        player.Pause(true);
        GlobalEventManager.Instance.Pause();
        GlobalEventManager.Instance.Resume();
        audio.Run.Play(0.1);
        Assert.False(source.IsPlaying);
        player.Play();
        audio.Run.Play(0.1);
        Assert.Equal(8, source.Time, 0.5f);
    }

    [Fact]
    public void Things_speak_when_they_are_touched_as_they_say()
    {
        using var audio = new AudioFixture();
        var clickable = new Clickable();
        var (speaks, clicks) = (new InteractiveAudio { AudioClips = [AudioFixture.Clip("cat")], Channel = AudioChannel.SingleSound },
            new PlayAudioOnClick { AudioClip = AudioFixture.Clip("pop"), _channel = AudioChannel.LoopingSound });
        audio.Scene.Add(new SceneObject("cat") { clickable, speaks, clicks });
        speaks.InteractionMode = InteractionStates.PointerDown;
        clicks.Mode = InteractionStates.PointerUp;
        Assert.Equal(("cat", "cat pop"), (Press(), Release()));
        speaks.InteractionMode = InteractionStates.None;
        clicks.IsOn = false;
        audio.Manager.StopAll();
        Assert.Equal(("", ""), (Press(), Release()));
        audio.Scene.Add(new SceneObject("no pointer") { new InteractiveAudio() }).Get<InteractiveAudio>()!.InteractionMode =
            InteractionStates.Drag;
        Assert.Contains("You cannot have an interaction mode of Drag without a clickable component.", audio.Logged);

        string Press()
        {
            clickable.OnPointerDown(null);
            audio.Run.Play(0.1);
            return audio.Playing;
        }

        string Release()
        {
            clickable.OnPointerUp(null);
            audio.Run.Play(0.1);
            return audio.Playing;
        }
    }
}
