namespace NV.Common;

/// <summary>Arrays and names of the state machines' variables.</summary>
public static partial class Extensions
{
    static readonly string[] _categories = ["data/", "option/", "options/", "read/", "public/", "return/", "output/", "input/",
        "internal/"];

    /// <summary>
    /// Shuffles an array of objects, and moves each object to the place of the object whose position in the array it gets.
    /// </summary>
    public static Var? ShufflePositions(this Var? list)
    {
        if (list?.Boxed is not Array array)
        {
            Log.Error("Can't shuffle positions of array since the array is empty.");
            return null;
        }
        if (array.Cast<object?>().Any(item => item is null or EngineObject { IsDestroyed: true }))
        {
            Log.Error("Can't shuffle when element is null.");
            return list;
        }
        if (array is not SceneObject[] objects)
        {
            Log.Error($"Can't shuffle positions of array type {array.GetType().GetElementType()!.Name}. Must be of type GameObject.");
            return list;
        }
        if (objects.Length == 0)
        {
            Log.Warning("Can't shuffle positions of array since the array is empty.");
            return list;
        }
        var positions = objects.Select(target => target.Position).ToArray();
        SyncArraysShuffle(list);
        objects = (SceneObject[])list.Boxed!;
        for (var i = 0; i < positions.Length; i++) objects[i].Position = positions[i];
        return list;
    }

    /// <summary>
    /// Shuffles several arrays in the same way, so that items that belong together stay together. No array may be shorter than the first
    /// one. Whoever holds an old array keeps it unchanged.
    /// </summary>
    public static Var[] SyncArraysShuffle(params Var[] arrays)
    {
        var lists = arrays.Select(variable => (Array)((Array)variable.Boxed!).Clone()).ToList();
        for (var i = lists[0].Length - 1; i > 0; i--)
        {
            var j = Chance.Int(0, i + 1);
            foreach (var list in lists)
            {
                var item = list.GetValue(i);
                list.SetValue(list.GetValue(j), i);
                list.SetValue(item, j);
            }
        }
        for (var i = 0; i < arrays.Length; i++) arrays[i].Boxed = lists[i];
        return arrays;
    }

    public static void SetArrayValues(this Var arrayToSetValuesFor, IEnumerable<object?> listOfValues) =>
        arrayToSetValuesFor.Boxed = listOfValues.ToArray();

    public static string[] GetStringArray(this Var array) => (array.Boxed as Array)?.OfType<string>().ToArray() ?? [];

    public static int[] GetIntArray(this Var array) => (array.Boxed as Array)?.OfType<int>().ToArray() ?? [];

    /// <summary>The name without its category: "data/Speed" is "Speed".</summary>
    public static string CleanName(this Var var)
    {
        var category = Array.Find(_categories, category => var.Name.StartsWith(category, StringComparison.OrdinalIgnoreCase));
        return var.Name[(category?.Length ?? 0)..];
    }

    public static bool IsRequiredModuleData(this Var var) => var.IsIn("data/") || var.IsIn("input/");

    public static bool IsPublicModuleData(this Var var) => var.IsIn("public/");

    public static bool IsOptionalModuleData(this Var var) => !var.IsRequiredModuleData() && var.IsShown;

    static bool IsIn(this Var var, string category) => var.Name.StartsWith(category, StringComparison.OrdinalIgnoreCase);
}
