using NV.Effects;

namespace NV.Baker;

/// <summary>What is pressed, typed into and set: buttons, boxes, sliders and bars.</summary>
public static partial class Controls
{
    internal const float PixelsPerInterfaceUnit = Stage.PixelsPerUnit / 100;

    /// <summary>A text to be written, with its name above it.</summary>
    public static SceneObject TextBox(string name, string icon, float width = 400, string text = "", bool isPassword = false)
    {
        var words = new Label(text) { Size = 29 / PixelsPerInterfaceUnit, Color = Colors.Ink, Alignment = TextAlignment.Left };
        var focus = new SceneObject("Focus")
        {
            Rectangle.Filling(), Sign(Colors.BlueColor, Colors.BlueTint), Caption(Colors.BlueColor),
            Fill("Frame", new(8, 80, 22, Color.Clear) { Edge = 4, EdgeColor = Colors.BlueColor, Ring = 4,
                RingColor = Colors.BlueColor.WithAlpha(0.18f) }),
        };
        focus.IsActive = false;
        var box = InRectangle("TextBox", width, 80, Fill("Frame", new(8, 80, 22, Colors.White) { Edge = 3, EdgeColor = "#DCE3EF" }),
            Sign(Colors.SoftInk, "#EFF3F9"), Caption(Colors.SoftInk), focus,
            new SceneObject("Area") { Inset(82, 9, isPassword ? 68 : 16, 33), new SceneObject("Words") { Rectangle.Filling(), words } });
        if (isPassword) box.Add(Flat("icon-eye", 34, Colors.SoftInk, width / 2 - 38));
        box.Add(new TextField(words) { _text = text, _isPassword = isPassword, Looks = [new(focus) { ShownIn = ControlState.Focused }] });
        return box;

        SceneObject Sign(Color color, Color behind)
        {
            var circle = Flat(Shapes.Picture(new(48, 48, 24, Colors.White)), 48, behind, 42 - width / 2);
            circle.Add(Flat("icon-" + icon, 30, color));
            return circle;
        }

        SceneObject Caption(Color color) => new("Name")
        {
            Inset(82, 43, 16, 8), new Label(name) { Face = FontFace.Title, Size = 19 / PixelsPerInterfaceUnit, Color = color,
                Alignment = TextAlignment.Left },
        };
    }

    /// <summary>A list from which one text is chosen; it opens above it.</summary>
    public static SceneObject DropDown()
    {
        const float width = 284, height = 40;
        var caption = Line("Caption", Colors.Ink);
        var focus = Fill("Focus", new(8, height, height / 2, Color.Clear) { Edge = 4, EdgeColor = Colors.BlueColor });
        focus.IsActive = false;

        var (hovered, words) = (Fill("Hovered", new(8, height, 12, Colors.BlueTint)), Line("Words", Colors.Ink));
        hovered.IsActive = false;
        var item =
            new PressButton { Looks = [new(hovered) { ShownIn = ControlState.Hovered | ControlState.Pressed | ControlState.Focused }] };
        var list = new SceneObject("List")
        {
            Area(width, height), new Image(Shapes.Picture(new(8, height, 12, Colors.White) { Shadow = Shadow.Card })), new Column(),
            new FitContent(Axis.Y),
            new SceneObject("Item") { Area(width, height), item, hovered, words },
        };
        list.Rectangle!.Pivot = new(0.5f, 0);
        list.Rectangle.AnchoredPosition = new(0, (height / 2 + 6) / PixelsPerInterfaceUnit);

        var box = InRectangle("DropDown", width, height,
            Fill("Frame", new(8, height, height / 2, Colors.White) { Edge = 3, EdgeColor = "#DCE3EF" }), caption, focus, list);
        box.Add(new DropDown { Caption = caption.Get<Label>(), List = list, Item = item,
            Looks = [new(focus) { ShownIn = ControlState.Focused }] });
        return box;

        SceneObject Line(string name, Color color) => new(name)
        {
            Inset(20, 2, 20, 2), new Label { Size = 20 / PixelsPerInterfaceUnit, Color = color, Wrap = false,
                Overflow = TextOverflow.Ellipsis, Alignment = TextAlignment.Left },
        };
    }

