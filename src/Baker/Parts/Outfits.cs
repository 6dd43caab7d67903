using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace NV.Baker;

/// <summary>
/// What students wear who have not dressed themselves yet: "outfit-1" and so on, each put together and coloured from the avatar's clothes.
/// </summary>
static partial class Outfits
{
    /// <summary>From back to front: the part, and the colours of its groups "main" and "second".</summary>
    static readonly (string Part, string Main, string Second)[][] _all =
    [
        [("shoes-01", "#FF6B5E", ""), ("bottom-03", "#3C4A78", "#5B6B9C"), ("top-02", "#5B93FA", "#FFFDF7")],
        [("shoes-02", "#9A6A43", ""), ("bottom-02", "#4C88F8", "#FFFDF7"), ("top-04", "#FFC53D", "#F0A52E")],
        [("shoes-01", "#957AFF", ""), ("bottom-03", "#7A5AF8", "#957AFF"), ("top-01", "#FF8478", "#FFFDF7")],
        [("shoes-03", "#FFC53D", ""), ("bottom-05", "#2B3A63", "#FF6B5E"), ("top-05", "#37B26C", "#FFFDF7")],
        [("shoes-01", "#37B26C", ""), ("bottom-02", "#FF8478", "#FFFDF7"), ("top-02", "#957AFF", "#FFC53D")],
        [("shoes-02", "#5B6B84", ""), ("bottom-03", "#2A7F86", "#3FB9AE"), ("top-05", "#FF8478", "#FFFDF7")],
        [("shoes-04", "#2F6FED", ""), ("bottom-02", "#37B26C", "#FFFDF7"), ("top-01", "#FFC53D", "#FFFDF7")],
        [("shoes-01", "#FFC53D", ""), ("bottom-05", "#5B4A8C", "#957AFF"), ("top-04", "#3FB9AE", "#2A8C86")],
    ];

    public static int Count => _all.Length;

    /// <summary>None if it is no outfit's name.</summary>
    public static Part? Find(string name) =>
        Name().Match(name) is { Success: true } match && int.TryParse(match.Groups[1].ValueSpan, out var number)
        && _all.ElementAtOrDefault(number - 1) is { } parts ? Pictures.OfDrawing(name, Draw(parts)) : null;

    static byte[] Draw((string Part, string Main, string Second)[] parts)
    {
        var all = new StringBuilder("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 340" width="240" height="340">""");
        for (var i = 0; i < parts.Length; i++)
            foreach (var group in XDocument.Load(Path.Combine(Stage.Folder, "Art", $"avatar-{parts[i].Part}.svg")).Root!.Elements())
            {
                var color = (string?)group.Attribute("id") switch { "main" => parts[i].Main, "second" => parts[i].Second, _ => "" };
                var drawn = group.ToString(SaveOptions.DisableFormatting);
                if (color != "") drawn = Colors().Replace(drawn, gray => Times(gray.Value, color));
                all.Append(Ids().Replace(drawn, $"$1{parts[i].Part}$2")); // or a gradient would be that of another part
            }
        return Encoding.UTF8.GetBytes(all.Append("</svg>").ToString());
    }

    static string Times(Color gray, Color color) => $"#{((SkiaSharp.SKColor)(gray * color)).ToString()[3..]}";

    [GeneratedRegex(@"^outfit-(\d+)$")]
    private static partial Regex Name();

    [GeneratedRegex("#[0-9A-Fa-f]{6}")]
    private static partial Regex Colors();

    [GeneratedRegex("""( id="|url\(#)([^")]+)""")]
    private static partial Regex Ids();
}
