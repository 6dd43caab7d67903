using NV.Rewards;
using UndoType = NV.Rewards.AvatarUndoAction.UndoType;

namespace NV.Baker.Rewards;

/// <summary>The words of the screen, and who says them.</summary>
sealed record EditorWords(Func<string, AudioClip> Say, string Title, string Save, string Looks, string Shirt, string Pants, string Equip,
    string Level, string Load, string Locked, string Greeting, string TapAgain, string TooDear);

static class AvatarEditorScene
{
    static readonly string[] _skins = ["#FCDCC0", "#F2C29A", "#E0A070", "#C98A56", "#9C6238", "#6E4226", "#7B644E", "#9FD8C8"],
        _hairs = ["#5A3A2C", "#2B2226", "#8A4A2B", "#C98F36", "#EFD08A", "#FF8478", "#7A5AF8", "#2BC4B6"],
        _eyes = ["#5A3A2C", "#2B2226", "#3D6E4A", "#2F6FED", "#787C7D", "#7A5AF8", "#2A8C86", "#B5462F"],
        _clothes = ["#5B93FA", "#37B26C", "#FFC53D", "#FF8478", "#957AFF", "#23324A", "#FFFDF7"],
        _pants = ["#4C88F8", "#3C4A78", "#2B3A63", "#2A7F86", "#7A5AF8", "#5B4A8C", "#FFC53D", "#FF8478"],
        _shoes = ["#FF6B5E", "#9A6A43", "#957AFF", "#FFC53D", "#37B26C", "#2F6FED", "#23324A", "#FFFDF7"];

    static readonly EditorWords _english = new(Voice.Say, "My avatar", "Save", "My looks", "Shirt", "Pants", "EQUIP", "Level ",
        "LOAD", "LOCKED", "This is you! Tap what you like.", "Tap it again to buy it!", ShopScene.TooDear),
        _spanish = new(Voice.Di, "Mi avatar", "Guardar", "Mis estilos", "Camisa", "Pantalón", "PONER",
        "Nivel ", "USAR", "BLOQUEADO", "¡Eres tú! Toca lo que te guste.", "¡Tócalo otra vez para comprarlo!",
        ShopScene.TooDearSpanish);

    static readonly Dictionary<string, string[]> _cuts = new()
    {
        ["top"] = ["Long sleeves", "Short sleeves", "No sleeves"], ["bottom"] = ["Skirt and leggings", "Shorts", "Pants"],
    };

    [Recipe]
    static Activity AvatarEditor() => Editor("AvatarEditor", _english, _spanish);

    [Recipe]
    static Activity AvatarEditorEsp() => Editor("AvatarEditorEsp", _spanish, _english);

