namespace NV.Common;

/// <summary>
/// The only place that tells apart the languages that the products teach and show. For another language, add a parameter to <c>Choose</c>:
/// the compiler then points to every place that needs something for it.
/// </summary>
public static class TaughtLanguages
{
    public static T Choose<T>(this Language language, T english, T spanish) => language switch
    {
        Language.English => english,
        Language.Spanish => spanish,
        _ => throw new NotSupportedException($"No product is in {language}."),
    };

    public static T Choose<T>(this Product product, T english, T spanish) => product switch
    {
        Product.NVW => english,
        Product.NT => spanish,
        _ => throw new NotSupportedException($"Product: {product}, not supported."),
    };

    /// <summary>The other language, which students may speak at home.</summary>
    public static Language Other(this Language language) => language.Choose(Language.Spanish, Language.English);
}
