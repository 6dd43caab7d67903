using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>A record that does something once it has been read.</summary>
public interface IAfterDeserialize
{
    void AfterDeserialize();
}

/// <summary>
/// Marks a field that a record can't do without. Lists leave out a record without it, as they do with one that can't be read. The log says
/// which record, and why.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NeededAttribute : Attribute;

/// <summary>A record that can't be checked field by field. Lists leave it out if it finds a fault in itself, and log that fault.</summary>
public interface IChecksItself
{
    /// <summary>What is wrong with which field; null if the record can be used.</summary>
    string? Fault { get; }
}

/// <summary>
/// Marks the field with the record's number. If the data give none, it is the record's place in its list, from 1 on. Records that were left
/// out are counted, too.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PlaceAttribute : Attribute;

/// <summary>
/// Marks a field that names one of these things. Capitals don't matter: the value is read as it is written here. Other values stay as they
/// are.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OneOfAttribute(params string[] names) : Attribute
{
    internal string Find(string name) => Array.Find(names, name.Says) ?? name;
}

/// <summary>
/// Plain records as JSON, in the one form that services and stored files use: public fields by their exact names, in the order of
/// declaration, those of base classes first. Reading ignores unknown members. A missing or null member leaves the field as the record's
/// constructor set it, and so does an empty text if something else is expected. Numbers and flags may be written as texts, and texts as
/// numbers. Writing includes every member: a missing text is "", a missing list [], and a missing record one of default values.
/// </summary>
public static partial class JsonRecord
{
    /// <summary>Records may contain records of their own type. Default values are written to this depth.</summary>
    const int DeepestDefault = 7;

