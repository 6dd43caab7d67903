namespace NV.Engine;

/// <summary>
/// Something that happens over time, written as one method that yields its waits. Whoever waits for it goes on when it has ended, in
/// whatever way: <see cref="Failure"/> tells.
/// </summary>
public sealed class Routine : IStep
{
    internal IEnumerator<Wait>? Steps;
    internal Wait Waiting;
    internal int WaitsSince;
    internal double WaitsUntil;
    internal bool IsStepping, MustStop;

    internal Routine(Component owner, IEnumerator<Wait> steps, MachineAction? action)
    {
        (Owner, Steps, Action) = (owner, steps, action);
        Visit = action?.VisitOfCall ?? 0;
    }

    public Component Owner { get; }
    public bool IsDone => Steps == null;

    /// <summary>The exception that ended it, if one did.</summary>
    public Exception? Failure { get; internal set; }

    /// <summary>The action that started it, if one did.</summary>
    internal MachineAction? Action { get; }

    /// <summary>The visit of the action's state that it serves.</summary>
    internal int Visit { get; }

    /// <summary>
    /// Ends the routine and runs its <c>finally</c> blocks. If the routine itself calls this, it ends with its next wait.
    /// </summary>
    public void Stop() => Routines.Stop(this);

    bool IStep.Advance() => !IsDone;
}
