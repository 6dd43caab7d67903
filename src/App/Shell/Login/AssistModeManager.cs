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

    /// <summary>Signs the teacher out everywhere, as the banner's button does.</summary>
    public void EndAssistMode() => GlobalEventManager.Instance!.Logout(true, false);

    public void CloseAssistMode() => _bannerPanel.IsActive = false;

    protected override void Created() => CloseAssistMode();
}