    static readonly JsonWriterOptions _compact = new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        SkipValidation = true };
    static readonly ConcurrentDictionary<Type, FieldInfo[]> _fields = new(), _needed = new(), _places = new(), _named = new();

    /// <summary>The place of each record in its data, kept for as long as the record lives.</summary>
    static readonly ConditionalWeakTable<object, object> _placeOf = [];

    public static string Write(object? record)
    {
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, _compact)) Write(writer, record, record?.GetType() ?? typeof(object), 0);
        return Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }

    /// <summary>Reads a record, and then runs what it and the records in it do after reading. Throws <see cref="JsonException"/>.</summary>
    public static T Read<T>(string json) where T : new()
    {
        var (record, apply) = Parse<T>(json);
        apply();
        return record;
    }

    /// <summary>Reads without running anything; <c>Apply</c> does that afterwards, inner records first.</summary>
    public static (T Record, Action Apply) Parse<T>(string json) where T : new()
    {
        var (record, apply) = Parse(json, typeof(T));
        return ((T)record, apply);
    }

    public static (object Record, Action Apply) Parse(string json, Type type)
    {
        using var document = JsonDocument.Parse(json);
        var hooks = new List<IAfterDeserialize>();
        var record = document.RootElement.ValueKind == JsonValueKind.Null
            ? Activator.CreateInstance(type)! : Read(document.RootElement, type, null, "", hooks)!;
        return (record, () => hooks.ForEach(hook => hook.AfterDeserialize()));
    }

    /// <summary>Whether a JSON text has at least one member of this record. If it has only others, it is something else.</summary>
    internal static bool Fits(string json, Type type)
    {
        using var document = JsonDocument.Parse(json);
        var record = document.RootElement;
        return record.ValueKind != JsonValueKind.Object || type.IsAssignableTo(typeof(JsonNode))
            || Array.Exists(FieldsOf(type), field => record.TryGetProperty(field.Name, out _));
    }

    public static T Read<T>(JsonNode? node) where T : new() => Read<T>(node?.ToJsonString() ?? "null");

    static void Write(Utf8JsonWriter writer, object? value, Type type, int depth)
    {
        switch (value)
        {
            case null when type == typeof(string): writer.WriteStringValue(""); break;
            case null when type.IsArray || type.IsAssignableTo(typeof(IEnumerable)): writer.WriteRawValue("[]"); break;
            case null when depth >= DeepestDefault || type.IsAbstract || type == typeof(object): writer.WriteNullValue(); break;
            case null: Write(writer, Activator.CreateInstance(type, nonPublic: true), type, depth); break;
            case string text: writer.WriteStringValue(text); break;
            case bool flag: writer.WriteBooleanValue(flag); break;
            case float number: WriteNumber(writer, float.IsFinite(number) ? number.ToString(CultureInfo.InvariantCulture) : "0"); break;
            case double number: WriteNumber(writer, double.IsFinite(number) ? number.ToString(CultureInfo.InvariantCulture) : "0"); break;
            case Enum member: WriteNumber(writer, member.ToString("D")); break;
            case Vector2 vector: WriteVector(writer, ("x", vector.X), ("y", vector.Y)); break;
            case Vector3 vector: WriteVector(writer, ("x", vector.X), ("y", vector.Y), ("z", vector.Z)); break;
            case IFormattable number when type.IsPrimitive
                || number.GetType().IsPrimitive: WriteNumber(writer, number.ToString(null, CultureInfo.InvariantCulture)); break;
            case JsonNode node: node.WriteTo(writer); break;
            case IEnumerable items:
                writer.WriteStartArray();
                foreach (var item in items) Write(writer, item, item?.GetType() ?? ElementType(type) ?? typeof(object), depth + 1);
                writer.WriteEndArray();
                break;
            default:
                writer.WriteStartObject();
                foreach (var field in FieldsOf(value.GetType()))
                {
                    writer.WritePropertyName(field.Name);
                    Write(writer, field.GetValue(value), field.FieldType, depth + 1);
                }
                writer.WriteEndObject();
                break;
        }
    }

    /// <summary>Writes numbers of any size in their shortest form, "1E+20" included.</summary>
    static void WriteNumber(Utf8JsonWriter writer, string number) => writer.WriteRawValue(number, skipInputValidation: true);

    static void WriteVector(Utf8JsonWriter writer, params ReadOnlySpan<(string Name, float Value)> parts)
    {
        writer.WriteStartObject();
        foreach (var (name, value) in parts)
        {
            writer.WritePropertyName(name);
            Write(writer, value, typeof(float), 0);
        }
        writer.WriteEndObject();
    }

    static object? Read(JsonElement json, Type type, object? existing, string path, List<IAfterDeserialize> hooks)
    {
        try
        {
            var isText = json.ValueKind == JsonValueKind.String;
            if (type == typeof(string)) return isText ? json.GetString()
                : json.ValueKind is JsonValueKind.Object or JsonValueKind.Array ? throw Wrong(json, type, path)
                // tables may count with decimals, so that 3 is written as 3.0
                : json.GetRawText() is [.. var whole, '.', '0'] ? whole : json.GetRawText();
            if (type == typeof(bool)) return isText ? bool.Parse(json.GetString()!) : json.GetBoolean();
            if (type == typeof(int)) return !isText && json.TryGetInt32(out var whole) ? whole : checked((int)Number(json));
            if (type == typeof(long)) return !isText && json.TryGetInt64(out var large) ? large : checked((long)Number(json));
            if (type == typeof(float)) return (float)Number(json);
            if (type == typeof(double)) return Number(json);
            if (type.IsEnum) return Enum.ToObject(type, checked((int)Number(json)));
            if (type == typeof(JsonNode) || type == typeof(JsonObject) || type == typeof(JsonArray))
                return JsonNode.Parse(json.GetRawText());
            if (type == typeof(Vector2)) return new Vector2(Part(json, "x"), Part(json, "y"));
            if (type == typeof(Vector3)) return new Vector3(Part(json, "x"), Part(json, "y"), Part(json, "z"));
        }
        catch (Exception exception) when (exception is InvalidOperationException or FormatException or OverflowException)
        {
            throw Wrong(json, type, path);
        }
        if (ElementType(type) is { } elementType) return ReadList(json, type, elementType, path, hooks);
        if (json.ValueKind != JsonValueKind.Object) throw Wrong(json, type, path);
        var record = existing ?? Activator.CreateInstance(type, nonPublic: true)!;
        foreach (var field in FieldsOf(type))
            if (json.TryGetProperty(field.Name, out var member) && !IsMissing(member, field.FieldType))
                field.SetValue(record, Read(member, field.FieldType, field.FieldType.IsClass ? field.GetValue(record) : null,
                    path + "." + field.Name, hooks));
        foreach (var field in MarkedIn<OneOfAttribute>(type, _named))
            if (field.GetValue(record) is string name) field.SetValue(record, field.GetCustomAttribute<OneOfAttribute>()!.Find(name));
        if (record is IAfterDeserialize hook) hooks.Add(hook);
        return record;
    }

    static object ReadList(JsonElement json, Type type, Type elementType, string path, List<IAfterDeserialize> hooks)
    {
        if (json.ValueKind != JsonValueKind.Array) throw Wrong(json, type, path);
        var items = new List<object?>(json.GetArrayLength());
        var isMarked = elementType.IsAssignableTo(typeof(IChecksItself)) || MarkedIn<NeededAttribute>(elementType, _needed).Length > 0
            || MarkedIn<PlaceAttribute>(elementType, _places).Length > 0;
        foreach (var (i, item) in json.EnumerateArray().Index())
        {
            if (!isMarked) items.Add(ReadItem());
            else if (TryRead(ReadItem, elementType, i, path, out var record)) items.Add(record);

            object? ReadItem() => item.ValueKind == JsonValueKind.Null ? Nothing(elementType)
                : Read(item, elementType, null, $"{path}[{i}]", hooks);
        }
        var array = Array.CreateInstance(elementType, items.Count);
        for (var i = 0; i < items.Count; i++) array.SetValue(items[i], i);
        return type.IsArray ? array : Activator.CreateInstance(type, array)!;
    }

    /// <summary>
    /// The place of a record in its list, from 1 on, by which its author knows it. Records before it may have been left out. 0 if the place
    /// wasn't noted.
    /// </summary>
    internal static int PlaceOf(object record) => _placeOf.TryGetValue(record, out var place) ? (int)place : 0;

    /// <summary>Reads one record of a list. False if the record has to be left out.</summary>
    /// <param name="list">The path of the list, for the log, which counts from 1 on, as people do.</param>
    internal static bool TryRead(Func<object?> read, Type type, int index, string list, out object? record)
    {
        var reason = "";
        try
        {
            record = read();
            if (record is { } known and not string) _placeOf.AddOrUpdate(known, index + 1);
            foreach (var field in MarkedIn<NeededAttribute>(type, _needed))
                if (IsEmpty(field.GetValue(record))) reason = $"'{field.Name}' is missing.";
            if (reason == "" && record is IChecksItself { Fault: { } fault }) reason = fault;
            foreach (var field in MarkedIn<PlaceAttribute>(type, _places))
                if (field.GetValue(record) is 0) field.SetValue(record, index + 1);
        }
        catch (JsonException exception) { (record, reason) = (null, exception.Message.Replace($"{list.TrimStart('.')}[{index}].", "")); }
        if (reason != "") Log.Warning($"{(list == "" ? "Entry" : Counted(list))} {index + 1} is left out: {reason}");
        return reason == "";
    }

    /// <summary>"Datasets[0].Questions" as people say it: "Datasets 1, Questions".</summary>
    static string Counted(string path) =>
        Index.Replace(path.TrimStart('.'), found => $" {int.Parse(found.ValueSpan[1..^1], CultureInfo.InvariantCulture) + 1}")
            .Replace(".", ", ");

    [GeneratedRegex(@"\[\d+\]")]
    private static partial Regex Index { get; }

    static bool IsEmpty(object? value) =>
        value is null or ICollection { Count: 0 } || (value is string text && string.IsNullOrWhiteSpace(text));

    static FieldInfo[] MarkedIn<T>(Type type, ConcurrentDictionary<Type, FieldInfo[]> known) where T : Attribute =>
        known.GetOrAdd(type, static type => [.. type.GetFields().Where(field => field.IsDefined(typeof(T)))]);

    static bool IsMissing(JsonElement member, Type type) => member.ValueKind == JsonValueKind.Null
        || (type != typeof(string) && !type.IsAssignableTo(typeof(JsonNode)) && member.ValueKind == JsonValueKind.String
            && member.ValueEquals(""));

    /// <summary>
    /// The value for a null in a list, so that no reader of the list has to check: an empty text, or a record of default values.
    /// </summary>
    static object? Nothing(Type type) => type == typeof(string) ? "" : type.GetConstructor(Type.EmptyTypes)?.Invoke(null);

    static float Part(JsonElement json, string name) => json.TryGetProperty(name, out var part)
        && !IsMissing(part, typeof(float)) ? (float)Number(part) : 0;

    static double Number(JsonElement json) => json.ValueKind != JsonValueKind.String ? json.GetDouble()
        : double.TryParse(json.GetString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number)
            ? number : throw new FormatException();

    static Type? ElementType(Type type) =>
        type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)
            ? type.GetGenericArguments()[0] : null;

    static JsonException Wrong(JsonElement json, Type type, string path) =>
        new($"{(path == "" ? "The text" : path.TrimStart('.'))} is {Said(json)}, not {Said(type)}.");

    static string Said(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Array => "a list", JsonValueKind.Object => "a record", JsonValueKind.String => $"“{json.GetString()}”",
        _ => json.GetRawText(),
    };

    static string Said(Type type) => type == typeof(string) ? "a text" : type == typeof(bool) ? "true or false"
        : type.IsPrimitive || type.IsEnum ? "a number" : ElementType(type) != null ? "a list" : "a record";

    static FieldInfo[] FieldsOf(Type type) => _fields.GetOrAdd(type, static type =>
    {
        var fields = new List<FieldInfo>();
        for (var level = type; level != null && level != typeof(object); level = level.BaseType)
            fields.InsertRange(0, level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
                .Where(field => !field.IsInitOnly && !field.IsDefined(typeof(NonSerializedAttribute)) && IsStored(field.FieldType))
                .OrderBy(field => field.MetadataToken));
        return [.. fields];
    });

    /// <summary>Whether a type is part of a record: maps, callbacks and links to live objects are not.</summary>
    static bool IsStored(Type type) =>
        !type.IsAssignableTo(typeof(Delegate)) && !type.IsAssignableTo(typeof(IDictionary)) && !type.IsAssignableTo(typeof(EngineObject));
}
