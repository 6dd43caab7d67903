using System.Buffers;
using System.Text.RegularExpressions;

namespace NV.Engine;

/// <summary>What a text says, whatever program it was written with.</summary>
public static partial class Wording
{
    static readonly SearchValues<char> _quotes = SearchValues.Create("’‘ʼ´`“”„«»");

    /// <summary>Signs without a shape, and the thinnest blank; but for the one that joins several pictures into one.</summary>
    [GeneratedRegex(@"[\p{Cf}\u200A-[\u200D]]+")]
    private static partial Regex Shapeless { get; }

    [GeneratedRegex(@"\s{2,}|[^\S \n]")]
    private static partial Regex Blanks { get; }

    /// <summary>
    /// The text as it is seen: accents belong to their letters, three dots are one sign, words have one blank or line breaks between them
    /// and none around them, and nothing is there that has no shape.
    /// </summary>
    /// <param name="isPiece">It will be joined to others: the blanks and line breaks at its ends count.</param>
    public static string AsSeen(this string text, bool isPiece = false)
    {
        text = Shapeless.Replace(text.Normalize(), "").Replace("...", "…", StringComparison.Ordinal).ReplaceLineEndings("\n");
        text = Blanks.Replace(text, static blank => blank.Value.Count(sign => sign == '\n') is > 0 and var lines ? new('\n', lines) : " ");
        return isPiece ? text : text.Trim();
    }

    /// <summary>Whoever compares texts with it takes two for the same that differ in the look of their quotation marks alone.</summary>
    public static IEqualityComparer<string> Comparer { get; } = Beside(StringComparer.Ordinal);

    /// <summary>The same, whatever the case.</summary>
    public static IEqualityComparer<string> AnyCase { get; } = Beside(StringComparer.OrdinalIgnoreCase);

    /// <summary>Whether two texts are the same, whatever their apostrophes and quotation marks look like.</summary>
    public static bool Says(this string text, string other) => Comparer.Equals(text, other);

    public static bool IsAmong(this string text, IEnumerable<string> texts) => texts.Contains(text, Comparer);

    /// <summary>A phrase as it stands in a text; as it is, if it isn't there.</summary>
    public static string AsIn(this string phrase, string text) =>
        text.PlaceOf(phrase) is >= 0 and var place ? text.Substring(place, phrase.Length) : phrase;

    /// <summary>Where a phrase stands in a text for the first time, or −1.</summary>
    public static int PlaceOf(this string text, string phrase, StringComparison comparison = StringComparison.Ordinal) =>
        text.WithPlainQuotes().IndexOf(phrase.WithPlainQuotes(), comparison);

    /// <summary>The same text, sign by sign, with one kind of apostrophes and of quotation marks.</summary>
    public static string WithPlainQuotes(this string text) => !text.AsSpan().ContainsAny(_quotes) ? text
        : string.Create(text.Length, text, static (plain, text) =>
        {
            for (var i = 0; i < text.Length; i++)
                plain[i] = text[i] switch
                {
                    '’' or '‘' or 'ʼ' or '´' or '`' => '\'', '“' or '”' or '„' or '«' or '»' => '"', var sign => sign,
                };
        });

    static IEqualityComparer<string> Beside(StringComparer letters) => EqualityComparer<string>.Create(
        (a, b) => letters.Equals(a?.WithPlainQuotes(), b?.WithPlainQuotes()), text => letters.GetHashCode(text.WithPlainQuotes()));
}
