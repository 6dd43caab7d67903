using NV.Activities.PalabrasCompuestasPractica;

namespace NV.Baker.Spanish;

static class PalabrasCompuestasPracticaScene
{
    /// <summary>A pair for each dataset; both words and what they make have to be known to children.</summary>
    static readonly (string First, string Second)[] _pairs =
    [
        ("gira", "sol"), ("salva", "vidas"), ("rompe", "cabezas"), ("salta", "montes"), ("quita", "sol"), ("balón", "mano"),
        ("rasca", "cielos"), ("video", "juego"), ("auto", "pista"), ("alta", "voz"), ("mapa", "mundi"), ("para", "sol"),
    ];

    const string Skill = "Palabras compuestas";

    static readonly string[] _wholes = [.. _pairs.Select(pair => pair.First.Replace('ó', 'o') + pair.Second)];

    /// <summary>
    /// The child lets two bumper cars with a word each drive into each other, finds the word that both make, and sees what it means.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PalabrasCompuestasPractica() => Stage.Activity<PalabrasCompuestasPractica>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> first = play.Text("firstWord"), second = play.Text("secondWord"), together = play.Text("firstWordTogether"),
            whole = play.Text("WholeWord");
        var both = play.Declare<string[]>("BothWords", []);
        var (tapped, areReady) = (play.Thing("Tapped"), play.Bool("AreReady"));
        var picture = new Sketch();
        var cars = new BumperCars
        {
            _cars = [Car("bumper-car-grape", "child-4", -290), Car("bumper-car-sun", "child-2", 290)],
            _far = 290 / Stage.PixelsPerUnit, _near = 200 / Stage.PixelsPerUnit, _touching = 140 / Stage.PixelsPerUnit,
        };
        var track = Stage.Group("Cars", cars._cars.Select(car => car.Object)).At(640, 454);
        track.Add(cars);
        WordPicture shown = Prompts.Thing("bump-burst", 310, 640, 178, Shows.Picture), word = Prompts.Written(640, 202, 250, 60, 46);
        var burst = Stage.Group("Burst", shown.Object, word.Object);
        var asks = picture.Mascot.Asks("Toca los dos autos.", most: 190);
        var signs = Boards.Labels(292, 84, (330, 230), (640, 230), (950, 230)).Spoken();
        var wholes = play.Declare("Wholes", _wholes);
        var (makes, heard) = (picture.Mascot.Asks("¿Qué palabra forman?", most: 420), Prompts.Heard());
        Rounds rounds = (Rounds)s with { Total = 1 };
        var chooses = signs.Ask(rounds, heard, "Which word do both make?", es: "¿Qué palabra forman?", Skill, "",
            new Hide(asks.Object), new Show(makes.Object, signs.Object), Call(signs, b => b.DealAmong(Skill, whole, wholes)));
        (chooses.Name, chooses.Next) = ("Choose", "Burst");
        chooses.Recalls(play, first, second);
        play.States = States.OneAfterTheOther(rounds, picture.Mascot, isTest: false, [], (_, number) =>
        [
            new("Deal")
            {
                new Hide(burst, makes.Object, signs.Object), new Show(asks.Object), Call(cars, c => c.Begin(first, second)),
                    new Gather(both, together, second),
                new Join(both, whole), Then("Ask"),
            },
            new("Ask") { Voice.Asks(play, "Tap both cars.", es: "Toca los dos autos."), Then("Wait") },
            new("Wait") { new WaitForAnyInput { ParentObject = track, StoreClickedGameObject = tapped }, Then("Drive") },
            new("Drive") { Call(cars, c => c.Drive(tapped)), new SetProgress { Value = ProgressState.Correct }, Then("Count") },
            new("Count") { Call(cars, c => c.AreReady, areReady), new If(areReady, "Both", "One"), On("Both", "Bump"), On("One", "Wait") },
            new("Bump") { Call(cars, c => c.Bump()), Then("Choose: Show") },
            .. States.Attempts(play, picture.Mascot, chooses, number, isTest: false),
            new("Burst")
            {
                new Hide(makes.Object, signs.Object), new Show(burst), Call(shown, b => b.Show(whole)), Call(word, w => w.Tell(whole)),
                    Then("Look"),
            },
            new("Look") { new Delay(1.5f), Then("Following") },
        ]);
        return [.. picture.Layers.Select(layer => layer.Thing), track, burst, asks.Object, makes.Object,
            .. chooses.Things];
    }, Questionnaire.OfDatasets(_pairs.Select(pair => new[]
    {
        new PalabrasCompuestasPracticaQuestionData { FirstWord = pair.First, SecondWord = pair.Second },
    })).With(_wholes), skills: Skill);

    /// <summary>Makes a car with a child in it, between the back and the front. The one on the right looks to the left.</summary>
    static WordPicture Car(string art, string child, float aside)
    {
        const float height = 314;
        var isRight = aside > 0;
        var word = Texts.Fitting(46, 186, 60);
        var car = Stage.Group("Car",
            Art.Of("ground-shadow", 64).Beside(0, 144), Look($"{art}#pole,back", height, 0, 0),
                Look($"{child}#!mouth-calm", 206, -16, -26),
            Look($"{child}#mouth-happy", 206, -16, -26), Look($"{art}#!pole,back", height, 0, 0), word.Beside(isRight ? 11 : -11, 103));
        car.Taps(280, height, "");
        var shown = new WordPicture { _word = word.Get<Label>()! };
        car.Beside(aside, 0).Add(shown);
        return shown;

        SceneObject Look(string art, float height, float right, float down)
        {
            var look = Art.Of(art, height);
            look.Get<Sprite>()!.FlipX = isRight;
            return look.Beside(isRight ? -right : right, down);
        }
    }
}