    /// <summary>
    /// The child gives itself colours, hair and clothes, buys some with booster bits, and keeps its looks in a gallery. "Next" leads back.
    /// </summary>
    static Activity Editor(string name, EditorWords words, EditorWords others)
    {
        var voices = new OwnLanguage();
        var rig = AvatarParts.Figure(new AvatarFigure(), 432, isForSale: true);
        var editor = new AvatarItemManager
        {
            AvatarClothingMaterials = rig._avatarClothingMaterials, HairList = rig._hairList, GlassesList = rig._glassesList,
            PatternList = rig._patternList, LogoList = rig._logoList, HairAnchor = rig._hairAnchor, GlassesAnchor = rig._glassesAnchor,
            SharedSkinMaterial = rig._sharedSkinMaterial, SharedEyeMaterial = rig._sharedEyeMaterial,
            SharedShoeMaterial = rig._sharedShoeMaterial, Body = rig._body!, Skirt = rig._skirt!, TestPurchases = "starter-purchases",
            _tapAgain = Say(w => w.TapAgain), _tooDear = Say(w => w.TooDear),
            _equip = words.Equip, _level = words.Level, _textColor = Colors.SoftInk, _priceColor = Colors.Ink,
            _priceColorNotEnough = Colors.OffText,
        };
        var gallery = new AvatarCustomization
        {
            _tapAgain = editor._tapAgain, _tooDear = editor._tooDear,
            TestGalleryText = "starter-gallery", _load = words.Load, _lockedText = words.Locked, _level = words.Level,
            _galleryLockedColor = Colors.SoftInk, _loadAvatarColor = Colors.LeafText, _priceColor = Colors.Ink,
            _priceColorNotEnough = Colors.OffText,
        };
        StateMachine play = new("Editor"), timer = new("Timer");
        play.States =
        [
            new("Fill") { Call(editor, e => e.CreateButtons()), On("LetsGo", "Dress") },
            new("Dress")
            {
                new NV.Actions.Audio.SayInstruction { English = Voice.Say(_english.Greeting), Spanish = Voice.Di(_spanish.Greeting),
                    WaitForCompletion = false },
                RewardGame.MayLeave(), On("Leave", "Keep"),
            },
            new("Keep") { Call(gallery, g => g.SaveAvatarAndGallery()), Then("Leave") },
            new("Leave") { new GoToRewardScene() },
        ];
        var saved = Art.Picture("badge-owned", 40).Beside(58, -28);
        saved.IsActive = false;
        timer.States = [new("Rest") { new Hide(saved), On("ResetTimer", "Saved") },
            new("Saved") { new Show(saved), new Delay(1.5f), Then("Rest") }];
        gallery._timerFsm = timer;

        var save = Controls.Button(words.Save, 128, height: 70, size: words.Save.Length > 5 ? 25 : 30);
        save.Child("Face")!.Add(saved);
        gallery._editorPanel = new();
        var undo = Pressed(Controls.RoundButton("undo").Reads("Undo"), Call(editor, e => e.Undo()));
        undo.Get<PressButton>()!._countsEachTap = true;
        var controls = Stage.Group("Controls", undo.At(204, 572),
            Pressed(save, Call(gallery, g => g.SaveLook())).At(318, 572),
            Pressed(Controls.RoundButton("gallery").Reads("My looks"), Call(gallery, g => g.ToggleGallery())).At(432, 572),
            Drawers(editor, words).Beside(-12, 0)); // off the edge of the narrowest window
        controls.Add(gallery._editorPanel);
        return new(name, dealt: "")
        {
            new SceneObject("Main Camera") { new Camera() }, Art.Background("dressing-room"), Art.Picture("mirror").At(318, 282),
            Art.Picture("podium").At(318, 484),
            rig.Object.At(318, 271),
            Texts.Title(words.Title, 48, alignment: TextAlignment.Left).Fits(400, 64).At(685, 86),
            Balance(Colors.White).Scaled(0.88f).At(1032, 89), controls, editor, gallery, play,
            new SceneObject("Timer") { timer }, voices, Booth(gallery), GalleryPanel(gallery, words),
        };

        AudioClip Say(Func<EditorWords, string> text) => voices.Add(words.Say(text(words)), others.Say(text(others)));
    }

    static SceneObject Pressed(SceneObject button, CallMethod call)
    {
        button.Get<PressButton>()!.Calls = [call];
        return button;
    }

    static SceneObject Balance(Color paper)
    {
        var number = Texts.Title("0", 38, alignment: TextAlignment.Left).Fits(92, 50);
        number.Add(new BitBalance());
        number.Reads(prefix: "My bits");
        return Stage.Group("Balance", Paper.Panel(172, 72, 36, paper), Art.Picture("bit", 50).Beside(-48, 0), number.Beside(28, 0));
    }

