using NV.Rewards;

namespace NV.Baker.Rewards;

/// <summary>The avatar for any scene, with all that it can wear.</summary>
static class AvatarParts
{
    static readonly string[] _hairNames =
    [
        "none", "buns", "short", "curls", "long", "ponytail", "braids", "spikes", "bob", "waves", "curly top", "long with a star", "scarf",
        "puffs", "long and short", "long waves", "bob and fringe", "bob to the side", "bob with a parting", "long fringe", "long bob",
        "long curls",
        "braids and fringe", "braids and bob", "puffs and fringe", "puffs and waves", "buns and bob", "buns and waves",
        "ponytail and fringe", "ponytail and bob",
    ];

    static readonly string[] _glassesNames =
    [
        "none", "round", "square", "stars", "hearts", "dark", "cat", "diving", "green round", "purple square", "pink stars",
        "purple hearts", "black cat", "black round",
    ];

    static readonly string[] _patternNames =
        ["stripes", "dots", "checks", "stars", "zigzag", "hearts", "waves", "diamonds", "leaves", "lines", "sprinkles", "spots"];

    /// <param name="isForSale">Its items have pictures, to be chosen by.</param>
    public static T Figure<T>(T figure, float height, bool isForSale = false) where T : AvatarFigure
    {
        Material skin = new(Color.White) { _pattern = "avatar-item-brows", _picture = "avatar-item-cheeks", _repeats = Vector2.One },
            shirt = Cloth(), pants = Cloth(), leggings = new(), collar = new(), shoes = new(), eyes = new(), white = new("#FFFDF7"),
                dark = new("#2A1C1A");
        shirt._pictureArea = new(61 / 160f, (251 - 237) / 160f, 38 / 160f, 38 / 160f);
        if (height < 200) skin._detail = shirt._detail = pants._detail = 256;
        var skirt = new Model(AvatarBody.MakeSkirt(), pants);
        var body = new Model(AvatarBody.Make(), skin, pants, shirt, shirt, skin, shoes, pants, new("#7A2F2A"), new("#F28B82"), white, white,
            eyes, dark);
        var clothes = new AvatarClothingMaterials { SkinMat = skin, ShirtMat = shirt, PantsMat = pants, LeggingsMat = leggings,
            CollarMat = collar, Skirt = new("Skirt") { skirt } };
        (figure._avatarClothingMaterials, figure._body, figure._skirt) = (clothes, body, skirt);
        (figure._sharedSkinMaterial, figure._sharedEyeMaterial, figure._sharedShoeMaterial) = (skin, eyes, shoes);
        (figure._hairAnchor, figure._glassesAnchor) = (new("Hair"), new("Glasses"));
        var templates = new SceneObject("Items");
        templates.IsActive = false;
        (figure._hairList, figure._glassesList) = (Hairs(templates), Glasses(templates));
        (figure._patternList, figure._logoList) = (Patterns(), Logos());
        if (!isForSale)
            foreach (var item in figure._hairList.Concat(figure._glassesList)) item.Sprite = null;
        var light = new SceneObject("Light") { new Light { Intensity = 1.06f } };
        light.LocalAngles = new(22, 14, 0);
        var avatar = new SceneObject("Avatar")
        {
            new SortingGroup(), figure, new SceneObject("Solid") { new Diorama(), light, new SceneObject("Body") { body, clothes },
                clothes.Skirt, new SceneObject("Collar") { new Model(AvatarBody.MakeCollar(), collar) } },
            figure._hairAnchor, figure._glassesAnchor, templates,
        };
        avatar.LocalScale = new(height / 340);
        return figure;

        static Material Cloth() => new() { _repeats = new(5) };
    }

    static List<ItemData> Hairs(SceneObject templates) => [.. Enumerable.Range(1, NVAvatar.Hairs).Select(id => new ItemData
    {
        Name = _hairNames[id - 1], ID = id, Price = Price(id, 3, 4, 8, 9, 10, 11), LevelReq = id is >= 8 and <= 11 ? 1 : Level(id),
        Sprite = $"avatar-item-hair-{id}",
        ObjectTemplate = id == 1 ? null : Hair(id, templates),
    })];

