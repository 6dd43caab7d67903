namespace NV.Common;

/// <summary>Small operations that every part of the application uses.</summary>
public static partial class Extensions
{
    /// <summary>Raises an event, as all are: no subscribers is fine, and one that fails doesn't stop the others.</summary>
    public static void RaiseEvent(this EventHandler? handler, object? sender, EventArgs e) => Callbacks.Raise(handler, sender, e);

    public static void RaiseEvent<T>(this EventHandler<T>? handler, object? sender, T e) => Callbacks.Raise(handler, sender, e);

    public static T GetRandomObject<T>(this IEnumerable<T> objects)
    {
        var list = objects as IReadOnlyList<T> ?? [.. objects];
        return list[Chance.Int(0, list.Count)];
    }

    /// <summary>Shuffles the list itself.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (var i = list.Count; i > 1;)
        {
            var j = Chance.Int(0, i--);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }

    /// <summary>A shuffled copy of the objects.</summary>
    public static List<object> Shuffle(object[] objects)
    {
        var list = objects.ToList();
        list.Shuffle();
        return list;
    }

    public static TValue? GetValueOrSetDefault<TKey, TValue>(this IDictionary<TKey, TValue?> dictionary, TKey key,
        TValue? defaultValue = default)
    {
        if (!dictionary.TryGetValue(key, out var value)) dictionary[key] = value = defaultValue;
        return value;
    }

    public static void AddOrSetKeyValue<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value) =>
        dictionary[key] = value;

    public static void AddIfNotExists<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value)
    {
        if (!dictionary.ContainsKey(key)) dictionary.Add(key, value);
    }

    public static bool IsNullOrEmpty<T>(this T[]? array) => array is not { Length: > 0 };

    public static T GetOrAddComponent<T>(this SceneObject target) where T : Component, new() => target.GetOrAdd<T>();

    public static Component GetOrAddComponent(this SceneObject target, Type type) =>
        target.Components.FirstOrDefault(type.IsInstanceOfType) ?? target.Add((Component)Activator.CreateInstance(type)!);

    /// <summary>The name by which other services know a platform.</summary>
    public static string ConvertToFriendlyName(this Platform platform) => platform switch
    {
        Platform.EngineEditor => "Editor",
        Platform.iOS or Platform.Android or Platform.WebGL => platform.ToString(),
        Platform.WinStoreApp => "WindowsStoreApp",
        _ => "Unknown Platform",
    };

    public static List<SceneObject> GetChildren(this SceneObject target) => [.. target.Children];

    public static bool ContainsParameter(this Animator animator, string parameterName) => animator.Has(parameterName);
}
