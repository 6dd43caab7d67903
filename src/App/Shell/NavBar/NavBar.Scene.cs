using NV.Effects;

namespace NV.Baker.Shell;

static class NavBarScene
{
    const int MostSteps = 24;

    /// <summary>
    /// The frame around every screen: buttons and coins at the lower edge, and all screens that can lie over an activity.
    /// </summary>
    [Recipe]
    static ProgramTemplate NavBar()
    {
        var bar = new NavBarManager();
        var progress = new ProgressManager();
        // Shows nothing but the canvases that name it.
        var camera = new Camera { IsMain = false, Mask = 0, Depth = 100 };
        var recorder = new RecordModuleManager();
        var recordPanel = RecordPanel(recorder);
        var keyboard = new KeyboardManager { _place = new("Keyboards") { Rectangle.Filling() } };
        var rating = new StudentRatingManager();
        (bar._recordModuleManager, bar._keyboardManager, bar._studentRatingManager) = (recorder, keyboard, rating);

        var overlays = new SceneObject("Overlays") { Rectangle.Filling(), new SortingGroup() };
        bar._navBarScale = overlays;
        foreach (var overlay in Overlays.For(bar)) overlays.Add(overlay);

        var frame = new SceneObject("ReaderFrame") { new Rectangle(), new Image(Shapes.Picture(Paper.FocusFrame(60, 60, 20))),
            new SortingGroup() };
        frame.IsActive = false;
        var screen = Stage.Screen(Frame(bar), recordPanel, Buttons(bar, progress), keyboard._place, CenterButton(bar), Presentation(bar),
            Assistance(bar), Rating.For(rating), overlays, frame);
        screen.Add(bar._developerTools = new("DeveloperTools") { Rectangle.Filling(), new SortingGroup(), (bar._passwordBox = new()),
            new DebugTools.LogHistory() });
        bar._canvas = screen.Get<Canvas>()!;
        bar._canvas.Camera = camera;

        return new("Prefabs/NavBar")
        {
            new SceneObject("NavBar")
            {
                new UniqueObject { _guid = "NavBar", _dontDestroyOnLoad = true }, bar, new TimerManager(), progress, recorder, keyboard,
                rating, new ScreenReaderFocus { _frame = frame.Rectangle! }, camera, screen,
            },
        };
    }

    /// <summary>Makes the clear bars beside the play area, which somebody may colour.</summary>
    static SceneObject Frame(NavBarManager bar)
    {
        Image left, right, top, bottom;
        var frame = new SceneObject("Frame")
        {
            Rectangle.Filling(),
            new SceneObject("Left") { (bar._leftBar = Strip(0, 0, 0, 1)), (left = new(Color.Clear)) },
            new SceneObject("Right") { (bar._rightBar = Strip(1, 0, 1, 1)), (right = new(Color.Clear)) },
            new SceneObject("Top") { (bar._topBar = Strip(0, 1, 1, 1)), (top = new(Color.Clear)) },
            new SceneObject("Bottom") { (bar._navBar = Strip(0, 0, 1, 0)), (bottom = new(Color.Clear)) },
        };
        bar._navBar._sizeDelta = new(0, 90);
        (bar._leftBarImage, bar._rightBarImage, bar._topBarImage, bar._navBarImage) = (left, right, top, bottom);
        return frame;

        // Along one edge of the window, inwards from it.
        static Rectangle Strip(float left, float bottom, float right, float top) => new(0, 0)
        {
            _anchorMin = new(left, bottom), _anchorMax = new(right, top),
            _pivot = new(left == right ? left : 0.5f, bottom == top ? bottom : 0.5f),
        };
    }

