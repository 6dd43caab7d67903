using System.Globalization;
using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>
/// Finds phrases in a text and puts tags around them, all at once: they are looked for in the text without tags, so that none is found in
/// what another one got, and none is broken because it carries markup.
/// </summary>
public static partial class PhraseTags
{
    internal const string Green = "<b><color=#15713F>", GreenEnd = "</color></b>";

    /// <summary>Between a word and the edges of its tile.</summary>
    const string Air = "\u00A0";

    /// <summary>Letters after which a clause is long enough to be tapped by itself.</summary>
    const int ShortestClause = 12;

    // Not after a title or an initial, nor where the sentence goes on after what somebody says, in Spanish behind a dash.
    [GeneratedRegex("""(?<=[.!?…]["”’»)]*)(?<!\b(?:Mr|Mrs|Ms|Dr|St|Jr|Sra?|Dra|Uds?|Prof|vs|[A-Z])\.)\s+(?!—?[a-zà-ÿ])|\s*\n\s*""")]
    private static partial Regex SentenceEnd { get; }

    [GeneratedRegex("""[,;:—–]\s""")]
    private static partial Regex ClauseEnd { get; }

    /// <summary>Letters that have been found, or that matter, stand out in green.</summary>
    public static string InGreen(this string letters) => Green + letters + GreenEnd;

    /// <summary>
    /// Writes a word onto a tile in place of each '…'. It has air there, but what touched the gap touches it: an ending, a full stop.
    /// </summary>
    public static string WithTile(this string text, string word, string color)
    {
        var parts = text.Split('…');
        return string.Concat(parts.Select((part, i) => i == 0 ? part : Tile(parts[i - 1], part) + part));

        string Tile(string before, string after)
        {
            var (left, right) = (before is "" or [.., ' ' or '\n' or '>'] ? Air : "", after is "" or [' ' or '\n' or '<', ..] ? Air : "");
            return $"<mark={color} padding=\"6,6,2,2\">{left}{word}{right}</mark>";
        }
    }

    /// <summary>Makes phrases links wherever they occur, each with the tag of its index.</summary>
    /// <param name="openTag">Like <c>&lt;link="2"&gt;</c>.</param>
    public static string LinkPhrases(this string source, IReadOnlyList<string> phrases, Func<int, string> openTag)
    {
        var text = new TaggedText(source);
        return text.Wrap(text.Text.FindPhrases(phrases).Select(found => (found.Place, openTag(found.Phrase))), "</link>");
    }

    /// <summary>Lets phrases stand out wherever they occur.</summary>
    /// <param name="openTag">Like <c>&lt;mark=#FFDF7E&gt;</c>.</param>
    public static string MarkPhrases(this string source, IReadOnlyList<string> phrases, string openTag)
    {
        var text = new TaggedText(source);
        return text.Wrap(text.Text.FindPhrases(phrases).Select(found => found.Place), openTag, "</mark>");
    }

    /// <summary>
    /// Makes each phrase a link once, where it first stands after the one before. One that doesn't stand there is passed over.
    /// </summary>
    public static string LinkInOrder(this string source, IReadOnlyList<string> phrases, Func<int, string> openTag)
    {
        var text = new TaggedText(source);
        var found = new List<(Range, string)>();
        var from = 0;
        foreach (var (i, phrase) in phrases.Index())
        {
            if (phrase == "") continue;
            var places = text.Text.PlacesOf(phrase).Where(place => place.Start.Value >= from).ToList();
            if (places.Count == 0) continue;
            var place = places.Find(place => IsApart(text.Text, place)) is { End.Value: > 0 } apart ? apart : places[0];
            found.Add((place, openTag(i)));
            from = place.End.Value;
        }
        return text.Wrap(found, "</link>");
    }

