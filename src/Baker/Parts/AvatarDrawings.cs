using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace NV.Baker;

/// <summary>
/// What the solid avatar wears and shows, made of the drawn one's art: "avatar-item-hair-2" and so on. Each fills its frame, because
/// textures are laid on by it.
/// </summary>
static partial class AvatarDrawings
{
    /// <summary>Brows in white, and what lies on the skin, as the front of the head holds them: in the upper left quarter.</summary>
    const string Face = "60 42 240 240";

    /// <summary>Where hair and glasses lie in the drawing.</summary>
    public const string HairFrame = "12 0 216 256", GlassesFrame = "40 70 160 72";

    const int Drawn = 14;

    /// <summary>The names of things that look good on a shirt, after the logos of the art.</summary>
    static readonly string[] _logos =
    [
        "fruit-banana", "fruit-apple", "fruit-grapes", "fruit-lime", "fruit-orange", "fruit-watermelon", "fruit-coconut",
        "fruit-pomegranate", "badge-best", "badge-reading", "balloon", "balloon-blue", "balloon-grape", "balloon-leaf", "balloon-sun",
            "ball",
        "ball-grape", "ball-leaf", "ball-sun", "butterfly", "ladybug", "fish", "fish-happy", "frog", "fox", "owl", "turtle", "snail",
            "snowman",
        "robot", "alien", "alien-grape", "alien-sun", "monkey", "rat-cart", "kite", "sailboat", "hot-air-balloon", "race-car",
            "train-engine",
        "drum", "camera", "trophy", "treasure-chest", "present", "key", "lantern", "magnifier", "bell", "rainbow", "flower-pot-bloom",
        "birdhouse", "book-closed", "crayon", "crayon-grape", "smoothie-cup", "bit", "coin", "mascot-happy",
    ];

    /// <summary>The numbers of the art's patterns that are also worth having with their colours swapped.</summary>
    static readonly int[] _reversed = [2, 4, 6, 8, 9, 11, 12, 5, 10];

    /// <summary>Frames in other colours than those of the art: the number there, its colours, and the new ones.</summary>
    static readonly (int Art, string[] From, string[] To)[] _frames =
    [
        (2, ["#2F6FED"], ["#37B26C"]), (3, ["#EE5145"], ["#7A5AF8"]), (4, ["#FFD257", "#E39A1B"], ["#FF9FB4", "#E4557A"]),
        (5, ["#FF8FA8", "#E4557A"], ["#957AFF", "#5B3FD0"]), (7, ["#7A5AF8", "#E9E2FF"], ["#23324A", "#E9EDF3"]),
            (2, ["#2F6FED"], ["#23324A"]),
    ];

    public static string LogoName(int number) => number <= Drawn ? $"logo {number:00}" : _logos[number - Drawn - 1].Replace('-', ' ');

    /// <summary>Finds a drawing by its name; null if there is none.</summary>
    public static Part? Find(string name)
    {
        if (Name.Match(name) is not { Success: true } match) return null;
        var number = int.TryParse(match.Groups[2].ValueSpan, out var known) ? known : 0;
        return Pictures.OfDrawing(name, Encoding.UTF8.GetBytes(match.Groups[1].Value switch
        {
            "brows" => Draw(Face, Groups("avatar-body", "brows").Replace("#B4B4B4", "#C8C8C8")),
            "cheeks" => Draw(Face, Groups("avatar-body", "cheeks")
                + """<path d="M240 222H300V282H240Z" fill="#7A3B20" fill-opacity="0.16"/>"""), // the neck's shade
            "pattern" => Pattern(number),
            "logo" => Draw("0 0 64 64", Fitted(number <= Drawn ? $"avatar-logo-{number:00}" : _logos[number - Drawn - 1], 64)),
            "glasses" => Glasses(number),
            "back" or "front" or "extra" => Draw(HairFrame, Groups($"avatar-hair-{number:00}", match.Groups[1].Value)),
            _ => Hair(number),
        }));
    }

    /// <summary>The art's hair, and then backs and fronts of different ones.</summary>
    public static (int Back, int Front) HairOf(int number) => number <= Drawn ? (number, number) : _mixed[number - Drawn - 1];

    static readonly (int, int)[] _mixed =
    [
        (5, 3), (5, 10), (9, 3), (9, 6), (9, 12), (12, 5), (12, 9), (12, 10), (7, 5), (7, 9), (14, 3), (14, 10), (2, 9), (2, 10), (6, 5),
            (6, 9),
    ];

