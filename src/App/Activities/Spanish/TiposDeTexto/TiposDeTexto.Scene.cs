using NV.Activities.TiposDeTexto;

namespace NV.Baker.Spanish;

static class TiposDeTextoScene
{
    const string Skill = "Tipos de texto";

    /// <summary>What a kind of text does, two facts, what it has and what it has not, and lines from one and from two others.</summary>
    static readonly (string Kind, string Does, string[] Facts, string[] Has, string[] Lacks, string[] Excerpts)[] _kinds =
    [
        ("una receta", "dice cómo preparar una comida.", ["Tiene una lista de ingredientes.", "Va paso a paso."],
            ["los ingredientes", "los pasos", "el tiempo de horno", "cuánta harina lleva", "«Mezcla la leche y el azúcar»",
                "para cuántas personas es", "«Sirve el postre frío»"],
            ["un saludo", "una rima", "una despedida", "qué pasó ayer", "«Querido Pablo:»", "quién ganó el partido", "«Un abrazo, Ana»"],
            ["Licúa diez fresas con dos tazas de leche.", "Querida abuela: ¿Cuándo vienes?", "Un elefante se escapó ayer del circo."]),
        ("una carta", "es un mensaje para alguien.", ["Empieza con un saludo.", "Termina con una despedida."],
            ["un saludo", "una despedida", "una firma", "para quién es", "«Querida abuela:»", "«Un abrazo, Leo»", "quién escribe"],
            ["los ingredientes", "un titular", "el tiempo de horno", "cuánta harina lleva", "«Bate los huevos»", "«Hornea el pan»",
                "las estrofas"],
            ["Querida Lucía: ¡Qué ganas de verte!", "Lava las manzanas y córtalas en trozos.", "Ayer se abrió un parque nuevo."]),
        ("una noticia", "cuenta algo que acaba de pasar.", ["Tiene un titular.", "Dice qué pasó, dónde y cuándo."],
            ["un titular", "qué pasó y dónde", "hechos reales", "cuándo pasó", "«Ayer nevó en la ciudad»", "quién lo vio",
                "una foto de lo que pasó"],
            ["los ingredientes", "muchas rimas", "un dragón que habla", "cuánta sal lleva", "«Había una vez un rey»", "«Querida mamá:»",
                "«Un beso, tu tía»"],
            ["Un elefante se escapó ayer del circo.", "Mezcla la harina con dos huevos.", "Querido Tomás: Gracias por el regalo."]),
        ("un poema", "juega con las palabras y su sonido.", ["Está escrito en versos.", "Muchas veces rima."],
            ["los versos", "las rimas", "un ritmo", "las estrofas", "«La luna baila en el mar»", "palabras que suenan bien",
                "«El viento canta en el río»"],
            ["los ingredientes", "un titular", "una lista de pasos", "el tiempo de horno", "«Ayer abrió una tienda»",
                "cuánta harina lleva", "«Hornea veinte minutos»"],
            ["Luna, lunita, duerme solita.", "Ayer nevó en toda la ciudad.", "Pon la masa en el horno."]),
    ];

