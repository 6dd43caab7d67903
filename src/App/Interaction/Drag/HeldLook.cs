namespace NV.Input;

/// <summary>Shows that its object is being dragged: turned a little, high above the rest.</summary>
public class HeldLook : Component
{
    const float TurnTime = 0.08f;

    internal SceneObject? _shadow;

    /// <summary>How large it is while it is held.</summary>
    internal float _scale = 1;

    /// <summary>By how many degrees it is turned while it is held.</summary>
    internal float _turn = 4;

    bool _isHeld;
    float _size = 1;

    protected override void Update()
    {
        var isHeld = ReferenceEquals(Dragable.Selected, Object);
        if (isHeld == _isHeld) return;
        _isHeld = isHeld;
        _shadow.Live?.IsActive = isHeld;
        if (isHeld) _size = Object.LocalScale.X;
        if (_scale != 1) Tween.Scale(Object, isHeld ? _scale * _size : _size, TurnTime);
        Tween.RotateLocal(Object, new(0, 0, isHeld ? _turn : 0), TurnTime);
    }
}
