namespace NV.Effects;

/// <summary>Pulses an object's scale to 110 % and back for as long as it is on.</summary>
public class PulseScale : PulseBase
{
    internal float _interval = 0.3f;

    RestingLook _rest;

    protected override Tween Begin()
    {
        _rest = new(Object);
        return Tween.Scale(Object, _rest.Scale * 1.1f, _interval).Repeat(thereAndBack: true);
    }

    protected override void Restore() => Object.LocalScale = _rest.Scale;
}
