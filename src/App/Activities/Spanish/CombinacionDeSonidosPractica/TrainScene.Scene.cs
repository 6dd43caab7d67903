using static NV.Baker.Stage;

namespace NV.Baker.Spanish;

/// <summary>Words whose parts come by train.</summary>
static class TrainScene
{
    /// <summary>
    /// All that an activity needs in which a train brings the parts of a word, each on a car, and the child taps the picture of the word.
    /// Then the cars join into a long one, which leaves with the whole word. The other pictures are those of the questions around.
    /// </summary>
    /// <param name="parts">The variable with the number of parts.</param>
    public static IEnumerable<SceneObject> Blend<T>(TrainPractice<T> script, string parts, int mostParts) where T : new()
    {
        const float Height = 168, EngineWidth = Height * 4 / 3, Y = 528;
        var play = script._gameplayFSM;
        Var<string> skill = play.Text("SkillName"), word = play.Text("TargetWord");
        Var<string[]> words = play.Declare<string[]>("Words", []);
        var color = play.Int("Color");

        (script._singleCarSprites, script._doubleCarSprites, script._tripleCarSprites) = (["train-car", "train-car-grape"],
            ["train-car-double", "train-car-double-grape"], ["train-car-triple", "train-car-triple-grape"]);
        script._singleCars = [.. Enumerable.Range(0, mostParts).Select(i => Car("train-car", i, 1))];
        (script._doubleCar, script._tripleCar) = (Car("train-car-double", 0, 2), Car("train-car-triple", 0, 3));
        SceneObject cars = Group("Cars", script._singleCars), joined = Group("Joined", script._doubleCar, script._tripleCar),
            train = Group("Train", Picture("train-engine", Height), cars, joined).At(300, Y);
        foreach (var later in (SceneObject[])[joined, .. script._singleCars.Skip(3)]) later.IsActive = false; // until a question needs it
        var (here, far) = (train.LocalPosition, new Vector3(11, 0, 0));

        var (mascot, pictures) = (LiveMascot(), Choices());
        pictures.Object.At(640, 280).Scaled(0.7f);
        return
        [
            train,
            .. Stage.Blend(script, mascot, mascot.Asks("¿Qué palabra forma el tren?"), new SpokenParts(), pictures, "Listen to the train. Which word does it make?",
                "Escucha el tren. ¿Qué palabra forma?", skill, play.Thing("Cars", cars),
                deal:
                [
                    new MoveTo { Target = train, Position = here + far, IsLocal = true, Seconds = 0 },
                    new Pick(play.Declare("Colors", script._singleCarSprites.Select((_, i) => i).ToArray()), null, color),
                    Call(script, s => s.SetCarSpritesAndText(color)), new Show(cars), new Hide(joined),
                    Call(script, s => s.TextsAround("TargetWord", 3), words), Call(pictures, p => p.DealAll(skill, word, words)),
                    new MoveTo { Target = train, Position = here, IsLocal = true, After = 0.1f, Seconds = 0.9f, Ease = Ease.OutQuad },
                ],
                tell:
                [
                    new Hide(cars), new Show(joined),
                    new MoveTo { Target = train, Position = here - far, IsLocal = true, After = 1.5f, Seconds = 0.9f,
                        Ease = Ease.InQuad },
                ]),
        ];

        static SceneObject Car(string name, int before, int length)
        {
            const float Width = Height, Margin = 2 * 46 / 240f * Height;
            var text = FittingText(48, length * Width - Margin - 8).Beside(0, 5);
            text.Add(new SmartText());
            var car = Picture(name, Height).Beside(EngineWidth / 2 + (before + length / 2f) * Width, 0);
            car.Add(text);
            return car;
        }
    }

    /// <summary>The track of the station, for trains that run elsewhere.</summary>
    public static SceneObject Rails()
    {
        var track = Picture("background-train-station#track").Named("Rails");
        track.Get<Sprite>()!.Order = -99;
        return track;
    }

    /// <summary>
    /// An introduction to that: the cars of a train are tapped from the first to the last, and what they say makes a word.
    /// </summary>
    /// <param name="list">The variable with the parts; three belong to each word.</param>
    public static IEnumerable<SceneObject> Tap(DatasetScript script, string list, Var<string> skill)
    {
        const float Height = 168, Rails = 612, Cars = 3;
        var play = script._gameplayFSM;
        Var<string[]> parts = play.Declare<string[]>(list, []);
        var word = play.Text("Word");
        var cars = Signs("train-car", Height, right: Becomes("train-car-light"), layout: InARow(Rails, Height) with { HasShadows = false });
        var (mascot, rounds) = (LiveMascot(), Rounds.OverAll(script));
        var taps = cars.AskInOrder(rounds, mascot.Asks("Toca los vagones en orden.").WithPicture(),
            "Tap the cars from the first to the last. They make this word:", "Toca los vagones en orden. Forman esta palabra:", skill, word,
            parts, new Join(parts, word));
        cars._isMixed = false;
        return Stage.Play(rounds, mascot, taps.In(Picture("train-engine", Height).At(MiddleX - Cars / 2 * Height - Height * 2 / 3, Rails - Height / 2)));
    }
}
