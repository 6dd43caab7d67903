using NV.Books;
using NV.Effects;

namespace NV.Baker.English;

/// <summary>Built books: how they lie open, their corners, and the machine with which a child reads them.</summary>
static class ReadingBooks
{
    /// <summary>Booster bits for each time that a page is turned: what a right answer earns elsewhere, on average.</summary>
    const int PageWorth = 40;

    /// <summary>
    /// The child reads one of the <see cref="BuiltBooks"/>: hears each page, taps words to hear them again and bold ones to learn what
    /// they mean, and turns the pages by their corners, by swiping or with the arrow keys.
    /// </summary>
    /// <param name="shelf">The name that the books' content has.</param>
    internal static Activity ReadBooks(GlossaryBook script, string place, string shelf, Questionnaire questions,
        ScreenReaderLanguages language = ScreenReaderLanguages.English)
    {
        var play = new StateMachine("Gameplay");
        (script._json, script._gameplayFSM, script._bookFSM) = ("questions", play, play);
        var (card, close) = GlossaryCard();
        var speaker = Controls.RoundButton("speaker", Colors.Blue, 84).Reads("Read aloud");
        SceneObject next = Corner("page-next").Reads("Next page", look: Books.NextLook),
            previous = Corner("page-back").Reads("Previous page"), pages = Books.SwipeArea(944, 552).At(640, 332);
        next.Add(new PageCorner());
        previous.Add(new PageCorner { Arrow = Key.LeftArrow });
        pages.LocalPosition += new Vector3(0, 0, 3); // behind the words
        var corners = Stage.Group("Corners", Art.Background(place), pages, previous.At(254, 518), next.At(1034, 518), speaker.At(736, 516),
            card.Object);
        // before turning pages
        foreach (var button in (SceneObject[])[previous, next, speaker]) button.LocalPosition += new Vector3(0, 0, -3);

        SceneObject spread = BookOf<BookFactory>("Spread", Art.Picture("book-spread").At(640, 332),
            Art.Picture("book-endpaper").At(414, 330)),
            single = BookOf<BookFactory>("Book", Art.Picture("book-bound").At(640, 332)), comic = BookOf<ComicFactory>("Comic",
                Paper.Card(BuiltComics.PaperSize.X, BuiltComics.PaperSize.Y, 32)
                .Beside(BuiltComics.PaperPlace.X, BuiltComics.PaperPlace.Y));
        comic.Get<ComicFactory>()!.ViewEntireComicOnLastPage = true;
        Read(play, script, shelf, (single, spread, comic), speaker.Clicks(whenPaused: false), next.Get<Clickable>()!, card, close);
        var activity = new Activity(script.GetType().Name, string.Join(',', questions.Datasets))
        {
            script, play, corners, spread, single, comic,
        };
        activity.Questions = questions;
        return activity;

        SceneObject BookOf<T>(string name, params SceneObject[] below) where T : BookFactory, new()
        {
            var isComic = typeof(T) == typeof(ComicFactory);
            var text = Texts.Passage("", isClickable: true);
            text.Object.Add(new SwipeInput());
            text.Object.Add(new KeyboardWords());
            text.TextComponent.AutoSize = true; // bold words are wider than those that the size was chosen for
            text.TextComponent.LineSpacing = (isComic ? 42 / 31f : BuiltBooks.LineHeight) / FontFace.Reading.LineHeight;
            var number = Texts.Passage("", 24 / BuiltBooks.Scale);
            (number.TextComponent.BoxSize, number.TextComponent.Alignment) = (new(0.94f, 0), TextAlignment.CaplineLeft);
            var templates = Stage.Group("Templates", text.Object, number.Object);
            templates.IsActive = false;
            var leaves = new SceneObject("Pages");
            foreach (var thing in below) thing.LocalPosition += new Vector3(0, 0, 4);
            var book = Stage.Group(name, [.. below, isComic ? leaves : Open(leaves), templates]);
            book.Add(new T
            {
                _previousPage = previous.Get<Clickable>()!, _nextPage = next.Get<Clickable>()!, _swipeDetector = pages.Get<SwipeInput>()!,
                PreviousPageCurl = previous, NextPageCurl = next, _pageParent = leaves, _textPrefab = text.Object,
                _pageNumberPrefab = number.Object, m_BookLanguage = language,
            });
            book.Add(new LongText());
            book.Add(new WaitForLoading());
            book.IsActive = false;
            return book;
        }

        // Single pages lie where they are bound; for two, the book itself moves them to the fold, 3 units below what holds them.
        static SceneObject Open(SceneObject leaves)
        {
            const float down = 3;
            leaves.LocalPosition = new((BuiltBooks.Binding.X - BuiltBooks.Fold.X) / Stage.PixelsPerUnit / BuiltBooks.Scale, -down, 0);
            return Stage.Group("Open book", leaves).Scaled(BuiltBooks.Scale)
                .At(BuiltBooks.Fold.X, BuiltBooks.Fold.Y - down * Stage.PixelsPerUnit * BuiltBooks.Scale);
        }
    }

