namespace NV.Engine;

/// <summary>A word's letters with their glyphs and measures, at size 1.</summary>
sealed record ShapedWord(ShapedCharacter[] Characters, ShapedGlyph[] Glyphs);

/// <summary>What a reader takes for one character: a letter with its accents, a picture.</summary>
struct ShapedCharacter
{
    public FontFile File;
    public float Advance;

    /// <summary>The box around what is drawn, from the character's own place on the baseline; flat when nothing is.</summary>
    public Rect Box;
    public int FirstGlyph, GlyphCount;
    public byte Length;
}

/// <summary>A glyph, placed from its character's place on the baseline.</summary>
readonly record struct ShapedGlyph(ushort Id, float X, float Y);
