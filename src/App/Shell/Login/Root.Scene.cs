
namespace NV.Baker.Shell;

static class RootScene
{
    /// <summary>The first scene of every run, to which every sign-out returns: signing in, then choosing a product.</summary>
    [Recipe]
    static ProgramScene Root()
    {
        var adapter = new LoginAdapter();
        var card = SignInCard(adapter);
        var pages = Pages();
        var loading = Stage.Group("Loading", Paper.Panel(132, 132, 66, Colors.PaperColor), Controls.Spinner(88)).At(640, 378);
        var notice = Notice(adapter);
        (adapter._canvasGroupPanel, adapter._loadingIndicator, adapter._activityExplorerModal) = (card.Get<Group>()!, loading, notice);

        var languages = Controls.Choice(280, "English", "Español").ReadInTheirOwn().At(940, 78);
        var (english, spanish) = (languages.Child("English")!.Get<PressButton>()!, languages.Child("Español")!.Get<PressButton>()!);
        var chosen = new LanguageSwitch { _english = english, _spanish = spanish };
        languages.Add(chosen);
        english.Calls = [Call(chosen, c => c.ChooseEnglish()), Call(adapter, a => a.FocusFirstEmpty())];
        spanish.Calls = [Call(chosen, c => c.ChooseSpanish()), Call(adapter, a => a.FocusFirstEmpty())];

        adapter._mascot = Cast.Mascot(140);
        var signIn = Stage.Group("SignIn", card, pages.Object, adapter._mascot.Object.At(268, 80), Name().At(453, 78), languages, loading,
            notice);
        signIn.Add(adapter);
        var products = ProductsScene.Products();

        return new("Root")
        {
            Art.Background("meadow"), signIn, products,
            new SceneObject("Bootstrapper") { new Bootstrapper() },
            new SceneObject("LoginManager")
            {
                (pages._loginManager = new LoginManager { _loginScreenRoot = signIn, _loginAdapter = adapter, _ulpLogin = pages,
                    _productSelectionAdapter = products.Get<ProductSelectionAdapter>()! }),
            },
        };
    }

    static SceneObject SignInCard(LoginAdapter adapter)
    {
        SceneObject siteCode = Controls.TextBox("Site Code", "school", 440).Translated(),
            userName = Controls.TextBox("User name", "user", 440).Translated(),
            password = Controls.TextBox("Password", "lock", 440).Translated();
        var login = Controls.Button("Let’s go", 440, Colors.Leaf, size: 36, icon: "next").Translated();
        login.Get<PressButton>()!._isInteractable = false;
        // whatever shows up beside them
        foreach (var written in (SceneObject[])[siteCode, userName, password, login]) written.Get<Control>()!._focusOrder = -1;
        var scan = Controls.Button("Scan my card", 300, Colors.Blue, size: 29, icon: "scan", isIconFirst: true).Translated();
        var waiting = Controls.Spinner(40).At(824, 472);
        waiting.IsActive = false;
        var version = Texts.Of("<b>Version:</b> {0}", 16, Colors.SoftInk).Translated().At(382, 605);
        version.Add(new BoxCollider());
        version.Add(new Clickable());
        var (shown, edit) = SiteCodeShown();
        var camera = Camera(adapter);
        var error = Error(adapter);

        adapter._sitecodeInput = siteCode.Get<TextField>()!;
        adapter._sitecodeDisplay = shown.Get<TextField>()!;
        adapter._username = userName.Get<TextField>()!;
        adapter._password = password.Get<TextField>()!;
        adapter._password._isPassword = true;
        var capsLock = CapsLock();
        password.Add(new CapsLockNotice { _password = adapter._password, _notice = capsLock });
        adapter._loginButton = login.Get<PressButton>()!;
        adapter._waitingIndicator = waiting;
        adapter._editSiteCodeButton = edit;
        adapter._siteCodeHeader = siteCode.Child("Name")!.Get<ShellText>()!;
        adapter._versionNumber = version.Get<ShellText>()!;
        adapter._versionClickable = version.Get<Clickable>()!;
        adapter._webCamDialog = camera;
        adapter._scanButton = scan.Get<PressButton>()!;

        var siteCodeThere = new SceneObject("SiteCodeThere") { shown, edit }.At(824, 216);
        siteCodeThere.LocalScale = new(0.01f);
        var sample = Stage.Group("SampleCard", Art.Picture("sample-card"), Texts.Title("Mia", 26, Colors.White).Beside(-82, -62),
            Art.Mascot("neutral", 108)
            .Beside(-56, 28)).Turned(4).At(382, 312);
        var card = Stage.Group("Card", Sheet(), sample, camera, Art.Picture("scan-frame").At(382, 312), error, scan.At(382, 538), version,
            siteCode.At(824, 216), siteCodeThere, userName.At(824, 312), password.At(824, 408), capsLock, waiting, login.At(824, 538));
        card.Add(new Group { _alpha = 0, _isInteractable = false });
        var machine = card.Add(adapter._sitecodeFsm = SiteCodeMachine(adapter));
        edit.GetBelow<PressButton>()!.Calls = [Call(machine, m => m.Send("Edit Site Code"))];
        return card;
    }

