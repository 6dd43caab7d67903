using NV.Rewards.Cannon;
using NV.Rewards.Smoothie;

namespace NV.Baker.Rewards;

static class NibbitCannonScene
{
    /// <summary>
    /// After how much the fields begin again. Their pictures are a little wider: between edges that only meet, a line of the sky would be
    /// seen while they move.
    /// </summary>
    const float Fields = 1597;

    const int TopRank = NV.Rewards.Cannon.NibbitCannon.TopRank;

    /// <summary>The sky stands still behind it.</summary>
    const string Land = "balloon-fields#!sky";

    static readonly string[] _balloonColors = ["#FF8478", "#4C88F8", "#FFC53D", "#957AFF", "#3FC47C"];

    /// <summary>What can be bought: its picture, name, place and colour.</summary>
    static readonly (NibbitCannonUpgrade Upgrade, string Art, string Name, string Es, float X, string Color)[] _upgrades =
    [
        (NibbitCannonUpgrade.CannonPower, "upgrade-power", "A stronger cannon", "Un cañón más fuerte", 242, "#957AFF"),
        (NibbitCannonUpgrade.BalloonClipCapacity, "upgrade-clip", "Hold more balloons", "Llevar más globos", 406, "#FF8478"),
        (NibbitCannonUpgrade.BalloonPopPower, "upgrade-pop", "Stronger pops", "Reventones más fuertes", 570, "#FFC53D"),
        (NibbitCannonUpgrade.BalloonsInAir, "upgrade-balloons", "More balloons in the air", "Más globos en el aire", 734, "#3FC47C"),
        (NibbitCannonUpgrade.BoosterArrowsInAir, "upgrade-arrows", "More arrows in the air", "Más flechas en el aire", 898, "#6FB4F2"),
    ];

