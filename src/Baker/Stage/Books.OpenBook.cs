using NV.Activities.DecodableBooks;
using NV.Effects;

namespace NV.Baker;

/// <summary>Makes books and stories, page by page, and asks about them.</summary>
public static partial class Books
{
    /// <summary>What lights up the word that was tapped.</summary>
    internal static readonly Color TappedColor = "#CFE0FF";

    /// <summary>The depths behind the pages, and before all of them, also while one turns.</summary>
    const float Behind = 40, Before = -40, InFront = -60;

    /// <summary>How voices call the button for the next page. The bar has an arrow, too, so the colour is named.</summary>
    internal const string NextLook = "purple arrow";

    /// <summary>The book of the book activities, with card, clue and recording panel. Its machines are the recipe's.</summary>
    internal static (SceneObject Canvas, DecodableBook Book) BookWithTools(StateMachine play, StateMachine card)
    {
        var check = Stage.Group("Found", Art.Picture("check", 56)).OnPage(56, 56, 640, 360, Before);
        check.IsActive = false;
        var book = new DecodableBook { _glossaryManager = WordCard(card), _miniGlossary = ClueWindow(), _check = check };
        var panel = RecordPanel(book);
        var canvas = OpenBook(book, play, hasTwoSides: true, check, book._glossaryManager.Object, book._miniGlossary.Object);
        canvas.Add(panel);
        return (canvas, book);
    }

    /// <summary>A book of any kind at its place. The recipe has to add the templates "Page" and "PageText".</summary>
    /// <param name="hasTwoSides">Its binding lies below two sides; otherwise a page fills the screen.</param>
    internal static SceneObject OpenBook(DecodableBookBase book, StateMachine play, bool hasTwoSides, params IEnumerable<SceneObject> also)
    {
        SceneObject next = PageButton("NextPageCurl", "Next page", "page-next", Colors.Grape, 76, 1034),
            previous = PageButton("PreviousPageCurl", "Previous page", "page-back", Colors.Grape, 76, 254),
            reader = PageButton("Reader", "Read aloud", "speaker", Colors.Blue, 84, 736);
        next.Add(new CorrectAnswer { AdvanceActivity = true });
        next.Add(new PageCorner());
        previous.Add(new PageCorner { Arrow = Key.LeftArrow });
        book._nextPageCurlSpriteCopy = Controls.Halo(next);
        book._nextPageCurlSpriteCopy.Get<Image>()!.Color = Color.Clear;
        book._nextPageCurlSpriteCopy.Add(new SwapColor { HighlightColor = Color.White, IsOn = false });
        var number = Texts.Passage("", 28, alignment: TextAlignment.Center);
        number.TextComponent.Color = Colors.SoftInk;
        (book.NextPageCurl, book.PreviousPageCurl) = (next.Get<Clickable>()!, previous.Get<Clickable>()!);
        book._readButton = reader.Get<Clickable>();
        (book._pageNumber, book._pagePrefab, book._textPrefab, book._loading) = (number, "Page", "PageText", new());
        book.SwipeDetector = SwipeArea(944, 552).OnPage(944, 552, 640, 332, Behind);
        var thing = new SceneObject("Book")
        {
            new Rectangle(800, 600) { AnchorMin = default, AnchorMax = default, Pivot = default }, play, book, book._loading,
            new LongText(),
        };
        if (hasTwoSides)
        {
            thing.Add(Spread("book-binding-right", Behind));
            thing.Add(book._leftBinding = Spread("book-binding-left", Behind));
            book._leftBinding.LocalScale = new(0, 1, 1);
        }
        var place = Stage.Group("Number", number.Object).OnPage(80, 40, 885, 518, Before);
        foreach (var part in (SceneObject[])[book.SwipeDetector, Cover(book), place, previous, next, reader, .. also]) thing.Add(part);
        return new("Book_Canvas") { new Canvas(), new Rectangle(800, 600), thing };
    }

    /// <summary>The templates from which the book makes its pages.</summary>
    internal static SceneObject[] PageTemplates()
    {
        var picture = new Image { KeepsAspect = true };
        SceneObject left = Side("left", 414), right = Side("right", 866);
        left.Add(new SceneObject("Picture") { picture }.OnPage(384, 366, 408, 283));
        return
        [
            new("Page")
            {
                Rectangle.Filling(), new DecodablePage { _bgImage = picture, _left = left, _right = right,
                    _readingColor = Colors.ReadColor },
                left, right,
            },
            PageText(),
        ];
    }

