using System.Text.RegularExpressions;
using NV.Activities.PalabrasYSorpresas;

namespace NV.Baker.Spanish;

static partial class PalabrasYSorpresasScene
{
    const string Skill = "Vocabulario";
    const float PadSize = 184, BoxSize = 100;

    /// <summary>The sentences, with brackets around the words that pictures stand for.</summary>
    static readonly string[] _sentences =
    [
        "El [perro] lleva la [pelota] al [árbol].", "La [abeja] va de la [flor] a su [casa].",
        "El [ratón] lleva un [queso] en su [barco].", "La [rana] mira la [luna] y una [estrella].",
        "El [oso] come [miel] con una [cuchara].", "La [tortuga] con [sombrero] toca la [guitarra].",
        "El [león] busca la [llave] del [castillo].", "El [elefante] viaja en [cohete] a la [luna].",
    ];

    /// <summary>
    /// A crayon draws a picture, and the child taps its word. Then the picture stands for that in a sentence, which is read in the end:
    /// the child learns that a word is as good as a picture.
    /// </summary>
    [Recipe("K-1", Trains.Vocabulary)]
    static Activity PalabrasYSorpresas()
    {
        var play = new StateMachine("Gameplay");
        Var<string[]> words = play.Declare<string[]>("wordTexts", []), articles = play.Declare<string[]>("articleTexts", []);
        play.Declare<float[]>("cuePoints", []);
        Var<float> startX = play.Float("crayonStartX"), endX = play.Float("crayonEndX"), curY = play.Float("crayonCurY"),
            endY = play.Float("crayonEndY");
        Var<string> word = play.Text("Word"), answer = play.Text("Answer"), whole = play.Text("Sentence");

        var sentence = Texts.Passage("", 46, 900);
        sentence.TextComponent.LineSpacing = 1.43f;
        var written = Texts.Passage("", 42).Within(900, 116);
        foreach (var text in (SmartText[])[sentence, written]) text.Object.Add(new CuePointHighlighter());
        var inWords = Paper.Card(Stage.WidestCard, 148, 36, written.Object).Reads().At(640, 524);
        inWords.IsActive = false;
        var boxes = Enumerable.Range(1, 3).Select(Box).ToArray();
        foreach (var box in boxes) box.IsActive = false; // until the sentence says where
        var pad = Prompts.PicturePanel(PadSize);
        var drawing = pad.Object.Child("Picture")!;
        var mask = new SpriteMask();
        drawing.Get<Sprite>()!.MaskInteraction = MaskInteraction.InsideMask;
        var crayon = new Crayon { _mask = mask };
        pad.Object.Add(new SceneObject("Mask") { mask });
        var held = Art.Of("crayon", 74).Turned(134);
        pad.Object.Add(new SceneObject("Crayon") { crayon, held });
        crayon.Object.LocalPosition = new(0, 0, -1);
        crayon.Object.LocalScale = default;

        var script = new PalabrasYSorpresas
        {
            _json = "questions", _gameplayFSM = play, _sentence = sentence, _sentenceBoxes = boxes, _iconMask = mask.Object,
            _sentenceIcons = [.. boxes.Select(box => box.GetBelow<StateMachine>(withInactive: true)!)],
        };
        var (mascot, speech) = (Cast.Mascot(), Paper.Speech("Toca la palabra del dibujo."));
        var board = Boards.Phrases(3, 230, 104, isRow: true);
        var clip = play.Declare<AudioClip?>("WordClip");
        board.Spoken();
        var choice = Exercises.Choice(play, board, [Skill], [Call(board, b => b.DealAll(Skill, answer, articles))],
            [Call(pad, p => p.Clip, clip), .. Voice.Asks(play, "Tap the word of the drawing:", es: "Toca la palabra del dibujo:", clip)]);
        choice.Next = "Put";
        var rounds = Rounds.OverList(play, dataset => Call(script, s => s.SetupDataset(dataset)), words);
        play.States = States.OneAfterTheOther(rounds with
        {
            Review =
            [
                new("Told")
                {
                    new Hide(pad.Object, board.Object), new Show(inWords), Call(script, s => s.PointAt(-1)),
                    Call(script, s => s.Sentence, whole), Call(written, w => w.SetText(whole, true)),
                    Voice.Say("Listen to the sentence.", es: "Escucha la oración."), Then("Read"),
                },
                new("Read")
                {
                    script._sentenceIcons.Select(icon => new Send("Read", icon)), Call(script, s => s.ReadSentence()), Then("End"),
                },
            ],
        }, mascot, isTest: false,
        [
            new("Load") { Call(script, s => s.LoadSentence()), Then("Lay out") },
            new("Lay out") { Call(script, s => s.SetupSentence()), new Show([.. boxes]), Then("Next") },
        ], (question, number) =>
        [
            new("Deal")
            {
                new Pick(words, question, word), new Pick(articles, question, answer), Call(board, b => b.Clear()),
                Call(crayon, c => c.Begin()), Call(script, s => s.PointAt(question)), Call(pad, p => p.Show(word)), Then("Measure"),
            },
            new("Measure") { new Show(drawing), Call(script, s => s.SetupCrayonDrawPoints(drawing)), Then("Draw") },
            new("Draw") { Call(crayon, c => c.Draw(startX, endX, curY, endY)), Then("Show") },
            .. States.Attempts(play, mascot, choice, number, isTest: false),
            new("Put") { Call(script, s => s.PutIntoSentence(drawing, question)), Then("Following") },
        ]);
        return Stage.Activity("chalk-yard", script, play, Questionnaire.OfDatasets(_sentences.Select(line => new[] { Question(line) })),
        [
            mascot.Object, speech.Object, Paper.Card(Stage.WidestCard, 236).At(640, 290), sentence.Object.Reads().At(640, 290), .. boxes,
            pad.Object.At(266, 520), board.Object.At(738, 520), inWords,
        ], Skill);
    }

