using System.Text.RegularExpressions;

namespace NV.Activities;

/// <summary>Texts of the data that lack a word: their authors write the gap in more than one way, or leave that to us.</summary>
public static partial class Gaps
{
    /// <summary>
    /// The text with '…' for what is missing, and for nothing else. There it may have a run of "_", '…' or "...", or still the word: with a
    /// capital, too, or with an ending, which stays. Dots right behind a word are a pause, if there is another gap.
    /// </summary>
    /// <param name="word">Left out, the text is as good as it is.</param>
    public static string Open(string text, string word = "")
    {
        var paused = text.Replace("…", "...", StringComparison.Ordinal);
        if (text.Contains('_')) return Run().Replace(paused, "…");
        if (Apart().IsMatch(text)) return Pause().Replace(text, "...");
        var opened = word == "" ? paused : Without(paused, word, "…");
        return opened != paused ? opened : paused.Replace("...", "…", StringComparison.Ordinal);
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

    [GeneratedRegex(@"(?<!\w)…")]
    private static partial Regex Apart();

    [GeneratedRegex(@"(?<=\w)…")]
    private static partial Regex Pause();

    [GeneratedRegex("_+(?: _+)*")]
    private static partial Regex Run();
}
