using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace NV.Baker;

/// <summary>
/// The other faces of people, all made from one drawing: "child-1-happy" laughs, "child-1-open" speaks, and "portrait-child-1" is
/// the head in a round frame.
/// </summary>
static partial class People
{
    const int PortraitSize = 160;

    static readonly XNamespace _svg = "http://www.w3.org/2000/svg";

    public static string DrawingOf(string picture) => Name.Match(picture).Groups["person"].Value;

    /// <summary>The size of a portrait; null for everything else.</summary>
    public static Vector2? SizeOf(string picture) => Name.Match(picture).Groups["portrait"].Success ? new(PortraitSize) : null;

    /// <summary>Whether a picture is another face than the file shows.</summary>
    public static bool IsDrawnFrom(string file, string picture) =>
        Name.Match(picture).Groups is var name && name["person"].Value == Path.GetFileNameWithoutExtension(file)
        && (name["mouth"].Success || name["portrait"].Success);

    public static byte[] Draw(string picture, byte[] drawing)
    {
        var name = Name.Match(picture);
        var root = XDocument.Load(new MemoryStream(drawing)).Root!;
        if (name.Groups["mouth"].Success)
        {
            var mouth = Group("mouth-" + name.Groups["mouth"].Value);
            mouth.Remove();
            Group("mouth-calm").ReplaceWith(mouth);
        }
        if (name.Groups["portrait"].Success) Frame(root);
        return Encoding.UTF8.GetBytes(root.ToString(SaveOptions.DisableFormatting));

        XElement Group(string id) => root.Elements().FirstOrDefault(element => (string?)element.Attribute("id") == id)
            ?? throw new RecipeException($"'{picture}' has no '{id}'.");
    }

    static void Frame(XElement root)
    {
        var parts = root.Elements().ToList();
        root.RemoveNodes();
        root.SetAttributeValue("width", PortraitSize);
        root.SetAttributeValue("height", PortraitSize);
        root.SetAttributeValue("viewBox", $"0 0 {PortraitSize} {PortraitSize}");
        root.Add(
            new XElement(_svg + "defs", new XElement(_svg + "clipPath", new XAttribute("id", "frame"), Circle(74, "#000"))),
            Circle(80, "#FFFDF7"), Circle(74, "#D6F1EC"),
            new XElement(_svg + "g", new XAttribute("clip-path", "url(#frame)"),
                new XElement(_svg + "g", new XAttribute("transform", "translate(-22 -5) scale(0.85)"), parts)));
    }

    static XElement Circle(int radius, string color) =>
        new(_svg + "circle", new XAttribute("cx", PortraitSize / 2), new XAttribute("cy", PortraitSize / 2),
            new XAttribute("r", radius), new XAttribute("fill", color));

    [GeneratedRegex("^(art/)?(?<portrait>portrait-)?(?<person>.+?)(-(?<mouth>happy|open))?$")]
    private static partial Regex Name { get; }
}
