using NV.Activities.AlphabetQuizScript;

namespace NV.Baker.English;

static class AlphabetQuizScene
{
    const string Skill = "Letters";

    /// <summary>
    /// The child taps the kite with the letter that it hears, which then flies away, and shows whether it knows its letters.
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
        var kites = Stage.Signs("kite", 330, right: Stage.FlyAway, layout: Stage.Floating(feet: 590, step: 290), waiting: Stage.Stroll);
        var (mascot, rounds) = (Stage.LiveMascot(), new Rounds
        {
            Play = play, First = 0, Total = total, SetUp = dataset => Call(script, s => s.RetrieveLettersFromJson(dataset), all),
            CountAnswers = answers => Call(script, s => s.TargetCount, answers),
        });
        return Stage.Activity("sky", script, play, Questionnaire.OfList(Questions()), Stage.Play(rounds, mascot,
            kites.Ask(rounds, mascot.Asks("Which kite has this letter?"), "Tap the kite with the letter", es: "Toca la cometa con la letra",
                Skill, letter, Call(script, s => s.LettersOf(question), letters), new Pick(letters, 0, letter),
                Call(kites, k => k.DealAll(Skill, letter, letters)))), skills: Skill);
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
