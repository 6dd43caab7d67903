using NV.Actions.DebugActions;
using NV.Scripts.Video;

namespace NV.Baker.Tests;

static class FilmScenes
{
    /// <summary>A film is seen, held, seen again from its beginning, and followed by another.</summary>
    [Recipe]
    static Activity FilmsInTurn()
    {
        var screen = Films.Screen();
        var play = new StateMachine("Play");
        var number = play.Int("Dataset", 1);
        play.States =
        [
            new("Read") { new PopulateMediaSet { Dataset = number }, Then("Open") },
            new("Open") { new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = "Ball", ShowFirstFrame = true }, Then("Begin") },
            new("Begin") { new Play_Video { VideoPlayer = screen.Film, Wait = false }, new Delay(2), Then("Hold") },
            new("Hold") { new Pause_Video { VideoPlayer = screen.Film }, new Delay(1), Then("Again") },
            new("Again") { new Rewind_Video { VideoPlayer = screen.Film }, Then("Play") },
            new("Play") { new Play_Video { VideoPlayer = screen.Film, Volume = 0.5f }, Then("Open answer") },
            new("Open answer") { new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = "ball-said" }, Then("Answer") },
            new("Answer") { new Play_Video { VideoPlayer = screen.Film }, Then("End") },
            new("End"),
        ];
        return new Activity("FilmsInTurn", dealt: "")
        {
            Art.Background("sky"), screen.Object.At(436, 390), play,
        }.Showing(
            Films.Film("ball", "playground", "child-2", "child-1", "ball").Tells("You want to play with a ball that another child has.")
                .LeavesOut(),
            Films.Film("ball-said", "playground", "child-2", "child-1", "ball").Speaks("May I play with you?"));
    }

    /// <summary>Whether films, animations and the microphone work on this device is told to the remote log.</summary>
    [Recipe]
    static Activity DeviceChecks()
    {
        var (screen, check, ball, play) = (Films.Screen(), new DeviceCheck(), Art.Of("ball", 150).At(920, 300),
            new StateMachine("Play"));
        var animator = new Animator { Parameters = [new("rolled")] };
        animator.States = [new("roll", new AnimationClip("Roll")
        {
            new AngleKeys(ball, (0, 0), (0.7f, -360)), { 0.7f, Call(animator, a => a.SetBool("rolled", true)) },
        })];
        ball.Add(animator);
        Var<bool> films = play.Bool("Films"), animations = play.Bool("Animations"), microphone = play.Bool("Microphone");
        play.States =
        [
            new("Read") { new PopulateMediaSet(), Then("Open") },
            new("Open") { new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = "test", ShowFirstFrame = true }, Then("Film") },
            new("Film")
            {
                Call(screen.Film.Get<VideoPlayer>()!, p => p.CanVideoBePlayed(), films), new Play_Video { VideoPlayer = screen.Film },
                Then("Look"),
            },
            new("Look") { Call(animator, a => a.GetBool("rolled"), animations), Call(check, c => c.MicCheck(), microphone), Then("Tell") },
            new("Tell") { new DebugBreak(), Call(check, c => c.UpdateDeviceDetails(films, animations, microphone)), Then("End") },
            new("End"),
        ];
        return new Activity("DeviceChecks", dealt: "") { Art.Background("sky"), screen.Object.At(436, 390), ball, check, play }
            .Showing(Films.Film("test", "meadow", "teacher").Speaks("Can you see and hear me?", pitch: 1));
    }
}
