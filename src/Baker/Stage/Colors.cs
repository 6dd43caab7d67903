namespace NV.Baker;

/// <summary>
/// The look of a button: its face from top to bottom, the lip below, what stands on it, and what covers the face while it is pressed.
/// </summary>
public readonly record struct Paint(Color Top, Color Bottom, Color Lip, Color Text, Color Pressed, Color Edge = default);

/// <summary>The colours of the design.</summary>
public static class Colors
{
    /// <summary>What a child would call it, in English; <see cref="NV.Managers.ShellTexts"/> has the Spanish names.</summary>
    public static string NameOf(Color color)
    {
        float most = Math.Max(color.R, Math.Max(color.G, color.B)), least = Math.Min(color.R, Math.Min(color.G, color.B)),
            range = most - least;
        if (range < 0.09f || most < 0.2f) return most > 0.9f ? "White" : most > 0.3f ? "Gray" : "Black";
        var hue = 60 * (most == color.R ? (color.G - color.B) / range : most == color.G ? 2 + (color.B - color.R) / range
            : 4 + (color.R - color.G) / range);
        if (hue < 0) hue += 360;
        var saturation = range / most;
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

    public static readonly Color Ink = "#23324A", SoftInk = "#5B6B84", White = Color.White, PaperColor = "#FFFDF7", Sky = "#EAF3FB",
        Track = "#E1E6F1", BlueColor = "#2F6FED", BlueTint = "#E3EDFF", LeafColor = "#37B26C", LeafTint = "#F0FBF3", LeafText = "#15713F",
        CoralColor = "#FF6B5E", CoralTint = "#FFF3F1", CoralMark = "#FFD0C9", SunColor = "#FFC53D", ReadColor = "#FFDF7E",
        GrapeColor = "#7A5AF8", OffText = "#9AA6B8", Veil = "#172046B3";

    static readonly Color _darker = Color.Black.WithAlpha(0.09f);

    public static readonly Paint
        Blue = new("#4C88F8", "#2A66E0", "#1D4BB0", White, _darker),
        Leaf = new("#2FAF6A", "#1A8A4E", "#0D6238", White, _darker),
        Grape = new("#957AFF", "#6F4EF0", "#4F33BF", White, _darker),
        Sun = new("#FFF3CF", "#FFF3CF", "#D9A63A", Ink, _darker, Edge: "#FFE9AE"),
        Paper = new("#FFFFFF", "#FFFBF1", "#D5DCE8", Ink, Pressed: "#DFE7F4"),
        CardPaint = Paper with { Lip = "#D9E0EA", Pressed = "#F1F5FB" },
        Off = new("#E9EDF3", "#E4E9F0", "#D5DCE6", OffText, default);
}
