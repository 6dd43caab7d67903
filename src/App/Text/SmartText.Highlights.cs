using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>Colours words. A highlight takes the place of earlier ones of its kind unless it is additive.</summary>
public partial class SmartText
{
    /// <summary>Colours a word of the text.</summary>
    /// <param name="occurrence">From 0, counted from <paramref name="startIndex"/> in the text without tags.</param>
    /// <param name="caseInsensitive">Without effect: a word is found however it is written.</param>
    public void HighlightWord(string word, int occurrence, bool additive, Color? color = null, int startIndex = 0,
        bool caseInsensitive = false)
    {
        var text = new TaggedText(GetBaseText(additive, _rgxColorTag));
        if (occurrence >= 0) Highlight(text, WordsIn(text.Text, word, startIndex).Skip(occurrence).Take(1), color);
    }

    /// <summary>Lays a box behind the word that is being read, in the place of the one before.</summary>
    public void MarkWord(string word, int occurrence, Color? color, int startIndex)
    {
        var text = new TaggedText(GetBaseText(false, _rgxMarkTag));
        if (occurrence >= 0) Highlight(text, WordsIn(text.Text, word, startIndex).Skip(occurrence).Take(1), color, HighlightType.Mark);
    }

    /// <summary>Lays a box behind a phrase that is being read.</summary>
    public void MarkSentence(string phrase, int occurrence, Color? color, int startIndex)
    {
        var text = new TaggedText(GetBaseText(false, _rgxMarkTag));
        if (SentenceIn(text, phrase, occurrence, startIndex) is { } found) Highlight(text, [found], color, HighlightType.Mark);
    }

    /// <summary>Colours a phrase, which may go on over tags and line breaks.</summary>
    public void HighlightSentence(string word, int occurance, bool additive, Color? color = null, int startIndex = 0)
    {
        var text = new TaggedText(GetBaseText(additive, _rgxColorTag));
        if (SentenceIn(text, word, occurance, startIndex) is { } found) Highlight(text, [found], color);
    }

    /// <summary>Colours some letters, found from a place in the text with all tags but those of colours.</summary>
    public void HighlightWordFragment(string fragmentToHighlight, Color? color, int highlightStartIndex, bool additive)
    {
        var source = GetBaseText(additive, _rgxColorTag);
        var found = IndexOfViewableCharacters(source, fragmentToHighlight, highlightStartIndex, StringComparison.OrdinalIgnoreCase);
        if (found < 0) return;
        var text = new TaggedText(source);
        var start = text.TextOf(found);
        Highlight(text, [start..(start + fragmentToHighlight.Length)], color);
    }

    /// <summary>Where some letters that can be seen begin in a text with tags, or −1.</summary>
    /// <param name="startIndex">Counted without colour tags.</param>
    public static int IndexOfViewableCharacters(string source, string search, int startIndex, StringComparison comparison)
    {
        if (string.IsNullOrEmpty(source) || string.IsNullOrEmpty(search)) return -1;
        var plain = new TaggedText(Remove(_rgxColorTag, source));
        if (startIndex < 0 || startIndex > plain.Source.Length) return -1;
        var found = plain.Text.WithPlainQuotes().IndexOf(search.WithPlainQuotes(), plain.TextOf(startIndex), comparison);
        return found < 0 ? -1 : new TaggedText(source).SourceOf(found);
    }

    /// <summary>Colours some characters, counted as they are laid out.</summary>
    /// <param name="start">Counts from the end if it is negative.</param>
    public void HighlightSubstring(int start, int len, Color? color, bool additive, HighlightType type = HighlightType.Color)
    {
        var layout = TextComponent.Layout;
        var count = layout.Characters.Length;
        if (start < 0) start += count;
        if (start < 0 || start >= count || len <= 0) return;
        var letters = layout.TextOf(start)..layout.TextOf(Math.Min(start + len, count));
        Highlight(new(GetBaseText(additive, TagOf(type))), [letters], color, type);
    }

    public void HighlightAll(Color? highlightColor, HighlightType type = HighlightType.Color) =>
        SetBaseText(OpenTag(type, highlightColor) + GetBaseText(false, TagOf(type)) + CloseTag(type));

