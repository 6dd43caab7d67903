using System.Collections.Concurrent;

namespace NV.Engine;

[Flags]
enum HookKinds
{
    Created = 1, SwitchedOn = 2, Started = 4, Update = 8, FixedUpdate = 16, LateUpdate = 32, SwitchedOff = 64, Destroyed = 128,
    TriggerEnter = 256, TriggerStay = 512, TriggerExit = 1024,
}

/// <summary>Which hooks a type has: only those are called.</summary>
static class HookTable
{
    // boxed: such a dictionary is compiled already when the program starts
    static readonly ConcurrentDictionary<Type, object> _kinds = new();

    public static HookKinds Of(Component component) => (HookKinds)_kinds.GetOrAdd(component.GetType(), static (_, component) =>
    {
        var (kinds, hooks) = (default(HookKinds), component.AllHooks);
        // found by their names, the runtime would keep a description of each for each type
        for (var i = 0; i < hooks.Length; i++)
            if (hooks[i].Method.DeclaringType != typeof(Component)) kinds |= (HookKinds)(1 << i);
        return kinds;
    }, component);
}
