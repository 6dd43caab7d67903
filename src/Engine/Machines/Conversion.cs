/*
 * Holds the rules by which values pass between types. To converts an actual value or throws, while
 * Distance judges two types before there is a value, for overload choice in Callee and for the
 * error checks of actions. A conversion added to one has to be added to the other, or a check will
 * pass what fails at run time.
 */
using System.Collections;
using System.Globalization;

namespace NV.Engine;

/// <summary>What machines accept in place of the exact type.</summary>
static class Conversion
{
    /// <summary>
    /// The order runs from narrow to wide and counts: Distance rates a step to the right 4, such as
    /// int to float, and a step to the left 7.
    /// </summary>
    static readonly Type[] _numbers = [typeof(byte), typeof(short), typeof(int), typeof(long), typeof(float), typeof(double)];

    public static object? To(Type type, object? value)
    {
        // A destroyed object counts as none, so this comes before the test for null.
        if (value is EngineObject { IsDestroyed: true }) value = null;
        var bare = Nullable.GetUnderlyingType(type);
        if (value == null) return type.IsValueType && bare == null ? throw new InvalidCastException($"{type.Name} can't be none") : null;
        type = bare ?? type;
        if (type.IsInstanceOfType(value)) return value;
        // An enum value of another type is matched by its name, not its number. A name that the
        // type lacks throws an ArgumentException.
        if (type.IsEnum && value is string or Enum) return Enum.Parse(type, value.ToString()!, ignoreCase: true);
        // The number isn't checked against the members, so 99 can become a value without a name.
        if (type.IsEnum && IsNumber(value.GetType())) return Enum.ToObject(type, Convert.ToInt64(value, CultureInfo.InvariantCulture));
        if (ItemOf(type) is { } itemType && value is ICollection items) return ToList(type, itemType, items);
        if (value is Component component && type == typeof(SceneObject)) return component.Object;
        // Gives the first component that fits, or null if the object has none.
        if (value is SceneObject target && type.IsAssignableTo(typeof(Component)))
            return target.Components.FirstOrDefault(type.IsInstanceOfType);
        // Halves round to the even number, so 2.5 becomes the int 2; 300 for a byte throws an
        // OverflowException.
        if (IsNumber(type) && (value is Enum || IsNumber(value.GetType())))
            return Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        if (type == typeof(string) && value is Enum) return value.ToString();
        if (type == typeof(Vector3) && value is Vector2 flat) return new Vector3(flat, 0);
        if (type == typeof(Vector2) && value is Vector3 deep) return new Vector2(deep.X, deep.Y);
        throw new InvalidCastException($"{value.GetType().Name} is no {type.Name}");
    }

    /// <summary>
    /// Does the whole conversion and drops the result, so a long list costs as much as in To.
    /// </summary>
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

    /// <summary>
    /// How different two types are, to find the best overload of a method: 0 for the same type, more if the value has to be converted, null
    /// if it can't be. The first type is null for a value that is null.
    /// </summary>
    public static int? Distance(Type? from, Type to)
    {
        if (from == to) return 0;
        to = Nullable.GetUnderlyingType(to) ?? to;
        // No value for a value type is possible but poor, because Callee.Invoke passes the
        // parameter's default in its place.
        if (from == null) return to.IsValueType ? 8 : 1;
        from = Nullable.GetUnderlyingType(from) ?? from;
        if (from == to) return 1;
        // Object ranks behind a widened number (4) but before a narrowed one (7).
        if (to == typeof(object)) return 6;
        if (from.IsAssignableTo(to)) return to.IsInterface ? 3 : 2;
        if (IsNumber(from) && IsNumber(to)) return Array.IndexOf(_numbers, from) < Array.IndexOf(_numbers, to) ? 4 : 7;
        // The items decide: int[] to List<float> is 4 + 1 = 5. If they don't fit, null + 1 stays
        // null.
        if (ItemOf(from) is { } fromItem && ItemOf(to) is { } toItem) return Distance(fromItem, toItem) + 1;
        // These last resorts may still fail in To, depending on the value: a text may name no
        // member, and a variable of a base type may hold something else.
        var fits = to.IsEnum ? from == typeof(string) || from.IsEnum || IsNumber(from)
            : from.IsEnum ? to == typeof(string) || IsNumber(to)
            : from == typeof(SceneObject) ? to.IsAssignableTo(typeof(Component))
            : to == typeof(SceneObject) ? from.IsAssignableTo(typeof(Component))
            : to.IsAssignableTo(from) || (from == typeof(Vector2) && to == typeof(Vector3))
                || (from == typeof(Vector3) && to == typeof(Vector2));
        return fits ? 8 : null;
    }

    static bool IsNumber(Type type) => !type.IsEnum && Array.IndexOf(_numbers, type) >= 0;

    /// <summary>
    /// Only arrays and List&lt;&gt; itself count as collections here; other types give null.
    /// </summary>
    static Type? ItemOf(Type type) =>
        type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)
            ? type.GetGenericArguments()[0] : null;

    static IList ToList(Type type, Type itemType, ICollection items)
    {
        // The items are converted into an array of the exact item type, which the List<>
        // constructor can then copy.
        var array = Array.CreateInstance(itemType, items.Count);
        var index = 0;
        foreach (var item in items) array.SetValue(To(itemType, item), index++);
        return type.IsArray ? array : (IList)Activator.CreateInstance(type, array)!;
    }
}
