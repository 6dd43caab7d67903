using System.Text.RegularExpressions;

namespace NV.Activities;

/// <summary>
/// Texts of the data in which a word is missing. Authors write the gap in different ways, or leave the whole text and expect the program to
/// make the gap.
/// </summary>
public static partial class Gaps
{
    const string Pause = "...";

    /// <summary>
    /// The text with '…' for what is missing, and for nothing else. There it may have a run of "_" or '…', or still the word: with a
    /// capital, too, or with an ending, which stays.
    /// </summary>
    /// <param name="word">Left out, the text is as good as it is.</param>
    /// <param name="gap">What there is to be in place of '…'.</param>
    public static string Open(string text, string word = "", string gap = "…") =>
        Opened(text, word).Replace("…", gap, StringComparison.Ordinal);

    static string Opened(string text, string word)
    {
        if (text.Contains('_')) return Run.Replace(text.Replace("…", Pause, StringComparison.Ordinal), "…");
        text = text.Replace(Pause, "…", StringComparison.Ordinal);
        if (Gap.IsMatch(text)) return Trailing.Replace(text, Pause);
        var opened = Without(text, word, "_");
        return opened == text ? text : Opened(opened, "");
    }

    /// <summary>A word as it is written into the gap of an opened text: with a capital where that begins with it.</summary>
    public static string Fitting(string text, string word) =>
        text.StartsWith('…') && word != "" ? char.ToUpperInvariant(word[0]) + word[1..] : word;

    /// <summary>Takes out a word wherever it stands by itself; an ending stays.</summary>
    public static string Without(string text, string word, string blank) => Form(text, word)?.Replace(text, blank) ?? text;

    /// <summary>What <see cref="Open"/> takes out for a word, with the text's own capitals. The word itself where there is a gap.</summary>
    public static string Taken(string text, string word) =>
        Opened(text, "").Contains('…') || Form(text, word)?.Match(text) is not { } found ? word : found.Value;

    /// <summary>A word as it stands in the text, with its capital and its ending; empty where it doesn't.</summary>
    public static string WordIn(string text, string word) =>
        Form(text, word)?.Match(text) is { } found ? found.Value + found.Groups[1].Value : "";

    /// <summary>
    /// Finds a word as it is written, or else with a capital, or else with an ending, which is group 1 ("hop|ped"), unless that changes the
    /// word itself ("hoping", "luces").
    /// </summary>
    static Regex? Form(string text, string word)
    {
        if (word == "") return null;
        const string End = @"(?!\w)", Start = @"(?<!\w)";
        var (whole, last) = (Start + Letters(word), word[^1]);
        var changed = last switch { 'e' => "ing", 'y' => "(?:ies|ied)", 'z' => "ces", _ => Letters($"{last}") };
        return Array.Find([new(whole + End), new(whole + End, RegexOptions.IgnoreCase),
            new($"{whole}(?=({Letters($"{last}")}?(?:e?s|e?d|ing)){End})", RegexOptions.IgnoreCase),
            new(Start + Letters(word[..^1]) + changed + End, RegexOptions.IgnoreCase)], (Regex form) => form.IsMatch(text));

        static string Letters(string text) =>
            Regex.Escape(text.WithPlainQuotes()).Replace("'", "['’‘ʼ]", StringComparison.Ordinal);
    }

    [GeneratedRegex("_+(?: _+)*")]
    private static partial Regex Run { get; }

    /// <summary>A '…' that stands for a whole word, or for the first part of one.</summary>
    [GeneratedRegex(@"(?<!\w)…|…(?=\w)")]
    private static partial Regex Gap { get; }

    /// <summary>A '…' after a word: somebody hesitates. If the text has no other gap, it may stand for a missing ending.</summary>
    [GeneratedRegex(@"(?<=\w)…(?!\w)")]
    private static partial Regex Trailing { get; }
}