    /// <summary>
    /// The child shoots the mascot out of a cannon, catches balloons and lets them pop to fly further, and spends its bits on a better
    /// cannon. Each flight ends well.
    /// </summary>
    [Recipe]
    static Activity NibbitCannon()
    {
        var play = new StateMachine("Play");
        play.Float("xSpeed");
        play.Float("heightDifferential");
        var record = new NibbitCannon { GameStateFsm = play };

        var fields = Stage.Group("Fields", Art.Background(Land), Art.Background(Land).Beside(Fields, 0));
        var scroller = new NibbitCannon_Scroller { _gameStateFsm = play, scrollerMat = fields, _width = Fields / Stage.PixelsPerUnit };
        var land = Stage.Group("Land", fields);
        var scenery = Scenery(play);

        var barrel = Barrel(play, out var cannon);
        var flight = Flight(play, record, cannon, out var flyer);
        (flight._land, flight._scroller, flight._scenery) = (land, scroller, [.. scenery.GetAllBelow<NibbitCannon_Mover>()]);
        flight._bar = Bar(out var bar);
        barrel._flight = flight;

        var landing = Landing(flight, record);
        var guide = new StateMachine("Guide");
        var columns = _upgrades.Select(upgrade => Upgrade(record, guide, upgrade)).ToArray();
        Names(guide, [.. columns.Select(column => column.Get<RankBalloon>()!)]);
        var shop = Asleep(Stage.Group("Ranks", columns));
        SceneObject better = AtRight(Paper.Pressable("Upgrades", new(88, 88, 44, Colors.Blue, Lip: 4), Art.Picture("tab-upgrades", 50)),
            214, 592),
            again = AtRight(Paper.Pressable("Again", new(104, 104, 52, Colors.Leaf, Lip: 6), Art.Icon("play", Colors.Leaf.Text, 58)), 90,
                470);
        again.AddBehind(Art.Picture("halo", 180));
        better.Reads("Improve the cannon");
        again.Reads("Fly again");
        var (betterTouch, againTouch) = (better.Clicks(whenPaused: false), again.Clicks(whenPaused: false));

        var hand = Dragging.HelpingHand();
        SceneObject from = new SceneObject("From").At(270, 570), to = new SceneObject("To").At(270, 500),
            tap = new SceneObject("Tap").At(760, 400);
        play.States =
        [
            new("Load")
            {
                Call(flight, f => f.Prepare()), Call(barrel, b => b.Rest()), Call(record, r => r.LoadStudentData()), On("Loaded", "Greet"),
            },
            new("Greet")
            {
                Voice.SayOnce(play, "Hold, aim and let go!", es: "¡Mantén pulsado, apunta y suelta!", isAwaited: false), new Show(from),
                Then("Ready"),
            },
            new("Ready")
            {
                new SelectNavBarView { View = NavBarManager.NavBarView.STANDARD }, new Hide(shop, better, again),
                new Send("Hush", guide), Call(landing, l => l.Hide()), Call(flight, f => f.Prepare()), Call(barrel, b => b.Load()),
                Call(hand, h => h.ShowOnce(from, to)), RewardGame.MayLeave(), On("Fired", "Fly"), On("Leave", "Leave"),
            },
            new("Fly")
            {
                new SetNavBarNextButtonEnabled { Button = NavButtons.CenterButton, IsEnabled = false }, Call(hand, h => h.Stop()),
                new Hide(from), On("Caught", "Caught"), On("Landed", "Land"),
            },
            new("Caught")
            {
                Voice.Say("Tap to pop the balloon!", es: "¡Toca para reventar el globo!", isAwaited: false),
                Call(hand, h => h.Show(tap, tap)), On("Landed", "Land"),
            },
            new("Land") { Call(landing, l => l.Show()), Call(record, r => r.SaveStudentData()), On("Saved", "Landed") },
            new("Landed")
            {
                Voice.SayOnce(play, "Fly again, or make your cannon better!", es: "¡Vuela otra vez o mejora tu cañón!", isAwaited: false),
                new Show(better, again), new WaitForInput { ClickableObject = betterTouch, EventToCall = "Improve", DoNotAutomate = true },
                new WaitForInput { ClickableObject = againTouch, EventToCall = "Again", DoNotAutomate = true }, RewardGame.MayLeave(),
                On("Again", "Greet"), On("Improve", "Improve"), On("Leave", "Leave"),
            },
            new("Improve")
            {
                Call(landing, l => l.Hide()), new Hide(better), new Show(shop), new Send("All", guide),
                new SelectNavBarView { View = NavBarManager.NavBarView.MUSEUM_ACTIVITY },
                new NavBarTurnButtonOnOrOff { Button = NavButtons.ShopButton },
                new WaitForInput { ClickableObject = againTouch, EventToCall = "Again", DoNotAutomate = true }, RewardGame.MayLeave(),
                On("Again", "Greet"), On("Leave", "Leave"),
            },
            new("Leave") { new GoToRewardScene() },
        ];
        return new("NibbitCannon", datasets: "1", dealt: "")
        {
            new SceneObject("Main Camera") { new Camera() }, Art.Background("balloon-fields#sky"),
            new SceneObject("Sight") { new BoxCollider(30, 12), barrel._sight }, land, scenery, flight._air, flyer, bar, landing.Object,
            shop, better, again, from, to, tap, hand.Object, record, scroller, flight, play,
            new SceneObject("Guide") { guide },
        };
    }

    static SceneObject Asleep(SceneObject thing)
    {
        thing.IsActive = false;
        return thing;
    }

    static SceneObject AtRight(SceneObject button, float fromEdge, float y)
    {
        button.Add(new AtRightEdge { _gap = fromEdge / Stage.PixelsPerUnit });
        return Asleep(button.At(1120 - fromEdge, y));
    }

    /// <summary>Makes what hangs in the air: what is far away goes slower than what is near.</summary>
    static SceneObject Scenery(StateMachine play)
    {
        const string Balloon = "hot-air-balloon#!plate";
        return Stage.Group("Scenery", Passing(Balloon, 66, 840, 300, 0.15f), Passing(Balloon, 110, 1010, 190, 0.25f),
            Passing("habitat-tree", 130, 700, 560, 0.8f), Passing("habitat-bush", 80, 1130, 600, 1));

        SceneObject Passing(string art, float height, float x, float y, float speed)
        {
            var thing = Art.Of(art, height).At(x, y);
            thing.Add(new NibbitCannon_Mover { _gameStateFsm = play, _speedMultiplier = speed, _speedVariance = 0.2f, _xLimit = -7.5f,
                turnOffAtLimit = true, _applyMultiplierToY = true });
            return thing;
        }
    }

