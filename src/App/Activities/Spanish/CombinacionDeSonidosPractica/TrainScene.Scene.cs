namespace NV.Baker.Spanish;

/// <summary>Words whose parts come by train.</summary>
static class TrainScene
{
    public static readonly Convoy Train = new("toy-engine", ["toy-car#=46C283", "toy-car#=A58CFF"], Height: 104, Left: 268,
        TextSize: 0.42f, Motions.Becomes("toy-station-happy"), "¿Qué palabra forma el tren?",
        "Listen to the train. Which word does it make?", "Escucha el tren. ¿Qué palabra forma?") { Up = (246, 190) }; // into the station

    /// <summary>The track of the station, for trains that run elsewhere.</summary>
    public static SceneObject Rails()
    {
        var track = Art.Picture("background-train-station#track").Named("Rails");
        track.Get<Sprite>()!.Order = -99;
        track.Add(new PlaceBeyond { _isRow = true });
        return track;
    }

    /// <summary>
    /// Makes an introduction in which the cars of a train are tapped from the first to the last, and what they say makes a word.
    /// </summary>
    /// <param name="list">The variable with the parts.</param>
    /// <param name="whole">The word, where the data say it; else the parts are joined.</param>
    public static IEnumerable<SceneObject> Tap(DatasetScript script, string list, Var<string> skill, Var<string>? whole = null)
    {
        const float Height = 168, Rails = 612, Cars = 3;
        var play = script._gameplayFSM;
        Var<string[]> parts = play.Declare<string[]>(list, []);
        var word = whole ?? play.Text("Word");
        var cars = Boards.Signs("train-car-grape", Height, right: Motions.Becomes("train-car-light"),
            layout: Layouts.InARow(Rails, Height) with { HasShadows = false });
        var (mascot, rounds) = (Cast.Mascot(), Rounds.OverAll(script));
        var taps = cars.AskInOrder(rounds, mascot.Asks("Toca los vagones en orden.").WithPicture(),
            "Tap the cars from the first to the last. They make this word:", "Toca los vagones en orden. Forman esta palabra:", skill, word,
            parts, whole == null ? [new Join(parts, word)] : []);
        cars._isMixed = false;
        return Stage.Play(rounds, mascot, taps.In(Art.Picture("train-engine", Height).At(Stage.MiddleX - Cars / 2 * Height - Height * 2 / 3,
            Rails - Height / 2)));
    }
}
