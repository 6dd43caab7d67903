using NV.Rewards.Smoothie;
using static NV.Rewards.Smoothie.FruitProjectile;

namespace NV.Baker.Rewards;

static class SmoothieOperatorScene
{
    /// <summary>The sand on which all stands, what the glass holds, and the slices of the clock.</summary>
    const float Sand = 490;

    const int Layers = 7, Slices = 12;

    /// <summary>
    /// What a level adds to the picture's size, around the catapult's place. What keeps its place on the screen grows with it.
    /// </summary>
    const float Further = 0.02f;

    static readonly Vector3 _fixed = Stage.OnScreen(397, Sand);

    /// <summary>The fruit on the belt, the likeliest first.</summary>
    static readonly (FruitType Type, string Art, string Name, int Weight, int Level, Color Juice)[] _fruit =
    [
        (FruitType.Lime, "fruit-lime", "Lime", 150, 1, "#A6DC5A"),
        (FruitType.Watermelon, "fruit-watermelon", "Watermelon", 125, 1, "#FF9C97"),
        (FruitType.Banana, "fruit-banana", "Bananas", 100, 1, "#FFE27A"),
        (FruitType.Pomegranate, "fruit-pomegranate", "Pomegranate", 78, 1, "#FFC0CE"),
        (FruitType.Coconut, "fruit-coconut", "Coconut", 58, 1, "#FFF6E0"), (FruitType.Ice, "fruit-ice", "Ice", 42, 2, "#CFF0FC"),
        (FruitType.Potion, "fruit-potion", "Potion", 28, 2, "#CDB8FF"), (FruitType.Timer, "power-timer", "More time", 14, 1, Colors.White),
        (FruitType.Target, "power-target", "Target", 0, 4, Colors.White),
    ];

