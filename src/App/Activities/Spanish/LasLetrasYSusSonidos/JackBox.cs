namespace NV.Activities;

/// <summary>A box out of which something jumps.</summary>
public class JackBox : Component
{
    const float JumpTime = 0.3f, Depth = 1.1f, Pressed = 0.4f;

    /// <summary>What is seen only while it is shut, only while it is open, and what jumps out.</summary>
    internal SceneObject _shut = null!, _open = null!, _jack = null!;

    float _home;

    public void Shut() => Show(isOpen: false);

    public void Open()
    {
        if (_open.IsActive) return;
        Show(isOpen: true);
        _jack.LocalScale = new(1, Pressed, 1);
        _jack.LocalPosition = _jack.LocalPosition with { Y = _home - Depth };
        Tween.Scale(_jack, 1, JumpTime).Ease(Ease.OutBack);
        Tween.MoveLocal(_jack, Axis.Y, _home, JumpTime).Ease(Ease.OutBack);
    }

    protected override void Created() => _home = _jack.LocalPosition.Y;

    void Show(bool isOpen)
    {
        _shut.IsActive = !isOpen;
        _open.IsActive = _jack.IsActive = isOpen;
    }
}