    static SceneObject Drawers(AvatarItemManager editor, EditorWords words)
    {
        (editor.StoreButtonTemplate, editor.BodyThicknessSlider, editor.PantsThicknessSlider) = (ItemButton(editor), Slide(), Slide());
        SceneObject hair = Items(306, out editor.HairGrid).At(808, 451), glasses = Items(372, out editor.GlassesGrid).At(808, 418),
            logos = Items(372, out editor.LogoGrid).At(808, 418);
        editor._shirtsObject = Items(306, out editor.ShirtPatternGrid).At(808, 451);
        editor._pantsObject = Items(306, out editor.PantsPatternGrid).At(808, 451);
        var choice = Controls.Choice(360, words.Shirt, words.Pants).At(808, 262);
        var buttons = choice.Children.Where(child => child.Get<PressButton>() != null).ToArray();
        var kinds = new Tabs { _buttons = [.. buttons.Select(button => button.Get<PressButton>()!)],
            _pages = [editor._shirtsObject, editor._pantsObject], _chosen = [.. buttons.Select(button => button.Child("Chosen")!)],
                _others = [.. buttons.Select(button => button.Child("Other")!)] };
        choice.Add(kinds);

        (string Icon, SceneObject Page)[] pages =
        [
            ("skin", Stage.Group("Skin", Swatches(editor, UndoType.Skin, "skin", _skins, 270),
                Swatches(editor, UndoType.Eyes, "eye", _eyes, 350),
                Swatches(editor, UndoType.Shoe, "shoes", _shoes, 430), Thickness(editor.BodyThicknessSlider, 530))),
            ("hair", Stage.Group("Hair", hair, Swatches(editor, UndoType.HairColor, "hair", _hairs, 260))),
            ("glasses", glasses),
            ("top", Stage.Group("Top", Cuts("top", 210, out editor.ShirtGroup),
                Swatches(editor, UndoType.ShirtColorMain, "top", _clothes, 440),
                Swatches(editor, UndoType.ShirtColorSecondary, "pattern", _clothes, 520))),
            ("bottom",
                Stage.Group("Bottom", Cuts("bottom", 272, out editor.PantsGroup),
                Swatches(editor, UndoType.PantsColorMain, "bottom", _pants, 428),
                Swatches(editor, UndoType.PantsColorSecondary, "pattern", _clothes, 498), Thickness(editor.PantsThicknessSlider, 570))),
            ("pattern", Stage.Group("Patterns", choice, editor._shirtsObject, editor._pantsObject)),
            ("logo", logos),
        ];
        var tabs = pages.Select((page, i) => Tab(page.Icon).At(558 + i * 83.2f, 185)).ToArray();
        var all = Stage.Group("Drawers", [Paper.Card(624, 480, 36).At(808, 372), .. tabs, .. pages.Select(page => page.Page),
            editor.StoreButtonTemplate]);
        all.Add(new Tabs { _buttons = [.. tabs.Select(tab => tab.Get<PressButton>()!)], _pages = [.. pages.Select(page => page.Page)],
            _chosen = [.. tabs.Select(tab => tab.Child("Face/Chosen")!)] });
        return all;
    }

    static SceneObject Tab(string icon)
    {
        var chosen = Stage.Group("Chosen", Framed(76, 62, 20, 4), Sign(icon, 36, Colors.BlueColor));
        chosen.IsActive = false;
        return Paper.Pressable(icon, new(76, 62, 20, new("#EEF2F9", "#EEF2F9", "#EEF2F9", Colors.Ink, "#DFE7F4"), Lip: 0, Shadow.None),
            null, Sign(icon, 36, Colors.Ink), chosen).Reads(icon);
    }

    /// <summary>Makes the frame around what is chosen: blue, with a pale ground.</summary>
    static SceneObject Framed(float width, float height, float radius, float edge) =>
        new("Frame") { new Sprite(Shapes.Picture(new(width, height, radius, Colors.BlueTint) { Edge = edge,
            EdgeColor = Colors.BlueColor })) {
            Mode = PictureMode.Stretched, Size = new Vector2(width, height) / Stage.PixelsPerUnit } };

    static SceneObject Sign(string name, float size, Color color) => name is "eye" ? Art.Icon(name, color, size)
        : new(name) { new Sprite("tab-" + name) { Size = new Vector2(size) / Stage.PixelsPerUnit, Color = color } };

    static SceneObject Swatches(AvatarItemManager editor, UndoType kind, string sign, string[] colors, float y)
    {
        var row = new ColorRow { _editor = editor, _kind = kind, _colors = [.. colors.Select(color => (Color)color)] };
        var step = 500f / colors.Length;
        var names = colors.Select(color => Colors.NameOf(color)).ToArray();
        var dots = colors.Select((color, i) =>
        {
            var ring = Paper.Ring(54, 54, 27);
            ring.Get<Sprite>()!.Color = Colors.White;
            ring.IsActive = false;
            var dot = Paper.Pressable(color, new(42, 42, 21, new(color, color, color, Colors.Ink, "#00000018", Edge: "#16264A30"), Lip: 0,
                Shadow.None), null, ring).Reads(names[i], sign);
            var shade = names[..(i + 1)].Count(name => name == names[i]);
            if (shade > 1) dot.Get<ScreenReaderElement>()!.Look = $"{shade}"; // another one of that name
            dot.Get<BoxCollider>()!._size = new Vector2(step - 4, 56) / Stage.PixelsPerUnit;
            return dot.Beside(-212 + step * (i + 0.5f) - 6, 0);
        }).ToArray();
        (row._dots, row._rings) = ([.. dots.Select(dot => dot.Get<PressButton>()!)], [.. dots.Select(dot => dot.Child("Face/Ring")!)]);
        var thing = Stage.Group("Colors", [Paper.Panel(576, 58, 29, "#EFF2FB"), Sign(sign, 34, Colors.SoftInk).Beside(-252, 0), .. dots])
            .At(808, y);
        thing.Add(row);
        return thing;
    }

