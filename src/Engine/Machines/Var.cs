namespace NV.Engine;

/// <summary>
/// A value that machines and their actions share: one with a name is a variable of a machine, one without is a literal.
/// An action bound to a variable holds the very same object; an input that was not given is null.
/// </summary>
public abstract class Var
{
    internal string _name = "";
    internal bool _isShown, _isGlobal;

    public string Name => _name;

    /// <summary>Whether it is shown to whoever fills in a module.</summary>
    public bool IsShown => _isShown;

    public bool IsLiteral => _name == "";

    public abstract Type Type { get; }

    /// <summary>
    /// The value as an object. Writing takes whatever converts without loss of meaning (a whole number for a float, an array
    /// element by element) and throws <see cref="InvalidCastException"/> for the rest.
    /// </summary>
    public abstract object? Boxed { get; set; }

    /// <summary>
    /// The value as an object. If it hasn't changed, the object of the last time is returned, so that no new one has to be made.
    /// </summary>
    internal abstract object? Box(object? last);

    /// <summary>Takes over the value of another variable.</summary>
    internal abstract void Take(Var other);

    /// <summary>Whether two variables have the same value, whatever their types.</summary>
    internal abstract bool Says(Var other);

    public static implicit operator Var(int value) => new Var<int>(value);
    public static implicit operator Var(float value) => new Var<float>(value);
    public static implicit operator Var(bool value) => new Var<bool>(value);
    public static implicit operator Var(string value) => new Var<string>(value);
    public static implicit operator Var(Enum value) => (Var)Activator.CreateInstance(typeof(Var<>).MakeGenericType(value.GetType()),
        value)!;
    public static implicit operator Var(SceneObject? value) => new Var<SceneObject?>(value);

    public override string ToString() => Boxed?.ToString() ?? "null";
}

public sealed class Var<T> : Var
{
    internal T _value;

    Var<T>? _shared;

    public Var() => _value = default!;
    public Var(T value) => _value = value;
    internal Var(string name, T value) => (_name, _value) = (name, value);

    /// <summary>The value. A destroyed object reads as null.</summary>
    public T Value
    {
        get => _isGlobal ? Shared.Value : _value is EngineObject { IsDestroyed: true } ? default! : _value;
        set
        {
            if (_isGlobal) Shared.Value = value;
            else _value = value;
        }
    }

    public override Type Type => typeof(T);
    Var<T> Shared => _shared ??= Machines.Shared(_name, _value);

    internal override object? Box(object? last)
    {
        var value = Value;
        return last is T same && EqualityComparer<T>.Default.Equals(same, value) ? last : value;
    }

    internal override void Take(Var other)
    {
        if (other is Var<T> same) Value = same.Value;
        else Boxed = other.Boxed;
    }

    internal override bool Says(Var other)
    {
        if (other is Var<T> same) return EqualityComparer<T>.Default.Equals(Value, same.Value);
        var value = other.Boxed;
        return value == null ? Value == null : Conversion.IsPossible(typeof(T), value) && Equals(Conversion.To(typeof(T), value), Value);
    }

    public override object? Boxed { get => Value; set => Value = (T)Conversion.To(typeof(T), value)!; }

    public static implicit operator Var<T>(T value) => new(value);

    /// <summary>Lets a variable stand in a recipe's call like a value.</summary>
    public static implicit operator T(Var<T> variable) => variable.Value;
}
