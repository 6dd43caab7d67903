using NV.Activities.TextoYContextoIntroduccion;

namespace NV.Baker.Spanish;

static class TextoYContextoIntroduccionScene
{
    /// <summary>A word for each dataset that means two things, and a sentence that says which one.</summary>
    static readonly (string Word, string Alone, string InText)[] _words =
    [
        Word("ratón", "es el animal o el de la computadora", "El ratón se comió el queso"),
        Word("hoja", "es la del árbol o la del cuaderno", "En otoño, la hoja cayó del árbol"),
        Word("pluma", "es la del pájaro o la que escribe", "El loro perdió una pluma del ala"),
        Word("vela", "es la del pastel o la del barco", "Ana encendió la vela del pastel"),
        Word("llama", "es el animal o la del fuego", "La llama come pasto en la montaña"),
        Word("mango", "es la fruta o el de la sartén", "El mango está dulce y jugoso"),
        Word("gato", "es el animal o el que levanta autos", "El gato maúlla en la puerta"),
        Word("planta", "es la de la maceta o la del pie", "Cada mañana riego la planta"),
    ];

    /// <summary>The things of each dataset, which look alike as long as only a part of them is seen.</summary>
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
        foreach (var option in (string[])["Option1", "Option2", "Option3"]) play.Text(option);
        play.Int("ProgressTotal");
        Var<string> word = play.Text("Word"), alone = play.Text("Alone"), inText = play.Text("InText");
        var rounds = s.InOrder() with
        {
            Total = play.Int("Doors"), CountQuestions = total => Call(s, s => s.AnswersInAll, total), Next = null,
        };
        var opens = keys.Ask(rounds, asks, "What is behind the door? Choose any key.",
            es: "¿Qué hay detrás de la puerta? Elige una llave.", "", "",
            new Hide(open.Object), new Show(closed), Call(s, s => s.ThingAt(question), thing),
            Call(s, s => s.IsAgain(question), isAgain), Call(closeUp, c => c.Come(isAgain)),
            Call(behind, b => b.Show(thing)), Call(s, s => s.GuessesAt(question), options), Call(keys, k => k.DealAll("", thing, options)));
        opens.IsJudged = false; // who guesses makes no mistake
        opens.AfterJudge(new AnswerTargetOverride { All = options });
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
                    OfDataset("Words", _words.Select(known => known.Word), word),
                    OfDataset("Words alone", _words.Select(known => known.Alone), alone),
                    OfDataset("Words in texts", _words.Select(known => known.InText), inText),
                    Call(tells, t => t.Tell(alone)), Then("Its sentence"),
                },
                new("Its sentence")
                {
                    new Hide(closed), new Show(open.Object), Call(open, o => o.Show(word)), Call(tells, t => t.Tell(inText)), Then("End"),
                },
            ],
        }, picture.Mascot, opens.In([open, closed, keys, picture.Mascot, asks])).Append(tells.Object);

        Pick OfDataset(string name, IEnumerable<string> texts, Var<string> text) =>
            new(play.Declare(name, texts.ToArray()), play.Int("Dataset"), text) { First = 1 };
    }, Questionnaire.OfDatasets(_sets.Select(set => set.Split(' ').Select(thing => new TextoYContextoIntroduccionQuestionData
    {
        CloseUpOptions = thing,
    }).ToArray())).With(_words.SelectMany(known => new[] { known.Word, known.Alone, known.InText })), skills: "").SharingWords();

    static (string, string, string) Word(string word, string meanings, string sentence) => (word,
        $"Con las palabras pasa igual. «{char.ToUpperInvariant(word[0])}{word[1..]}»: ¿{meanings}?",
        $"«{sentence}». ¡Ahora lo sabes! El contexto te ayuda.");
}