    static SceneObject Buttons(NavBarManager bar, ProgressManager progress)
    {
        SceneObject pause = Controls.RoundButton("pause").Reads("Pause"), settings = Controls.RoundButton("settings").Reads("Settings"),
            repeat = Controls.RoundButton("repeat", Colors.Blue).Reads("Say it again"),
            translate = Controls.RoundButton("globe", Colors.Blue).Reads("Translate"),
            again = Controls.RoundButton("undo").Reads("Play again"), shop = Controls.RoundButton("sell").Reads("Shop");
        (bar._pauseButton, bar._settingsButton, bar._timeoutButton) = (pause.Clicks(), settings.Clicks(), repeat.Clicks(whenPaused: false));
        (bar._translateInstructionButton, bar._replayActivityButton, bar._rewardsShopButton) = (translate.Clicks(whenPaused: false),
            again.Clicks(whenPaused: false), shop.Clicks(whenPaused: false));
        foreach (var button in (SceneObject[])[repeat, translate]) button.Get<ScreenReaderElement>()!.TellsIfOff = true;
        foreach (var look in again.Get<PressButton>()!.Looks) // it is there only while it can be used
            if ((look.ShownIn & ControlState.Disabled) != 0)
            {
                look.ShownIn &= ~ControlState.Disabled;
                if ((look.ShownIn & ControlState.Normal) != 0) again.Get<ScreenReaderElement>()!.ReferenceObject = look.Part;
            }

        var row = new SceneObject("Row") { new Rectangle(420, 60, 30, 45) { _anchorMin = default, _anchorMax = default,
            _pivot = new(0, 0.5f) }, new Row { Spacing = 15, Alignment = new(0, 0.5f) } };
        foreach (var button in (SceneObject[])[pause, settings, repeat, translate, again]) row.Add(button.InRectangle(72, 72));

        var name = NameTag(bar);
        var rail = new SceneObject("Rail") { Along(72, 26, 90, 48), new Image(Colors.White.WithAlpha(0.62f)) };
        bar._standardPanel = new("Standard") { Rectangle.Filling(), Steps(progress) };
        bar._rewardsPanel = Rewards(bar, shop);
        return bar._navBarButtons = new("Buttons") { Rectangle.Filling(), new SortingGroup(), new LeavesTyping(), rail, bar._standardPanel,
            bar._rewardsPanel, row, name };
    }

    /// <summary>Hangs at the upper edge, where activities have nothing.</summary>
    static SceneObject NameTag(NavBarManager bar)
    {
        bar._studentName = new Label("") { Size = 17, Color = Colors.Ink, Wrap = false };
        return new("Name")
        {
            new Rectangle(0, 32, -30, 5) { _anchorMin = Vector2.One, _anchorMax = Vector2.One, _pivot = Vector2.One },
            new Image(Shapes.Picture(new(24, 38, 12, Colors.White))) { Color = Colors.White.WithAlpha(0.62f) },
            new Row { Sized = Axis.All, _padding = new(14, 3, 14, 5), Alignment = new(0, 0.5f) }, new FitContent(Axis.X),
            new SceneObject("Text") { new Rectangle(), bar._studentName },
        };
    }

    /// <summary>Makes the coins to be earned, or a bar; they lie between the buttons and "next".</summary>
    static SceneObject Steps(ProgressManager progress)
    {
        var coins = new SceneObject("Coins") { new Rectangle(-253, 40, -26.5f, 42) { _anchorMin = new(0.281f, 0),
            _anchorMax = new(1, 0) } };
        for (var i = 0; i < MostSteps; i++) coins.Add(Coin());
        progress._progressContainer = coins;

        var fill = new Rectangle(0, 25);
        var bar = new SceneObject("Bar")
        {
            new Rectangle(-253, 25, -26.5f, 42) { _anchorMin = new(0.281f, 0), _anchorMax = new(1, 0) },
            new Image(Shapes.Picture(new(8, 30, 15, Colors.White))) { Color = Colors.Track },
            new SceneObject("Fill") { fill, new Image(Shapes.Picture(new(8, 30, 15, Colors.Grape.Top, Colors.Grape.Bottom))) },
        };
        progress._slider = new Slider { Fill = fill, _isInteractable = false };
        bar.Add(progress._slider);
        bar.Reads("Done so far");
        return new("Steps") { Rectangle.Filling(), coins, bar };
    }

    static SceneObject Coin()
    {
        SceneObject ring = Art.Picture("coin-ring", 48), rim = Art.Picture("coin-rim", 44), coin = Art.Of("coin", 40);
        ring.LocalPosition = new(0, 0, -0.1f); // also before the next coin
        var step = new SceneObject("Coin") { ring, rim, Art.Picture("coin-empty", 40), coin };
        step.Add(new Progress { _outline = ring, _fillRenderer = rim.Get<Sprite>()!, _coin = coin, _landingSound = "coin" });
        return step.InRectangle(40, 40);
    }

