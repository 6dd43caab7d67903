namespace NV.Baker.English;

static class YakkityYakScene
{
    /// <summary>The letters: five in each dataset, each with two others that sound unlike it.</summary>
    static readonly string[][] _sets =
    [
        ["mst", "smb", "tml", "psr", "fmg"], ["bsf", "ltk", "nsp", "rbt", "gls"], ["dsm", "hrm", "kln", "vtg", "zpm"],
        ["eom", "iut", "ois", "uel", "jnf"],
    ];

    /// <summary>
    /// The child sees a letter and a film with its word, and taps the horn with its sound. Then it steers two yaks on parachutes to stars.
    /// It learns how letters sound.
    /// </summary>
    [Recipe("K-1", Trains.Games)]
    static Activity YakkityYak()
    {
        var play = new StateMachine("Gameplay");
        Var<int> dataset = play.Int("Dataset"), media = play.Int("int_mediaIndex"), correct = play.Int("int_correctIndex");
        Var<string> best = play.Text("string_highScore"), skill = play.Text("string_targetSkill");
        var heights = play.Declare<float[]>("array_backgroundScrollY", []);
        var sounds = play.Declare<string[]>("Sounds", []);

        var mascot = Cast.Mascot();
        var asks = mascot.Asks("Which is its sound?", most: 440);
        var horns = Boards.Signs("mountain-horn", 240, right: Motions.Becomes("mountain-horn-playing"), shows: Shows.Sound,
            layout: Layouts.Spots((400, 590), (640, 590), (880, 590)));
        foreach (var (i, horn) in horns._cards.Index()) (horn._keepsName, horn.Object.Name) = (true, $"Box{i + 1}");

        var letter = Texts.Passage("m", 84, alignment: TextAlignment.Center);
        letter.Object.Get<Label>()!.Face = new("Andika Bold");
        SmartText score = Texts.Passage("= 0", 38), most = Texts.Passage("0", 32);
        var star = Art.Of("star", 56);
        var card = Paper.Card(290, 86, 32, star.Beside(-106, -2), score.Object.Beside(-62, -3), Art.Of("trophy", 44).Beside(46, 0),
            most.Object.Beside(94, -3)).At(972, 77);
        var surface = new SceneObject("Surface") { new BoxCollider(14, 6), new Clickable() }.At(640, 360);
        var yaks = Yaks(out var hints);
        var script = new YakkityYak
        {
            Json = "questions", _gameplayFSM = play, _lettterText = letter, _cornerScoreText = score, _boxes = horns.Object,
            _backgroundMain = surface, _yaks = yaks, _collectStarsSfx = "coin",
        };
        var flight = new YakFlight
        {
            _script = script, _horns = horns, _letter = Paper.Card(150, 130, 32, letter.Object).Reads().At(640, 232), _score = star,
            _ledge = new SceneObject("Ledge").At(178, 224), _hints = hints, _asks = asks, _caught = Art.Of("star", 70),
            _invites = Voice.Say("Hold your finger left or right of the yaks to steer them."),
            _sounds = [.. _sets.SelectMany(set => set)],
            _stars = [.. Enumerable.Range(1, 6).Select(Star)],
        };
        yaks.IsActive = flight._caught.IsActive = false;
        foreach (var one in flight._stars) one.IsActive = false;

        var exercise = Exercises.Choice(play, horns, [skill],
            show: [Call(flight, f => f.Return()), Call(asks, a => a.Show("")),
                Call(flight, f => f.SoundsOf(skill, correct), sounds), Call(horns, h => h.DealInOrder(skill, sounds, correct))],
            ask: [Call(flight, f => f.KeepSoundsUnwritten()),
                .. Voice.Asks(play, "Which horn makes the sound of this letter?", es: "¿Qué cuerno hace el sonido de esta letra?")]);
        var film = Films.Passing(925, 234, 330);
        exercise.AfterShow(Call(film, f => f.Play(play.Text("string_videoName"))));
        exercise.Tell = [Call(flight, f => f.Fly(heights))];
        var rounds = new Rounds
        {
            Play = play, SetUp = number => Call(script, s => s.Setup(number)),
            Next = question => Call(script, s => s.SetupQuestion(question)),
            Number = number => Call(script, s => s.QuestionNumber, number), First = 0, Total = play.Int("Total"),
            CountQuestions = count => Call(script, s => s.QuestionsInAll, count),
            Prepare = [new PopulateMediaSet { Dataset = dataset }],
            Introduction = [new("Best") { Call(most, m => m.SetText(best, false)), Then("Next") }],
            Review = [new("Wrap up") { Call(script, s => s.WrapUp()), Then("Best now") },
                new("Best now") { Call(most, m => m.SetText(best, false)), Then("End") }],
        };
        return Stage.Activity("high-peaks", script, play, Questions(),
            [surface, .. flight._stars, .. Stage.Play(rounds, mascot, exercise), horns.Object, yaks, flight._letter, flight._ledge, card,
                flight._caught, asks.Object, film.Object, new("Flight") { flight }])
            .Showing([.. _sets.SelectMany((set, i) => set.Select((letters, k) =>
                LetterFilms.Of($"wordVidSnd{k + 1}.{RightHorn(i, k)}", letters[..1], i + k).For(i + 1)))])
            .HelpsIn(SpokenLanguage.Spanish, ("Catch the stars!", "¡Atrapa las estrellas!"),
                (flight._invites, "Deja el dedo a la izquierda o a la derecha de los yaks para guiarlos."));
    }

    static int RightHorn(int set, int letter) => (set + letter * 2) % 3 + 1;

    static SceneObject Star(int number) => new($"RewardStar{number}") { Art.Of("star", 70),
        new CircleCollider(0.25f) { IsTrigger = true } };

    static SceneObject Yaks(out SceneObject hints)
    {
        SceneObject landing = Art.Of("yak-parachute", 300).Named("LandingYak"), jumping = Art.Of("yak-parachute-happy", 220)
            .Named("JumpingYak");
        hints = Stage.Group("Hints", Art.Icon("back", Colors.BlueColor, 76).Beside(-250, 40), Art.Icon("next", Colors.BlueColor, 76)
            .Beside(150, 40));
        return new("Yaks")
        {
            jumping.Beside(-130, 40), landing, new SceneObject("para") { new BoxCollider(2.4f, 1.3f), new Body() }.Beside(-40, 80), hints,
        };
    }

    static Questionnaire Questions() => Questionnaire.OfWhole(new YakkityYak.YakkityYakData
    {
        BackgroundScroll = [0, 370],
        Datasets = [.. _sets.Select((set, i) => new YakkityYak.YakkityYakDatasetData
        {
            Number = i + 1, TargetSoundList = [.. set.Select((_, k) => RightHorn(i, k))],
            TargetSkills = [.. set.Select(letters => $"{letters[0]} sound")],
        })],
    }).Silently().With("bdefghijklmnoprstuvz".Select(letter => $"{letter}").Append("Catch the stars!"));
}
