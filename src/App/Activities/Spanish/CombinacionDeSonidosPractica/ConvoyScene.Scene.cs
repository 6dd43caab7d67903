using NV.Activities.CombinacionDeSonidosPractica;

namespace NV.Baker.Spanish;

/// <summary>What brings the parts of a word, one behind the other, and how it is asked about.</summary>
/// <param name="Cars">One look in several colours.</param>
/// <param name="Left">Where it halts.</param>
/// <param name="TextSize">As a part of the height of a car.</param>
/// <param name="Arrived">What happens where the right picture is.</param>
sealed record Convoy(string Engine, Picture[] Cars, float Height, float Left, float TextSize, Motion Arrived,
    string Question, string English, string Spanish)
{
    /// <summary>How far below the middle of a car its text stands, as a part of the car's height.</summary>
    public float TextBelow { get; init; }

    /// <summary>The length, in cars, of what shows the whole word; that of its parts, if left out.</summary>
    public float? JoinedLength { get; init; }

    /// <summary>Whether it goes on with the whole word, and is seen from the side; otherwise its parts turn with their way.</summary>
    public bool StaysJoined { get; init; }

    /// <summary>How far up its way bends to the right picture, and where it ends.</summary>
    public required (float Bend, float End) Up { get; init; }
}

/// <summary>Words whose parts come one behind the other.</summary>
static class ConvoyScene
{
    /// <summary>
    /// All that an activity needs in which a convoy brings the parts of a word, each on a car, and the child taps the picture of the word:
    /// the cars join, and all drive there. The other pictures are those of other questions, unless this one names some.
    /// </summary>
    /// <param name="picture">Has a station for each answer.</param>
    public static IEnumerable<SceneObject> Blend<T>(ConvoyPractice<T> script, Sketch picture, int mostParts, Convoy convoy)
        where T : new()
    {
        const float Y = 508, Overlap = 5, Dots = 18;
        var (height, left) = (convoy.Height, convoy.Left);
        var engine = Art.Of(convoy.Engine, height);
        float engineWidth = WidthOf(engine), width = WidthOf(Art.Of(convoy.Cars[0].Name, height)) - Overlap;
        var play = script._gameplayFSM;
        Var<string> skill = play.Text("SkillName"), word = play.Text("TargetWord");
        Var<string[]> words = play.Declare<string[]>("Words", []);
        var color = play.Int("Color");

        script._singleCarSprites = script._doubleCarSprites = script._tripleCarSprites = convoy.Cars;
        script._singleCars = [.. Enumerable.Range(0, mostParts).Select(i => Car(i, 1))];
        (script._doubleCar, script._tripleCar) = (Car(0, convoy.JoinedLength ?? 2), Car(0, convoy.JoinedLength ?? 3));
        SceneObject cars = Stage.Group("Cars", script._singleCars),
            joined = Stage.Group("Joined", script._doubleCar, script._tripleCar),
            all = Stage.Group("Convoy", engine, cars, joined).At(left + engineWidth / 2, Y);
        foreach (var later in (SceneObject[])[joined, .. script._singleCars.Skip(3)]) later.IsActive = false; // until a question needs it
        var (here, far) = (all.LocalPosition, new Vector3(11, 0, 0));

        var (mascot, stations) = (picture.Mascot, picture.Answers("answer", convoy.Arrived, shows: Shows.Picture).Standing());
        var (corner, straight) = (left - 62, left + 52);
        Vector3[] bend = [.. Bend((straight, Y), (corner, Y), (corner, 420)), .. Bend((corner, 420), (corner, 334), (straight, 334))],
            branch = [.. Bend((410, 334), (540, 334), (540, convoy.Up.Bend)), Stage.OnScreen(540, convoy.Up.End)];
        var drive = new ConvoyDrive
        {
            _stations = stations, _cars = cars, _joined = joined, _staysJoined = convoy.StaysJoined,
            _convoy = [engine, .. convoy.StaysJoined ? [script._doubleCar, script._tripleCar] : script._singleCars],
            _rails = [Stage.OnScreen(1480, Y), .. bend, .. branch], _branch = branch.Length, _whistle = "whistle",
            _dots = [.. Enumerable.Range(0, (int)Dots).Select(_ => Art.Shaped("Dot", new(12, 12, 6, Colors.White)))],
        };
        foreach (var dot in drive._dots) dot.IsActive = false;
        return
        [
            Stage.Group("Dots", drive._dots), all,
            .. Stage.Blend(script, mascot, mascot.Asks(convoy.Question, BubbleAt.Above, 205, above: 50), drive, stations,
                convoy.English, convoy.Spanish, skill, play.Thing("Cars", cars),
                deal:
                [
                    Call(drive, d => d.Return()), new MoveTo { Target = all, Position = here + far, IsLocal = true, Seconds = 0 },
                    new Pick(play.Declare("Colors", script._singleCarSprites.Select((_, i) => i).ToArray()), null, color),
                    Call(script, s => s.SetCarSpritesAndText(color)),
                    Call(script, s => s.Others, words), Call(stations, p => p.DealAmong(skill, word, words)),
                    new MoveTo { Target = all, Position = here, IsLocal = true, After = 0.1f, Seconds = 0.9f, Ease = Ease.OutQuad },
                ],
                tell: [Call(drive, d => d.Leave())], picture: picture, wrong: Call(drive, d => d.Whistle())),
        ];

        SceneObject Car(int before, float length)
        {
            var text = Texts.Fitting(height * convoy.TextSize, length * width - height * 0.44f);
            text.Beside(0, convoy.TextBelow * height).Add(new SmartText());
            var car = Art.Of(convoy.Cars[0].Name, height).Beside(engineWidth / 2 - Overlap + (before + length / 2) * width, 0);
            var look = car.Get<Sprite>()!;
            look.Size = look.Size with { X = (length * width + Overlap) / Stage.PixelsPerUnit };
            car.Add(text);
            return car;
        }

        static float WidthOf(SceneObject thing) => thing.Get<Sprite>()!.Size.X * Stage.PixelsPerUnit;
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
}
