namespace NV.Baker;

/// <summary>Written words, titles and passages, and pages that scroll.</summary>
public static partial class Texts
{
    const float TitleOutline = 0.04f, ButtonOutline = 0.03f;

    /// <summary>
    /// Text to be read. With a width it goes on in new lines; without one its capitals stand in the middle of their place.
    /// </summary>
    public static SceneObject Of(string text, float size = 45, Color? color = null, float width = 0,
        TextAlignment alignment = TextAlignment.Center) =>
        new("Text") { Words(text, FontFace.Reading, size, color ?? Colors.Ink, 0, width, alignment) };

    /// <summary>Text, perhaps yet to come, that shrinks until it fits. No word of it is ever broken.</summary>
    /// <param name="height">With it there may be several lines, close to each other.</param>
    public static SceneObject Fitting(float size, float width, float height = 0, Color? color = null, string text = "")
    {
        const float least = 12;
        var thing = Of(text, size, color);
        var words = thing.Get<Label>()!;
        (words.AutoSize, words.Wrap, words.MinSize, words.MaxSize, words.BoxSize) = (true, height > 0, least / Stage.PixelsPerFontSize,
            size / Stage.PixelsPerFontSize, Stage.Units(width, height));
        if (height > 0) (words.Alignment, words.LineSpacing) = (TextAlignment.Midline, 0.82f);
        return thing;
    }

    /// <summary>Keeps a text on one line, which becomes smaller when it is too long for its place.</summary>
    public static SceneObject Fits(this SceneObject text, float width, float height)
    {
        var label = text.Get<Label>()!;
        (label.BoxSize, label.Wrap, label.AutoSize, label.MinSize, label.MaxSize) = (Stage.Units(width, height), false, true, 1,
            label.Size);
        return text;
    }

    /// <summary>Text whose words can be looked up, coloured and, if so said, clicked. It has an object of its own, to be placed.</summary>
    public static SmartText Passage(string text, float size = 50, float width = 0, TextAlignment alignment = TextAlignment.Left,
        bool isClickable = false)
    {
        var passage = new SmartText { HighlightColor = Colors.ReadColor };
        var thing = Of(text, size, null, width, alignment);
        thing.Add(passage);
        if (!isClickable) return passage;
        thing.Add(new BoxCollider());
        thing.Add(new Clickable());
        return passage;
    }

    /// <summary>Lets the lines of a passage, in the middle of their place, become smaller when there are too many for it.</summary>
    public static SmartText Within(this SmartText passage, float width, float height)
    {
        passage.Object.Within(width, height);
        return passage;
    }

    /// <summary>Lets the lines of a text become smaller when there are too many for their place.</summary>
    public static SceneObject Within(this SceneObject text, float width, float height)
    {
        const float Least = 12;
        var label = text.Get<Label>()!;
        (label.BoxSize, label.Wrap, label.AutoSize, label.MinSize, label.MaxSize) = (Stage.Units(width, height), true, true,
            Least / Stage.PixelsPerFontSize, label.Size);
        label.Alignment = TextAlignment.Midline;
        return text;
    }

    /// <summary>A title, in the face that nothing else uses but buttons.</summary>
    public static SceneObject Title(string text, float size = 48, Color? color = null, float width = 0,
        TextAlignment alignment = TextAlignment.Center) =>
        new("Title") { Words(text, FontFace.Title, size, color ?? Colors.Ink, TitleOutline, width, alignment) };

    /// <summary>
    /// Lets the texts of a thing on the application's own screens follow the language chosen there; each must stand in <see
    /// cref="ShellTexts"/>.
    /// </summary>
    public static SceneObject Translated(this SceneObject thing)
    {
        foreach (var label in thing.GetAllBelow<Label>(withInactive: true).Where(label => label.Text != ""))
        {
            if (!ShellTexts.Has(label.Text)) throw new RecipeException($"'{label.Text}' is missing in {nameof(ShellTexts)}.");
            label.Object.Add(new ShellText());
        }
        return thing;
    }

    /// <summary>Lets the screen reader stop here. Without a text it says what is written on the thing.</summary>
    /// <param name="prefix">What kind of thing it is.</param>
    /// <param name="look">What voices call it by.</param>
    public static SceneObject Reads(this SceneObject thing, string text = "", string prefix = "", string look = "")
    {
        var isCard = thing.Get<Collider>() == null && thing.Child("Face/Surface") != null;
        var framed = isCard ? thing.Child("Face")! : thing; // without the shadow
        framed.Add(new ScreenReaderElement { Text = text, Prefix = prefix, Look = look });
        return thing;
    }

    /// <summary>Lets the screen reader stop at what asks, or what the question is about: its answers are read after it.</summary>
    public static SceneObject ReadsFirst(this SceneObject thing)
    {
        thing.Reads().GetAllBelow<ScreenReaderElement>(withInactive: true)[0].IsQuestion = true;
        return thing;
    }

    internal static SceneObject ButtonText(string text, float size, Color color) =>
        new("Text") { Words(text, FontFace.Title, size, color, ButtonOutline, 0, TextAlignment.Center) };

    static Label Words(string text, FontFace face, float size, Color color, float outline, float width, TextAlignment alignment) =>
        new(text)
    {
        Face = face, Size = size / Stage.PixelsPerFontSize, Color = color, Outline = outline, BoxSize = Stage.Units(width, 0),
        Alignment = width > 0 ? alignment : alignment switch
        {
            TextAlignment.Left => TextAlignment.CaplineLeft,
            TextAlignment.Right => TextAlignment.CaplineRight,
            TextAlignment.Center => TextAlignment.Capline,
            _ => alignment,
        },
    };

    /// <summary>Text for grown-ups that may be longer than its place; it is set while the application runs.</summary>
    public static (SceneObject Area, Label Text) LongText(float width, float height, float size = 19)
    {
        var text = new Label("") { Size = size / Controls.PixelsPerInterfaceUnit, Color = Colors.Ink, Alignment = TextAlignment.TopLeft };
        var area = Scrolling(width, height, new SceneObject("Text") { new Rectangle(), text }).Named("LongText");
        area.Get<UIScrollViewHelper>()!._workWhenPaused = true; // it lies over the activity
        return (area, text);
    }
}
