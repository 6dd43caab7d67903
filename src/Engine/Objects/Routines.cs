/*
 * Drives routines from their start to their end. Start runs a routine inside the call up to its
 * first wait, and each Step then tests the waits and runs those routines whose wait is over up to
 * their next one. A routine that finishes, fails or is stopped goes through End, which drops it
 * from its owner's list and disposes its enumerator. End leaves it in the waiting list, where
 * later passes skip it as done.
 */
namespace NV.Engine;

/// <summary>Steps the waiting routines, in the order in which they began to wait.</summary>
static class Routines
{
    sealed class State
    {
        /// <summary>
        /// Step swaps these two, so that routines can be added to one while the other is being
        /// walked.
        /// </summary>
        public List<Routine> Waiting = [], Stepped = [];
        public readonly Dictionary<Component, List<Routine>> ByOwner = [];
    }

    static readonly PerRun<State> _state = new(() => new());

    public static Routine Start(Component owner, IEnumerator<Wait> steps, MachineAction? action = null)
    {
        var routine = new Routine(owner, steps, action);
        if (owner.IsDestroyed || owner.Object is not { IsActiveInScene: true })
        {
            Log.Warning($"{owner.GetType().Name} is on no active object and can't run a routine.");
            End(routine);
            return routine;
        }
        var state = _state.Value;
        if (!state.ByOwner.TryGetValue(owner, out var owned)) state.ByOwner[owner] = owned = [];
        // Registered before its first stretch runs, so that a StopAll from inside that stretch
        // finds it.
        owned.Add(routine);
        Advance(state, routine);
        return routine;
    }

    public static void Stop(Routine routine)
    {
        // An enumerator can't be disposed properly while its own code runs, so Advance ends it
        // once MoveNext has returned.
        if (routine.IsStepping) routine.MustStop = true;
        else End(routine);
    }

    public static void StopAll(Component owner)
    {
        if (!_state.Value.ByOwner.TryGetValue(owner, out var owned)) return;
        // A copy, since End removes from the owner's list.
        foreach (var routine in owned.ToArray()) Stop(routine);
    }

    public static void StopAll(Scene scene)
    {
        foreach (var owner in _state.Value.ByOwner.Keys.Where(owner => owner.Object.Scene == scene).ToList()) StopAll(owner);
    }

    public static void Step()
    {
        var state = _state.Value;
        if (state.Waiting.Count == 0) return;
        // Those that begin to wait meanwhile are added after the ones that go on waiting.
        var waiting = state.Waiting;
        state.Waiting = state.Stepped;
        var stillWaiting = 0;
        foreach (var routine in waiting)
        {
            if (routine.IsDone) continue;
            // With A, B, C waiting, if only A goes on and waits anew, the list becomes B, C, A. A
            // routine with a destroyed owner is kept but not run.
            if (routine.Owner.IsDestroyed || !IsOver(routine)) state.Waiting.Insert(stillWaiting++, routine);
            else if (!routine.IsDone) Advance(state, routine);
        }
        waiting.Clear();
        state.Stepped = waiting;
        ResumeAwaiters(state);
    }

    /// <summary>
    /// Continues the routines that waited for one which has just ended. They go on in the same frame, whatever their place in the list.
    /// </summary>
    static void ResumeAwaiters(State state)
    {
        for (var i = 0; i < state.Waiting.Count; i++)
        {
            var routine = state.Waiting[i];
            // Only waits for routines are tested here: IsOver advances its step, and other steps
            // would advance twice in a frame.
            if (routine.Waiting.Target is not Routine || routine.IsDone || routine.Owner.IsDestroyed || !IsOver(routine)) continue;
            state.Waiting.RemoveAt(i);
            Advance(state, routine);
            i = -1; // it may have been awaited, too
        }
    }

    static bool IsOver(Routine routine)
    {
        // No wait ends in the frame it began, which also keeps ResumeAwaiters from going round for
        // ever.
        if (routine.WaitsSince == Clock.Frame) return false;
        return routine.Waiting.Kind switch
        {
            Wait.Kinds.Seconds => Clock.Now >= routine.WaitsUntil - 1e-6,
            Wait.Kinds.RealSeconds => Clock.RealNow >= routine.WaitsUntil - 1e-6,
            Wait.Kinds.Step => !Advance(routine, routine.Waiting.Target!),
            _ => true,
        };
    }

    static void Advance(State state, Routine routine)
    {
        var call = routine.Action?.BeginCall(routine.Visit) ?? default;
        // Objects that the routine makes without a parent go to its owner's scene.
        var outer = Scenes.EnterHome(routine.Owner.Object.Scene);
        routine.IsStepping = true;
        try
        {
            if (!routine.Steps!.MoveNext()) routine.MustStop = true;
            else if (!routine.MustStop) BeginWait(routine, routine.Steps.Current);
        }
        catch (Exception exception)
        {
            routine.Failure = exception;
            routine.MustStop = true;
            Log.Exception(exception, (object?)routine.Action ?? routine.Owner);
            routine.Action?.GiveUp(exception);
        }
        finally
        {
            routine.IsStepping = false;
            Scenes.LeaveHome(outer);
            call.End();
        }
        if (routine.MustStop) End(routine);
        else state.Waiting.Add(routine);
    }

    static void BeginWait(Routine routine, Wait wait)
    {
        routine.Waiting = wait;
        routine.WaitsSince = Clock.Frame;
        // A step that ends at once still costs a wait until the next frame.
        if (wait.Kind == Wait.Kinds.Seconds) routine.WaitsUntil = Clock.Now + wait.Time;
        else if (wait.Kind == Wait.Kinds.RealSeconds) routine.WaitsUntil = Clock.RealNow + wait.Time;
        else if (wait.Kind == Wait.Kinds.Step && !Advance(routine, wait.Target!)) routine.Waiting = Wait.Frame;
    }

    /// <summary>
    /// True while the step goes on; one that throws is logged and counts as over, so the routine
    /// continues.
    /// </summary>
    static bool Advance(Routine routine, IStep step)
    {
        try { return step.Advance(); }
        catch (Exception exception)
        {
            Log.Exception(exception, routine.Owner);
            return false;
        }
    }

    static void End(Routine routine)
    {
        if (routine.Steps is not { } steps) return;
        // Cleared before disposal, so a Stop from a finally block returns at once.
        routine.Steps = null;
        if (_state.Value.ByOwner.TryGetValue(routine.Owner, out var owned))
        {
            owned.Remove(routine);
            if (owned.Count == 0) _state.Value.ByOwner.Remove(routine.Owner);
        }
        var call = routine.Action?.BeginCall(routine.Visit) ?? default;
        try { steps.Dispose(); }
        catch (Exception exception) { Log.Exception(exception, routine.Owner); }
        call.End();
    }
}
