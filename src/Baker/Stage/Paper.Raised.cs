namespace NV.Baker;

// What buttons, cards and tiles have in common: a face on a lip, and how both go along with the pointer.
public static partial class Paper
{
    const ControlState Usable = ControlState.Normal | ControlState.Hovered | ControlState.Pressed;

    /// <summary>A face that stands on a lip of its own shape.</summary>
    internal readonly record struct Block(float Width, float Height, float Radius, Paint Paint, float Lip = 6,
        Shadow Shadow = Shadow.Button)
    {
        public Shape Face => new(Width, Height, Radius, Paint.Top, Paint.Bottom) { Edge = Paint.Edge == default ? 0 : 3,
            EdgeColor = Paint.Edge };
        public Shape Under => new(Width, Height + Lip, Radius, Paint.Lip) { Shadow = Shadow, Lowered = Lip };
    }

    /// <summary>The frame around what the keys have selected.</summary>
    internal static Shape FocusFrame(float width, float height, float radius) =>
        new(width, height, radius, Color.Clear) { Edge = 4, EdgeColor = Colors.BlueColor, Ring = 6,
            RingColor = Colors.BlueColor.WithAlpha(0.2f) };

    /// <param name="on">What stands on the face, placed from its middle.</param>
    internal static SceneObject Raised(string name, Block block, params IEnumerable<SceneObject> on) => new(name)
    {
        Art.Shaped("Lip", block.Under).Beside(0, block.Lip / 2),
        Stage.Group("Face", [Art.Shaped("Surface", block.Face), .. on]),
    };

    /// <summary>A raised thing that can be tapped, and tells so by <see cref="Clickable"/>.</summary>
    internal static SceneObject Touchable(string name, Block block, params IEnumerable<SceneObject> on)
    {
        var thing = Raised(name, block, on);
        thing.Add(new BoxCollider(block.Width / Stage.PixelsPerUnit, block.Height / Stage.PixelsPerUnit));
        thing.Add(new Clickable());
        return thing;
    }

    /// <summary>A raised control, which rises, sinks and turns grey.</summary>
    /// <param name="label">Turns grey, too.</param>
    internal static SceneObject Pressable(string name, Block block, SceneObject? label, params IEnumerable<SceneObject> on)
    {
        var (width, height, radius, paint, lip, _) = block;
        var area = new Shape(width, height, radius, Colors.White);
        var line = new Shape(width, height, radius, Color.Clear);

        SceneObject off = Art.Shaped("Off", area with { Top = Colors.Off.Top, Bottom = Colors.Off.Bottom }),
            pressed = Art.Shaped("Pressed", area, paint.Pressed), hovered = paint == Colors.CardPaint
                ? Art.Shaped("Hovered", line with { Height = height + lip, Ring = 5, RingColor = Colors.BlueColor.WithAlpha(0.28f) })
                .Beside(0, lip / 2)
                : paint == Colors.Paper ? Art.Shaped("Hovered", line with { Edge = 4, EdgeColor = Colors.BlueColor.WithAlpha(0.45f) })
                : Art.Shaped("Hovered", area, Colors.White.WithAlpha(0.14f)),
            focus = Art.Shaped("Focus", FocusFrame(width, height, radius)),
            offLip = Art.Shaped("OffLip", new(width, height + lip, radius, Colors.Off.Lip) { Lowered = lip }).Beside(0, lip / 2);
        foreach (var part in (SceneObject[])[off, pressed, hovered, focus, offLip]) part.IsActive = false;

        var thing = Raised(name, block, [off, hovered, pressed, .. label == null ? on : on.Prepend(label), focus]);
        thing.AddBehind(offLip);
        thing.Add(new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        thing.Add(new PressButton
        {
            Looks =
            [
                new(thing.Child("Face")!) { HoveredRise = 2 / Stage.PixelsPerUnit, PressedRise = (2 - lip) / Stage.PixelsPerUnit },
                new(thing.Child("Face/Surface")!) { ShownIn = Usable }, new(thing.Child("Lip")!) { ShownIn = Usable },
                new(off) { ShownIn = ControlState.Disabled }, new(offLip) { ShownIn = ControlState.Disabled },
                new(hovered) { ShownIn = ControlState.Hovered }, new(pressed) { ShownIn = ControlState.Pressed },
                new(focus) { ShownIn = ControlState.Focused },
                .. label == null ? [] : (StateLook[])[new(label) { DisabledColor = Colors.OffText }],
            ],
        });
        return thing;
    }
}
