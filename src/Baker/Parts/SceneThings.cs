using System.Text;
using System.Xml.Linq;

namespace NV.Baker;

/// <summary>Single things of the illustrated scenes, as large as they are there: <c>scenes/park/dog</c>.</summary>
static class SceneThings
{
    static readonly Lazy<Dictionary<string, TableRow>> _all = new(() => new Table(Path.Combine(Stage.Folder, "..", "Illustrations",
        "scenes", "scenes.tsv")).DistinctBy(NameOf).ToDictionary(NameOf));

    public static bool Has(string name) => _all.Value.ContainsKey(name);

    /// <summary>The scene that a thing is in.</summary>
    public static string SceneOf(string name) => name[..name.LastIndexOf('/')];

    public static Vector2? SizeOf(string name) =>
        _all.Value.TryGetValue(name, out var thing) ? new(Number(thing, "width"), Number(thing, "height")) : null;

    /// <summary>Where the middle of a thing is in its scene, in pixels.</summary>
    public static Vector2 MiddleOf(string name)
    {
        var thing = _all.Value.GetValueOrDefault(name) ?? throw new RecipeException($"No scene has the thing '{name}'.");
        return new Vector2(Number(thing, "x"), Number(thing, "y")) + SizeOf(name)!.Value / 2;
    }

    /// <summary>Cuts a thing out of the drawing that holds it alone.</summary>
    public static byte[] Cut(string name, byte[] drawing)
    {
        var thing = _all.Value[name];
        var svg = XDocument.Load(new MemoryStream(drawing));
        svg.Root!.SetAttributeValue("viewBox", $"{thing["x"]} {thing["y"]} {thing["width"]} {thing["height"]}");
        svg.Root.SetAttributeValue("width", thing["width"]);
        svg.Root.SetAttributeValue("height", thing["height"]);
        return Encoding.UTF8.GetBytes(svg.ToString(SaveOptions.DisableFormatting));
    }

    static string NameOf(TableRow row) => $"scenes/{row["scene"]}/{row["id"]}";

    static float Number(TableRow row, string column) => float.Parse(row[column], null);
}
