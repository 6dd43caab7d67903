namespace NV.Baker;

public static partial class Controls
{
    /// <param name="icon">Stands after the text, or before it.</param>
    public static SceneObject Button(string text, float width = 240, Paint? paint = null, float height = 84, float size = 32,
        string icon = "", bool isIconFirst = false)
    {
        var look = paint ?? Colors.Blue;
        var words = Texts.ButtonText(text, size, look.Text);
        var button = Paper.Pressable(text, new(width, height, MathF.Min(28, MathF.Round(height * 0.36f)), look), words);
        if (icon == "") return button;

        var sign = Art.Icon(icon, look.Text, size * 1.2f);
        var both = new TextWithIcon { _text = words.Get<Label>()!, _icon = sign.Get<Sprite>()!, _gap = size / 2 / Stage.PixelsPerUnit,
            _isIconFirst = isIconFirst };
        both.Place();
        button.Child("Face")!.Add(sign);
        button.Add(both);
        var control = button.Get<PressButton>()!;
        control.Looks = [.. control.Looks, new(sign) { DisabledColor = Colors.OffText }];
        return button;
    }

    public static SceneObject RoundButton(string icon, Paint? paint = null, float size = 72) =>
        Paper.Pressable(icon, new(size, size, size / 2, paint ?? Colors.Paper, Lip: 4),
            Art.Icon(icon, (paint ?? Colors.Paper).Text, size * 0.56f));

    /// <summary>The button that leads on. Its part "Halo" glows when it is what matters most.</summary>
    public static SceneObject NextButton()
    {
        const float size = 104;
        var button = Paper.Pressable("Next", new(size, size, size / 2, Colors.Leaf), Art.Icon("next", Colors.Leaf.Text, size * 0.56f));
        button.AddBehind(Art.Picture("halo", size * 1.73f).Named("Halo"));
        return button;
    }

    /// <summary>Lets a thing of the picture be tapped.</summary>
    /// <param name="says">What it is for those who can't see it.</param>
    /// <param name="does">Left out where a machine waits for the tap.</param>
    public static SceneObject Taps(this SceneObject thing, string says, CallMethod? does = null)
    {
        var size = (thing.Get<Sprite>()?.Size ?? thing.Get<BoxCollider>()!.Size) * Stage.PixelsPerUnit;
        thing.Taps(size.X, size.Y, says);
        if (does != null) thing.Get<PressButton>()!.Calls = [does];
        return thing;
    }

    /// <summary>Lets what is put together from several things be tapped.</summary>
    public static SceneObject Taps(this SceneObject thing, float width, float height, string says)
    {
        var focus = Art.Shaped("Focus", Paper.FocusFrame(width, height, 24));
        focus.IsActive = false;
        thing.Add(focus);
        if (thing.Get<Collider>() == null) thing.Add(new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        thing.Add(new Clickable());
        thing.Add(new CorrectAnswer());
        thing.Add(new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] });
        return thing.Reads(says);
    }

    /// <summary>
    /// Shows a control as it looks in one of its states, for good: in pictures of the kit, and where nothing is to be pressed.
    /// </summary>
    public static SceneObject Showing(this SceneObject thing, ControlState state)
    {
        var control = thing.Get<Control>()!;
        foreach (var look in control.Looks)
        {
            look.Show(state);
            look.Move(state, seconds: 1);
        }
        (control as TextField)?.ShowText();
        control.Destroy();
        return thing;
    }

    /// <summary>A part of what is drawn already that can be tapped, also with keys.</summary>
    /// <param name="name">As it is read aloud.</param>
    public static SceneObject Touchable(string name, float width, float height, float radius = 28)
    {
        var focus = Art.Shaped("Focus", Paper.FocusFrame(width, height, radius));
        focus.IsActive = false;
        return new SceneObject(name)
        {
            focus, new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new Clickable(), new CorrectAnswer(),
            new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] },
        }.Reads(name);
    }

    /// <summary>A picture that can be tapped wherever it shows something, also with keys.</summary>
    public static SceneObject Touchable(string name, Picture picture)
    {
        var focus = Art.Shaped("Focus", Paper.FocusFrame(130, 130, 30));
        focus.IsActive = false;
        return new SceneObject(name)
        {
            new Sprite(picture), focus, new PolygonCollider(), new Clickable(), new CorrectAnswer(),
            new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] },
        }.Reads(name);
    }
}
