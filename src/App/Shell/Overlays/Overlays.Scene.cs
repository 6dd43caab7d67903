
namespace NV.Baker.Shell;

/// <summary>The screens that lie over an activity, all on the canvas of the navigation bar.</summary>
static class Overlays
{
    /// <summary>The screens over an activity, in their order from back to front while none is open.</summary>
    public static IEnumerable<SceneObject> For(NavBarManager bar) =>
    [
        bar.LoadingOverlay = Loading(),
        Testing(bar), Pause(bar), Voice.Captions().Object, Settings(bar), Credits(bar), StillThere(bar), Failure(), AutoPlay(bar),
        Notice(bar),
        bar.LoadingSpinner = new("Loading Spinner") { new Rectangle(100, 100), Scaled(Controls.Spinner(96)) },
        bar._veil = new("Veil") { Rectangle.Filling(), new Image(Colors.Veil), new PointerBlocker() },
    ];

    static SceneObject Loading()
    {
        var group = new Group();
        return new("Loading Overlay")
        {
            Rectangle.Filling(), new PointerBlocker(), group, new ComesLate { _group = group },
            new SceneObject("Ground") { Rectangle.Filling(), new Image(Colors.Sky) },
            Scaled(Art.Mascot("happy", 240).Beside(0, -40), Texts.Title("Just a moment …", 42).Translated().Beside(0, 130),
                Controls.Spinner(56).Beside(0, 210), Controls.HowFar(24).Beside(0, 268)),
        };
    }

    /// <summary>Hangs at the upper edge, where activities have nothing.</summary>
    static SceneObject Testing(NavBarManager bar)
    {
        SceneObject text = Texts.Of("Testing in progress", 21, Colors.White), icon = Art.Icon("lock", Colors.White, 22);
        var badge = Paper.Panel(280, 64, 20, Colors.BlueColor); // half of it lies above the window
        badge.Add(icon.Beside(-112, 15));
        badge.Add(text.Beside(14, 15));
        badge.Add(new BoxCollider(280 / Stage.PixelsPerUnit, 36 / Stage.PixelsPerUnit) { Offset = new(0, -17 / Stage.PixelsPerUnit) });
        var clickable = new Clickable();
        badge.Add(clickable);
        var reminder = bar._testingReminder = new TestingReminder
        {
            _clickable = clickable, _button = icon.Add<NVButton>(), _testingIconImage = icon.Get<Sprite>()!,
            _testingFrameColor = Colors.BlueColor.WithAlpha(0.12f),
            _langIcon = "icon-lock", _espanolIcon = "icon-lock",
            _langAudio = Voice.Say("This is a test. Do your best, all by yourself."),
            _espanolAudio = Voice.Di("Esto es un examen. Haz lo mejor que puedas, sin ayuda."), _text = text.Get<Label>()!,
        };
        return new("TestingReminder") { new Rectangle(0, 0) { _anchorMin = new(0.5f, 1), _anchorMax = new(0.5f, 1) }, reminder,
            Scaled(badge) };
    }

