namespace NV.Baker.English;

static class RecognizeLettersScene
{
    /// <summary>The child picks every apple with the letter that it hears, whose worm then leaves, and learns to know letters.</summary>
    [Recipe("K", Trains.Letters)]
    static Activity RecognizeLettersScript()
    {
        var play = new StateMachine("Gameplay");
        var script = new RecognizeLettersScript();
        Var<string> letter = play.Text("Letter"), name = play.Text("LetterName");
        var apples = Stage.Signs("fruit-apple", 170, right: LosesWorm, layout: InRows, count: 12);
        apples.Writable();
        var all = Stage.Group("Letters", Enumerable.Range(0, 6).Select(_ => Stage.Passage("", 76, alignment: TextAlignment.Center).Object))
            .At(640, 196).Scaled(0.6f);
        var (mascot, rounds) = (Stage.LiveMascot(), new Rounds
        {
            Play = play, SetUp = dataset => Call(script, s => s.InitDatasetLetters(all!, dataset)), First = 0,
            CountAnswers = answers => Call(script, s => s.GetNumberOfQuestions(), answers), Total = play.Int("AnswersInAll"),
            Next = _ => Call(script, s => s.ArrangeLetters(apples.Object!)),
        });
        return new("RecognizeLettersScript", datasets: "1-16", skills: "Letters", dealt: "1-4,9-12")
        {
            Stage.Background("meadow"), script, play, Stage.Panel(500, 56, 28).At(640, 196), all,
            Stage.Play(rounds, mascot, apples.AskForAll(rounds, mascot.Asks("Find all four."), "Find all four apples with the letter",
                es: "Busca las cuatro manzanas con la letra", "Letters", name, Call(script, s => s.GetTarget(), letter),
                Call(script, s => s.GetLetterAudio(letter), name))),
        };
    }

    static Layout InRows => new(count => [.. Enumerable.Range(0, count).Select(i => new Spot(240 + i % 6 * 160, i < 6 ? 406 : 596))],
        HasShadows: false);

    static IEnumerable<ClipKeys> LosesWorm(Moving apple)
    {
        var worm = Stage.Picture("worm", 64).Beside(44, -52);
        apple.Body.Add(worm);
        return [new ScaleKeys(worm, (0, 1), (0.5f, 0)), .. Stage.Hop(apple)];
    }
}
