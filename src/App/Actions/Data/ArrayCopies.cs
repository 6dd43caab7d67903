namespace NV.Actions.Data;

/// <summary>Fills an array with the first items of another, as far as there are any.</summary>
public abstract class ArrayCopyBase : OneShotAction
{
    [Output] public Var DestinationArray = null!;

    /// <summary>How many are copied; 0 for all.</summary>
    public Var<int> Count = 0;

    protected abstract Var Source { get; }

    protected IEnumerable<object?> Chosen
    {
        get
        {
            var items = Source.Items.Cast<object?>();
            return Count.Value == 0 ? items : items.Take(Count.Value);
        }
    }

    protected override void Act() => DestinationArray.SetArrayValues(Chosen);

    protected internal override string? ErrorCheck()
    {
        Type? from = Source.Type.GetElementType(), to = DestinationArray.Type.GetElementType();
        if (Source.Items.Length == 0) return from == to ? null : "Source and Destination variable types mismatch";
        if (to == null) return "Destination variable does not appear to be an array or something?";
        return from!.IsAssignableTo(to) ? null : "Source not assignable to destination";
    }
}

public class StringArrayCopy : ArrayCopyBase
{
    public Var<string[]> SourceArray = null!;

    protected override Var Source => SourceArray;
}

public class IntArrayCopy : ArrayCopyBase
{
    public Var<int[]> SourceArray = null!;

    protected override Var Source => SourceArray;
}

/// <summary>Copies arrays of scene objects, clips, pictures and the like.</summary>
public class ObjectArrayCopy : ArrayCopyBase
{
    public Var SourceArray = null!;

    protected override Var Source => SourceArray;
}

public class VariableArrayCopy : ArrayCopyBase
{
    public Var SourceArray = null!;

    protected override Var Source => SourceArray;
}

/// <summary>Puts the items after those that the array has.</summary>
public class VariableArrayAppend : VariableArrayCopy
{
    protected override void Act() => DestinationArray.SetArrayValues([.. DestinationArray.Items.Cast<object?>(), .. Chosen]);
}
