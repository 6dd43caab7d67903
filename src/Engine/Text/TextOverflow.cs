namespace NV.Engine;

/// <summary>What happens to text that its box cannot hold.</summary>
public enum TextOverflow
{
    /// <summary>It stands out of the box.</summary>
    Overflow,

    /// <summary>It is not shown.</summary>
    Clip,

    /// <summary>It is not shown, and dots say so.</summary>
    Ellipsis,

    /// <summary>It goes to further pages, of which one is shown.</summary>
    Page,

    /// <summary>It goes on in another label.</summary>
    Linked,
}