    /// <summary>
    /// The child loads a catapult with fruit from a belt, aims at the monkey's bowl, and fills a glass with juice. Whatever misses costs
    /// nothing.
    /// </summary>
    [Recipe]
    static Activity SmoothieOperator()
    {
        var game = new SmoothieOperator
        {
            _camX = -_fixed.X * Further, _camY = -_fixed.Y * Further,
            _conveyorPosX = -_fixed.X * Further, _conveyorPosY = -_fixed.Y * Further,
            _camSize = 3 * Further, _conveyorSize = Further, monkeyMovePosRight = 0.08f,
            mainCam = new(), _levelCompleteSound = "level-up", _pourSound = "right_tone5",
        };
        var play = game.mouseTutorialFsm = new("Play");
        var (gameOver, isPlaced) = (play.Bool("gameOver"), play.Bool("catapultInPosition"));
        var splash = new JuiceSplash { _juice = Art.Of("juice-burst", 290).Get<Sprite>()! };
        SceneObject juice = new("Splash") { splash, splash._juice.Object }, world = new("World");
        juice.IsActive = false;

        var belt = Belt(out var fruits);
        game._conveyorBelt = belt;
        var catapult = Catapult(world, belt, splash, out var drag);
        drag._gameplayFsm = play;
        game._catapult = catapult;
        var time = Clock(game, belt, out var clock);

        var running = Monkey("bowl-monkey-run");
        game.standingMonkey = Monkey("bowl-monkey").Object.At(846, Sand);
        game.runningMonkey = running.Object.At(760, Sand);
        game._monkeyMoveLocationRight = new SceneObject("Right").At(850, Sand);
        var left = new SceneObject("Left").At(620, Sand);
        running.monkeyFsm = game.monkeyFsm = new("Monkey");
        game.monkeyFsm.Float("moveSpeed");
        game.monkeyFsm.States = [new("Right") { Call(running, m => m.RunTo(game._monkeyMoveLocationRight)), Then("Left") },
            new("Left") { Call(running, m => m.RunTo(left)), Then("Right") }];

        game._drops = [.. Enumerable.Range(0, 5).Select(_ => Asleep(Paper.Panel(24, 24, 12)).Get<Sprite>()!)];
        SceneObject[] nearField = [Art.Of("ground-shadow", 28).At(1024, 480), Glass(330, out game._progressBar).At(1024, 313),
            Star(88, game).At(962, 444), clock, catapult.trajPathActiveIcon!, belt.Object, fruits];
        var near = Stage.Group("Near", nearField);
        var path = catapult.ProjectileManager;
        var ice = Asleep(Stage.Group("Ice", Art.Of("ice-puddle", 60)).At(640, Sand));
        ice.Add(new BoxCollider(60 / Stage.PixelsPerUnit, 30 / Stage.PixelsPerUnit) { IsTrigger = true });
        path.projectileOptionsList = Projectiles(ice);
        foreach (var fruit in path.projectileOptionsList) path.Object.Add(fruit.Object);
        world.Add(path.Object);
        foreach (var thing in (SceneObject[])[game._monkeyMoveLocationRight, left, new("Runner") { game.monkeyFsm }, ice, juice,
            game.standingMonkey, game.runningMonkey, catapult.Object, .. game._drops.Select(drop => drop.Object),
            Beach(), Ground()]) world.Add(thing);
        game._field = [.. new[] { near, world }.Select(part => part.Add(new Group()))];

        game._fireworks = Asleep(Stage.Group("New level", Firework(1, 330, 190, 210, "#FF8478"), Firework(2, 930, 150, 230, "#7A5AF8"),
            Firework(3, 500, 110, 150, "#FFB020"), Firework(1, 790, 96, 130, "#2FAF6A"), Art.Of("ground-shadow", 56).At(640, 576),
            Art.Of("smoothie-glass-full", 470).At(640, 339), Friends(), Star(176, game).At(640, 330)));
        game._fireworks.Add(new PopsUp());
        game._endGameText = Asleep(Stage.Group("End", Art.Of("ground-shadow", 44).At(640, 570),
            Glass(430, out game._lastGlass).At(640, 351),
            Star(120, game).At(590, 520), Friends()));
        game._conveyor = Stage.Group("Screen", Art.Background("fruit-bay"), Sight(catapult), near, game._fireworks, game._endGameText);

        var show = catapult._hand = Dragging.HelpingHand();
        catapult._pulled = new SceneObject("Pulled").At(290, 560);
        var here = new Shape(300, 52, 26, Colors.White.WithAlpha(0.35f)) { Edge = 4, EdgeColor = Colors.BlueColor, IsDotted = true };
        SceneObject place = Asleep(Art.Shaped("Place", here).At(397, 508)), first = new SceneObject("First").At(364, 528),
            spoon = new SceneObject("Spoon").At(290, 350);
        play.States =
        [
            new("Load") { Call(game, g => g.EnablePauseButton()), Call(game, g => g.LoadStudentData()), Then("Place") },
            new("Place") // whoever doesn't want to play can go on
            {
                Voice.Say("Put the big spoon in its place!", es: "¡Pon la cuchara grande en su lugar!", isAwaited: false),
                new Show(place), Call(drag, d => d.EnableDrag()), Call(show, h => h.Repeat(drag._handle.Object, place)),
                RewardGame.MayLeave(), new WaitForChange(isPlaced, "Placed"),
                On("Leave", "Leave"), On("Placed", "Begin"),
            },
            new("Begin")
            {
                new SetNavBarNextButtonEnabled { Button = NavButtons.CenterButton, IsEnabled = false }, new Hide(place),
                Call(show, h => h.Stop()),
                Call(belt, b => b.StartGame()), new Delay(2.6f), Then("Show"),
            },
            new("Show")
            {
                Voice.Say("Throw the fruit into the monkey's bowl!", es: "¡Lanza la fruta al tazón del mono!", isAwaited: false),
                Call(show, h => h.Repeat(first, spoon)), new WaitForChange(gameOver), Then("End"),
            },
            new("End") { Call(show, h => h.Stop()), Call(game, g => g.EndGame()), On("SaveGameProgress", "Cheer") },
            new("Cheer")
            {
                new SetNavBarNextButtonDisplay(), new SetNavBarNextGlow(), States.GoesOn(play), Then("Leave"),
            },
            new("Leave") { new GoToRewardScene() },
        ];
        return new("SmoothieOperator", datasets: "0", dealt: "")
        {
            new SceneObject("Main Camera") { game.mainCam }, game._conveyor, place, world, first, spoon, catapult._pulled, show.Object,
            new SceneObject("Time") { time }, game, play,
        };
    }

