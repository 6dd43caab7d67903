using NV.Cloud.DTO;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// The products assigned to the student, and which of them can be opened. Of a product that is assigned twice, the first entry decides.
/// </summary>
public partial class AvailableProducts
{
    static readonly Dictionary<string, Product> _internalKeys = new()
    {
        ["NVW"] = Product.NVW, ["NVE"] = Product.NVW, ["NVS"] = Product.NT, ["NT"] = Product.NT, ["Spanish"] = Product.NT,
    };

    static readonly Dictionary<string, ExternalProduct> _externalKeys = new()
    {
        ["Sextant"] = ExternalProduct.STX, ["Folio"] = ExternalProduct.Folio, ["NU"] = ExternalProduct.Numo,
        ["NUS"] = ExternalProduct.NumoSprint,
        ["Draftwell"] = ExternalProduct.Draftwell, ["Rilo"] = ExternalProduct.Rilo, ["Tildeo"] = ExternalProduct.Rilo,
    };

    /// <summary>The products that this application can launch.</summary>
    static readonly ExternalProduct[] _supportedExternalProducts = [ExternalProduct.STX, ExternalProduct.Norva, ExternalProduct.Folio,
        ExternalProduct.NVW_Portal, ExternalProduct.Rilo];

    readonly List<InternalProductInfo> _internalProducts = [];
    readonly List<ExternalProductInfo> _externalProducts = [];

    public static AvailableProducts Instance => Singleton<AvailableProducts>.Instance;

    public IReadOnlyList<ExternalProduct> ExternalProductsThatRequireTesting { get; } = [ExternalProduct.Folio];
    public IReadOnlyList<Product> InternalProductsThatRequireTesting { get; } = [Product.NVW];

    /// <summary>An assessment that the student should take at some time.</summary>
    public AssessmentStatus? AssessmentRecommended { get; private set; }
    public PlacementMethod PlacementMethod { get; private set; }

    public int TotalNumberOfProducts => _internalProducts.Count + _externalProducts.Count;
    public int TotalNumberOfEnabledInternalProducts => _internalProducts.Count(IsEnabled);
    public int TotalNumberOfEnabledProducts => All.Count(IsEnabled);
    public int TotalNumberOfSupportedProducts => _internalProducts.Count + _externalProducts.Count(IsSupported);
    public int GetNumberOfDisabledProducts => All.Count(info => !IsEnabled(info));

    public int GetNumberOfDisabledSupportedProducts =>
        _internalProducts.Count(info => !HasInternalProductAccess(info.InternalProduct)) + _externalProducts.Count(info => IsSupported(info)
            && !HasExternalProductAccess(info.ExternalProduct));

    /// <summary>Whether the student should be tested, but need not.</summary>
    public bool IsTestingRecommended => PlacementMethod != PlacementMethod.TestScoreRequired
        && AssessmentRecommended is { CurrentStatus: AssessmentStatus.Status.Exempt };

    /// <summary>The products for which testing is recommended, by the names that people know.</summary>
    public List<string> ProductsOwnedThatTestingIsRecommendedFor =>
    [
        .. _internalProducts.Select(info => info.InternalProduct).Where(InternalProductsThatRequireTesting.Contains)
            .Select(ProductSetting.FriendlyProductName),
        .. _externalProducts.Select(info => info.ExternalProduct).Where(ExternalProductsThatRequireTesting.Contains)
            .Select(ProductSetting.FriendlyExternalProductName),
    ];

    IEnumerable<ProductInfo> All => [.. _internalProducts, .. _externalProducts];

    /// <param name="response">None when the list could not be had: no product is assigned then.</param>
    public void Initialize(ProductsResponse? response)
    {
        _internalProducts.Clear();
        _externalProducts.Clear();
        AssessmentRecommended = response?.assessmentRecommended is { status: not (null or "") } recommended ? new(recommended) : null;
        PlacementMethod = AssessmentRecommended != null ? PlacementMethod.TestScoreNotRequired : PlacementMethod.TestScoreRequired;
        foreach (var product in response?.products ?? [])
            if (IsInternalProduct(product.product))
                _internalProducts.Add(Fill(new InternalProductInfo { InternalProduct = ParseInternalProduct(product.product) }, product));
            else _externalProducts.Add(Fill(new ExternalProductInfo { ExternalProduct = ParseExternalProduct(product.product) }, product));
    }

    public bool HasInternalProduct(Product product) => Find(product) != null;
    public bool HasExternalProduct(ExternalProduct product) => Find(product) != null;
    public InternalProductInfo GetInternalProductInfo(Product product) => Find(product)
        ?? throw new ArgumentException($"{product} is not assigned.");
    public ExternalProductInfo GetExternalProductInfo(ExternalProduct product) => Find(product)
        ?? throw new ArgumentException($"{product} is not assigned.");

