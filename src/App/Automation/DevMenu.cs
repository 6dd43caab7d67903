using NV.Input;

/// <summary>The developer menu. None is made yet, so it never opens.</summary>
public class DevMenu : Component
{
    static readonly ManagerInstance<DevMenu> _instance = new();

    public static DevMenu? Instance => _instance.Value;

    public void ToggleDevMode() { }
    public void SkipActivityClick(object? sender, PointerEventArgs args) { }

    protected override void Created() => _instance.Claim(this);
}
