/*
 * Sorts a colour into a fixed set of English names by hue, saturation and strongest channel,
 * ignoring alpha.
 */
namespace NV.Baker;

// What the screen reader calls a colour.
public static partial class Stage
{
    /// <summary>What a child would call it, in English; <see cref="NV.Managers.ShellTexts"/> has the Spanish names.</summary>
    public static string NameOf(Color color)
    {
        float most = Math.Max(color.R, Math.Max(color.G, color.B)), least = Math.Min(color.R, Math.Min(color.G, color.B)),
            range = most - least;
        // Near-greys and very dark colours leave here, so neither division below can meet a zero.
        if (range < 0.09f || most < 0.2f) return most > 0.9f ? "White" : most > 0.3f ? "Gray" : "Black";
        var hue = 60 * (most == color.R ? (color.G - color.B) / range : most == color.G ? 2 + (color.B - color.R) / range
            : 4 + (color.R - color.G) / range);
        // Reds with more blue than green come out negative: (1, 0, 0.5) gives -30, hence 330,
        // "Pink".
        if (hue < 0) hue += 360;
        var saturation = range / most;
        // Order matters, as each arm takes what those above left: (0.6, 0.4, 0.2) has hue 30 and
        // saturation 0.67, so "Brown"; (1, 0.5, 0), also 30 but fully saturated, falls through to
        // "Orange".
        return hue switch
        {
            < 15 or >= 345 => most < 0.45f ? "Dark brown" : saturation > 0.7f || most < 0.8f ? "Red" : "Pink",
            < 42 when saturation < 0.8f => most > 0.97f ? "Beige" : most > 0.75f ? "Light brown" : most > 0.45f ? "Brown" : "Dark brown",
            < 42 => "Orange",
            < 70 => "Yellow",
            < 165 => "Green",
            < 195 => "Turquoise",
            < 250 => most < 0.5f ? "Dark blue" : "Blue",
            < 290 => "Purple",
            _ => "Pink",
        };
    }
}
