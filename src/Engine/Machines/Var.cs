namespace NV.Engine;

/// <summary>
/// A value that machines and their actions share: one with a name is a variable of a machine, one without is a literal.
/// An action bound to a variable holds the very same object; an input that was not given is null.
/// </summary>
public abstract class Var
{
    internal string _name = "";
    internal bool _isShown;

    public string Name => _name;

    /// <summary>Shown to whoever fills in a module.</summary>
    public bool IsShown => _isShown;

    public bool IsLiteral => _name == "";

    public abstract Type Type { get; }

    /// <summary>
    /// The value as an object. Writing takes whatever converts without loss of meaning (a whole number for a float, an array
    /// element by element) and throws <see cref="InvalidCastException"/> for the rest.
    /// </summary>
    public abstract object? Boxed { get; set; }

    public override string ToString() => Boxed?.ToString() ?? "null";
}

public sealed class Var<T> : Var
{
    internal T _value;

    public Var() => _value = default!;
    public Var(T value) => _value = value;
    internal Var(string name, T value) => (_name, _value) = (name, value);

    /// <summary>The value; a destroyed object reads as none.</summary>
    public T Value
    {
        get => _value is EngineObject { IsDestroyed: true } ? default! : _value;
        set => _value = value;
    }

    public override Type Type => typeof(T);
    public override object? Boxed { get => Value; set => Value = (T)Conversion.To(typeof(T), value)!; }

    public static implicit operator Var<T>(T value) => new(value);

    /// <summary>Lets a variable stand in a recipe's call like a value.</summary>
    public static implicit operator T(Var<T> variable) => variable.Value;
}
