using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>
/// Finds phrases in a text and puts tags around them, all at once: they are looked for in the text without tags, so that none is found in
/// what another one got, and none is broken because it carries markup.
/// </summary>
public static partial class PhraseTags
{
    internal const string Green = "<b><color=#15713F>", GreenEnd = "</color></b>";

    /// <summary>The space between a word and the edges of its tile.</summary>
    const string Air = "\u00A0";

    /// <summary>After how many letters a clause is long enough to be tapped by itself.</summary>
    const int ShortestClause = 12;

    // Not after a title or an initial, nor where the sentence goes on after what somebody says, in Spanish after a dash.
    [GeneratedRegex("""(?<=[.!?…]["”’»)]*)(?<!\b(?:Mr|Mrs|Ms|Dr|St|Jr|Sra?|Dra|Uds?|Prof|vs|[A-Z])\.)\s+(?!—?[a-zà-ÿ])|\s*\n\s*""")]
    private static partial Regex SentenceEnd { get; }

    [GeneratedRegex("""[,;:—–]\s""")]
    private static partial Regex ClauseEnd { get; }

    /// <summary>Letters in green, as those that have been found, or that matter, stand out.</summary>
    public static string InGreen(this string letters) => Green + letters + GreenEnd;

    /// <summary>
    /// Puts a word on a tile in place of each '…'. The tile keeps a distance from other words, but not from an ending or a full stop that
    /// touched the gap.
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
    /// Makes each phrase a link once, at its first place after the phrase before. A phrase that isn't there is left out.
    /// </summary>
    public static string LinkInOrder(this string source, IReadOnlyList<string> phrases, Func<int, string> openTag)
    {
        var text = new TaggedText(source);
        var found = new List<(Range, string)>();
        var from = 0;
        foreach (var (i, phrase) in phrases.Index())
        {
            var place = text.Text.PlacesOf(phrase).Find(place => place.Start.Value >= from);
            if (place.End.Value == 0) continue;
            found.Add((place, openTag(i)));
            from = place.End.Value;
        }
        return text.Wrap(found, "</link>");
    }

    /// <summary>
    /// Finds the places of phrases in a text without tags, in the order of the text, each with the phrase's index. Places don't overlap: a
    /// longer phrase wins, and of two that differ only in their capitals, the one that is written like the text.
    /// </summary>
    public static List<(Range Place, int Phrase)> FindPhrases(this string text, IReadOnlyList<string> phrases)
    {
        var found = new List<(Range Place, int Phrase)>();
        var isTaken = new bool[text.Length];
        foreach (var (index, phrase) in phrases.Index().Where(entry => entry.Item != "").OrderByDescending(entry => entry.Item.Length))
        {
            foreach (var place in text.PlacesOf(phrase))
            {
                if (isTaken.AsSpan(place).Contains(true) || (text[place] != phrase && phrases.Contains(text[place]))) continue;
                isTaken.AsSpan(place).Fill(true);
                found.Add((place, index));
            }
        }
        found.Sort(static (a, b) => a.Place.Start.Value.CompareTo(b.Place.Start.Value));
        return found;
    }

    /// <summary>What can be tapped in a text, in its order: phrases as a whole, and all other words.</summary>
    public static string[] WordsAround(this string text, params IEnumerable<string> phrases)
    {
        var whole = text.FindPhrases([.. phrases.Where(phrase => phrase.Contains(' '))]).ConvertAll(found => found.Place);
        var words = TextLayout.WordPattern.Matches(text).Select(word => word.Index..(word.Index + word.Length))
            .Where(word => !whole.Exists(place => place.Start.Value <= word.Start.Value && word.End.Value <= place.End.Value));
        return [.. words.Concat(whole).OrderBy(place => place.Start.Value).Select(place => text[place])];
    }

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
        while (start < end && !Wording.IsPartOfWord(text[start])) start++;
        while (end > start && !Wording.IsPartOfWord(text[end - 1])) end--;
        return end > start ? start..end : null;
    }
}
