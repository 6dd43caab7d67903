using NV.Input;

namespace NV.Effects;

/// <summary>Shows that its object is being dragged: turned a little, high above the rest.</summary>
public class HeldLook : Component
{
    const float TurnTime = 0.08f;

    internal SceneObject _shadow = null!;

    /// <summary>Degrees.</summary>
    internal float _turn = 4;

    bool _isHeld;

    protected override void Update()
    {
        var isHeld = ReferenceEquals(Dragable.Selected, Object);
        if (isHeld == _isHeld) return;
        _isHeld = isHeld;
        _shadow.IsActive = isHeld;
        Tween.RotateLocal(Object, new(0, 0, isHeld ? _turn : 0), TurnTime);
    }
}
