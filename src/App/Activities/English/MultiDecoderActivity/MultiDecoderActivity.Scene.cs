namespace NV.Baker.English;

static class MultiDecoderActivityScene
{
    /// <summary>A robot toasts words syllable by syllable, and the child taps the picture: it learns to read long words part by part.</summary>
    [Recipe("2-3", Trains.Words)]
    static Activity MultiDecoderActivity() => Stage.Activity<MultiDecoderActivity>("diner", s =>
    {
        var robot = Stage.Source("toast-robot", 290, x: 390, feet: 604);
        return Decoding.Decode(s, Stage.LiveMascot(), robot, Stage.PartsOf(robot, most: 3, width: 420, isUsedUp: false, Stage.Paper, 390, 264),
            Stage.Signs("picture-plate", 180, Stage.Becomes("picture-plate-served"), layout: Stage.Spots((730, 360), (1000, 360), (865, 560)),
                shows: Shows.Picture),
           
            "Tap the robot.", "The robot has a word for you, part by part.", "Toca el robot. Tiene una palabra para ti, parte por parte.");
    });
}
