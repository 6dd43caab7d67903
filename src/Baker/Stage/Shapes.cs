using System.Collections.Concurrent;

namespace NV.Baker;

/// <summary>All shapes that recipes have asked for, by the names of their pictures.</summary>
static class Shapes
{
    static readonly ConcurrentDictionary<string, Shape> _all = new();

    public static IReadOnlyDictionary<string, Shape> All => _all;

    public static Shape? Find(string name) => _all.GetValueOrDefault(name);

    /// <summary>The picture of a shape. Shapes that differ only in what stretching gives share one.</summary>
    public static Picture Picture(Shape shape)
    {
        shape = shape.Shortest;
        var name = "shape-" + Part.KeyOf(shape.ToString())[..12];
        _all[name] = shape;
        return name;
    }
}