    /// <summary>Gives a word another colour; only its coloured occurrences count.</summary>
    public void SwapWordHighlightColor(string word, Color color, int occurrence, bool caseInsensitive)
    {
        var text = new TaggedText(GetBaseText(true, null));
        var words = PartsIn(text.Text, word, caseInsensitive ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal);
        if (occurrence >= 0)
            SetBaseText(Retag(text, Colored(text, words).Skip(occurrence).Take(1), _rgxColorTag, OpenTag(HighlightType.Color, color)));
    }

    /// <summary>Takes the colour of a word away: that of the given occurrence, or of the next one that has any.</summary>
    public void UnhighlightWord(string word, int occurrence)
    {
        var text = new TaggedText(GetBaseText(true, null));
        if (occurrence >= 0)
            SetBaseText(Retag(text, Colored(text, PartsIn(text.Text, word, StringComparison.Ordinal).Skip(occurrence)).Take(1),
            _rgxColorTag));
    }

    /// <summary>Removes all highlights of a kind.</summary>
    public void UnHighlight(HighlightType type) =>
        SetBaseText(GetBaseText(false, TagOf(type)));

    /// <summary>Highlights what stands between each pair of two tags, which may be patterns.</summary>
    public void HighlightAllTags(string openTag, string closeTag, Color? highlightColorValue, HighlightType type)
    {
        if (string.IsNullOrEmpty(openTag) || string.IsNullOrEmpty(closeTag))
        {
            Log.Warning("HighlightAllTags: Null/empty open or close tag. Aborting");
            return;
        }
        if (!IsTag(openTag) || !IsTag(closeTag))
            Log.Warning($"HighlightAllTags: Invalid open or close tag. May not highlight as expected: {openTag}, {closeTag}");
        ReplaceBetween(openTag, closeTag, (open, content, close) => open + OpenTag(type, highlightColorValue) + content + CloseTag(type)
            + close);

        static bool IsTag(string tag) => tag.StartsWith('<') && tag.EndsWith('>');
    }

    /// <summary>
    /// Makes what stands between each pair of two tags a numbered link with a box of a colour behind it; the two tags go.
    /// </summary>
    public void HighlightPhrase(string openTag, string closeTag, int selectedIndex, Color? newColor) =>
        ReplaceBetween(openTag, closeTag, (_, content, _) =>
            $"<link=\"{selectedIndex}\">{OpenTag(HighlightType.Mark, newColor)}{content}</mark></link>");

    static Range? SentenceIn(TaggedText text, string phrase, int occurrence, int startIndex)
    {
        var joined = _rgxNewLine.Replace(text.Text, " ");
        if (occurrence < 0 || WordsIn(joined, phrase, startIndex).ElementAtOrDefault(occurrence) is not { End.Value: > 0 } found)
            return null;
        return Apart(found.Start.Value)..(Apart(found.End.Value - 1) + 1);

        int Apart(int place)
        {
            foreach (var feeds in _rgxNewLine.EnumerateMatches(text.Text))
                if (feeds.Index < place) place += feeds.Length - 1;
            return place;
        }
    }

    void Highlight(TaggedText text, IEnumerable<Range> stretches, Color? color, HighlightType type = HighlightType.Color)
    {
        var highlighted = text.Wrap(stretches, OpenTag(type, color), CloseTag(type));
        if (!ReferenceEquals(highlighted, text.Source)) SetBaseText(highlighted);
    }

    void ReplaceBetween(string openTag, string closeTag, Func<string, string, string, string> replacement) =>
        SetBaseText(Regex.Replace(GetBaseText(true, null), $"(?<open>{openTag})(?<content>.*?)(?<close>{closeTag})",
            pair => replacement(pair.Groups["open"].Value, pair.Groups["content"].Value, pair.Groups["close"].Value),
            RegexOptions.Singleline));

    static IEnumerable<Range> Colored(TaggedText text, IEnumerable<Range> words) =>
        words.Where(word => TagsAround(text, word, _rgxColorTag) != null);

    string OpenTag(HighlightType type, Color? color) => $"<{NameOf(type)}={(color ?? HighlightColor).ToHEX()}>";

    static Regex TagOf(HighlightType type) => type == HighlightType.Color ? _rgxColorTag : _rgxMarkTag;

    static string CloseTag(HighlightType type) => $"</{NameOf(type)}>";

    static string NameOf(HighlightType type) => type == HighlightType.Color ? "color" : "mark";
}
