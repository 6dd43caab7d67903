using NV.Input;

namespace NV.Managers;

/// <summary>The navigation bar, which frames every screen; so far without anything to see.</summary>
public class NavBarManager : Component
{
    public enum NavBarView { STANDARD, MUSEUM_ACTIVITY }

    public enum NextButtonStyle { NEXT_STEP, NEXT_ACTIVITY, SUBMIT, EXIT, EDIT, CLOSE }

    /// <summary>The large button in the middle.</summary>
    public SceneObject? nextButton;

    internal Clickable? _pauseButton, _timeoutButton, _nextButton, _translateInstructionButton, _replayActivityButton, _rewardsShopButton;

    static readonly ManagerInstance<NavBarManager> _instance = new();

    public static NavBarManager? Instance => _instance.Value;

    public SettingsMenuManager? SettingsMenuManager => null;

    public void ShowTestingReminder() { }
    public void HideTestingReminder() { }
    public void ShowNavBarInterface(bool shouldShowCenterButtonInlay) { }
    public void HideNavBarInterface(bool shouldHideCenterButtonInlay) { }
    public void ChangeCenterButtonSprite(NextButtonStyle style) { }
    public void ChangeNavBarView(NavBarView view) { }
    public void ChangeFrameColor(Color color) { }
    public void ShowLoadingSpinner(bool show) { }
    public void MoveLoadingSpinner(float x, float y) { }
    public void PromptStudentRating(object? sender, EventArgs e) { }
    public void ClearLoadRewardSceneEvent() { }
    public void CloseDevMenu() { }

    protected override void Created() => _instance.Claim(this);
}