    /// <summary>Chooses a value along a line.</summary>
    public static SceneObject Slider(float width = 270, float value = 0.5f)
    {
        var line = new Shape(8, 14, 7, Colors.White);
        Rectangle fill = Area(0, 14), handle = Area(44, 44);
        var knob = new SceneObject("Knob") { handle, new Image(Shapes.Picture(new(44, 44, 22, Colors.White) { Shadow = Shadow.Button })),
            Flat(Shapes.Picture(new(18, 18, 9, Colors.White)), 18, Colors.BlueColor) };
        var slider = InRectangle("Slider", width, 72, new SceneObject("Track")
        {
            Inset(0, 29, 0, 29), new Image(Shapes.Picture(line)) { Color = "#DDE4EF" },
            new SceneObject("Fill") { fill, new Image(Shapes.Picture(line)) { Color = Colors.BlueColor } }, knob,
        });
        var focus = new SceneObject("Focus") { Area(44, 44), new Image(Shapes.Picture(Paper.FocusFrame(44, 44, 22))) };
        focus.IsActive = false;
        knob.Add(focus);
        slider.Add(new Slider { Fill = fill, Handle = handle, _value = value, Looks = [new(focus) { ShownIn = ControlState.Focused }] });
        return slider;
    }

    /// <summary>A switch that is on or off.</summary>
    public static SceneObject Toggle(bool isOn = false)
    {
        SceneObject on = Side("On", "#2EA563", 20), off = Side("Off", "#C5CEDD", -20);
        on.Child("Knob")!.Add(Art.Icon("done", "#1F9A57", 28));
        var focus = Art.Shaped("Focus", Paper.FocusFrame(100, 60, 30));
        (on.IsActive, off.IsActive, focus.IsActive) = (isOn, !isOn, false);
        return new("Toggle")
        {
            new BoxCollider(92 / Stage.PixelsPerUnit, 72 / Stage.PixelsPerUnit),
            new Toggle { ShownChecked = on, ShownUnchecked = off, _isChecked = isOn,
                Looks = [new(focus) { ShownIn = ControlState.Focused }] }, on, off, focus,
        };

        static SceneObject Side(string name, Color color, float knob)
        {
            var side = Art.Shaped(name, new(92, 52, 26, Colors.White), color);
            side.Add(Art.Shaped("Knob", new(42, 42, 21, Colors.White) { Shadow = Shadow.Button }).Beside(knob, 0));
            return side;
        }
    }

