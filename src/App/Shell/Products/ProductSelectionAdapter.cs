using NV.Cloud.DTO;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Managers;

public class ProductSelectedEventArgs(Product selectedProduct) : EventArgs
{
    public Product SelectedProduct = selectedProduct;
}

/// <summary>
/// The screen on which a student who has signed in picks a product; off until <see cref="Initialize"/> shows it. Whoever came for a
/// certain product goes there at once.
/// </summary>
public partial class ProductSelectionAdapter : Component
{
    internal Clickable _wordcraftProductButton, _wordcraftProductButtonDisabledSprite, _spanishProductButton,
        _spanishProductButtonDisabledSprite,
        _folioProductButton, _folioProductButtonDisabledSprite, _sextantProductButton, _sextantProductButtonDisabledSprite,
            _tildeoProductButton, _tildeoProductButtonDisabledSprite;
    internal ShellText _userName;
    internal SceneObject _loadingSpinner;
    internal Clickable _logoutButton;

    /// <summary>The rectangle that holds the products.</summary>
    internal Rectangle _buttonContent;
    internal float _buttonPadding = 50;

    readonly List<Clickable> _productButtons = [];
    LoginType _loginType = LoginType.Unknown;

    /// <summary>The time since when it is seen.</summary>
    double _shownSince;

    public event EventHandler<ProductSelectedEventArgs>? OnProductSelected;

    static AvailableProducts Products => AvailableProducts.Instance;

    /// <summary>Whether English leads to an assessment: it opens although it waits for one.</summary>
    static bool LeadsToSextant => FlagManager.Instance is { } flags && flags.IsEnabled(FlagManager.FLAG_KEY_AUTO_LAUNCH_SEXTANT);

    /// <param name="mustChoose">Nobody has chosen yet, or the student is back to pick another product or to sign out.</param>
    public void Initialize(LoginType loginType, bool mustChoose = false)
    {
        (_loginType, _shownSince) = (loginType, Clock.BeganAt);
        Object.IsActive = true;
        var token = TokenData.Instance;
        _userName.Text = ShellTexts.With($"Hi, {Label.Plain(token.displayName)}! What shall we do?");
        var requested = token.requested_product == "" && loginType == LoginType.SSO ? nameof(Product.NVW) : token.requested_product;
        if (mustChoose) ShowProducts();
        else if (ShouldLaunchNTBenchmark(loginType, requested)) AutoLaunchNTBenchmark();
        else if (ShouldAutoLaunchRequestedProduct(requested)) AutoLaunchProduct(requested);
        else if (loginType == LoginType.PKCE && Products.HasInternalProductAccess(ProductSetting.Instance.Product))
            TransitionToInternalProduct(ProductSetting.Instance.Product);
        else ShowProducts();
    }

    /// <summary>Whether somebody came from a school's own page for the Spanish product, which waits for its benchmark.</summary>
    public static bool ShouldLaunchNTBenchmark(LoginType loginType, string key) =>
        loginType == LoginType.SSO && TokenData.Instance.is_orbit && AvailableProducts.IsInternalProduct(key)
            && !Products.HasProductAccess(key)
        && Products.GetProductInfoByProductString(key) is AvailableProducts.InternalProductInfo { InternalProduct: Product.NT,
            AssessmentInfo.Provider: ExternalProduct.QuilletBenchmark };

    public void AutoLaunchNTBenchmark()
    {
        Log.Info("Auto Launching NT benchmark.");
        TransitionToExternalProduct(ExternalProduct.QuilletBenchmark);
    }

    /// <summary>Whether a locked product also opens, unless it waits for an assessment.</summary>
    public static bool ShouldAutoLaunchRequestedProduct(string key) => Products.GetProductInfoByProductString(key) is { } info
        && !Products.IsTestingRequired(info);

    public void AutoLaunchProduct(string key)
    {
        if (Products.GetProductInfoByProductString(key) is AvailableProducts.InternalProductInfo own)
            TransitionToInternalProduct(own.InternalProduct);
        else if (Products.GetProductInfoByProductString(key) is AvailableProducts.ExternalProductInfo web)
            TransitionToExternalProduct(web.ExternalProduct);
    }