    static SceneObject Pause(NavBarManager bar)
    {
        SceneObject student = Texts.Fitting(30, 600), activity = Texts.Fitting(22, 600, color: Colors.SoftInk),
            day = Texts.Fitting(22, 300, color: Colors.SoftInk), week = Texts.Fitting(22, 300, color: Colors.SoftInk),
            version = Texts.Of("", 17, Colors.SoftInk), media = Texts.Of("", 17, Colors.SoftInk), state = Texts.Of("", 17, Colors.SoftInk);
        foreach (var line in (SceneObject[])[student, activity, day, week, version, media, state]) line.Reads();
        SceneObject leave = Controls.Button("Back to Home", 270, Colors.Paper, size: 26, icon: "log-out", isIconFirst: true),
            go = KeepGoing(306), show = Controls.Button("Show the activity", 270, Colors.Paper, 56, 23).Translated(),
            credits = Controls.Button("Credits", 145, Colors.Paper, 56, 23)
                .Translated(), help = Controls.Button("Details", 145, Colors.Paper, 56, 23).Translated();
        var root = new Rectangle(800, 600, 0, -300) { _pivot = new(0.5f, 0) };
        var pause = bar._pauseScreenManager = new PauseScreenManager
        {
            _pauseOverlayRoot = root, _resumeButton = go.Clicks(), _logoutButton = leave.Clicks(),
            _logoutButtonTextGO = Follow(leave.FindBelow("Text")!), _presentationModeButton = show.Clicks(),
            _troubleshootingButton = help.Clicks(), _attributionButton = credits.Clicks(), _studentDetail = Follow(student),
            _activtyDetail = Follow(activity), _productVersionText = Follow(version),
            _mediaVersionText = Follow(media), _studentState = Follow(state), _sessionTime = Follow(day),
            _sessionTimePast7Days = Follow(week),
            _voice = Voice.Greets("Pause! Tap the green button to keep going.", es: "¡Pausa! Toca el botón verde para continuar."),
        };
        var content = Scaled(Art.Mascot("neutral", 148).Beside(0, -260), Paper.Sheet(680, 500,
            Texts.Title("Pause", 48).Translated().Beside(0, -192), student.Beside(0, -132), activity.Beside(0, -94), day.Beside(-165, -52),
            week.Beside(147, -52),
            version.Beside(-165, -14), media.Beside(147, -14), state.Beside(0, 14), show.Beside(-165, 74), help.Beside(66, 74),
            credits.Beside(228, 74), leave.Beside(-165, 176), go.Beside(147, 176)).Beside(0, 14));
        content.LocalPosition = new(0, 300, 0);
        var screen = new SceneObject("PauseMenu") { root, pause, pause._voice, content };
        screen.LocalScale = new(0, 0, 1);
        return screen;
    }

    static SceneObject Settings(NavBarManager bar)
    {
        SceneObject voice = Controls.Slider(318), sounds = Controls.Slider(318), music = Controls.Slider(318), speed = Controls.Slider(318),
            idle = Controls.Slider(250), reader = Controls.Toggle(), captions = Controls.Toggle();
        SceneObject resume = KeepGoing(340), reset = Controls.Button("All to full", 230, Colors.Paper, size: 28).Translated();
        SceneObject audio = Stage.Group("Audio", Line("speaker", "Voice", voice, -42), Line("play", "Sounds", sounds, 24),
            Line("music", "Music", music, 90), reset.Beside(-185, 180)),
            display = Stage.Group("Display", Line("text-size", "Captions", captions, -42)),
            reading = Stage.Group("Reader", Line("eye", "Read aloud", reader, -42), Line("speaker", "Speed", speed, 24)),
            controls = Stage.Group("Controls", Line("repeat", "Time to think", idle, -42));
        foreach (var panel in (SceneObject[])[audio, display, reading, controls]) panel.IsActive = false;
        var tabs = Controls.Choice(620, "Sound", "Captions", "Reader", "Time").Translated();
        var examples = new AudioSource();
        var screen = new SceneObject("SettingsMenu") { new Rectangle(800, 600), examples };
        screen.Add(bar._settingsMenuManager = new SettingsMenuManager
        {
            _settingsOverlayRoot = screen, _resumeButton = resume.Clicks(), _resetButton = reset.Clicks(),
            _audioOptionsButton = tabs.Child("Sound")!.Clicks(), _displayOptionsButton = tabs.Child("Captions")!.Clicks(),
            _screenReaderOptionsButton = tabs.Child("Reader")!.Clicks(), _controlsOptionsButton = tabs.Child("Time")!.Clicks(),
            _audioOptionsPanel = audio, _displayOptionsPanel = display, _screenReaderOptionsPanel = reading,
            _controlsOptionsPanel = controls, _exampleAudioSource = examples,
            _instructionVolumeSlider = voice.Get<Slider>()!, _sfxVolumeSlider = sounds.Get<Slider>()!,
            _musicVolumeSlider = music.Get<Slider>()!,
            _instructionVolumeSliderHelper = Help(voice), _sfxVolumeSliderHelper = Help(sounds), _musicVolumeSliderHelper = Help(music),
            _voiceFeedbackEnglish = Voice.Say("This is how loud I speak."), _voiceFeedbackSpanish = Voice.Di("Así de fuerte hablo."),
            _sfxFeedback = "right", _musicFeedback = "calm-music",
            _textToSpeechToggle = reader.Get<Toggle>()!, _textToSpeechRateSlider = speed.Get<Slider>()!,
            _timeoutSlider = idle.Get<Slider>()!, _subtitleToggle = captions.Get<Toggle>()!,
        });
        screen.Add(Voice.Greets("Here you can make me louder or softer. Tap the green button to keep going.",
            es: "Aquí puedes subir o bajar mi voz. Toca el botón verde para continuar."));
        screen.Add(Scaled(Art.Mascot("neutral", 148).Beside(0, -260),
            Paper.Sheet(680, 500, Texts.Title("Settings", 48).Translated().Beside(0, -202),
            tabs.Beside(0, -122), audio, display, reading, controls, resume.Beside(130, 180)).Beside(0, 14)));
        return screen;

        static SliderHelper Help(SceneObject slider)
        {
            var helper = new SliderHelper();
            slider.Add(helper);
            return helper;
        }
    }

