namespace NV.Managers;

/// <summary>The banner that is shown while a teacher uses the application as a student.</summary>
public class AssistModeManager : Component
{
    internal SceneObject _bannerPanel = null!;
    internal ShellText _text = null!;

    public void StartAssistMode(string impersonatorName, string studentName, string siteCode)
    {
        _text.Text =
            ShellTexts.With($"{Label.Plain(impersonatorName)} is using the application as {Label.Plain(studentName)}@{Label.Plain(siteCode)}");
        _bannerPanel.IsActive = true;
    }

    /// <summary>The banner's button: the teacher is signed out everywhere.</summary>
    public void EndAssistMode() => GlobalEventManager.Instance!.Logout(true, false);

    public void CloseAssistMode() => _bannerPanel.IsActive = false;

    protected override void Created() => CloseAssistMode();
}