    /// <summary>Makes the area behind everything that can be touched.</summary>
    static SceneObject Sight(Catapult catapult) => new("Sight") { new BoxCollider(30, 12), catapult._sight };

    static SceneObject Friends() => Stage.Group("Friends", Art.Of("ground-shadow", 32).At(900, 562),
        Art.Of("monkey-happy", 250).At(896, 441), Art.Of("ground-shadow", 36).At(390, 564), Art.Mascot("happy", 220).At(384, 452));

    static SceneObject Asleep(SceneObject thing)
    {
        thing.IsActive = false;
        return thing;
    }

    static SceneObject Firework(int kind, float x, float y, float height, string color) =>
        Art.Of($"firework-{kind:00}#={color[1..]}", height).At(x, y);

    static SceneObject Star(float size, SmoothieOperator game)
    {
        var text = Texts.Title("1", size * 0.42f, "#7A4A00").Beside(0, size * 0.01f);
        game._currentLevelText = [.. game._currentLevelText, text.Get<Label>()!];
        var star = Art.Of("star", size);
        star.Add(text);
        return star.Reads(prefix: "Level");
    }

    static SceneObject Glass(float height, out StepPicture juice)
    {
        juice = new()
        {
            _steps = Steps("smoothie-glass", Layers, shown => Enumerable.Range(shown + 1, Layers - shown).Select(i => $"layer-{i}")),
        };
        var glass = Art.Of(juice._steps[0].Name, height);
        glass.Add(juice);
        return glass;
    }

    /// <param name="without">The groups that are left out at a step.</param>
    static Picture[] Steps(string art, int steps, Func<int, IEnumerable<string>> without) =>
        [.. Enumerable.Range(0, steps).Select(step => (Picture)$"{art}#!{string.Join(',', without(step))}"), art];

    static TimeManager Clock(SmoothieOperator game, ConveyorBelt belt, out SceneObject clock)
    {
        var text = Texts.Title("90", 34);
        clock = Art.Of("orange-clock", 128).At(226, 96);
        clock.Add(text.Reads(prefix: "Seconds"));
        var added = Asleep(Stage.Group("Added", Paper.Panel(116, 66, 33), Texts.Title("+5", 40, "#15713F")).Beside(150, 0));
        clock.Add(added);
        StepPicture slices = new()
        {
            _steps = Steps("orange-clock", Slices, shown => Enumerable.Range(1, Slices - shown).Select(i => $"s{i}")),
        };
        clock.Add(slices);
        return new()
        {
            _gameTimerImage = slices, _gameTimerText = text.Get<Label>()!, _addedTime = added, ConveyorBelt = belt, SmoothieOperator = game,
        };
    }

