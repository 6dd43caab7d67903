using System.Text.RegularExpressions;

namespace NV.Activities;

/// <summary>Texts of the data that lack a word: their authors write the gap in more than one way, or leave that to us.</summary>
public static partial class Gaps
{
    const string Pause = "...";

    /// <summary>
    /// The text with '…' for what is missing, and for nothing else. There it may have a run of "_" or '…', or still the word: with a
    /// capital, too, or with an ending, which stays.
    /// </summary>
    /// <param name="word">Left out, the text is as good as it is.</param>
    public static string Open(string text, string word = "")
    {
        if (text.Contains('_')) return Run().Replace(text.Replace("…", Pause, StringComparison.Ordinal), "…");
        text = text.Replace(Pause, "…", StringComparison.Ordinal);
        if (Gap().IsMatch(text)) return Trailing().Replace(text, Pause);
        var opened = Without(text, word, "_");
        return opened == text ? text : Open(opened);
    }

    /// <summary>Takes out a word wherever it stands by itself; an ending stays.</summary>
    public static string Without(string text, string word, string blank) => Form(text, word)?.Replace(text, blank) ?? text;

    /// <summary>A word as it stands in the text, with its capital and its ending; empty where it doesn't.</summary>
    public static string WordIn(string text, string word) =>
        Form(text, word)?.Match(text) is { } found ? found.Value + found.Groups[1].Value : "";

    /// <summary>Finds a word as it is written, or else with a capital, or else with an ending, which is group 1.</summary>
    static Regex? Form(string text, string word)
    {
        const string End = @"(?!\w)";
        var start = $@"(?<!\w){Regex.Escape(word.WithPlainQuotes()).Replace("'", "['’‘ʼ]", StringComparison.Ordinal)}";
        return word == "" ? null : Array.Find([new(start + End), new(start + End, RegexOptions.IgnoreCase),
            new($"{start}(?=(e?s|e?d|ing){End})", RegexOptions.IgnoreCase)], (Regex form) => form.IsMatch(text));
    }

    [GeneratedRegex("_+(?: _+)*")]
    private static partial Regex Run();

    /// <summary>It stands for a word, or for a part of one that goes on behind it.</summary>
    [GeneratedRegex(@"(?<!\w)…|…(?=\w)")]
    private static partial Regex Gap();

    /// <summary>Somebody hesitates; where there is no other gap, it may also stand for an ending.</summary>
    [GeneratedRegex(@"(?<=\w)…(?!\w)")]
    private static partial Regex Trailing();
}
