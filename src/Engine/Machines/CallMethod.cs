namespace NV.Engine;

/// <summary>
/// Calls a public method of a component, or reads a public property, by name. The arguments' types choose the overload; the
/// result lands in a variable; a returned routine is run and awaited.
/// </summary>
public sealed class CallMethod : MachineAction
{
    public Component Target;
    public string Method = "";
    public Var?[] Arguments = [];

    /// <summary>The variable that takes the result.</summary>
    [Output] public Var? Result;

    Callee? _callee;
    Type? _calleeOf;
    Type?[] _types = [];
    object?[] _given = [], _passed = [];
    Routine? _routine;

    internal CallMethod() => Target = null!;
    public CallMethod(Component target, string method, params Var?[] arguments) => (Target, Method, Arguments) =
        (target, method, arguments);

    protected override void Enter()
    {
        if (Target == null)
        {
            Log.Warning($"{Machine!.Describe()} can't call '{Method}': the component is missing.");
            Finish();
            return;
        }
        ReadArguments();
        _callee ??= Callee.Find(_calleeOf = Target.GetType(), Method, [.. _types]);
        if (_callee == null)
        {
            Log.Error($"{Machine!.Describe()}: {Missing()}.");
            Finish();
            return;
        }
        var result = _callee.Invoke(Target, _passed);
        _routine = result as Routine ?? (result is IEnumerator<Wait> steps ? Target.Start(steps) : null);
        if (_routine == null && Result != null) Result.Boxed = result;
        if (_routine is not { IsDone: false }) End();
    }

    /// <summary>
    /// Makes the call for a control to which the scene has bound it. Without arguments of its own it passes on the control's new
    /// value, if the method takes one.
    /// </summary>
    internal void Run(Component control, object? value) => Callbacks.Call(control, this, value, static (call, value) => call.Run(value));

    void Run(object? value)
    {
        if (Target == null) throw new InvalidOperationException($"'{Method}' has no component to call it on");
        ReadArguments();
        var callee = value != null && Arguments.Length == 0 ? Callee.Find(Target.GetType(), Method, [value.GetType()]) : null;
        var result = callee != null ? callee.Invoke(Target, [value])
            : (Callee.Find(Target.GetType(), Method, [.. _types]) ?? throw new MissingMethodException(Missing())).Invoke(Target, _passed);
        if (result is IEnumerator<Wait> steps) Target.Start(steps);
    }

    protected override void Update()
    {
        if (_routine!.IsDone) End();
    }

    void End()
    {
        if (_routine?.Failure is { } fault) GiveUp(fault);
        else Finish();
    }

    protected internal override string? ErrorCheck()
    {
        if (Target is null) return $"'{Method}' has no component to call it on";
        if (Callee.Find(Target.GetType(), Method, [.. Arguments.Select(TypeOf)]) is not { } callee) return Missing();
        return Result == null || Conversion.Distance(callee.Result, Result.Type) != null ? null
            : $"'{Method}' gives {callee.Result.Name}, but '{Result.Name}' takes {Result.Type.Name}";
    }

    /// <summary>Reads the arguments. New objects are made only for values that have changed.</summary>
    void ReadArguments()
    {
        if (_given.Length != Arguments.Length) (_given, _passed, _types) = (new object?[Arguments.Length], new object?[Arguments.Length],
            new Type?[Arguments.Length]);
        if (_calleeOf != Target.GetType()) _callee = null;
        for (var i = 0; i < Arguments.Length; i++)
        {
            _passed[i] = _given[i] = Arguments[i]?.Box(_given[i]);
            var type = TypeOf(Arguments[i]);
            if (_types[i] == type) continue;
            _types[i] = type;
            _callee = null;
        }
    }

    /// <summary>The type of an argument. A variable that may hold any object has the type of what it holds.</summary>
    static Type? TypeOf(Var? argument) => argument?.Type == typeof(object) ? argument.Boxed?.GetType() : argument?.Type;

    string Missing() =>
        $"{Target.GetType().Name} has no public method '{Method}' for ({string.Join(", ", Arguments.Select(argument => TypeOf(argument)?.Name ?? "none"))})";
}