    /// <summary>What a control is for, and the control at the right.</summary>
    static SceneObject Line(string icon, string text, SceneObject control, float y)
    {
        // half of the knob stands out at its end
        var width = control.Get<Slider>() is { } slider ? slider.Object.Rectangle!.Size.X * 1.2f + 44 : 92;
        control.Reads(text);
        return Stage.Group(text, Controls.Sign(icon).Beside(-270, y), Texts.Of(text, 30, alignment: TextAlignment.Left).Translated()
            .Beside(-224, y),
            control.Beside(300 - width / 2, y));
    }

    static SceneObject StillThere(NavBarManager bar)
    {
        SceneObject header = Texts.Title("", 48).Fits(600, 80), time = Texts.Of("", 28, width: 560), leave = Logout(230, Colors.Paper, 28),
            go = KeepGoing(340);
        var screen = new SceneObject("Timeout Menu") { new Rectangle(800, 600) };
        screen.Add(bar._timeoutScreen = new TimeOutScreenManager
        {
            _pauseOverlayRoot = screen, _resumeButton = go.Clicks(), _logoutButton = leave.Clicks(), _userNameHeader = Follow(header),
            _timerText = Follow(time),
        });
        var asks = Voice.Greets("Hi! Are you still there? Tap the green button to keep going.",
            es: "¡Hola! ¿Sigues ahí? Toca el botón verde para continuar.");
        asks._pause = 60; // whoever comes back wasn't there to hear it
        screen.Add(asks);
        screen.Add(Scaled(Art.Mascot("surprised", 148).Beside(0, -210),
            Paper.Sheet(680, 400, header.Beside(0, -136), time.Beside(0, -30), leave.Beside(-185, 126), go.Beside(130, 126))
            .Beside(0, 14)));
        return screen;
    }

    static SceneObject Failure()
    {
        SceneObject advice = Texts.Of("Please try again in a moment.", 28, width: 580).Translated();
        SceneObject student = Texts.Fitting(18, 600, color: Colors.SoftInk), code = Texts.Of("", 18, Colors.SoftInk),
            address = Texts.Of("", 16, Colors.SoftInk, width: 600);
        SceneObject leave = Logout(340, Colors.Leaf, 34), more = Controls.Button("Details", 230, Colors.Paper, size: 28).Translated(),
            again = Controls.Button("Try again", 200, Colors.Leaf, size: 28).Translated(),
            leaveInstead = Controls.Button("Logout", 136, Colors.Paper, size: 28)
                .Translated(),
            goOn = Controls.Button("Continue", 152, Colors.Paper, size: 26).Translated();
        var choice = Stage.Group("Choice", leaveInstead.Beside(18, 180), goOn.Beside(16, 180), again.Beside(202, 180));
        var (area, details) = Texts.LongText(600, 200, 16);
        var slow = new Group();
        var notice = new SceneObject("Slow")
        {
            new Rectangle(0, 0) { _anchorMin = new(0.5f, 1), _anchorMax = new(0.5f, 1) }, slow, new ComesLate { _group = slow, _delay = 2 },
            Scaled(Paper.Panel(360, 80, 20, Colors.PaperColor), Controls.Spinner(24).Beside(-150, 20),
                Texts.Of("Your connection is slow …", 21).Translated()
                .Beside(14, 20)),
        };
        var dead = new SceneObject("Failed")
        {
            new Rectangle(800, 600),
            Scaled(Art.Mascot("thinking", 148).Beside(0, -260), Paper.Sheet(680, 500,
                Texts.Title("That didn't work", 44).Translated().Beside(0, -190), advice.Beside(0, -116),
                student.Beside(0, -50), code.Beside(0, -20), address.Beside(0, 56), area.Beside(0, 24), more.Beside(-185, 180),
                leave.Beside(130, 180), choice).Beside(0, 14)),
        };
        dead.Add(Voice.Greets("Oh no! That didn't work. Tap the green button.", es: "¡Ay! No funcionó. Toca el botón verde."));
        notice.IsActive = dead.IsActive = area.IsActive = false;
        return new("Diagnostic Parent")
        {
            Rectangle.Filling(), notice, dead,
            new DiagnosticsVisuals
            {
                _slowStatus = notice, _DeadScreen = dead, _logoutButton = leave.Clicks(), _choice = choice, _retryButton = again.Clicks(),
                _leaveButton = leaveInstead.Clicks(), _goOnButton = goOn.Clicks(),
                _detailsButton = more.Clicks(), _details = area, _detailsText = details, _failedWebRequestResponseCode = Follow(code),
                _failedWebRequestUrl = Follow(address), _studentId = student.Get<Label>()!, _advice = advice.Get<ShellText>()!,
            },
        };
    }

