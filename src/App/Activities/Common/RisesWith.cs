namespace NV.Activities;

/// <summary>Goes up and down with something else, as a fork or a hook does with its load.</summary>
public class RisesWith : Component
{
    internal SceneObject _load = null!;
    float _below;

    protected override void Created() => _below = Object.Position.Y - _load.Position.Y;
    protected override void LateUpdate() => Object.Position = Object.Position with { Y = _load.Position.Y + _below };
}
