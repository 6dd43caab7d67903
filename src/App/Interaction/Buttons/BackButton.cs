using NVEAutomation;

namespace NV.Input;

/// <summary>For buttons that close something: Escape presses them, too, unless a screen lies over the activity.</summary>
public class BackButton : Component
{
    protected override void SwitchedOn() => GlobalEventManager.Instance.Live?.NavigateBack += OnNavigateBack;
    protected override void SwitchedOff() => GlobalEventManager.Instance.Live?.NavigateBack -= OnNavigateBack;

    void OnNavigateBack(object? sender, EventArgs e) => SyntheticPointer.Click(SyntheticPointer.PlaceOf(Object));
}