    /// <summary>The hint below the password that capital letters are on.</summary>
    static SceneObject CapsLock()
    {
        var notice = Stage.Group("CapsLock", Art.Icon("caps-lock", Colors.CoralColor, 30).Beside(-178, 0),
            Texts.Of("Caps Lock is on", 22, width: 340, alignment: TextAlignment.Left).Translated().Beside(32, 0)).At(824, 472);
        notice.IsActive = false;
        return notice;
    }

    static SceneObject Sheet() => Paper.Card(880, 484, 40, Art.Picture("scan-side").Beside(-258, 0)).At(640, 378);

    /// <summary>Makes what stands in the card's place where students sign in on a page of the identity service.</summary>
    static ULPLogin Pages()
    {
        SceneObject open = Controls.Button("Open the page", 440, Colors.Leaf, icon: "browser").Translated(),
            again = Controls.Button("Try again", 440, Colors.Leaf).Translated(), waiting = Controls.Spinner(196).At(382, 378);
        SceneObject code = Controls.TextBox("Code", "lock", 300).Translated(), enter = Controls.Button("OK", 124, Colors.Paper, 76, 28);
        var typed = Stage.Group("TypedCode", code.At(754, 544), enter.At(982, 542));
        var error = Texts.Of("", 23, width: 400).Translated();
        error.Add(new ShellText());
        var failed = Stage.Group("Failed", Paper.Panel(440, 204, 28, Colors.CoralColor), Paper.Panel(432, 196, 24, Colors.CoralTint), error)
            .At(824, 270);
        var openPanel = Stage.Group("Open", Texts.Of("Your browser asks who you are. Then come back here.", 30, width: 440).Translated().At(824, 250),
            open.At(824, 380), typed);
        var pages = new ULPLogin
        {
            _openPanel = openPanel, _openButton = open.Get<PressButton>()!, _loadingIndicator = waiting, _typedCode = typed,
            _editorLoginButton = enter.Get<PressButton>()!, _editorAuthCodeInputField = code.Get<TextField>()!,
            _tryAgainLoginPanel = Stage.Group("Again", failed, again.At(824, 460)), _errorMessage = error.Get<ShellText>()!,
            _tryLoginAgainButton = again.Get<PressButton>()!,
        };
        var screen = Stage.Group("Pages", Sheet(), Controls.Sign("browser", 148).At(382, 378), waiting, openPanel,
            pages._tryAgainLoginPanel);
        screen.IsActive = false;
        screen.Add(pages);
        return pages;
    }

    /// <summary>
    /// The code as it stands there while nobody changes it, over the field in which it is written, and the button that changes it.
    /// </summary>
    static (SceneObject Shown, SceneObject Edit) SiteCodeShown()
    {
        const float unit = 1.2f; // pixels to an interface unit
        const float widest = LoginAdapter.WidestSiteCode, all = 342 / unit;
        var words = new Label("") { Size = 29 / unit, MinSize = 10 / unit, MaxSize = 29 / unit, AutoSize = true, Wrap = false,
            Color = Colors.Ink, Alignment = TextAlignment.Left };
        var shown = new SceneObject("Shown")
        {
            new Rectangle(all, 38 / unit, -138 / unit, -12 / unit) { Pivot = new(0, 0.5f) }, new Image(Colors.White),
            new SceneObject("Words") { new Rectangle(widest, 60 / unit, (widest - all) / 2), words },
            new TextField(words) { _isInteractable = false },
        };
        var button = Controls.RoundButton("pencil", size: 38).Reads("Edit", prefix: "Site Code");
        button.LocalPosition = new(0.2f, 0, 0);
        var edit = new SceneObject("Edit") { button };
        edit.LocalScale = new(100);
        return (shown, edit);
    }

