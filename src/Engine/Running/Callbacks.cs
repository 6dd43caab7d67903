namespace NV.Engine;

/// <summary>
/// The only way in which callbacks and event handlers are called: each runs on its own, an exception ends only it,
/// those of destroyed owners are skipped, and one that belongs to an action knows which visit of its state it serves.
/// </summary>
public static class Callbacks
{
    public static void Raise(EventHandler? handlers, object? sender, EventArgs e)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            if (!Begin(handler.Target, out var call)) continue;
            try { handler(sender, e); }
            catch (Exception exception) { Log.Exception(exception, handler.Target); }
            finally { call.End(); }
        }
    }

    public static void Raise<T>(EventHandler<T>? handlers, object? sender, T e)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            if (!Begin(handler.Target, out var call)) continue;
            try { handler(sender, e); }
            catch (Exception exception) { Log.Exception(exception, handler.Target); }
            finally { call.End(); }
        }
    }

    public static void Run(Action? callbacks)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            if (!Begin(callback.Target, out var call)) continue;
            try { callback(); }
            catch (Exception exception) { Log.Exception(exception, callback.Target); }
            finally { call.End(); }
        }
    }

    public static void Run<T>(Action<T>? callbacks, T argument)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            if (!Begin(callback.Target, out var call)) continue;
            try { callback(argument); }
            catch (Exception exception) { Log.Exception(exception, callback.Target); }
            finally { call.End(); }
        }
    }

    static bool Begin(object? target, out OwnerCall call)
    {
        call = default;
        target = Closures.OwnerOf(target);
        var action = target as MachineAction;
        if ((action?.Machine ?? target) is EngineObject { IsDestroyed: true }) return false;
        var component = action?.Machine ?? target as Component;
        call = new(action?.BeginCall() ?? default, Scenes.EnterHome(component?.Object?.Scene));
        return true;
    }

    readonly struct OwnerCall(ActionCall call, Scene? outerHome)
    {
        public void End()
        {
            call.End();
            Scenes.LeaveHome(outerHome);
        }
    }
}
