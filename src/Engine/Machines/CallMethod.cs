namespace NV.Engine;

/// <summary>
/// Calls a public method of a component, or reads a public property, by name. The arguments' types choose the overload; the
/// result lands in a variable; a returned routine is run and awaited.
/// </summary>
public sealed class CallMethod : MachineAction
{
    public Component Target;
    public string Method = "";
    public Var[] Arguments = [];

    /// <summary>Takes the result.</summary>
    public Var? Result;

    internal CallMethod() => Target = null!;
    public CallMethod(Component target, string method, params Var[] arguments) => (Target, Method, Arguments) = (target, method, arguments);
}
