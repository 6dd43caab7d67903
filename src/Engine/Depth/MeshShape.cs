namespace NV.Engine;

/// <summary>Where each point of a mesh goes to as the mesh takes another shape.</summary>
sealed class MeshShape
{
    public string Name = "";
    public Vector3[] Moves = [];
}