    static SceneObject AutoPlay(NavBarManager bar)
    {
        var go = Controls.Button("Continue", 340, Colors.Leaf, size: 34).Translated();
        var screen = new SceneObject("Autoplay Dialog") { new Rectangle(800, 600) };
        screen.Add(bar._autoPlayEnabledMenu = new AutoPlayDialog { _dialogRoot = screen, _continueButton = go.Clicks() });
        screen.Add(Scaled(Paper.Sheet(560, 300, Texts.Title("Ready?", 48).Translated().Beside(0, -72), go.Beside(0, 62))));
        return screen;
    }

    static SceneObject Notice(NavBarManager bar)
    {
        SceneObject text = Texts.Fitting(28, 600, 250), close = Controls.Button("OK", 240, Colors.Blue, size: 32),
            border = Paper.Panel(256, 106, 34, Color.Clear);
        var group = Stage.Group("Close", border.Beside(0, 3), close);
        bar._forcedPopup = new ForcedPopupUI { _text = text.Get<Label>()!, _buttonGO = close, _buttonBorderImage = border.Get<Sprite>()! };
        close.Clicks();
        return new("Forced Warning Pop Up") { new Rectangle(800, 600), bar._forcedPopup,
            Scaled(Paper.Sheet(680, 420, text.Beside(0, -60), group.Beside(0, 130))) };
    }

    static SceneObject Credits(NavBarManager bar)
    {
        var close = Controls.Button("Close", 240, Colors.Blue, 76, 30).Translated();
        var (area, text) = Texts.LongText(620, 404, 19);
        area.Reads();
        var ground = new SceneObject("Ground") { Rectangle.Filling(), new PointerBlocker(), new Clickable { _WorksWhenPaused = true } };
        bar.AttributionPrefab = new Attribution
        {
            _sourceText = "attributions", _sourceTextSpanish = "attributions-es", _closeButton = close.Clicks(),
            _bgButton = ground.Get<Clickable>()!, _text = text,
        };
        return new("Attribution Tab")
        {
            Rectangle.Filling(), bar.AttributionPrefab, ground,
            new SceneObject("Screen")
            {
                new Rectangle(600, 533), new PointerBlocker(),
                Scaled(Paper.Sheet(720, 640, Texts.Title("Credits", 42).Translated().Beside(0, -262), area.Beside(0, -16),
                    close.Beside(0, 244))),
            },
        };
    }

    static SceneObject KeepGoing(float width) =>
        Controls.Button("Keep going", width, Colors.Leaf, size: 34, icon: "play", isIconFirst: true).Translated();
    static SceneObject Logout(float width, Paint paint, float size) => Controls.Button("Logout", width, paint, size: size, icon: "log-out",
        isIconFirst: true).Translated();

    /// <summary>Lets a text that is set while the application runs follow the language.</summary>
    static ShellText Follow(SceneObject text)
    {
        var follows = new ShellText();
        text.Add(follows);
        return follows;
    }

    /// <summary>Puts things of the kit into the interface layer.</summary>
    static SceneObject Scaled(params SceneObject[] things)
    {
        var content = Stage.Group("Content", things);
        content.LocalScale = new(100, 100, 1);
        return content;
    }
}