    /// <summary>A pattern by its number, from 1 on: those of the art, the same smaller, and some with changed colours.</summary>
    static string Pattern(int number)
    {
        const int Art = 12;
        if (number <= Art) return Draw("0 0 64 64", Groups($"avatar-pattern-{number:00}", ""));
        if (number <= 2 * Art)
        {
            var tile = Groups($"avatar-pattern-{number - Art:00}", "");
            return Draw("0 0 128 128", string.Concat(new[] { "0 0", "64 0", "0 64", "64 64" }.Select(place =>
                $"""<g transform="translate({place})">{tile}</g>""")));
        }
        var shapes = Groups($"avatar-pattern-{_reversed[number - 2 * Art - 1]:00}", "");
        return Draw("0 0 64 64", $"""
            <mask id="r"><path d="M0 0H64V64H0Z" fill="#FFF"/>{Colors.Replace(shapes, "#000000")}</mask>
            <path d="M0 0H64V64H0Z" fill="#FFF" mask="url(#r)"/>
            """);
    }

    static string Glasses(int number)
    {
        const int Art = 8;
        if (number <= Art) return Draw(GlassesFrame, Groups($"avatar-glasses-{number:00}", ""));
        var (art, from, to) = _frames[number - Art - 1];
        var drawn = Groups($"avatar-glasses-{art:00}", "");
        for (var i = 0; i < from.Length; i++) drawn = drawn.Replace(from[i], to[i]);
        return Draw(GlassesFrame, drawn);
    }

    /// <summary>Draws hair on a plain head, for its button.</summary>
    static string Hair(int number)
    {
        var (back, front) = HairOf(number);
        const string Head = """
            <path d="M106 148H134V178H106Z" fill="#E2D3C8"/>
            <path d="M51 106A11 11 0 1 1 73 106A11 11 0 1 1 51 106ZM167 106A11 11 0 1 1 189 106A11 11 0 1 1 167 106Z" fill="#F1E7DE"/>
            <path d="M120 44C158 44 178 68 178 102C178 138 152 160 120 160C88 160 62 138 62 102C62 68 82 44 120 44Z" fill="#F1E7DE"/>
            """;
        if (number == 1) return Draw("30 8 180 180", Head);
        return Draw("30 8 180 180", Brown(Groups($"avatar-hair-{back:00}", "back")) + Head
            + Brown(Groups($"avatar-hair-{front:00}", "front"))
            + (front == back ? Groups($"avatar-hair-{front:00}", "extra") : ""));

        static string Brown(string drawn) => Colors.Replace(drawn, gray =>
            $"#{((SkiaSharp.SKColor)((Color)gray.Value * (Color)"#6B4530")).ToString()[3..]}");
    }

    /// <summary>A whole drawing, in the middle of a square.</summary>
    static string Fitted(string art, float size)
    {
        var root = Root(art);
        var view = ((string)root.Attribute("viewBox")!).Split(' ').Select(part => float.Parse(part, CultureInfo.InvariantCulture))
            .ToArray();
        var scale = size / Math.Max(view[2], view[3]);
        float right = (size - view[2] * scale) / 2 - view[0] * scale, down = (size - view[3] * scale) / 2 - view[1] * scale;
        return string.Create(CultureInfo.InvariantCulture,
            $"""<g transform="translate({right} {down}) scale({scale})">{Groups(art, "")}</g>""");
    }

    /// <param name="group">All, if it is empty.</param>
    static string Groups(string art, string group) => Ids.Replace(string.Concat(Root(art).Elements()
        .Where(element => group == "" || (string?)element.Attribute("id") == group || element.Name.LocalName == "defs")
        .Select(element => element.ToString(SaveOptions.DisableFormatting))), $"$1{art}{group}$2"); // or a gradient would be another's

    static XElement Root(string art) => XDocument.Load(BakeMemory.Using(Path.Combine(Stage.Folder, "Art", art + ".svg"))).Root!;

    /// <summary>Draws a picture. Two corners that nobody can see keep its frame from being cut down.</summary>
    static string Draw(string view, string drawn)
    {
        var frame = view.Split(' ').Select(int.Parse).ToArray();
        return $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="{view}" width="{frame[2]}" height="{frame[3]}">"""
            + $"""<path d="M{frame[0]} {frame[1]}h1v1h-1ZM{frame[0] + frame[2]} {frame[1] + frame[3]}h-1v-1h1Z" fill-opacity="0.01"/>"""
            + drawn + "</svg>";
    }

    [GeneratedRegex("^avatar-item-([a-z]+)(?:-([0-9]+))?$")]
    private static partial Regex Name { get; }

    [GeneratedRegex("#[0-9A-Fa-f]{6}")]
    private static partial Regex Colors { get; }

    [GeneratedRegex("""( id="|url\(#)([^")]+)""")]
    private static partial Regex Ids { get; }
}
