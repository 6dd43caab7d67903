/*
 * Builds a scene of speaking characters and moving eyes. A looping storyboard moves the balloon,
 * plays the voice and shows a star, while a state machine sets the balloon as the target of one
 * pair of eyes and then starts the storyboard. A separate eye follows the pointer and blinks on
 * its own. All the eyes come from the same helper and are wired up through their child named
 * "Pupil".
 */
using NV.Animation;
using NV.Timeline;

namespace NV.Baker.Tests;

static class Characters
{
    /// <summary>
    /// Three of them speak at once, and their mouths go along; eyes follow a balloon and the pointer, others blink:
    /// <c>./run picture Characters 2 characters.png</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var balloon = Art.Picture("balloon", 110).At(300, 560);
        var (left, right, eyes) = Eyes(balloon);
        var voice = Voice.Say("Look at the balloon! It flies over the meadow and comes back again.");
        // The balloon is back at its first position after 6 seconds, so the loop starts again
        // without a jump.
        var flight = new Storyboard("Flight")
        {
            new StoryTrack("Way")
            {
                { 0, new AnimationClip("Fly") { new PositionKeys(balloon, (0, Stage.OnScreen(300, 560)), (3, Stage.OnScreen(980, 560)),
                    (6, Stage.OnScreen(300, 560))) } },
            },
            new NVAudioTrack("Voice")
            {
                { 0.2f, new NVTimelineAudio(5, new() { Clip = voice, Channel = AudioChannel.Instruction }) },
            },
            new StoryTrack("Star", Art.Picture("star", 60).At(640, 640)) { { 1, new ShownClip(2) } },
        };
        var play = new StateMachine("Play");
        play.States =
        [
            new("Begin")
            {
                new SetLookTarget { EyeTrackingObject = eyes, TargetObject = balloon },
                new PlayTimeline { DirectorGO = balloon, Timeline = flight, WrapMode = WrapMode.Loop },
            },
        ];
        // PlayTimeline names the balloon as its director object, so the Director has to be on it.
        balloon.Add(new Director());
        // The star is fetched as the target of track 2, counted from 0 in the order above; a track
        // put in before it would shift that index.
        return new("Characters")
        {
            Art.Background("meadow"), Cast.Mascot(300).Object.At(230, 220), Cast.Guide().Object.At(520, 220).Scaled(2),
            Cast.Person("teacher").Object.At(800, 220).Scaled(2), Follows(), left, right, eyes, balloon, flight.Tracks[2].Target!,
            play,
        };
    }

    /// <summary>Two eyes of their own object, which a machine lets follow something.</summary>
    static (SceneObject Left, SceneObject Right, SceneObject Manager) Eyes(SceneObject target)
    {
        var (left, right) = (Eye(1010), Eye(1120));
        // ToArray makes the two components once, so the object holds the same ones that the
        // manager is given.
        var movements = new[] { left, right }.Select(eye => new SpriteCharacterEyeMovement
        {
            Pupil = eye.Child("Pupil")!, xLookMaximum = 0.18f, YLookMaximum = 0.12f,
        }).ToArray();
        return (left, right, new("Eyes") { movements[0], movements[1],
            new SpriteCharacterEyeManager { _spriteCharacterEyeMovements = movements } });
    }

    /// <summary>One eye that looks at the pointer and blinks.</summary>
    static SceneObject Follows()
    {
        var eye = Eye(1065, 380);
        var lid = Paper.Panel(90, 110, 45, "#F2B77C").Beside(0, 0);
        // The lid is as large as the eye and starts hidden, so the eye begins open.
        lid.IsActive = false;
        eye.Add(lid);
        eye.Add(new Pupil_Controller { Pupils = [eye.Child("Pupil")!], PupilsTrackMouse = true, DistanceToEdgeOfEye = 0.2f });
        eye.Add(new Blink_Controller { EyeLidSprites = [lid] });
        return eye;
    }

    /// <summary>
    /// The name "Pupil" is looked up by both callers, which rely on finding it.
    /// </summary>
    static SceneObject Eye(float x, float y = 220) => Stage.Group("Eye", Paper.Panel(90, 110, 45).Beside(0, 0),
        Paper.Panel(40, 50, 20, Colors.Ink).Named("Pupil").Beside(0, 0)).At(x, y);
}
