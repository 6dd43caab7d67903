using NV.Rewards;
using NV.Rewards.Coaster;

namespace NV.Baker.Rewards;

static class CoasterBuilderScene
{
    const int Slots = 5, Kinds = 5;

    /// <summary>How far it is from one place to the next, and from one wagon to the next, and how high the cart is on the ride.</summary>
    const float Step = 190, Wagon = 193, CartHeight = 300;

    /// <summary>The horizon in the picture of the place.</summary>
    const float Horizon = 470;

    static readonly string[] _looks = ["straight", "hill", "bumps", "loop", "splash", "dip", "spiral", "tower", "dragon", "double-loop",
        "volcano"];

    static readonly string[] _riders = ["Little alien", "Monkey", "Cat", "Green bear", "Robot"],
        _carts = ["Star cart", "Melon cart", "Shark cart", "Strawberry cart", "Rocket cart"];

    /// <summary>
    /// The child buys pieces of a roller coaster, chooses who rides in what, and rides along. A piece in the wrong place costs little: what
    /// it replaces is sold.
    /// </summary>
    [Recipe]
    static Activity CoasterBuilder()
    {
        var play = new StateMachine("Play");
        var wind = new Particles
        {
            _picture = Shapes.Picture(new(8, 8, 4, Colors.White)), _radius = 2.4f, _speed = new(4, 7), _life = new(0.5f, 0.8f),
            _size = new(0.03f, 0.07f), _rate = 0, _startColors = [Colors.White.WithAlpha(0.7f)],
        };
        var cart = new CoasterCart { WindParticleSystem = wind };
        var manager = new TrackManager { _cart = cart, _chosenSound = "pop", _placedSound = "drop", _noSound = "tap" };
        var look = Look(cart);
        var ride = Ride(manager, cart, look, play);
        ride.Add(Stage.Group("Wind", new SceneObject("Streaks") { wind }));
        var fan = Art.Mascot("happy", 230); // out of sight until it cheers
        fan.Add(manager._nibbitInStore = new());
        ride.Add(Stage.Group("Fan", fan).At(1000, 840));

        var go = Paper.Pressable("Go", new(92, 92, 46, Colors.Leaf, Lip: 6), Art.Icon("play", Colors.Leaf.Text, 52)).At(640, 82);
        var halo = go.AddBehind(Art.Picture("halo", 160));
        go.Clicks(whenPaused: false);
        go.Reads("Go for a ride");
        var shop = Shop(manager, out var tabs);
        var choice = Choice(cart);
        manager.ShopMenu._customViews.Add(choice);
        var bits = Stage.Group("Bits", Paper.Panel(156, 68, 34, Colors.White), Art.Picture("bit", 50).Beside(-35, 0),
            Balance().Beside(31, 0)).Reads(prefix: "My bits").At(1033, 66);
        manager._held = Art.Of("coaster-piece-hill", 186).Turned(-5).Get<Sprite>()!;
        manager._held.Object.IsActive = false;
        manager._hand = Dragging.HelpingHand();
        (manager._choiceView, manager._look, manager._go) = (choice, look, go);
        (manager._lookByTrack, manager._lookInChoice) = (Stage.OnScreen(92, 364), Stage.OnScreen(640, 434));
        (manager._goByTrack, manager._goInChoice) = (Stage.OnScreen(640, 82), Stage.OnScreen(640, 556));
        var builder = Stage.Group("Builder", Art.Background("fair-at-dusk"), shop, choice, tabs, bits, go, manager._held.Object,
            manager._hand.Object);

        var fireworks = Stage.Group("Fireworks", Art.Of("firework-01#=FFC53D", 170).At(330, 180),
            Art.Of("firework-02#=FF8FC0", 190).At(960, 170),
            Art.Of("firework-02#=39C2C9", 130).At(790, 90), Art.Of("firework-01#=957AFF", 130).At(480, 90));
        fireworks.Add(new NV.Rewards.Smoothie.PopsUp());
        fireworks.IsActive = ride.IsActive = false;
        SceneObject[] places = [.. manager._places.Select(place => place.Object.Parent!)];
        play.States =
        [
            new("Greet") { Voice.Say("Build your own ride!", es: "¡Construye tu propia montaña rusa!", isAwaited: false), Then("Build") },
            new("Build")
            {
                new NavBarEnableInterface { Enable = true, EnableCenterButtonInlay = true }, new HideProdessIndicators(),
                new Hide(ride, fireworks), new Show(builder), Call(manager, m => m.ShowBuilder()),
                places.Select((place, i) => Awaits(place, $"Place {i + 1}")),
                cart._nibbitButtons.Select((button, i) => Awaits(button.Object, $"Rider {i + 1}")),
                cart._cartButtons.Select((button, i) => Awaits(button.Object, $"Cart {i + 1}")),
                Awaits(go, "Ride"), RewardGame.MayLeave(), On("Leave", "Leave"),
                places.Select((_, i) => On($"Place {i + 1}", $"Place {i + 1}")),
                cart._nibbitButtons.Select((_, i) => On($"Rider {i + 1}", $"Rider {i + 1}")),
                cart._cartButtons.Select((_, i) => On($"Cart {i + 1}", $"Cart {i + 1}")),
                On("Ride", "Ride"),
            },
            .. places.Select((_, i) => new State($"Place {i + 1}") { Call(manager, m => m.SetTrackLocation(i)), Then("Build") }),
            .. cart._nibbitButtons.Select((_, i) => new State($"Rider {i + 1}") { Call(cart, c => c.SetNibbit(i)),
                Call(manager, m => m.SaveDataChanges()), Then("Build") }),
            .. cart._cartButtons.Select((_, i) => new State($"Cart {i + 1}") { Call(cart, c => c.SetCart(i)),
                Call(manager, m => m.SaveDataChanges()), Then("Build") }),
            new("Ride") { new NavBarEnableInterface { Enable = false }, new NavBarEnableInterface { Enable = true }, new Hide(builder),
                new Show(ride), Call(manager, m => m.Reset()), Call(manager, m => m.Play()),
                On("Cart", "Home"), On("Reset", "Build") },
            new("Home") { new Show(fireworks), On("Reset", "Build") },
            new("Leave") { new GoToRewardScene() },
        ];
        var main = new Camera { _mask = Layers.All & ~(Layers.Mask(Layers.Mid) | Layers.Mask(Layers.Walls)) };
        return new("CoasterBuilder", datasets: "0", dealt: "")
        {
            new SceneObject("Main Camera") { main }, builder, ride, fireworks, look, manager, play,
        };
    }

