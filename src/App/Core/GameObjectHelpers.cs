namespace NV.Engine;

public static class GameObjectHelpers
{
    /// <summary>Places a copy of a template below a parent, at a place and rotation in the world.</summary>
    public static SceneObject Instantiate(Template source, SceneObject? parent, Vector3 startPosition = default,
        Quaternion? startOrientation = null)
    {
        var copy = source.Tree.Copy();
        copy.Name = source.Name;
        copy.LocalPosition = parent?.ToLocal(startPosition) ?? startPosition;
        copy.LocalRotation = Quaternion.Inverse(parent?.Rotation ?? Quaternion.Identity) * (startOrientation ?? Quaternion.Identity);
        return parent == null ? Scenes.Home.Add(copy) : parent.Add(copy);
    }

    public static SceneObject Instantiate(Template source, SceneObject? parent, Quaternion startOrientation) =>
        Instantiate(source, parent, default, startOrientation);
}
