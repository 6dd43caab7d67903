using System.Buffers;
using System.Globalization;
using System.Text.RegularExpressions;

namespace NV.Engine;

/// <summary>What a text says, whatever program it was written with, and wherever it was copied from.</summary>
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

    /// <summary>
    /// Whoever compares texts with it takes two for the same that differ in their capitals, in the look of their quotation marks, or in the
    /// sign at their end alone. Where these are what is asked, texts are compared letter by letter.
    /// </summary>
    public static IEqualityComparer<string> Comparer { get; } = EqualityComparer<string>.Create(
        (a, b) => string.Equals(a?.Core(), b?.Core(), StringComparison.OrdinalIgnoreCase),
        text => StringComparer.OrdinalIgnoreCase.GetHashCode(text.Core()));

    /// <summary>Whether two texts are the same, whatever their capitals, their quotation marks and the sign at their end.</summary>
    public static bool Says(this string text, string other) => Comparer.Equals(text, other);

    public static bool IsAmong(this string text, IEnumerable<string> texts) => texts.Contains(text, Comparer);

    /// <summary>A phrase as it stands in a text; as it is, if it isn't there.</summary>
    public static string AsIn(this string phrase, string text) => text.PlaceOf(phrase) is { } place ? text[place] : phrase;

    /// <summary>Where a phrase stands in a text for the first time, if possible with the same capitals.</summary>
    public static Range? PlaceOf(this string text, string phrase) => text.PlacesOf(phrase) is not { Count: > 0 } places ? null
        : places.Find(place => text.AsSpan(place).StartsWith(phrase.AsSpan(0, 1))) is { End.Value: > 0 } same ? same : places[0];

    /// <summary>
    /// Where a phrase stands in a text, also with other capitals, and without the sign at its end where the text has none there. One that
    /// never stands by itself is found within words, but never without its accents.
    /// </summary>
    public static List<Range> PlacesOf(this string text, string phrase)
    {
        var places = Find(phrase);
        if (places.Count == 0) places = Find(phrase.WithoutEnd());
        return places.FindAll(text.IsApart) is { Count: > 0 } apart ? apart : places;

        List<Range> Find(string letters)
        {
            var (found, plain) = (new List<Range>(), text.WithPlainQuotes());
            letters = letters.WithPlainQuotes();
            for (var at = 0; letters != "" && (at = plain.IndexOf(letters, at, StringComparison.OrdinalIgnoreCase)) >= 0; at += letters.Length)
                if (at + letters.Length == text.Length || !IsAccent(text[at + letters.Length])) found.Add(at..(at + letters.Length));
            return found;
        }
    }

    /// <summary>A phrase without the sign at its end: whoever copies it from a text takes that along, or doesn't.</summary>
    public static string WithoutEnd(this string phrase) =>
        phrase.TrimEnd('.', ',', ';', ':', '!', '?', ' ') is { Length: > 0 } words ? words : phrase;

    /// <summary>Whether no letter touches what stands there.</summary>
    static bool IsApart(this string text, Range place)
    {
        int start = place.Start.Value, end = place.End.Value;
        return !(start > 0 && IsPartOfWord(text[start - 1]) && IsPartOfWord(text[start]))
            && !(end < text.Length && IsPartOfWord(text[end - 1]) && IsPartOfWord(text[end]));
    }

    public static bool IsPartOfWord(char letter) => char.IsLetterOrDigit(letter) || IsAccent(letter);

    static bool IsAccent(char letter) => char.GetUnicodeCategory(letter) == UnicodeCategory.NonSpacingMark;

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

    static string Core(this string text) => text.WithoutEnd().WithPlainQuotes();
}