    static WaitForInput Awaits(SceneObject thing, string name) =>
        new() { ClickableObject = thing.Get<Clickable>()!, EventToCall = name, DoNotAutomate = true };

    static SceneObject Balance()
    {
        var balance = Texts.Title("0", 36).Fits(74, 48);
        balance.Add(new BitBalance());
        return balance;
    }

    /// <summary>The five places on their rail, and below them the train that brings pieces.</summary>
    static SceneObject Shop(TrackManager manager, out SceneObject tabs)
    {
        SceneObject ware = Ware(), kind = ShopScene.Kind(), wares = Stage.Group("Wares", ware).Beside(330 - 620, 532 - 525),
            train = Stage.Group("Train", wares).At(620, 525), kinds = Stage.Group("Kinds", kind).At(214, 68),
            back = ShopScene.Arrow("back").At(196, 500), next = ShopScene.Arrow("next").At(1062, 500);
        train.Add(new Clip { Area = Rect.FromCenter(default, Stage.Units(772, 210)) });
        ShopScrollHelper items = new()
        {
            _scrollParent = wares, _template = ware, _itemSize = Stage.Units(Wagon, 0), MaxVisableItems = 4, _hideButtonsIfNotNeeded = true,
            _followsClicks = false, _negativeButton = back.Get<Clickable>()!, _positiveButton = next.Get<Clickable>()!,
        }, pages = new()
        {
            _scrollParent = kinds, _template = kind, _itemSize = Stage.Units(112, 0), _hideButtonsIfNotNeeded = true,
            _followsClicks = false,
            _negativeButton = ShopScene.NoArrow(), _positiveButton = ShopScene.NoArrow(),
        };
        manager.ShopMenu = new()
        {
            _json = "pieces", _itemShopScrollHelper = items, _tabShopScrollHelper = pages, _tooDear = Voice.Say(ShopScene.TooDear),
            _tooDearSpanish = Voice.Di(ShopScene.TooDearSpanish),
            _pictures = [.. _looks.Select(Piece), "tab-tracks", "tab-colors"],
        };
        manager._looks = [.. _looks.Select(Piece)];
        var places = new SceneObject[Slots];
        (manager._places, manager._marks) = (new Sprite[Slots], new SceneObject[Slots]);
        for (var i = 0; i < Slots; i++)
        {
            var mark = Art.Shaped("Mark", new(180, 168, 30, Colors.White.WithAlpha(0.25f)) { Edge = 5, EdgeColor = Colors.BlueColor,
                Ring = 5, RingColor = Colors.White.WithAlpha(0.4f) });
            var piece = Art.Of("coaster-piece-straight", 158);
            mark.IsActive = false;
            places[i] = Stage.Group("Place " + (i + 1), mark, piece).At(261 + Step * i, 321);
            places[i].Add(new BoxCollider(Step / Stage.PixelsPerUnit, 190 / Stage.PixelsPerUnit));
            places[i].Add(new Clickable());
            places[i].Reads("Place " + (i + 1));
            (manager._places[i], manager._marks[i]) = (piece.Get<Sprite>()!, mark);
        }
        var rail = Paper.Panel(2400, 8, 4, "#90A0CF").At(640, 368);
        tabs = Stage.Group("Tabs", kinds, new("") { items }, new("") { pages, pages._negativeButton.Object, pages._positiveButton.Object },
            new("Menu") { manager.ShopMenu });
        return manager._pieceView = Stage.Group("Pieces",
            [rail, .. places, Paper.Panel(2400, 8, 0, "#B8A2E8").At(640, 607), Art.Of("goods-engine", 110)
            .At(62, 557), train, back, next]);

        static Picture Piece(string name) => "coaster-piece-" + name;
    }

