using NV.Input;

namespace NV.Rewards;

/// <summary>Floats up and down. Under the pointer it is larger and shines, and goes on doing so once it is chosen.</summary>
public class FloatingIsland : Component
{
    const float Way = 0.05f, Time = 1.6f, Growth = 1.2f, GrowTime = 0.15f;

    internal SceneObject _look = null!, _light = null!;

    bool _isChosen;

    protected override void Started()
    {
        Tween.MoveLocal(_look, Axis.Y, Way, Time).Ease(Ease.InOutSine).Repeat(thereAndBack: true);
        var touch = Get<Clickable>()!;
        touch.PointerEnter += (_, _) => Show(true);
        touch.PointerExit += (_, _) => Show(false);
    }

    public void Choose() => Show(_isChosen = true);

    public void Show(bool isLit)
    {
        isLit |= _isChosen;
        _light.IsActive = isLit;
        Tween.Scale(_look, new Vector3(isLit ? new Vector2(Growth) : Vector2.One, 1), GrowTime);
    }
}
