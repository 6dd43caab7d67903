using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using NV.Input;
using NV.Network.Cloud;

namespace NV.Managers;

/// <summary>
/// Signs students in on the identity service's own pages: there they say who they are, then which product they want, and what comes back
/// in the end is a code worth a token. Each code counts only together with a secret that doesn't leave this screen before that.
/// </summary>
public class ULPLogin : Component
{
    const string Letters = "abcdefghijklmnopqrstuvwxyz123456789";
    const int VerifierLength = 128;

    internal LoginManager _loginManager;

    /// <summary>What leads to the page, and what is shown while that is open.</summary>
    internal SceneObject _openPanel, _loadingIndicator;
    internal PressButton _openButton;

    /// <summary>
    /// The field for a code, for browsers that don't return here. The code is in the browser's last address, and the student may copy all
    /// of that.
    /// </summary>
    internal SceneObject _typedCode;
    internal PressButton _editorLoginButton;
    internal TextField _editorAuthCodeInputField;

    internal SceneObject _tryAgainLoginPanel;
    internal ShellText _errorMessage;
    internal PressButton _tryLoginAgainButton;

    UrlParameterProvider? _urlParameterProvider;
    bool _ulpLoginInProgress, _productSelectionInProgress, _productSet, _mustChoose;
    string _codeVerifier = "", _codeChallenge = "";

    static WebViewManager Pages => WebViewManager.Instance!;

    /// <summary>Opens the page by itself, unless a student who came from here may still be using the browser.</summary>
    public void StartFreshULPLogin()
    {
        Forget();
        Show(_openPanel, isWaiting: false);
        if (!Pages.IsInUse) StartULPLogin();
    }

    /// <summary>
    /// Lets the page ask who the student is, even if the browser remembers somebody. The answer then holds for all other pages.
    /// </summary>
    public void StartULPLogin()
    {
        _ulpLoginInProgress = true;
        Show(_openPanel, isWaiting: true);
        _codeVerifier = GenerateCodeVerifier();
        _codeChallenge = GenerateCodeChallenge(_codeVerifier);
        Pages.OpenWebView(CloudUrlProvider.Instance.GetPKCESigninRedirectURI(_codeChallenge, Pages.ReturnAddress)
            + (_productSet ? "" : "&prompt=login"));
    }

    /// <summary>The first code only says that the student has signed in; the second one is asked for once a product is chosen.</summary>
    public void ProcessPKCEAuthCode(string codeVerifier, string authCode, string redirectUri)
    {
        _ulpLoginInProgress = false;
        if (!_productSet) StartProductSelection();
        else
        {
            Show(null, isWaiting: true);
            Pages.HideWebView();
            _loginManager.StartPKCELogin(codeVerifier, authCode, redirectUri, _mustChoose);
        }
    }

    /// <summary>Shows that somebody is being signed in without the page.</summary>
    public void ShowWaiting()
    {
        Show(null, isWaiting: true);
        _typedCode.IsActive = false;
    }

    public void StartProductSelection()
    {
        _productSelectionInProgress = true;
        Pages.OpenWebView(CloudUrlProvider.Instance.GetProductSelectionURI());
    }

    public void ProcessProductSelection()
    {
        (_productSelectionInProgress, _productSet) = (false, true);
        StartULPLogin();
    }

    public void ProcessBenchmarkRequired(string redirectUrl)
    {
        _loginManager.TransitionFromPKCELoginToOTTRedirect(ExternalProduct.QuilletBenchmark, Uri.UnescapeDataString(redirectUrl));
        ProcessProductSelection();
    }

    public void Cleanup()
    {
        Forget();
        Pages.HideWebView();
    }

    public static string GenerateCodeVerifier() => RandomNumberGenerator.GetString(Letters, VerifierLength);

    public static string GenerateCodeChallenge(string codeVerifier) =>
        Base64Url.EncodeToString(SHA256.HashData(Encoding.UTF8.GetBytes(codeVerifier)));

    protected override void Created()
    {
        _openButton.Clicked += TryLoginAgainButtonClicked;
        _tryLoginAgainButton.Clicked += TryLoginAgainButtonClicked;
        _editorLoginButton.Clicked += EditorLoginButtonClicked;
    }

    protected override void SwitchedOn()
    {
        var hub = GlobalEventManager.Instance!;
        hub.OnLoginFail += HandleError;
        _urlParameterProvider = hub.Get<UrlParameterProvider>()!;
        _urlParameterProvider.OnDeepLink += OnDeepLink;
    }

    protected override void SwitchedOff()
    {
        GlobalEventManager.Instance?.OnLoginFail -= HandleError;
        _urlParameterProvider.Live?.OnDeepLink -= OnDeepLink;
    }

    /// <summary>Answers of pages that are not waited for, such as those of an earlier sign-in, are ignored.</summary>
    void OnDeepLink(object? sender, UrlArgs args)
    {
        var url = args.urlParameterProvider;
        if (_ulpLoginInProgress)
        {
            if (url.GetAuthCodeForPKCELogin() is { Length: > 0 } code) ProcessPKCEAuthCode(_codeVerifier, code, Pages.ReturnAddress);
        }
        else if (_productSelectionInProgress)
            switch (url.GetLoginStep())
            {
                case LoginStep.ProductSelected: ProcessProductSelection(); break;
                case LoginStep.BenchmarkRequired: ProcessBenchmarkRequired(url.GetRedirectURL()); break;
                case var _ when url.GetAuthCodeForPKCELogin() != "": StartProductSelection(); break; // signed in once more, in another tab
            }
    }

    void HandleError(object? sender, LoginFailedArgs args)
    {
        Show(_tryAgainLoginPanel, isWaiting: false);
        _errorMessage.Text = args.Message;
    }

    void TryLoginAgainButtonClicked(object? sender, EventArgs args)
    {
        _loginManager.StartPKCELoginThroughULP();
        if (!_ulpLoginInProgress) StartULPLogin();
    }

    /// <summary>
    /// Takes a code that was typed. With the first code, the student chooses a product here, since there is no page for that. Without a
    /// code, the sign-in in the browser goes on.
    /// </summary>
    void EditorLoginButtonClicked(object? sender, EventArgs args)
    {
        var code = _editorAuthCodeInputField.Text.Trim().Split("code=")[^1].Split('&')[0];
        if (code == "") return;
        (_mustChoose, _productSet) = (!_productSet, true);
        ProcessPKCEAuthCode(_codeVerifier, code, Pages.ReturnAddress);
    }

    void Forget()
    {
        _ulpLoginInProgress = _productSelectionInProgress = _productSet = _mustChoose = false;
        _codeVerifier = _codeChallenge = _editorAuthCodeInputField.Text = "";
    }

    void Show(SceneObject? panel, bool isWaiting)
    {
        (_openPanel.IsActive, _tryAgainLoginPanel.IsActive) = (panel == _openPanel, panel == _tryAgainLoginPanel);
        _loadingIndicator.IsActive = _typedCode.IsActive = isWaiting;
    }
}
