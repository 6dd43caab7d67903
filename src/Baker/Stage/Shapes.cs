namespace NV.Baker;

/// <summary>The shapes that a recipe asks for, by the names of their pictures.</summary>
static class Shapes
{
    static readonly PerRun<Dictionary<string, Shape>> _asked = new(() => []);

    /// <summary>All shapes that recipes of this run have used.</summary>
    public static IReadOnlyDictionary<string, Shape> Asked => _asked.Value;

    public static Shape? Find(string name) => _asked.Value.GetValueOrDefault(name);

    /// <summary>The picture of a shape. Shapes that differ only by stretching share one picture.</summary>
    public static Picture Picture(Shape shape)
    {
        shape = shape.Shortest;
        var name = "shape-" + Part.KeyOf(shape.ToString())[..12];
        _asked.Value[name] = shape;
        return name;
    }
}