    /// <summary>
    /// A few words side by side, one of which is chosen: each is a button with the parts "Chosen" and "Other", of which its owner shows
    /// one.
    /// </summary>
    public static SceneObject Choice(float width, params string[] words)
    {
        const float edge = 6, height = 56;
        var step = (width - 2 * edge) / words.Length;
        var choice = Art.Shaped("Choice", new(width, height + 2 * edge, height / 2 + edge, Colors.PaperColor) { Shadow = Shadow.Button });
        for (var i = 0; i < words.Length; i++)
        {
            var area = new Shape(step, height, height / 2, Colors.White);
            var chosen = Art.Shaped("Chosen", area, Colors.BlueColor);
            chosen.Add(Texts.ButtonText(words[i], 25, Colors.White));
            chosen.IsActive = i == 0;
            var other = Stage.Group("Other", Texts.ButtonText(words[i], 25, Colors.Ink));
            other.IsActive = i != 0;
            var focus = Art.Shaped("Focus", area with { Top = Color.Clear, Bottom = Color.Clear, Edge = 4, EdgeColor = Colors.Ink });
            focus.IsActive = false;
            choice.Add(new SceneObject(words[i])
            {
                chosen, other, focus, new BoxCollider(step / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit),
                new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] },
            }.Reads().Beside((i - (words.Length - 1) / 2f) * step, 0));
        }
        return choice;
    }

    /// <summary>A sign that turns for as long as something takes.</summary>
    public static SceneObject Spinner(float size = 64)
    {
        var spinner = Art.Picture("spinner", size);
        spinner.Add(new Spinner());
        return spinner;
    }

    /// <summary>How much is there of content that is still being made; nothing most of the time.</summary>
    public static SceneObject HowFar(float size)
    {
        var text = Texts.Of("", size, Colors.SoftInk);
        text.Add(new AssetBundles.HowFar { _label = text.Get<Label>()! });
        return text;
    }

    /// <summary>A row with one coin for each question; the next to be earned has a ring.</summary>
    public static SceneObject Coins(int earned, int total, float step = 50)
    {
        var coins = new SceneObject("Coins");
        for (var i = 0; i < total; i++)
        {
            var place = (i - (total - 1) / 2f) * step;
            if (i == earned) coins.Add(Art.Shaped("Next", new(48, 48, 24, Colors.White) { Edge = 4, EdgeColor = Colors.BlueColor })
                .Beside(place, 0));
            coins.Add(Art.Of(i < earned ? "coin" : "coin-empty", 40).Beside(place, 0));
        }
        return coins;
    }

    /// <summary>A bar that shows how far something has come.</summary>
    public static SceneObject Bar(float width, float part, Paint? paint = null)
    {
        var (look, full) = (paint ?? Colors.Grape, MathF.Max(30, width * part));
        return new("Bar")
        {
            Art.Shaped("Track", new(width, 30, 15, Colors.White), Colors.Track),
            Art.Shaped("Fill", new(full, 30, 15, look.Top, look.Bottom)).Beside((full - width) / 2, 0),
        };
    }

    /// <summary>A bar that shows how far something has come: a slider that nobody can move by hand.</summary>
    public static SceneObject LiveBar(float width, float height = 30, Paint? paint = null)
    {
        var look = paint ?? Colors.Grape;
        var fill = Area(0, height);
        var track = new SceneObject("Track")
        {
            Inset(0, 0, height, 0), // the filling is longer by its round ends
            new SceneObject("Fill") { fill,
                new SceneObject("Paint") { Inset(0, 0, -height, 0),
                new Image(Shapes.Picture(new(8, height, height / 2, look.Top, look.Bottom))) }, Shine(height / 30) },
        };
        track.Add(new Slider { Fill = fill, _isInteractable = false });
        return InRectangle("Bar", width, height,
            new SceneObject("Ground") { Rectangle.Filling(),
            new Image(Shapes.Picture(new(8, height, height / 2, Colors.White))) { Color = Colors.Track } }, track);

        static SceneObject Shine(float size) =>
            new("Shine") { Inset(11 * size, 16 * size, (11 - 30) * size, 7 * size),
            new Image(Shapes.Picture(new(8, 7 * size, 3.5f * size, Colors.White))) { Color = Colors.White.WithAlpha(0.4f) } };
    }

    /// <summary>A tree of rectangles that stands in the world like any other thing of the kit.</summary>
    internal static SceneObject InRectangle(string name, float width, float height, params SceneObject[] parts)
    {
        var thing = new SceneObject(name) { Area(width, height) };
        thing.LocalScale = new(0.01f);
        foreach (var part in parts) thing.Add(part);
        return thing;
    }

    /// <summary>Fills an object with a shape whose line lies on the edge.</summary>
    internal static SceneObject Fill(string name, Shape shape) => new(name) { Inset(-2, -2, -2, -2), new Image(Shapes.Picture(shape)) };

    internal static SceneObject Flat(Picture picture, float size, Color color, float right = 0) =>
        new(picture.Name) { Area(size, size, right), new Image(picture) { Color = color } };

    internal static Rectangle Area(float width, float height, float right = 0) =>
        new(width / PixelsPerInterfaceUnit, height / PixelsPerInterfaceUnit, right / PixelsPerInterfaceUnit);

    /// <summary>Fills its parent but for what is left free on each side.</summary>
    internal static Rectangle Inset(float left, float bottom, float right, float top) =>
        Rectangle.Filling(left / PixelsPerInterfaceUnit, bottom / PixelsPerInterfaceUnit, right / PixelsPerInterfaceUnit,
            top / PixelsPerInterfaceUnit);

    /// <summary>The two buttons for texts that are there in both languages.</summary>
    public static TranslationSwitch Languages()
    {
        var languages = Choice(280, "Español", "English");
        languages.Add(new TranslationSwitch());
        return languages.ReadInTheirOwn().Get<TranslationSwitch>()!;
    }

    /// <summary>Lets the screen reader say the names of languages as those who speak them do.</summary>
    internal static SceneObject ReadInTheirOwn(this SceneObject languages)
    {
        foreach (var (name, language) in new[] { ("English", ScreenReaderLanguages.English), ("Español", ScreenReaderLanguages.Spanish) })
        {
            var read = languages.Child(name)!.GetOrAdd<ScreenReaderElement>();
            (read.OverridesVoice, read.Language) = (true, language);
        }
        return languages;
    }

    /// <summary>Lets a thing of the place be tapped, with keys, too.</summary>
    internal static void Focusable(this SceneObject thing)
    {
        var size = thing.Get<BoxCollider>()!.Size * Stage.PixelsPerUnit;
        var focus = Art.Shaped("Focus", Paper.FocusFrame(size.X, size.Y, 28));
        focus.IsActive = false;
        thing.Add(focus);
        thing.Add(new Clickable());
        thing.Add(new CorrectAnswer());
        thing.Add(new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] });
    }

    /// <summary>A tap that leads to an event of the machine.</summary>
    /// <param name="isOptional">The auto-player leaves it out.</param>
    /// <param name="waits">Off, the state goes on meanwhile.</param>
    internal static WaitForInput Tapped(Clickable button, string eventName, bool isOptional = false, bool waits = true) =>
        new() { ClickableObject = button, EventToCall = eventName, DoNotAutomate = isOptional, Wait = waits };

    /// <summary>The glow behind a round button that comes next.</summary>
    internal static SceneObject Halo(SceneObject button)
    {
        const float size = 76 * 1.73f;
        return button.AddBehind(new("Halo") { Area(size, size), new Image((Picture)"halo") });
    }
}
