using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Cloud;

namespace NV.Managers;

/// <summary>
/// Opens web products in the system's browser, signed in with a one-time token, and signs the student out here. One launch runs at a
/// time; one that fails leaves the student where it was asked for, and can be tried again.
/// </summary>
public class ExternalProductLauncher : Component
{
    const ExternalProduct DefaultProduct = ExternalProduct.Folio;

    static readonly ManagerInstance<ExternalProductLauncher> _instance = new();

    bool _isLaunchingExternalProduct;
    ExternalProduct _productToLaunch = DefaultProduct;
    string? _overrideUrl;
    Routine? _launch;

    public static ExternalProductLauncher? Instance => _instance.Value;

    /// <summary>Raised when a launch begins, also when it is tried again.</summary>
    public event EventHandler? Launching;

    /// <summary>Raised when nothing was opened, and the student is still here.</summary>
    public event EventHandler? LaunchFailed;

    public void LaunchExternalProduct(ExternalProduct product)
    {
        if (_isLaunchingExternalProduct)
        {
            Log.Warning($"Trying to launch product {product} while we are currently launching product: {_productToLaunch}, ignoring request");
            return;
        }
        if (product == ExternalProduct.Unknown)
        {
            Log.Error("Attempted to launch an unknown external product!");
            LaunchFailed.RaiseEvent(this, EventArgs.Empty);
            return;
        }
        (_productToLaunch, _isLaunchingExternalProduct) = (product, true);
        Launching.RaiseEvent(this, EventArgs.Empty);
        _launch = Start(Launch(product));
    }

    /// <summary>Keeps a product for <see cref="LaunchQueuedExternalProduct"/>.</summary>
    public void SetProductToLaunch(ExternalProduct product)
    {
        if (_isLaunchingExternalProduct)
            Log.Warning($"Can't set External _productToLaunch because product launch is in progress for {_productToLaunch}");
        else _productToLaunch = product;
    }

    /// <summary>Sets an address in the place of the benchmark's own. It comes from outside, and the student's token goes there.</summary>
    public void SetOverrideURL(string url)
    {
        if (CloudDeployment.Current.HasPage(url)) _overrideUrl = url;
        else Log.Warning("Only pages of this site's services can be launched; another address was ignored.");
    }

    /// <summary>Opens the product that waits; false when none can be launched now.</summary>
    public bool LaunchQueuedExternalProduct()
    {
        if (_productToLaunch == ExternalProduct.Unknown || _isLaunchingExternalProduct) return false;
        LaunchExternalProduct(_productToLaunch);
        return true;
    }

    /// <summary>Forgets what one student was about to open: it isn't for the next.</summary>
    public void Reset()
    {
        _launch?.Stop();
        (_isLaunchingExternalProduct, _productToLaunch, _overrideUrl) = (false, DefaultProduct, null);
    }

    public void LaunchExternalBrowser(Uri uri)
    {
        Log.Warning("Launching external product: " + uri);
        if (!SystemBrowser.Open(uri.AbsoluteUri))
        {
            Fail();
            return;
        }
        Reset();
        GlobalEventManager.Instance!.Logout(false, false);
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) Log.Error("Duplicate ExternalProductLauncher, please fix.");
    }

    protected override void Started() => GlobalEventManager.Instance!.OnLogout += HandleLogout;

    void HandleLogout(object? sender, EventArgs args) => Reset();

    IEnumerator<Wait> Launch(ExternalProduct product)
    {
        OneTimeTokenParent? token;
        if (TokenData.Instance.is_orbit)
        {
            var request = CloudCommunication.GenerateOneTimeUseToken();
            yield return request;
            token = request.Success ? request.Result : null;
        }
        else
        {
            var request = CloudCommunication.GenerateOneTimeUseTokenNvAuth();
            yield return request;
            token = request.Success ? request.Result : null;
        }
        if (token is { OTTCode: not "" } && AddressOf(product, token.OTTCode) is { } address) LaunchExternalBrowser(address);
        else Fail();
    }

    /// <summary>The address of a product; null for those that have no page.</summary>
    Uri? AddressOf(ExternalProduct product, string token)
    {
        try { return new(CloudUrlProvider.Instance.GetLaunchUriForExternalProduct(product, token, _overrideUrl)); }
        catch (Exception exception) when (exception is ArgumentException or UriFormatException)
        {
            Log.Error(exception.Message);
            return null;
        }
    }

    void Fail()
    {
        var (product, address, reason) = (_productToLaunch, _overrideUrl, "Failed to redirect to external product: " + _productToLaunch);
        Log.Error(reason);
        Reset();
        LaunchFailed.RaiseEvent(this, EventArgs.Empty);
        Diagnostics.Instance.Live?.HardFail(reason, true, retry: () =>
        {
            _overrideUrl = address;
            LaunchExternalProduct(product);
        });
    }
}