    /// <summary>Makes what lies in the place of the coins where rewards are spent.</summary>
    static SceneObject Rewards(NavBarManager bar, SceneObject shop)
    {
        SceneObject bits = Texts.Of("0", 27, alignment: TextAlignment.Left), level = Texts.Of("1", 24, Colors.White);
        (bar._boosterBitsText, bar._levelText) = (bits.Get<Label>()!, level.Get<Label>()!);
        var fill = new Rectangle(0, 25);
        var progress = new SceneObject("Level")
        {
            new Rectangle(96, 25), new Image(Shapes.Picture(new(8, 30, 15, Colors.White))) { Color = Colors.Track },
            new SceneObject("Fill") { fill, new Image(Shapes.Picture(new(8, 30, 15, Colors.Grape.Top, Colors.Grape.Bottom))) },
        };
        bar._levelSlider = new Slider { Fill = fill, _isInteractable = false };
        progress.Add(bar._levelSlider);
        progress.Reads("To the next level");
        progress.LocalScale = new(0.01f);
        return new("Rewards")
        {
            Rectangle.Filling(),
            Stage.Edge(1, 1, Art.Picture("bit", 40).Beside(-528, -50), bits.Reads(prefix: "My bits").Beside(-502, -50),
                progress.Beside(-298, -50), Stage.Group("LevelBadge", Paper.Panel(44, 44, 22, Colors.GrapeColor), level)
                    .Reads(prefix: "Level").Beside(-362, -50),
                shop.Beside(-200, -54)),
        };
    }

    static SceneObject CenterButton(NavBarManager bar)
    {
        var next = Controls.NextButton();
        var button = next.Get<PressButton>()!;
        button.Looks =
            [.. button.Looks, new(next.Child("Halo")!) { ShownIn = ControlState.Normal | ControlState.Hovered | ControlState.Pressed }];
        bar._nextButton = next.Clicks(whenPaused: false);
        bar._nextHalo = next.Child("Halo")!.Get<Sprite>()!;
        next.Add(new LeavesTyping());
        next.Add(new CorrectAnswer { AdvanceActivity = true });
        next.Add(new ScreenReaderElement { TellsIfOff = true });
        next.Add(new PulseScale { _interval = 1, IsOn = false });
        bar._centerButtonIcon = next.GetAllBelow<Sprite>(withInactive: true).Find(sprite => sprite.Picture!.Name == "icon-next")!;
        (bar._nextStepSprite, bar._nextActivitySprite, bar._checkmarkSprite) = ("icon-page-next", "icon-next", "icon-done");
        (bar._exitSprite, bar._editSprite, bar._closeSprite) = ("icon-log-out", "icon-pencil", "icon-close");

        Image background = new(Shapes.Picture(new(124, 124, 62, Colors.White))) { Color = Color.Clear };
        bar._centerButtonBackground = background;
        var inlay = Stage.Edge(1, 1, next.Beside(-90, -76));
        var corner = Rectangle.Filling();
        corner._pivot = new(1, 0); // a smaller one stays in its corner
        bar._centerButton = new();
        return bar._centerButtonInlayParent = new("CenterButton")
        {
            corner, bar._centerButton,
            new SceneObject("Background") { new Rectangle(104, 104, -75, 63) { _anchorMin = new(1, 0), _anchorMax = new(1, 0) },
            background },
            inlay,
        };
    }