    /// <summary>A wagon with a piece on it, and its price.</summary>
    static SceneObject Ware()
    {
        SceneObject picture = Art.Of("coaster-piece-hill").Named("Picture"), name = ShopScene.Hidden(),
            cost = Texts.Title("0", 28).Fits(66, 36), tooDear = Art.Of("goods-wagon-off", 107).Beside(0, 26);
        cost.Add(new SmartText());
        var ware = Stage.Group("Ware", Art.Of("goods-wagon", 107).Beside(0, 26), tooDear, picture, Art.Picture("bit", 30).Beside(-28, 23),
            cost.Beside(20, 24), name);
        ware.Add(new BoxCollider(180 / Stage.PixelsPerUnit, 190 / Stage.PixelsPerUnit) { Offset = Stage.Units(0, 20) });
        return ShopScene.AsItem(ware, name, new()
        {
            IconImage = picture.Get<Sprite>()!, CostText = cost.Get<SmartText>()!, _savingsBar = tooDear, _room = Stage.Units(150, 104),
        });
    }

    /// <summary>Makes the view to choose in: riders on the left, carts on the right of what is chosen.</summary>
    static SceneObject Choice(CoasterCart cart)
    {
        (float X, float Y)[] riders = [(236, 196), (376, 196), (236, 336), (376, 336), (306, 470)],
            carts = [(904, 196), (1044, 196), (904, 336), (1044, 336), (974, 470)];
        cart._nibbitButtons = [.. riders.Select((place, i) => Button("rider", i).At(place.X, place.Y).Get<NVButton>()!)];
        cart._cartButtons = [.. carts.Select((place, i) => Button("cart", i).At(place.X, place.Y).Get<NVButton>()!)];
        var stage = Art.Picture("podium", 104).At(640, 452);
        var view = Stage.Group("Choice", [stage, .. cart._nibbitButtons.Concat(cart._cartButtons).Select(button => button.Object)]);
        view.IsActive = false;
        return view;

        static SceneObject Button(string kind, int number)
        {
            var button = Art.Shaped($"{kind} {number + 1}", new(124, 124, 62, Colors.White) { Shadow = Shadow.Card });
            button.Add(Art.Of(Thing(kind, number), 84).Beside(0, kind == "cart" ? -17 : 0));
            var tick = Art.Picture("badge-owned", 38).Beside(45, -41).Named("Chosen");
            tick.IsActive = false;
            button.Add(tick);
            button.Add(new CircleCollider(62 / Stage.PixelsPerUnit));
            button.Add(new Clickable());
            button.Add(new NVButton { _selectedSprite =
                Shapes.Picture(new(124, 124, 62, "#E3EDFF") { Edge = 6, EdgeColor = Colors.BlueColor }),
                _selectedColor = Colors.White, _hoverColor = "#E6EFFF", _pressColor = "#BFD6FF", _selectedScale = new(1.06f) });
            return button.Reads((kind == "rider" ? _riders : _carts)[number]);
        }
    }

    /// <summary>The first two carts have no colour of their own.</summary>
    static string Thing(string kind, int number) => $"coaster-{kind}-{number + 1:00}" + (kind, number) switch
    {
        ("cart", 0) => "#=FF8478", ("cart", 1) => "#=3FC47C", _ => "",
    };

