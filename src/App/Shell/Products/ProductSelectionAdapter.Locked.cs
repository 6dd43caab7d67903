using NV.Cloud;
using NV.Cloud.DTO;
using NV.Input;
using NV.Network.Cloud;
using NV.Settings;
using static NV.Managers.ShellTexts;

namespace NV.Managers;

// Products that can't be opened: a banner says whom to ask, and a prompt at each of them why.
public partial class ProductSelectionAdapter
{
    const string ASSESSMENT_LINK_NAME = "StartTest", NORVA_ASSESSMENT_LINK_NAME = "StartNORVATest", PORTAL_LINK_NAME = "GoToPortal";

    internal const string
        NoProducts =
            "No products have been assigned to this student. If you are unable to roster or assign products to this student, please contact your school’s Nuvela Learning administrator or visit {0}",
        SomeDisabled =
            "One or more assigned products are not available for this student. Click on a disabled product for more information and contact your school’s Nuvela Learning administrator or visit {0}",
        NoneSupported =
            "The products assigned to this student are not supported by this login method. If you are unable to roster or assign products to this student, please contact your school’s Nuvela Learning administrator or visit {0}";

    // How far the prompt stands from the middle of its product, and its arrow above that; interface units.
    const float PromptBelow = 90, PromptAbove = 226, IndicatorAbove = 70;

    internal SceneObject _assessmentPrompt;
    internal SmartText _assessmentProductLink;

    /// <summary>The banner's link for those who use keys.</summary>
    internal PressButton _supportButton;

    /// <summary>What is shown when there is nothing to choose; the banner stands there then.</summary>
    internal SceneObject _emptyPlace;

    /// <summary>The prompt and its arrow, over all else.</summary>
    internal SceneObject _explanation;
    internal Rectangle _testingHoverPrompt, _testingHoverPromptIndicator;
    internal Vector2 _minMaxHoverPromptX;
    internal ShellText _hoverPromptTitleTextBox, _hoverPromptTextBox, _hoverPromptSubTextBox;

    /// <summary>The text on the close button.</summary>
    internal ShellText _hoverPromptButtonTextBox;
    internal Clickable _testLauncherButton, _hoverPromptCancelButton;

    /// <summary>Where the close button stands alone.</summary>
    internal SceneObject _hoverPromptCancelCornerLocator;

    ExternalProduct _assessment;
    SceneObject? _explained;
    Vector3 _cancelPlace; // beside the test button

    /// <summary>The support site's host, which is also what people read.</summary>
    static string HELP_LINK_NAME => Uri.TryCreate(CloudUrlProvider.Instance.GetSupportUri(), UriKind.Absolute, out var page)
        ? page.Host : "";

    public void SetupAssementBannerText()
    {
        var text = Products.TotalNumberOfProducts == 0 ? NoProducts
            : Products.TotalNumberOfSupportedProducts == 0 ? NoneSupported
            : Products.GetNumberOfDisabledSupportedProducts > 0 ? SomeDisabled : "";
        _assessmentPrompt.IsActive = text != "";
        // A machine's number tells nobody anything.
        var name = CloudDeployment.Current.Local == null ? HELP_LINK_NAME : "Nuvela Learning Support";
        _assessmentProductLink.Get<ShellText>()!.Text = text == "" ? ""
            : new ShellMessage(text, $"<link=\"{HELP_LINK_NAME}\"><color=#0000FF>{name}</color></link>");
        _emptyPlace.IsActive = _productButtons.Count == 0;
        _buttonContent.Object.IsActive = !_emptyPlace.IsActive; // each greets in its own way
        if (!_emptyPlace.IsActive) return;
        _assessmentPrompt.Position = _emptyPlace.Position;
        _userName.Text = With($"Hi, {Label.Plain(TokenData.Instance.displayName)}!"); // there is nothing to choose
    }

    /// <summary>Explains at its button why a product is locked, and offers the assessment that opens it.</summary>
    public void ShowHoverPromptForProduct(Clickable button, AvailableProducts.ProductInfo info, string productName)
    {
        var place = button.Object.Position;
        var isLow = button.Object.Rectangle!.AnchoredPosition.Y < -PromptBelow; // below there is no room
        _explanation.IsActive = true;
        _testingHoverPrompt.Object.Position = _testingHoverPromptIndicator.Object.Position = place;
        var anchored = _testingHoverPrompt.AnchoredPosition;
        _testingHoverPrompt.AnchoredPosition = new(Math.Clamp(anchored.X, _minMaxHoverPromptX.X, _minMaxHoverPromptX.Y),
            anchored.Y + (isLow ? PromptAbove : -PromptBelow));
        _testingHoverPromptIndicator.AnchoredPosition += new Vector2(0, IndicatorAbove);
        _testingHoverPromptIndicator.Object.LocalAngle = isLow ? 180 : 0;
        SetupHoverPromptText(info, productName);
        _explained = button.Object;
        Focus.Container = _testingHoverPrompt.Object;
        Focus.Set((_testLauncherButton.Object.IsActive ? _testLauncherButton : _hoverPromptCancelButton).Object, Focus.IsShown);
    }

