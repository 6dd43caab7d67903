namespace NV.Engine;

/// <summary>How a stretch of text between two tags looks. Lengths are font sizes.</summary>
sealed record TextStyle
{
    public required FontFace Face;
    public bool IsBold, IsItalic, IsUnderlined, IsStruck, IsUnbroken;
    public float Size, Rise;

    /// <summary>The width that every character gets; 0 leaves each its own.</summary>
    public float Cell;
    public TextLength Indent, LineIndent;

    /// <summary>The column part of a <see cref="TextAlignment"/>; 0 for the label's own.</summary>
    public int Column;

    /// <summary>The colour of the letters; null for the label's own.</summary>
    public Color? Ink;
    public float Alpha;

    /// <summary>The colour of the box behind the letters; stretches with the same number share one box.</summary>
    public Color Mark;
    public int MarkNumber;

    /// <summary>
    /// How far the box reaches beyond the letters to the left, right, top and bottom, in parts of the size; it never gets smaller by that.
    /// </summary>
    public Vector4 MarkPadding;

    /// <summary>What <see cref="Face"/> and its weight come to.</summary>
    public required FontFile File;

    /// <summary>Whether a word can go on from one into the other.</summary>
    public bool ShapesLike(TextStyle other) =>
        File == other.File && Size == other.Size && Rise == other.Rise && Cell == other.Cell;
}

/// <summary>A length in font sizes plus a part of the box's width.</summary>
readonly record struct TextLength(float Points, float Part)
{
    public float In(float width) => Points + (Part == 0 || float.IsInfinity(width) ? 0 : Part * width);
}
