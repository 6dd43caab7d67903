using NV.Network.Cloud;
using NV.Network.Request;
using NV.Common.Yieldables;

namespace NV.Managers;

/// <summary>
/// Shows the pages of the identity service in the system's browser, which brings their answers back to an address on this machine. A tab
/// that comes back goes on to the page that is opened next, so that a sign-in takes one.
/// </summary>
public class WebViewManager : Component
{
    static readonly ManagerInstance<WebViewManager> _instance = new();

    /// <summary>The parameters by which a page can tell something.</summary>
    static readonly string[] _answers =
        [UrlParameterProvider.AuthCodeKey, UrlParameterProvider.LoginStep, UrlParameterProvider.Product, UrlParameterProvider.RedirectURL];

    BrowserReturn? _return;
    string? _next;
    bool _isAnswering, _isSigningOut;

    public static WebViewManager? Instance => _instance.Value;

    /// <summary>Whether somebody has signed in with the browser, and may still be using it.</summary>
    public bool IsInUse { get; private set; }

    /// <summary>Where the pages lead back to.</summary>
    public string ReturnAddress => (_return ??= Listen(Run.Current)).Address;

    public void OpenWebView(string url)
    {
        IsInUse = true;
        LoadURL(url);
    }

    /// <summary>Brings the application's window to the front.</summary>
    public void HideWebView() => Run.Current.WantsToBeSeen = true;

    /// <summary>Signs the student out in the browser, too, if it was used.</summary>
    public void SignOut()
    {
        if (IsInUse)
        {
            LoadURL(CloudUrlProvider.Instance.GetImplicitSignoutUri(ReturnAddress));
            (IsInUse, _isSigningOut) = (false, true);
        }
        else LoadURLSilently(CloudUrlProvider.Instance.GetImplicitSignoutUri());
    }

    /// <summary>Calls up a page that nobody needs to see.</summary>
    public void LoadURLSilently(string url) =>
        _ = new NetworkRequestYieldable<string>(new GetRequest<string>(url)
            { RetryLimit = 0, NonEssential = true, MayLeadElsewhere = true });

    protected override void Created() => _instance.Claim(this);

    protected override void Destroyed() => _return?.Dispose();

    /// <summary>The tab that signs out is waited for once: it may have been closed.</summary>
    void LoadURL(string url)
    {
        Log.Info("Loading URL in Webview: " + UrlParameterProvider.Mask(url));
        var hasTab = _isAnswering || (_isSigningOut && _next == null);
        _next = hasTab ? url : null;
        if (!hasTab) SystemBrowser.Open(url);
    }

    BrowserReturn Listen(Run run) => new(query =>
    {
        var answer = new TaskCompletionSource<string>(TaskCreationOptions.RunContinuationsAsynchronously);
        run.Post(() => answer.SetResult(Answer(query)));
        return answer.Task;
    });

    /// <returns>Where the browser goes on, or the page that it shows.</returns>
    string Answer(string query)
    {
        var told = query.TrimStart('?').Split('&').Where(part => _answers.Contains(part.Split('=')[0].ToLowerInvariant()));
        _isAnswering = true;
        if (told.Any()) DeepLinks.Open($"{CloudUrlProvider.Instance.GetDeepLinkUri(false)}?{string.Join('&', told)}");
        var next = _next;
        (_isAnswering, _isSigningOut, _next) = (false, false, null);
        return next ?? $"""
            <!doctype html>
            <meta charset="utf-8">
            <title>Nuvela</title>
            <body style="display: grid; place-items: center; height: 90vh; background: #8FD0A5; color: #23324A; font: 700 32px Quicksand, sans-serif">
            <p style="padding: 40px; border-radius: 36px; background: #FFFDF7">{ShellTexts.Show("You can go back to Nuvela now.")}</p>
            """;
    }
}
