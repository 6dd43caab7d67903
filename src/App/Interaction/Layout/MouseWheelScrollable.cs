namespace NV.Input;

/// <summary>The mouse wheel moves a scroll bar, wherever the pointer is, while the student may do anything at all.</summary>
public class MouseWheelScrollable : Component
{
    internal ScrollBar _scrollbar;

    /// <summary>How far it scrolls in each frame in which the wheel turns.</summary>
    internal float _tickAmount;
    internal bool _enabled;

    protected override void Started() => GlobalEventManager.Instance?.OnInputStateChanged += OnInputStateChanged;
    protected override void Destroyed() => GlobalEventManager.Instance?.OnInputStateChanged -= OnInputStateChanged;

    protected override void Update()
    {
        if (_enabled && Keys.Wheel.Y != 0)
            _scrollbar.Value = Math.Clamp(_scrollbar.Value - MathF.Sign(Keys.Wheel.Y) * _tickAmount, 0, 1);
    }

    void OnInputStateChanged(object? sender, InputArgs e) => _enabled = !e.Disabled;
}
