using System.Text.RegularExpressions;

namespace NV.Activities;

/// <summary>Texts of the data that lack a word: their authors write the gap in more than one way, or leave that to us.</summary>
public static partial class Gaps
{
    /// <summary>
    /// The text with '…' for what is missing, and for nothing else. There it may have a run of "_", '…' or "...", or still the word: with a
    /// capital, too, or with an ending, which stays.
    /// </summary>
    /// <param name="word">Left out, the text is as good as it is.</param>
    public static string Open(string text, string word = "")
    {
        if (text.Contains('_')) return Run().Replace(text.Replace("…", "...", StringComparison.Ordinal), "…");
        if (text.Contains('…')) return text;
        var opened = word == "" ? text : Without(text, word, "…");
        return opened != text ? opened : text.Replace("...", "…", StringComparison.Ordinal);
    }

    /// <summary>Takes out a word wherever it stands by itself; as it is written, or else with a capital, or else with an ending.</summary>
    public static string Without(string text, string word, string blank)
    {
        var (start, end) = ($@"(?<!\w){Regex.Escape(word)}", @"(?!\w)");
        foreach (var (pattern, options) in new[] { (start + end, RegexOptions.None), (start + end, RegexOptions.IgnoreCase),
            ($"{start}(?=(?:e?s|e?d|ing){end})", RegexOptions.IgnoreCase) })
            if (Regex.IsMatch(text, pattern, options)) return Regex.Replace(text, pattern, blank, options);
        return text;
    }

    [GeneratedRegex("_+(?: _+)*")]
    private static partial Regex Run();
}
