using NV.Common;

namespace NV.Baker;

enum SpokenLanguage
{
    English, Spanish,

    /// <summary>English that is stretched, so that each sound of a word is heard.</summary>
    SlowEnglish,
}

/// <summary>How the languages that are taught sound; <see cref="TaughtLanguages"/> tells these apart.</summary>
static class SpokenLanguages
{
    public static T Choose<T>(this SpokenLanguage language, T english, T spanish) =>
        (language == SpokenLanguage.Spanish ? Language.Spanish : Language.English).Choose(english, spanish);

    /// <summary>The language as tables and the names of files write it.</summary>
    public static string Code(this SpokenLanguage language) => language.Choose("en", "es");

    /// <param name="name">A code, or something that begins with one: "es-book-01".</param>
    public static SpokenLanguage Of(string name) => name.Split('-')[0] switch
    {
        "en" => SpokenLanguage.English,
        "es" => SpokenLanguage.Spanish,
        _ => throw new NotSupportedException($"'{name}' begins with no language."),
    };
}
