using NV.Activities.SinonimosYAntonimosIntroduccion;

namespace NV.Baker.Spanish;

static class SinonimosYAntonimosIntroduccionScene
{
    const string Skill = "Sinónimos y antónimos";
    const int Pairs = 3, Boards = 2, Datasets = 10, Bulbs = 9, Easy = 4; // for the first grade, the others for the second

    /// <summary>What is seen before: two words, and whose picture stands for each. Those that mean the same have one picture.</summary>
    static readonly (string Word, string Seen, string Other, string OtherSeen)[] _opposites =
        [("grande", "elefante", "pequeño", "hormiga"), ("rápido", "caballo", "lento", "tortuga"), ("día", "sol", "noche", "luna"),
            ("frío", "helado", "caliente", "fuego"), ("duro", "piedra", "blando", "pan")],
        _same = [("casa", "casa", "hogar", "casa"), ("cerdo", "cerdo", "puerco", "cerdo"), ("barco", "barco", "navío", "barco"),
            ("regalo", "regalo", "obsequio", "regalo"), ("doctor", "doctor", "médico", "doctor")];

    /// <summary>
    /// The child joins each sun with the moon that says the opposite, or the same, by a rope of lights, and learns that words come in
    /// pairs.
    /// </summary>
    [Recipe("1-2", Trains.Vocabulary)]
    static Activity SinonimosYAntonimosIntroduccion()
    {
        var activity = Stage.Activity<SinonimosYAntonimosIntroduccion>(s =>
        {
            var play = s._gameplayFSM;
            Var<string> header = play.Text("Header"), word = play.Text("Word"), partner = play.Text("Partner");
            Var<string[]> words = play.Declare<string[]>("Words", []), partners = play.Declare<string[]>("Partners", []);
            var (place, kind, task) = (play.Int("Place"), play.Int("Kind"), play.Text("Task"));
            var picture = new Sketch();
            var (suns, moons) = (picture.Things("sun", right: Motions.Turns("happy")),
                picture.Answers("answer", Motions.Turns("happy")).Spoken());
            moons._keepsFound = true; // a rope leads there
            var (says, heard) = (picture.Mascot.Asks("…", BubbleAt.Right, 290), Prompts.Heard());
            SceneObject[] ropes = [.. suns.Select(_ => new SceneObject("Rope") { new Line { Width = 0.06f, Color = "#FFEEAB" } })],
                bulbs = [.. Enumerable.Range(0, Pairs * Bulbs).Select(_ => Art.Shaped("Bulb", new(20, 20, 10, Color.White)))];
            foreach (var bulb in bulbs) bulb.IsActive = false;
            var lights = new LightRopes
            {
                _suns = suns, _moons = moons, _ropes = [.. ropes.Select(rope => rope.Get<Line>()!)],
                _bulbs = [.. bulbs.Select(bulb => bulb.Get<Sprite>()!)], _toEdge = 107 / Stage.PixelsPerUnit,
            };
            var sentences = new WordTexts { _words = [.. Known().Select(row => $"{row["word"]} {row["other"]}")],
                _texts = [.. Known().Select(row => row["sentence"])] };
            var pair = play.Text("Pair");
            var group = Stage.Group("Ropes", [.. ropes, .. bulbs]);
            group.Add(lights);
            group.Add(sentences);
            var (graphics, introduction) = Graphics(s, play, [.. suns.Select(sun => sun.Object), moons.Object, says.Object]);
            var rounds = s.InOrder() with
            {
                Introduction = introduction, Total = play.Int("Pairs"), CountQuestions = total => Call(s, s => s.AnswersInAll, total),
                Next = number => Call(s, s => s.Take(number), kind),
            };
            return Stage.PlayOneOf(rounds, picture.Mascot, kind, Join("Pair"), Join("Last pair")).Append(graphics);

            Exercise Join(string name)
            {
                var joins = moons.Ask(s, heard, "Which word goes with", es: "¿Qué palabra va con", Skill, word,
                    Call(says, b => b.Show(header)), Call(s, s => s.Words, words), Call(s, s => s.Partners, partners),
                    Call(s, s => s.Place, place), Call(s, s => s.Task, task), new Pick(partners, place, partner),
                    new Pick(words, place, word), Call(lights, l => l.Ask(Skill, words, partners, place)));
                joins.Name = name;
                joins.IsJudged = name == "Pair"; // then no other moon is left
                joins.Helps = [new Format(pair, "{0} {1}", word, partner), Call(sentences, t => t.Say(pair))];
                joins.BeforeTell(Call(lights, l => l.Span(place)));
                return joins.In([.. picture.Layers, lights.Object, says]).After(picture.Mascot, task);
            }
        }, Questions(), skills: Skill);
        var pictures = new ContentBundle("");
        foreach (var (word, seen, other, otherSeen) in _opposites.Concat(_same))
        {
            pictures.AddWord(word, seen, SpokenLanguage.Spanish);
            pictures.AddWord(other, otherSeen, SpokenLanguage.Spanish);
        }
        activity.Add(pictures);
        return activity;
    }

