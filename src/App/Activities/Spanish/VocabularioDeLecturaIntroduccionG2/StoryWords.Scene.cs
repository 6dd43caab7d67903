namespace NV.Baker.Spanish;

/// <summary>Words of stories for younger children, which activities at the bus with the books introduce and practise.</summary>
static class StoryWords
{
    public const string Skill = "Vocabulario de lectura";
    public const int Each = 8;

    /// <summary>
    /// The words in syllables. None fits the sentence of another one in its dataset, though all have the same article there: a different
    /// one would tell which is right.
    /// </summary>
    static readonly string[] _words =
    [
        "char-co", "bol-si-llo", "cua-der-no", "des-fi-le", "de-sa-yu-no", "dis-fraz", "e-co", "ca-pu-llo",
        "re-ce-ta", "al-mo-ha-da", "hue-lla", "col-me-na", "ci-ma", "tor-men-ta", "ma-na-da", "se-mi-lla",
    ];

    public static readonly (TableRow Row, string[] Syllables)[] All =
        [.. _words.Select(word => (Table.Of("es-vocabulary")[word.Replace("-", "")], word.Split('-')))];

    /// <summary>A sentence with '…' for its word.</summary>
    public static string Gapped(TableRow row) => row["gap_sentence"].Replace("___", "…");
}
