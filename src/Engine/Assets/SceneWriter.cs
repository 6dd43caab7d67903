using System.Collections;
using System.Reflection;

namespace NV.Engine;

/// <summary>
/// Writes sleeping trees as compact data: names; types with the fields that are used; the tree; then of each component the fields
/// that differ from a new one. References are numbers, assets names. <see cref="SceneReader"/> is its other half.
/// </summary>
sealed class SceneWriter
{
    internal const uint Mark = 0x3153564E; // "NVS1"

    readonly Dictionary<string, int> _names = [];
    readonly Dictionary<Type, int> _types = [];
    readonly List<TypeShape> _shapes = [];
    readonly Dictionary<SceneObject, int> _objects = [];
    readonly Dictionary<Component, int> _components = [];
    readonly Dictionary<object, int> _data = new(ReferenceEqualityComparer.Instance);
    readonly Dictionary<Type, object> _fresh = [];
    readonly List<string> _problems = [];
    readonly HashSet<Asset> _assets = [];
    DataBuffer _out = new();
    string _place = "";

    sealed class TypeShape(int name, int[] arguments)
    {
        public readonly int Name = name;
        public readonly int[] Arguments = arguments;
        public readonly List<FieldInfo> Fields = [];
    }

    /// <summary>What can't be stored, each with the object and field that hold it.</summary>
    public IReadOnlyList<string> Problems => _problems;

    /// <summary>Every asset that the trees refer to.</summary>
    public IReadOnlyCollection<Asset> Assets => _assets;

    public byte[] Write(IReadOnlyList<SceneObject> roots)
    {
        foreach (var root in roots) Number(root);
        _out.Count(roots.Count);
        foreach (var root in roots) WriteObject(root);
        foreach (var component in _components.Keys)
        {
            _place = $"{component.GetType().Name} on '{component.Object.Path}'";
            WriteFields(component);
        }
        return [.. Head(), .. _out.Written];
    }

    byte[] Head()
    {
        var types = new DataBuffer();
        types.Count(_shapes.Count);
        foreach (var shape in _shapes)
        {
            types.Count(shape.Name);
            types.Count(shape.Arguments.Length);
            foreach (var argument in shape.Arguments) types.Count(argument);
        }
        foreach (var shape in _shapes)
        {
            types.Count(shape.Fields.Count);
            foreach (var field in shape.Fields)
            {
                types.Count(Name(field.Name));
                types.Count(_types[field.FieldType]);
            }
        }
        var head = new DataBuffer();
        head.Fixed(Mark);
        head.Count(_names.Count);
        foreach (var name in _names.Keys) head.Text(name);
        head.Count(_data.Count);
        head.Bytes(types.Written);
        return head.Written.ToArray();
    }

    void Number(SceneObject target)
    {
        _objects.Add(target, _objects.Count + 1);
        foreach (var component in target.Components) _components.Add(component, _components.Count + 1);
        foreach (var child in target.Children) Number(child);
    }

    void WriteObject(SceneObject target)
    {
        _place = $"'{target.Path}'";
        _out.Count(Name(target.Name));
        var position = target.LocalPosition;
        if (target.Rectangle is not null) position = new(0, 0, position.Z); // the rectangle decides on x and y
        var parts = (target.Tag != "" ? ObjectParts.Tag : 0) | (target.Layer != 0 ? ObjectParts.Layer : 0) | (target.IsActive ? 0
            : ObjectParts.Inactive)
            | (position != default ? ObjectParts.Position : 0) | (target.LocalRotation != Quaternion.Identity ? ObjectParts.Rotation : 0)
            | (target.LocalScale != Vector3.One ? ObjectParts.Scale : 0);
        _out.Count((int)parts);
        if (parts.HasFlag(ObjectParts.Tag)) _out.Count(Name(target.Tag));
        if (parts.HasFlag(ObjectParts.Layer)) _out.Count(target.Layer);
        if (parts.HasFlag(ObjectParts.Position)) _out.Vector(position);
        if (parts.HasFlag(ObjectParts.Rotation))
        {
            _out.Vector(new(target.LocalRotation.X, target.LocalRotation.Y, target.LocalRotation.Z));
            _out.Single(target.LocalRotation.W);
        }
        if (parts.HasFlag(ObjectParts.Scale)) _out.Vector(target.LocalScale);
        _out.Count(target.Components.Count);
        foreach (var component in target.Components) _out.Count(TypeNumber(component.GetType()));
        _out.Count(target.Children.Count);
        foreach (var child in target.Children) WriteObject(child);
    }

