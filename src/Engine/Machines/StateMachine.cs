using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace NV.Engine;

/// <summary>
/// Behaviour as data: states with actions, typed variables, and events that lead from state to state. It enters the first
/// state after its scene's scripts have started.
/// </summary>
public sealed class StateMachine : Component
{
    /// <summary>How many changes of state one frame may have: more are a loop without end.</summary>
    const int MostChanges = 500;

    internal string _name = "";
    internal List<Var> _variables = [];
    internal List<State> _states = [];
    internal List<Transition> _always = [];

    /// <summary>
    /// What happens when the machine is switched off and on again: if true it starts from its first state, else it goes on in the same
    /// state.
    /// </summary>
    public bool RestartOnEnable = true;

    readonly HashSet<string> _reported = [];

    /// <summary>Events that came while the machine couldn't handle them: while its tree woke, or between two states.</summary>
    readonly Queue<string> _held = [];

    /// <summary>Events for things that the student has done, and that no state has expected yet.</summary>
    readonly List<string> _kept = [];

    State? _active, _postponed;
    int _visits, _entered, _changes, _changesFrame;
    bool _hasBegun, _isLeaving;

    internal StateMachine() { }
    public StateMachine(string name) => _name = name;

    public string Name => _name;

    /// <summary>The first one is entered first.</summary>
    public IReadOnlyList<State> States { get => _states; set => _states = [.. value]; }

    /// <summary>The transitions that hold in every state; a state's own come first.</summary>
    public IReadOnlyList<Transition> Always { get => _always; set => _always = [.. value]; }

    public IReadOnlyList<Var> Variables => _variables;
    public State? ActiveState => _active;
    public string ActiveStateName => _active?.Name ?? "";

    /// <summary>The message of the last action that failed. Whoever has dealt with it may clear it.</summary>
    public string Fault { get; set; } = "";

    /// <summary>The number of the running visit of a state, or 0 between visits.</summary>
    internal int Visit { get; private set; }

    // Variables: declared by recipes, found by scripts.

    public Var<int> Int(string name, int value = 0) => Declare(name, value);
    public Var<float> Float(string name, float value = 0) => Declare(name, value);
    public Var<bool> Bool(string name, bool value = false) => Declare(name, value);
    public Var<string> Text(string name, string value = "") => Declare(name, value);
    public Var<SceneObject?> Thing(string name, SceneObject? value = null) => Declare(name, value);

