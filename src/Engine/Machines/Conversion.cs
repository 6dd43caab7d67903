using System.Globalization;

namespace NV.Engine;

/// <summary>What machines accept in place of the exact type.</summary>
static class Conversion
{
    public static object? To(Type type, object? value)
    {
        if (value is EngineObject { IsDestroyed: true }) value = null;
        if (value == null) return type.IsValueType ? throw new InvalidCastException($"{type.Name} can't be none") : null;
        if (type.IsInstanceOfType(value)) return value;
        if (type.IsEnum) return value is string or Enum ? Enum.Parse(type, value.ToString()!, ignoreCase: true) : Enum.ToObject(type, value);
        if (type.IsArray && value is System.Collections.ICollection items) return ToArray(type.GetElementType()!, items);
        if (value is Component component && type == typeof(SceneObject)) return component.Object;
        if (value is SceneObject target && type.IsAssignableTo(typeof(Component)))
            return target.Components.FirstOrDefault(type.IsInstanceOfType);
        if (type == typeof(float) && value is int or double or long) return Convert.ToSingle(value, CultureInfo.InvariantCulture);
        if (type == typeof(int) && value is float or double or long or Enum) return Convert.ToInt32(value, CultureInfo.InvariantCulture);
        if (type == typeof(Vector3) && value is Vector2 flat) return new Vector3(flat, 0);
        if (type == typeof(Vector2) && value is Vector3 deep) return new Vector2(deep.X, deep.Y);
        throw new InvalidCastException($"{value.GetType().Name} is no {type.Name}");
    }

    public static bool IsPossible(Type type, object? value)
    {
        try
        {
            To(type, value);
            return true;
        }
        catch (Exception exception) when (exception is InvalidCastException or ArgumentException or OverflowException)
        {
            return false;
        }
    }

    static Array ToArray(Type elementType, System.Collections.ICollection items)
    {
        var array = Array.CreateInstance(elementType, items.Count);
        var index = 0;
        foreach (var item in items) array.SetValue(To(elementType, item), index++);
        return array;
    }
}
