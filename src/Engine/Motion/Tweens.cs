namespace NV.Engine;

/// <summary>Keeps all tweens that run.</summary>
public static class Tweens
{
    sealed class State
    {
        public readonly List<Tween> Running = [], Fresh = [];
    }

    static readonly PerRun<State> _state = new(() => new());

    /// <summary>
    /// Stops what moves, fades or changes an object or a component, without callbacks; returns how many tweens there were.
    /// </summary>
    public static int Stop(EngineObject target)
    {
        var stopped = 0;
        foreach (var tween in All()) stopped += tween.Stop(target);
        return stopped;
    }

    /// <summary>Completes the target's tweens, callbacks included; returns how many there were.</summary>
    public static int Finish(EngineObject target) => Finish(tween => tween.IsOf(target));

    /// <summary>Completes every tween, endless ones too; answers how many ran. What the callbacks begin runs on.</summary>
    public static int FinishAll() => Finish(_ => true);

    /// <summary>
    /// The place in the world to which tweens are moving the object; null if none does. Each axis may have its own tween.
    /// </summary>
    public static Vector3? DestinationOf(SceneObject target)
    {
        Vector3? destination = null;
        foreach (var tween in All()) destination = tween.DestinationOf(target, Axis.All, destination ?? target.Position) ?? destination;
        return destination;
    }

    /// <summary>Stops all that moves the object, and returns the place to which it was moving.</summary>
    public static Vector3? Grab(SceneObject target)
    {
        var destination = DestinationOf(target);
        foreach (var tween in All()) tween.StopMoves(target, Axis.All, successor: null);
        return destination;
    }

    internal static void StopMoves(SceneObject target, Axis axes, Tween successor)
    {
        foreach (var tween in _state.Value.Running) tween.StopMoves(target, axes, successor);
    }

    internal static void Add(Tween tween) => _state.Value.Fresh.Add(tween);

    /// <summary>Takes a tween out of the list, because a sequence plays it from now on.</summary>
    internal static void Remove(Tween tween)
    {
        var state = _state.Value;
        if (!state.Fresh.Remove(tween)) state.Running.Remove(tween);
    }

    internal static void Step()
    {
        var state = _state.Value;
        var running = state.Running;
        for (var i = 0; i < state.Fresh.Count; i++)
        {
            state.Fresh[i].Prepare(); // so that what it replaces neither moves nor completes any more
            running.Add(state.Fresh[i]);
        }
        state.Fresh.Clear();
        for (var i = 0; i < running.Count; i++)
        {
            try { running[i].Step(); }
            catch (Exception exception)
            {
                Log.Exception(exception, running[i].Owner);
                running[i].Stop();
            }
        }
        running.RemoveAll(static tween => tween.IsDone);
    }

    static int Finish(Func<Tween, bool> isMeant)
    {
        var finished = 0;
        foreach (var tween in All())
        {
            if (tween.IsDone || !isMeant(tween)) continue;
            finished++;
            tween.Finish();
        }
        return finished;
    }

    /// <summary>A copy of the list, the oldest tween first, because callbacks may start others.</summary>
    static Tween[] All() => [.. _state.Value.Running, .. _state.Value.Fresh];
}
