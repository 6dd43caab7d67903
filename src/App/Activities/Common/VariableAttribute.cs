namespace NV.Activities;

/// <summary>
/// Names the variable of the machine that gets this field of a question; without a name, it has the name of the field. Several fields with
/// the same variable fill a list. If some fields of a question are marked, the others get no variable.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property, AllowMultiple = true)]
public sealed class VariableAttribute(string? name = null) : Attribute
{
    public string? Name => name;

    /// <summary>
    /// The variable is a list of what all questions of the dataset say in this field. It is filled before the first question.
    /// </summary>
    public bool OfAll { get; init; }

    /// <summary>Whether the first question says this for the whole dataset. The variable is filled before that question.</summary>
    public bool OfFirst { get; init; }

    /// <summary>Whether the data writes a number as text.</summary>
    public bool IsNumber { get; init; }
}
