namespace NV.Baker.English;

static class TextExpertScene
{
    const string Skill = "Text features";

    /// <summary>Where the book lies, and where its two pages begin and end in it.</summary>
    const float BookX = 484, BookY = 322, PageWidth = 264, Left = -284, Right = 23, Top = -252, Bottom = 204;

    /// <summary>The words on the signs, in the order in which they are reached.</summary>
    static readonly string[] _stops =
        ["contents", "heading", "caption", "bold word", "title", "page number", "picture", "glossary", "glossary"];

    /// <summary>
    /// The child circles the parts of a textbook that the signs along the trail name, and uses its contents and glossary.
    /// </summary>
    [Recipe("3-5", Trains.Texts, after: nameof(TextExplorer))]
    static Activity TextExpert()
    {
        var (play, mascot, trail) = (new StateMachine("Gameplay"), Cast.Mascot(104).At(860, 90), Trail());
        var pages = Books.PagesWithParts(TextbookSection.English.Select(section =>
            new[] { Contents(section), Page(section), Glossary(section) }));
        var pencil = Art.Of("pencil", 48).At(952, 592).Turned(-42);
        pencil.Get<Sprite>()!.FlipX = true;
        (pages._keepsFound, pages._visitor, pages._tip, pages._drawTime) = (true, pencil, new(-0.44f, 0.4f, 0), 0.5f);
        var book = Stage.Group("Book", Art.Of("passage-book", 540), pages.Object).At(BookX, BookY);

        Var<AudioClip?> sectionClip = play.Declare<AudioClip?>("SectionClip"), wordClip = play.Declare<AudioClip?>("WordAudio"),
            wordL1Clip = play.Declare<AudioClip?>("WordL1Audio"), meaningClip = play.Declare<AudioClip?>("MeaningAudio");
        Var<SceneObject?[]> glossary = play.Declare<SceneObject?[]>("GlossaryPageWords", []),
            asked = play.Declare<SceneObject?[]>("CorrectGlossaryWord", []);
        Var<SceneObject?> word = play.Thing("Word"), toc = play.Thing("ToC");
        Var<string> number = play.Text("Number"), section = play.Text("Section"), skill = play.Text("SkillName", Skill),
            wanted = play.Text("Wanted");
        var dataset = play.Int("Dataset");
        var title = Prompts.Heard();
        var script = new TextExpert
        {
            _tableofcontentsFsm = play, _openBookFsm = play, _glossaryWordDefinitions = [.. TextbookSection.Clips("glossarydef")],
            _glossaryWordAudios = [.. TextbookSection.Clips("glossaryword")],
            _glossaryWordL1Audios = [.. TextbookSection.Clips("glossaryl1word")],
        };

        Exercise[] exercises =
            [.. _stops.Select((stop, i) => stop switch { "contents" => InContents(i), "glossary" => InGlossary(i), _ => Find(stop, i) })];
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Questions", exercises.Length), SetUp = _ => Call(script, s => s.LoadBookVariables()),
            Introduction =
            [
                new("Open book")
                {
                    Call(pages, p => p.Begin(dataset)), Call(pages, p => p.NameOf("page number"), number),
                    Call(pages, p => p.NameOf("title"), section), Call(pages, p => p.PageAt(0), toc),
                    Call(pages, p => p.PartsOf("glossary"), glossary), Then("Next"),
                },
            ],
        };
        foreach (var asks in exercises.Select(exercise => exercise.Things[2])) asks.IsActive = false;
        var activity = Stage.Activity("explorer-tent", script, play, TextbookSection.Datasets(),
            Stage.PlayOneOf(rounds, mascot, play.Int("Question"), exercises), skills: Skill);
        foreach (var (i, known) in TextbookSection.English.Index()) activity.Add(known.Voices(i + 1));
        return activity.SayingPages(pages);

        Exercise Find(string kind, int stop)
        {
            var exercise = Circle(stop, kind == "heading" ? "Circle a heading." : $"Circle the {kind}.",
                $"Encierra en un círculo {InSpanish(kind)}.", kind, 1);
            exercise.Helps = HintFor(kind);
            return exercise;
        }

        Exercise InContents(int stop)
        {
            var exercise = Circle(stop, "Circle its number.", "Encierra en un círculo el número de su página.", number, 0, sectionClip);
            exercise.AfterShow(Call(title, t => t.Show(section)));
            exercise.Ask = [Call(title, t => t.Clip, sectionClip), .. exercise.Ask];
            exercise.Things = [.. exercise.Things, title.Object];
            exercise.Helps = Voice.Hint("Find that title. Its number stands beside it.", es: "Busca ese título. Su número está al lado.");
            exercise.AfterTell(Call(script, s => s.DisableClickablePageNumbers()));
            return exercise;
        }

