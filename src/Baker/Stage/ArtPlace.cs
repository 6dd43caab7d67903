using System.Globalization;

namespace NV.Baker;

/// <summary>
/// Where a thing has room for a word, in the picture's own pixels: as <c>places.tsv</c> says, that of the kit's art or one beside a recipe
/// that has pictures of its own.
/// </summary>
/// <param name="NeedsPaper">Nothing white is drawn there, so the word needs paper.</param>
sealed record ArtPlace(float X, float Y, float Width, float Height, bool NeedsPaper)
{
    static readonly Lazy<Dictionary<string, ArtPlace>> _all = new(() =>
    {
        var places = new Dictionary<string, ArtPlace>();
        foreach (var cells in new[] { "Art", "../../App/Activities", "../../../tests/Scenes" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(Stage.Folder, folder), "places.tsv", SearchOption.AllDirectories))
            .SelectMany(File.ReadLines).Select(line => line.Split('\t')))
            if (!places.TryAdd(cells[0], Read(cells)))
                throw new RecipeException($"'{cells[0]}' has two places for its words: give one of the pictures another name.");
        return places;
    });

    /// <summary>
    /// The place on a thing of the art. Another state or colour of it has the place of the thing itself, and so has a part of it, unless
    /// these stand in the table.
    /// </summary>
    /// <param name="second">Of a thing with several places: "picture", "word", "2"; "frame" is all that shows how an answer went.</param>
    public static ArtPlace? Of(string picture, string second = "")
    {
        if (_all.Value.TryGetValue(picture.Split("#=")[0] + (second == "" ? "" : "/" + second), out var own)) return own;
        for (picture = picture.Split('#')[0]; ; picture = picture[..picture.LastIndexOf('-')])
            if (_all.Value.TryGetValue(second == "" ? picture : $"{picture}/{second}", out var place)) return place;
            else if (!picture.Contains('-')) return null;
    }

    /// <summary>The place for a picture, if it has one of its own; else that for the word.</summary>
    public static ArtPlace? Of(string thing, Shows shows) => (shows == Shows.Picture ? Of(thing, "picture") : null) ?? Of(thing);

    /// <summary>Whether a thing can have any colour: then its group "main" is drawn without one.</summary>
    public static bool HasColors(string thing) => Path.Combine(Stage.Folder, "Art", Pictures.FileOf(thing) + ".svg") is var file
        && File.Exists(file)
        && File.ReadAllText(file).Contains("id=\"main\"", StringComparison.Ordinal);

    /// <summary>Where its middle is, from that of a picture that is shown larger or smaller.</summary>
    public Vector2 MiddleIn(Vector2 shown, float scale) => new Vector2(X + Width / 2, Y + Height / 2) * scale - shown / 2;

    static ArtPlace Read(string[] cells) =>
        new(Number(cells[1]), Number(cells[2]), Number(cells[3]), Number(cells[4]), NeedsPaper: cells.Length > 5);

    static float Number(string cell) => float.Parse(cell, CultureInfo.InvariantCulture);
}
