namespace NV.Actions.Modules;

/// <summary>
/// Lets modules, which are machines that several activities use, tell whoever drives them what happens: by an event's name, with values
/// of their variables.
/// </summary>
public class FsmEventManager : Component
{
    static readonly ManagerInstance<FsmEventManager> _instance = new();

    public static FsmEventManager Instance => _instance.Value!;

    /// <summary>The machines that listen to each event of each module.</summary>
    public Dictionary<(StateMachine Module, string Event), Dictionary<StateMachine, Action<string, Var[]>>> ModuleEvents { get; } = [];

    /// <summary>Lets a machine listen to a module; false when it listens already, and its first callback stays.</summary>
    public bool RegisterModuleEventListener(StateMachine eventFSM, string eventName, StateMachine listener, Action<string, Var[]> action)
    {
        foreach (var key in ModuleEvents.Keys.Where(key => key.Module.IsDestroyed)) ModuleEvents.Remove(key);
        if (!ModuleEvents.TryGetValue((eventFSM, eventName), out var listeners)) ModuleEvents[(eventFSM, eventName)] = listeners = [];
        if (listeners.TryAdd(listener, action)) return true;
        Log.Warning($"{listener.Describe()} is already listening to event {eventName} on {eventFSM.Describe()}");
        return false;
    }

    /// <summary>Tells all who listen at this moment, whatever they do meanwhile.</summary>
    public void FireModuleEvent(StateMachine eventFSM, string eventName, Var[] data)
    {
        if (!ModuleEvents.TryGetValue((eventFSM, eventName), out var listeners)) return;
        foreach (var callback in listeners.Values.ToArray())
            Callbacks.Each(callback, (eventName, data), static (callback, told) => callback(told.eventName, told.data));
    }

    public void DeregisterModuleEventListener(StateMachine eventFSM, string eventName, StateMachine listener)
    {
        if (!ModuleEvents.TryGetValue((eventFSM, eventName), out var listeners)) return;
        listeners.Remove(listener);
        if (listeners.Count == 0) RemoveModuleEvent(eventFSM, eventName);
    }

    public bool RemoveModuleEvent(StateMachine eventFSM, string eventName) => ModuleEvents.Remove((eventFSM, eventName));

    protected override void Created() => _instance.Claim(this);
}
