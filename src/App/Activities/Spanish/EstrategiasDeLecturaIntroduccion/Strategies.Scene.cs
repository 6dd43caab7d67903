namespace NV.Baker.Spanish;

/// <summary>Ways to read, on a magician's stage.</summary>
static class Strategies
{
    /// <summary>The books in which they are tried out.</summary>
    public static readonly string[] Books = ["es-book-05", "es-book-06", "es-book-07", "es-book-08"];

    public static readonly (string Name, string How, string Icon, string[] Colors)[] All =
    [
        ("Predecir", "Antes de dar vuelta a la página, piensa qué va a pasar.", "page-next", ["#FFC53D", "#FF8A7A"]),
        ("Visualizar", "Haz un dibujo en tu mente.", "eye", ["#7FE3C4", "#B9A5FF"]),
        ("Preguntar", "Hazte preguntas mientras lees.", "question", ["#8FB8FF", "#FFE08A"]),
        ("Resumir", "Di lo más importante con pocas palabras.", "pencil", ["#FF8FB0", "#FFC53D"]),
        ("Conectar", "Piensa en qué se parece a tu vida.", "home", ["#7FE3C4", "#FFE08A"]),
        ("Inferir", "Junta las pistas con lo que ya sabes.", "search", ["#B9A5FF", "#8FB8FF"]),
    ];

    /// <summary>What somebody thinks who reads in each of these ways, in the order of <see cref="All"/>.</summary>
    public static readonly string[] Examples =
    [
        "Veo una nube negra. ¡Va a llover!", "Leo «un gato con botas» y lo veo en mi mente.", "Leo «la puerta se abrió». ¿Quién entró?",
        "La tortuga fue despacio y ganó la carrera.", "Ema perdió un diente. ¡Yo también!", "Lleva botas y paraguas. Está lloviendo.",
    ];

    /// <summary>The pictures of the books that each dataset asks about: "es-book-05 1".</summary>
    public static IEnumerable<ContentBundle> Pictures(IEnumerable<IEnumerable<string>> datasets) => datasets.Select((books, i) =>
    {
        var pictures = new ContentBundle($"{i + 1}");
        foreach (var book in books.Where(book => book != "").Distinct().Select(BookText.Of))
            for (var page = 0; page <= book.Pages.Length; page++)
                pictures.AddPicture($"{book.Id} {page}", book.PictureOf(page), radius: 20, width: 200);
        return pictures;
    });

    /// <summary>The pages of the books, one for each dataset, and a voice that reads them.</summary>
    public static IEnumerable<ContentBundle> Pages() => Books.Select((book, i) =>
    {
        var text = BookText.Of(book);
        var pages = English.RestingBooks.Pictures(text, i + 1, 200);
        foreach (var (page, lines) in text.Pages.Index())
        {
            pages.AddText($"page{page + 1}", lines.Text);
            foreach (var line in SmartText.LinesOf(lines.Text)) pages.AddVoice(line, line, SpokenLanguage.Spanish);
        }
        return pages;
    });

    /// <summary>What comes, with a title and a text, among sparks.</summary>
    public static ColorSparks Comes(SceneObject shown, (float Y, float Size) title, (float Y, float Size) text, float width)
    {
        SceneObject head = Texts.Title("", title.Size).Fits(width, 1.4f * title.Size).Beside(0, title.Y),
            words = Texts.Fitting(text.Size, width, 130).Beside(0, text.Y);
        shown.Add(head);
        shown.Add(words);
        var sparks = Enumerable.Range(0, 14).Select(_ => Art.Of("star", 40)).ToArray();
        var magic = new ColorSparks { _shown = shown, _title = head.Get<Label>()!, _text = words.Get<Label>()!,
            _sparks = [.. sparks.Select(spark => spark.Get<Sprite>()!)] };
        Stage.Group("Magic", [.. sparks, shown]).Add(magic);
        return magic;
    }

    /// <summary>The child taps one of the things, and a way to read comes out of it.</summary>
    /// <param name="hides">The thing has turned into it.</param>
    public static State[] Show(Rounds rounds, Mascot mascot, ColorSparks magic, SceneObject things, string say, string es,
        Var<string> title, Var<string> text, bool hides, WordTexts? examples = null)
    {
        var example = rounds.Play.Text("Example");
        var play = rounds.Play;
        var picked = play.Thing("Picked");
        var colors = play.Declare<Color[]>("ParticleColors", []);
        return States.OneAfterTheOther(rounds, mascot, isTest: false, [], (_, _) =>
        [
            new("Deal") { Call(magic, m => m.Begin()), Call(mascot, m => m.Feel(MascotMood.Neutral)), Then("Invite") },
            new("Invite")
            {
                Voice.Say(say, es, isAwaited: false), new WaitForAnyInput { ParentObject = things, StoreClickedGameObject = picked,
                    EventToCall = "Tapped" },
                On("Tapped", "Reveal"),
            },
            new("Reveal") { Call(mascot, m => m.Feel(MascotMood.Happy)), Call(magic, m => m.Reveal(picked!, title, text, colors, hides)),
                Then("Tell") },
            new("Tell") { Call(magic, m => m.Say()), Then(examples == null ? "Earn" : "Example") },
            .. examples == null ? [] : (State[])
            [
                new("Example") { Call(examples, e => e.Find(title), example), Call(magic, m => m.Tell(example)), Then("Earn") },
            ],
            new("Earn") { new SetProgress { Value = ProgressState.Correct }, new Delay(0.8f), Then("Following") },
        ]);
    }
}