        // each time the next word of the glossary
        Exercise InGlossary(int stop)
        {
            var exercise = Circle(stop, "Which word is it?", "¿Qué palabra es?", wanted, 2, meaningClip);
            exercise.BeforeShow(new Pick(glossary, stop - Array.IndexOf(_stops, "glossary"), word), new Gather(asked, word),
                Call(pages, p => p.NameIn(word), wanted), Call(script, s => s.GetCorrectGlossaryWordDefIndex(), meaningClip),
                Call(script, s => s.GetGlossaryWordAudioClip(word, false), wordClip),
                Call(script, s => s.GetGlossaryWordAudioClip(word, true), wordL1Clip));
            exercise.Helps = Voice.Hint("Read what stands below each word.", es: "Lee lo que dice debajo de cada palabra.");
            exercise.AfterTell(new SayInstruction { English = wordClip, Spanish = wordL1Clip });
            return exercise;
        }

        Exercise Circle(int stop, string say, string es, Var<string> what, int page, params Var<AudioClip?>[] heard)
        {
            var asks = mascot.Asks(page == 2 ? "Which word?" : say, most: 150);
            asks.Object.LocalPosition -= new Vector3(62 / Stage.PixelsPerUnit, 0, 0); // the play area ends soon
            var exercise = Books.FindPart(play, pages, skill, what, [Call(pages, p => p.Open(page)), Call(trail, t => t.GoTo(stop))],
                Voice.Asks(play, say, es, heard));
            exercise.AfterTell(Call(trail, t => t.Reach()));
            if (stop == _stops.Length - 1) exercise.AfterTell(new Hide(trail._stops[^3])); // the last words need its place
            (exercise.Name, exercise.Things) = ($"Stop {stop + 1}", [book, trail.Object, asks.Object, pencil]);
            return exercise;
        }
    }

    static MachineAction[] HintFor(string kind) => kind switch
    {
        "title" => Voice.Hint("The title stands above all the rest.", es: "El título está encima de todo lo demás."),
        "heading" => Voice.Hint("A heading stands above its part of the text.", es: "El subtítulo está encima de su parte del texto."),
        "caption" => Voice.Hint("A caption tells what the picture shows.", es: "El pie de foto dice lo que muestra la ilustración."),
        "bold word" => Voice.Hint("Its letters are thicker than the others.", es: "Sus letras son más gruesas que las demás."),
        "page number" => Voice.Hint("It stands alone, at the edge of the page.", es: "Está solo, en el borde de la página."),
        _ => Voice.Hint("You don’t read it. You look at it.", es: "No se lee: se mira."),
    };

    static string InSpanish(string kind) => kind switch
    {
        "title" => "el título", "heading" => "un subtítulo", "caption" => "el pie de foto", "bold word" => "la palabra en negrita",
        "page number" => "el número de página", _ => "la ilustración",
    };

    static StopsOnTheWay Trail()
    {
        const float x = 1004, height = 126;
        var signs = _stops.Select(name =>
        {
            var sign = Prompts.Thing("trail-sign", height, x, 342, right: Motions.Becomes("trail-sign-reached"));
            sign._word.Text = name;
            return sign;
        }).ToArray();
        Books.MakeEqual(signs);
        var hedgehog = Art.Of("hedgehog#!sign#!paw", 88).At(872, 216);
        hedgehog.Get<Sprite>()!.FlipX = true;
        var trail = new StopsOnTheWay
        {
            _stops = [.. signs.Select(sign => sign.Object)],
            _places = [Stage.OnScreen(x, 268), Stage.OnScreen(x, 388), Stage.OnScreen(x, 508)], _walker = hedgehog,
            _beside = Stage.OnScreen(640 - 132, 370),
        };
        Stage.Group("Trail", [.. signs.Select(sign => sign.Object), hedgehog]).Add(trail);
        return trail;
    }

    static PageColumn Column(SceneObject page, float left) => new(page, left, Top, PageWidth, isCircled: true);

    /// <summary>Makes two pages: on the left what is looked for, on the right where to find it.</summary>
    static SceneObject Contents(TextbookSection own)
    {
        var page = new SceneObject("Contents");
        Column(page, Left).Header("Where is this page?").Picture(own.Picture, 196).Header(own.Title, isWanted: true);
        var column = Column(page, Right).Header("Contents");
        foreach (var section in own.Contents(3)) column.Entry(section.Title, section.Number, isNumber: true);
        return page;
    }

    static SceneObject Page(TextbookSection section)
    {
        var (page, row) = (new SceneObject("Page"), section.Row);
        Column(page, Left).Title(section.Title, "title").Picture(section.Picture, 200, "picture", row["picture"]).Caption(row["caption"],
            "caption");
        Column(page, Right).Heading(row["heading_1"], "heading").Paragraph(row["paragraph_1"], section.BoldWord, "bold word")
            .Down(8).Section(row["heading_2"], "heading", row["paragraph_2"], Bottom - 36)
            .Number(section.Number, "page number", Right + PageWidth - 20, Bottom - 8);
        return page;
    }

    static SceneObject Glossary(TextbookSection own)
    {
        var page = new SceneObject("Glossary");
        PageColumn left = Column(page, Left).Header("Glossary"), right = Column(page, Right);
        foreach (var (i, section) in own.Glossary.Index()) (i < 2 ? left : right).Word(section.BoldWord, section.Row["meaning"]);
        return page;
    }
}
