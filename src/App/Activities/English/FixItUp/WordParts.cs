namespace NV.Activities.FixItUp;

/// <summary>A word in two parts: the affix, and what it was chopped off. Each is as wide as it needs to be.</summary>
public class WordParts : Component
{
    /// <summary>How many units there are beside the letters, and between the parts.</summary>
    const float Margin = 0.16f, Gap = 0.36f;

    internal SceneObject _affix = null!, _base = null!, _between = null!;

    public void Show(string affix, string baseWord, bool isPrefix)
    {
        var parts = new[] { (Tile: _affix, Text: affix), (Tile: _base, Text: baseWord) };
        if (!isPrefix) Array.Reverse(parts);
        var widths = Array.ConvertAll(parts, part => Write(part.Tile, part.Text));
        var left = -(widths[0] + Gap + widths[1]) / 2;
        Place(parts[0].Tile, left + widths[0] / 2);
        Place(_between, left + widths[0] + Gap / 2);
        Place(parts[1].Tile, left + widths[0] + Gap + widths[1] / 2);
    }

    /// <returns>The width of the tile.</returns>
    static float Write(SceneObject tile, string text)
    {
        var label = tile.GetBelow<Label>()!;
        label.Text = text;
        var width = label.PreferredSize.X + 2 * Margin;
        foreach (var sprite in tile.GetAllBelow<Sprite>()) sprite.Size = sprite.Size with { X = width };
        return width;
    }

    static void Place(SceneObject tile, float x) => tile.LocalPosition = tile.LocalPosition with { X = x };
}
