using NV.Rewards;

namespace NV.Baker.Rewards;

/// <summary>The words of the screen, and who says them.</summary>
/// <param name="WhatToDo">In a game.</param>
sealed record RewardWords(Func<string, AudioClip> Say, string Praise, string GoOn, string Grant, string Avatar, string Bits, string Level,
    string Choose, Func<IslandGame, string> WhatToDo, string Dress, string OrGoOn, string[] Quotes);

/// <summary>What is played after a new level: the drawing of its island, its scene, and what the voice says is done there.</summary>
sealed record IslandGame(string Drawing, string Name, string Scene, string English, string Spanish);

static class RewardScreenScene
{
    static readonly IslandGame[] _games =
    [
        new("game-smoothie", "Smoothie", "SmoothieOperator", "Throw fruit!", "¡Lanzar fruta!"),
        new("game-habitat", "My island", "JungleHabitat", "Build your own island!", "¡Construir tu propia isla!"),
        new("game-coaster", "Coaster", "CoasterBuilder", "Ride a roller coaster!", "¡Subir a la montaña rusa!"),
        new("game-cannon", "Cannon", "NibbitCannon", "Fly out of a cannon!", "¡Volar con un cañón!"),
    ];

    static readonly RewardWords _english = new(Voice.Say, "Great reading{0}!", "Tap the green arrow.", "From your teacher",
        "My avatar", "These are your bits. You can buy things with them!", "Fill this bar, and you can play a game!",
        "You can play now! What do you want to do?", game => game.English, "Dress yourself up!",
        "Or tap the green arrow, and read on.",
        ["Every page is a new adventure.", "Words can take you anywhere.", "Step by step you read more and more."]),
        _spanish = new(Voice.Di, "¡Qué bien lees{0}!", "Toca la flecha verde.",
        "Un regalo de tu clase", "Mi avatar", "Estas son tus gemas. ¡Con ellas puedes comprar cosas!",
        "Llena esta barra y podrás jugar.", "¡Ya puedes jugar! ¿Qué quieres hacer?", game => game.Spanish, "¡Cambiar tu aspecto!",
        "O toca la flecha verde y sigue leyendo.",
        ["Cada página es una aventura.", "Las palabras te llevan lejos.", "Paso a paso lees más y más."]);

    [Recipe]
    static Activity RewardScreen() => Between("RewardScreen", _english, _spanish);

    [Recipe]
    static Activity RewardScreenEsp() => Between("RewardScreenEsp", _spanish, _english);

