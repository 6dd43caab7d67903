namespace NV.Engine;

/// <summary>One laid-out character: a letter with its accents, a picture, a space, a line feed.</summary>
public struct TextCharacter
{
    /// <summary>Its place in the text with tags, and where it ends there.</summary>
    public int Source;
    public readonly int SourceEnd => Source + SourceLength;

    /// <summary>Its place and length in the text without tags.</summary>
    public int Text;
    public byte Length;
    internal byte SourceLength;
    internal ushort Style;

    public ushort Line;

    /// <summary>The page that it stands on, from 0.</summary>
    public ushort Page;

    /// <summary>Whether anything of it is drawn: not for spaces, nor beyond a limit or on another page.</summary>
    public bool IsVisible;

    /// <summary>Where it begins, and where the next one does.</summary>
    public float Left, Right;
    public float Baseline;

    /// <summary>The height of its face, in units of the box.</summary>
    public float Size;

    /// <summary>The box around what is drawn; flat, on the baseline, when nothing is.</summary>
    public Rect Box;

    public readonly Vector3 BottomLeft => new(Box.Left, Box.Bottom, 0);
    public readonly Vector3 TopRight => new(Box.Right, Box.Top, 0);
}

/// <summary>A word of a text. Punctuation belongs to none; a contraction is one.</summary>
/// <param name="First">Its first character.</param>
/// <param name="Count">Characters.</param>
public readonly record struct TextWord(int First, int Count, string Text);

/// <summary>What a link tag encloses.</summary>
/// <param name="Id">Without its quotes; empty when the tag has none.</param>
/// <param name="IdSource">Where the id begins in the text with tags.</param>
/// <param name="First">Its first character.</param>
/// <param name="Count">Characters.</param>
public readonly record struct TextLink(string Id, int IdSource, int First, int Count, string Text);

/// <summary>One line as it came out; spaces at its end do not count for its width.</summary>
public readonly record struct TextLine(int First, int Count, Rect Box, float Baseline, int Page)
{
    public int Last => First + Count - 1;
}
