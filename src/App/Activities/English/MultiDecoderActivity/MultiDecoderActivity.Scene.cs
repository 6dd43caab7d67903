using Script = MultiDecoderActivity;

namespace NV.Baker.English;

static class MultiDecoderActivityScene
{
    /// <summary>
    /// A robot toasts words syllable by syllable, and the child taps the picture: it learns to read long words part by part.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity MultiDecoderActivity()
    {
        var activity = Stage.Activity<MultiDecoderActivity>(Play).SharingWords()
            .HelpsIn(SpokenLanguage.Spanish, (Voice.Say("Tap the robot."), "Toca el robot."));
        activity.SkillsIn = dataset => activity.Questions!.TextsIn(dataset, field => field == "Syllables")
            .Select(Script.GetSkillName);
        return activity;
    }

    static IEnumerable<SceneObject> Play(MultiDecoderActivity s)
    {
        const float Step = 140;
        var picture = new Sketch();
        var robot = picture.Thing("robot", right: Motions.Becomes("toast-robot-happy#!back,handL,handR"));
        var slices = new ToastedParts
        {
            _tiles = [.. Enumerable.Range(0, 3).Select(_ => Prompts.Thing("toast", 144, 640, 360).Object)], _toaster = robot.Object,
            _step = Step / Stage.PixelsPerUnit, _heardColor = Colors.Ink,
        };
        picture["slices"].Add(Stage.Group("Parts", slices._tiles));
        slices._tiles[0].Parent!.Add(slices);
        return Decoding.Decode(s, Cast.Mascot().With(robot), robot.Object.Taps("Robot"), slices,
            picture.Answers("answer", Motions.Becomes("picture-plate-served"), Droops, Shows.Picture), picture,
            "Tap the robot.", "The robot has a word for you, part by part.", "El robot tiene una palabra para ti, parte por parte.");

        // the arm that holds it does, too
        IEnumerable<ClipKeys> Droops(Moving plate) => Motions.Droop(plate.Body).Concat(plate.Feet.X switch
        {
            < 600 => Motions.Droop(picture["left"]), > 700 => Motions.Droop(picture["right"]), _ => [],
        });
    }
}