    static CannonBarrel Barrel(StateMachine play, out SceneObject cannon)
    {
        const float Bows = 5, HalfBow = 25;
        var bows = Enumerable.Range(0, (int)Bows).Select(i => new SceneObject("Bow")
        {
            new Line([.. Enumerable.Range(-6, 13).Select(step =>
            {
                var (up, right) = MathF.SinCos(float.DegreesToRadians(step * HalfBow / 6));
                return new Vector3(150 + right * (182 + 33 * i), up * (182 + 33 * i), 0) / Stage.PixelsPerUnit;
            })]) { Width = 18 / Stage.PixelsPerUnit },
        }).ToList();
        SceneObject passenger = Art.Of("flyer-ready", 178).Beside(248, -12).Turned(-78),
            smoke = Asleep(Art.Of("cannon-smoke", 130).Beside(270, 0));
        var barrel = new CannonBarrel
        {
            _play = play, _sight = new(), _passenger = passenger, _smoke = smoke, _bows = [.. bows.Select(bow => bow.Get<Line>()!)],
            _colors = ["#FFE27A", "#FFCB45", "#FFA63D", "#FF8A3D", "#FF6B4A"],
            _dots = [.. Enumerable.Range(0, 16).Select(_ => Asleep(Paper.Panel(11, 11, 5.5f, Colors.White)))],
            _powerSound = "faster", _fireSound = "whoosh",
        };
        var turning = Stage.Group("Barrel", [.. bows, passenger, Art.Of("cannon-barrel", 154).Beside(57.7f, 0), smoke]).At(329.6f, 473.3f)
            .Turned(30);
        turning.Add(barrel);
        var keys = new SceneObject("Cannon") { new BoxCollider(330 / Stage.PixelsPerUnit, 250 / Stage.PixelsPerUnit) { IsTrigger = true },
            new KeyboardFlying { _barrel = barrel } }.At(360, 470).Reads("Cannon");
        cannon = Stage.Group("Cannon", [Art.Of("ground-shadow", 74).At(351, 600), Art.Of("cannon-base", 141).At(345, 513), turning,
            Art.Of("cannon-wheel", 106).At(267, 534), Art.Of("cannon-wheel", 106).At(420, 534), keys, .. barrel._dots]);
        return barrel;
    }

    static CannonFlight Flight(StateMachine play, NibbitCannon record, SceneObject cannon, out SceneObject flyer)
    {
        var balloons = Enumerable.Range(0, 15).Select(i => Art.Of($"balloon#={_balloonColors[i % 5][1..]}", 112)).ToArray();
        var arrows = Enumerable.Range(0, 4).Select(_ => Art.Of("booster-arrow", 84).Turned(10)).ToArray();
        var star = Stage.Group("Star", Art.Of("balloon-bonus", 120), Art.Of("cannon-smoke", 118).Beside(18, 62));
        star.LocalPosition = CannonFlight.Begin + new Vector3(CannonFlight.StarPlace, 0);
        var flag = Flag("record-flag-gold", 300, out var distance).At(0, 590);

        (float X, float Y)[] places = [(-92, -164), (6, -160), (-180, -132), (98, -150), (-44, -236), (50, -232)];
        var clip = new ClippedBalloons
        {
            _star = Art.Of("balloon-bonus").Get<Sprite>()!.Picture!,
            _places = [.. places.Select(place => Asleep(Stage.Group("Balloon",
                Art.Rope(3, "#586C86", (-42, -50), (place.X + 2, place.Y + 40)),
                Art.Of("balloon#=FF8478", 112).Beside(place.X, place.Y))))],
        };
        SceneObject calm = Art.Of("flyer", 190), boosted = Asleep(Art.Of("flyer-boost", 190).Beside(-74, 0)),
            body = Stage.Group("Body", calm, boosted), parachute = Asleep(Art.Of("parachute#=FF8478", 230).Beside(-10, -150));
        var burst = new Particles
        {
            _picture = "art/star", _burst = 16, _rate = 0, _duration = 0.1f, _repeats = false, _playsAtStart = false,
            _life = new(0.4f, 0.7f), _speed = new(2, 4), _size = new(0.14f, 0.3f), _gravity = 2, _endSize = 0.4f,
        };
        flyer = Asleep(Stage.Group("Flyer", [parachute, .. clip._places, body, new SceneObject("Burst") { burst }.Beside(-40, -130)]));
        flyer.Add(clip);
        return new()
        {
            _play = play, _record = record, _air = Stage.Group("Air", [flag, cannon, .. arrows, .. balloons, star]), _recordFlag = flag,
            _recordText = distance, _balloons = balloons, _arrows = arrows, _star = star, _flyer = flyer, _calm = calm, _boosted = boosted,
            _parachute = parachute, _body = body, _clip = clip, _burst = burst, _catchSound = "right_tone5", _popSound = "pop",
            _arrowSound = "whoosh", _starSound = "level-up", _recordSound = "right",
        };
    }

