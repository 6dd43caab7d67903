namespace NV.Managers;

/// <summary>The navigation bar, which frames every screen; so far without anything to see.</summary>
public class NavBarManager : Component
{
    /// <summary>The large button in the middle.</summary>
    public SceneObject? nextButton;

    static readonly ManagerInstance<NavBarManager> _instance = new();

    public static NavBarManager? Instance => _instance.Value;

    public SettingsMenuManager? SettingsMenuManager => null;

    public void HideTestingReminder() { }
    public void ShowNavBarInterface(bool shouldShowCenterButtonInlay) { }
    public void HideNavBarInterface(bool shouldHideCenterButtonInlay) { }

    protected override void Created() => _instance.Claim(this);
}
