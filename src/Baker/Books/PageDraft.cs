namespace NV.Baker;

/// <summary>
/// A page of a built book on which things are placed like on the screen: in pixels, by their middle.
/// </summary>
/// <param name="corner">Where the page's own point lies on the screen.</param>
/// <param name="scale">How much larger the page is shown than its measures say.</param>
sealed class PageDraft(Vector2 corner, float scale)
{
    readonly List<VorAPageElement> _elements = [];

    public List<VorAPageElement> Elements => _elements;

    /// <summary>What is read on it, text by text and line by line.</summary>
    public List<string[]> Lines { get; } = [];

    /// <param name="by">How much larger than drawn.</param>
    public PageDraft Picture(string name, float x, float y, float by = 1)
    {
        _elements.Add(new() { Type = "Image", ImageName = name, Position = At(x, y), Scale = new(new(by / scale, by / scale, 1)) });
        return this;
    }

    public PageDraft Text(string[] lines, float x, float y, Vector2 box, float size, string align = "TopLeft", string color = "#23324A",
        string lit = "#FFDF7E")
    {
        _elements.Add(new()
        {
            Type = "Text", Text = string.Join('\n', lines), Position = At(x, y), Bounds = new(box / Stage.PixelsPerUnit / scale),
            Align = align,
            FontSize = size / Stage.PixelsPerFontSize / scale, Color = color, HighlightColor = lit,
        });
        Lines.Add(lines);
        return this;
    }

    JsonVector2 At(float x, float y) => new(new Vector2(x - corner.X, corner.Y - y) / Stage.PixelsPerUnit / scale);
}
