using NV.Activities.CaracteristicasdelTextoPractica;

namespace NV.Baker.Spanish;

static class CaracteristicasdelTextoPracticaScene
{
    const string Skill = "Características del texto", Spanish = "", English = " in English";

    /// <summary>Where the page lies, and how large it is; the play area is narrow beside it.</summary>
    const float PageX = 474, PageY = 366, PageWidth = 592, PageHeight = 458, Edge = 30;

    /// <summary>Stands for the number of the first page after the contents.</summary>
    const string ThePage = "№";

    /// <param name="Flower">What stands on its flower.</param>
    /// <param name="Kind">What the pages and the questions call such a part.</param>
    sealed record Feature(string Flower, string Wanted, string Kind, string InEnglish, string Reminder, string ReminderInEnglish);

    static readonly Feature[] _features =
    [
        new("índice", "el índice", "contents", "Find the table of contents.",
            "El índice está al principio y dice en qué página está cada cosa.",
            "It is at the beginning and tells where everything is."),
        new("pie de foto", "un pie de foto", "caption", "Find a caption.", "El pie de foto está debajo de una ilustración y la explica.",
            "It stands below a picture and explains it."),
        new("subtítulo", "un subtítulo", "heading", "Find a heading.", "El subtítulo es azul y dice de qué trata una parte.",
            "It is blue and tells what a part is about."),
        new("ilustración", "una ilustración", "photo", "Find a picture.", "En una ilustración se ve de qué trata la página.",
            "It shows what the page is about."),
        new("negrita", "una palabra en negrita dentro de un párrafo", "bold", "Find a word in bold inside a paragraph.",
            "Está dentro de un párrafo y tiene letras más gruesas.", "It stands inside a paragraph and has thicker letters."),
        new("título", "un título", "title", "Find a title.", "El título está arriba y dice de qué trata toda la página.",
            "It stands at the top and tells what the whole page is about."),
        new("n.º de página", "el número de una página", "pagenum", "Find the number of a page.",
            "El número de la página está abajo, en la esquina.",
            "It stands in the corner at the bottom."),
        new("página", $"la página {ThePage}", "pagenum", $"Find page {ThePage}, and tap its number.",
            "El índice dice dónde está cada cosa. Después toca el número de la página.",
            "Turn to that page, and tap its number."),
    ];

    /// <summary>The sections of each book, by page; some have an illustration.</summary>
    static readonly TextbookSection[][] _books =
        [.. new[] { (int[])[0, 1, 2, 3], [5, 4, 7, 6] }.Select(book => book.Select(i => TextbookSection.Spanish[i])
            .OrderBy(section => int.Parse(section.Number)).ToArray())];

