namespace NV.Engine;

public enum ParameterKind { Bool, Int, Float, Trigger }

/// <summary>
/// Something that an animator is told, and that its states may depend on. The value it begins with tells its kind; without one it is a
/// trigger.
/// </summary>
public sealed class AnimatorParameter
{
    internal string _name = "";
    internal ParameterKind _kind;
    internal float _start;

    float? _value;

    internal AnimatorParameter() { }
    public AnimatorParameter(string name) : this(name, ParameterKind.Trigger, 0) { }
    public AnimatorParameter(string name, bool start) : this(name, ParameterKind.Bool, start ? 1 : 0) { }
    public AnimatorParameter(string name, int start) : this(name, ParameterKind.Int, start) { }
    public AnimatorParameter(string name, float start) : this(name, ParameterKind.Float, start) { }
    AnimatorParameter(string name, ParameterKind kind, float start) => (_name, _kind, _start) = (name, kind, start);

    public string Name => _name;
    public ParameterKind Kind => _kind;

    /// <summary>What it is now; 1 for yes and 0 for no.</summary>
    internal float Value { get => _value ?? _start; set => _value = value; }

    internal void Reset() => _value = null;
}
