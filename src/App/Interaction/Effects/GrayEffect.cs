namespace NV.Effects;

/// <summary>Shows a picture in grey, by an amount. One that a mask cuts keeps its look.</summary>
public class GrayEffect : Component
{
    internal float _grayAmount = 1;

    Sprite? _sprite;
    Effect? _before, _gray;

    public float GrayAmount
    {
        get => _grayAmount;
        set
        {
            _grayAmount = value;
            _gray?.Set(Effect.GrayAmount, value);
        }
    }

    public void UseGrayScaleShader()
    {
        if (_sprite.Live is not { MaskInteraction: MaskInteraction.None } sprite || ReferenceEquals(sprite.Effect, _gray) && _gray != null)
            return;
        _before = sprite.Effect;
        _gray ??= new(Effect.Gray);
        _gray.Set(Effect.GrayAmount, _grayAmount);
        sprite.Effect = _gray;
    }

    /// <summary>Replaces an effect that has ended meanwhile, so that it doesn't come back with the colours.</summary>
    internal void Replace(Effect ended, Effect? by)
    {
        if (ReferenceEquals(_before, ended)) _before = by;
    }

    protected override void Created() => _sprite = Get<Sprite>();
    protected override void SwitchedOn() => UseGrayScaleShader();

    protected override void SwitchedOff()
    {
        if (_sprite != null && _gray != null && ReferenceEquals(_sprite.Effect, _gray)) _sprite.Effect = _before;
    }
}
