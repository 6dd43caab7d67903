namespace NV.Engine;

/// <summary>A sleeping tree in a bundle, to be placed as often as one likes.</summary>
public sealed class Template : Asset
{
    public SceneObject Tree { get; internal init; } = null!;

    public static implicit operator Template(string name) => new() { Name = name, IsReference = true };

    /// <summary>Places a copy below a parent, or at the root of the active scene, and wakes it.</summary>
    public SceneObject Place(SceneObject? parent = null, Vector3? position = null, string? name = null) => Tree.Copy(parent, position, name ?? Name);
}
