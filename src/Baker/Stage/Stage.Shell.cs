namespace NV.Baker;

// What the application's own screens are made of, besides what activities have.
public static partial class Stage
{
    /// <summary>Lets a button tell of its clicks by a <see cref="Clickable"/>, which also decides whether it can be used.</summary>
    /// <param name="whenPaused">Also while the game is paused or input is off.</param>
    public static Clickable Clicks(this SceneObject button, bool whenPaused = true)
    {
        var clickable = new Clickable { _WorksWhenPaused = whenPaused };
        button.Add(clickable);
        button.Add(new NVButton());
        return clickable;
    }

    /// <summary>Gives a thing of that size a rectangle, so that rows and columns can place it.</summary>
    public static SceneObject InRectangle(this SceneObject thing, float width, float height)
    {
        var parts = new SceneObject("Parts") { LocalScale = new(100, 100, 1) };
        foreach (var part in thing.Children.ToList()) parts.Add(part);
        thing.Add(parts);
        thing.Add(Area(width, height));
        if (thing.Get<BoxCollider>() is { } collider) collider._size *= 100;
        return thing;
    }

    /// <summary>A card that is pressed as a whole.</summary>
    /// <param name="on">What stands on it, placed from its middle.</param>
    public static SceneObject CardButton(string name, float width, float height, params IEnumerable<SceneObject> on) =>
        Pressable(name, new(width, height, 36, CardPaint, Lip: 7, Shadow.Card), null, on);

    /// <summary>A frame that shows the focus around something which pointers use in their own way; Enter presses its button.</summary>
    public static SceneObject ForKeys(float width, float height, float radius)
    {
        var focus = Shaped("Focus", FocusFrame(width, height, radius));
        focus.IsActive = false;
        return new("Keys") { new Rectangle(width / PixelsPerUnit, height / PixelsPerUnit),
            new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] }, focus };
    }

    /// <summary>Shows only what of a thing lies in a rounded area, placed from the same middle.</summary>
    public static SceneObject CutOut(this SceneObject thing, float width, float height, float radius, float right = 0, float down = 0)
    {
        foreach (var part in thing.GetAllBelow<Visual>(withInactive: true)) part.MaskInteraction = MaskInteraction.InsideMask;
        var mask = new SpriteMask(Shapes.Picture(new(width, height, radius, White))) { Mode = PictureMode.Stretched,
            Size = Units(width, height) };
        return Group("CutOut", thing, new SceneObject("Area") { mask }.Beside(right, down));
    }

    /// <summary>The paper of a large dialog; what stands on it is placed from its middle.</summary>
    public static SceneObject Sheet(float width, float height, params IEnumerable<SceneObject> on)
    {
        var sheet = Shaped("Paper", new(width, height, 40, Paper.Top, Paper.Bottom) { Shadow = Shadow.Dialog });
        foreach (var thing in on) sheet.Add(thing);
        return sheet;
    }

    /// <summary>Text for grown-ups that may be longer than its place; it is set while the application runs.</summary>
    public static (SceneObject Area, Label Text) LongText(float width, float height, float size = 19)
    {
        var text = new Label("") { Size = size / PixelsPerInterfaceUnit, Color = Ink, Alignment = TextAlignment.TopLeft };
        var page = new Rectangle(0, 10) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1) };
        var area = InRectangle("LongText", width, height, new SceneObject("Text") { page, text, new FitContent(Axis.Y) });
        area.Add(new Clip());
        area.Add(new ScrollView { Content = page });
        return (area, text);
    }

    /// <summary>A picture of one colour on a pale circle, before a line of a dialog.</summary>
    public static SceneObject Sign(string icon, float size = 56)
    {
        var circle = Shaped("Sign", new(size, size, size / 2, White), BlueTint);
        circle.Add(Icon(icon, BlueColor, size * 0.6f));
        return circle;
    }
}
