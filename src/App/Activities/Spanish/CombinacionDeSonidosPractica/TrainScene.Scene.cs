using NV.Activities.CombinacionDeSonidosPractica;


namespace NV.Baker.Spanish;

/// <summary>Words whose parts come by train.</summary>
static class TrainScene
{
    static readonly Picture[] _cars = ["toy-car#=46C283", "toy-car#=A58CFF"];

    /// <summary>
    /// All that an activity needs in which a train brings the parts of a word, each on a car, and the child taps the picture of the word:
    /// the cars join, and the train drives to its station. The other pictures are those of other questions.
    /// </summary>
    /// <param name="picture">Has a station for each answer.</param>
    public static IEnumerable<SceneObject> Blend<T>(TrainPractice<T> script, Sketch picture, int mostParts) where T : new()
    {
        const float Left = 268, Y = 508, Overlap = 5, Dots = 18;
        float height = mostParts > 3 ? 104 : 128, engineWidth = height * 190 / 130, width = height * 216 / 130 - Overlap;
        var play = script._gameplayFSM;
        Var<string> skill = play.Text("SkillName"), word = play.Text("TargetWord");
        Var<string[]> words = play.Declare<string[]>("Words", []);
        var color = play.Int("Color");

        script._singleCarSprites = script._doubleCarSprites = script._tripleCarSprites = _cars;
        script._singleCars = [.. Enumerable.Range(0, mostParts).Select(i => Car(i, 1))];
        (script._doubleCar, script._tripleCar) = (Car(0, 2), Car(0, 3));
        SceneObject engine = Art.Of("toy-engine", height), cars = Stage.Group("Cars", script._singleCars),
            joined = Stage.Group("Joined", script._doubleCar, script._tripleCar),
            train = Stage.Group("Train", engine, cars, joined).At(Left + engineWidth / 2, Y);
        foreach (var later in (SceneObject[])[joined, .. script._singleCars.Skip(3)]) later.IsActive = false; // until a question needs it
        var (here, far) = (train.LocalPosition, new Vector3(11, 0, 0));

        var (mascot, stations) = (picture.Mascot, picture.Answers("answer", Motions.Becomes("toy-station-happy"), shows: Shows.Picture)
            .Standing());
        Vector3[] bend = [.. Bend((320, 508), (206, 508), (206, 420)), .. Bend((206, 420), (206, 334), (320, 334))],
            branch = [.. Bend((410, 334), (540, 334), (540, 246)), Stage.OnScreen(540, 190)]; // into the station
        var drive = new TrainDrive
        {
            _stations = stations, _train = [engine, .. script._singleCars], _cars = cars, _joined = joined,
            _rails = [Stage.OnScreen(1480, Y), .. bend, .. branch],
            _branch = branch.Length, _whistle = "whistle",
            _dots = [.. Enumerable.Range(0, (int)Dots).Select(_ => Art.Shaped("Dot", new(12, 12, 6, Colors.White)))],
        };
        foreach (var dot in drive._dots) dot.IsActive = false;
        return
        [
            Stage.Group("Dots", drive._dots), train,
            .. Stage.Blend(script, mascot, mascot.Asks("¿Qué palabra forma el tren?", BubbleAt.Above, 205, above: 50), drive, stations,
                "Listen to the train. Which word does it make?", "Escucha el tren. ¿Qué palabra forma?", skill, play.Thing("Cars", cars),
                deal:
                [
                    Call(drive, d => d.Return()), new MoveTo { Target = train, Position = here + far, IsLocal = true, Seconds = 0 },
                    new Pick(play.Declare("Colors", script._singleCarSprites.Select((_, i) => i).ToArray()), null, color),
                    Call(script, s => s.SetCarSpritesAndText(color)),
                    Call(script, s => s.AllTexts("TargetWord"), words), Call(stations, p => p.DealAmong(skill, word, words)),
                    new MoveTo { Target = train, Position = here, IsLocal = true, After = 0.1f, Seconds = 0.9f, Ease = Ease.OutQuad },
                ],
                tell: [Call(drive, d => d.Leave())], picture: picture, wrong: Call(drive, d => d.Whistle())),
        ];

        SceneObject Car(int before, int length)
        {
            var text = Texts.Fitting(height * 0.42f, length * width - height * 0.44f);
            text.Add(new SmartText());
            var car = Art.Of(_cars[0].Name, height).Beside(engineWidth / 2 - Overlap + (before + length / 2f) * width, 0);
            var look = car.Get<Sprite>()!;
            look.Size = look.Size with { X = (length * width + Overlap) / Stage.PixelsPerUnit };
            car.Add(text);
            return car;
        }
    }

    /// <summary>Rails as the place has them, which leave straight for the corner and round it.</summary>
    static IEnumerable<Vector3> Bend((float X, float Y) from, (float X, float Y) corner, (float X, float Y) to)
    {
        const int Steps = 8;
        return Enumerable.Range(0, Steps + 1).Select(step =>
        {
            float t = step / (float)Steps, a = (1 - t) * (1 - t), b = 2 * t * (1 - t), c = t * t;
            return Stage.OnScreen(a * from.X + b * corner.X + c * to.X, a * from.Y + b * corner.Y + c * to.Y);
        });
    }

    /// <summary>The track of the station, for trains that run elsewhere.</summary>
    public static SceneObject Rails()
    {
        var track = Art.Picture("background-train-station#track").Named("Rails");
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
        var cars = Boards.Signs("train-car", Height, right: Motions.Becomes("train-car-light"),
            layout: Layouts.InARow(Rails, Height) with { HasShadows = false });
        var (mascot, rounds) = (Cast.Mascot(), Rounds.OverAll(script));
        var taps = cars.AskInOrder(rounds, mascot.Asks("Toca los vagones en orden.").WithPicture(),
            "Tap the cars from the first to the last. They make this word:", "Toca los vagones en orden. Forman esta palabra:", skill, word,
            parts, new Join(parts, word));
        cars._isMixed = false;
        return Stage.Play(rounds, mascot, taps.In(Art.Picture("train-engine", Height).At(Stage.MiddleX - Cars / 2 * Height - Height * 2 / 3,
            Rails - Height / 2)));
    }
}