    /// <summary>The chosen rider in the chosen cart, with the wheels where it stands.</summary>
    static SceneObject Look(CoasterCart cart)
    {
        const float Middle = 143, Seat = 150 / 170f * CartHeight - CartHeight / 2;
        SceneObject riders = Stage.Group("Riders").Beside(0, -Middle), carts = Stage.Group("Carts").Beside(0, -Middle);
        riders.Add(new Clip { Area = Rect.FromEdges(-4, -Seat / Stage.PixelsPerUnit, 4, 8) });
        cart._nibbits = Things("rider", riders);
        cart._carts = Things("cart", carts);
        foreach (var rider in cart._nibbits) rider.Add(new RiderAnimator());
        riders.Add(cart._nibbit = new SceneObject("Rider"));
        carts.Add(cart._cart = new SceneObject("Cart"));
        return Stage.Group("Look", Art.Of("ground-shadow", 44).Beside(0, 2), riders, carts);

        static SceneObject[] Things(string kind, SceneObject parent) => [.. Enumerable.Range(0, Kinds).Select(number =>
        {
            var thing = Art.Of(Thing(kind, number), CartHeight);
            thing.IsActive = false;
            parent.Add(thing);
            return thing;
        })];
    }

    /// <summary>The world of the ride, with a camera for the place behind it and one for the track.</summary>
    static SceneObject Ride(TrackManager manager, CoasterCart cart, SceneObject look, StateMachine play)
    {
        manager._locations = CoasterTracks.Places();
        manager._splines = CoasterTracks.Fixed(play);
        var pieces = CoasterTracks.Pieces();
        manager._trackParts = [.. pieces.Select(piece => piece.Object)];
        foreach (var piece in manager._trackParts) piece.IsActive = false;
        var ends = CoasterTracks.Ends();
        for (var i = 0; i < ends.Length; i++) ends[i].Add(manager._splines[i].Object);

        var view = new Diorama();
        view.SetHaze("#B67CC4", 20, 420);
        var land = new SceneObject("Land") { view, new SceneObject("Light") { new Light { _intensity = 4.5f } },
            new SceneObject("Ground") { CoasterTracks.Ground() } };
        foreach (var part in (SceneObject[])[.. manager._locations, .. ends, .. manager._trackParts]) land.Add(part);
        land.Layer = Layers.Mid;

        var eye = new Camera { IsPerspective = true, IsMain = false, FieldOfView = 55, Near = 0.3f, Far = 2000,
            Mask = Layers.Mask(Layers.Mid), Depth = -1 };
        SceneObject target = new("Target"), root = new("Chase") { target }, wheels = new("Cart") { new SplineFollower(), cart, root };
        target.LocalPosition = new(0, 4, 0);
        root.LocalAngles = new(-60, 0, 0);
        (cart._cameraChaseRoot, cart._cameraChaseTarget) = (root, target);

        SceneObject[] tiles = [.. Enumerable.Range(0, 4).Select(i => new SceneObject("Tile")
        {
            Far(new("Place") { new Sprite("background-fair-at-dusk") { FlipX = i % 2 == 1 } }).Beside(0, 360 - Horizon),
        })];
        var stars = Enumerable.Range(0, 40).Select(i => Far(Paper.Panel(5, 5, 2.5f, Colors.White.WithAlpha(0.7f)))
            .Beside(i * 617 % 1500 - 750, -560 - i * 359 % 1300));
        var sky = Far(Art.Background((Color)"#3A2F86")).Beside(0, -250 - 800);
        sky.Get<Sprite>()!.Size = Stage.Units(1700, 1600); // what is much larger than the screen would be painted anew for each frame
        var above = Stage.Group("Above", [sky, .. stars]);
        var far = Stage.Group("Horizon", [above, .. tiles]);
        // They overlap a little: between edges that lean, what lies behind would be seen.
        var horizon = far.Add(new Horizon { _above = above, _tiles = tiles, _tileWidth = 1597 / Stage.PixelsPerUnit });
        var farEye = new Camera { IsMain = false, Mask = Layers.Mask(Layers.Walls), Depth = -2, Background = "#33296E" };
        cart._chaseCamera = new() { _camera = eye, _cart = wheels, _look = look, _root = root, _target = target, _horizon = horizon };
        return Stage.Group("Ride", new SceneObject("Far eye") { farEye }, far, new SceneObject("Eye") { eye }, land, wheels,
            new SceneObject("Chase camera") { cart._chaseCamera });

        static SceneObject Far(SceneObject thing)
        {
            thing.Layer = Layers.Walls;
            return thing;
        }
    }
}
