using SkiaSharp;

namespace NV.Engine.Tests;

/// <summary>Plain controls with all their parts.</summary>
static class TestControls
{
    public static readonly Picture Plate = Round("#FFFFFF", default), Frame = Round(default, "#2F6FED");

    public static SceneObject Canvas(params SceneObject[] children)
    {
        var scene = Scenes.Create("Test");
        scene.Add(new("camera") { new Camera { Background = "#E8F1FD" } });
        var canvas = scene.Add(new("canvas") { new Canvas { FillsScreen = true }, new Rectangle(800, 600) });
        foreach (var child in children) canvas.Add(child);
        return canvas;
    }

    /// <summary>The tree as it comes out of a bundle.</summary>
    public static SceneObject Load(SceneObject tree) => SceneReader.Read(new SceneWriter().Write([tree]), "test", (_, _) => Plate)[0];

    public static PressButton Button(string text, float x = 0, float y = 0, float width = 140)
    {
        var face = new SceneObject("face")
        {
            Rectangle.Filling(), new Image(Plate) { Color = "#2F6FED" },
            new SceneObject("text") { Rectangle.Filling(10, 0, 10, 0), new Label(text) { Size = 28, Color = Color.White } },
        };
        var ring = Ring();
        var button = new PressButton
        {
            Looks =
            [
                new(face) { HoveredColor = "#4C88F8", PressedColor = "#1D4BB0", DisabledColor = "#D5DCE6", HoveredRise = 2,
                    PressedRise = -4 },
                new(ring) { ShownIn = ControlState.Focused },
            ],
        };
        _ = new SceneObject(text) { new Rectangle(width, 60, x, y), new Image(Plate) { Color = "#1D4BB0" }, button, face, ring };
        return button;
    }

    public static Slider Slider(float x = 0, float y = 0)
    {
        Rectangle fill = new(0, 12), knob = new(36, 36);
        var ring = Ring();
        var slider = new Slider { Handle = knob, Fill = fill, Looks = [new(ring) { ShownIn = ControlState.Focused }] };
        _ = new SceneObject("slider")
        {
            new Rectangle(240, 60, x, y), slider, ring,
            new SceneObject("track")
            {
                Rectangle.Filling(20, 24, 20, 24), new Image(Plate) { Color = "#D5DCE6" },
                new SceneObject("fill") { fill, new Image(Plate) { Color = "#2F6FED" } },
                new SceneObject("knob") { knob, new Image(Plate) { Color = "#23324A" } },
            },
        };
        return slider;
    }

    public static Toggle Toggle(float x = 0, float y = 0, ToggleGroup? group = null)
    {
        SceneObject on = new("on") { new Rectangle(80, 44), new Image(Plate) { Color = "#37B26C" } }, ring = Ring();
        var toggle = new Toggle { Group = group, ShownChecked = on, Looks = [new(ring) { ShownIn = ControlState.Focused }] };
        _ = new SceneObject("toggle") { new Rectangle(80, 44, x, y), new Image(Plate) { Color = "#C9D2E0" }, toggle, on, ring };
        return toggle;
    }

    public static TextField TextField(float x = 0, float y = 0, float width = 300, float height = 60)
    {
        var text = new Label { Size = 28, Alignment = height > 60 ? TextAlignment.TopLeft : TextAlignment.Left, Color = "#23324A" };
        SceneObject empty = new("empty")
        {
            Rectangle.Filling(16, 8, 16, 8), new Label("Your name") { Size = 28, Alignment = TextAlignment.Left, Color = "#9AA6B8" },
        }, ring = Ring();
        var field = new TextField(text) { Placeholder = empty, Looks = [new(ring) { ShownIn = ControlState.Focused }] };
        _ = new SceneObject("field")
        {
            new Rectangle(width, height, x, y), new Image(Plate), field, empty, ring,
            new SceneObject("area") { Rectangle.Filling(16, 8, 16, 8), new SceneObject("text") { Rectangle.Filling(), text } },
        };
        return field;
    }

    public static ScrollBar Bar(TrackDirection direction, Rectangle place)
    {
        var handle = new Rectangle(12, 12);
        var bar = new ScrollBar { Direction = direction, Handle = handle };
        _ = new SceneObject("bar") { place, new Image(Plate) { Color = "#D5DCE6" }, bar,
            new SceneObject("handle") { handle, new Image(Plate) { Color = "#5B6B84" } } };
        return bar;
    }

    /// <summary>A list of buttons, 50 high and 5 apart.</summary>
    public static ScrollView List(int count, float x = 0, float y = 0, float height = 200)
    {
        var content = new Rectangle(0, 0) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1) };
        var items = new SceneObject("content") { content, new Column { Spacing = 5, Alignment = new(0.5f, 1) }, new FitContent(Axis.Y) };
        for (var i = 0; i < count; i++)
        {
            var item = Button($"{i}", width: 180).Object;
            item.Rectangle!.Size = new(180, 50);
            items.Add(item);
        }
        var bar = Bar(TrackDirection.Up, new(14, -10) { AnchorMin = new(1, 0), AnchorMax = new(1, 1), AnchoredPosition = new(-12, 0) });
        var view = new ScrollView { Content = content, VerticalBar = bar, HidesBars = true };
        _ = new SceneObject("list")
        {
            new Rectangle(240, height, x, y), new Image(Plate), view,
            new SceneObject("view") { Rectangle.Filling(0, 5, 30, 5), new Clip(), items }, bar.Object,
        };
        return view;
    }

    public static DropDown DropDown(float x = 0, float y = 0)
    {
        var caption = new Label { Size = 26, Color = "#23324A" };
        var list = List(0, 0, -135);
        var item = Button("", width: 180);
        list.Content!.Object.Add(item.Object);
        var ring = Ring();
        var dropDown = new DropDown { Caption = caption, List = list.Object, Item = item,
            Looks = [new(ring) { ShownIn = ControlState.Focused }] };
        _ = new SceneObject("drop-down")
        {
            new Rectangle(240, 60, x, y), new Image(Plate), dropDown, new SceneObject("caption") { Rectangle.Filling(), caption }, ring,
            list.Object,
        };
        return dropDown;
    }

    static SceneObject Ring() => new("ring") { Rectangle.Filling(-6, -6, -6, -6), new Image(Frame) };

    static Picture Round(SKColor fill, SKColor edge)
    {
        var bitmap = new SKBitmap(new SKImageInfo(60, 60, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        using var paint = new SKPaint { IsAntialias = true, Color = fill };
        canvas.DrawRoundRect(2, 2, 56, 56, 20, 20, paint);
        (paint.Color, paint.IsStroke, paint.StrokeWidth) = (edge, true, 4);
        canvas.DrawRoundRect(2, 2, 56, 56, 20, 20, paint);
        return new(new Texture(bitmap) { Name = "round" }, border: 25);
    }

    static Picture Round(Color fill, Color edge) => Round((SKColor)fill, edge);
}