    public void TransitionToInternalProduct(Product product)
    {
        if (product == Product.NVW && LeadsToSextant && Products.IsTestingRequired(product)
            && Products.GetInternalProductInfo(product).AssessmentInfo is { Provider: ExternalProduct.STX })
        {
            TransitionToExternalProduct(ExternalProduct.STX);
            return;
        }
        ShowLoadingIcon();
        LogLoginMetrics(product, null);
        OnProductSelected.RaiseEvent(this, new(product));
    }

    public void TransitionToExternalProduct(ExternalProduct product)
    {
        LogLoginMetrics(null, product);
        ExternalProductLauncher.Instance?.LaunchExternalProduct(product);
    }

    /// <summary>Lays the products out: own ones stand above those that open in the browser.</summary>
    public void SetupLayout()
    {
        if (_productButtons.Count == 0)
        {
            Log.Error("No valid product claims at all, cannot setup layout for products.");
            return;
        }
        var rows = _productButtons.GroupBy(button => button == _wordcraftProductButton || button == _spanishProductButton)
            .Select(row => row.Select(button => button.Object.Rectangle!).ToList()).ToList();
        var top = (rows.Sum(row => row[0].Size.Y) + _buttonPadding * (rows.Count - 1)) / 2;
        foreach (var row in rows)
        {
            var step = Math.Min(row[0].Size.X + _buttonPadding, (_buttonContent.Size.X + _buttonPadding) / row.Count);
            for (var i = 0; i < row.Count; i++)
            {
                row[i].Object.Get<StretchableCard>()?.SetWidth(step - _buttonPadding);
                row[i].AnchoredPosition = new((i - (row.Count - 1) / 2f) * step, top - row[i].Size.Y / 2);
            }
            top -= row[0].Size.Y + _buttonPadding;
        }
    }

    /// <summary>Shows that a choice is made: nothing else can be chosen until the next scene comes, or it has failed.</summary>
    public void ShowLoadingIcon()
    {
        HideHoverPrompt();
        foreach (var button in (Clickable[])[_wordcraftProductButton, _spanishProductButton, _folioProductButton, _sextantProductButton,
            _tildeoProductButton]) button.Object.IsActive = false;
        _assessmentPrompt.IsActive = _emptyPlace.IsActive = false;
        _loadingSpinner.IsActive = true;
    }

    public void LogLoginMetrics(Product? internalProduct, ExternalProduct? externalProduct)
    {
        var (session, token) = (SessionData.Instance, TokenData.Instance);
        LogHandler.ForceLog(new LoginMetricDetails
        {
            TimeStamp = Clock.Wall.GetUtcNow().UtcDateTime.ToString(System.Globalization.CultureInfo.InvariantCulture), Source = "Metrics",
            Type = "Login",
            SiteCode = session.SiteCode, Username = session.UserName, LoginType = _loginType.ToString(),
            SsoConnectionType = token.sso_claim, UserType = token.role,
            Product = GetMetricProduct(internalProduct, externalProduct),
        });
    }

    public static string GetMetricProduct(Product? internalProduct, ExternalProduct? externalProduct) =>
        (internalProduct, externalProduct) switch
    {
        (Product.NVW, _) => "Wordcraft",
        (Product.NT, _) => "Tildo",
        (_, ExternalProduct.STX) => "Sextant",
        (_, { } web) => web.ToString(),
        _ => "Unknown",
    };

    protected override void Created()
    {
        _cancelPlace = _hoverPromptCancelButton.Object.LocalPosition;
        _wordcraftProductButton.PointerClick += HandleWordcraftSelected;
        _spanishProductButton.PointerClick += HandleSpanishSelected;
        _folioProductButton.PointerClick += HandleFolioSelected;
        _sextantProductButton.PointerClick += HandleSextantSelected;
        _tildeoProductButton.PointerClick += HandleRiloSelected;
        foreach (var overlay in (Clickable[])[_wordcraftProductButtonDisabledSprite, _spanishProductButtonDisabledSprite,
            _folioProductButtonDisabledSprite, _sextantProductButtonDisabledSprite, _tildeoProductButtonDisabledSprite])
            overlay.PointerClick += HandleDisabledProductSelected;
        _hoverPromptCancelButton.PointerClick += HandleHoverPromptCancelSelected;
        _testLauncherButton.PointerClick += HandleAssessmentButtonSelected;
        _assessmentProductLink.OnWordSelected += HandleAssessmentPromptTextSelected;
        _supportButton.Clicked += HandleSupportSelected;
        _logoutButton.PointerClick += HandleLogoutSelected;
        GlobalEventManager.Instance!.NavigateBack += HandleNavigateBack;
        GlobalEventManager.Instance.OnFlagsEvaluated += HandleFlagsEvaluated;
        ExternalProductLauncher.Instance?.Launching += HandleLaunching;
        ExternalProductLauncher.Instance?.LaunchFailed += HandleLaunchFailed;
    }