    public void SetupHoverPromptText(AvailableProducts.ProductInfo info, string productName)
    {
        (_hoverPromptTitleTextBox.Text, _hoverPromptTextBox.Text, _hoverPromptSubTextBox.Text) = Explain(info, productName);
        _assessment = info.ProductDisabledReason == ProductDisabledReason.PendingAssessmentLockout ? info.AssessmentInfo?.Provider
            ?? ExternalProduct.Unknown : ExternalProduct.Unknown;
        var hasTest = _assessment != ExternalProduct.Unknown;
        _testLauncherButton.Object.IsActive = hasTest;
        _hoverPromptButtonTextBox.Text = hasTest ? "Close" : "OK";
        _hoverPromptCancelButton.Object.LocalPosition = hasTest ? _cancelPlace : _hoverPromptCancelCornerLocator.LocalPosition;
    }

    public void HideHoverPrompt() => _explanation.IsActive = false;

    public void LaunchSupportPage() => SystemBrowser.Open(CloudUrlProvider.Instance.GetSupportUri());

    static (ShellMessage Title, ShellMessage Text, ShellMessage SubText) Explain(AvailableProducts.ProductInfo info, string product) =>
        (info.ProductDisabledReason, info.AssessmentInfo?.Provider) switch
    {
        (ProductDisabledReason.UnsupportedReason, _) =>
            (With($"{product} not enabled!"), With($"{product} is not enabled. Reason: {info.ProductDisabledReasonString}"),
                "Contact Nuvela Learning Support for help resolving this issue."),
        (ProductDisabledReason.NotRosteredWithNORVA, _) =>
            ("Not Rostered with NORVA!", With($"Student must be rostered with NORVA before they can use {product}."),
            With($"Please make sure you are properly rostered with NORVA before attempting to use {product}. If you still need assistance, contact Nuvela Learning Support.")),
        (_, ExternalProduct.STX) =>
            ("Sextant K-12 assessment required!",
            With($"Students must complete the Sextant benchmark assessment before they can use {product}."),
            With($"If the student already finished the test, please wait 10 minutes for {product} to unlock.")),
        (_, ExternalProduct.Norva) =>
            ("NORVA Growth Assessment Required!", With($"Students must complete the NORVA Growth test before they can use {product}."),
            With($"If the test was completed today, please wait until tomorrow to use {product}.")),
        (_, ExternalProduct.QuilletBenchmark) =>
            ("Nuvela Tildo Benchmark Assessment Required!",
            With($"Students must complete the Nuvela Tildo Benchmark test before they can use {product}."),
            With($"If the test was completed today, please wait until tomorrow to use {product}.")),
        _ => ("Assessment required!", With($"Unknown Assessment required before access to {product} is allowed."),
            With($"If the student already finished assessment, please wait 10 minutes for {product} to unlock.")),
    };

    void HandleDisabledProductSelected(object? sender, PointerEventArgs args)
    {
        if (ReferenceEquals(sender, _wordcraftProductButtonDisabledSprite)) Explain(_wordcraftProductButton, Product.NVW);
        else if (ReferenceEquals(sender, _spanishProductButtonDisabledSprite)) Explain(_spanishProductButton, Product.NT);
        else if (ReferenceEquals(sender, _folioProductButtonDisabledSprite)) Explain(_folioProductButton, ExternalProduct.Folio);
        else if (ReferenceEquals(sender, _sextantProductButtonDisabledSprite)) Explain(_sextantProductButton, ExternalProduct.STX);
        else Explain(_tildeoProductButton, ExternalProduct.Rilo);
    }

    void Explain(Clickable button, Product product) => ShowHoverPromptForProduct(button, Products.GetInternalProductInfo(product),
        ProductSetting.FriendlyProductName(product));
    void Explain(Clickable button, ExternalProduct product) => ShowHoverPromptForProduct(button, Products.GetExternalProductInfo(product),
        ProductSetting.FriendlyExternalProductName(product));

    void HandleAssessmentButtonSelected(object? sender, PointerEventArgs args) => TransitionToExternalProduct(_assessment);

    /// <summary>Closes the hint; keys go on where they were.</summary>
    void HandleHoverPromptCancelSelected(object? sender, PointerEventArgs args)
    {
        HideHoverPrompt();
        Focus.Set(_explained.Live?.GetAllBelow<PressButton>().FirstOrDefault(button => button.IsUsable)?.Object, Focus.IsShown);
    }

    void HandleNavigateBack(object? sender, EventArgs args)
    {
        if (_explanation.IsActiveInScene) HandleHoverPromptCancelSelected(this, new());
    }

    void HandleAssessmentPromptTextSelected(object? sender, WordInstanceArgs args)
    {
        if (args.Word == ASSESSMENT_LINK_NAME) TransitionToExternalProduct(ExternalProduct.STX);
        else if (args.Word == NORVA_ASSESSMENT_LINK_NAME) TransitionToExternalProduct(ExternalProduct.Norva);
        else if (args.Word == PORTAL_LINK_NAME) TransitionToExternalProduct(ExternalProduct.NVW_Portal);
        else if (args.Word == HELP_LINK_NAME)
        {
            Log.Info("Attempting to launch Support Page");
            LaunchSupportPage();
        }
    }

    void HandleSupportSelected(object? sender, EventArgs args) => LaunchSupportPage();
}
