namespace NV.Baker.Tests;

/// <summary>A word whose letters stand on things, parted by a bar.</summary>
static class Splitting
{
    [Recipe]
    static ProgramScene SplitTheFlock()
    {
        var flock = Boards.SplitThings("letter-sheep", 153, step: 119, "pasture-bar", 310);
        var play = new StateMachine("Play");
        play.States =
        [
            new("Word") { Call(flock._splitter, s => s.ChangeWord("snowman")), new Delay(1), Then("Part") },
            new("Part") { Call(flock, f => f.SplitInto("snow", "man")) },
        ];
        return new("SplitTheFlock") { Art.Background("pasture"), flock.Object.At(640, 480), play };
    }
}