    static SceneObject Hair(int id, SceneObject templates)
    {
        var (back, front) = AvatarDrawings.HairOf(id);
        SceneObject behind = Layer($"back-{back}", AvatarDrawings.HairFrame, -1),
            before = Layer($"front-{front}", AvatarDrawings.HairFrame, 1);
        var hair = new AvatarHair { _tinted = [behind.Get<Sprite>()!, before.Get<Sprite>()!] };
        var play = new StateMachine("Hair");
        var color = play.Declare("HairColor", Color.White);
        play.States = [new("Waiting") { On("Clicked", "Colored") },
            new("Colored") { Call(hair, h => h.Show(color)), On("Clicked", "Colored") }];
        var look = new SceneObject($"Hair {id}") { hair, play, behind, before };
        if (back == front && id is 2 or 6 or 7 or 12 or 14) look.Add(Layer($"extra-{id}", AvatarDrawings.HairFrame, 1));
        templates.Add(look);
        return look;
    }

    static List<ItemData> Glasses(SceneObject templates) => [.. Enumerable.Range(1, NVAvatar.GlassesKinds).Select(id =>
    {
        var look = id == 1 ? null : new SceneObject($"Glasses {id}") { Layer($"glasses-{id}", AvatarDrawings.GlassesFrame, 2) };
        if (look is not null) templates.Add(look);
        return new ItemData { Name = _glassesNames[id - 1], ID = id, Price = Price(id, 1, 2, 3), LevelReq = Level(id),
            Sprite = id == 1 ? "avatar-item-hair-1" : $"avatar-item-glasses-{id}", ObjectTemplate = look };
    })];

    /// <summary>All patterns; the last one is plain.</summary>
    static List<ItemData> Patterns() => [.. Enumerable.Range(1, NVAvatar.Patterns).Select(id => new ItemData
    {
        Name = id == NVAvatar.Patterns ? "plain" : _patternNames[(id - 1) % _patternNames.Length]
            + (id <= 12 ? "" : id <= 24 ? ", small" : ", reversed"),
        ID = id, Price = Price(id, 1, 2, NVAvatar.Patterns), LevelReq = id == NVAvatar.Patterns ? 0 : Level(id),
        Texture = id == NVAvatar.Patterns ? null : (Texture)$"avatar-item-pattern-{id}",
    })];

    /// <summary>All logos; the last one is none.</summary>
    static List<ItemData> Logos() => [.. Enumerable.Range(1, NVAvatar.Logos).Select(id => new ItemData
    {
        Name = id == NVAvatar.Logos ? "none" : AvatarDrawings.LogoName(id), ID = id, Price = Price(id, 1, 2, NVAvatar.Logos),
        LevelReq = id == NVAvatar.Logos ? 0 : Level(id), Texture = id == NVAvatar.Logos ? null : (Texture)$"avatar-item-logo-{id}",
    })];

    static int Price(int id, params int[] free) => id == 1 || free.Contains(id) ? 0 : 100 + id * 7 / 10 * 50;

    /// <summary>The level that opens an item: each opens some more.</summary>
    static int Level(int id) => id <= 8 ? 1 : id / 4;

    /// <param name="frame">What it shows of the drawing that all layers lie on.</param>
    static SceneObject Layer(string name, string frame, int order)
    {
        var area = frame.Split(' ').Select(float.Parse).ToArray();
        return new SceneObject(name) { new Sprite { Size = new Vector2(area[2], area[3]) / Stage.PixelsPerUnit, Order = order },
            new AvatarLayer { _look = "avatar-item-" + name } }.Beside(area[0] + area[2] / 2 - 120, area[1] + area[3] / 2 - 170);
    }
}
