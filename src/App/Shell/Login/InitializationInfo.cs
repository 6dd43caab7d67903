namespace NV.Managers;

/// <summary>What the sign-in card shows first.</summary>
/// <param name="showActivityExplorerModal">The student comes from an activity that was opened without signing in.</param>
public class InitializationInfo(string userName, string password, string siteCode, string versionNumber, string? errorMessage,
    bool showLoginCard, bool showActivityExplorerModal)
{
    public string UserName = userName, Password = password, SiteCode = siteCode, VersionNumber = versionNumber;
    public bool ShowLoginCard = showLoginCard, ShowActivityExplorerModal = showActivityExplorerModal;
    public string? ErrorMessage = errorMessage;
}
