namespace NV.Engine;

/// <summary>The triangles of a mesh that take the same material, clockwise as seen from outside.</summary>
sealed class MeshPart
{
    /// <summary>The points of its triangles, three for each.</summary>
    public List<int> Corners = [];

    /// <summary>The place of each corner in the material's picture, from 0 to 1 from the bottom left; beyond that it repeats.</summary>
    public List<Vector2> Places = [];

    public void Add(int a, int b, int c, Vector2 placeA, Vector2 placeB, Vector2 placeC)
    {
        Corners.AddRange([a, b, c]);
        Places.AddRange([placeA, placeB, placeC]);
    }
}
