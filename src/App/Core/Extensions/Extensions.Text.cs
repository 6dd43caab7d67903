using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>Words in text, also in text with tags, and text clean-up.</summary>
public static partial class Extensions
{
    const RegexOptions IgnoreCase = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    /// <summary>
    /// Finds whole words only: not the end of a hyphenated word, a part of a contraction or possessive, a closing tag, or the identifier of
    /// a link. All kinds of apostrophes and quotes are equal. The word itself is group 1. Positions count from <paramref
    /// name="startIndex"/> if that lies inside the text.
    /// </summary>
    public static MatchCollection FindWordOccurrences(this string source, string target, int startIndex = 0) =>
        source.FindWords(target, startIndex) is { Count: 0 } && target.WithoutEnd() is var word && word != target
            ? source.FindWords(word, startIndex) : source.FindWords(target, startIndex);

    static MatchCollection FindWords(this string source, string target, int startIndex) =>
        new Regex("""(?:\b|>|\W|^)(?<!<link=")(?<!<\/)(?<!-)(""" + Regex.Escape(target.WithPlainQuotes())
            + """(?!'[a-zA-Z])(?!>))(?:\b|>|\W|$)""", IgnoreCase)
            .Matches((startIndex > 0 && startIndex < source.Length ? source[startIndex..] : source).WithPlainQuotes());

    /// <summary>Where the word begins in the whole text, or −1.</summary>
    public static int IndexOfWordOccurrence(this string source, string value, int occurance = 0, int startIndex = 0)
    {
        if (startIndex < 0 || startIndex >= source.Length || string.IsNullOrEmpty(value)) return -1;
        var matches = source.FindWordOccurrences(value, startIndex);
        return occurance < matches.Count ? matches[occurance].Groups[1].Index + startIndex : -1;
    }

    public static int WordOccurrenceCount(this string source, string target) => source.FindWordOccurrences(target).Count;

    public static MatchCollection FindSubstringOccurrences(this string source, string target) =>
        Regex.Matches(source.WithPlainQuotes(), "(" + Regex.Escape(target.WithPlainQuotes()) + ")", IgnoreCase);

    public static int IndexOfSubstringOccurrence(this string source, string value, int occurance = 0)
    {
        var matches = source.FindSubstringOccurrences(value);
        return occurance < matches.Count ? matches[occurance].Groups[1].Index : -1;
    }

    public static int SubstringOccurrenceCount(this string source, string target) => source.FindSubstringOccurrences(target).Count;

    public static string ReplaceApostropheTypes(this string source, string to) => source.Replace("‘", to).Replace("’", to).Replace("'", to);

    /// <summary>The letters of a word, one text for each. An accent stays with its letter, however the two were stored.</summary>
    public static string[] Letters(this string word) => [.. word.Normalize().Select(letter => letter.ToString())];

    /// <summary>The letters that spell a word, in order, and after them the other given letters.</summary>
    /// <param name="areCapitalsOthers">Whether a capital and its small letter are two letters.</param>
    public static string[] LettersBefore(this string word, string given, bool areCapitalsOthers = false)
    {
        var (letters, others) = (word.Letters(), given.Letters().ToList());
        foreach (var letter in letters)
            if (others.FindIndex(other => letter.Says(other) && (!areCapitalsOthers || char.IsUpper(letter, 0) == char.IsUpper(other, 0)))
                is >= 0 and var place)
                others.RemoveAt(place);
        return [.. letters, .. others];
    }

    public static string RemoveDiacritics(this string text)
    {
        var kept = new StringBuilder(text.Length);
        foreach (var character in text.Normalize(NormalizationForm.FormD))
            if (CharUnicodeInfo.GetUnicodeCategory(character) != UnicodeCategory.NonSpacingMark) kept.Append(character);
        return kept.ToString().Normalize(NormalizationForm.FormC);
    }

    /// <summary>The text in small letters, without accents and with plain quotation marks, to compare it with others.</summary>
    public static string Plain(this string text) => text.Trim().WithPlainQuotes().RemoveDiacritics().ToLowerInvariant();

    /// <summary>Makes every number with thousands separators a link that is named like it.</summary>
    public static string ClickableDigitGroups(this string text) => DigitGroups.Replace(text, """<link="$0">$0</link>""");

    [GeneratedRegex(@"(\d+,)+\d+")]
    private static partial Regex DigitGroups { get; }

    public static string AddForwardSlashOnEndIfNone(this string url) => url.EndsWith('/') ? url : url + "/";

    public static float ParseToFloatCultureInvariant(this string value) =>
        float.Parse(value, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture);

    /// <summary>The member with that name, whatever the case of its letters. If there is none, the member with the value 0.</summary>
    public static T ToEnum<T>(this string? enumString) where T : struct, Enum =>
        Enum.TryParse<T>(enumString, ignoreCase: true, out var member) && Enum.IsDefined(member) ? member : default;

    /// <summary>The colour as "#RRGGBBAA".</summary>
    public static string ToHEX(this Color color) => "#" + color.ToHex();

    /// <summary>Reads what <see cref="ToHEX"/> writes, and colour names; white for anything else.</summary>
    public static Color ToColor(this string val) => Color.TryParse(val, out var color) ? color : Color.White;

    public static byte ToByte(this float f) => (byte)(Math.Clamp(f, 0, 1) * 255);
}
