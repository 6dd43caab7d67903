namespace NV.Baker;

enum SpokenLanguage
{
    English, Spanish,

    /// <summary>Stretched, so that each sound of a word is heard.</summary>
    SlowEnglish,
}

/// <summary>
/// The one place that tells what is spoken apart: a further language is a further parameter of <see cref="Choose"/>, and then the
/// compiler asks for its part wherever there is one for each.
/// </summary>
static class SpokenLanguages
{
    public static T Choose<T>(this SpokenLanguage language, T english, T spanish) => language switch
    {
        SpokenLanguage.English or SpokenLanguage.SlowEnglish => english,
        SpokenLanguage.Spanish => spanish,
        _ => throw new NotSupportedException($"Nothing is there in {language}."),
    };

    /// <summary>As tables and the names of files write it.</summary>
    public static string Code(this SpokenLanguage language) => language.Choose("en", "es");

    /// <param name="name">A code, or something that begins with one: "es-book-01".</param>
    public static SpokenLanguage Of(string name) => name.Split('-')[0] switch
    {
        "en" => SpokenLanguage.English,
        "es" => SpokenLanguage.Spanish,
        _ => throw new NotSupportedException($"'{name}' begins with no language."),
    };
}
