namespace NV.Baker.Spanish;

static class AEscribirPracticaScene
{
    static readonly Color[] _steps = ["#F58A4B", "#FFC53D", "#37B26C", "#2F6FED", "#7A5AF8", "#E2559B"];

    /// <summary>Where the path turns, for each theme.</summary>
    static readonly Dictionary<string, (int X, int Y)[]> _paths = new()
    {
        ["Paisaje"] = [(224, 376), (246, 181), (321, 126), (410, 200), (486, 311), (571, 352), (660, 270), (739, 158), (814, 122),
            (880, 190), (943, 279), (1021, 271), (1092, 120)],
        ["Animales"] = [(224, 140), (268, 290), (345, 356), (440, 280), (500, 160), (590, 112), (680, 170), (740, 290), (830, 356),
            (930, 300), (990, 170), (1092, 130)],
        ["Casa"] = [(224, 250), (282, 130), (370, 170), (400, 300), (500, 360), (600, 290), (640, 160), (740, 116), (830, 190), (860, 310),
            (960, 350), (1092, 240)],
    };

    /// <summary>The child writes the word that it hears by hand; a doodle walks on with each.</summary>
    [Recipe("1-2", Trains.Words)]
    static Activity AEscribirPractica() => Stage.Activity<AEscribirPractica>("crayon-paper", s =>
    {
        var play = s._gameplayFSM;
        var (mascot, word, step) = (Cast.Mascot(146).At(241, 529), s.Text(q => q.Word), play.Int("Step"));
        var asks = mascot.Asks("Escribe lo que oyes.", most: 210);
        var area = Sheet();

        s.SplineParent = Stage.Group("Paths", _paths.Select(path =>
        {
            (float, float)[] points = [.. path.Value.Select(point => ((float)point.X, (float)point.Y))];
            return Stage.Group(path.Key + " Spline",
                [Art.Rope(38, "#E9DFC8", points).At(0, 0), Art.Rope(30, "#FFFFFF", points).At(0, 0),
                .. path.Value.Select(point => new SceneObject("Point").At(point.X, point.Y))]);
        }));
        s._painted = [.. _steps.Select(color => new Line { IsInWorld = true, Width = 24 / Stage.PixelsPerUnit, Color = color })];
        s._labels = [.. _steps.Select((color, i) => Label(color, i % 2 == 0 ? -4 : 4))];
        s._sheet = area.Object;
        (s.CoinGo, s.CoinCollectSound) = (Art.Of("coin", 48).At(716, 147), "coin");
        (s._doodle, s._line) = (new(), new() { _speed = 3 });
        var doodle = Stage.Group("Doodle", Art.Of("doodle-happy", 108).Beside(0, -51));
        doodle.Add(s._doodle);
        SceneObject drawing = Writing.Drawing(140), brush = new("Brush") { s._line };

        var writes = Writing.WrittenByHand(play, area, drawing, word, [Call(asks, a => a.Show(word))],
            [Call(asks, a => a.Clip, play.Declare<AudioClip?>("WordClip")), .. Voice.Asks(play, "Write the word",
                es: "Escribe la palabra", play.Declare<AudioClip?>("WordClip"))], [new Hide(drawing)]);
        writes.AfterTell(new Add(step, 1), Call(s, s => s.ShowWord(step, word)), Call(s, s => s.DrawLineTo(step)),
            Call(s, s => s.MoveDoodleTo(step)));
        return
        [
            s.SplineParent, .. s._painted.Select(piece => new SceneObject("Painted") { piece }),
            .. s._labels.Select(label => label.Object), s.CoinGo, brush, doodle, drawing,
            .. Stage.Play(s, mascot, writes.In(mascot, asks, area.Object.Parent!.Parent!.At(872, 524))),
        ];
    }, skills: ""); // nobody judges a word that is written by hand

    static WordPicture Label(Color color, float angle)
    {
        var (word, label) = (Texts.Fitting(34, 100), new WordPicture());
        label._word = word.Get<Label>()!;
        Stage.Group("Label", Paper.Panel(116, 60, 14, color), Paper.Panel(108, 52, 11), word).Turned(angle).Add(label);
        return label;
    }

    /// <summary>Makes paper with the lines of a copybook, wide enough for a word.</summary>
    static DrawingArea Sheet()
    {
        const float width = 440, height = 110;
        var area = new DrawingArea
        {
            DrawingColor = "#2F6FED", BrushType = DrawingArea.DrawingAreaBrushType.Crayon, _brushSize = 12, _across = 4,
        };
        var sheet = new SceneObject("Sheet") { new Sprite(), area, new BoxCollider(4, 1), new Clickable() }.Reads("Paper");
        sheet.LocalScale = new(height / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit, 1);
        sheet.LocalPosition = new(0, 0, -0.1f);
        Paper.Card(width + 40, height + 30, 28, Line(-42, "#C9D7EE"), Line(-11, "#A9BEE2"), Line(29, "#8FAEF0"), Line(53, "#C9D7EE"),
            sheet);
        return area;

        static SceneObject Line(float y, Color color) => Paper.Panel(width, 3, 1, color).Beside(0, y);
    }
}
