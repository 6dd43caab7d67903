using NVEAutomation;

namespace NV.Input;

/// <summary>Lets Escape press a button that closes something, too, unless a screen lies over the activity.</summary>
public class BackButton : Component
{
    protected override void SwitchedOn() => GlobalEventManager.Instance.Live?.NavigateBack += OnNavigateBack;
    protected override void SwitchedOff() => GlobalEventManager.Instance.Live?.NavigateBack -= OnNavigateBack;

    void OnNavigateBack(object? sender, EventArgs e) => SyntheticPointer.Click(SyntheticPointer.PlaceOf(Object));
}
