using NV.Network.Cloud.Session;

namespace NV.Logging;

public class StateChangedEventArgs(string fsm, string newState, string previousState) : EventArgs
{
    public string FSM => fsm;
    public string NewState => newState;
    public string PreviousState => previousState;
}

/// <summary>
/// Logs which states the running machines go through, once a frame: of several changes in one frame only the last one is seen. Machines
/// with a <see cref="DoNotLogFsm"/> marker are left out.
/// </summary>
public class MachineTrace : Component
{
    static readonly ManagerInstance<MachineTrace> _instance = new();

    readonly Dictionary<StateMachine, string> _fsmKeys = [];
    readonly OrderedDictionary<string, string> _currentStates = [];
    readonly HashSet<StateMachine> _fsmsToNotLog = [];

    public static MachineTrace? Instance => _instance.Value;

    /// <summary>The scene, dataset, object and machine, with the state that it is in.</summary>
    public IReadOnlyDictionary<string, string> CurrentActiveStates => _currentStates;

    public event EventHandler<StateChangedEventArgs>? StateChangedHandler;

    public void AddFsmToSkipLoggingFor(DoNotLogFsm marker)
    {
        if (marker.AssociatedFsm is { } machine) _fsmsToNotLog.Add(machine);
    }

    public void RemoveFsmToSkipLoggingFor(DoNotLogFsm marker)
    {
        if (marker.AssociatedFsm is { } machine) _fsmsToNotLog.Remove(machine);
    }

    protected override void Created() => _instance.Claim(this);
    protected override void Started() => GlobalEventManager.Instance!.OnSceneChange += OnSceneChange;

    protected override void Update()
    {
        foreach (var machine in Machines.Running)
        {
            if (machine.ActiveState == null || _fsmsToNotLog.Contains(machine)) continue;
            if (!_fsmKeys.TryGetValue(machine, out var key)) _fsmKeys[machine] = key = Name(machine);
            var state = machine.ActiveStateName;
            if (!_currentStates.TryGetValue(key, out var previous)) Log.Info($"[{key}] Started FSM: starting in {state}");
            else if (previous != state) Log.Info($"[{key}] Active FSM transitioning from {previous} to {state}");
            else continue;
            _currentStates[key] = state;
            StateChangedHandler.RaiseEvent(this, new(machine.Name, state, previous ?? ""));
        }
    }

    void OnSceneChange(object? sender, SceneArgs args)
    {
        _fsmKeys.Clear();
        _currentStates.Clear();
        _fsmsToNotLog.Clear();
    }

    static string Name(StateMachine machine) =>
        $"{machine.Object.Scene}:{SessionData.Instance.DataSetNum} -- {machine.Object.Name}:{machine.Name}({machine.GetHashCode()})";
}

/// <summary>Keeps a machine out of the trace.</summary>
public class DoNotLogFsm : Component
{
    internal StateMachine? _fsm;

    public StateMachine? AssociatedFsm => _fsm.Live;

    protected override void Created() => _fsm = _fsm.Live ?? Get<StateMachine>();
    protected override void SwitchedOn() => MachineTrace.Instance?.AddFsmToSkipLoggingFor(this);
    protected override void SwitchedOff() => MachineTrace.Instance?.RemoveFsmToSkipLoggingFor(this);
}
