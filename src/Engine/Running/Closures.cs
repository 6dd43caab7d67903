using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace NV.Engine;

/// <summary>Finds whose lambda it is, when one that uses local variables has been subscribed.</summary>
static class Closures
{
    static readonly ConcurrentDictionary<Type, FieldInfo?> _owners = new();

    public static object? OwnerOf(object? target)
    {
        while (target is not null and not EngineObject and not MachineAction && _owners.GetOrAdd(target.GetType(), FindOwner) is { } owner)
            target = owner.GetValue(target);
        return target;
    }

    /// <summary>The compiler keeps the lambda's object, or the variables around it, in a field of its own naming.</summary>
    static FieldInfo? FindOwner(Type type) => !type.IsDefined(typeof(CompilerGeneratedAttribute)) ? null
        : type.GetField("<>4__this") ?? type.GetFields()
            .FirstOrDefault(static field => field.Name.StartsWith("CS$<>8__locals", StringComparison.Ordinal));
}