    static ConveyorBelt Belt(out SceneObject fruits)
    {
        var slats = Stage.Group("Slats", Enumerable.Range(0, 16).Select(i => Art.Of("towel-slat", 40).At(332 + 44 * i, 569)));
        var window = Stage.Group("Window", slats);
        window.Add(new Clip { Area = Rect.FromCenter(Stage.Units(0, 360 - 569), Stage.Units(632, 60)) });
        fruits = Stage.Group("Fruit");
        fruits.Add(new SortingGroup { Order = 1 }); // before the catapult's shadow
        var belt = new ConveyorBelt
        {
            _conveyorBelt = slats, _fruitSpawnContainer = fruits, _fruitSpawnPosition = new SceneObject("Begin").At(962, 528),
            FruitStop = new SceneObject("Stop").At(364 - Stage.PixelsPerUnit, 528), _fruitPosWidth = 92 / Stage.PixelsPerUnit,
            _conveyorBeltAudio = "rolling", _audioSource = new() { Loop = true },
        };
        belt._fruitOptions = [.. _fruit.Select(Icon)];
        fruits.Add(belt._fruitSpawnPosition);
        fruits.Add(belt.FruitStop);
        foreach (var icon in belt._fruitOptions) fruits.Add(icon.Object);
        var all = Stage.Group("Belt", window, Art.Of("towel-belt", 114).At(640, 595));
        all.Add(belt._audioSource);
        all.Add(belt);
        return belt;
    }

    static FruitIcon Icon((FruitType Type, string Art, string Name, int Weight, int Level, Color Juice) fruit)
    {
        FruitIcon icon = fruit.Type switch
        {
            FruitType.Timer => new TimerProjectile { powerupSound = "faster" },
            FruitType.Target => new TargetProjectile { powerupSound = "faster" },
            _ => new FruitIconGeneric(),
        };
        (icon.fruitType, icon.weight, icon.minAllowedLevel) = (fruit.Type, fruit.Weight, fruit.Level);
        icon.isPowerup = icon is not FruitIconGeneric;
        var thing = Asleep(Art.Of(fruit.Art, 61).Named(fruit.Name));
        thing.Add(new BoxCollider(84 / Stage.PixelsPerUnit, 84 / Stage.PixelsPerUnit));
        var dragging = Dragging.Free();
        dragging.dropZoneBehavior = DropZoneBehavior.RETURN_TO_START_POSITION;
        thing.Add(dragging);
        thing.Add(icon);
        thing.Reads(fruit.Name);
        return icon;
    }

    static Catapult Catapult(SceneObject world, ConveyorBelt belt, JuiceSplash splash, out CatapultDrag drag)
    {
        var loaded = new SceneObject("Loaded") { new Sprite { Size = Stage.Units(70, 70) } }.Beside(-122, -32);
        var arm = Stage.Group("Arm", Art.Of("spoon-arm", 76).Beside(-35.5f, 3.4f), loaded).Beside(5, -41).Turned(8);
        SceneObject launch = new SceneObject("Launch").Beside(343 - 397, 258 - 412), zone = Dragging.Target(330, 250).Beside(-10, -20),
            handle = new("Catapult") { new BoxCollider(330 / Stage.PixelsPerUnit, 220 / Stage.PixelsPerUnit), new Clickable() };
        var thing = Stage.Group("Catapult", Art.Of("ground-shadow", 55).Beside(-4, 102), Art.Of("spoon-base", 143), arm,
            Art.Of("lemon-wheel", 72).Beside(-72, 57), Art.Of("lemon-wheel", 72).Beside(59, 57), launch, zone, handle).At(671, 412);
        drag = new() { _handle = handle.Get<Clickable>()!, LeftMaxDragDistance = Stage.OnScreen(397, 0).X };
        var dot = Asleep(Stage.Group("Dot", Paper.Panel(46, 46, 23, Colors.White.WithAlpha(0.6f)),
            new SceneObject("Look") { new Sprite { Size = Stage.Units(34, 34) } }));
        var path = new ProjectileManager { _dot = dot };
        _ = new SceneObject("Projectiles") { path, dot };
        var catapult = new Catapult
        {
            _startPosObj = launch, _arm = arm, dropZone = zone.Get<DropZone>()!, ConveyorBelt = belt,
            projectilePlaceholder = loaded.Get<Sprite>()!, trajPathActiveIcon = Asleep(Art.Of("power-target", 92).At(530, 96)),
            splashEffect = splash, ProjectileManager = path, _sight = new(), _world = world,
            aimCatapultSound = "slower", loadCatapultSound = "drop", fireCatapultSound = "whoosh",
        };
        path.catapult = catapult;
        thing.Add(catapult);
        thing.Add(drag);
        zone.Add(new KeyboardAiming { _catapult = catapult });
        drag._spoon = zone.Reads("Catapult").Get<ScreenReaderElement>()!;
        drag._spoon.IsOn = false;
        return catapult;
    }

