using NV.Input;

/// <summary>The developer menu. None is made yet, so it never opens.</summary>
public class DevMenu : Component
{
    static readonly ManagerInstance<DevMenu> _instance = new();

    public PasswordBox passwordBox;

    public static DevMenu? Instance => _instance.Value;

    public void ToggleDevMode() { }
    public void SkipActivityClick(object? sender, PointerEventArgs args) { }

    protected override void Created() => _instance.Claim(this);
}

/// <summary>The lock before the developer tools.</summary>
public class PasswordBox : Component
{
    public void DoWhenAuthorized(Action callback) { }
}
