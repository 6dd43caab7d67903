using Manager;
using NV.Network.Cloud;
using NV.Network.Cloud.Session;

namespace NV.Managers;

// The site code stays on the machine, so that it is only shown until somebody wants to change it; and the reader of cards.
public partial class LoginAdapter
{
    const string _headerWithColon = "Site Code:", _headerWithoutColon = "Site Code";
    const float EditButtonGap = 13; // interface units, as are all here
    internal const float WidestSiteCode = 230;

    /// <summary>The site code as it is written on the card now.</summary>
    public string SiteCode => _sitecodeInput.Text;

    public void SetSiteCode(string code)
    {
        if (string.IsNullOrEmpty(code)) Log.Error("Sitecode is null!");
        ShowSiteCode(code ?? "");
    }

    // Called by the card's machine

    public void ValidateSiteCode()
    {
        HideErrorMessage();
        var code = SiteCode;
        if (!SiteCodeInfo.IsAcceptable(code))
        {
            GlobalEventManager.Instance!.LoginFailed(StaticData.SiteCodeError);
            return;
        }
        SessionData.Instance.SiteCode = code;
        if (!code.EndsWith("_auto", StringComparison.Ordinal) && NetworkRequestManager.Instance is { } requests)
            requests.HandleRequest(requests.InitiateSiteCodeValidation());
    }

    public void NewSiteCodeSaved(string newSiteCode)
    {
        SessionData.Instance.SiteCode = WithoutGaps(SiteCode);
        LogSiteCode("New site code saved", newSiteCode);
    }

    public void EditSiteCodeButtonClicked(string oldSiteCode) => LogSiteCode("Site code edit button pressed", oldSiteCode);

    /// <summary>Sets the title of the site code. With a colon, the code is only shown; without it, it can be edited.</summary>
    public void SetSiteCodeHeader(bool useColon)
    {
        _siteCodeHeader.Text = useColon ? _headerWithColon : _headerWithoutColon;
        _sitecodeDisplay.Object.IsActive = _editSiteCodeButton.IsActive = useColon;
        _sitecodeInput.IsInteractable = !useColon;
        RepositionEditButton();
        if (useColon) FocusFirstEmpty();
        else if (_canvasGroupPanel.IsInteractable)
        {
            Focus.Set(_sitecodeInput.Object, Focus.IsShown);
            _sitecodeInput.SelectAll();
        }
    }

    // Cards

    /// <summary>Opens the card reader, or closes it; first it asks for the camera if nobody has yet.</summary>
    public void ShowOrHideQrCodeScanDialog()
    {
        if (PermissionManager.Instance?.GetPermission(PermissionManager.PermissionKind.Camera) != null) ToggleCamera();
        else RequestCameraPermission();
    }

    void OnScanButtonPressed(object? sender, EventArgs args) => ShowOrHideQrCodeScanDialog();

    void RequestCameraPermission()
    {
        if (PermissionManager.Instance is not { } permissions) return;
        _scanButton.IsInteractable = false;
        permissions.OnPermissionRequestResponse += HandleCameraPermission;
        permissions.RequestCameraPermission();
    }

    void HandleCameraPermission(PermissionManager.Permission permission)
    {
        if (permission is not { PermissionType: PermissionManager.PermissionKind.Camera,
            Status: PermissionManager.PermissionStatus.Allowed }) return;
        PermissionManager.Instance.Live?.OnPermissionRequestResponse -= HandleCameraPermission;
        _scanButton.IsInteractable = true;
        ToggleCamera();
    }

    void ToggleCamera()
    {
        _webCamDialog.IsActive = !_webCamDialog.IsActive;
        if (_webCamDialog.IsActive) HideErrorMessage();
    }

    void OnSiteCodeEntered(object? sender, string text) => _sitecodeFsm.Send("Set Site Code");

    void ShowSiteCode(string code)
    {
        _sitecodeInput.Text = _sitecodeDisplay.Text = WithoutGaps(code);
        _sitecodeFsm.Send("Site Code Changed");
    }

    /// <summary>Puts the edit button right after the code.</summary>
    void RepositionEditButton()
    {
        _sitecodeInput.Text = _sitecodeDisplay.Text = WithoutGaps(SiteCode);
        var width = Math.Clamp(_sitecodeDisplay.Label.PreferredSize.X, 0, WidestSiteCode);
        _editSiteCodeButton.LocalPosition = _sitecodeDisplay.Object.LocalPosition + new Vector3(EditButtonGap + width, 0, 0);
    }

    static void LogSiteCode(string message, string siteCode) =>
        LogHandler.ForceLog(new LogEntry { Message = message, TimeStamp = Clock.Wall.GetLocalNow().ToString("t"), SiteCode = siteCode });

    /// <summary>Removes invisible spaces, which codes copied from web pages may have.</summary>
    static string WithoutGaps(string text) => text.Replace("\u200B", "");
}
