namespace NV.Activities;

/// <summary>
/// What a question says here has a variable in the machine, called alike if no name is given. Several with the same name fill a list.
/// Where some are marked, the others have no variable.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property, AllowMultiple = true)]
public sealed class VariableAttribute(string? name = null) : Attribute
{
    public string? Name => name;

    /// <summary>The variable lists what all questions of the dataset say here; it is there before the first one.</summary>
    public bool OfAll { get; init; }

    /// <summary>What the first question says here holds for the whole dataset; the variable is there before it.</summary>
    public bool OfFirst { get; init; }

    /// <summary>The data writes a number as text.</summary>
    public bool IsNumber { get; init; }
}
