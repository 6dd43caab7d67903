using System.Globalization;
using SkiaSharp;

namespace NV.Engine;

/// <summary>A colour with its opacity; every part runs from 0 to 1 and is not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0),
        Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1), Yellow = new(1, 0.92f, 0.016f),
        Cyan = new(0, 1, 1), Magenta = new(1, 0, 1), Gray = new(0.5f, 0.5f, 0.5f), Orange = new(1, 0.5f, 0), Purple = new(0.5f, 0, 0.5f);

    /// <summary>Reads "#RGB", "#RRGGBB", "#RRGGBBAA" or a name; false when the text is none of them.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.Length == 0 || text[0] != '#') return TryFind(text.ToString().ToLowerInvariant(), out color);
        var digits = text[1..];
        if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return false;
        switch (digits.Length)
        {
            case 3: color = FromBytes((value >> 8 & 15) * 17, (value >> 4 & 15) * 17, (value & 15) * 17, 255); return true;
            case 6: color = FromBytes(value >> 16 & 255, value >> 8 & 255, value & 255, 255); return true;
            case 8: color = FromBytes(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255); return true;
            default: return false;
        }
    }

    static bool TryFind(string name, out Color color)
    {
        Color? found = name switch
        {
            "white" => White, "black" => Black, "red" => Red, "green" => new(0, 0.5f, 0), "lime" => Green, "blue" => Blue,
            "yellow" => Yellow, "cyan" or "aqua" => Cyan, "magenta" or "fuchsia" => Magenta, "gray" or "grey" => Gray,
            "orange" => Orange, "purple" => Purple, "clear" => Clear, _ => default(Color?),
        };
        color = found ?? default;
        return found != null;
    }

    /// <summary>Reads a colour that is written in the source: a wrong text throws.</summary>
    public static Color Parse(string text) => TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour");

    public static implicit operator Color(string text) => Parse(text);
    public static implicit operator SKColorF(Color color) => new(color.R, color.G, color.B, color.A);
    public static implicit operator SKColor(Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Multiplies part by part, as a tint does.</summary>
    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color Lerp(Color from, Color to, float t) => new(
        from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);

    /// <summary>Whether two colours are equal but for what rounding leaves.</summary>
    public bool IsNear(Color other) =>
        Vector4.DistanceSquared(new(R, G, B, A), new(other.R, other.G, other.B, other.A)) < 1e-10f;

    /// <summary>The form that text tags take: RRGGBBAA, without '#'.</summary>
    public string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    static Color FromBytes(uint r, uint g, uint b, uint a) => new(r / 255f, g / 255f, b / 255f, a / 255f);
    static byte Byte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