    /// <summary>Makes what comes between two activities: what the child has earned flies into its counter, and its level grows.</summary>
    static Activity Between(string name, RewardWords words, RewardWords others)
    {
        var voices = new OwnLanguage();
        SceneObject title = Texts.Title("", 60, Colors.White, alignment: TextAlignment.Left),
            balance = Texts.Title("", 46, alignment: TextAlignment.Left),
            counter = Art.Picture("bit", 58),
            level = Texts.Title("1", 32, "#8A4B00"), nextLevel = Texts.Title("2", 28, Colors.SoftInk), bar = Controls.LiveBar(410),
            activity = Texts.Fitting(30, 270, 72);
        bar.GetBelow<Slider>()!.Object.Reads("To the next level");
        title.Fits(690, 80);
        title.Get<Label>()!.Wrap = true; // long names take two lines
        balance.Fits(108, 60);
        var firework = new Particles
        {
            _picture = "art/star", _burst = 36, _rate = 0, _duration = 0.1f, _repeats = false, _playsAtStart = false,
            _life = new(0.7f, 1.2f), _speed = new(1.5f, 4), _size = new(0.12f, 0.26f), _gravity = 2.5f, _endSize = 0.4f,
        };
        var gift = Stage.Group("Gift", WhitePaper(306, 136, 32), Texts.Of(words.Grant, 22, Colors.SoftInk).Beside(0, -42),
            activity.Beside(0, 16)).At(943, 281);
        gift.IsActive = false;

        var editor = Controls.Button(words.Avatar, 236, Colors.Paper, 72, 28, icon: "user", isIconFirst: true).At(890, 476);
        editor.IsActive = false;
        var entry = editor.Clicks(whenPaused: false);
        entry.IsOn = false;

        var bits = new Grid { _cell = new(80), _alignment = new(0.5f) };
        var area = new SceneObject("Bits") { new Rectangle(325, 160), bits }.At(943, 440);
        area.LocalScale = new(0.0078f);
        var play = new StateMachine("Rewards");
        var screen = new RewardScreen
        {
            _bitArea = bits, _progressBar = bar.GetBelow<Slider>()!, _scoreText = Smart(level),
            _teacherAwardedBitsActivityText = Smart(activity), _levelUpFirework = firework, _fireworkSFX = "level-up",
            _museumeClickable = entry,
            _nextLevelText = nextLevel.Get<Label>()!, _balanceText = balance.Get<Label>()!, _titleText = title.Get<Label>()!,
            _praise = words.Praise, _quotes = words.Quotes, _praiseClip = Say(w => string.Format(null, w.Praise, "")),
            _goOnClip = Say(w => w.GoOn), _quoteClips = [.. words.Quotes.Select((_, i) => Say(w => w.Quotes[i]))],
        };
        screen._coin = Coin(screen, counter);

        SceneObject purse = Stage.Group("Counter", WhitePaper(206, 84, 42), counter.Beside(-56, -2), balance.Beside(39, 1))
            .Reads(prefix: "My bits").At(993, 88),
            way = Stage.Group("Level", WhitePaper(640, 92, 46), bar.Beside(15, 1),
                new SceneObject("Firework") { firework }.Beside(-258, -3),
                Stage.Group("Badge", Art.Of("star", 104), level.Beside(0, -2)).Reads(prefix: "Level").Beside(-258, -3),
                Stage.Group("Next", Art.Picture("star-empty", 80), nextLevel.Beside(0, 0)).Beside(272, -2)).At(640, 576),
            earned = Stage.Group("Earned", Art.Picture("reward-stage").At(640, 300), Cast.Student(340).At(640, 315),
                Art.Mascot("happy", 190).At(357, 310), title.At(529, 85), purse);
        var islands = _games.Select(Island).ToList();
        var stage = Art.Picture("reward-stage").At(640, 396);
        stage.LocalScale = new(0.63f);
        var games = Stage.Group("Games", [Art.Background("evening-clouds"), Art.Of("firework-01#=FFC53D", 150).At(330, 410),
            stage, Cast.Student(214).At(640, 405), Art.Mascot("happy", 130).At(452, 442), .. islands]);
        games.IsActive = false;
        screen._tour = new()
        {
            _greeting = Say(w => w.Choose), _goOn = Say(w => w.OrGoOn),
            _stops = [.. islands.Zip(_games, (island, game) => new TourStop(island, Say(w => w.WhatToDo(game)))),
                new(editor, Say(w => w.Dress))],
        };
        GuidedTour aboutBits = new() { _stops = [new(purse, Say(w => w.Bits))], _endsWithTouch = true },
            aboutLevel = new() { _stops = [new(way, Say(w => w.Level))], _endsWithTouch = true };

        Var<bool> hasBits = play.Bool("HasBits"), isOpen = play.Bool("IsOpen"), isFirst = play.Bool("IsFirst"),
            isReady = play.Bool("IsReady");
        play.States =
        [
            new("Waiting") { On("StartActivity", "Begin") },
            new("Begin")
            {
                new SwapStudentState { ToState = StudentState.Reward }, new NeedsTheTutorialVideo { SaveTo = isFirst },
                Call(screen, s => s.HasBitsToCollect, hasBits), Call(screen, s => s.Setup()), new If(hasBits, "Bits", "None"),
                On("Bits", "Look"), On("None", "Nothing"),
            },
            new("Nothing") { Call(screen, s => s.HasCollectedEnoughBitsForMuseum(), isOpen), new If(isOpen, "Offer", "Quote"),
                On("Offer", "Offer"), On("Quote", "Quiet") },
            new("Look") { new Delay(0.6f), Then("Meet") },
            new("Meet") { new If(isFirst, "First", "Again"), On("First", "Bits"), On("Again", "Collect") },
            new("Bits") { Call(screen, s => s.StartTutorial()), new Delay(0.9f), Then("Bits are told") },
            new("Bits are told") { Call(aboutBits, t => t.Begin()), Then("Collect") },
            new("Collect") { Call(screen, s => s.ForceCollectCoins()), Then("Land") },
            new("Land") { new Delay(0.8f), Then("Landed") },
            new("Landed") { Call(screen, s => s.SetCoinsToZero()), Call(screen, s => s.HasBitsToCollect, hasBits),
                new If(hasBits, "Gift", "Done"), On("Gift", "Gift"), On("Done", "Done") },
            new("Gift") { Call(screen, s => s.SetupNextTeacherAwardedBits()), new Show(gift), new Delay(1.2f), Then("Collect") },
            new("Done") { new Hide(gift), new If(isFirst, "First", "Again"), On("First", "Level"), On("Again", "Choose") },
            new("Level") { Call(aboutBits, t => t.HearOut()), Then("Level is told") },
            new("Level is told") { Call(aboutLevel, t => t.Tell()), Then("Learned") },
            new("Learned") { Call(screen, s => s.SetTutorialComplete()), Then("Choose") },
            new("Choose") { Call(screen, s => s.HasCollectedEnoughBitsForMuseum(), isOpen), new If(isOpen, "Offer", "Rest"),
                On("Offer", "Offer"), On("Rest", "Rest") },
            new("Rest") { new Delay(0.5f), Then("Go on") },
            new("Go on") { Call(screen, s => s.SwitchToQuoteScreenIfActivityNotReady(), isReady), new If(isReady, "Ready", "Late"),
                On("Ready", "Ready"), On("Late", "Quote") },
            new("Ready"),
            new("Offer") // where the coins were there is a button now, and a tap may still be meant for them
            {
                new Hide(earned), new Show(games, editor), Call(screen._tour, t => t.Begin()), new Delay(0.7f), Then("Offered"),
            },
            new("Offered")
            {
                On("TimedOut", "Told again"),
                new WaitForInput { ClickableObject = entry, EventToCall = "Dress", DoNotAutomate = true },
                islands.Zip(_games, (island, game) =>
                    new WaitForInput { ClickableObject = island.Get<Clickable>()!, EventToCall = game.Scene, DoNotAutomate = true }),
                On("Dress", "Visit"), _games.Select(game => On(game.Scene, game.Scene)),
            },
            new("Told again") { Call(screen._tour, t => t.Begin()), Then("Offered") },
            .. islands.Zip(_games, (island, game) => new State(game.Scene)
            {
                Call(island.Get<FloatingIsland>()!, i => i.Choose()), Call(screen, s => s.GoToMuseumActivity(game.Scene)),
            }),
            new("Visit") { new Hide(editor), Call(screen, s => s.GoToMuseumActivity(name.Replace("RewardScreen", "AvatarEditor"))) },
            new("Quiet") { new Delay(0.5f), Then("Quote") }, // the next activity may come before anybody could read it
            new("Quote") { Call(screen, s => s.ShowQuote()) },
        ];

        return new(name, dealt: "")
        {
            Art.Background("night"), earned, games,
            way, gift, area, editor, screen._coin, screen, screen._tour, aboutBits, aboutLevel, voices, play,
        };

        AudioClip Say(Func<RewardWords, string> text) => voices.Add(words.Say(text(words)), others.Say(text(others)));
    }

