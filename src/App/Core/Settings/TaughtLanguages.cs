namespace NV.Common;

/// <summary>
/// The one place that tells apart the languages that the products teach and their screens have. A further one is a further parameter of
/// <c>Choose</c>, and then the compiler asks for its part wherever there is one for each.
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

    /// <summary>In which its students may be at home.</summary>
    public static Language Other(this Language language) => language.Choose(Language.Spanish, Language.English);
}
