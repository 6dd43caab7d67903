namespace NV.Common;

/// <summary>An answer whose parts are chosen one after the other, and then handed in together.</summary>
public interface IAnsweredInParts
{
    int NumberSelected { get; }

    /// <summary>Whether as much is chosen as is wanted.</summary>
    bool IsAnswered { get; }

    /// <summary>Whether the next part is being chosen: nobody has to say how to go on.</summary>
    bool IsChoosing => false;

    /// <summary>Scrolls to what can still be chosen.</summary>
    void RevealRest();
}
