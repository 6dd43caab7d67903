namespace NV.Engine;

/// <summary>
/// One thing that a state does. Its inputs are non-private fields, mostly <see cref="Var{T}"/>. An action lives as long as its
/// machine, so private fields survive from one visit of the state to the next.
/// </summary>
/// <remarks>
/// Every call into an action serves one visit. Once that visit is over, the rest of the call can neither finish the action nor send to
/// its machine; calls that begin later may still send. A routine that the action starts knows its visit: use one for whatever takes
/// time, and no callback of an earlier visit finishes a later one.
/// </remarks>
public abstract class MachineAction
{
    int _visit; // of the state, in which the action was last entered
    int _call;  // the visit that the call now running serves; AfterVisit when it began too late for any

    const int AfterVisit = -1;

    /// <summary>Sets the defaults; another one is given in <see cref="Reset"/>, which runs before the scene's values are read.</summary>
    protected MachineAction() => Reset();

    /// <summary>The machine that runs the action; none while its recipe is being written.</summary>
    public StateMachine? Machine { get; internal set; }

    public SceneObject Object => Machine!.Object;

    /// <summary>Whether it works: from the moment when its state is entered until it finishes.</summary>
    public bool IsActive => IsVisited && !IsFinished;

    public bool IsFinished { get; private set; }

    protected virtual void Reset() { }

    /// <summary>Called when the state is entered.</summary>
    protected virtual void Enter() => Finish();

    /// <summary>Called every frame until the action has finished.</summary>
    protected virtual void Update() { }

    /// <summary>Called when the state is left, also after finishing.</summary>
    protected virtual void Exit() { }

    /// <summary>What is wrong with the scene's values, or null.</summary>
    protected internal virtual string? ErrorCheck() => null;

    /// <summary>Marks the action as done. The machine moves on after its pass, when all actions of the state are.</summary>
    protected void Finish()
    {
        if (IsVisited && !IsCallOver && _call != AfterVisit) IsFinished = true;
    }

    /// <summary>
    /// Sends an event to the action's own machine. The state may be left inside the call; then what follows in it is void.
    /// </summary>
    protected void Send(string? eventName)
    {
        if (!string.IsNullOrEmpty(eventName) && !IsCallOver) Machine!.Send(eventName);
    }

    /// <summary>The object that the scene has given the action, or the machine's own if it names no variable.</summary>
    protected SceneObject? GivenOrOwn(Var<SceneObject?>? input) => input == null ? Object : input.Value;

    /// <summary>Runs a routine on the machine; it outlives the visit.</summary>
    protected Routine Start(IEnumerator<Wait> steps) => Routines.Start(Machine!, steps, this);

    internal bool IsVisited => Machine is { } machine && _visit != 0 && _visit == machine.Visit;

    /// <summary>Whether the state was left while a call into the action was still running.</summary>
    bool IsCallOver => _call > 0 && _call != Machine!.Visit;

    /// <summary>The visit that the running call serves; for a call that nobody announced, the one that goes on now.</summary>
    internal int VisitOfCall => _call != 0 ? _call : IsVisited ? _visit : AfterVisit;

    /// <summary>
    /// Begins a call into the action from outside the machine's own pass: a callback, or a step of a routine, which knows its visit.
    /// </summary>
    internal ActionCall BeginCall(int? visit = null)
    {
        var call = new ActionCall(this, _call);
        _call = IsVisited && (visit ?? _visit) == _visit ? _visit : AfterVisit;
        return call;
    }

    internal void EndCall(int outerCall) => _call = outerCall;

    /// <summary>Ends the action because something in it is broken, which must not hold up the child.</summary>
    internal void GiveUp(Exception fault)
    {
        Machine!.Fault = fault.Message;
        Send(Transition.Failed);
        Finish();
    }

    internal void RunEnter(int visit)
    {
        _visit = visit;
        IsFinished = false;
        Run(static action => action.Enter());
    }

    internal void RunUpdate() => Run(static action => action.Update());

    /// <summary>Runs when the state has been left: exits can neither finish the action nor send events.</summary>
    internal void RunExit()
    {
        var outer = _call;
        _call = _visit;
        try { Exit(); }
        catch (Exception exception) { Log.Exception(exception, this); }
        _call = outer;
    }

    void Run(Action<MachineAction> part)
    {
        var outer = _call;
        _call = _visit;
        try { part(this); }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            GiveUp(exception);
        }
        _call = outer;
    }
}

/// <summary>A running call into an action; its end gives way to the one around it.</summary>
readonly struct ActionCall(MachineAction? action, int outerCall)
{
    public void End() => action?.EndCall(outerCall);
}
