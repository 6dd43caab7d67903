namespace NV.Engine;

/// <summary>Takes the item at an index out of an array; any item if no index is given.</summary>
public sealed class Pick : MachineAction
{
    public Var Array = null!;
    [Output] public Var Into = null!;
    public Var<int>? Index;

    /// <summary>The index of the first item: 1 where datasets or questions are counted.</summary>
    public int First;

    internal Pick() { }
    public Pick(Var array, Var<int>? index, Var into) => (Array, Index, Into) = (array, index, into);

    protected override void Enter()
    {
        var items = Array.Items;
        var index = Index?.Value - First ?? Chance.Int(0, items.Length);
        if (index >= 0 && index < items.Length) Into.Boxed = items.GetValue(index);
        else Log.Warning($"{Machine!.Describe()}: '{Array.Name}' has no item {index + First}.");
        Finish();
    }

    protected internal override string? ErrorCheck() => Array.ItemCheck(Into.Type, isTaken: true);
}

/// <summary>Puts an item into an array, which grows to take it. Others who hold the old array keep it as it was.</summary>
public sealed class Put : MachineAction
{
    [Output] public Var Array = null!;
    public Var Item = null!;

    /// <summary>Where the item goes; left out, it comes last.</summary>
    public Var<int>? Index;

    internal Put() { }
    public Put(Var array, Var<int>? index, Var item) => (Array, Index, Item) = (array, index, item);

    protected override void Enter()
    {
        var items = Array.Items;
        var index = Index?.Value ?? items.Length;
        if (index < 0) throw new ArgumentOutOfRangeException(Array.Name, "An index counts from 0.");
        var itemType = Array.Type.GetElementType()!;
        var changed = System.Array.CreateInstance(itemType, Math.Max(items.Length, index + 1));
        items.CopyTo(changed, 0);
        changed.SetValue(Conversion.To(itemType, Item.Boxed), index);
        Array.Boxed = changed;
        Finish();
    }

    protected internal override string? ErrorCheck() => Array.ItemCheck(Item.Type, isTaken: false);
}

/// <summary>Makes an array of values, in their order.</summary>
public sealed class Gather : MachineAction
{
    [Output] public Var Into = null!;
    public Var[] Items = [];

    internal Gather() { }
    public Gather(Var into, params Var[] items) => (Into, Items) = (into, items);

    protected override void Enter()
    {
        var type = Into.Type.GetElementType()!;
        var gathered = Array.CreateInstance(type, Items.Length);
        for (var i = 0; i < Items.Length; i++) gathered.SetValue(Conversion.To(type, Items[i].Boxed), i);
        Into.Boxed = gathered;
        Finish();
    }

    protected internal override string? ErrorCheck() => Items.Select(item => Into.ItemCheck(item.Type, isTaken: false))
        .FirstOrDefault(fault => fault != null);
}

/// <summary>Joins the items of an array into one text.</summary>
public sealed class Join : MachineAction
{
    public Var<string[]> Items = null!;
    [Output] public Var<string> Into = null!;
    public Var<string> Between = "";

    internal Join() { }
    public Join(Var<string[]> items, Var<string> into, Var<string>? between = null) => (Items, Into, Between) =
        (items, into, between ?? "");

    protected override void Enter()
    {
        Into.Value = string.Join(Between.Value, Items.Value ?? []);
        Finish();
    }
}

/// <summary>Counts the items of an array, or the characters of a text.</summary>
public sealed class Length : MachineAction
{
    public Var Of = null!;
    [Output] public Var<int> Into = null!;

    internal Length() { }
    public Length(Var of, Var<int> into) => (Of, Into) = (of, into);

    protected override void Enter()
    {
        Into.Value = Of is Var<string> text ? text.Value?.Length ?? 0 : Of.Items.Length;
        Finish();
    }

    protected internal override string? ErrorCheck() =>
        Of.Type.IsArray || Of.Type == typeof(string) ? null : $"{Of.Type.Name} has no length";
}

static class Arrays
{
    extension(Var variable)
    {
        /// <summary>The items; none if there is no array.</summary>
        public Array Items => variable.Boxed as Array ?? Array.Empty<object>();

        public string? ItemCheck(Type item, bool isTaken) =>
            variable.Type.GetElementType() is not { } own ? $"{variable.Type.Name} is no array"
            : (isTaken ? Conversion.Distance(own, item) : Conversion.Distance(item, own)) == null
                ? $"An item of {variable.Type.Name} is no {item.Name}" : null;
    }
}
