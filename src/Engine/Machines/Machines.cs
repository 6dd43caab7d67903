namespace NV.Engine;

/// <summary>Knows all machines of the run.</summary>
public static class Machines
{
    static readonly PerRun<Action<StateMachine, State?, State>?> _stateChanged = new();
    static readonly PerRun<Dictionary<(string Name, Type Type), Var>> _shared = new(() => []);

    /// <summary>Raised with the machine, the state that was left and the one that is entered, also within one frame.</summary>
    public static event Action<StateMachine, State?, State>? StateChanged
    {
        add => _stateChanged.Value += value;
        remove => _stateChanged.Value -= value;
    }

    /// <summary>The machines that work now, in tree order.</summary>
    public static IReadOnlyList<StateMachine> Running => TreeOrder.Of<StateMachine>();

    /// <summary>Sends an event to every machine that works now.</summary>
    public static void Broadcast(string eventName)
    {
        foreach (var machine in TreeOrder.Of<StateMachine>()) machine.Send(eventName);
    }

    /// <summary>A variable that all machines share, by name and type; it begins with the value that its first user gives.</summary>
    public static Var<T> Global<T>(string name, T value = default!) => new(name, value) { _isGlobal = true };

    internal static Var<T> Shared<T>(string name, T value)
    {
        if (_shared.Value.TryGetValue((name, typeof(T)), out var known)) return (Var<T>)known;
        var shared = new Var<T>(name, value);
        _shared.Value.Add((name, typeof(T)), shared);
        return shared;
    }

    internal static void Step()
    {
        foreach (var machine in TreeOrder.Of<StateMachine>())
        {
            var outer = Scenes.EnterHome(machine.Object.Scene);
            machine.Step();
            Scenes.LeaveHome(outer);
        }
    }

    internal static void Report(StateMachine machine, State? left, State entered) =>
        Callbacks.Each(_stateChanged.Value, (machine, left, entered), static (handler, told) =>
            handler(told.machine, told.left, told.entered));
}
