using System.Globalization;

namespace NV.Baker;

/// <summary>
/// Where things can be put in an illustrated scene, by phrases such as "under the table". Things that stay take one spot of a phrase
/// after the other.
/// </summary>
/// <param name="scene">"doll-house", "doll-house-turned" or "dog-park"; of that name is the background, too.</param>
sealed class FurniturePlaces(string scene)
{
    /// <summary>
    /// How far away the scene is, each of its pictures nearer than the one before; and what is behind, in and before them.
    /// </summary>
    public const float Far = 4, Behind = 3.5f, Within = 2.5f, Before = 1;

    /// <summary>How far away each picture of the scene is.</summary>
    public static readonly float[] Depths = [Far, Far - 1, Far - 2];

    static readonly Lazy<TableRow[]> _all = new(() => [.. new Table(Path.Combine(Stage.Folder, "..", "Illustrations", "scenes",
        "places.tsv"))]);

    readonly List<TableRow> _free = [.. _all.Value.Where(row => row["scene"] == scene)];

    /// <summary>The middle of a thing at the place that a phrase names.</summary>
    public Vector3 this[string phrase] => MiddleOf(Free(phrase));

    /// <summary>The middle of a thing at such a place, as the data of scripts have it: x, y and z.</summary>
    public string[] TextsOf(string phrase)
    {
        var middle = this[phrase];
        return [Text(middle.X), Text(middle.Y), Text(middle.Z)];
    }

    /// <summary>How far away each picture is, in the data of scripts.</summary>
    public static List<string> DepthTexts => [.. Depths.Select(Text)];

    /// <summary>Takes a place, since a thing stays there.</summary>
    public void Take(string phrase) => _free.Remove(Free(phrase));

    /// <summary>The pictures of a scene, from back to front.</summary>
    public static Picture[] PicturesOf(string scene) =>
        ["background-" + scene.Replace("-turned", "", StringComparison.Ordinal), $"scenes/{scene}#table,shelf,box",
            $"scenes/{scene}#box-front"];

    /// <summary>The shelf on which a thing waits in each scene, by the numbers of datasets.</summary>
    public static Vector3[] ShelvesOf(params string[] scenes) => [default, .. scenes.Select(ShelfOf)];

    public static Vector3 ShelfOf(string scene) =>
        Stage.OnScreen(scene switch { "doll-house" => 686, "doll-house-turned" => 594, _ => 990 }, 301);

    /// <summary>Lets the board say where each place is, in other words than the phrase.</summary>
    internal static void Describe(StandingPlaces board, SpokenLanguage language, params string[] scenes)
    {
        var spots = scenes.Distinct().SelectMany(scene => _all.Value.Where(row => row["scene"] == scene)).ToList();
        board._phrases = [.. spots.Select(spot => spot[language.Code()])];
        board._spots = [.. spots.Select(MiddleOf)];
        board._scenes = [.. spots.Select(spot => Array.IndexOf(scenes, spot["scene"]))];
        board._seen = [.. spots.Select(spot => spot["seen_" + language.Code()])];
    }

    static string Text(float number) => number.ToString("0.###", CultureInfo.InvariantCulture);

    static Vector3 MiddleOf(TableRow spot) => Stage.OnScreen(int.Parse(spot["x"], null), int.Parse(spot["y"], null)) with
    {
        Z = spot["before"] switch { "box" => Behind, "box-front" or "table" => Within, _ => Before },
    };

    TableRow Free(string phrase) => _free.Find(spot => spot["en"] == phrase || spot["es"] == phrase)
        ?? throw new RecipeException($"Nothing is free '{phrase}' in '{scene}'.");
}
