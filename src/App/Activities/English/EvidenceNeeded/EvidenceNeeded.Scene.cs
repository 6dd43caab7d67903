using NV.Activities.EvidenceNeeded;

namespace NV.Baker.English;

static class EvidenceNeededScene
{
    static readonly (string Task, string Hint)[] _tasks =
    [
        ("Which sentence does the article prove?", "All the other sentences help to show that it is true."),
        ("Which sentence proves it with a fact?", "A fact is something that you can check."),
        ("Which sentence proves it with somebody’s words?", "Look for quotation marks."),
        ("Which sentence proves it with a number?", "Look for digits, or for a number in letters."),
    ], _inSpanish =
    [
        ("¿Qué oración se prueba en el artículo?", "Todas las demás oraciones ayudan a mostrar que es verdad."),
        ("¿Qué oración lo prueba con un hecho?", "Un hecho es algo que puedes comprobar."),
        ("¿Qué oración lo prueba con las palabras de alguien?", "Busca las comillas."),
        ("¿Qué oración lo prueba con un número?", "Busca un número, en cifras o en letras."),
    ];

    /// <summary>
    /// The student finds the topic of an article, then a fact, a quote or a number that supports it in each part, and learns to look for
    /// evidence.
    /// </summary>
    [Recipe("4-5", Trains.Texts)]
    static Activity EvidenceNeeded()
    {
        StateMachine play = new("Find evidence"), intro = new("Introduction");
        foreach (var name in (string[])["introIndex", "introLength", "sentenceIndex", "sentenceLength"]) intro.Int(name);
        intro.Text("sentence");
        foreach (var name in (string[])["totalEvidence", "totalSections", "sectionIndex", "sectionLength", "sentenceLength",
            "sentenceSection"])
            play.Int(name);
        play.Declare("sectionType", EvidenceNeededType.None);
        play.Declare("sentenceType", EvidenceNeededType.None);
        play.Text("sentence");
        Var<int> question = play.Int("Question"), place = play.Int("ClickedIndex"), sentence = play.Int("sentenceIndex"),
            steps = play.Int("AnswersInAll"), section = play.Int("Section"), kind = play.Int("Kind");
        Var<int[]> found = play.Declare<int[]>("evidenceFoundSentences", []), wrong = play.Declare<int[]>("incorrectSentenceIndicies", []);
        Var<string[]> sentences = play.Declare<string[]>("Sentences", []), right = play.Declare<string[]>("RightSentences", []),
            none = play.Declare<string[]>("None", []);
        Var<string> text = play.Text("Article"), task = play.Text("Task");
        var tapped = play.Thing("Phrase");

        var (title, author) = (Passage.PageTitle(), Passage.PageCaption());
        var picture = new Sketch();
        var press = Press();
        var page = picture.Reading((754, 72, 700, 92), press, Boards.Labels(), new(Title: title, Caption: author, HasPicture: true));
        SmartText front = page.Text.Get<SmartText>()!, back = Passage.SameBehind(front), webTitle = Texts.Passage(""),
            webAuthor = Texts.Passage(""), webText = Texts.Passage("");
        var web = Stage.Group("Web", webTitle.Object, webAuthor.Object, webText.Object);
        web.IsActive = false;
        var script = new EvidenceNeeded
        {
            Json = "questions", _introFsm = intro, _findEvidenceFsm = play, TitleText = title, AuthorText = author,
            BackHighlightText = back,
            FrontColoredText = front, WebTitleText = webTitle, WebAuthorText = webAuthor, WebArticleText = webText,
            _tasks = [.. _tasks.Select(known => known.Task)],
            _sectionColor = "#FFF0C2",
        };

        var find = Passage.Find(play, page, "Finding evidence", "Tap a sentence in the yellow part.",
            es: "Toca una oración de la parte amarilla.",
            Call(page.Text, t => t.AskWithin(sentences, right, "yellow part")), task);
        find.BeforeShow(Call(script, s => s.SectionOf(question), section), Call(script, s => s.TaskOf(section), task),
            Call(script, s => s.KindOf(section), kind), Call(press, p => p.GoOnAt(kind)),
            Call(script, s => s.Open(question)), Call(script, s => s.SentencesOf(section), sentences),
            Call(script, s => s.AnswerOf(section), right));
        find.Explained(page.Guide, task, _tasks);
        find.AfterShow(Call(script, s => s.Highlight(section)));
        find.BeforeJudge(Call(page.Text, t => t.PlaceOf(tapped), place),
            Call(script, s => s.SelectSentence(place), play.Bool("IsSelected")));
        find.AfterFound(new Put(found, null, sentence));
        find.AfterWrong(new Put(wrong, null, sentence));

        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<EvidenceNeededArticleData>()
            .With(_tasks.SelectMany(known => new[] { known.Task, known.Hint })),
            Passage.Search(new()
            {
                Play = play, Total = steps, First = 0, SetUp = dataset => Call(script, s => s.SetUpArticle(dataset)),
                CountAnswers = answers => Call(script, s => s.Steps, answers),
            }, page, [find],
                [new("Open") { Call(script, s => s.BodyText, text), Call(page.Text, t => t.OfferLinks(text, none)),
                    Call(press, f => f.Begin(steps)), Then("Introduce") },
                .. Passage.Explains(play, intro, page, "Next", [Passage.ShowBeside(page, press.Object)],
                    ("Good articles prove what they say.", "Los buenos artículos prueban lo que dicen."),
                    ("“Elephants are heavy.” The proof: One weighs as much as three cars.",
                        "«Los elefantes son pesados». La prueba: Uno pesa tanto como tres autos."))])
                .Concat([new(intro.Name) { intro }, web]), "Finding evidence")
            .HelpsIn(SpokenLanguage.Spanish, [.. _tasks.Zip(_inSpanish, (said, own) => ((AudioClip)said.Task, own.Task)),
                .. _tasks.Zip(_inSpanish, (said, own) => ((AudioClip)said.Hint, own.Hint))]);
    }

    /// <summary>Makes the press: each proof lights its place up, and lets a further copy fall out. A wrong one jams the crank.</summary>
    static FoundPhrases Press()
    {
        const float height = 446, x = 314, y = 391, fall = 0.5f, turn = 0.7f;
        const int most = 4;
        var press = Art.Puppet("printing-press", height, x, y);
        press.Part("shadow");
        var crank = press.Part("crank", 312, 212);
        press.Part("!shadow,crank,topic,fact,quote,number,papers,lamp");
        SceneObject[] copies = [.. Enumerable.Range(0, most).Select(_ => press.Part("papers", 165, 418).Scaled(0))];
        press.Part("lamp");
        var lamp = press.Part("lamp", state: "on");
        var finds = Passage.FindsIn(press.Object, height, x, y, [Part("topic"), Part("fact"), Part("quote"), Part("number")]);
        var all = finds.Object.Around(x, y + height / 2);
        return finds.With(press.Object.Does([.. Enumerable.Range(1, most).Select(Prints)]),
            crank.Does(("right", [new AngleKeys(crank, (0, 0), (turn, -360))]),
                ("wrong", [new AngleKeys(crank, (0, 0), (0.12f, -34), (0.2f, -22), (0.28f, -34), (0.36f, -22), (0.44f, -34), (0.7f, 0))])),
            all.Does(("all", [Motions.Fades(lamp, (0, 0), (turn, 0), (turn + 0.2f, 1))]),
                ("wrong", [Motions.Moves(all, (0, 0, 0), (0.1f, 4, 0), (0.2f, -4, 0), (0.3f, 4, 0), (0.4f, 0, 0))])));

        (string, ClipKeys[]) Prints(int count) => ($"{count}",
        [
            .. copies.Take(count - 1).SelectMany((copy, i) => (ClipKeys[])[new ScaleKeys(copy, (0, 1)),
                Motions.Moves(copy, (0, 0, -13 * i))]),
            new ScaleKeys(copies[count - 1], (turn - fall, new Vector3(0.9f, 0, 1)), (turn - fall / 2, new(0.9f, 1.6f, 1)),
                (turn, Vector3.One)),
            Motions.Moves(copies[count - 1], (turn - fall, 0, -84), (turn - fall / 2, 0, -60), (turn, 0, -13 * (count - 1))),
        ]);

        static (string, string, string?) Part(string name) => ($"printing-press#{name}", $"printing-press-on#{name}", null);
    }
}