    static StateMachine SiteCodeMachine(LoginAdapter adapter)
    {
        var machine = new StateMachine("Site Code");
        var code = machine.Text("SiteCode");
        machine.Always = [On("Site Code Changed", "Start")];
        machine.States =
        [
            new("Start") { Call(adapter, a => a.SiteCode, code), new If(code, "==", "", "Missing", "Known"), On("Missing", "Write"),
                On("Known", "Show") },
            new("Show")  { Call(adapter, a => a.SetSiteCodeHeader(true)), On("Edit Site Code", "Edit") },
            new("Edit")  { Call(adapter, a => a.EditSiteCodeButtonClicked(code)), Then("Write") },
            new("Write") { Call(adapter, a => a.SetSiteCodeHeader(false)), On("Set Site Code", "Set") },
            new("Set")   { Call(adapter, a => a.ValidateSiteCode()), Call(adapter, a => a.SiteCode, code),
                Call(adapter, a => a.NewSiteCodeSaved(code)), Then("Start") },
        ];
        return machine;
    }

    /// <summary>What the camera sees, in the place of the sample card.</summary>
    static SceneObject Camera(LoginAdapter adapter)
    {
        var (image, fit) = (new Image { IsOn = false }, new KeepAspect { Mode = AspectMode.Around });
        var picture = new SceneObject("Area") { new Rectangle(222, 198), new Clip(),
            new SceneObject("Picture") { new Rectangle(222, 222), image, fit } };
        picture.LocalScale = new(0.01f);
        SceneObject stalled = Notice("Just a moment …"), lost = Notice("The camera doesn't work. Type your name and password.");
        lost.Add(Voice.Greets("The camera doesn't work. Ask a grown-up to help you.", es: "La cámara no funciona. Pide ayuda a un adulto."));
        var cameras = Controls.DropDown().Beside(0, 162);
        var camera = Stage.Group("Camera", Paper.Panel(276, 248, 16, Colors.Ink), picture, stalled, lost, cameras).At(382, 312);
        camera.Add(new WebCam
        {
            _rawimage = image, _fit = fit, _webCamDialog = camera, _cameraList = cameras.Get<DropDown>()!, _loginAdapter = adapter,
            _invalidCameraColor = "#808890", _stalledCameraUI = stalled, _unrecoverableStallCameraUI = lost,
        });
        camera.Add(Voice.Greets("Hold your card in front of the camera.", es: "Pon tu tarjeta delante de la cámara."));
        camera.IsActive = false;
        return camera;

        static SceneObject Notice(string text)
        {
            var notice = Stage.Group("Notice", Paper.Panel(256, 112, 20), Texts.Of(text, 20, width: 232).Translated());
            notice.IsActive = false;
            return notice;
        }
    }

    /// <summary>Says why it didn't work, in the place of the sample card.</summary>
    static SceneObject Error(LoginAdapter adapter)
    {
        var text = Texts.Of(StaticData.UserPassLoginError, 20, width: 256).Translated();
        text.Add(new BoxCollider());
        var focus = Stage.Group("Focus", Paper.Panel(280, 208, 20, Colors.BlueColor), Paper.Panel(272, 200, 16, Colors.CoralTint));
        focus.IsActive = false;
        text.Add(new RichTextLinkHandler { _focus = focus });
        text.Add(new ScreenReaderElement { HasOwnFrame = true, ManualPositionOrder = 0 }); // keys lead on to what is written
        var portal = Controls.Button("Nuvela Learning Portal", 264, Colors.Paper, 52, 20).Translated().Beside(0, 94);
        var error = Stage.Group("Error", Paper.Panel(300, 272, 28, Colors.CoralColor), Paper.Panel(292, 264, 24, Colors.CoralTint), focus,
            Art.Picture("cross", 60)
            .Beside(138, -124), text, portal).At(382, 312);
        error.Add(Voice.Greets("Oh no! That didn't work. Try again.", es: "¡Ay! No funcionó. Inténtalo otra vez."));
        error.IsActive = portal.IsActive = false;
        (adapter._loginErrorBox, adapter._errorMessage, adapter._portalButton) = (error, text.Get<ShellText>()!,
            portal.Get<PressButton>()!);
        return error;
    }

    /// <summary>Makes the notice for students who come back from an activity that was opened without signing in.</summary>
    static SceneObject Notice(LoginAdapter adapter)
    {
        SceneObject no = Controls.Button("No", 300, Colors.Paper).Translated(), yes = Controls.Button("Yes", 300, Colors.Leaf).Translated();
        no.Get<PressButton>()!.Calls = [Call(adapter, a => a.CloseTab())];
        yes.Get<PressButton>()!.Calls = [Call(adapter, a => a.CloseActivityExplorerModal())];
        var notice = Paper.Dialog("Do you want to sign in?", no, yes);
        notice.Child("Paper/Title")!.Translated();
        notice.IsActive = false;
        return notice;
    }

    static SceneObject Name()
    {
        var rim = Texts.Title("Nuvela", 64, Colors.White);
        rim.Get<Label>()!.Outline = 0.24f;
        return Stage.Group("Name", rim, Texts.Title("Nuvela", 64, Colors.BlueColor));
    }
}
