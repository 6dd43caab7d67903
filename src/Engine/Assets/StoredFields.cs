using System.Collections.Concurrent;
using System.Reflection;

namespace NV.Engine;

/// <summary>Marks a non-private field that is run-time state all the same: neither scenes nor copies take it along.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>
/// What a scene stores of an object, and a copy takes over: its public and internal fields, those of base classes first.
/// Read-only fields, callbacks and what is marked <see cref="NotStoredAttribute"/> are left out.
/// </summary>
static class StoredFields
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> _fields = new();

    public static FieldInfo[] Of(Type type) => _fields.GetOrAdd(type, static type =>
    {
        var fields = new List<FieldInfo>();
        for (var level = type; level != null && level != typeof(object); level = level.BaseType)
        {
            var own = level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
            Array.Sort(own, static (a, b) => a.MetadataToken.CompareTo(b.MetadataToken));
            fields.InsertRange(0, own.Where(static field => (field.IsPublic || field.IsAssembly || field.IsFamilyOrAssembly)
                && !field.IsInitOnly
                && !field.FieldType.IsAssignableTo(typeof(Delegate)) && !field.IsDefined(typeof(NotStoredAttribute))));
        }
        return [.. fields];
    });

    /// <summary>Whether values of a type may be shared: nothing in them can change or point into a tree.</summary>
    public static bool IsPlain(Type type) => (bool)_isPlain.GetOrAdd(type, static type =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(decimal) || type == typeof(Type)
        || (type.IsValueType && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .All(field => IsPlain(field.FieldType))));

    static readonly ConcurrentDictionary<Type, object> _isPlain = new();

    /// <summary>An empty object of a stored type, made by its parameterless constructor, public or not.</summary>
    public static object New(Type type) => Activator.CreateInstance(type, nonPublic: true)!;
}
