using NV.FSMActions.Video;

namespace NV.Baker.Tests;

static class Films
{
    /// <summary>A film is seen, held, seen again from its beginning, and followed by another.</summary>
    [Recipe]
    static Activity FilmsInTurn()
    {
        var screen = Stage.Screen();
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
            Stage.Background("sky"), screen.Object.At(436, 390), play,
        }.Showing(
            Stage.Film("ball", "playground", "child-2", "child-1", "ball").Tells("You want to play with a ball that another child has.").LeavesOut(),
            Stage.Film("ball-said", "playground", "child-2", "child-1", "ball").Speaks("May I play with you?"));
    }
}
