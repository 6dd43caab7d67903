using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace NV.Engine;

/// <summary>
/// Builds the sleeping trees that <see cref="SceneWriter"/> wrote, on any thread that has entered the run. What it can't make sense
/// of (a type, field or asset that is not there, a value of another kind) is logged once and left out; the rest is built.
/// </summary>
sealed class SceneReader
{
    /// <summary>Finds an asset by its name and type.</summary>
    public delegate Asset? AssetSource(string name, Type type);

    readonly DataReader _in;
    readonly string _file;
    readonly AssetSource _assets;
    readonly HashSet<string> _problems = [];
    readonly List<SceneObject> _objects = [];
    readonly List<Component?> _components = [];
    readonly List<int> _componentTypes = [];
    readonly string[] _names;
    readonly TypeShape[] _types;
    readonly object?[] _data;
    Component? _filled; // whose fields are being read

    readonly record struct TypeShape(string Name, Type? Type, FieldInfo?[] Fields, string[] FieldNames);

    /// <param name="file">For the log.</param>
    SceneReader(ReadOnlyMemory<byte> data, string file, AssetSource assets)
    {
        (_in, _file, _assets) = (new(data), file, assets);
        if (_in.Fixed() != SceneWriter.Mark) throw new InvalidDataException("this is no scene data");
        _names = new string[_in.Count()];
        for (var i = 0; i < _names.Length; i++) _names[i] = _in.Text();
        _data = new object?[_in.Count() + 1];
        _types = new TypeShape[_in.Count()];
        for (var i = 0; i < _types.Length; i++)
        {
            var name = _names[_in.Number()];
            var arguments = new Type?[_in.Count()];
            for (var j = 0; j < arguments.Length; j++) arguments[j] = _types[_in.Number()].Type;
            _types[i] = new(name, arguments.Contains(null) ? null : StoredTypes.Find(name, arguments!), [], []);
        }
        for (var i = 0; i < _types.Length; i++) _types[i] = ReadFieldList(_types[i]);
    }

    public static IReadOnlyList<SceneObject> Read(ReadOnlyMemory<byte> data, string file, AssetSource assets)
    {
        try { return new SceneReader(data, file, assets).ReadTrees(); }
        catch (Exception exception) when (exception is InvalidDataException or ArgumentException or IndexOutOfRangeException
            or OverflowException or InvalidCastException
            or InsufficientExecutionStackException)
        {
            throw new InvalidDataException($"{file} is damaged", exception);
        }
    }

    List<SceneObject> ReadTrees()
    {
        var roots = new List<SceneObject>();
        for (var count = _in.Count(); count > 0; count--) roots.Add(ReadObject(null));
        for (var i = 0; i < _components.Count; i++) ReadFields(_filled = _components[i], _types[_componentTypes[i]]);
        foreach (var component in _components) component?.Filled();
        return roots;
    }

    TypeShape ReadFieldList(TypeShape shape)
    {
        var fields = new FieldInfo?[_in.Count()];
        var names = new string[fields.Length];
        var known = shape.Type == null || fields.Length == 0 ? [] : StoredFields.Of(shape.Type);
        for (var i = 0; i < fields.Length; i++)
        {
            names[i] = _names[_in.Number()];
            var type = _types[_in.Number()].Type;
            fields[i] = Array.FindLast(known, field => field.Name == names[i] && field.FieldType == type);
        }
        return shape with { Fields = fields, FieldNames = names };
    }