    /// <summary>
    /// Where phrases stand in a text without tags, in its order, each with its index. None lies within another or overlaps it: the longer
    /// one counts. One that never stands by itself is found within words.
    /// </summary>
    public static List<(Range Place, int Phrase)> FindPhrases(this string text, IReadOnlyList<string> phrases)
    {
        var found = new List<(Range Place, int Phrase)>();
        var isTaken = new bool[text.Length];
        foreach (var (index, phrase) in phrases.Index().Where(entry => entry.Item != "").OrderByDescending(entry => entry.Item.Length))
        {
            var places = text.PlacesOf(phrase).ToList();
            var apart = places.FindAll(place => IsApart(text, place));
            foreach (var place in apart.Count > 0 ? apart : places)
            {
                if (isTaken.AsSpan(place).Contains(true)) continue;
                isTaken.AsSpan(place).Fill(true);
                found.Add((place, index));
            }
        }
        found.Sort(static (a, b) => a.Place.Start.Value.CompareTo(b.Place.Start.Value));
        return found;
    }

    /// <summary>
    /// The phrases as a text without tags has them: who took them out of it may have written them with a capital, or with a full stop.
    /// </summary>
    public static string[] AsIn(this string[] phrases, string text) => Array.ConvertAll(phrases, phrase =>
    {
        if (phrase == "" || text.PlacesOf(phrase).Any()) return phrase;
        var words = phrase.TrimEnd('.', ',', ';', ':', '!', '?', ' ').WithPlainQuotes();
        var at = words == "" ? -1 : text.WithPlainQuotes().IndexOf(words, StringComparison.OrdinalIgnoreCase);
        return at >= 0 && IsApart(text, at..(at + words.Length)) ? text.Substring(at, words.Length) : phrase;
    });

    /// <summary>The sentences of a text without tags. A new line ends one, too.</summary>
    public static IEnumerable<Range> Sentences(this string text)
    {
        var start = 0;
        foreach (Match end in SentenceEnd.Matches(text))
        {
            if (end.Index > start) yield return start..end.Index;
            start = end.Index + end.Length;
        }
        if (start < text.Length) yield return start..;
    }

    /// <summary>Parts of sentences that say something by themselves, without the signs around them.</summary>
    public static IEnumerable<Range> Clauses(this string text, Range within)
    {
        foreach (var sentence in text[within].Sentences())
        {
            var (start, length) = sentence.GetOffsetAndLength(text[within].Length);
            start += within.Start.GetOffset(text.Length);
            var end = start + length;
            foreach (Match cut in ClauseEnd.Matches(text[start..end]))
            {
                var next = end - length + cut.Index + cut.Length;
                if (next - start < ShortestClause || end - next < ShortestClause) continue;
                if (WithoutSigns(text, start, next) is { } clause) yield return clause;
                start = next;
            }
            if (WithoutSigns(text, start, end) is { } last) yield return last;
        }
    }

    static Range? WithoutSigns(string text, int start, int end)
    {
        while (start < end && !IsPartOfWord(text[start])) start++;
        while (end > start && !IsPartOfWord(text[end - 1])) end--;
        return end > start ? start..end : null;
    }

    /// <summary>
    /// Where some letters stand, also within words, but never without their accents. All kinds of apostrophes and quotes count as equal.
    /// </summary>
    static IEnumerable<Range> PlacesOf(this string text, string letters)
    {
        (text, letters) = (text.WithPlainQuotes(), letters.WithPlainQuotes());
        for (var at = text.IndexOf(letters, StringComparison.Ordinal); at >= 0;
            at = text.IndexOf(letters, at + letters.Length, StringComparison.Ordinal))
            if (at + letters.Length == text.Length || !IsAccent(text[at + letters.Length])) yield return at..(at + letters.Length);
    }

    /// <summary>Whether no letter touches it.</summary>
    static bool IsApart(string text, Range place)
    {
        int start = place.Start.Value, end = place.End.Value;
        return !(start > 0 && IsPartOfWord(text[start - 1]) && IsPartOfWord(text[start]))
            && !(end < text.Length && IsPartOfWord(text[end - 1]) && IsPartOfWord(text[end]));
    }

    static bool IsPartOfWord(char letter) => char.IsLetterOrDigit(letter) || IsAccent(letter);

    static bool IsAccent(char letter) => char.GetUnicodeCategory(letter) == UnicodeCategory.NonSpacingMark;
}
