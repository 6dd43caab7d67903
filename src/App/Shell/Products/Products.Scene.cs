
namespace NV.Baker.Shell;

/// <summary>The second half of the first scene: a student who has signed in picks a product.</summary>
static class ProductsScene
{
    const float Width = 448, OwnHeight = 326, WebHeight = 112;
    const float PixelsPerInterfaceUnit = 1.2f;

    public static SceneObject Products()
    {
        var adapter = new ProductSelectionAdapter { _buttonPadding = 28 / PixelsPerInterfaceUnit, _minMaxHoverPromptX = new(-118, 118) };
        var content =
            new SceneObject("Content") { (adapter._buttonContent = new Rectangle((2 * Width + 28) / PixelsPerInterfaceUnit, 390, 0, -16)) };
        (adapter._wordcraftProductButton, adapter._wordcraftProductButtonDisabledSprite) =
            Add(content, OwnHeight, isLocked => Own("Nuvela Wordcraft", "English", "product-wordcraft", isLocked), Voice.Say("English"));
        (adapter._spanishProductButton, adapter._spanishProductButtonDisabledSprite) =
            Add(content, OwnHeight, isLocked => Own("Nuvela Tildo", "Español", "product-tildo", isLocked), Voice.Di("Español"));
        (adapter._folioProductButton, adapter._folioProductButtonDisabledSprite) =
            Add(content, WebHeight, isLocked => Web("Folio", "Stories to read", Art.Picture("product-folio", 76), isLocked));
        (adapter._sextantProductButton, adapter._sextantProductButtonDisabledSprite) =
            Add(content, WebHeight, isLocked => Web("Sextant", "Reading check", Art.Picture("product-sextant", 76), isLocked));
        (adapter._tildeoProductButton, adapter._tildeoProductButtonDisabledSprite) =
            Add(content, WebHeight, isLocked => Web("Rilo", "More to explore", Art.Picture("product-rilo", 76), isLocked));

        var name = OnOneLine(Texts.Title("Hi, {0}! What shall we do?", 44, width: 810), TextAlignment.CaplineLeft).At(697, 78);
        adapter._userName = name.Reads().Get<ShellText>()!;

        var leave = Controls.RoundButton("log-out").Reads("Logout");
        adapter._logoutButton = leave.Clicks();
        adapter._loadingSpinner = Stage.Group("Loading", Paper.Panel(132, 132, 66, Colors.PaperColor), Controls.Spinner(88),
            Controls.HowFar(20)).At(640, 378);
        adapter._loadingSpinner.IsActive = false;

        var screen = new SceneObject("Products")
        {
            Student(), name, Banner(adapter), Stage.Screen(Stage.Edge(0, 1, leave.Beside(72, -54))),
            new SceneObject("Choice") { new Canvas(), new Rectangle(800, 600), content, Prompt(adapter) },
            (adapter._emptyPlace = Stage.Group("Nothing", Art.Mascot("thinking", 200).Beside(0, -160)).At(640, 440)),
            adapter._loadingSpinner, adapter,
        };
        content.Add(Voice.Greets("Hi! What shall we do?", es: "¡Hola! ¿Qué hacemos?"));
        adapter._emptyPlace.Add(Voice.Greets("Hi! There is nothing for you here yet. Ask your teacher!",
            es: "¡Hola! Aquí todavía no hay nada para ti. ¡Díselo a tu maestra o a tu maestro!"));
        screen.IsActive = false;
        return screen;
    }

    /// <summary>A card, and over it the same one locked, which tells why when it is pressed.</summary>
    /// <param name="voice">What it is, for those who can't read it: said when the pointer comes.</param>
    static (Clickable Button, Clickable Overlay) Add(SceneObject content, float height, Func<bool, SceneObject> make,
        AudioClip? voice = null)
    {
        SceneObject card = make(false), locked = make(true).Named("Locked");
        card.IsActive = locked.IsActive = false;
        card.Add(locked);
        content.Add(card.InRectangle(Width, height));
        var button = card.Clicks();
        if (voice is not null)
            card.Add(new InteractiveAudio { AudioClips = [voice], Channel = AudioChannel.SingleSound,
            _interactionMode = InteractionStates.PointerEnter });
        return (button, locked.Clicks());
    }

    static SceneObject Own(string name, string language, string picture, bool isLocked) => Controls.CardButton(name, Width, OwnHeight,
        Faded(Art.Picture(picture, 230), isLocked).Beside(0, -43).CutOut(Width - 20, 260, 26, 0, -23),
        Texts.Title(name, 32, alignment: TextAlignment.Left).Beside(-194, 102),
        Texts.Of(language, 23, Colors.SoftInk, alignment: TextAlignment.Left)
            .Beside(-194, 136),
        (isLocked ? Controls.RoundButton("lock", Colors.Paper, 88) : Controls.RoundButton("play", Colors.Blue, 88))
        .Showing(ControlState.Normal).Beside(158, 75));

