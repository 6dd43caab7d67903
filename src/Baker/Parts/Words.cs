namespace NV.Baker;

/// <summary>
/// The words that have a picture, each in its language: the table of words shows them beyond doubt, that of pictures those which are
/// too long for it, and many others have an illustration. Picture and clip are named after the word as datasets spell it.
/// </summary>
static class Words
{
    static readonly Lazy<Dictionary<string, string>[]> _emojis = new(Load);

    /// <summary>The picture of a word; null if it has none. The same letters may be another word in another language.</summary>
    public static Part? Picture(string word, SpokenLanguage language) =>
        _emojis.Value[(int)language].TryGetValue(word, out var emoji) ? Pictures.OfWord(word, emoji)
        : Illustrations.Find($"words/{language.Code()}-{word}") is { } file ? Pictures.OfFile(word, file) : null;

    /// <summary>Reads the words, by language.</summary>
    static Dictionary<string, string>[] Load()
    {
        return [.. Enum.GetValues<SpokenLanguage>().Select(language => ByWord(language.Code()))];

        // An empty cell means that the language has several words for it.
        static Dictionary<string, string> ByWord(string column) => Table.Of("words").Select(row => (Word: row[column], Emoji: row["emoji"]))
            .Concat(Table.Of("pictures").Where(row => row["lang"] == column).Select(row => (Word: row["word"], Emoji: row["emoji"])))
            .Where(row => row.Word != "").DistinctBy(row => row.Word, StringComparer.OrdinalIgnoreCase)
            .ToDictionary(row => row.Word, row => row.Emoji, StringComparer.OrdinalIgnoreCase);
    }
}
