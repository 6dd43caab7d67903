namespace NV.Baker;

/// <summary>
/// The look of a button: its face from top to bottom, the lip below, what stands on it, and what covers the face while it is pressed.
/// </summary>
public readonly record struct Paint(Color Top, Color Bottom, Color Lip, Color Text, Color Pressed, Color Edge = default);

public static partial class Stage
{
    public static readonly Color Ink = "#23324A", SoftInk = "#5B6B84", White = Color.White, PaperColor = "#FFFDF7", Sky = "#EAF3FB",
        Track = "#E1E6F1", BlueColor = "#2F6FED", BlueTint = "#E3EDFF", LeafColor = "#37B26C", LeafTint = "#F0FBF3", LeafText = "#15713F",
        CoralColor = "#FF6B5E", CoralTint = "#FFF3F1", SunColor = "#FFC53D", ReadColor = "#FFDF7E", GrapeColor = "#7A5AF8",
        OffText = "#9AA6B8", Veil = "#172046B3";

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
