namespace NV.Activities.SilabasPracticaAvanzada;

/// <summary>Sinks a little with each mile that the car drives, and stays in sight.</summary>
public class Sinks : Component
{
    const float Part = 0.06f;

    /// <summary>The light that goes down all the way.</summary>
    internal SceneObject _light;

    Vector3 _place;
    float _light0;

    protected override void Created() => (_place, _light0) = (Object.LocalPosition, _light.Position.Y);
    protected override void LateUpdate() => Object.LocalPosition = _place + new Vector3(0, (_light.Position.Y - _light0) * Part, 0);
}
