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
        var dogs = picture.DifferentAnswers("answer", Stage.Turns("happy")).GoTo(Stage.Target(200, 200).At(985, 337));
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

    /// <summary>All letters, nine in a dataset, each beside others that children take for it.</summary>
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