    SceneObject ReadObject(SceneObject? parent)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var target = new SceneObject(_names[_in.Number()]);
        _objects.Add(target);
        var parts = (ObjectParts)_in.Number();
        if (parts.HasFlag(ObjectParts.Tag)) target.Tag = _names[_in.Number()];
        if (parts.HasFlag(ObjectParts.Layer)) target.Layer = _in.Number();
        if (parts.HasFlag(ObjectParts.Inactive)) target.IsActive = false;
        if (parts.HasFlag(ObjectParts.Position)) target.LocalPosition = _in.Vector();
        if (parts.HasFlag(ObjectParts.Rotation)) target.LocalRotation = new(_in.Vector(), _in.Single());
        if (parts.HasFlag(ObjectParts.Scale)) target.LocalScale = _in.Vector();
        parent?.Add(target);
        for (var count = _in.Count(); count > 0; count--)
        {
            var number = _in.Number();
            var component = (Component?)New(_types[number], typeof(Component), target);
            if (component is not null) target.Add(component);
            _components.Add(component);
            _componentTypes.Add(number);
        }
        for (var count = _in.Count(); count > 0; count--) ReadObject(target);
        return target;
    }

    /// <summary>Reads the fields of an object. Without an owner, those of a type that is not there are passed over.</summary>
    void ReadFields(object? owner, in TypeShape shape)
    {
        for (var count = _in.Count(); count > 0; count--)
        {
            var number = _in.Number();
            var end = _in.Count() + _in.Position;
            if (owner is not null)
            {
                if (shape.Fields[number] is { } field) field.SetValue(owner, ReadValue(field.FieldType));
                else Report($"{owner.GetType().Name} has no such field '{shape.FieldNames[number]}'");
            }
            _in.Position = end;
        }
    }

    object? ReadValue(Type type)
    {
        switch (StoredTypes.KindOf(type))
        {
            case StoredKind.Bool: return _in.Number() != 0;
            case StoredKind.Whole: return ToWhole(type, _in.Whole());
            case StoredKind.Single: return _in.Single();
            case StoredKind.Double: return BitConverter.Int64BitsToDouble(_in.Whole());
            case StoredKind.Text: return _in.Number() is > 0 and var text ? _names[text - 1] : null;
            case StoredKind.Enum: return ReadEnum(type);
            case StoredKind.Vector2: return new Vector2(_in.Single(), _in.Single());
            case StoredKind.Vector3: return _in.Vector();
            case StoredKind.Color: return new Color(_in.Single(), _in.Single(), _in.Single(), _in.Single());
            case StoredKind.Nullable: return _in.Number() == 0 ? null : ReadValue(Nullable.GetUnderlyingType(type)!);
            case StoredKind.Struct:
                var value = RuntimeHelpers.GetUninitializedObject(type);
                foreach (var field in StructFields.Of(type)) field.SetValue(value, ReadValue(field.FieldType));
                return value;
            case StoredKind.Type: return _in.Number() is > 0 and var named ? _types[named - 1].Type : null;
            case StoredKind.Object: return _in.Number() is > 0 and var target ? _objects[target - 1] : null;
            case StoredKind.Component: return _in.Number() is > 0 and var component ? Fitting(type, _components[component - 1]) : null;
            case StoredKind.Asset: return _in.Number() is > 0 and var asset ? FindAsset(_names[asset - 1], type) : null;
            case StoredKind.Any: return ReadAny(type);
            default: return ReadData(type);
        }
    }

    object? ReadAny(Type declared)
    {
        if (_in.Number() is not (> 0 and var number)) return null;
        var end = _in.Count() + _in.Position;
        var shape = _types[number - 1];
        var couldBeAnything = declared == typeof(object) && shape.Type != null && StoredTypes.KindOf(shape.Type) == StoredKind.Data;
        object? value = null;
        if (!couldBeAnything && shape.Type?.IsAssignableTo(declared) == true) value = ReadValue(shape.Type);
        else Report($"there is no {declared.Name} of type {shape.Name}");
        _in.Position = end;
        return value;
    }

    object? ReadData(Type declared)
    {
        var mark = _in.Number();
        if ((mark & 1) == 0) return Fitting(declared, _data[mark >> 1]);
        var shape = _types[_in.Number()];
        var end = _in.Count() + _in.Position;
        var value = shape.Type is { IsArray: true } type && type.IsAssignableTo(declared)
            ? Array.CreateInstance(type.GetElementType()!, _in.Count()) : New(shape, declared);
        _data[mark >> 1] = value;
        if (value != null) FillData(value, shape);
        _in.Position = end;
        return value;
    }

    void FillData(object value, in TypeShape shape)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var types = shape.Type!.GetGenericArguments();
        switch (StoredTypes.KindOf(shape.Type))
        {
            case StoredKind.Array:
                var array = (Array)value;
                var itemType = shape.Type.GetElementType()!;
                for (var i = 0; i < array.Length; i++) array.SetValue(ReadValue(itemType), i);
                break;
            case StoredKind.List:
                for (var count = _in.Count(); count > 0; count--)
                {
                    var isNone = _in.IsZero;
                    // what was left out leaves no hole
                    if (ReadValue(types[0]) is var item && (item != null || isNone)) ((IList)value).Add(item);
                }
                break;
            case StoredKind.Map:
                for (var count = _in.Count(); count > 0; count--)
                {
                    object? key = ReadValue(types[0]), item = ReadValue(types[1]);
                    if (key != null) ((IDictionary)value)[key] = item;
                }
                break;
            default:
                ReadFields(value, shape);
                break;
        }
    }

    /// <summary>A new object, if it is of the kind that is expected: data can't create anything else.</summary>
    object? New(in TypeShape shape, Type expected, SceneObject? place = null)
    {
        try
        {
            if (shape.Type is { IsAbstract: false } type && type.IsAssignableTo(expected)) return StoredFields.New(type);
            Report($"there is no {expected.Name} of type {shape.Name}", place);
        }
        catch (Exception exception) when (exception is MissingMethodException or TargetInvocationException)
        {
            Report($"a {shape.Name} can't be made: {exception.InnerException?.Message ?? exception.Message}", place);
        }
        return null;
    }

    object ReadEnum(Type type)
    {
        var name = _names[_in.Number()];
        if (Enum.TryParse(type, name, out var value)) return value;
        Report($"{type.Name} has no '{name}'");
        return Enum.ToObject(type, 0);
    }

    Asset? FindAsset(string name, Type type)
    {
        try
        {
            if (_assets(name, type) is { } asset) return asset;
            Report($"there is no {type.Name} '{name}'");
        }
        catch (InvalidDataException exception) { Report($"the {type.Name} '{name}' is damaged: {exception.Message.TrimEnd('.')}"); }
        return null;
    }

    object? Fitting(Type type, object? value)
    {
        if (value == null || type.IsInstanceOfType(value)) return value;
        Report($"a {value.GetType().Name} is no {type.Name}");
        return null;
    }

    /// <summary>Logs one line for each fault, with the first object that has it.</summary>
    void Report(string fault, SceneObject? place = null)
    {
        if (!_problems.Add(fault)) return;
        place ??= _filled?.Object;
        Log.Error($"{_file}{(place is null ? "" : $", '{place.Path}'")}: {fault}.");
    }

    static object ToWhole(Type type, long value) =>
        type == typeof(int) ? (int)value
        : type == typeof(ulong) ? unchecked((ulong)value)
        : type == typeof(char) ? (char)value
        : Convert.ChangeType(value, type);
}
