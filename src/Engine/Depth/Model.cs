namespace NV.Engine;

/// <summary>Something solid in a <see cref="Diorama"/>, which draws it.</summary>
public sealed class Model : Component
{
    internal Mesh? _mesh;
    internal Material[] _materials = [];
    internal float[] _weights = [];

    /// <summary>Tinted copies of the materials, each with the version of the material that was copied.</summary>
    (Material Copy, int Version)?[] _tinted = [];

    int _changes, _tintings, _shapedAt = -1;
    Vector3[] _points = [], _normals = [];

    public Model() { }

    public Model(Mesh mesh, params Material[] materials) => (_mesh, _materials) = (mesh, materials);

    public Mesh? Mesh { get => _mesh; set => (_mesh, _changes) = (value, _changes + 1); }

    /// <summary>
    /// One material for each part of the mesh, in the same order. A part without one isn't seen. To change it, set the whole list.
    /// </summary>
    public Material[] Materials { get => _materials; set => (_materials, _tinted, _changes) = (value, [], _changes + 1); }

    /// <summary>
    /// Tints this model without changing its materials, which other models may share. Null takes the tint away. Copies of the model have no
    /// tint.
    /// </summary>
    /// <param name="part">Left out, all parts.</param>
    public void Tint(Color? color, int part = -1)
    {
        if (_tinted.Length < _materials.Length) Array.Resize(ref _tinted, _materials.Length);
        for (var i = 0; i < _materials.Length; i++)
        {
            if ((part >= 0 && i != part) || _materials[i] is not { } material || _tinted[i]?.Copy.Color == color) continue;
            if (color is not { } tint) _tinted[i] = null;
            else if (_tinted[i] is { } tinted) tinted.Copy.Color = tint;
            else _tinted[i] = (new(material, tint), material.Version);
            _tintings++;
        }
    }

    /// <summary>The material with which a part is drawn: a tinted copy, or the shared one.</summary>
    public Material? Seen(int part)
    {
        if (_materials.ElementAtOrDefault(part) is not { } material) return null;
        if (part >= _tinted.Length || _tinted[part] is not { } tinted) return material;
        if (tinted.Version != material.Version) _tinted[part] = tinted = (new(material, tinted.Copy.Color), material.Version);
        return tinted.Copy;
    }

    /// <summary>How much of a shape the mesh has taken on: from 0 for nothing to 100 for all of it.</summary>
    public float Weight(int shape) => shape >= 0 && shape < _weights.Length ? _weights[shape] : 0;

    /// <summary>Does nothing if the mesh doesn't have that shape.</summary>
    public void SetWeight(int shape, float weight)
    {
        if (Weight(shape) == weight || shape < 0 || shape >= _mesh?._shapes.Count) return;
        if (shape >= _weights.Length) Array.Resize(ref _weights, shape + 1);
        _weights[shape] = weight;
        _changes++;
    }

    internal bool HasSurface => _mesh is { Points: > 0 };

    /// <summary>Counts up whenever the model looks different.</summary>
    internal int Version
    {
        get
        {
            var version = HashCode.Combine(_changes, _tintings, _mesh?.Version);
            foreach (var material in _materials) version = HashCode.Combine(version, material?.Version);
            return version;
        }
    }

    /// <summary>The points of the mesh in its present shape, and the directions in which the surface looks there.</summary>
    internal (Vector3[] Points, Vector3[] Normals) Shape()
    {
        var version = HashCode.Combine(_changes, _mesh!.Version);
        if (_shapedAt == version) return (_points, _normals);
        _shapedAt = version;
        _points = [.. _mesh._points];
        for (var i = 0; i < Math.Min(_weights.Length, _mesh._shapes.Count); i++)
        {
            var (moves, weight) = (_mesh._shapes[i].Moves, _weights[i] / 100);
            if (weight != 0)
                for (var point = 0; point < moves.Length; point++) _points[point] += moves[point] * weight;
        }
        _normals = new Vector3[_points.Length];
        foreach (var part in _mesh._parts)
            for (var i = 0; i < part.Corners.Count; i += 3)
            {
                int a = part.Corners[i], b = part.Corners[i + 1], c = part.Corners[i + 2];
                var normal = Vector3.Cross(_points[b] - _points[a], _points[c] - _points[a]); // larger triangles count for more
                _normals[a] += normal;
                _normals[b] += normal;
                _normals[c] += normal;
            }
        for (var i = 0; i < _normals.Length; i++)
            if (_normals[i] != default) _normals[i] = Vector3.Normalize(_normals[i]);
        return (_points, _normals);
    }
}
