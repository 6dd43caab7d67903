namespace NV.Baker;

/// <summary>A word that one picture shows beyond doubt, in the languages in which it is the only one for it; else null.</summary>
sealed record Word(string? English, string? Spanish, string Emoji);

/// <summary>The table of words that have a picture. Picture and clip are named after the word as datasets spell it.</summary>
static class Words
{
    static readonly Lazy<Dictionary<string, Word>> _all = new(Load);

    public static Word? Find(string name) => _all.Value.GetValueOrDefault(name);

    static Dictionary<string, Word> Load()
    {
        var words = new Dictionary<string, Word>(StringComparer.OrdinalIgnoreCase);
        using var file = new StreamReader(typeof(Words).Assembly.GetManifestResourceStream("Words.tsv")!);
        var columns = file.ReadLine()!.Split('\t');
        int english = Array.IndexOf(columns, "en"), spanish = Array.IndexOf(columns, "es"), emoji = Array.IndexOf(columns, "emoji");
        while (file.ReadLine() is { } line)
        {
            var cells = line.Split('\t');
            var word = new Word(OrNull(cells[english]), OrNull(cells[spanish]), cells[emoji]);
            if (word.English != null) words.TryAdd(word.English, word);
            if (word.Spanish != null) words.TryAdd(word.Spanish, word);
        }
        return words;
    }

    static string? OrNull(string cell) => cell == "" ? null : cell;
}