    /// <summary>
    /// The student learns what a kind of text is, sends what belongs to it to the place where such texts live, and knows one by a line.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity TiposDeTexto() => Stage.Activity<TiposDeTexto>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> kind = play.Text("highlightTypefromList"), has = play.Text("Has"), lacks = play.Text("Lacks"),
            line = play.Text("Line"), told = play.Text("Told");
        Var<string[]> others = play.Declare<string[]>("excerptDistractorTexts", []), facts = play.Declare<string[]>("factsTexts", []);
        var question = play.Int("Question");
        var picture = new Sketch();
        var home = Dragging.Target(440, 270).At(303, 199);
        SceneObject[] signs = [.. new[] { ("receta", 258f, 64f), ("carta", 1022f, 64f), ("noticia", 258f, 368f), ("poema", 1022f, 368f) }
            .Select(sign => Paper.Card(180, 60, 18, Texts.Fitting(33, 164, 50, text: sign.Item1)).At(sign.Item2, sign.Item3))];
        var places = new TextPlaces
        {
            _kinds = [.. _kinds.Select(known => known.Kind)], _home = home, _signs = [.. signs.Select(sign => sign.GetBelow<Label>()!)],
            _places = [Stage.OnScreen(366, 226), Stage.OnScreen(914, 226), Stage.OnScreen(366, 566), Stage.OnScreen(914, 504)],
            _things = [.. new[] { "oven", "mailbox", "reporter", "microphone-stand" }
                .Select(thing => Art.Glad(picture[thing], Motions.Hop))],
            _mascot = picture.Mascot,
        };
        home.Add(places);
        NV.Activities.WordPicture[] papers = [.. _kinds.Zip(["paper-recipe", "paper-letter", "paper-news", "paper-poem"], (known, paper) =>
        {
            var text = Prompts.Thing(paper, 330, 640, 424, size: 34);
            text._word.Text = string.Join('\n', known.Facts);
            text.Object.IsActive = false;
            text.Object.Turned(4);
            return text;
        })];
        (places._papers, places._lines) = ([.. papers.Select(paper => paper.Object)], [.. papers.Select(paper => paper._word)]);
        AskedQuestion asks = picture.Mascot.Asks("¿Qué hay en …?", most: 280), which = picture.Mascot.Asks("¿Cuál es de …?", most: 280);
        ChoiceBoard parts = Papers(2), lines = Papers(3);
        Layer[] things = [.. picture.Layers, .. signs, home, Stage.Group("Texts", places._papers)];
        var belongs = parts.GoTo(home).Ask(s, asks, "What belongs to", es: "¿Qué hay en", Skill, kind,
            Call(s, s => s.TargetAt(question), has), Call(s, s => s.DistractorAt(question), lacks),
            Call(parts, p => p.Deal(Skill, has, lacks, "", "", "")));
        belongs.Name = "Part";
        belongs.Before =
        [
            [
                new Hide(which.Object), new Show(asks.Object), Call(places, p => p.Choose(kind, facts)),
                Call(s, s => s.TellingAt(question), told),
            ],
            [Call(asks, a => a.Tell(told)), Call(places, p => p.Bring(told))],
        ];
        var knows = lines.GoTo(home).Ask(s, which, "Which line is from", es: "¿Qué línea es de", Skill, kind,
            Call(s, s => s.ExcerptAt(question), line), Call(lines, t => t.DealAmong(Skill, line, others)));
        (knows.Name, knows.IsOptional) = ("Line", true); // only the last question has a line
        places._boards = [parts, lines];
        foreach (var exercise in (Exercise[])[belongs, knows])
            exercise.Explained(picture.Mascot, kind, _kinds.Select(known => (known.Kind, Rule(known.Kind, known.Does))))
                .BeforeTell(Call(places, p => p.PutAway()));
        return Stage.Play(s.InOrder(), picture.Mascot, belongs.In(things),
            knows.In([.. things, which, lines, Boards.Speakers(lines, 192, 0, 48)]));

        // Papers lie one above the other, between the places.
        static ChoiceBoard Papers(int count) => Boards.Phrases(count, 380, 112, hasLines: true).Spoken().At(640, 370);
    }, Questionnaire.OfDatasets(_kinds.Select(kind => kind.Has.Select((has, i) => new tiposdetextoQuestionData
    {
        HighlightTypefromList = kind.Kind, TitleText = Capital(kind.Kind), SubtitleTextSecondHalfofSentence = kind.Does,
        FactsText = kind.Facts,
        TargetText = has, DistractorText = kind.Lacks[i], ExcerptTargetText = kind.Excerpts[0], ExcerptDistractor1Text = kind.Excerpts[1],
        ExcerptDistractor2Text = kind.Excerpts[2],
    }).ToArray())).With(_kinds.Select(kind => Rule(kind.Kind, kind.Does))), skills: Skill);

    static string Rule(string kind, string does) => $"{Capital(kind)} {does}";

    static string Capital(string text) => char.ToUpperInvariant(text[0]) + text[1..];
}
