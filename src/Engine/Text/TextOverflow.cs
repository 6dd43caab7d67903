namespace NV.Engine;

/// <summary>What happens to text that its box cannot hold.</summary>
public enum TextOverflow
{
    /// <summary>The rest of the text stands out of the box.</summary>
    Overflow,

    /// <summary>The rest of the text is not shown.</summary>
    Clip,

    /// <summary>The rest of the text is not shown, and dots say so.</summary>
    Ellipsis,

    /// <summary>The rest of the text goes to further pages, of which one is shown.</summary>
    Page,

    /// <summary>The rest of the text goes on in another label.</summary>
    Linked,
}
