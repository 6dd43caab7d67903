using System.Collections.Concurrent;

namespace NV.Baker;

/// <summary>All shapes that recipes have asked for, by the names of their pictures.</summary>
static class Shapes
{
    static readonly ConcurrentDictionary<string, Shape> _all = new();

    public static IReadOnlyDictionary<string, Shape> All => _all;

    public static Shape? Find(string name) => _all.GetValueOrDefault(name);

    /// <summary>The picture of a shape. Shapes that differ only in what stretching gives are one.</summary>
    public static Picture Picture(string name, Shape shape)
    {
        if (!shape.IsDotted) shape = shape with { Width = 2 * shape.Radius + 8 };
        name = $"{name}-{shape.Width}x{shape.Height}";
        return _all.GetOrAdd(name, shape) == shape ? name : throw new RecipeException($"Two shapes are named '{name}'.");
    }
}