    public ProductInfo? GetProductInfoByProductString(string key) =>
        key == "" ? null : (_internalKeys.TryGetValue(key, out var own) ? Find(own) : null)
            ?? (ProductInfo?)Find(ParseExternalProduct(key));

    public bool HasProductAccess(string key) => IsInternalProduct(key)
        ? HasInternalProductAccess(ParseInternalProduct(key)) : HasExternalProductAccess(ParseExternalProduct(key));
    public bool HasInternalProductAccess(Product product) => Find(product) is { } info
        && (IsEnabled(info) || IsAnNTBenchmarkException(info));
    public bool HasExternalProductAccess(ExternalProduct product) => Find(product) is { } info && IsEnabled(info);

    /// <summary>Whether the Spanish product waits for its benchmark, but this student may open it all the same.</summary>
    public static bool IsAnNTBenchmarkException(InternalProductInfo info) =>
        info is { InternalProduct: Product.NT, ProductDisabledReason: ProductDisabledReason.PendingAssessmentLockout,
            AssessmentInfo.Provider: ExternalProduct.QuilletBenchmark }
        && FlagManager.Instance is { } flags && flags.IsEnabled(FlagManager.FLAG_KEY_BYPASS_NT_LOCKOUT_DUE_TO_QUILLETBENCHMARK);

    /// <summary>Whether a product stays locked until its assessment is done.</summary>
    public bool IsTestingRequired(Product product) =>
        InternalProductsThatRequireTesting.Contains(product) && Find(product) is { } info && !IsAnNTBenchmarkException(info)
            && WaitsForAssessment(info);

    public bool IsTestingRequired(ExternalProduct product) => ExternalProductsThatRequireTesting.Contains(product)
        && Find(product) is { } info && WaitsForAssessment(info);

    public bool IsTestingRequired(ProductInfo info) => info is InternalProductInfo own
        ? IsTestingRequired(own.InternalProduct) : IsTestingRequired(((ExternalProductInfo)info).ExternalProduct);

    public static bool IsInternalProduct(string key) => _internalKeys.ContainsKey(key);

    public static Product ParseInternalProduct(string key) =>
        _internalKeys.TryGetValue(key, out var product) ? product : throw new ArgumentException("Unknown internal product key: " + key);

    public static ExternalProduct ParseExternalProduct(string key) => _externalKeys.GetValueOrDefault(key);

    /// <summary>A status that nobody knows must not open a product, nor hide those that come after it.</summary>
    public static ProductStatus ParseProductStatus(string status)
    {
        if (status == nameof(ProductStatus.Enabled)) return ProductStatus.Enabled;
        if (status != nameof(ProductStatus.Disabled)) Log.Error("Unknown product status: " + status);
        return ProductStatus.Disabled;
    }

    public static ProductDisabledReason ParseProductDisabledReason(string reason) => reason switch
    {
        nameof(ProductDisabledReason.NotRosteredWithNORVA) => ProductDisabledReason.NotRosteredWithNORVA,
        nameof(ProductDisabledReason.PendingAssessmentLockout) => ProductDisabledReason.PendingAssessmentLockout,
        _ => ProductDisabledReason.UnsupportedReason,
    };

    static T Fill<T>(T info, ProductResponse response) where T : ProductInfo
    {
        (info.Description, info.Status) = (response.description, ParseProductStatus(response.status));
        if (IsEnabled(info)) return info;
        (info.ProductDisabledReasonString, info.ProductDisabledReason) =
            (response.disabledReason, ParseProductDisabledReason(response.disabledReason));
        if (info.ProductDisabledReason == ProductDisabledReason.PendingAssessmentLockout && response.assessmentLockout is { } lockout)
            info.AssessmentInfo = new(lockout);
        return info;
    }

    static bool IsEnabled(ProductInfo info) => info.Status == ProductStatus.Enabled;
    static bool IsSupported(ExternalProductInfo info) => _supportedExternalProducts.Contains(info.ExternalProduct);

    bool WaitsForAssessment(ProductInfo info) =>
        PlacementMethod != PlacementMethod.TestScoreNotRequired && info.AssessmentInfo is { CurrentStatus: AssessmentStatus.Status.None
            or AssessmentStatus.Status.InProgress };

    InternalProductInfo? Find(Product product) => _internalProducts.Find(info => info.InternalProduct == product);
    ExternalProductInfo? Find(ExternalProduct product) => _externalProducts.Find(info => info.ExternalProduct == product);
}