    protected override void Destroyed()
    {
        GlobalEventManager.Instance?.NavigateBack -= HandleNavigateBack;
        GlobalEventManager.Instance?.OnFlagsEvaluated -= HandleFlagsEvaluated;
        ExternalProductLauncher.Instance?.Launching -= HandleLaunching;
        ExternalProductLauncher.Instance?.LaunchFailed -= HandleLaunchFailed;
    }

    void ShowProducts()
    {
        _loadingSpinner.IsActive = false;
        _productButtons.Clear();
        Offer(_wordcraftProductButton, _wordcraftProductButtonDisabledSprite, Products.HasInternalProduct(Product.NVW), IsOpen(Product.NVW)
            || LeadsToSextant);
        Offer(_spanishProductButton, _spanishProductButtonDisabledSprite, Products.HasInternalProduct(Product.NT), IsOpen(Product.NT));
        Offer(_folioProductButton, _folioProductButtonDisabledSprite, Products.HasExternalProduct(ExternalProduct.Folio),
            IsOpen(ExternalProduct.Folio));
        Offer(_sextantProductButton, _sextantProductButtonDisabledSprite, Products.HasExternalProduct(ExternalProduct.STX),
            IsOpen(ExternalProduct.STX));
        Offer(_tildeoProductButton, _tildeoProductButtonDisabledSprite, Products.HasExternalProduct(ExternalProduct.Rilo),
            IsOpen(ExternalProduct.Rilo));
        SetupLayout();
        SetupAssementBannerText();
        if (Focus.Container != null) return; // an open dialog keeps the keys
        Focus.Set(_productButtons.Find(button => button.Enabled)?.Object, Focus.IsShown);
    }

    void Offer(Clickable button, Clickable overlay, bool isAssigned, bool isUsable)
    {
        button.Object.IsActive = isAssigned;
        if (!isAssigned) return;
        _productButtons.Add(button);
        button.Enabled = isUsable;
        overlay.Object.IsActive = !isUsable;
    }

    static bool IsOpen(Product product) => Products.HasInternalProductAccess(product) && !Products.IsTestingRequired(product);
    static bool IsOpen(ExternalProduct product) => Products.HasExternalProductAccess(product) && !Products.IsTestingRequired(product);

    /// <summary>Whether a tap is meant: whoever still taps on the sign-in button, which was there before, hasn't chosen anything.</summary>
    bool IsMeant => !PointerTrack.IsTappedOnSince(_shownSince);

    void Choose(Product product)
    {
        if (IsMeant) TransitionToInternalProduct(product);
    }

    void Choose(ExternalProduct product)
    {
        if (IsMeant) TransitionToExternalProduct(product);
    }

    void HandleWordcraftSelected(object? sender, PointerEventArgs args) => Choose(Product.NVW);
    void HandleSpanishSelected(object? sender, PointerEventArgs args) => Choose(Product.NT);
    void HandleFolioSelected(object? sender, PointerEventArgs args) => Choose(ExternalProduct.Folio);
    void HandleSextantSelected(object? sender, PointerEventArgs args) => Choose(ExternalProduct.STX);
    void HandleRiloSelected(object? sender, PointerEventArgs args) => Choose(ExternalProduct.Rilo);
    void HandleLogoutSelected(object? sender, PointerEventArgs args) => GlobalEventManager.Instance!.Logout(true, false);

    /// <summary>Looks at the flags, which can open a product, and come after the screen if their service is slow.</summary>
    void HandleFlagsEvaluated(object? sender, EventArgs args)
    {
        if (Object.IsActive && !_loadingSpinner.IsActive) ShowProducts();
    }

    void HandleLaunching(object? sender, EventArgs args) => ShowLoadingIcon();

    void HandleLaunchFailed(object? sender, EventArgs args)
    {
        if (Object.IsActive) ShowProducts();
    }
}
