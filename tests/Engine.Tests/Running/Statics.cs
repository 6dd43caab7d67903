using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace NV.Engine.Tests;

/// <summary>
/// Finds what many runs in one process would share without wanting to: static state that can be written and lies in no
/// <see cref="PerRun{T}"/> cell. A read-only table has its entries from the start; one that is empty waits to be written.
/// </summary>
static class Statics
{
    /// <summary>Kept alike for all runs, because it depends on the key alone. Of a text only its user can say that.</summary>
    static readonly Type[] _keysOfCaches = [typeof(Type), typeof(MethodInfo), typeof(FieldInfo)];

    public static List<string> Writable(Assembly assembly, params string[] proven) =>
    [
        .. from type in assembly.GetTypes()
           where !type.IsDefined(typeof(CompilerGeneratedAttribute)) && !type.Name.StartsWith('<')
           from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           where !field.IsLiteral && !field.IsDefined(typeof(ThreadStaticAttribute))
           let name = $"{type.FullName}.{field.Name}"
           where !proven.Contains(name) && (!field.IsInitOnly || (!type.ContainsGenericParameters && IsState(field.GetValue(null))))
           select name,
    ];

    static bool IsState(object? value)
    {
        if (value is null or string or Array or Delegate or Type or ValueType) return false;
        var type = value.GetType();
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(PerRun<>)) return false;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ConcurrentDictionary<,>))
            return !_keysOfCaches.Contains(type.GetGenericArguments()[0]);
        if (value is ICollection { Count: 0 }) return true;
        if (type.Namespace?.StartsWith("NV", StringComparison.Ordinal) != true) return false;
        return type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Any(field => !field.IsInitOnly);
    }
}
