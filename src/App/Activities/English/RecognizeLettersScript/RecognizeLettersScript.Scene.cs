namespace NV.Baker.English;

static class RecognizeLettersScene
{
    /// <summary>
    /// The child picks every apple with the letter that a hedgehog shows, which takes them on its spines, and learns to know letters.
    /// </summary>
    [Recipe("K", Trains.Letters)]
    static Activity RecognizeLettersScript()
    {
        var play = new StateMachine("Gameplay");
        var script = new RecognizeLettersScript();
        Var<string> letter = play.Text("Letter"), name = play.Text("LetterName");
        var picture = new Sketch();
        var apples = picture.Answers("answer", Motions.Shrink(0.8f), Motions.Swing)
            .GoTo([.. new[] { (982, 424), (1064, 446), (986, 508), (1070, 530) }
                .Select(spine => picture.PlaceOn("clue", spine.Item1, spine.Item2))]);
        apples.Writable();
        apples.WithoutChecks(); // they would hide the letters
        var all = Stage.Group("Letters", Enumerable.Range(0, 6).Select(_ => Texts.Passage("", 76, alignment: TextAlignment.Center).Object));
        var card = Paper.Card(Stage.WidestCard, 190, 36, all).At(640, 270);
        card.IsActive = false;
        var hedgehog = picture.Thing("clue", right: thing => [new PictureKeys(thing.Look.Get<Sprite>()!, (0, "hedgehog-happy"))]);
        hedgehog._isSilent = true;
        hedgehog._word.MaxSize = 98 / Stage.PixelsPerFontSize;
        var (mascot, rounds) = (picture.Mascot.With(hedgehog), new Rounds
        {
            Play = play, SetUp = dataset => Call(script, s => s.InitDatasetLetters(all!, dataset)), First = 0,
            CountAnswers = answers => Call(script, s => s.GetNumberOfQuestions(), answers), Total = play.Int("AnswersInAll"),
            Next = _ => Call(script, s => s.ArrangeLetters(apples.Object!)),
        });
        var finds = apples.AskForAll(rounds, mascot.Asks("Find all four.", most: 270), "Find all four apples with the letter",
            es: "Busca las cuatro manzanas con la letra", "Letters", name, Call(script, s => s.GetTarget(), letter),
            Call(hedgehog, h => h.Show(letter)), Call(script, s => s.GetLetterAudio(letter), name)).In(picture);
        Var<SceneObject?>[] later = [.. finds.Things.Except([mascot.Object])];
        return new("RecognizeLettersScript", datasets: "1-16", skills: "Letters", tried: "1-4,9-12")
        {
            Art.Background(picture.Place), script, play, card,
            Stage.Play(rounds with
            {
                Introduction =
                [
                    new("Letters") { new Hide(later), new Show(card), Then("Invite") },
                    .. States.Told("Invite", "Say letters",
                        Voice.Introduce("Look and listen. These are the letters.", es: "Mira y escucha. Estas son las letras.")),
                    .. States.Told("Say letters", "Begin", Call(script, s => s.SayLetters(all))),
                    new("Begin") { new Hide(card), new Show(later), Then("Next") },
                ],
            }, mascot, finds),
        };
    }
}
