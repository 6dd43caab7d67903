using NV.Input;

namespace NV.Effects;

/// <summary>Pulses an object's colour to another one and back for as long as it is on.</summary>
public class PulseColor : PulseBase
{
    public float Interval = 0.3f;
    public Color NewColor;

    /// <summary>Whether all that shares the material of something solid pulses along.</summary>
    public bool UseSharedMaterial;

    RestingLook _rest;
    Color _sharedColor;

    Material? Shared => UseSharedMaterial && Object.Get<Model>() is { Materials: [{ } material, ..] } ? material : null;

    Color Color
    {
        get => Shared?.Color ?? Object.LookColor;
        set
        {
            if (Shared is { } material) material.Color = value;
            else if (Get<NVButton>() is not { ButtonState: NVButtonState.Disable }) Object.LookColor = value; // else it would look enabled
        }
    }

    /// <summary>Whether it has to wait until its object can be clicked.</summary>
    bool IsQuiet => RequireClickableEnabled && Get<Clickable>() is { Enabled: false };

    protected override Tween Begin()
    {
        if (!Object.HasLook) Log.Warning($"'{Object.Name}' is lacking a renderer of some sort");
        (_rest, _sharedColor) = (new(Object), Color);
        return Tween.Value(Object, _ => Color, (_, color) => { if (!IsQuiet) Color = color; }, NewColor, Interval)
            .Repeat(thereAndBack: true);
    }

    protected override void Restore() => Color = Shared == null ? _rest.Color : _sharedColor;
}
