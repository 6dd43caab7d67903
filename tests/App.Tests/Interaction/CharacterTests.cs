using System.Numerics;
using NV.Actions.Character;
using NV.Animation;
using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public sealed class CharacterTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly Scene _scene = Scenes.Create("Test");

    public void Dispose() => _run.Dispose();

    static void AssertNear(Vector3 expected, Vector3 actual) => Assert.InRange(Vector3.Distance(expected, actual), 0, 1e-3f);

    [Theory]
    [InlineData(50, 0, 0.1f, 0)]
    [InlineData(0, 50, 0, 0.05f)]
    [InlineData(50, 50, 0.0707f, 0.0354f)]
    [InlineData(0.02f, 0.03f, 0.02f, 0.03f)]
    public void An_eye_follows_within_its_rim_and_rests_without_a_target(float x, float y, float pupilX, float pupilY)
    {
        SceneObject pupil = new("pupil") { LocalPosition = new(1, 1, 0) },
            target = _scene.Add(new SceneObject { LocalPosition = new(x + 3, y + 1, 0) });
        var eye = new SpriteCharacterEyeMovement { Pupil = pupil, xLookMaximum = 0.1f, YLookMaximum = 0.05f };
        _scene.Add(new SceneObject("eye") { LocalPosition = new(2, 0, 0) }).Add(pupil);
        pupil.Add(eye);
        _scene.Perform(new SetLookTarget { EyeTrackingObject = pupil, TargetObject = target }, new SetLookTarget());
        _run.Frame();
        eye.SetLookAtTarget(null);
        for (var i = 0; i < 3; i++) // it must not flicker
        {
            _run.Frame();
            AssertNear(new(1 + pupilX, 1 + pupilY, 0), pupil.LocalPosition);
        }
        for (var visit = 0; visit < 2; visit++) _scene.Perform(new ClearLookTarget { EyeTrackingObject = pupil }, new ClearLookTarget());
        _run.Frame();
        Assert.Equal(new Vector3(1, 1, 0), pupil.LocalPosition);
    }

    [Fact]
    public void Pupils_go_to_the_rim_by_distance()
    {
        SceneObject pupil = new("pupil"), target = _scene.Add(new SceneObject { LocalPosition = new(1.25f, 0, 0) });
        _scene.Add(new SceneObject("eye") { new Pupil_Controller { Pupils = [pupil], PupilTarget = target, DistanceToEdgeOfEye = 0.2f },
            pupil });
        _run.Frame();
        Assert.Equal(0.1f, pupil.LocalPosition.X, 1e-4f);
    }

    [Fact]
    public void A_blink_runs_through_its_pictures_there_and_back()
    {
        var pictures = Enumerable.Range(0, 4).Select(i => new Picture(new Texture(8, 8)) { Name = i.ToString() }).ToArray();
        var frames = new PictureFrames { _frames = pictures };
        var blink = new BlinkControllerSpriteAnim { BlinkAnimation = frames, BlinkTime = 0.2f, MinTimeBetweenBlinks = 0,
            MaxTimeBetweenBlinks = 0 };
        _scene.Add(new SceneObject("eyes") { new Sprite(), frames, blink });
        var shown = "";
        for (var i = 0; i < 18; i++, _run.Frame())
            if (!shown.EndsWith(frames.Frame.ToString())) shown += frames.Frame;
        Assert.Equal("012321" + "0", shown);
        blink.IsOn = false;
        Assert.Equal(0, frames.Frame);
    }

    [Fact]
    public void A_mouth_opens_by_steps_with_a_voice_and_rests_when_that_ends()
    {
        var voice = new AudioClip("voice", 8000, 1, 8000);
        voice.SetSamples((float[])[.. Enumerable.Range(0, 8000).Select(i => i < 4000 ? MathF.Sin(i * MathF.Tau * 470 / 8000) : 0)]);
        var mouths = Enumerable.Range(0, 5).Select(i => new Picture(new Texture(8, 8)) { Name = i.ToString() }).ToArray();
        var (mouth, source) = (new SpriteLipSync { _sprites = mouths, _syncMap = Ease.Linear }, new AudioSource { Clip = voice });
        var thing = _scene.Add(new SceneObject("mouth") { new Sprite(), mouth, source });
        _run.Frame();
        Assert.Equal((false, "0"), (mouth.IsOn, Shown()));
        Assert.Equal((2, 2, 4), (mouth.Evaluate(0.5f), mouth.Evaluate(0.625f), mouth.Evaluate(0.875f)));
        source.Play();
        mouth.SetSource(source);
        var shown = "";
        for (var i = 0; i < 70; i++, _run.Frame())
            if (!shown.EndsWith(Shown())) shown += Shown();
        Assert.Equal("0123" + "43210", shown);

        string Shown() => thing.Get<Sprite>()!.Picture!.Name;
    }

    [Fact]
    public void Followers_ease_towards_their_target_on_a_rail_or_turning()
    {
        var target = _scene.Add(new SceneObject { LocalPosition = new(5, 3, 0) });
        var rail = new MoveOnRailTowardsTarget { Target = target, RailDirection = new(2, 0, 0), Drag = 1.5f };
        var look = new LookAtTarget { Target = target };
        SceneObject slider = _scene.Add(new SceneObject { rail }), turner = _scene.Add(new SceneObject { look });
        Assert.Equal(0.99f, rail.Drag);
        rail.Drag = 0;
        _run.Play(1);
        AssertNear(new Vector3(5, 0, 0), slider.Position);
        AssertNear(Vector3.Normalize(target.Position), turner.Forward);
        target.LocalPosition = new(0, 0, -4);
        look.LookAtTargetInstantly();
        AssertNear(-Vector3.UnitZ, turner.Forward);
    }
}