    /// <summary>Makes an island. Those in the middle float higher.</summary>
    static SceneObject Island(IslandGame game, int place)
    {
        var (halo, look) = (Art.Picture("halo", 430), Art.Of(game.Drawing, 250));
        var fromMiddle = place - (_games.Length - 1) / 2f;
        halo.Get<Sprite>()!.Color = Colors.White.WithAlpha(0.6f);
        halo.IsActive = false;
        var island = Stage.Group(game.Name, halo, look).At(640 + 238 * fromMiddle, Math.Abs(fromMiddle) > 1 ? 230 : 176);
        island.Add(new BoxCollider(220 / Stage.PixelsPerUnit, 230 / Stage.PixelsPerUnit));
        island.Add(new Clickable());
        island.Add(new FloatingIsland { _look = look, _light = halo });
        return island.Reads(game.Name);
    }

    /// <summary>Makes a coin. Touched or not, it flies into the counter in the end.</summary>
    static SceneObject Coin(RewardScreen screen, SceneObject counter)
    {
        var gem = Art.Picture("reward-bit", 74);
        gem.Add(Art.Picture("reward-bit-facets", 74));
        SceneObject[] trail = [Paper.Panel(9, 9, 4.5f, Colors.White.WithAlpha(0.75f)),
            Paper.Panel(7, 7, 3.5f, Colors.White.WithAlpha(0.5f))];
        foreach (var dot in trail) dot.IsActive = false;
        var touch = new Clickable { _WorksWhenPaused = true };
        var bit = new RewardBit { _gem = gem.Get<Sprite>()!, _trail = trail, _counter = counter, _sound = "coin" };
        var play = new StateMachine("Coin");
        Var<string> color = play.Text("Color");
        var value = play.Int("Value");
        play.States =
        [
            new("Shown") { Call(bit, b => b.Show(color)),
                new WaitForInput { ClickableObject = touch, InteractionType = InteractionStates.PointerEnter }, Then("Fly") },
            new("Fly") { Call(bit, b => b.Fly()), Then("Landed") },
            new("Landed") { Call(screen, s => s.IncreaseScore(value)), Call(screen, s => s.CollectCoin()) },
        ];
        var coin = new SceneObject("Coin") { gem, trail[0], trail[1], new BoxCollider(0.8f, 0.8f) }.InRectangle(96, 96);
        foreach (var part in (Component[])[touch, bit, play]) coin.Add(part);
        coin.IsActive = false;
        return coin;
    }

    static SceneObject WhitePaper(float width, float height, float radius) =>
        new("Paper") { new Sprite(Shapes.Picture(new(width, height, radius, Colors.PaperColor) { Shadow = Shadow.Card })) { Mode =
            PictureMode.Stretched, Size = new Vector2(width, height) / Stage.PixelsPerUnit } };

    static SmartText Smart(SceneObject text)
    {
        var smart = new SmartText();
        text.Add(smart);
        return smart;
    }
}
