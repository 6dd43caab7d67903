using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>
/// Edits the tags of the text. Words are looked for in the text without tags, so that none is found in a link's id or missed because
/// it carries markup; tags are put directly around them.
/// </summary>
public partial class SmartText
{
    /// <summary>Stands for all occurrences of a word.</summary>
    const int Every = -1;

    const RegexOptions IgnoreCase = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    [GeneratedRegex("</?color(=#[a-fA-F0-9]+)?>", IgnoreCase)]
    private static partial Regex _rgxColorTag { get; }

    [GeneratedRegex("</?mark(=#[a-fA-F0-9]+)?>", IgnoreCase)]
    private static partial Regex _rgxMarkTag { get; }

    [GeneratedRegex("</?link(?:=\".+?\")?>", IgnoreCase)]
    private static partial Regex _rgxLinkTag { get; }

    [GeneratedRegex("</?u>", IgnoreCase)]
    private static partial Regex _rgxUnderlineTag { get; }

    [GeneratedRegex("</?b>", IgnoreCase)]
    private static partial Regex _rgxBoldTag { get; }

    [GeneratedRegex("(\r?\n)+", IgnoreCase)]
    private static partial Regex _rgxNewLine { get; }

    [GeneratedRegex("</?.+?>")]
    private static partial Regex _anyTag { get; }

    /// <summary>Puts tags around a stretch of the text with tags.</summary>
    public void TagText(int startIndex, int length, string openTag, string closeTag)
    {
        var source = GetBaseText(true, null);
        if (startIndex < 0 || length < 0 || startIndex + length > source.Length) return;
        SetBaseText(source.Insert(startIndex + length, closeTag).Insert(startIndex, openTag));
    }

    public void TagText(int startIndex, int length, string openTag) => TagText(startIndex, length, openTag, GetCloseTag(openTag));

    /// <summary>Puts tags around some letters, also within a word.</summary>
    public void TagText(string substring, int occurrence, string openTag, string closeTag)
    {
        var text = new TaggedText(GetBaseText(true, null));
        if (occurrence >= 0) SetBaseText(text.Wrap(PartsIn(text.Text, substring).Skip(occurrence).Take(1), openTag, closeTag));
    }

    public void TagText(string substring, int occurrence, string openTag) => TagText(substring, occurrence, openTag, GetCloseTag(openTag));

    /// <summary>The tag that ends another, whatever attributes that one has.</summary>
    public static string GetCloseTag(string openTag) => StripAttributes(openTag).Insert(1, "/");

    public static string StripAttributes(string attrtag) => attrtag.IndexOf('=') is >= 0 and var attributes
        ? attrtag[..attributes] + ">" : attrtag;

    /// <summary>Removes one tag of each kind, or neither if one of them is missing.</summary>
    public void UntagText(string openTag, int openTagOccurrence, string closeTag, int closeTagOccurrence)
    {
        var source = GetBaseText(true, null);
        int open = source.IndexOfSubstringOccurrence(openTag, openTagOccurrence),
            close = source.IndexOfSubstringOccurrence(closeTag, closeTagOccurrence);
        if (open < 0 || close < 0) return;
        SetBaseText(open < close ? source.Remove(close, closeTag.Length).Remove(open, openTag.Length)
            : source.Remove(open, openTag.Length).Remove(close, closeTag.Length));
    }

    /// <summary>Removes a tag and the one that ends it.</summary>
    public void UntagText(string openTag, int openTagOccurrence)
    {
        var source = GetBaseText(true, null);
        var start = source.IndexOfSubstringOccurrence(openTag, openTagOccurrence);
        if (start < 0)
        {
            Log.Warning($"Tag {openTag} (occurrence {openTagOccurrence}) does not exist.");
            return;
        }
        var depth = 0;
        var name = Regex.Escape(StripAttributes(openTag)[1..^1]);
        foreach (Match tag in Regex.Matches(source[start..], $"<(/?){name}(?:[= ][^>]*)?>", IgnoreCase))
        {
            depth += tag.Groups[1].Length > 0 ? -1 : 1;
            if (depth > 0) continue;
            SetBaseText(source.Remove(start + tag.Index, tag.Length).Remove(start, openTag.Length));
            return;
        }
    }

    public void Bold(string word, int occurance, bool additive) =>
        Bold(word, additive, words => words.Skip(occurance).Take(occurance < 0 ? 0 : 1));

    /// <summary>Makes a word bold wherever it occurs, but for some of its occurrences.</summary>
    public void BoldAllOccurances(string word, bool additive, IReadOnlyCollection<int>? skipInstances) =>
        Bold(word, additive, words => words.Where((_, occurrence) => skipInstances?.Contains(occurrence) != true));

    public void UnBoldAllOccurances(string word)
    {
        var text = new TaggedText(GetBaseText(true, null));
        Text = Retag(text, PartsIn(text.Text, word, StringComparison.Ordinal), _rgxBoldTag);
    }

    public void UnBoldAll() => Text = GetBaseText(false, _rgxBoldTag);

    /// <summary>Makes a phrase a link: one occurrence, or all with −1.</summary>
    public void AddLinkToWords(string phrase, string link, int occurance) =>
        WrapWords(phrase, occurance, _rgxLinkTag, $"<link=\"{link}\">", "</link>");

    /// <summary>Lets several words be tapped as one, wherever they stand.</summary>
    public void JoinPhrase(string phrase)
    {
        if (phrase.Contains(' ')) AddLinkToWords(phrase, phrase, Every);
    }

    /// <summary>Makes each word a link that is named like it, wherever it occurs.</summary>
    public void AddLinksToWords(IEnumerable<string> words)
    {
        foreach (var word in words) AddLinkToWords(word, word, Every);
    }

