using NV.Activities.AlphabetQuizScript;

namespace NV.Baker.English;

static class AlphabetQuizScene
{
    const string Skill = "Letters";

    /// <summary>
    /// The child taps the dog with the letter that it hears, which then leaps into a hoop, and shows whether it knows its letters.
    /// </summary>
    [Recipe("K", Trains.Letters, after: "RecognizeLettersScript")]
    static Activity AlphabetQuizScript()
    {
        var play = new StateMachine("Gameplay");
        var script = new AlphabetQuizScript { _json = "questions" };
        Var<string[]> all = play.Declare<string[]>("AllLetters", []), letters = play.Declare<string[]>("Letters", []);
        Var<string> letter = play.Text("Letter");
        var total = play.Int("AnswersInAll");
        var question = play.Int("Question");
        var picture = new Sketch();
        const float Leap = 0.5f;
        SceneObject hoop = picture["hoop"], half = picture["half"], light = picture["light"]; // the dog is between hoop and half
        Sprite before = half.Get<Sprite>()!, after = light.Get<Sprite>()!;
        var (dark, lit) = (before.Picture, after.Picture);
        after.Picture = null;
        picture.Mascot.With(hoop.Does(("right",
        [
            new PictureKeys(hoop.Get<Sprite>()!, (0, "dog-hoop"), (Leap, "dog-hoop-light")),
            new PictureKeys(before, (0, dark), (Leap, null)), new PictureKeys(after, (0, null), (Leap, lit)),
        ])));
        foreach (var part in (SceneObject[])[half, light]) part.LocalPosition += new Vector3(0, 0, -0.6f);
        var dogs = picture.DifferentAnswers("answer", Motions.Turns("happy"), TiltsHead).GoTo(picture.PlaceOn("hoop", 985, 337));
        var (mascot, rounds) = (picture.Mascot, new Rounds
        {
            Play = play, First = 0, Total = total, SetUp = dataset => Call(script, s => s.RetrieveLettersFromJson(dataset), all),
            CountAnswers = answers => Call(script, s => s.TargetCount, answers),
        });
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfList(Questions()), Stage.Play(rounds, mascot,
            dogs.Ask(rounds, mascot.Asks("Which dog has this letter?"), "Tap the dog with the letter", es: "Toca el perro con la letra",
                Skill, letter, Call(script, s => s.LettersOf(question), letters), new Pick(letters, 0, letter),
                Call(dogs, d => d.DealAll(Skill, letter, letters))).In(picture)), skills: Skill);
    }

    static IEnumerable<ClipKeys> TiltsHead(Moving dog)
    {
        const float NeckX = 70, NeckY = 110, End = 0.9f;
        var (right, down) = (NeckX * dog.Scale - dog.Size.X / 2, NeckY * dog.Scale - dog.Size.Y / 2);
        var head = dog.Body.Hides(Stage.Group("Head", Art.Of(dog.Name + "#head", dog.Size.Y).Beside(-right, -down)).Beside(right, down));
        return
        [
            new PictureKeys(dog.Look.Get<Sprite>()!, (0, dog.Name + "#!head"), (End, dog.Name + "#!head"), (End + 0.01f, dog.Name)),
            new ScaleKeys(head, (0, 1), (End, 1), (End + 0.01f, 0)), new AngleKeys(head, (0, 0), (0.2f, 14), (0.65f, 14), (End, 0)),
        ];
    }

    /// <summary>The letters, nine in a dataset, each beside others that children take for it.</summary>
    static IEnumerable<AlphabetQuizDataset> Questions()
    {
        const int Each = 9;
        string[] alike =
        [
            "aeo", "bdp", "ceo", "dbq", "eac", "fth", "gqy", "hnk", "ilt", "jig", "kxh", "ltk", "mnw", "nmh", "oca", "pqg", "qpg", "rnv",
            "szc", "tfl", "uvn", "vwy", "wvm", "xkz", "yvg", "zsx",
        ];
        return alike.InChanceOrder("quiz").Chunk(Each).Select((set, i) => new AlphabetQuizDataset
        {
            Dataset = i + 1, Targets = [.. set.Select(letters => new AlphabetQuizTarget
            {
                TargetLetter = letters[..1], Distractors = [.. letters[1..].Letters()],
            })],
        });
    }
}