    /// <summary>A place for a picture in the sentence, and the picture, which lights up while its word is said.</summary>
    static SceneObject Box(int number)
    {
        var machine = new StateMachine($"Picture {number}");
        Var<float> before = machine.Float("highlightWait1"), during = machine.Float("highlightWait2");
        var light = Paper.Panel(BoxSize, BoxSize, 24, "#FFDF7E").Named("Light");
        light.IsActive = false;
        var icon = new SceneObject("Picture") { new Sprite { Size = new Vector2(BoxSize * 0.84f / Stage.PixelsPerUnit) }, machine };
        icon.IsActive = false;
        machine.States =
        [
            new("Wait") { On("Read", "Before") },
            new("Before") { new Delay(before), Then("Light") },
            new("Light")
            {
                new Show(light), new ScaleTo { Target = icon, Scale = new Vector3(1.16f), Seconds = 0.1f }, new Delay(during),
                Then("After"),
            },
            new("After") { new Hide(light), new ScaleTo { Target = icon, Seconds = 0.1f }, Then("Wait") },
        ];
        var ring = Paper.Ring(BoxSize + 8, BoxSize + 8, 26);
        ring.IsActive = false;
        var shown = Stage.Group("Around the line", Dragging.EmptyGap(BoxSize, BoxSize), light, ring, icon).Beside(0, -44);
        return Stage.Group($"Box {number}", shown);
    }

    static PalabrasYSorpresasQuestionData Question(string sentence)
    {
        var words = Bracketed.Matches(sentence).Select(word => word.Groups[1].Value).ToArray();
        return new()
        {
            Word1 = words[0], Word1WithArticle = WithArticle(words[0]), Word2 = words[1], Word2WithArticle = WithArticle(words[1]),
            Word3 = words[2], Word3WithArticle = WithArticle(words[2]), RebusSentence = Bracketed.Replace(sentence, "$1"),
        };
    }

    static string WithArticle(string word) => $"{Table.Of("words").First(row => row["es"] == word)["es_article"]} {word}";

    [GeneratedRegex(@"\[(.+?)\]")]
    private static partial Regex Bracketed { get; }
}
