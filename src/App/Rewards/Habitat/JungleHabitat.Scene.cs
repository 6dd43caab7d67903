using NV.Activities.JungleHabitat;

namespace NV.Baker.Rewards;

static class JungleHabitatScene
{
    /// <summary>The island's picture on the screen.</summary>
    const float Scale = 0.88f;

    /// <summary>Half the width and height of a tile on the screen.</summary>
    const float Across = 48 * Scale, Down = 24 * Scale;

    /// <summary>The things with the tiles below them, and the middle of those in the picture.</summary>
    static readonly (string Art, int Columns, int Rows, float X, float Y, float Size, string Lively)[] _plants =
    [
        ("habitat-banana-palm", 1, 1, 80, 196, 0.86f, "-lively"), ("habitat-toucan", 1, 1, 70, 160, 0.72f, "-lively"),
        ("habitat-tree", 1, 1, 48, 132, 1, ""), ("habitat-bush", 1, 1, 48, 60, 1, ""), ("habitat-flowers", 1, 1, 48, 64, 1, ""),
        ("habitat-rock", 1, 1, 48, 60, 1, ""),
    ],
    _houses =
    [
        ("habitat-treehouse", 2, 2, 130, 300, 0.82f, "-lively"), ("habitat-volcano", 2, 2, 120, 240, 0.9f, "-lively"),
        ("habitat-hut", 2, 2, 96, 148, 1, ""), ("habitat-slide", 2, 1, 100, 170, 1, ""), ("habitat-bench", 2, 1, 72, 84, 1, ""),
        ("habitat-nest", 1, 1, 78, 172, 0.74f, "-lively"), ("habitat-drums", 1, 1, 66, 98, 0.72f, "-lively"),
        ("habitat-mushroom-lamp", 1, 1, 60, 130, 0.62f, "-light"), ("habitat-lamp", 1, 1, 48, 132, 1, ""),
    ],
    _water =
    [
        ("habitat-whale", 2, 2, 110, 170, 0.86f, "-lively"), ("habitat-raft", 2, 1, 90, 150, 0.74f, ""),
        ("habitat-boat", 2, 1, 72, 74, 1, ""), ("habitat-bridge", 2, 1, 72, 80, 1, ""), ("habitat-pond-plant", 1, 1, 48, 52, 1, ""),
    ];

    /// <summary>
    /// The child furnishes an island of its own with things from a shop, and a monkey walks between them.
    /// </summary>
    [Recipe]
    static Activity JungleHabitat()
    {
        SceneObject things = Stage.Group("Things").At(502, 158 + 64 * Scale), floor = new("Floor")
        {
            new PolygonCollider(Stage.Units(0, 192 * Scale), Stage.Units(384 * Scale, 0), Stage.Units(0, -192 * Scale),
                Stage.Units(-384 * Scale, 0)),
            new Clickable(),
        };
        var grid = new PlacementGrid
        {
            _things = things, _tileSize = Stage.Units(Across, Down),
            _plan = ["........", "....~~~.", "....~~~~", "....~~~~", "........", "........", "........", "........"],
        };
        floor.At(502, 158 + 232 * Scale).Add(grid);

        var monkey = Monkey(grid);
        things.Add(monkey._target);
        things.Add(monkey.Object);

        var airship = Art.Of("shop-airship", 250).At(984, 262).Taps("Shop");
        IslandHelp buys = Help("Tap what you would like to have.", "Toca lo que quieras tener."),
            puts = Help("Drag it to its place. Then tap the green check.", "Arrástralo a su lugar. Luego toca el botón verde.");
        var held = new HeldItem { _monkey = monkey, _airship = airship.Get<Clickable>()!, _noSound = "tap", _help = puts };
        // while it can't be put there, a tap on the grey check doesn't move it below that
        var behind = new SceneObject("Behind") { new CircleCollider(40 / Stage.PixelsPerUnit), new PointerBlocker() }.Beside(42, 122);
        held._buttons = Stage.Group("Buttons", behind, Button(out held._left, "turn-left", "Turn left", -124),
            Button(out held._giveBack, "close", "Put it back", -42),
            Button(out held._sell, "sell", "Sell it", -42), Button(out held._done, "done", "Put it there", 42, Colors.Leaf, 80),
            Button(out held._right, "turn-right", "Turn right", 124));

        var shop = ShopScene.Shop("goods", out var menu);
        var back = Controls.RoundButton("back", size: 72).At(204, 70).Reads("Back to the island");
        back.Clicks(whenPaused: false);
        var balance = Texts.Title("0", 36).Fits(100, 46);
        balance.Add(new NV.Rewards.BitBalance());
        balance.Reads(prefix: "My bits");
        SceneObject island = Stage.Group("Island", Art.Of("habitat-island", 510).At(502, 413), floor, things, airship,
            Paper.Panel(178, 68, 34)
            .At(1022, 66),
            Art.Picture("bit", 50).At(974, 66), balance.At(1052, 66), held._buttons), market = Asleep(Stage.Group("Market", shop, back));
        var prefabs = _plants.Concat(_houses).Select(thing => Item(thing, TileType.GROUND))
            .Concat(_water.Select(thing => Item(thing, TileType.WATER)))
            .ToArray();
        var spawner = held._spawner = new()
        {
            shop = menu, _grid = grid, _held = held, _shopScreen = market, _island = island, itemPrefabs = prefabs, _placedSound = "drop",
            _soldSound = "right_tone5", _help = buys,
        };
        var game = new JungleHabitat { _itemSpawner = spawner, _airship = held._airship, _back = back.Get<Clickable>()! };
        var play = new StateMachine("Play");
        var sells = play.Bool("Sells");
        play.States =
        [
            new("Load") { Call(game, g => g.LoadStudentData()), Then("Greet") },
            new("Greet")
            {
                Call(game, g => g.IsSelling(), sells), new If(sells, "Shop", "No shop"), On("Shop", "Play"), On("No shop", "Look"),
            },
            Open("Play", "This is your island! The pelican sells things for it.", "¡Esta es tu isla! El pelícano vende cosas para ella."),
            Open("Look", "This is your island!", "¡Esta es tu isla!"),
            new("Leave") { new GoToRewardScene() },
        ];
        return new("JungleHabitat", dealt: "")
        {
            Art.Background("cloud-sea"), island, market, Stage.Group("Goods", prefabs.Select(item => item.Object)),
            new SceneObject("Game") { spawner, held, game, buys, puts }, play,
        };

        static IslandHelp Help(string says, string es) => new() { _english = Voice.Say(says), _spanish = Voice.Di(es) };

        static State Open(string name, string says, string es) =>
            new(name) { Voice.Say(says, es, isAwaited: false), RewardGame.MayLeave(), On("Leave", "Leave") };
    }

