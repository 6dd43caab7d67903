using NV.Activities.TextoYContextoIntroduccion;

namespace NV.Baker.Spanish;

static class TextoYContextoIntroduccionScene
{
    const string Word = "ratón", Alone = "Con las palabras pasa igual. «Ratón»: ¿es el animal o el de la computadora?",
        InText = "«El ratón se comió el queso». ¡Ahora lo sabes! El contexto te ayuda.";

    /// <summary>Alike as long as only a part of them is seen.</summary>
    static readonly string[] _sets =
    [
        "dragón rana cocodrilo", "sol limón queso", "tomate manzana globo", "luna queso galleta", "oso perro mono",
        "ballena delfín tiburón",
        "nube oveja hueso", "calabaza naranja zanahoria",
    ];

    /// <summary>
    /// The child guesses what is behind a keyhole, opens the door with any key, and learns that a part tells little without the rest.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity TextoYContextoIntroduccion() => Stage.Activity<TextoYContextoIntroduccion>(s =>
    {
        const float enlarged = 400;
        var play = s._gameplayFSM;
        var (thing, question, isAgain) = (play.Text("Thing"), play.Int("Question"), play.Bool("IsAgain"));
        var options = play.Declare<string[]>("Options", []);
        var picture = new Sketch();
        var (open, behind) = (picture.Thing("open", Shows.Picture), Prompts.PicturePanel(380));
        behind._picture!.Size = new(enlarged / Stage.PixelsPerUnit);
        var closeUp = new CloseUp { _picture = behind._picture.Object, _part = new Vector3(0, 70, 0) / Stage.PixelsPerUnit };
        behind.Object.Add(behind._picture.Object.CutOut(300, enlarged, 24));
        behind.Object.Add(closeUp);
        var closed = Stage.Group("Closed", picture["back"], behind.Object.At(440, 342), picture["door"]);
        var (keys, asks) = (picture.DifferentAnswers("answer", Motions.Spin), picture.Mascot.Asks("¿Qué hay detrás?", most: 200));
        var total = play.Int("ProgressTotal");
        var rounds = (Rounds)s with { Total = total, Next = null, CountAnswers = answers => new Set(answers, total) };
        var opens = keys.Ask(rounds, asks, "What is behind the door? Choose any key.",
            es: "¿Qué hay detrás de la puerta? Elige una llave.", "", "",
            new Hide(open.Object), new Show(closed), Call(s, s => s.ThingAt(question), thing),
            Call(s, s => s.IsAgain(question), isAgain), Call(closeUp, c => c.Come(isAgain)),
            Call(behind, b => b.Show(thing)), new Gather(options, play.Text("Option1"), play.Text("Option2"), play.Text("Option3")),
                Call(keys, k => k.DealAll("", thing, options)));
        opens.IsJudged = false; // who guesses makes no mistake
        opens.BeforeTell(new Hide(closed), new Show(open.Object), Call(open, o => o.Show(thing)));
        opens.AfterTell(Call(asks, a => a.Tell(thing)), new Delay(2)); // time to compare it with the guess
        var tells = Prompts.Shown(420, 250, 36);
        tells.Object.At(900, 350).IsActive = false;
        return Stage.Play(rounds with
        {
            Review = // the same with a word
            [
                new("A word")
                {
                    new Hide(asks.Object, keys.Object, open.Object), new Show(tells.Object, closed), Call(behind, b => b.Hide()),
                    Call(tells, t => t.Tell(Alone)), Then("Its sentence"),
                },
                new("Its sentence")
                {
                    new Hide(closed), new Show(open.Object), Call(open, o => o.Show(Word)), Call(tells, t => t.Tell(InText)), Then("End"),
                },
            ],
        }, picture.Mascot, opens.In([open, closed, keys, picture.Mascot, asks])).Append(tells.Object);
    }, Questionnaire.OfDatasets(_sets.Select(set => set.Split(' ').Select(thing => new TextoYContextoIntroduccionQuestionData
    {
        CloseUpOptions = thing,
    }).ToArray())).With([Word, Alone, InText]), skills: "");
}
