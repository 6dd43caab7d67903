namespace NV.Baker;

// What the application's own screens are made of, besides what activities have.
public static partial class Controls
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
        Paper.Pressable(name, new(width, height, 36, Colors.CardPaint, Lip: 7, Shadow.Card), null, on);

    /// <summary>A frame that shows the focus around something which pointers use in their own way; Enter presses its button.</summary>
    public static SceneObject ForKeys(float width, float height, float radius)
    {
        var focus = Art.Shaped("Focus", Paper.FocusFrame(width, height, radius));
        focus.IsActive = false;
        return new("Keys") { new Rectangle(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit),
            new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] }, focus };
    }

    /// <summary>Shows only what of a thing lies in a rounded area, placed from the same middle.</summary>
    public static SceneObject CutOut(this SceneObject thing, float width, float height, float radius, float right = 0, float down = 0)
    {
        foreach (var part in thing.GetAllBelow<Visual>(withInactive: true)) part.MaskInteraction = MaskInteraction.InsideMask;
        var mask = new SpriteMask(Shapes.Picture(new(width, height, radius, Colors.White))) { Mode = PictureMode.Stretched,
            Size = Stage.Units(width, height) };
        return Stage.Group("CutOut", thing, new SceneObject("Area") { mask }.Beside(right, down));
    }

    /// <summary>A picture of one colour on a pale circle, before a line of a dialog.</summary>
    public static SceneObject Sign(string icon, float size = 56)
    {
        var circle = Art.Shaped("Sign", new(size, size, size / 2, Colors.White), Colors.BlueTint);
        circle.Add(Art.Icon(icon, Colors.BlueColor, size * 0.6f));
        return circle;
    }
}