    /// <summary>Slides up from behind the buttons; a frame around the screen is seen while the student is being recorded.</summary>
    static SceneObject RecordPanel(RecordModuleManager recorder)
    {
        const float Width = 556, Height = 112, FromLowerEdge = 41;
        SceneObject record = Controls.RoundButton("microphone", Colors.Blue, 84).Reads("Record"),
            replay = Controls.RoundButton("play").Reads("Play the recording");
        recorder._recordButtonIcon = record.GetAllBelow<Sprite>(withInactive: true)
            .Find(sprite => sprite.Picture!.Name == "icon-microphone")!;
        (recorder._recordSprite, recorder._stopRecordingSprite) = ("icon-microphone", "icon-stop");
        (recorder._recordButton, recorder._replayRecordingButton) = (record.Clicks(whenPaused: false), replay.Clicks(whenPaused: false));
        record.Add(new CorrectAnswer { AdvanceActivity = true });
        recorder._soundbarFill = new Image((Picture)"level-bars") { Color = Colors.BlueColor, FillDirection = FillDirection.Right,
            Fill = 0 };
        recorder._paper = [Paper.Card(Width, Height), new("Levels") { Bars(), new Image((Picture)"level-bars") { Color = Colors.Track } },
            new("Level") { Bars(), recorder._soundbarFill }];
        var panel = new SceneObject("RecordPanel") { recorder._paper[0], record.Beside(-222, 0), replay.Beside(222, 0) }.InRectangle(Width,
            Height);
        foreach (var levels in recorder._paper[1..]) panel.Add(levels);
        recorder._recordModulePanel = panel.Rectangle!;

        var text = new Label("") { Face = FontFace.Title, Size = 22 / 1.2f, Color = Colors.White, Alignment = TextAlignment.Center,
            Wrap = false };
        recorder._recordingOverlayText = text;
        recorder._recordingOverlay = new("RecordingOverlay")
        {
            Rectangle.Filling(), new Image(Shapes.Picture(new(40, 40, 10, Color.Clear) { Edge = 8, EdgeColor = Colors.BlueColor })),
            new SceneObject("Tab")
            {
                new Rectangle(190, 36) { _anchorMin = new(0.5f, 1), _anchorMax = new(0.5f, 1), _pivot = new(0.5f, 1) },
                new Image(Shapes.Picture(new(44, 44, 14, Colors.White))) { Color = Colors.BlueColor },
                new SceneObject("Text") { Rectangle.Filling(), text },
            },
        };
        recorder._recordingOverlay.IsActive = false;
        var holder = new SceneObject("Holder") { new Rectangle(0, 0, 0, FromLowerEdge / 1.2f) { _anchorMin = new(0.5f, 0),
            _anchorMax = new(0.5f, 0) }, panel };
        return new("Recording") { Rectangle.Filling(), new SortingGroup(), holder, recorder._recordingOverlay };

        static Rectangle Bars() => new(280 / 1.2f, 56 / 1.2f);
    }

    static SceneObject Presentation(NavBarManager bar)
    {
        var exit = Controls.Button("Stop showing", 300, Colors.Blue, 72, 28).Translated();
        bar._presentationModeExit = exit.Clicks();
        return bar._presentationModeUI = new("Presentation")
        {
            Rectangle.Filling(), new PointerBlocker(), Stage.Edge(0.5f, 1, exit.Beside(0, -54)),
            Voice.Greets("Tap the blue button to go on.", es: "Toca el botón azul para seguir."),
        };
    }

    /// <summary>Hangs at the upper edge while a teacher works as a student.</summary>
    static SceneObject Assistance(NavBarManager bar)
    {
        var end = Controls.Button("End", 84, Colors.Blue, 32, 18).Translated();
        SceneObject text = Texts.Of("", 18, alignment: TextAlignment.Left).Fits(670, 30),
            panel = Paper.Panel(800, 88, 20, Colors.PaperColor);
        var follows = new ShellText();
        text.Add(follows);
        panel.Add(text.Beside(-45, 20));
        panel.Add(end.Beside(344, 18));
        bar._assistModeManager = new AssistModeManager { _bannerPanel = panel, _text = follows };
        end.Get<PressButton>()!.Calls = [Call(bar._assistModeManager, a => a.EndAssistMode())];
        return new("Assistance") { Rectangle.Filling(), new SortingGroup(), bar._assistModeManager, Stage.Edge(0.5f, 0, panel) };
    }

    /// <summary>A rectangle along the lower edge of the window, in pixels from its left, lower and right edges.</summary>
    static Rectangle Along(float left, float bottom, float right, float height) => new((-left - right) / 1.2f, height / 1.2f)
    {
        _anchorMin = default, _anchorMax = new(1, 0), _pivot = new(0.5f, 0), _anchored = new((left - right) / 2.4f, bottom / 1.2f),
    };
}
