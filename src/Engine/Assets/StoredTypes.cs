using System.Collections.Concurrent;

namespace NV.Engine;

/// <summary>Marks an assembly whose components, actions and data types scenes may name.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class StoredTypesAttribute : Attribute;

/// <summary>How a value is written in scene data.</summary>
enum StoredKind { Bool, Whole, Single, Double, Text, Enum, Vector2, Vector3, Color, Nullable, Struct, Type, Object, Component, Asset, Any,
    Array, List, Map, Data }

/// <summary>
/// The types that scene data can name: a few of the runtime's own, and those of assemblies that are marked for it. Nothing else in
/// the process can be created from a bundle.
/// </summary>
static class StoredTypes
{
    static readonly Dictionary<string, Type> _common = new()
    {
        ["bool"] = typeof(bool), ["byte"] = typeof(byte), ["sbyte"] = typeof(sbyte), ["short"] = typeof(short), ["ushort"] = typeof(ushort),
        ["int"] = typeof(int), ["uint"] = typeof(uint), ["long"] = typeof(long), ["ulong"] = typeof(ulong), ["char"] = typeof(char),
        ["float"] = typeof(float), ["double"] = typeof(double), ["string"] = typeof(string), ["object"] = typeof(object),
        ["type"] = typeof(Type),
        ["Vector2"] = typeof(Vector2), ["Vector3"] = typeof(Vector3), ["Vector4"] = typeof(Vector4), ["Quaternion"] = typeof(Quaternion),
        ["Nullable"] = typeof(Nullable<>), ["List"] = typeof(List<>), ["Map"] = typeof(Dictionary<,>), ["TimeSpan"] = typeof(TimeSpan),
    };

    static readonly ConcurrentDictionary<string, Type> _found = new();
    // boxed: such a dictionary is compiled already when the program starts
    static readonly ConcurrentDictionary<Type, object> _kinds = new();

    /// <summary>The name of a type without its arguments, or null when scenes can't hold it.</summary>
    public static string? NameOf(Type type)
    {
        if (type.IsArray) return "[]";
        if (type.IsConstructedGenericType) type = type.GetGenericTypeDefinition();
        return _common.FirstOrDefault(entry => entry.Value == type).Key
            ?? (type.Assembly.IsDefined(typeof(StoredTypesAttribute), false) ? type.FullName : null);
    }

    /// <summary>What <see cref="NameOf"/> named, put together with its arguments; null when there is no such type.</summary>
    public static Type? Find(string name, Type[] arguments)
    {
        if (name == "[]") return arguments.Length == 1 ? arguments[0].MakeArrayType() : null;
        if (!_common.TryGetValue(name, out var type) && !_found.TryGetValue(name, out type))
        {
            if (name.AsSpan().ContainsAny("[],*&\\")) return null; // such a name could reach into other assemblies
            type = AppDomain.CurrentDomain.GetAssemblies()
                .Where(assembly => assembly.IsDefined(typeof(StoredTypesAttribute), false))
                .Select(assembly => assembly.GetType(name)).FirstOrDefault(found => found != null);
            if (type == null) return null;
            _found[name] = type;
        }
        if (!type.IsGenericTypeDefinition) return arguments.Length == 0 ? type : null;
        try { return type.MakeGenericType(arguments); }
        catch (ArgumentException) { return null; }
    }

    public static StoredKind KindOf(Type type) => (StoredKind)_kinds.GetOrAdd(type, static type =>
        type == typeof(bool) ? StoredKind.Bool
        : type.IsEnum ? StoredKind.Enum
        : type == typeof(float) ? StoredKind.Single
        : type == typeof(double) ? StoredKind.Double
        : type.IsPrimitive ? StoredKind.Whole
        : type == typeof(string) ? StoredKind.Text
        : type == typeof(Vector2) ? StoredKind.Vector2
        : type == typeof(Vector3) ? StoredKind.Vector3
        : type == typeof(Color) ? StoredKind.Color
        : type == typeof(Type) ? StoredKind.Type
        : Nullable.GetUnderlyingType(type) != null ? StoredKind.Nullable
        : type.IsValueType ? StoredKind.Struct
        : type == typeof(SceneObject) ? StoredKind.Object
        : type.IsAssignableTo(typeof(Component)) ? StoredKind.Component
        : type == typeof(object) || type == typeof(EngineObject) || type == typeof(Asset) || type.IsInterface ? StoredKind.Any
        : type.IsAssignableTo(typeof(Asset)) ? StoredKind.Asset
        : type.IsArray ? StoredKind.Array
        : type.IsConstructedGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? StoredKind.List
        : type.IsConstructedGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>) ? StoredKind.Map
        : StoredKind.Data);
}
