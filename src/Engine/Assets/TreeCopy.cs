using System.Collections;

namespace NV.Engine;

/// <summary>Copies a tree. Whatever pointed into the old tree points into the new one; assets and outside objects are shared.</summary>
sealed class TreeCopy
{
    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
    readonly List<(Component From, Component To)> _components = [];

    public static SceneObject Of(SceneObject tree)
    {
        var copy = new TreeCopy();
        var root = copy.CopyObject(tree);
        foreach (var (from, to) in copy._components) copy.Fill(from, to);
        foreach (var (_, to) in copy._components) to.Filled();
        return root;
    }

    SceneObject CopyObject(SceneObject from)
    {
        var to = new SceneObject(from.Name) { Tag = from.Tag, Layer = from.Layer, IsActive = from.IsActive };
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
        _copies[from] = to;
        foreach (var component in from.Components)
        {
            var copy = (Component)StoredFields.New(component.GetType());
            to.Add(copy);
            _copies[component] = copy;
            _components.Add((component, copy));
        }
        foreach (var child in from.Children) to.Add(CopyObject(child));
        return to;
    }

    void Fill(object from, object to)
    {
        foreach (var field in StoredFields.Of(from.GetType())) field.SetValue(to, Map(field.GetValue(from)));
    }

    object? Map(object? value)
    {
        if (value == null || StoredFields.IsPlain(value.GetType())) return value;
        if (value is EngineObject { IsDestroyed: true }) return null;
        if (_copies.TryGetValue(value, out var known)) return known;
        if (value is EngineObject or Mesh or Material) return value;
        if (value is Array array) return MapArray(array);
        if (value is ValueType) return MapParts(value);
        if (value is not (IList or IDictionary) && IsForeign(value.GetType())) return value;
        var copy = StoredFields.New(value.GetType());
        _copies[value] = copy;
        switch (value)
        {
            case IDictionary map:
                foreach (DictionaryEntry entry in map) ((IDictionary)copy).Add(Map(entry.Key)!, Map(entry.Value));
                break;
            case IList list:
                foreach (var item in list) ((IList)copy).Add(Map(item));
                break;
            default:
                Fill(value, copy);
                break;
        }
        return copy;
    }

    /// <summary>Whether a type isn't ours, and so can't be taken apart: a pattern, a culture.</summary>
    static bool IsForeign(Type type) => type.Namespace?.StartsWith("System", StringComparison.Ordinal) ?? false;

    /// <summary>The value is a copy by now; only what it refers to has to follow.</summary>
    object MapParts(object value)
    {
        foreach (var field in StructFields.Of(value.GetType()))
            if (!StoredFields.IsPlain(field.FieldType)) field.SetValue(value, Map(field.GetValue(value)));
        return value;
    }

    Array MapArray(Array array)
    {
        var copy = (Array)array.Clone();
        _copies[array] = copy;
        if (StoredFields.IsPlain(array.GetType().GetElementType()!)) return copy;
        for (var i = 0; i < array.Length; i++) copy.SetValue(Map(array.GetValue(i)), i);
        return copy;
    }
}
