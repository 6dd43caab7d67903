namespace NV.Settings;

/// <summary>The product in use, and what depends on it.</summary>
public class ProductSetting
{
    Product? _product;

    public static ProductSetting Instance => Singleton<ProductSetting>.Instance;

    public Product Product
    {
        get => _product ??= EnginePreferencesProvider.Instance.GetString(PreferenceKeys.Product).ToEnum<Product>();
        set
        {
            _product = value;
            EnginePreferencesProvider.Instance.SetString(PreferenceKeys.Product, value.ToString());
        }
    }

    public LegacyProduct LegacyProduct => Product.Choose(LegacyProduct.NVE, LegacyProduct.Spanish);
    public Language DefaultLanguage => Product.Choose(Language.English, Language.Spanish);

    /// <summary>How often a translated instruction is offered.</summary>
    public int TranslationFadeTimesThrough => Product.Choose(2, 2);

    /// <summary>The English one until the product has been read or chosen.</summary>
    public string RewardScreenName => (_product ?? Product.NVW).Choose("RewardScreen", "RewardScreenEsp");

    public static string FriendlyProductName(Product product) => product switch
    {
        Product.NVW => "Nuvela Wordcraft",
        Product.NT => "Nuvela Tildo",
        _ => "Unknown Nuvela Learning Product",
    };

    public static string FriendlyExternalProductName(ExternalProduct product) => product switch
    {
        ExternalProduct.STX => "STX",
        ExternalProduct.Norva => "NORVA",
        ExternalProduct.Folio => "Nuvela Folio",
        ExternalProduct.Numo => "Nuvela Numo",
        ExternalProduct.NumoSprint => "Nuvela Numo Sprint",
        ExternalProduct.Rilo => "Nuvela Rilo",
        _ => "Unknown External Nuvela Learning Product",
    };

    public static string ProductNameForBackend(Product product) => product switch { Product.NVW => "NVE", Product.NT => "Spanish",
        _ => "UNKNOWN" };
}
