using System.Collections.Concurrent;
using System.Reflection;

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

    public static HookKinds Of(Type type) => (HookKinds)_kinds.GetOrAdd(type, static type =>
    {
        var kinds = default(HookKinds);
        for (var kind = HookKinds.Created; kind <= HookKinds.TriggerExit; kind = (HookKinds)((int)kind << 1))
            if (type.GetMethod(kind.ToString(), BindingFlags.Instance | BindingFlags.NonPublic, kind >= HookKinds.TriggerEnter
                ? [typeof(Collider)] : [])
                is { IsVirtual: true } method && method.DeclaringType != typeof(Component)) kinds |= kind;
        return kinds;
    });
}
