namespace NV.Effects;

/// <summary>Pulses an object's colour to another one and back for as long as it is on.</summary>
public class PulseColor : PulseBase
{
    public float Interval = 0.3f;
    public Color NewColor;

    Color _originalColor;

    protected override Tween Begin()
    {
        if (ObjectColor.CarrierOf(Object) == null) Log.Warning($"'{Object.Name}' is lacking a renderer of some sort");
        _originalColor = Object.LookColor;
        return Tween.Value(Object, static o => o.EffectColor, static (o, color) => o.EffectColor = color, NewColor, Interval)
            .Repeat(thereAndBack: true);
    }

    protected override void Restore() => Object.EffectColor = _originalColor;
}