    static Slider Slide() => Controls.Slider(390).Reads("Width").Get<Slider>()!;

    static SceneObject Thickness(Slider slider, float y)
    {
        SceneObject thin = Art.Icon("user", Colors.SoftInk, 40), heavy = Art.Icon("user", Colors.SoftInk, 40);
        thin.LocalScale = new(0.75f, 1, 1);
        heavy.LocalScale = new(1.25f, 1, 1);
        return Stage.Group("Thickness", thin.At(558, y), slider.Object.At(808, y), heavy.At(1058, y));
    }

    /// <param name="middle">Of the garment in its drawing.</param>
    static SceneObject Cuts(string kind, float middle, out Toggle[] toggles)
    {
        var group = new ToggleGroup();
        var cards = Enumerable.Range(1, 3).Select(number =>
        {
            var garment = Art.Picture($"avatar-{kind}-{number:00}", 290).Beside(0, (170 - middle) * 290 / 340);
            garment.Get<Sprite>()!.Color = "#5B93FA";
            var frame = Framed(190, 148, 30, 5);
            frame.IsActive = false;
            var card = Paper.Pressable(kind + number, new(181, 138, 26, Colors.CardPaint), null, frame, garment);
            var press = card.Get<PressButton>()!;
            card.Add(new Toggle { _group = group, _shownChecked = frame, Looks = press.Looks });
            press.Destroy();
            card.Reads(_cuts[kind][number - 1]);
            return card.At(610 + (number - 1) * 198, 307);
        }).ToArray();
        toggles = [.. cards.Select(card => card.Get<Toggle>()!)];
        var all = Stage.Group("Cuts", cards);
        all.Add(group);
        return all;
    }

    /// <summary>A part of the drawer that scrolls.</summary>
    static SceneObject Items(float height, out SceneObject grid)
    {
        grid = new("Grid") { new Rectangle(), new Grid { _cell = new Vector2(126, 134) / 1.2f, _spacing = new Vector2(12, 14) / 1.2f,
            _columns = 4, _padding = 6 } };
        return Texts.Scrolling(592, height, grid);
    }

    static SceneObject ItemButton(AvatarItemManager editor)
    {
        const float Width = 126, Height = 126;
        SceneObject worn = Framed(Width + 6, Height + 6, 24, 5), ground = Paper.Panel(70, 70, 16, "#5B93FA"), locked = Art.Of("lock", 34)
            .Beside(40, -40),
            owned = Art.Picture("badge-owned", 28).Beside(44, -44);
        ground.Beside(0, -18);
        var picture = new Image { KeepsAspect = true };
        var item = new SceneObject("Item") { new Rectangle(0.72f, 0.62f), picture }.Beside(0, -18);
        var tag = Tag(24, 42, out var price);
        var button = new StoreButton { _editor = editor, _picture = picture, _ground = ground, _locked = locked.Named("Locked"),
            _owned = owned, _worn = worn, _price = price };
        var play = new StateMachine("Item");
        var purchased = play.Bool("Purchased");
        play.Bool("Locked");
        foreach (var number in (string[])["ID", "Price", "LockLevel"]) play.Int(number);
        play.States =
        [
            new("Wait") { On("Clicked", "Look"), On("PurchasedFromScript", "Given"), On("Paid", "Bought") },
            new("Look") { new If(purchased, "Own", "Sell"), On("Own", "Wear"), On("Sell", "Pay") },
            new("Pay") { Call(button, b => b.Buy()), On("Paid", "Bought"), On("NotPaid", "Wait") },
            new("Bought") { Call(button, b => b.ShowPurchased()), Then("Wear") },
            new("Given") { Call(button, b => b.ShowPurchased()), Then("Wait") },
            new("Wear") { Call(button, b => b.Wear()), Then("Wait") },
        ];
        return Template(Paper.Pressable("Item button", new(Width, Height, 22, Colors.CardPaint, Lip: 5), null, worn, ground, item, tag,
            owned, locked), Width, Height,
            button, play, new ScreenReaderElement { PrefixIsPostfix = true });
    }

    static SceneObject Tag(float size, float down, out PriceTag price)
    {
        SceneObject text = Texts.Title("", size), bit = Art.Picture("bit", size * 1.2f);
        price = new() { _text = text.Get<Label>()!, _bit = bit.Get<Sprite>()! };
        var tag = Stage.Group("Tag", text, bit).Beside(0, down);
        tag.Add(price);
        tag.Add(new NV.Effects.PulseScale { IsOn = false });
        return tag;
    }

