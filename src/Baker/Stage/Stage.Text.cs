namespace NV.Baker;

public static partial class Stage
{
    const float TitleOutline = 0.04f, ButtonOutline = 0.03f;

    /// <summary>Text to be read. With a width it stands in a box and goes on in new lines.</summary>
    public static SceneObject Text(string text, float size = 45, Color? color = null, float width = 0, TextAlignment alignment = TextAlignment.Center) =>
        new("Text") { new Label(text) { Size = size / PixelsPerFontSize, Color = color ?? Ink, Alignment = alignment, BoxSize = Units(width, 0) } };

    /// <summary>A title, in the face that nothing else uses but buttons.</summary>
    public static SceneObject Title(string text, float size = 48, Color? color = null, float width = 0, TextAlignment alignment = TextAlignment.Center) =>
        new("Title") { new Label(text) { Face = FontFace.Title, Size = size / PixelsPerFontSize, Color = color ?? Ink, Outline = TitleOutline, Alignment = alignment, BoxSize = Units(width, 0) } };

    static SceneObject ButtonText(string text, float size, Color color) =>
        new("Text") { new Label(text) { Face = FontFace.Title, Size = size / PixelsPerFontSize, Color = color, Outline = ButtonOutline } };
}