    internal static SceneObject PageText() => new SceneObject("PageText")
    {
        new Rectangle(100, 200) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1) },
        new Label("") { Size = 40, Alignment = TextAlignment.TopLeft, Color = Colors.Ink },
        new SmartText { _autoResizeRectTransformY = true, _autoResizeCollider = false }, new Clickable(), new SwipeInput(),
        new KeyboardWords(),
    }.Reads();

    /// <summary>
    /// Closed, the book shows its right half alone. The title is a picture, too. A book that fetches its document fetches its cover with
    /// it.
    /// </summary>
    static SceneObject Cover(DecodableBookBase book)
    {
        var isHere = book._json != null;
        var picture = book._titlePageImage = new Image { _picture = isHere ? (Picture)"cover" : null, KeepsAspect = true };
        book._titlePageTitle = Line("Title", isHere ? (Picture)"title" : null);
        book._titlePageTitle.Object.Add(new PlayAudioOnClick { AudioClip = isHere ? (AudioClip)"title" : null,
            _mode = InteractionStates.PointerClick, _isAside = true });
        (book._titlePageAuthor, book._titlePageIllustrator) = (Line("Author", null), Line("Illustrator", null));
        return new("TitlePage")
        {
            Rectangle.Filling(), new DecodablePage { _bgImage = picture, _readingColor = Colors.ReadColor }, Spread("book-shut"),
            new SceneObject("Cover") { picture }.OnPage(316, 300, 888, 326),
            book._titlePageTitle.Object, book._titlePageAuthor.Object, book._titlePageIllustrator.Object,
        };

        static NVButton Line(string name, Picture? picture)
        {
            var button = new NVButton { _hoverColor = "#FFE9AE", _pressColor = "#FFE9AE" };
            _ = new SceneObject(name)
            {
                new Rectangle(10, 10) { AnchorMin = new(0, 1), AnchorMax = new(0, 1) }, new Image { _picture = picture }, new Clickable(),
                button,
            };
            return button;
        }
    }

    /// <summary>The card of a word. Its machine reads it aloud.</summary>
    static Glossary WordCard(StateMachine play)
    {
        const float width = 600, height = 290, edge = 24, picture = 136, small = 56;
        SmartText word = Line(40, isBold: true), kind = Line(27), definition = Line(30), footer = Line(27);
        kind.TextComponent.Color = Colors.SoftInk;
        kind.Object.Add(new Clickable());
        foreach (var text in (SmartText[])[word, kind]) text.Object.Add(new FitContent());
        SceneObject hear = Small("speaker", Colors.Blue).Reads("Say it again"), translate = Small("globe", Colors.Paper).Reads("Translate"),
            close = Small("close", Colors.Paper).Reads("Close");
        close.Add(new CorrectAnswer { AdvanceActivity = true });
        close.Add(new BackButton());
        var icon = new Image { KeepsAspect = true };
        var shown = new SceneObject("Icon") { Controls.Area(picture, picture), icon };
        var glossary = new Glossary
        {
            _wordText = word, _partOfText = kind, _descriptionAText = definition, _footerText = footer,
            _translateButton = translate.Get<Clickable>()!, _iconGameObject = shown, _icon = icon, _comesFromClip = "comes-from",
            _besidePicture = new Vector2(width - 3 * edge - picture, 170) / Controls.PixelsPerInterfaceUnit,
            _withoutPicture = new Vector2(width - 2 * edge, 92) / Controls.PixelsPerInterfaceUnit,
        };
        footer.RectTransform!.Size = glossary._withoutPicture;
        var card = Paper.Card(width, height).OnPage(width, height, 808, 360, InFront).Named("Glossary");
        card.Add(new SceneObject("Head")
        {
            Controls.Inset(edge, height - edge - small, edge, edge), new Row { Spacing = 12, Alignment = new(0, 0.5f) }, hear, word.Object,
            kind.Object,
        });
        card.Add(translate.OnPage(small, small, 640 + width / 2 - 2 * edge - 1.5f * small + 8, 360 - height / 2 + edge + small / 2));
        card.Add(close.OnPage(small, small, 640 + width / 2 - edge - small / 2, 360 - height / 2 + edge + small / 2));
        card.Add(new SceneObject("Meaning")
        {
            Controls.Inset(edge, edge, edge, 2 * edge + small), new Column { Spacing = 8 },
            new SceneObject("Definition") { Controls.Area(width - 2 * edge, 0), new Row { Spacing = 20 }, new FitContent(Axis.Y), shown,
                definition.Object },
            footer.Object,
        });
        var tip = new SceneObject("Tip") { Controls.Area(44, 44), new Image((Picture)"card-tip") };
        glossary._tip = tip;
        card.Add(tip);
        card.Add(glossary);
        card.Add(play);
        card.IsActive = false;

        play.Thing("glossaryController");
        play.States =
        [
            new("Read") { Buttons(waits: false), Call(glossary, g => g.ReadGlossary()), Then("Allow") },
            new("Allow") { new PlayerInput(), Then("Wait") }, // a first card is read to its end
            new("Wait") { Buttons(waits: true) },
            new("Again") { Call(glossary, g => g.UnhilightAll()), Then("Read") },
            new("Kind") { Call(glossary, g => g.UnhilightAll()), Buttons(waits: false), Call(glossary, g => g.ReadPartOfSpeech()),
                Then("Wait") },
            new("Translate") { Call(glossary, g => g.UnhilightAll()), Buttons(waits: false), Call(glossary, g => g.Translate()),
                Then("Wait") },
            new("Close") { Call(glossary, g => g.CloseGlossary()) },
        ];
        play.Always = [On("Again", "Again"), On("Kind", "Kind"), On("Translate", "Translate"), On("Close", "Close")];
        return glossary;

        IEnumerable<MachineAction> Buttons(bool waits) =>
            new[] { (hear, "Again"), (kind.Object, "Kind"), (translate, "Translate"), (close, "Close") }.Select(button =>
                Controls.Tapped(button.Item1.Get<Clickable>()!, button.Item2, isOptional: button.Item1 != close, waits));

        static SceneObject Small(string icon, Paint paint)
        {
            var button = Controls.RoundButton(icon, paint, small);
            button.Clicks(whenPaused: false);
            return button.InRectangle(small, small);
        }

        static SmartText Line(float size, bool isBold = false)
        {
            var line = new SmartText { HighlightColor = Colors.ReadColor, _autoResizeCollider = false };
            _ = new SceneObject("Text")
            {
                new Rectangle(0, 0), new Label("") { Size = size / Controls.PixelsPerInterfaceUnit, Color = Colors.Ink,
                    Alignment = TextAlignment.TopLeft, Bold = isBold }, line,
            };
            return line;
        }
    }

    /// <summary>Helps with a word that is being looked for.</summary>
    static FindWordWindow ClueWindow()
    {
        const float width = 420, height = 190, picture = 130;
        var text = Texts.Passage("", 50, width - 60, TextAlignment.Center);
        var icon = new Image { KeepsAspect = true };
        var window = new FindWordWindow { _text = text, _icon = icon, _find = "find-the-word", _booster7 = "look-at-the-picture" };
        var card = Paper.Card(width, height, 36, text.Object).OnPage(width, height, 410, 332, InFront)
            .Named("ClueWindow"); // beside the text
        card.Add(new SceneObject("Icon") { icon }.OnPage(picture, picture, 640 - width / 2 + 36 + picture / 2, 360));
        card.Add(window);
        card.IsActive = false;
        return window;
    }

    /// <summary>The panel that stands beside the book while the child reads aloud.</summary>
    static SceneObject RecordPanel(DecodableBook book)
    {
        const float step = 100;
        book._recordBg = new Image();
        var panel = new SceneObject("RecordPanel") { book._recordBg }.OnPage(116, 440, 1046, 300, Before);
        book._recordButton = Place("record", "Record", Colors.Grape, 0);
        book._stopButton = Place("stop", "Stop", Colors.Blue, 1);
        book._playButton = Place("play", "Play the recording", Colors.Blue, 2);
        book._replayButton = Place("speaker", "Read aloud", Colors.Paper, 3);
        foreach (var button in (Clickable[])[book._recordButton, book._stopButton])
            button.Object.Add(new CorrectAnswer { AdvanceActivity = true });
        panel.IsActive = false;
        return panel;

        Clickable Place(string icon, string read, Paint paint, int place)
        {
            var button = Controls.RoundButton(icon, paint, 76).Reads(read);
            var clickable = button.Clicks(whenPaused: false);
            panel.Add(button.OnPage(76, 76, 640, 360 + (place - 1.5f) * step));
            return clickable;
        }
    }

    /// <summary>The mascot with a bubble for what it says, where the book leaves room.</summary>
    internal static SceneObject Host(float x, float y, float mostWidth)
    {
        var speech = Paper.Speech(most: mostWidth);
        return Stage.Group("Host", Cast.Mascot().Object, speech.Object).Beside(x - 236, y - 98);
    }

    static SceneObject PageButton(string name, string read, string icon, Paint paint, float size, float x)
    {
        var button = Controls.RoundButton(icon, paint, size).Named(name).Reads(read, look: icon == "page-next" ? NextLook : "");
        button.Clicks(whenPaused: false);
        return button.OnPage(size, size, x, 518, Before);
    }

    /// <summary>One side of a page, squeezed about the fold.</summary>
    static SceneObject Side(string side, float middle) => new(side)
    {
        Rectangle.Filling(), new SceneObject("Paper") { new Image((Picture)$"book-leaf-{side}") }.OnPage(452, 512, middle, 330),
    };

    /// <summary>A part of the open book, which all have the same frame; it is squeezed about the fold.</summary>
    static SceneObject Spread(string picture, float z = 0)
    {
        var side = new SceneObject(picture) { Rectangle.Filling(), new SceneObject("Paper") { new Image((Picture)picture) }.OnPage(944, 552,
            640, 332) };
        side.LocalPosition = new(0, 0, z);
        return side;
    }

    /// <summary>Places a thing in the interface layer as if its parent filled the play area.</summary>
    internal static SceneObject OnPage(this SceneObject thing, float width, float height, float x, float y, float z = 0)
    {
        if (thing.Rectangle != null) { }
        else if (thing.Get<Image>() == null) thing.InRectangle(width, height);
        else thing.Add(Controls.Area(width, height));
        thing.Rectangle!.AnchoredPosition = new Vector2(x - Stage.MiddleX, Stage.MiddleY - y) / Controls.PixelsPerInterfaceUnit;
        thing.LocalPosition = thing.LocalPosition with { Z = z };
        return thing;
    }

    /// <summary>What can be swept to both sides.</summary>
    internal static SceneObject SwipeArea(float width, float height) =>
        new("Swipes") { new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new Clickable(), new SwipeInput() };
}
