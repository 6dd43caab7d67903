namespace NV.Baker;

enum SpokenLanguage
{
    English, Spanish,

    /// <summary>Stretched, so that each sound of a word is heard.</summary>
    SlowEnglish,
}
