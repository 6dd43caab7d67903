using System.Diagnostics.CodeAnalysis;

namespace NV.Engine;

/// <summary>
/// Behaviour as data: states with actions, typed variables, and events that lead from state to state. It enters the first
/// state after its scene's scripts have started.
/// </summary>
public sealed class StateMachine : Component
{
    /// <summary>More changes of state than this in one frame are a loop without end.</summary>
    const int MostChanges = 500;

    internal string _name = "";
    internal List<Var> _variables = [];
    internal List<State> _states = [];
    internal List<Transition> _always = [];

    /// <summary>False: switched off and on again, the machine goes on in the same state instead of starting afresh.</summary>
    public bool RestartOnEnable = true;

    readonly HashSet<string> _missing = [];
    State? _active;
    int _visits, _entered, _changes, _changesFrame;
    bool _hasBegun;

    internal StateMachine() { }
    public StateMachine(string name) => _name = name;

    public string Name => _name;

    /// <summary>The first one is entered first.</summary>
    public IReadOnlyList<State> States { get => _states; set => _states = [.. value]; }

    /// <summary>Transitions that hold in every state; a state's own come first.</summary>
    public IReadOnlyList<Transition> Always { get => _always; set => _always = [.. value]; }

    public IReadOnlyList<Var> Variables => _variables;
    public State? ActiveState => _active;
    public string ActiveStateName => _active?.Name ?? "";

    /// <summary>The number of the running visit of a state, or 0 between visits.</summary>
    internal int Visit { get; private set; }

    // Variables: declared by recipes, found by scripts.

    public Var<int> Int(string name, int value = 0) => Declare(name, value);
    public Var<float> Float(string name, float value = 0) => Declare(name, value);
    public Var<bool> Bool(string name, bool value = false) => Declare(name, value);
    public Var<string> Text(string name, string value = "") => Declare(name, value);
    public Var<SceneObject?> Thing(string name, SceneObject? value = null) => Declare(name, value);

    /// <summary>A variable of any other kind: a clip, a picture, a colour, an enumeration, an array.</summary>
    public Var<T> Declare<T>(string name, T value = default!)
    {
        var variable = new Var<T>(name, value);
        _variables.Add(variable);
        return variable;
    }

    /// <summary>The variable of exactly this name, whatever its type.</summary>
    public Var? Find(string name) => _variables.Find(variable => variable.Name == name);

    /// <summary>The variable of exactly this name and type.</summary>
    public Var<T>? Find<T>(string name)
    {
        foreach (var variable in _variables)
            if (variable is Var<T> found && found.Name == name) return found;
        return null;
    }

    public bool Has(string name) => Find(name) != null;

    /// <summary>Writes a variable. One that is missing, or of another kind, is logged once and passed over.</summary>
    public void Set<T>(string name, T value)
    {
        if (Find(name) is not { } variable)
        {
            ReportMissing(name);
            return;
        }
        if (variable is Var<T> exact) exact.Value = value;
        else
            try { variable.Boxed = value; }
            catch (Exception exception) when (exception is InvalidCastException or ArgumentException or OverflowException)
            {
                if (_missing.Add(name)) Log.Warning($"Variable '{name}' of {Describe()} takes no such value: {exception.Message}.");
            }
    }

    /// <summary>Reads a variable; the type's default when it is missing or of another kind.</summary>
    [return: MaybeNull]
    public T Get<T>(string name)
    {
        if (Find(name) is not { } variable)
        {
            ReportMissing(name);
            return default;
        }
        if (variable is Var<T> exact) return exact.Value;
        return variable.Boxed is { } value && Conversion.IsPossible(typeof(T), value) ? (T?)Conversion.To(typeof(T), value) : default;
    }

    // Running

    /// <summary>Acts inside the call. A machine that is off gets no events; one that has not begun yet begins first.</summary>
    public void Send(string eventName)
    {
        if (!IsWorking) return;
        if (!_hasBegun)
        {
            Hooks.StartDue();
            Begin();
        }
        if (TargetOf(eventName) is { } target) Go(target);
    }

    /// <summary>Goes to a state whatever the transitions say.</summary>
    public void Force(string stateName)
    {
        if (!IsWorking) return;
        _hasBegun = true;
        if (FindState(stateName) is { } state) Go(state);
    }

    public string Describe() => $"machine '{_name}' on '{Object?.Path}'" + (_active == null ? "" : $" in state '{_active.Name}'");

    protected override void SwitchedOff()
    {
        if (!RestartOnEnable) return;
        Leave();
        _active = null;
        _hasBegun = false;
    }

    protected override void Destroyed()
    {
        Leave();
        _active = null;
    }

    internal override void Filled()
    {
        foreach (var state in _states)
            foreach (var action in state._actions) action.Machine = this;
    }

    protected override void Created() => Filled();

    internal void Step()
    {
        if (!IsWorking) return;
        if (!_hasBegun)
        {
            Begin();
            return;
        }
        if (_active is not { } state) return;
        var visit = Visit;
        foreach (var action in state._actions)
        {
            if (action.IsFinished) continue;
            action.RunUpdate();
            if (Visit != visit) return;
        }
        if (AreAllFinished(state) && TargetOf(Transition.Finished) is { } next) Go(next);
    }

    void Begin()
    {
        if (_hasBegun) return;
        _hasBegun = true;
        if (_states.Count > 0) Go(_states[0]);
    }

    /// <summary>Enters a state, and those that follow at once because all actions finish on entry.</summary>
    void Go(State? next)
    {
        while (next != null)
        {
            if (IsLooping(next)) return;
            Leave();
            var previous = _active;
            _active = next;
            var visit = Visit = ++_visits;
            _entered = 0;
            Machines.Report(this, previous, next);
            foreach (var action in next._actions)
            {
                _entered++;
                action.RunEnter(visit);
                if (Visit != visit || !IsWorking) return;
            }
            next = AreAllFinished(next) ? TargetOf(Transition.Finished) : null;
        }
    }

    void Leave()
    {
        if (_active is not { } state || Visit == 0) return;
        var entered = _entered;
        Visit = 0;
        for (var i = 0; i < entered; i++) state._actions[i].RunExit();
    }

    bool IsLooping(State next)
    {
        if (_changesFrame != Clock.Frame) (_changes, _changesFrame) = (0, Clock.Frame);
        if (++_changes < MostChanges) return false;
        if (_changes == MostChanges) Log.Error($"{Describe()} changes its state without end; '{next.Name}' has to wait for the next frame.");
        return true;
    }

    State? TargetOf(string eventName)
    {
        var transition = _active?._transitions.Find(candidate => candidate.Event == eventName) ?? _always.Find(candidate => candidate.Event == eventName);
        return transition == null ? null : FindState(transition.Target);
    }

    State? FindState(string name)
    {
        var state = _states.Find(candidate => candidate.Name == name);
        if (state == null && _missing.Add("state " + name)) Log.Error($"{Describe()} has no state '{name}'.");
        return state;
    }

    static bool AreAllFinished(State state)
    {
        foreach (var action in state._actions)
            if (!action.IsFinished) return false;
        return true;
    }

    void ReportMissing(string name)
    {
        if (_missing.Add(name)) Log.Warning($"Variable '{name}' is missing in {Describe()}.");
    }
}
