using System.Collections.Concurrent;
using System.Reflection;

namespace NV.Engine;

/// <summary>Finds all fields of a struct, which scenes store whole.</summary>
static class StructFields
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> _fields = new();

    public static FieldInfo[] Of(Type type) => _fields.GetOrAdd(type, static type =>
        [.. type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).OrderBy(field => field.MetadataToken)]);
}