    static SceneObject Corner(string icon)
    {
        var corner = Controls.RoundButton(icon, Colors.Grape, 76);
        corner.GetOrAdd<Clickable>();
        corner.Add(new CorrectAnswer()); // for the auto-player, which reads to the end
        corner.Add(new PulseScale { IsOn = false });
        return corner;
    }


    /// <summary>Tells what a word means.</summary>
    internal static (GlossaryCard Card, Clickable Close) GlossaryCard()
    {
        const float width = 544, height = 258, tip = 26;
        SceneObject close = Controls.RoundButton("close", Colors.Paper, 56).Reads("Close").Beside(width / 2 - 52, -height / 2 + 50),
            word = Texts.Of("", 42, alignment: TextAlignment.Left).Beside(-width / 2 + 30, -height / 2 + 50),
            kind = Texts.Of("", 26, Colors.SoftInk, alignment: TextAlignment.Left).Beside(0, -height / 2 + 52),
            picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(144, 137) }, new ScreenReaderElement() }
                .Beside(-width / 2 + 96, 40),
            point = Art.Shaped("Tip", new(tip, tip, 4, Colors.PaperColor) { Shadow = Shadow.Card }).Turned(45).Beside(0, -height / 2);
        close.Add(new CorrectAnswer());
        close.Add(new BackButton());
        var text = Texts.Passage("", 28, 336);
        var words = text.TextComponent;
        (words.BoxSize, words.Alignment, words.AutoSize, words.MinSize, words.MaxSize) = (Stage.Units(336, 146), TextAlignment.TopLeft,
            true, 1, 28 / Stage.PixelsPerFontSize);
        point.LocalPosition += new Vector3(0, 0, 0.01f);
        var paper = Paper.Card(width, height, 36, word, kind, picture, text.Object.Beside(84, 44), close).Named("Glossary card");
        paper.Add(point);
        var card = new GlossaryCard
        {
            _word = word.Get<Label>()!, _kind = kind.Get<Label>()!, _text = text, _picture = picture.Get<Sprite>()!, _tip = point,
            _reach = Stage.Units(width / 2, height / 2 + 50), _area = Rect.FromEdges(-1.6f, -1.33f, 1.6f, 2.25f), // below or above any line
        };
        paper.Add(card);
        paper.LocalPosition = new(0, 0, -5);
        paper.IsActive = false;
        return (card, close.GetOrAdd<Clickable>());
    }

    static void Read(StateMachine play, GlossaryBook script, string content,
        (SceneObject Single, SceneObject Spread, SceneObject Comic) forms,
        Clickable speaker, Clickable next, GlossaryCard card, Clickable close)
    {
        Var<int> dataset = play.Int("Dataset"), number = play.Int("BookNumber"), page = play.Int("Page"), pages = play.Int("Pages"),
            back = play.Int("Back", -1), instance = play.Int("Instance"), form = play.Int("Form"), entry = play.Int("Entry"),
            clickedPage = play.Int("ClickedPage"), worth = play.Int("PageWorth", PageWorth);
        Var<string> shelf = play.Text("BookShelf"), bold = play.Text("BoldData"), word = play.Text("Word"), clip = play.Text("Clip"),
            text = play.Text("Text"), syllables = play.Text("Syllables"), kind = play.Text("Kind");
        Var<bool> isBold = play.Bool("IsBold"), isDouble = play.Bool("IsDoubleSided"), isRead = play.Bool("IsRead"),
            isHeard = play.Bool("IsHeard"), isNew = play.Bool("HasNewWord"), hasVoice = play.Bool("HasVoice");
        Var<SceneObject?> chosen = play.Thing("Chosen"), book = play.Thing("Book"), clicked = play.Thing("Clicked");
        var picture = play.Declare<Picture?>("Picture");
        play.Text("GlossaryInstructionPage");
        Var<string[]> divisions = play.Declare<string[]>("GlossarySyllableDivision", []),
            kinds = play.Declare<string[]>("GlossaryPartsOfSpeech", []),
            meanings = play.Declare<string[]>("GlossaryWordExplanations", []),
            uses = play.Declare<string[]>("GlossaryContextSentences", []),
            paths = play.Declare<string[]>("GlossaryWordAsAppearsInTextPaths", []), shown = play.Declare<string[]>("GlossaryAltTexts", []);
        var entries = play.Declare<int[]>("GlossaryIndexLookup", []);

        MachineAction[] silence = [new StopPage { BookGameobject = book, UseCurrentPage = true }];
        Transition[] asChildWants = [On("Next", "Next"), On("Previous", "Previous"), On("Word", "Word"), On("Again", "Again")];
        play.States =
        [
            new("Start") { new GetDataset { Dataset = dataset }, Call(script, s => s.SetupDataset(dataset)), Then("Choose") },
            new("Choose") { new If(shelf, "==", BuiltBooks.Comics, "Comic", "Book"), On("Comic", "Take comic"), On("Book", "Choose book") },
            new("Choose book") { new If(shelf, "==", BuiltBooks.Storybooks, "Two", "One"), On("Two", "Take spread"),
                On("One", "Take book") },
            new("Take comic")
            {
                new Set(chosen, (Var)forms.Comic), // whose panels need all the room
                new Set2DPosition { Object = speaker.Object,
                    Position = new Vector2(254 - Stage.MiddleX, Stage.MiddleY - 408) / Stage.PixelsPerUnit },
                Then("Build"),
            },
            new("Take spread")
            {
                new Set(chosen, (Var)forms.Spread), new Set(back, -2), new Set(worth, PageWorth / 2), Then("Build"),
            },
            new("Take book") { new Set(chosen, (Var)forms.Single), Then("Build") },
            new("Build")
            {
                new BuildBook { BookPrefab = chosen, BookNumber = number, BookActivity = content, BoldJSON = bold, Book = book },
                Then("Open"),
            },
            new("Open")
            {
                new SetBookInteractable { BookGameobject = book }, new SetPage { BookGameobject = book, PageNumber = 0 },
                new NV.Actions.VorA.GetNumberOfPages { BookGameobject = book, NumberOfPages = pages },
                new SetupProgress { Count = pages, UseBar = true }, new SetNavBarNextButtonDisplay(),
                new ShowPageCurls { BookGameobject = book, ShowNextCurl = true, ShowPreviousCurl = true },
                new HighlightPageCurl { BookGameobject = book }, Then("Greet"),
            },
            new("Greet") { Voice.Introduce("Let’s read!", es: "¡Vamos a leer!"), Wishes(false), asChildWants, Then("Tell how") },
            new("Tell how") { Wishes(false), States.TellsToTurn(play), asChildWants, Then("Read") },
            new("Page")
            {
                new Set(isHeard, false),
                new UnhighlightPageCurl { BookGameobject = book },
                new ShowPageCurls { BookGameobject = book, ShowNextCurl = true, ShowPreviousCurl = true },
                new CurrentPage { BookGameobject = book, PageNumber = page }, new SetProgressIndex { Index = page },
                new PageHasAudio { BookGameobject = book, PageNumber = page, HasAudio = hasVoice }, new Show(speaker.Object),
                Then("Bold words"),
            },
            new("Bold words")
            {
                Call(script, s => s.IsInstructionPage(page), isNew), new If(isNew, "New", "Known"), On("New", "Tell"), On("Known", "Begin"),
            },
            new("Tell")
            {
                Voice.Say("Tap the bold word to learn what it means.", es: "Toca la palabra en negrita para saber qué significa."), Wishes(false),
                asChildWants, Then("Begin"),
            },
            new("Begin") { new If(hasVoice, "Read", "Quiet"), On("Read", "Read"), On("Quiet", "Quiet") },
            new("Quiet") { new Hide(speaker.Object), Then("Heard") }, // all panels of a comic
            new("Read") { Wishes(false), new ReadPage { BookGameobject = book, UseCurrentPage = true }, asChildWants, Then("Heard") },
            new("Heard")
            {
                new Set(isHeard, true), new BookIsOnLastPage { BookGameobject = book, EventToCall = "Last" }, On("Last", "End"),
                Then("Wait"),
            },
            new("End") { new If(isRead, "Again", "First"), On("First", "Complete"), On("Again", "Seen again") },
            new("Seen again") { States.StillGoesOn(), Then("Wait") },
            new("Complete")
            {
                new Set(isRead, true), new SetProgressIndex { Index = pages },
                new AddOrangeCoins { OrangeCoinValue = worth, NumberOfCoins = pages }, States.Complete(),
                Then("Wait"),
            },
            new("Wait") { Wishes(true), asChildWants },

            new("Next") { silence, new CurrentPage { BookGameobject = book, PageNumber = page }, new Add(page, 1), Then("Turn") },
            new("Previous") { silence, new CurrentPage { BookGameobject = book, PageNumber = page }, new Add(page, back), Then("Turn") },
            new("Turn") { new EndQuestion(), new TurnToPage { BookGameobject = book, PageNumber = page }, Then("Page") },
            new("Again") { silence, Then("Read") },

            new("Word")
            {
                silence, new LogWordClicked { Word = word, Instance = instance, PageNumber = clickedPage },
                new If(isBold, "Bold", "Plain"), On("Bold", "Look up"), On("Plain", "Say"),
            },
            new("Say")
            {
                Wishes(false), Call(script, s => s.LightUp(clicked!, word, instance)),
                new PlayWordAudio { BookGameobject = book, Word = word, Channel = AudioChannel.SingleSound, WaitForCompletion = true },
                asChildWants, Then("Said"),
            },
            new("Said") { Call(script, s => s.LightOff(clicked!)), Then("Stay") },
            // who has cut the page short hears it anew
            new("Stay") { new If(isHeard, "Wait", "Read"), On("Wait", "Wait"), On("Read", "Read") },

            new("Look up") { Call(script, s => s.FormOf(word), form), new If(form, ">=", 0, "Known", "Unknown"), On("Known", "Entry"),
                On("Unknown", "Say") },
            new("Entry")
            {
                new Pick(entries, form, entry), new Pick(divisions, entry, syllables), new Pick(kinds, entry, kind),
                new Pick(shown, entry, text), Call(card, c => c.Describe(text)), new Add(entry, 1),
                new Format(clip, "GlossaryPicture{0}", entry), Then("Picture"),
            },
            new("Picture") { new LoadSpriteFromAssetBundle { SpriteName = clip, ResultSprite = picture }, Then("Card") },
            new("Card")
            {
                new SetBookInteractable { BookGameobject = book, Interactable = false }, new ShowPageCurls { BookGameobject = book },
                new DisableClickable { Gameobject = speaker.Object },
                Call(card, c => c.Show(syllables, kind, picture)), new Pick(paths, form, clip), Closes(), On("Close", "Close"),
                Then("Say word"),
            },
            new("Say word") { Closes(), Call(card, c => c.SayWord(clip)), On("Close", "Close"), Then("Meaning") },
            new("Meaning")
            {
                new Format(clip, "GlossaryWordExplanationAudio{0}", entry), new Add(entry, -1), new Pick(meanings, entry, text),
                Then("Say meaning"),
            },
            new("Say meaning") { Closes(), Call(card, c => c.Read(text, clip)), On("Close", "Close"), Then("Use") },
            new("Use")
            {
                new Pick(uses, entry, text), new Add(entry, 1), new Format(clip, "GlossaryContextSentenceAudio{0}", entry), Then("Say use"),
            },
            new("Say use") { Closes(), Call(card, c => c.Read(text, clip)), On("Close", "Close"), Then("Read on") },
            new("Read on") // what the word means is left for the child's own eyes
            {
                new Add(entry, -1), new Pick(meanings, entry, text), Call(card, c => c.ShowText(text)), Then("Known"),
            },
            new("Known") { new WaitForInput { ClickableObject = close, EventToCall = "Close" }, On("Close", "Close") },
            new("Close")
            {
                silence, Call(card, c => c.Hide()), new SetBookInteractable { BookGameobject = book },
                new EnableClickable { Gameobject = speaker.Object },
                new ShowPageCurls { BookGameobject = book, ShowNextCurl = true, ShowPreviousCurl = true }, Then("Stay"),
            },
        ];

        MachineAction[] Wishes(bool wait) =>
        [
            States.TurnsPage(play, next),
            new BookWaitForPageTurn { BookGameobject = book, PageForwardEvent = "Next", PagePreviousEvent = "Previous", Wait = wait },
            new BookWaitForWordClick
            {
                BookGameobject = book, BoldClicked = "Word", NotBoldClicked = "", ClickedWord = word, ClickedInstance = instance,
                ClickedPage = clickedPage, ClickedBold = isBold, ClickedSmartTextObject = clicked, Wait = wait,
            },
            new WaitForInput { ClickableObject = speaker, EventToCall = "Again", Wait = wait, DoNotAutomate = true },
        ];

        MachineAction Closes() => new WaitForInput { ClickableObject = close, EventToCall = "Close", Wait = false };
    }
}
