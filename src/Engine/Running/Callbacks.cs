namespace NV.Engine;

/// <summary>
/// The only way in which callbacks, event handlers and what pointers and colliders tell are called: each runs on its own, an exception
/// ends only it, those of destroyed owners are skipped, and one that belongs to an action knows which visit of its state it serves.
/// </summary>
public static class Callbacks
{
    public static void Raise(EventHandler? handlers, object? sender, EventArgs e) =>
        Each(handlers, (sender, e), static (handler, told) => handler(told.sender, told.e));

    public static void Raise<T>(EventHandler<T>? handlers, object? sender, T e) =>
        Each(handlers, (sender, e), static (handler, told) => handler(told.sender, told.e));

    public static void Run(Action? callbacks) => Each(callbacks, 0, static (callback, _) => callback());

    public static void Run<T>(Action<T>? callbacks, T argument) =>
        Each(callbacks, argument, static (callback, argument) => callback(argument));

    internal static void Each<TCallback, T>(TCallback? callbacks, T told, Action<TCallback, T> call) where TCallback : Delegate
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks)) Call(callback.Target, callback, told, call);
    }

    /// <param name="owner">Whose call it is.</param>
    internal static void Call<TTarget, T>(object? owner, TTarget target, T told, Action<TTarget, T> call)
    {
        owner = Closures.OwnerOf(owner);
        var action = owner as MachineAction;
        if ((action?.Machine ?? owner) is EngineObject { IsDestroyed: true }) return;
        var outerHome = Scenes.EnterHome((action?.Machine ?? owner as Component)?.Object?.Scene);
        var actionCall = action?.BeginCall() ?? default;
        try { call(target, told); }
        catch (Exception exception) { Log.Exception(exception, owner); }
        finally
        {
            actionCall.End();
            Scenes.LeaveHome(outerHome);
        }
    }
}