    /// <summary>Shows two pictures whose words belong together, before the first question.</summary>
    /// <param name="board">What makes room for them.</param>
    static (SceneObject, State[]) Graphics(SinonimosYAntonimosIntroduccion s, StateMachine play, params SceneObject[] board)
    {
        var shown = new[] { ("GraphicLabel1", 466f), ("GraphicLabel2", 814f) }.Select(graphic =>
        {
            var (name, x) = graphic;
            var label = Prompts.Written(0, 0, 210, 50, 38);
            var panel = Prompts.PicturePanel(250, label.Object, 58);
            panel.Object.At(x, 236);
            return (panel, label, Labels: play.Declare<string[]>(name, []), Word: play.Text(name + " word"));
        }).ToArray();
        var (graphics, hasGraphics) = (Stage.Group("Graphics", shown.Select(one => one.panel.Object)), play.Bool("HasGraphics"));
        graphics.IsActive = false;
        return (graphics,
        [
            new("Look for graphics")
            {
                Call(s, s => s.HasGraphics, hasGraphics), new If(hasGraphics, "Some", "None"),
                On("Some", "Graphics"), On("None", "Next"),
            },
            new("Graphics")
            {
                new Hide([.. board]), new Show(graphics), shown.Select(one => new Pick(one.Labels, 0, one.Word)), Then("Label"),
            },
            new("Label")
            {
                shown.Select(one => Call(one.panel, p => p.Show(one.Word))), shown.Select(one => Call(one.label, l => l.Show(one.Word))),
                Then("Invite"),
            },
            new("Invite") { Voice.Introduce("Look at these words.", es: "Mira estas palabras."), Then("First word") },
            .. States.Told("First word", next: "Second word", Call(shown[0].label, l => l.Say())),
            .. States.Told("Second word", next: "Put away", Call(shown[1].label, l => l.Say()), new Delay(1.5f)),
            new("Put away") { new Hide(graphics), new Show([.. board]), Then("Next") },
        ]);
    }

    /// <summary>Opposites and words that mean the same in turn; words of different groups don't fit each other.</summary>
    static Questionnaire Questions()
    {
        (string Kind, string Header)[] kinds = [("antonym", "Une los contrarios."), ("synonym", "Une las palabras que dicen lo mismo.")];
        var pairs = Known().ToLookup(row => row["kind"]);
        return Questionnaire.OfDatasets(Enumerable.Range(0, Datasets).Select(dataset =>
        {
            var (kind, header) = kinds[dataset % kinds.Length];
            var rows = pairs[kind].Where(row => row["grade"] == "2" == dataset >= Easy).InChanceOrder($"ropes {dataset}")
                .DistinctBy(row => row["group"]).Take(Boards * Pairs).ToList();
            var shown = (kind == kinds[0].Kind ? _opposites : _same)[dataset / kinds.Length];
            return new[]
            {
                new SinonimosYAntonimosIntroduccionQuestionData
                {
                    Header = header, GraphicLabel1 = [shown.Word], GraphicLabel2 = [shown.Other],
                    DragAndDropColumnA = [.. rows.Select(row => row["word"])],
                    DragAndDropColumnB = [.. rows.Select(row => row["other"])],
                },
            };
        })).For([.. Enumerable.Range(0, Datasets).Select(dataset => dataset < Easy ? "1" : "2")])
            .With(Known().Select(row => row["sentence"]));
    }

    static IEnumerable<TableRow> Known() => Table.Of("pairs").Where(row => row["lang"] == "es" && row["kind"] is "antonym" or "synonym"
        && row["grade"] is "K" or "1" or "2" && row["word"].Length <= 9 && row["other"].Length <= 9);
}