    static FlightBar Bar(out SceneObject bar)
    {
        var fill = Paper.Panel(60, 12, 6, Colors.GrapeColor).At(366, 77);
        var flyer = Art.Of("flyer", 52).At(366, 62);
        var places = Enumerable.Range(0, TopRank + 1).Select(_ => Art.Of("balloon#place", 54)).ToList();
        bar = Stage.Group("Bar", Card(560, 72).At(612, 66), Paper.Panel(482, 12, 6, "#E1E6F2").At(607, 77), fill,
            Art.Of("cannon-wheel", 34).At(366, 76), Art.Of("record-flag-gold", 58).At(862, 53), flyer, Card(190, 72).At(1024, 66),
            Stage.Group("Clip", places).At(1024, 67)).Beside(-14, 0);
        var shown = new FlightBar
        {
            _fill = fill.Get<Sprite>()!, _flyer = flyer, _length = (843 - 366) / Stage.PixelsPerUnit,
            _places = [.. places.Select(place => place.Get<Sprite>()!)], _empty = places[0].Get<Sprite>()!.Picture!,
        };
        bar.Add(shown);
        return shown;

        static SceneObject Card(float width, float height) =>
            Art.Shaped("Card", new(width, height, height / 2, Colors.PaperColor) { Shadow = Shadow.Button });
    }

    /// <summary>Makes a flag that stands on its place.</summary>
    static SceneObject Flag(string art, float height, out Label distance)
    {
        var text = Texts.Title("", height * 0.17f);
        text.Fits(height * 0.42f, height * 0.25f);
        distance = text.Get<Label>()!;
        return Stage.Group("Flag", Art.Of(art, height).Beside(0, -height / 2), text.Beside(height * 0.012f, -height * 0.753f));
    }

    static CannonLanding Landing(CannonFlight flight, NibbitCannon record)
    {
        SceneObject old = Flag("record-flag", 236, out var oldText).At(300, 566), gold = Flag("record-flag-gold", 420, out var goldText)
            .At(872, 588).Reads(prefix: "New record"), any = Flag("record-flag", 330, out var text).At(872, 588).Reads(prefix: "Distance"),
            landed = Stage.Group("Landed", Art.Of("flyer-landed", 330).Beside(0, -165)).At(574, 606);
        var fireworks = Asleep(Stage.Group("Fireworks", Firework(1, 300, 230, 190, "FF8478"), Firework(2, 1084, 170, 170, "7A5AF8"),
            Firework(3, 470, 150, 130, "FF9A2E")));
        fireworks.Add(new PopsUp());
        var landing = new CannonLanding
        {
            _flight = flight, _record = record, _landed = landed, _oldFlag = old, _goldFlag = gold, _flag = any,
            _oldText = oldText, _goldText = goldText, _text = text, _fireworks = fireworks, _flagSound = "drop", _recordSound = "level-up",
        };
        Asleep(Stage.Group("Landing", fireworks, old, landed, gold, any)).Add(landing);
        return landing;

        static SceneObject Firework(int kind, float x, float y, float height, string color) =>
            Art.Of($"firework-{kind:00}#={color}", height).At(x, y);
    }

