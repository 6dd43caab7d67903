namespace NV.Engine;

/// <summary>Turns an object by an angle that may be more than a full turn.</summary>
sealed class SpinTween(SceneObject target, Vector3 degrees, float seconds) : Tween(seconds)
{
    Quaternion _from;

    private protected override float Distance => degrees.Length();
    private protected override void Begin() => _from = target.LocalRotation;
    private protected override void Show(double part) => target.LocalRotation = _from * Angles.ToRotation(degrees * Eased(part));
}
