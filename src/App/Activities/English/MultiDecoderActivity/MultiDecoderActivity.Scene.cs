namespace NV.Baker.English;

static class MultiDecoderActivityScene
{
    /// <summary>A robot prints words syllable by syllable, and the child taps the picture: it learns to read long words part by part.</summary>
    [Recipe("2-3", Trains.Words)]
    static Activity MultiDecoderActivity() => Stage.Activity<MultiDecoderActivity>("workshop", s =>
    {
        var robot = Stage.Source("robot", 270, x: 330, feet: 600);
        return Decoding.Decode(s, Stage.LiveMascot(), robot, Stage.PartsOf(robot, most: 3, width: 560, isUsedUp: false, Stage.Paper),
            "Tap the robot.", "The robot has a word for you, part by part.", "Toca el robot. Tiene una palabra para ti, parte por parte.");
    });
}