    /// <summary>Says what can be bought: all of it at first, and then whatever is tapped.</summary>
    static void Names(StateMachine guide, RankBalloon[] balloons)
    {
        guide.States =
        [
            new("Rest"), new(RankBalloon.TooDear) { Name(ShopScene.TooDear, ShopScene.TooDearSpanish), Then("Rest") },
            .. _upgrades.SelectMany((upgrade, i) => new[] { (State: $"All {i}", Next: i + 1 < balloons.Length ? $"All {i + 1}" : "Rest"),
                (State: upgrade.Name, Next: "Rest") }.Select(told => new State(told.State)
            {
                Call(balloons[i], b => b.Nod()), Name(upgrade.Name, upgrade.Es), Then(told.Next),
            })),
        ];
        guide.Always = [On("All", "All 0"), On("Hush", "Rest"), On(RankBalloon.TooDear, RankBalloon.TooDear),
            .. _upgrades.Select(upgrade => On(upgrade.Name, upgrade.Name))];

        // whoever waits hears again what there is to do
        static SayInstruction Name(string name, string es)
        {
            var says = Voice.Say(name, es);
            says.Channel = AudioChannel.SingleSound;
            return says;
        }
    }

    static SceneObject Upgrade(NibbitCannon record, StateMachine guide,
        (NibbitCannonUpgrade Upgrade, string Art, string Name, string Es, float X, string Color) kind)
    {
        const float Winch = 554;
        SceneObject plain = Art.Of($"rank-balloon#={kind.Color[1..]}", 178), crowned = Art.Of($"rank-balloon-top#={kind.Color[1..]}", 178),
            arrows = Art.Picture("tab-upgrades", 40).Beside(72, 0),
            balloon = Stage.Group("Balloon", plain, crowned, Art.Of(kind.Art, 57).Beside(0, -8), arrows).Beside(0, 405 - 360),
            rope = Paper.Panel(4, 40, 1, "#8A5730"), goal = Art.Of("star-empty", 44).Beside(0, 62 - 360),
            winch = Art.Of("price-winch", 104), empty = Art.Of("price-winch-off", 104), owned = Art.Of("badge-owned", 44).Beside(0, 18),
            price = Texts.Title("", 30), cost = Stage.Group("Price", Art.Of("bit", 32).Beside(-27, 17), price.Beside(20, 17)),
            touch = Stage.Group("Winch", winch, empty, cost, owned);
        price.Fits(64, 36);
        var rings = Enumerable.Range(0, TopRank).Select(i => Art.Of("rank-ring-gold", 22).Beside(0, 500 - 49 * i - 360)).ToArray();
        var dots = Enumerable.Range(0, 14).Select(i => Paper.Panel(7, 7, 3.5f, Colors.White).Beside(0, 84 + 16 * i - 360)).ToArray();
        touch.Taps(160, 110, kind.Name).Beside(0, Winch - 360).Get<ScreenReaderElement>()!.PrefixIsPostfix = true;
        balloon.Add(new BoxCollider(150 / Stage.PixelsPerUnit, 178 / Stage.PixelsPerUnit));
        balloon.Add(new Clickable());
        var column = Stage.Group(kind.Name, [goal, .. dots, rope, .. rings, balloon, touch]).At(kind.X, 348);
        column.Add(new RankBalloon
        {
            _record = record, _upgrade = kind.Upgrade, _guide = guide, _name = kind.Name,
            _balloon = balloon, _plain = plain, _crowned = crowned, _arrows = arrows,
            _rope = rope.Get<Sprite>()!, _rings = rings, _dots = dots, _goal = goal, _winch = winch, _emptyWinch = empty,
            _owned = owned, _cost = cost, _price = price.Get<Label>()!,
            _touch = touch.Get<Clickable>()!, _sound = "faster",
        });
        return column;
    }
}