    /// <summary>
    /// Declares a variable of any other type: a clip, a picture, a colour, an enumeration, an array. If it exists already, it is returned,
    /// and gets the value unless that is empty.
    /// </summary>
    public Var<T> Declare<T>(string name, T value = default!)
    {
        if (Find<T>(name) is { } known)
        {
            if (value is not (null or 0 or 0f or false or "" or Array { Length: 0 })) known.Value = value;
            return known;
        }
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

    /// <summary>
    /// Writes a variable. If the recipe hasn't declared it, it is added. If it has another type, nothing is written, and the log says so
    /// once.
    /// </summary>
    public void Set<T>(string name, T value)
    {
        if (Find(name) is not { } variable) Declare(name, value);
        else if (variable is Var<T> exact) exact.Value = value;
        else
            try { variable.Boxed = value; }
            catch (Exception exception) when (exception is InvalidCastException or ArgumentException or OverflowException)
            {
                if (_reported.Add(name)) Log.Warning($"Variable '{name}' of {Describe()} takes no such value: {exception.Message}.");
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

    /// <summary>Enters the first state inside the call. Left alone, a machine that is on does so within the frame.</summary>
    public void Begin()
    {
        if (_hasBegun || !IsWorking || MustHold) return;
        Hooks.StartDue();
        if (_hasBegun || !IsWorking) return; // a script that started has used the machine
        _hasBegun = true;
        Go(_postponed ?? _states.FirstOrDefault());
    }

    /// <summary>
    /// Sends an event, which has its effect before the call returns. A machine that is off gets no events, and one that hasn't begun yet
    /// begins first. While its tree wakes, or while a state is being left, the event waits until that is done.
    /// </summary>
    public void Send(string eventName)
    {
        if (!IsWorking) return;
        if (MustHold)
        {
            _held.Enqueue(eventName);
            return;
        }
        Begin();
        if (TargetOf(eventName) is { } target) Go(target);
    }

    /// <summary>
    /// Sends an event that must not get lost, such as an answer of the student. If the present state doesn't expect it, it waits for the
    /// next state that does.
    /// </summary>
    public void SendKept(string eventName)
    {
        if (!IsWorking) return;
        _kept.Add(eventName);
        if (MustHold) return;
        Begin();
        SendNextKept();
    }

    /// <summary>Goes to a state whatever the transitions say.</summary>
    public void Force(string stateName)
    {
        if (!IsWorking || FindState(stateName) is not { } state) return;
        if (MustHold)
        {
            _postponed = state;
            return;
        }
        Hooks.StartDue();
        _hasBegun = true;
        Go(state);
    }

    public string Describe() => $"machine '{_name}' on '{Object?.Path}'" + (_active == null ? "" : $" in state '{_active.Name}'");

    protected override void SwitchedOff()
    {
        if (RestartOnEnable) Stop();
    }

    protected override void Destroyed() => Stop();

    internal override void Filled()
    {
        foreach (var state in _states)
            foreach (var action in state._actions) action.Machine = this;
    }

    protected override void Created() => Filled();

    internal void Step()
    {
        if (!IsWorking) return;
        if (!_hasBegun) Begin();
        else if (_postponed != null) Go(_postponed);
        else if (_active is { } state) Step(state);
    }

    bool MustHold => _isLeaving || (!_hasBegun && Hooks.IsWaking);

    void Step(State state)
    {
        if (_entered < state._actions.Count) // it was switched off while it entered the state
        {
            if (EnterRest(state)) Go(Following(state));
            return;
        }
        var visit = Visit;
        foreach (var action in state._actions)
        {
            if (action.IsFinished) continue;
            action.RunUpdate();
            if (!IsStillIn(visit)) return;
        }
        if (Following(state) is { } next) Go(next);
    }

    /// <summary>
    /// Enters a state. If all its actions finish at once, the following states are entered, too. Then the events that had to wait are sent.
    /// </summary>
    void Go(State? next)
    {
        while (next != null)
        {
            if (IsLooping(next))
            {
                _postponed = next;
                return;
            }
            if (!Leave(ref next) || !Enter(next)) return;
            next = Following(next);
        }
        while (_held.TryDequeue(out var eventName)) Send(eventName);
        SendNextKept();
    }

    /// <summary>Sends the first waiting event that the state expects. The state that follows then sends the next one.</summary>
    void SendNextKept()
    {
        if (_kept.Count == 0 || _kept.FindIndex(eventName => TargetOf(eventName) != null) is not (>= 0 and var next)) return;
        var expected = _kept[next];
        _kept.RemoveAt(next);
        Send(expected);
    }

    /// <summary>Leaves the present state. False if the machine was stopped meanwhile.</summary>
    bool Leave(ref State next)
    {
        _postponed = null;
        var visits = _visits;
        Leave();
        if (_visits != visits) return false;
        next = _postponed ?? next; // what an exit forces wins
        _postponed = IsWorking ? null : next;
        return IsWorking;
    }

    /// <summary>Starts the actions of a state. False if one of them led to another state, or switched the machine off.</summary>
    bool Enter(State state)
    {
        var previous = _active;
        _active = state;
        _entered = 0;
        var visit = Visit = ++_visits;
        Machines.Report(this, previous, state);
        return IsStillIn(visit) && EnterRest(state);
    }

    bool EnterRest(State state)
    {
        var visit = Visit;
        while (_entered < state._actions.Count)
        {
            state._actions[_entered++].RunEnter(visit);
            if (!IsStillIn(visit)) return false;
        }
        return true;
    }

    bool IsStillIn(int visit) => Visit == visit && IsWorking && _postponed == null;

    State? Following(State state)
    {
        foreach (var action in state._actions)
            if (!action.IsFinished) return null;
        return TargetOf(Transition.Finished);
    }

    void Leave()
    {
        if (_active is not { } state || Visit == 0) return;
        var entered = _entered;
        Visit = 0;
        _isLeaving = true;
        for (var i = 0; i < entered; i++) state._actions[i].RunExit();
        _isLeaving = false;
    }

    void Stop()
    {
        Leave();
        _visits++;
        _active = _postponed = null;
        _held.Clear();
        _kept.Clear();
        _hasBegun = false;
    }

    bool IsLooping(State next)
    {
        if (_changesFrame != Clock.Frame) (_changes, _changesFrame) = (0, Clock.Frame);
        if (++_changes < MostChanges && RuntimeHelpers.TryEnsureSufficientExecutionStack()) return false;
        if (_reported.Add("end")) Log.Error($"{Describe()} changes its state without end; '{next.Name}' has to wait for the next frame.");
        return true;
    }

    State? TargetOf(string eventName) => TargetOf(eventName, _active?._transitions) ?? TargetOf(eventName, _always);

    State? TargetOf(string eventName, List<Transition>? transitions)
    {
        if (transitions != null)
            foreach (var transition in transitions)
                if (transition.Event == eventName) return FindState(transition.Target);
        return null;
    }

    State? FindState(string name)
    {
        foreach (var state in _states)
            if (state.Name == name) return state;
        if (_reported.Add("state " + name)) Log.Error($"{Describe()} has no state '{name}'.");
        return null;
    }

    void ReportMissing(string name)
    {
        if (_reported.Add(name)) Log.Warning($"Variable '{name}' is missing in {Describe()}.");
    }
}
