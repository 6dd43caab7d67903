using System.Runtime.CompilerServices;
using NV.Rewards;

namespace NV.Baker.Rewards;

/// <summary>The airship in which a pelican sells things for booster bits.</summary>
static class ShopScene
{
    internal const string TooDear = "You need more bits for that.", TooDearSpanish = "Para eso necesitas más gemas.";

    const int Shelves = 2, Columns = 4;

    /// <summary>How far two things are apart, and two shelves.</summary>
    const float Step = 145, ShelfHeight = 200;

    /// <param name="goods">A file beside the recipe, with a <see cref="ShopPOCO"/>.</param>
    public static SceneObject Shop(string goods, out ShopMenu menu, [CallerFilePath] string recipe = "")
    {
        var kindsOfGoods = JsonRecord.Read<ShopPOCO>(File.ReadAllText(Path.Combine(Path.GetDirectoryName(recipe)!, goods + ".json"))).Tabs;
        SceneObject ware = Ware(), kind = Kind(), wares = Stage.Group("Wares", ware).Beside(425 - 643, 348 - 402),
            shelves = Stage.Group("Shelves", wares).At(643, 402), kinds = Stage.Group("Kinds", kind).At(524, 146),
            back = Arrow("back").At(356, 413), next = Arrow("next").At(930, 413);
        shelves.Add(new Clip { Area = Rect.FromCenter(default, Stage.Units(584, 392)) });
        ShopScrollHelper items = new()
        {
            _scrollParent = wares, _template = ware, _itemSize = Stage.Units(Step, 0), _across = Stage.Units(0, -ShelfHeight),
            MaxVisableItems = Shelves * Columns,
            _maxPerGrouping = Shelves, _hideButtonsIfNotNeeded = true, _followsClicks = false, _negativeButton = back.Get<Clickable>()!,
            _positiveButton = next.Get<Clickable>()!,
        }, tabs = new()
        {
            _scrollParent = kinds, _template = kind, _itemSize = Stage.Units(120, 0), _hideButtonsIfNotNeeded = true,
            _followsClicks = false,
            _negativeButton = NoArrow(), _positiveButton = NoArrow(),
        };
        menu = new()
        {
            _json = goods, _itemShopScrollHelper = items, _tabShopScrollHelper = tabs, _tooDear = Voice.Say(TooDear),
            _tooDearSpanish = Voice.Di(TooDearSpanish),
            _pictures = [.. kindsOfGoods.Select(tab => tab.Image)
                .Concat(kindsOfGoods.SelectMany(tab => tab.Items).Select(item => item.Image))
                .Distinct().Select(name => (Picture)name)],
        };
        var behindCounter = Stage.Group("Behind the counter", Art.Of("pelican", 280).Beside(16, 107)).At(266, 337);
        behindCounter.Add(new Clip { Area = Rect.FromCenter(default, Stage.Units(220, 274)) });
        var balance = Texts.Title("0", 34).Fits(96, 44);
        balance.Add(new BitBalance());
        balance.Reads(prefix: "My bits");
        return Stage.Group("Shop", Art.Of("airship-shelves", 624).At(640, 312), behindCounter, Jar().At(1015, 422),
            Paper.Panel(130, 48, 24, Colors.White).At(1015, 552), balance.At(1015, 552), shelves, kinds, back, next,
            new("") { items }, new("") { tabs, tabs._negativeButton.Object, tabs._positiveButton.Object }, new("Menu") { menu });
    }

    static SceneObject Jar()
    {
        const int Layers = 10;
        var jar = Art.Of("bit-jar", 201);
        jar.Add(new BitJar
        {
            _layers = [.. Enumerable.Range(0, Layers).Select(full => (Picture)("bit-jar#!"
                + string.Join(',', Enumerable.Range(full + 1, Layers - full).Select(layer => $"level-{layer}")))), "bit-jar"],
        });
        return jar;
    }

    /// <summary>A thing on its shelf, with its price below.</summary>
    static SceneObject Ware()
    {
        SceneObject picture = Art.Of("habitat-bush").Named("Picture"), owned = Art.Picture("badge-owned", 40).Beside(50, -28),
            bar = Controls.LiveBar(92, 8, new("#39C2C9", "#39C2C9", "#2A9DA3", Colors.White, "#2A9DA3")).Beside(0, 37), name = Hidden(),
            cost = Texts.Title("0", 29, alignment: TextAlignment.Left).Fits(66, 36);
        cost.Add(new SmartText());
        var ware = Stage.Group("Ware", picture, owned, Paper.Panel(124, 44, 16, Colors.White).Beside(0, 21),
            Art.Picture("bit", 32).Beside(-34, 18), cost.Beside(20, 20), bar, name);
        ware.Add(new BoxCollider(136 / Stage.PixelsPerUnit, 170 / Stage.PixelsPerUnit) { Offset = Stage.Units(0, 40) });
        return AsItem(ware, name, new()
        {
            IconImage = picture.Get<Sprite>()!, CostText = cost.Get<SmartText>()!, _savings = bar.GetBelow<Slider>()!, _savingsBar = bar,
            _owned = owned, _room = Stage.Units(132, 118),
        });
    }

    internal static SceneObject Kind()
    {
        SceneObject picture = new("Picture") { new Sprite("tab-plants") { Size = Stage.Units(54, 54) } }, name = Hidden(),
            pennant = Art.Of("shop-pennant", 108);
        pennant.Add(picture.Beside(0, -2));
        pennant.Add(name);
        pennant.Add(new BoxCollider(100 / Stage.PixelsPerUnit, 110 / Stage.PixelsPerUnit));
        pennant.Add(new NVButton { _pressSprite = "shop-pennant-on", _selectedColor = Color.White, _hoverColor = Color.White,
            _pressColor = Color.White, _selectedScale = new(1.09f) });
        return AsItem(pennant, name, new() { IconImage = picture.Get<Sprite>()!, _otherColor = Colors.Ink });
    }

    internal static SceneObject AsItem(SceneObject button, SceneObject name, ShopItem item)
    {
        (item.ButtonClickable, item.NameText) = (new(), name.Get<SmartText>()!);
        button.Add(item.ButtonClickable);
        button.Add(item);
        button.Add(new ScreenReaderElement());
        button.IsActive = false;
        return button;
    }

    /// <summary>Makes a name for the screen reader alone: whoever can't read needs none.</summary>
    internal static SceneObject Hidden()
    {
        var name = Texts.Title("", 20);
        name.Add(new SmartText());
        return name;
    }

    internal static SceneObject Arrow(string icon)
    {
        var arrow = Controls.RoundButton(icon, Colors.Blue, 60).Reads(icon == "back" ? "Back" : "More");
        arrow.Clicks(whenPaused: false);
        arrow.Get<ScreenReaderElement>()!.TellsIfOff = true;
        return arrow;
    }

    internal static Clickable NoArrow()
    {
        var arrow = new SceneObject("Arrow") { new BoxCollider(0, 0), new Clickable() };
        return arrow.Get<Clickable>()!;
    }
}
