namespace NV.Engine;

/// <summary>Sends one event if a comparison holds and another if it doesn't: <c>new If(question, "&lt;=", questions, "More")</c>.</summary>
public sealed class If : MachineAction
{
    public Var Left = null!, Right = null!;

    /// <summary>How the two are compared: ==, !=, &lt;, &lt;=, &gt; or &gt;=.</summary>
    public string Is = "==";

    /// <summary>The events to send if it holds and if not; left out, the action just finishes.</summary>
    public string? Then, Otherwise;

    internal If() { }
    public If(Var left, string comparison, Var right, string? then, string? otherwise = null) =>
        (Left, Is, Right, Then, Otherwise) = (left, comparison, right, then, otherwise);
    public If(Var<bool> condition, string? then, string? otherwise = null) : this(condition, "==", true, then, otherwise) { }

    protected override void Enter()
    {
        Send(Holds() ? Then : Otherwise);
        Finish();
    }

    protected internal override string? ErrorCheck() =>
        !Numbers.IsComparison(Is) ? $"'{Is}' is no comparison"
        : Is[0] is '<' or '>' && !(Numbers.IsNumber(Left.Type) && Numbers.IsNumber(Right.Type)) ? $"'{Is}' compares numbers"
        : Conversion.Distance(Right.Type, Left.Type) == null ? $"{Left.Type.Name} and {Right.Type.Name} can't be compared" : null;

    bool Holds() =>
        Numbers.TryRead(Left, out var left) && Numbers.TryRead(Right, out var right)
            ? Numbers.Holds(left, Is, right) : Left.Says(Right) == (Is == "==");
}