    static SceneObject Web(string name, string about, SceneObject picture, bool isLocked)
    {
        SceneObject[] sides =
        [
            Faded(picture, isLocked).Beside(-168, 0), Texts.Title(name, 29, alignment: TextAlignment.Left).Beside(-112, -14),
            Texts.Of(about, 21, Colors.SoftInk, alignment: TextAlignment.Left).Translated().Beside(-112, 21),
            Art.Icon(isLocked ? "lock" : "browser", Colors.SoftInk, 32).Beside(190, -16),
        ];
        var card = Controls.CardButton(name, Width, WebHeight, sides);
        card.Add(new StretchableCard { _sides = sides });
        return card;
    }

    static SceneObject Faded(SceneObject picture, bool isLocked)
    {
        if (isLocked) picture.Get<Sprite>()!.Color = Colors.White.WithAlpha(0.45f);
        return picture;
    }

    static SceneObject Student()
    {
        var figure = Cast.Student(150).Beside(0, 33);
        figure.Get<SortingGroup>()!.Destroy(); // a mask belongs to the group of what it cuts
        var portrait = figure.CutOut(80, 80, 40);
        portrait.Add(new SortingGroup());
        return Stage.Group("Student", Paper.Panel(92, 92, 46, Colors.White), Paper.Panel(80, 80, 40, "#BFE3FB"), portrait).At(226, 78);
    }

    /// <summary>Makes the banner for the grown-ups who help.</summary>
    static SceneObject Banner(ProductSelectionAdapter adapter)
    {
        var text = Texts.Of("", 19, width: 760);
        text.Get<Label>()!.LineSpacing = 0.86f;
        Follow(text).Add(new BoxCollider());
        text.Add(new Clickable());
        text.Add(adapter._assessmentProductLink = new SmartText());
        var keys = Controls.ForKeys(800, 84, 24);
        adapter._supportButton = keys.Get<PressButton>()!;
        return adapter._assessmentPrompt = Stage.Group("Banner", Paper.Panel(800, 84, 24, Colors.PaperColor), text, keys).At(702, 671);
    }

    static SceneObject Prompt(ProductSelectionAdapter adapter)
    {
        SceneObject title = OnOneLine(Texts.Title("", 32, width: 560)), text = Follow(Texts.Of("", 22, width: 560)),
            more = Follow(Texts.Of("", 18, Colors.SoftInk, width: 560)), close = Controls.Button("OK", 230, Colors.Paper, 68, 28),
            test = Controls.Button("Take Test", 270, Colors.Blue, 68, 28).Translated(), words = Follow(close.Child("Face/Text")!);
        (adapter._hoverPromptTitleTextBox, adapter._hoverPromptTextBox, adapter._hoverPromptSubTextBox, adapter._hoverPromptButtonTextBox) =
            (title.Get<ShellText>()!, text.Get<ShellText>()!, more.Get<ShellText>()!, words.Get<ShellText>()!);
        text.Get<Label>()!.LineSpacing = more.Get<Label>()!.LineSpacing = 0.86f;
        (adapter._testLauncherButton, adapter._hoverPromptCancelButton) = (test.Clicks(), close.Clicks());
        var alone = adapter._hoverPromptCancelCornerLocator = new SceneObject("Alone").Beside(0, 106);
        var prompt = Stage.Group("Prompt", Paper.Sheet(640, 340, title.Beside(0, -130), text.Beside(0, -70), more.Beside(0, 12),
            close.Beside(-150, 106), test.Beside(130, 106), alone)).InRectangle(640, 340);
        var indicator = Stage.Group("Arrow", Art.Icon("play", Colors.PaperColor, 104).Turned(90).Beside(0, 8)).InRectangle(64, 64);
        (adapter._testingHoverPrompt, adapter._testingHoverPromptIndicator) = (prompt.Rectangle!, indicator.Rectangle!);
        var explanation = adapter._explanation = new("Explanation")
        {
            new Rectangle(800, 600), new SortingGroup { Order = 1 },
            new SceneObject("Veil") { new Rectangle(4000, 2400), new Image(Colors.Veil),
                new PointerBlocker() }, indicator, prompt,
        };
        explanation.IsActive = false;
        return explanation;
    }

    /// <summary>Keeps a title on one line: long names make the text smaller, not higher.</summary>
    static SceneObject OnOneLine(SceneObject title, TextAlignment alignment = TextAlignment.Capline)
    {
        var label = title.Get<Label>()!;
        (label._autoSize, label._minSize, label._maxSize, label._wrap, label._alignment) = (true, label._size / 2, label._size, false,
            alignment);
        return Follow(title);
    }

    static SceneObject Follow(SceneObject text)
    {
        text.Add(new ShellText());
        return text;
    }
}