    static Monkey Monkey(PlacementGrid grid)
    {
        var look = Art.Of("monkey-stand", 104).Beside(0, -46);
        var monkey = new Monkey
        {
            _placementGrid = grid, _look = look.Get<Sprite>()!, _stands = "monkey-stand", _walks = "monkey-run", _column = 4, _row = 4,
            _target = Asleep(Stage.Group("Target", Art.Shaped("Ring",
                new(62, 32, 16, Colors.White.WithAlpha(0.2f)) { Edge = 4, EdgeColor = Colors.White }))),
        };
        Stage.Group("Monkey", Art.Of("ground-shadow", 14), look).Add(monkey);
        return monkey;
    }

    static SceneObject Button(out Clickable button, string icon, string says, float x, Paint? paint = null, float size = 64)
    {
        var thing = Controls.RoundButton(icon, paint, size).Beside(x, paint == null ? 104 : 122).Reads(says);
        thing.Clicks(whenPaused: false);
        button = thing.Get<Clickable>()!;
        return thing;
    }

    static PlaceableItem Item((string Art, int Columns, int Rows, float X, float Y, float Size, string Lively) thing, TileType tile)
    {
        var own = Art.Of(thing.Art).Get<Sprite>()!.Size * Stage.PixelsPerUnit;
        var scale = thing.Size * Scale;
        var look = Art.Of(thing.Art, own.Y * scale).Beside((own.X / 2 - thing.X) * scale, (own.Y / 2 - thing.Y) * scale);
        look.Add(new PolygonCollider());
        look.Add(new Clickable());
        look.Add(new KeyboardFurnishing());
        look.Add(new ScreenReaderElement());
        var marks = Enumerable.Range(0, thing.Columns * thing.Rows).Select(_ => Art.Of("place-free", 42)).ToArray();
        var turning = Stage.Group("Turning", look);
        var item = new PlaceableItem
        {
            _id = thing.Art, _columns = thing.Columns, _rows = thing.Rows, _targetTileType = tile, _rotationTransform = turning,
            _look = look.Get<Sprite>()!, _lively = thing.Lively == "" ? null : (Picture)(thing.Art + thing.Lively),
            _marks = [.. marks.Select(mark => mark.Get<Sprite>()!)],
            _validMat = "place-free", _invalidMat = "place-blocked", _height = 44 / Stage.PixelsPerUnit,
        };
        Asleep(Stage.Group(thing.Art, [.. marks, turning])).Add(item);
        return item;
    }

    static SceneObject Asleep(SceneObject thing)
    {
        thing.IsActive = false;
        return thing;
    }
}