    static MonkeyController Monkey(string art)
    {
        const float Height = 268, Scale = Height / 320;
        var look = Art.Of(art, Height).Beside(0, 8 * Scale - Height / 2);
        var bowl = new SceneObject("Bowl").Beside(0, (8 + 30 - 320) * Scale);
        var monkey = new MonkeyController { monkeyRunningSprite = look.Get<Sprite>()!, _calm = art, _cold = "bowl-monkey-cold",
            _splashed = "bowl-monkey-splash", _bowl = bowl, rewardSound = "right" };
        var thing = Stage.Group(art, Art.Of("ground-shadow", 28).Beside(-4, 2), look, bowl);
        thing.Add(new BoxCollider(128 / Stage.PixelsPerUnit, 232 / Stage.PixelsPerUnit) { Offset = Stage.Units(0, 108), IsTrigger = true });
        thing.Add(new Body());
        thing.Add(monkey);
        return monkey;
    }

    /// <summary>Makes the beach: coconuts bounce off it until they roll over its edge.</summary>
    static SceneObject Beach() => new SceneObject("Beach")
    {
        new BoxCollider(740 / Stage.PixelsPerUnit, 40 / Stage.PixelsPerUnit), new Weight { _isFixed = true },
    }.At(640, Sand + 20);

    /// <summary>Makes the ground on which all others land.</summary>
    static SceneObject Ground() =>
        new SceneObject("Ground") { new BoxCollider(60, 2) { IsTrigger = true }, new GroundCollider() }.At(640,
            Sand + 12 + Stage.PixelsPerUnit);

    static FruitProjectile[] Projectiles(SceneObject ice)
    {
        var piece = Fruit(new LimeProjectile(), FruitType.Banana, "fruit-banana-piece");
        var wind = Asleep(Stage.Group("Wind", Paper.Panel(5, 34, 2).Beside(-20, -62), Paper.Panel(5, 46, 2).Beside(0, -72),
            Paper.Panel(5, 34, 2).Beside(20, -62)));
        var pomegranate = new PomProjectile { bombSound = "slower", pomParticleEffect = wind };
        FruitProjectile[] all =
        [
            Fruit(new LimeProjectile(), FruitType.Lime),
            Fruit(pomegranate, FruitType.Pomegranate),
            Fruit(new BananaProjectile { banana = piece, bananaSplitSound = "pop" }, FruitType.Banana),
            Fruit(new WatermelonProjectile(), FruitType.Watermelon),
            Fruit(new CoconutProjectile { coconutBounceSound = "tap" }, FruitType.Coconut),
            Fruit(new IceProjectile { iceColliderPrefab = ice }, FruitType.Ice), Fruit(new PotionProjectile(), FruitType.Potion), piece,
        ];
        pomegranate.Object.Add(wind);
        return all;
    }

    static FruitProjectile Fruit(FruitProjectile fruit, FruitType type, string art = "")
    {
        var kind = Array.Find(_fruit, kind => kind.Type == type);
        (fruit.fruitType, fruit.SplashEffectColor, fruit._splashSound) = (type, kind.Juice, "splash");
        fruit.rb = new() { IsOn = false, _bounce = 0.6f, _isUpright = fruit is PomProjectile };
        var thing = Asleep(Art.Of(art == "" ? kind.Art : art, 70));
        thing.Add(new CircleCollider(26 / Stage.PixelsPerUnit) { IsTrigger = type != FruitType.Coconut });
        thing.Add(new Body());
        thing.Add(fruit.rb);
        thing.Add(fruit);
        return fruit;
    }
}
