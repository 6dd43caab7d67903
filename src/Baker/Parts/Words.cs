namespace NV.Baker;

/// <summary>
/// The words that have a picture, each in its language: <c>Words.tsv</c> shows them beyond doubt, and many others have an
/// illustration. Picture and clip are named after the word as datasets spell it.
/// </summary>
static class Words
{
    static readonly Lazy<Dictionary<string, string>[]> _emojis = new(Load);

    /// <summary>The picture of a word; null if it has none. The same letters may be another word in another language.</summary>
    public static Part? Picture(string word, SpokenLanguage language) =>
        _emojis.Value[(int)language].TryGetValue(word, out var emoji) ? Pictures.OfWord(word, emoji)
        : Illustrations.Find($"words/{CodeOf(language)}-{word}") is { } file ? Pictures.OfFile(word, file) : null;

    static string CodeOf(SpokenLanguage language) => language == SpokenLanguage.Spanish ? "es" : "en";

    /// <summary>By language.</summary>
    static Dictionary<string, string>[] Load()
    {
        using var file = new StreamReader(typeof(Words).Assembly.GetManifestResourceStream("Words.tsv")!);
        var columns = file.ReadLine()!.Split('\t');
        var rows = file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('\t')).ToList();
        return [.. Enum.GetValues<SpokenLanguage>().Select(language => ByWord(CodeOf(language)))];

        // An empty cell means that the language has several words for it.
        Dictionary<string, string> ByWord(string column)
        {
            int word = Array.IndexOf(columns, column), emoji = Array.IndexOf(columns, "emoji");
            return rows.Where(cells => cells[word] != "").DistinctBy(cells => cells[word], StringComparer.OrdinalIgnoreCase)
                .ToDictionary(cells => cells[word], cells => cells[emoji], StringComparer.OrdinalIgnoreCase);
        }
    }
}