    /// <summary>Writes what differs from a new component or data object.</summary>
    void WriteFields(object owner)
    {
        var type = owner.GetType();
        if (Fresh(type) is not { } fresh) return;
        var shape = _shapes[TypeNumber(type)].Fields;
        var changed = StoredFields.Of(type).Where(field => !IsSame(field.GetValue(owner), field.GetValue(fresh))).ToList();
        _out.Count(changed.Count);
        var place = _place;
        foreach (var field in changed)
        {
            _place = $"{place}, {field.Name}";
            var number = shape.IndexOf(field);
            if (number < 0)
            {
                number = shape.Count;
                shape.Add(field);
                TypeNumber(field.FieldType);
            }
            _out.Count(number);
            WriteBlock(() => WriteValue(field.FieldType, field.GetValue(owner)));
        }
        _place = place;
    }

    /// <summary>Writes a block with its length before it, so that a reader who can't make sense of it can pass over it.</summary>
    void WriteBlock(Action write)
    {
        var outer = _out;
        _out = new();
        write();
        outer.Count(_out.Written.Length);
        outer.Bytes(_out.Written);
        _out = outer;
    }

    void WriteValue(Type type, object? value)
    {
        if (value is EngineObject { IsDestroyed: true }) value = null;
        switch (StoredTypes.KindOf(type))
        {
            case StoredKind.Bool: _out.Count((bool)value! ? 1 : 0); break;
            case StoredKind.Whole: _out.Whole(value is ulong large ? unchecked((long)large) : value is char letter ? letter
                : Convert.ToInt64(value)); break;
            case StoredKind.Single: _out.Single((float)value!); break;
            case StoredKind.Double: _out.Whole(BitConverter.DoubleToInt64Bits((double)value!)); break;
            case StoredKind.Text: _out.Count(value == null ? 0 : Name((string)value) + 1); break;
            case StoredKind.Enum: _out.Count(Name(value!.ToString()!)); break;
            case StoredKind.Vector2:
                var flat = (Vector2)value!;
                _out.Single(flat.X);
                _out.Single(flat.Y);
                break;
            case StoredKind.Vector3: _out.Vector((Vector3)value!); break;
            case StoredKind.Color:
                var color = (Color)value!;
                _out.Vector(new(color.R, color.G, color.B));
                _out.Single(color.A);
                break;
            case StoredKind.Nullable:
                _out.Count(value == null ? 0 : 1);
                if (value != null) WriteValue(value.GetType(), value);
                break;
            case StoredKind.Struct:
                foreach (var field in StructFields.Of(type)) WriteValue(field.FieldType, field.GetValue(value));
                break;
            case StoredKind.Type: _out.Count(value == null ? 0 : TypeNumber((Type)value) + 1); break;
            case StoredKind.Object: _out.Count(NumberOf(_objects, (SceneObject?)value)); break;
            case StoredKind.Component: _out.Count(NumberOf(_components, (Component?)value)); break;
            case StoredKind.Asset:
                _out.Count(value == null ? 0 : Name(((Asset)value).Name) + 1);
                if (value != null) _assets.Add((Asset)value);
                break;
            case StoredKind.Any:
                if (value != null && StoredTypes.KindOf(value.GetType()) == StoredKind.Data && type == typeof(object))
                {
                    Report($"an 'object' can't hold a {value.GetType().Name}");
                    value = null;
                }
                _out.Count(value == null ? 0 : TypeNumber(value.GetType()) + 1);
                if (value != null) WriteBlock(() => WriteValue(value.GetType(), value));
                break;
            default: WriteData(value); break;
        }
    }

