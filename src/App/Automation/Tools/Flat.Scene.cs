
namespace NV.Baker.Automation;

/// <summary>
/// Flat, small controls for developers, so that many fit beside an activity. Their places are pixels from the upper left corner of what
/// holds them.
/// </summary>
static class Flat
{
    public const float Unit = Stage.PixelsPerUnit / 100, FieldHeight = 26;

    public static readonly Color Words = "#EDF1F8", Faint = "#A6B3C8", Ground = "#18243A", Edge = "#3B4962", Field = "#242F47",
        Chosen = "#1F3B78", Light = "#4C88F8";

    public static Rectangle Place(float x, float y, float width, float height) => new(width / Unit, height / Unit, x / Unit, -y / Unit)
    {
        AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1),
    };

    /// <summary>A place that hangs on the upper right corner of the window.</summary>
    public static Rectangle Corner(float right, float y, float width, float height) => new(width / Unit, height / Unit, -right / Unit,
        -y / Unit) { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Pivot = Vector2.One };

    public static SceneObject Box(string name, Rectangle place, Color fill, Color edge, params IEnumerable<SceneObject> parts)
    {
        var box = new SceneObject(name) { place, new Image(Shapes.Picture(new(30, 30, 6, fill) { Edge = 2, EdgeColor = edge })) };
        foreach (var part in parts) box.Add(part);
        return box;
    }

    public static SceneObject Text(string text, float x, float y, float width, float size = 15, Color? color = null,
        float height = FieldHeight) =>
        new("Text")
        {
            Place(x, y, width, height), new Label(text) { Size = size / Unit, Color = color ?? Words,
                Alignment = height > FieldHeight ? TextAlignment.TopLeft : TextAlignment.Left, Wrap = height > FieldHeight,
                Overflow = height > FieldHeight ? default : TextOverflow.Ellipsis },
        };

    /// <summary>A button whose part "On" shows that what it stands for is on.</summary>
    public static SceneObject Button(string text, float x, float y, float width, string key = "", float height = 28, bool isMain = false,
        TextAlignment alignment = TextAlignment.Center)
    {
        SceneObject on = Layer("On", Chosen, Light), hovered = Layer("Hovered", Colors.White.WithAlpha(0.08f), Color.Clear),
            focus = Layer("Focus", Color.Clear, Words);
        var button = Box(text, Place(x, y, width, height), isMain ? "#2B64DC" : Field, isMain ? Light : "#414E68", on, hovered, focus,
            Text(text, 10, 0, width - 20, height: height).Middle(alignment));
        if (key != "") button.Add(Text(key, width - 30, 0, 30, 12, Faint, height).Middle(TextAlignment.Left));
        button.Add(new Clickable { _WorksWhenPaused = true });
        button.Add(new PressButton { Looks = [new(hovered) { ShownIn = ControlState.Hovered | ControlState.Pressed },
            new(focus) { ShownIn = ControlState.Focused }] });
        return button;
    }

    public static SceneObject TextField(float x, float y, float width, string hint = "")
    {
        var words = new Label { Size = 15 / Unit, Color = Words, Alignment = TextAlignment.Left };
        var focus = Layer("Focus", Color.Clear, Light);
        var placeholder = Text(hint, 8, 0, width - 10, color: Faint);
        return Box("TextField", Place(x, y, width, FieldHeight), Field, "#414E68", focus, placeholder,
            new SceneObject("Area") { Rectangle.Filling(8 / Unit, 0, 6 / Unit, 0),
                new SceneObject("Words") { Rectangle.Filling(), words } })
            .With(new TextField(words) { _placeholder = placeholder, _caretColor = Words, _selectionColor = "#3A62B5",
                Looks = [new(focus) { ShownIn = ControlState.Focused }] });
    }

    /// <summary>A list to choose from. What is chosen gets smaller if it is long.</summary>
    /// <param name="rows">How many options the open list shows at once.</param>
    public static SceneObject DropDown(float x, float y, float width, int rows, params IEnumerable<string> options) =>
        DropDown(x, y, width, width, rows, options);

    /// <param name="listWidth">Of the open list, for long options.</param>
    public static SceneObject DropDown(float x, float y, float width, float listWidth, int rows, params IEnumerable<string> options)
    {
        const float row = 24;
        SceneObject caption = Text("", 8, 0, width - 30), focus = Layer("Focus", Color.Clear, Light),
            hovered = Layer("Hovered", Chosen, Color.Clear);
        var chosen = caption.Get<Label>()!;
        (chosen.AutoSize, chosen.MinSize, chosen.MaxSize, chosen.Wrap) = (true, 10 / Unit, 15 / Unit, false);
        var item = new PressButton { Looks =
            [new(hovered) { ShownIn = ControlState.Hovered | ControlState.Pressed | ControlState.Focused }] };
        var (area, _) = Scrolls(Rectangle.Filling(3 / Unit, 3 / Unit, 3 / Unit, 3 / Unit), new Column(), new FitContent(Axis.Y),
            new SceneObject("Item") { new Rectangle((listWidth - 18) / Unit, row / Unit), item, hovered,
                Text("", 6, 0, listWidth - 30, height: row) });
        var list = Box("List", Place(0, FieldHeight + 2, listWidth, rows * row + 6), Ground, Light, area);
        var sign = new SceneObject("Sign") { Place(width - 20, 8, 10, 10), new Image((Picture)"icon-play") { Color = Faint } };
        sign.Rectangle!.Pivot = new(0.5f);
        sign.Rectangle.AnchoredPosition = new((width - 14) / Unit, -FieldHeight / 2 / Unit);
        sign.LocalAngle = -90;
        return Box("DropDown", Place(x, y, width, FieldHeight), Field, "#414E68", caption, sign, focus, list)
            .With(new DropDown { _options = [.. options], Caption = chosen, List = list, Item = item,
                Looks = [new(focus) { ShownIn = ControlState.Focused }] });
    }

    public static SceneObject Check(string text, float x, float y, float width)
    {
        var on = new SceneObject("Checked") { Place(0, 4, 18, 18), new Image(Shapes.Picture(new(18, 18, 4, Light))),
            new SceneObject("Sign") { Rectangle.Filling(2, 2, 2, 2), new Image((Picture)"icon-done") } };
        var focus = Layer("Focus", Color.Clear, Light);
        return new SceneObject(text)
        {
            Place(x, y, width, FieldHeight), Box("Box", Place(0, 4, 18, 18), Field, "#5A6884"), on, Text(text, 28, 0, width - 28), focus,
            new Toggle { ShownChecked = on, Looks = [new(focus) { ShownIn = ControlState.Focused }] },
        };
    }

    public static SceneObject Slider(float x, float y, float width)
    {
        Rectangle fill = new(0, 4 / Unit), handle = new(16 / Unit, 16 / Unit);
        var slider = new SceneObject("Slider")
        {
            Place(x, y, width, FieldHeight), new SceneObject("Track")
            {
                Rectangle.Filling(0, 11 / Unit, 0, 11 / Unit), new Image((Color)"#5A6884"),
                new SceneObject("Fill") { fill, new Image(Light) },
                new SceneObject("Knob") { handle, new Image(Shapes.Picture(new(16, 16, 8, Colors.White))) },
            },
        };
        return slider.With(new Slider { Fill = fill, Handle = handle, _value = 1 });
    }

    /// <summary>An area that shows a part of what is longer, with a bar beside it.</summary>
    /// <param name="content">Components and things of the long page.</param>
    public static (SceneObject Area, ScrollView View) Scrolls(Rectangle place, params object[] content)
    {
        const float width = 6;
        var page = new Rectangle(0, 10) { AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0.5f, 1) };
        var list = new SceneObject("Content") { page };
        foreach (var part in content)
            if (part is Component component) list.Add(component);
            else list.Add((SceneObject)part);
        var handle = new Rectangle(0, 0) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        var bar = new ScrollBar { Handle = handle, Direction = TrackDirection.Up, _value = 1 };
        var line = new SceneObject("Line")
        {
            new Rectangle(width / Unit, 0) { AnchorMin = new(1, 0), AnchorMax = Vector2.One, Pivot = new(1, 0.5f) }, bar,
            new SceneObject("Handle") { handle, new Image(Shapes.Picture(new(width, 20, width / 2, Colors.White))) { Color = Faint } },
        };
        var view = new ScrollView { Content = page, VerticalBar = bar, HidesBars = true };
        return (new("Scrolls") { place, view,
            new SceneObject("Viewport") { Rectangle.Filling(0, 0, (width + 4) / Unit, 0), new Clip(), list },
            line }, view);
    }

    static SceneObject Middle(this SceneObject text, TextAlignment alignment)
    {
        var label = text.Get<Label>()!;
        (label.Alignment, label.Wrap) = (alignment, false);
        return text;
    }

    static SceneObject Layer(string name, Color fill, Color edge)
    {
        var layer = Box(name, Rectangle.Filling(), fill, edge);
        layer.IsActive = false;
        return layer;
    }

    static SceneObject With(this SceneObject thing, Component component)
    {
        thing.Add(component);
        return thing;
    }
}