    /// <summary>The child turns the pages of a book, and finds the part that is asked for: a caption, a heading, a word in bold.</summary>
    [Recipe("3-5", Trains.Texts, after: "CaracteristicasDelTextoIntroduccion")]
    static Activity CaracteristicasdelTextoPractica()
    {
        var (play, mascot, flowers) = (new StateMachine("Gameplay"), Cast.Mascot(124).At(234, 78), Flowers());
        var pages = Books.PagesWithParts(_books.Select(Pages));
        var bird = Prompts.Thing("hummingbird", 110, 1040, 150, right: Motions.Becomes("hummingbird-happy")).Object;
        bird.LocalScale = new(-1, 1, 1); // its bill towards the page
        SceneObject next = Turns("page-next", "Página siguiente", 300, Books.NextLook).Named("Next_curl"),
            back = Turns("page-back", "Página anterior", 228);
        (pages._visitor, pages._tip, pages._next, pages._back) = (bird, new(-0.55f, 0.15f, 0), next, back);
        var paper = Paper.Card(PageWidth, PageHeight, 24).At(PageX, PageY);
        var book = Stage.Group("Book", paper, pages.Object.At(PageX, PageY), next, back);

        var script = new CaracteristicasdelTextoPractica
        {
            _json = "questions", _gameplayFSM = play, _bookTags = "book-tags", _automationBook = book,
            _concepts = [.. _books.Select(pages => _features.Select(feature => Said(feature.Wanted, pages)).ToArray())],
            _targetAudioL1 = Clips("target", English), _targetAudioL2 = Clips("target", Spanish),
            _reminderAudioL1 = Clips("reminder", English), _reminderAudioL2 = Clips("reminder", Spanish),
        };
        Var<AudioClip?> findL1 = play.Declare<AudioClip?>("Audio/FindTargetL1"), findL2 = play.Declare<AudioClip?>("Audio/FindTargetL2"),
            remindL1 = play.Declare<AudioClip?>("Audio/ReminderL1"), remindL2 = play.Declare<AudioClip?>("Audio/ReminderL2");
        Var<string> skill = play.Text("SkillName"), concept = play.Text("Concept"), kind = play.Text("TargetClickable");
        foreach (var text in (string[])["ReviewTF", "QuestionType", "bookTags", "Automation/CorrectWord"]) play.Text(text);
        foreach (var number in (string[])["TargetPageNumber", "Automation/CorrectOccurance"]) play.Int(number);
        var automated = play.Int("Automation/CorrectPage");
        play.Declare<string[]>("TargetClickableText", []);
        Var<string[]> wanted = play.Declare<string[]>("WantedParts", []), targets = play.Declare<string[]>("Targets", []);
        Var<int> dataset = play.Int("Dataset"), question = play.Int("Question"), page = play.Int("Page"), right = play.Int("RightPage");
        var picked = play.Thing("Picked");
        var isAnswer = play.Bool("IsAnswer");

        var asks = mascot.Asks("Busca …", most: 640);
        MachineAction[] look = [Call(pages, p => p.Page, page), Call(script, s => s.AutomationSetPageTurn(page))];
        var named = play.Declare<AudioClip?>("ConceptClip");
        var exercise = Books.FindPart(play, pages, skill, kind, [],
            [
                Call(asks, a => a.Clip, named), Call(script, s => s.HearConcept(named)),
                new SayInstruction { English = findL1, Spanish = findL2, WaitForCompletion = false },
            ]);
        exercise.AfterAsk(States.TurnsPage(play, next.Get<Clickable>()!));
        exercise.Further = States.StillMore("Tap it if it is on this page, or turn the page.",
            es: "Tócalo si está en esta página, o pasa la página.");
        var isTold = exercise.Further.IsKnown = play.Bool("IsToldToTurn");
        exercise.Show =
        [
            new Set(isTold, false), Call(asks, a => a.Show(concept)), Call(flowers, f => f.GoTo(question)),
            Call(script, s => s.Wanted, wanted),
            Call(pages, p => p.AskForAny(wanted, skill)), Call(pages, p => p.PageWithRight(automated), automated), .. look,
        ];
        exercise.Answer = [new WaitForAnyInput { ParentObject = book, StoreClickedGameObject = picked }];
        (exercise.IsAnswer, exercise.Look) = (isAnswer, [Call(pages, p => p.IsAnswer(picked), isAnswer), .. look]);
        exercise.Helps = [new SayInstruction { English = remindL1, Spanish = remindL2 }];
        exercise.BeforeTell(Call(script, s => s.GetCorrectPage(page), right), Call(pages, p => p.PageWithRight(right), right),
            Call(pages, p => p.Open(right)));
        exercise.AfterTell(Call(flowers, f => f.Reach()));
        exercise.Things = [book, flowers.Object, asks.Object, bird];
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("TotalQuestions"), SetUp = set => Call(script, s => s.SetupDataset(set)),
            Next = number => Call(script, s => s.SetupQuestion(number)),
            Introduction = [new("Open book")
            {
                Call(pages, p => p.Begin(dataset)), Call(script, s => s.Targets, targets), Call(flowers, f => f.Name(targets)),
                Then("Next"),
            }],
        };
        var activity = Stage.Activity("flower-terrace", script, play,
            Questionnaire.OfDatasets(_books.Select(Questions)).SayingOnly("Concept"),
            Stage.Play(rounds, mascot, exercise));
        foreach (var i in Enumerable.Range(1, _books.Length)) activity.Add(Voices(i));
        return activity;