    /// <summary>Lists, arrays, maps and plain classes: whole where they first occur, afterwards a number.</summary>
    void WriteData(object? value)
    {
        if (value == null)
        {
            _out.Count(0);
            return;
        }
        if (_data.TryGetValue(value, out var known))
        {
            _out.Count(known << 1);
            return;
        }
        _data.Add(value, known = _data.Count + 1);
        _out.Count(known << 1 | 1);
        _out.Count(TypeNumber(value.GetType()));
        WriteBlock(() =>
        {
            switch (value)
            {
                case IDictionary map:
                    var types = value.GetType().GetGenericArguments();
                    _out.Count(map.Count);
                    foreach (DictionaryEntry entry in map)
                    {
                        WriteValue(types[0], entry.Key);
                        WriteValue(types[1], entry.Value);
                    }
                    break;
                case IList list when StoredTypes.KindOf(value.GetType()) is StoredKind.Array or StoredKind.List:
                    var itemType = value.GetType().GetElementType() ?? value.GetType().GetGenericArguments()[0];
                    _out.Count(list.Count);
                    foreach (var item in list) WriteValue(itemType, item);
                    break;
                default:
                    WriteFields(value);
                    break;
            }
        });
    }

    int NumberOf<T>(Dictionary<T, int> numbers, T? target) where T : EngineObject
    {
        if (target is null) return 0;
        if (numbers.TryGetValue(target, out var number)) return number;
        Report($"refers to {target.GetType().Name} '{(target as Component)?.Object?.Path ?? (target as SceneObject)?.Path}', which is not in the tree");
        return 0;
    }

    int Name(string name)
    {
        if (!_names.TryGetValue(name, out var number)) _names.Add(name, number = _names.Count);
        return number;
    }

    int TypeNumber(Type type)
    {
        if (_types.TryGetValue(type, out var number)) return number;
        int[] arguments = type.IsArray ? [TypeNumber(type.GetElementType()!)] : [.. type.GetGenericArguments().Select(TypeNumber)];
        var name = StoredTypes.NameOf(type);
        if (name == null) Report($"a {type.Name} can't be stored");
        _types.Add(type, number = _shapes.Count);
        _shapes.Add(new(Name(name ?? "?"), arguments));
        return number;
    }

    object? Fresh(Type type)
    {
        if (_fresh.TryGetValue(type, out var fresh)) return fresh;
        try { return _fresh[type] = StoredFields.New(type); }
        catch (Exception exception) when (exception is MissingMethodException or TargetInvocationException)
        {
            Report($"a {type.Name} can't be made without arguments");
            _out.Count(0);
            return null;
        }
    }

    void Report(string problem) => _problems.Add($"{_place}: {problem}.");

    /// <summary>Whether a value is what a new object has there by itself.</summary>
    static bool IsSame(object? value, object? fresh)
    {
        if (ReferenceEquals(value, fresh)) return true;
        if (value == null || fresh == null || value.GetType() != fresh.GetType()) return false;
        if (value is Asset asset) return asset.Name == ((Asset)fresh).Name;
        if (value is EngineObject) return false;
        if (StoredFields.IsPlain(value.GetType()) || value.GetType().IsValueType) return value.Equals(fresh);
        if (value is ICollection items) return items.Count == 0 && ((ICollection)fresh).Count == 0;
        return StoredFields.Of(value.GetType()).All(field => IsSame(field.GetValue(value), field.GetValue(fresh)));
    }
}

/// <summary>Which parts of an object differ from a new one's.</summary>
[Flags]
enum ObjectParts { Tag = 1, Layer = 2, Inactive = 4, Position = 8, Rotation = 16, Scale = 32 }
