namespace NV.Engine;

/// <summary>All machines of the run.</summary>
public static class Machines
{
    static readonly PerRun<Action<StateMachine, State?, State>?> _stateChanged = new();
    static readonly PerRun<List<Var>> _globals = new(() => []);

    /// <summary>Machine, state that was left, state that is entered. States passed within one frame are reported, too.</summary>
    public static event Action<StateMachine, State?, State>? StateChanged
    {
        add => _stateChanged.Value += value;
        remove => _stateChanged.Value -= value;
    }

    /// <summary>Machines that work now, in tree order.</summary>
    public static IReadOnlyList<StateMachine> Running => TreeOrder.Of<StateMachine>();

    /// <summary>Sends an event to every machine that works now.</summary>
    public static void Broadcast(string eventName)
    {
        foreach (var machine in TreeOrder.Of<StateMachine>()) machine.Send(eventName);
    }

    /// <summary>A variable that all machines share; it is there from its first use on.</summary>
    public static Var<T> Global<T>(string name, T value = default!)
    {
        foreach (var variable in _globals.Value)
            if (variable is Var<T> found && found.Name == name) return found;
        var global = new Var<T>(name, value);
        _globals.Value.Add(global);
        return global;
    }

    internal static void Step()
    {
        foreach (var machine in TreeOrder.Of<StateMachine>()) machine.Step();
    }

    internal static void Report(StateMachine machine, State? left, State entered) => _stateChanged.Value?.Invoke(machine, left, entered);
}