    /// <summary>Makes a sleeping object, of which copies stand in a grid.</summary>
    static SceneObject Template(SceneObject thing, float width, float height, params Component[] parts)
    {
        thing.InRectangle(width, height);
        foreach (var part in parts) thing.Add(part);
        thing.IsActive = false;
        return thing;
    }

    /// <summary>Where nobody else looks, a second figure has its picture taken.</summary>
    static SceneObject Booth(AvatarCustomization gallery)
    {
        gallery._model = AvatarParts.Figure(new AvatarFigure(), 170);
        gallery._photoBooth = new() { IsMain = false, Size = 0.35f };
        gallery._photoBooth.IsOn = false;
        return new SceneObject("Booth") { gallery._model.Object, new SceneObject("Camera") { gallery._photoBooth },
            Art.Picture("ground-shadow", 13).Beside(0, 78) }.Beside(12000, 0);
    }

    static SceneObject GalleryPanel(AvatarCustomization gallery, EditorWords words)
    {
        gallery._galleryPanel = new();
        gallery._galleryGrid = new("Grid") { new Rectangle(),
            new Grid { _cell = new Vector2(160, 222) / 1.2f, _spacing = new Vector2(14, 14) / 1.2f,
            _columns = 5, _padding = new(8, 8, 8, 20) } };
        gallery._galleryButton = Slot();
        var panel = Stage.Group("Gallery",
            new SceneObject("Veil") { new Sprite(Shapes.Picture(new(8, 8, 0, Colors.White))) { Mode = PictureMode.Stretched,
                Size = new(34, 20), Color = Colors.Veil },
                new BoxCollider(), new PointerBlocker() },
            Paper.Sheet(960, 580, Texts.Title(words.Looks, 48, alignment: TextAlignment.Left).Fits(500, 64).Beside(-194, -238),
                Balance("#EFF2FB")
                .Beside(300, -236),
                Pressed(Controls.RoundButton("close", size: 60).Reads("Close"), Call(gallery, g => g.ToggleGallery())).Beside(432, -236),
                Texts.Scrolling(912, 466, gallery._galleryGrid).Beside(0, 42)).Scaled(0.97f).At(640, 322), gallery._galleryButton);
        panel.Add(gallery._galleryPanel);
        return panel;
    }

    static SceneObject Slot()
    {
        const float Width = 160, Height = 214;
        SceneObject chosen = Framed(Width + 6, Height + 6, 30, 6),
            locked = Stage.Group("Locked", Art.Icon("user", "#CDD5E2", 96).Beside(0, -40),
            Art.Of("lock", 44).Beside(0, 30)), next = Art.Icon("plus", Colors.BlueColor, 60).Beside(0, -22);
        var mark = Art.Picture("badge-owned", 40).Beside(66, -94);
        mark.IsActive = false;
        chosen.IsActive = false;
        var picture = new Image { KeepsAspect = true };
        picture.IsOn = false;
        var image = new SceneObject("Image") { new Rectangle(144 / 120f, 168 / 120f), picture }.Beside(0, -16);
        var ground = Paper.Panel(144, 168, 20, "#DDEBFF").Beside(0, -16);
        var tag = Tag(24, 86, out var price);
        var slot = new GallerySlot { _picture = picture, _locked = locked, _next = next, _chosen = [chosen, mark], _ground = ground,
            _price = price };
        var play = new StateMachine("Slot");
        var purchased = play.Bool("Purchased");
        play.Bool("Locked", true);
        foreach (var number in (string[])["Index", "Price", "LockLevel"]) play.Int(number);
        play.States =
        [
            new("Wait") { On("Clicked", "Look") },
            new("Look") { new If(purchased, "Own", "Sell"), On("Own", "Choose"), On("Sell", "Pay") },
            new("Pay") { Call(slot, s => s.Buy()), On("Paid", "Wait"), On("NotPaid", "Wait") },
            new("Choose") { Call(slot, s => s.Choose()), Then("Wait") },
        ];
        return Template(Paper.Pressable("Slot", new(Width, Height, 26, Colors.CardPaint, Lip: 6), null, chosen, ground, image, next, locked,
            tag, mark), Width,
            Height, slot, play, new ScreenReaderElement());
    }
}
