namespace NV.Engine;

/// <summary>
/// The surface of something solid: triangles in parts, each of which takes a material of its own. Triangles that share a point are
/// rounded there; where they have points of their own there is an edge. Copies of a scene's objects share it.
/// </summary>
public sealed partial class Mesh
{
    internal List<Vector3> _points = [];
    internal List<MeshPart> _parts = [];
    internal List<MeshShape> _shapes = [];

    int _measuredAt = -1;
    Bounds _bounds;

    public int Points => _points.Count;

    /// <summary>Counts up with each change.</summary>
    internal int Version { get; private set; }

    /// <summary>The place of a shape by its name, or -1.</summary>
    public int ShapeIndex(string name) => _shapes.FindIndex(shape => shape.Name == name);

    /// <summary>
    /// Adds a shape that the mesh can turn into. It is a mesh that was built in the same steps, with other sizes. <see
    /// cref="Model.SetWeight"/> says how much of it is seen.
    /// </summary>
    public void AddShape(string name, Mesh other)
    {
        if (other.Points != Points) throw new ArgumentException($"Shape '{name}' has {other.Points} points instead of {Points}.");
        _shapes.Add(new() { Name = name, Moves = [.. _points.Zip(other._points, static (from, to) => to - from)] });
        Version++;
    }

    /// <summary>The box around all points, whatever shapes the mesh takes.</summary>
    internal Bounds Bounds
    {
        get
        {
            if (_measuredAt == Version) return _bounds;
            _measuredAt = Version;
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            for (var i = 0; i < _points.Count; i++)
            {
                Vector3 least = _points[i], most = least;
                foreach (var shape in _shapes)
                    (least, most) = (least + Vector3.Min(shape.Moves[i], default), most + Vector3.Max(shape.Moves[i], default));
                (min, max) = (Vector3.Min(min, least), Vector3.Max(max, most));
            }
            return _bounds = Bounds.FromCorners(min, max);
        }
    }

    int Add(Vector3 point)
    {
        _points.Add(point);
        return _points.Count - 1;
    }

    MeshPart Part(int index)
    {
        Version++;
        while (_parts.Count <= index) _parts.Add(new());
        return _parts[index];
    }
}
