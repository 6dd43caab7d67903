namespace NV.Activities.TextoYContextoIntroduccion;

/// <summary>A picture that comes so near that another part of it is seen than before.</summary>
public class CloseUp : Component
{
    const float Nearer = 1.7f;

    internal SceneObject _picture = null!;

    /// <summary>Which point of the picture is in the middle when it is near, from its own middle.</summary>
    internal Vector3 _part;

    public void Come(bool isNear)
    {
        _picture.LocalScale = isNear ? new(Nearer, Nearer, 1) : Vector3.One;
        _picture.LocalPosition = isNear ? -_part * Nearer : default;
    }
}
