namespace NV.Baker;

public static partial class Stage
{
    const float ButtonLip = 6, RoundLip = 4;

    const ControlState Usable = ControlState.Normal | ControlState.Hovered | ControlState.Pressed;

    public static SceneObject Button(string text, float width = 240, Paint? paint = null, float height = 84, float size = 32)
    {
        var (look, radius) = (paint ?? Blue, MathF.Min(28, MathF.Round(height * 0.36f)));
        return Pressable(Raised(text, width, height, radius, look, ButtonLip, Shadow.Button, ButtonText(text, size, look.Text)), width, height, radius, look, ButtonLip);
    }

    public static SceneObject RoundButton(string icon, Paint? paint = null, float size = 72)
    {
        var look = paint ?? Paper;
        return Pressable(Raised(icon, size, size, size / 2, look, RoundLip, Shadow.Button, Icon(icon, look.Text, size * 0.56f)), size, size, size / 2, look, RoundLip);
    }

    /// <summary>Leads on. Its part "Halo" glows when it is what matters most.</summary>
    public static SceneObject NextButton(float size = 104)
    {
        var button = Raised("Next", size, size, size / 2, Leaf, ButtonLip, Shadow.Button, Icon("next", Leaf.Text, size * 0.5f));
        button.Add(Picture("halo", size * 1.73f));
        button.Child("halo")!.Name = "Halo";
        button.Child("Halo")!.Index = 0;
        return Pressable(button, size, size, size / 2, Leaf, ButtonLip);
    }

    /// <summary>Shows a control as it looks in one of its states, for good: in pictures of the kit, and where nothing is to be pressed.</summary>
    public static SceneObject Showing(this SceneObject control, ControlState state)
    {
        foreach (var look in control.Get<Control>()!.Looks)
        {
            look.Show(state);
            look.Move(state, 1);
        }
        control.Get<TextField>()?.ShowText();
        control.Get<Control>()!.Destroy();
        return control;
    }

    /// <summary>Makes a raised thing a button, with the looks of all states.</summary>
    static SceneObject Pressable(SceneObject thing, float width, float height, float radius, Paint paint, float lip)
    {
        var face = thing.Child(Face)!;
        var isPaper = paint.Top == Paper.Top;
        var isCard = paint == CardPaint;
        var (area, look) = (new Shape(width, height, radius, White), $"flat-{radius}");

        // What stands on the face comes after these, so that they only change the face.
        var pressed = Shaped("Pressed", look, area, isCard ? "#F1F5FB" : isPaper ? "#DFE7F4" : Color.Black.WithAlpha(0.09f));
        var hovered = isCard
            ? Shaped("Hovered", $"ring-{radius}", area with { Height = height + lip, Top = Color.Clear, Bottom = Color.Clear, Ring = 5, RingColor = BlueColor.WithAlpha(0.28f) }).Beside(0, lip / 2)
            : isPaper
            ? Shaped("Hovered", $"hovered-{radius}", area with { Top = Color.Clear, Bottom = Color.Clear, Edge = 4, EdgeColor = BlueColor.WithAlpha(0.45f) })
            : Shaped("Hovered", look, area, White.WithAlpha(0.14f));
        var off = Shaped("Off", $"face-off-{radius}", area with { Top = Off.Top, Bottom = Off.Bottom });
        foreach (var part in (SceneObject[])[off, hovered, pressed])
        {
            part.IsActive = false;
            face.Add(part);
            part.Index = 1;
        }
        var offLip = Shaped("LipOff", $"lip-off-{radius}", area with { Height = height + lip, Top = Off.Lip, Bottom = Off.Lip }).Beside(0, lip / 2);
        offLip.IsActive = false;
        thing.Add(offLip);
        offLip.Index = 0;
        var focus = Shaped("Focus", $"focus-{radius}", area with { Top = Color.Clear, Bottom = Color.Clear, Edge = 4, EdgeColor = BlueColor, Ring = 6, RingColor = BlueColor.WithAlpha(0.2f) });
        focus.IsActive = false;
        face.Add(focus);

        thing.Add(new BoxCollider(width / PixelsPerUnit, height / PixelsPerUnit));
        thing.Add(new PressButton
        {
            Looks =
            [
                new(face) { HoveredRise = 2 / PixelsPerUnit, PressedRise = (2 - lip) / PixelsPerUnit },
                new(thing.Child("Lip")!) { ShownIn = Usable }, new(offLip) { ShownIn = ControlState.Disabled }, new(face.Child("Surface")!) { ShownIn = Usable }, new(off) { ShownIn = ControlState.Disabled },
                new(hovered) { ShownIn = ControlState.Hovered }, new(pressed) { ShownIn = ControlState.Pressed }, new(focus) { ShownIn = ControlState.Focused },
                .. face.Children.Where(child => child.Name == "Text" || child.Get<Sprite>()?.Picture?.Name.StartsWith("icon-", StringComparison.Ordinal) == true)
                    .Select(child => new StateLook(child) { DisabledColor = OffText }),
            ],
        });
        return thing;
    }
}
