using NV.Effects;

namespace NV.Input;

/// <summary>Colours its object, a label or an icon, in step with a button.</summary>
public class RelatedButton : Component
{
    internal NVButton _targetButton;
    internal bool _overrideNormalColor, _overrideHoverColor, _overridePressedColor, _overrideDisabledColor, _overrideSelectedColor;
    internal Color _normalColorOverride = Color.White, _hoverColorOverride = Color.White, _pressedColorOverride = Color.White,
        _disabledColorOverride = Color.White, _selectedColorOverride = Color.White;

    public void UpdateColor(NVButton button, Color color)
    {
        var (isOverridden, own) = button.ButtonState switch
        {
            NVButtonState.Normal => (_overrideNormalColor, _normalColorOverride),
            NVButtonState.Hover => (_overrideHoverColor, _hoverColorOverride),
            NVButtonState.Press => (_overridePressedColor, _pressedColorOverride),
            NVButtonState.Disable => (_overrideDisabledColor, _disabledColorOverride),
            _ => (_overrideSelectedColor, _selectedColorOverride),
        };
        Object.LookColor = isOverridden ? own : color;
    }

    public void VisualStateChange(object? sender, ColorArgs args) => UpdateColor(_targetButton, args.color);

    protected override void SwitchedOn()
    {
        if (_targetButton == null) return;
        _targetButton.OnVisualStateChange += VisualStateChange;
        UpdateColor(_targetButton, _targetButton.MyColor);
    }

    protected override void SwitchedOff()
    {
        if (_targetButton != null) _targetButton.OnVisualStateChange -= VisualStateChange;
    }
}