        SceneObject Turns(string icon, string says, float x, string look = "")
        {
            var button = Controls.RoundButton(icon, Colors.Grape, 56).Reads(says, look: look).At(x, PageY + PageHeight / 2 - 46);
            button.Clicks(whenPaused: false);
            return button;
        }
    }

    static AudioClip[] Clips(string name, string ending) => [.. _features.Select((_, i) => (AudioClip)$"{name} {i + 1}{ending}")];

    static string Said(string text, TextbookSection[] book) => text.Replace(ThePage, book[0].Number, StringComparison.Ordinal);

    static ContentBundle Voices(int dataset)
    {
        var voices = new ContentBundle($"{dataset}");
        voices.AddText("book-tags", string.Join('\n', _features.Select(feature => feature.Flower).Distinct()));
        foreach (var (i, feature) in _features.Index())
        {
            voices.AddVoice($"target {i + 1}{Spanish}", Said($"Busca {feature.Wanted}.", _books[dataset - 1]), SpokenLanguage.Spanish);
            voices.AddVoice($"target {i + 1}{English}", Said(feature.InEnglish, _books[dataset - 1]), SpokenLanguage.English);
            voices.AddVoice($"reminder {i + 1}{Spanish}", feature.Reminder, SpokenLanguage.Spanish);
            voices.AddVoice($"reminder {i + 1}{English}", feature.ReminderInEnglish, SpokenLanguage.English);
        }
        return voices;
    }

    static CaracteristicasdelTextoPractica.QuestionData[] Questions(TextbookSection[] book) => [.. _features.Select(feature =>
    {
        var found = book.Select((section, i) => (Page: i + 2, Text: TextOf(section, feature.Kind, HasPicture(section))))
            .Where(part => part.Text != "").ToList();
        if (feature.Wanted.Contains(ThePage, StringComparison.Ordinal)) found = found[..1];
        return new CaracteristicasdelTextoPractica.QuestionData
        {
            SkillName = Skill, BookTitle = book[0].Title, Concept = Said(feature.Wanted, book), Target = feature.Flower,
            TargetClickable = feature.Kind, TargetPageNumber = found.Count == 0 ? ["1"] : [.. found.Select(part => $"{part.Page}")],
            TargetClickableText = [.. found.Select(part => part.Text).Distinct()],
        };
    })];

    /// <summary>What can be read on that part, if the page has one.</summary>
    static string TextOf(TextbookSection section, string kind, bool hasPicture) => kind switch
    {
        "title" => section.Title, "pagenum" => section.Number,
        "caption" when hasPicture => section.Row["caption"], "photo" when hasPicture => section.Row["picture"],
        "heading" when !hasPicture => section.Row["heading_1"], "bold" when !hasPicture => section.BoldWord, _ => "",
    };

    static bool HasPicture(TextbookSection section) => Ingredients.HasPicture(section.Picture, Stage.Folder);

    static IEnumerable<SceneObject> Pages(TextbookSection[] book) =>
        [Contents(book), .. book.Select((section, i) => Page(section, i + 1, HasPicture(section)))];

    static PageColumn Column(SceneObject page, float left = Edge, float width = PageWidth - 2 * Edge, float top = 20) =>
        new(page, left - PageWidth / 2, top - PageHeight / 2, width);

    static SceneObject Contents(TextbookSection[] book)
    {
        var page = new SceneObject("Page_0");
        Column(page).Title("Índice", "contents");
        var column = Column(page, top: 84);
        foreach (var section in book) column.Row(section.Title, section.Number);
        return page;
    }

    static SceneObject Page(TextbookSection section, int number, bool hasPicture)
    {
        const float pictureWidth = 252, bottom = PageHeight / 2 - 78;
        var (page, row) = (new SceneObject($"Page_{number}"), section.Row);
        var title = Column(page).Title(section.Title, "title");
        var top = title.Top + PageHeight / 2 + 4;
        if (hasPicture)
        {
            Column(page, Edge, pictureWidth, top).Picture(section.Picture, 200, "photo", row["picture"]).Caption(row["caption"], "caption");
            Column(page, Edge + pictureWidth + 28, PageWidth - 2 * Edge - pictureWidth - 28, top)
                .Paragraph(row["paragraph_2"], bottom: bottom + 40);
        }
        else
        {
            Column(page, top: top).Heading(row["heading_1"], "heading").Paragraph(row["paragraph_1"], section.BoldWord, "bold").Down(10)
                .Paragraph(row["paragraph_2"], bottom: bottom);
        }
        title.Number(section.Number, "pagenum", PageWidth / 2 - 46, PageHeight / 2 - 40);
        return page;
    }

    static StopsOnTheWay Flowers()
    {
        const float height = 214;
        var flowers = _features.Select(feature =>
        {
            var flower = Prompts.Thing("flower-word", height, 888, 250, right: Motions.Becomes("flower-word-bloom"));
            flower._word.Text = feature.Flower;
            return flower;
        }).ToArray();
        Books.MakeEqual(flowers);
        var all = new StopsOnTheWay
        {
            _stops = [.. flowers.Select(flower => flower.Object)],
            _places = [Stage.OnScreen(884, 228), Stage.OnScreen(1022, 372), Stage.OnScreen(876, 520)],
        };
        Stage.Group("Flowers", all._stops).Add(all);
        return all;
    }
}