    public int GetAmountOfOcurrences(string phrase) => string.IsNullOrEmpty(phrase) ? 0
        : new TaggedText(GetBaseText(true, null)).Text.WordOccurrenceCount(phrase);

    /// <summary>The ids of all link tags, in their order.</summary>
    public List<string> GetAllLinkTags() =>
        [.. _rgxLinkTag.Matches(GetBaseText(true, null)).Select(tag => tag.Value.Split('"')).Where(parts => parts.Length > 1)
            .Select(parts => parts[1])];

    /// <summary>Underlines one occurrence of a phrase, or all with −1.</summary>
    public void AddUnderlineToWord(string phrase, int occurance) => WrapWords(phrase, occurance, _rgxUnderlineTag, "<u>", "</u>");

    public void RemoveUnderlineToWord(string phrase, int occurance)
    {
        var text = new TaggedText(GetBaseText(true, null));
        SetBaseText(Retag(text, Pick(WordsIn(text.Text, phrase), occurance), _rgxUnderlineTag));
    }

    /// <summary>Replaces what a pattern matches in the text with tags: all of it with 0, else only that match, from 1.</summary>
    public void Replace(string regexPattern, string replaceValue, int occurrence)
    {
        var source = GetBaseText(true, null);
        var number = 0;
        Text = Regex.Replace(source, regexPattern, match => occurrence == 0 || ++number == occurrence ? match.Result(replaceValue)
            : match.Value,
            RegexOptions.Singleline);
    }

    void Bold(string word, bool additive, Func<IEnumerable<Range>, IEnumerable<Range>> choose)
    {
        var text = new TaggedText(GetBaseText(additive, _rgxBoldTag));
        var words = choose(WordsIn(text.Text, word)).ToList();
        if (words.Count > 0) Text = Wrap(text, words, _rgxBoldTag, "<b>", "</b>");
    }

    void WrapWords(string phrase, int occurrence, Regex kind, string openTag, string closeTag)
    {
        var text = new TaggedText(GetBaseText(true, null));
        SetBaseText(Wrap(text, Pick(WordsIn(text.Text, phrase), occurrence), kind, openTag, closeTag));
    }

    /// <summary>Puts tags around some letters. Where one of the kind stands already, the new one takes its place.</summary>
    static string Wrap(TaggedText text, IEnumerable<Range> stretches, Regex kind, string openTag, string closeTag)
    {
        var isTagged = stretches.ToLookup(stretch => TagsAround(text, stretch, kind) != null);
        return new TaggedText(Retag(text, isTagged[true], kind, openTag)).Wrap(isTagged[false], openTag, closeTag);
    }

    /// <summary>Where a whole word stands in a text without tags.</summary>
    static IEnumerable<Range> WordsIn(string text, string word, int startIndex = 0) =>
        string.IsNullOrEmpty(word) || startIndex < 0 || startIndex >= text.Length ? []
            : text.FindWordOccurrences(word, startIndex).Select(match => match.Groups[1])
                .Select(found => (startIndex + found.Index)..(startIndex + found.Index + found.Length));

    /// <summary>Where some letters stand in a text without tags, also within a word.</summary>
    static IEnumerable<Range> PartsIn(string text, string part, StringComparison comparison = StringComparison.OrdinalIgnoreCase)
    {
        if (string.IsNullOrEmpty(part)) yield break;
        (text, part) = (text.WithPlainQuotes(), part.WithPlainQuotes());
        for (var at = text.IndexOf(part, comparison); at >= 0; at = text.IndexOf(part, at + part.Length, comparison))
            yield return at..(at + part.Length);
    }

    static IEnumerable<Range> Pick(IEnumerable<Range> occurrences, int occurrence) => occurrence == Every
        ? occurrences : occurrences.Skip(occurrence).Take(1);

    /// <summary>
    /// Takes the innermost tags of a kind away that stand around some letters alone, or puts another one in the place of the first.
    /// </summary>
    static string Retag(TaggedText text, IEnumerable<Range> stretches, Regex tags, string openTag = "")
    {
        var source = text.Source;
        foreach (var stretch in stretches.Reverse())
        {
            if (TagsAround(text, stretch, tags) is not var (open, close)) continue;
            if (openTag.Length == 0) source = source.Remove(close.Index, close.Length);
            source = source.Remove(open.Index, open.Length).Insert(open.Index, openTag);
        }
        return source;
    }

    /// <summary>The innermost tags of a kind with nothing but these letters between them.</summary>
    static (Match Open, Match Close)? TagsAround(TaggedText text, Range stretch, Regex tags)
    {
        Range before = text.TagsBefore(stretch.Start.Value), behind = text.TagsBefore(stretch.End.Value);
        var open = In(before).LastOrDefault();
        var close = In(behind).FirstOrDefault();
        return open is { ValueSpan: [_, not '/', ..] } && close is { ValueSpan: [_, '/', ..] } ? (open, close) : null;

        IEnumerable<Match> In(Range source)
        {
            for (var tag = tags.Match(text.Source, source.Start.Value); tag.Success && tag.Index < source.End.Value; tag = tag.NextMatch())
                yield return tag;
        }
    }

    /// <summary>The text without tags of a kind. An end tag stays with its beginning, where that is written in another way.</summary>
    static string Remove(Regex kind, string source)
    {
        if (!kind.IsMatch(source)) return source;
        var open = new Stack<bool>();
        return _anyTag.Replace(source, match =>
        {
            var tag = match.Value;
            var isOne = kind.Match(tag) is { Success: true, Index: 0 };
            if (tag[1] == '/') return isOne && !(open.TryPop(out var stays) && stays) ? "" : tag;
            if (isOne || kind.IsMatch(GetCloseTag(tag))) open.Push(!isOne);
            return isOne ? "" : tag;
        });
    }
}
