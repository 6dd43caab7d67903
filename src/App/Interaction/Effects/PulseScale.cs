namespace NV.Effects;

/// <summary>Pulses an object's scale to 110 % and back for as long as it is on.</summary>
public class PulseScale : PulseBase
{
    internal float _interval = 0.3f;

    Vector3 _originalScale;

    protected override Tween Begin()
    {
        _originalScale = Object.LocalScale;
        return Tween.Scale(Object, _originalScale * 1.1f, _interval).Repeat(thereAndBack: true);
    }

    protected override void Restore() => Object.LocalScale = _originalScale;
}
