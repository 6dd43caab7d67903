using System.Text.RegularExpressions;

namespace NV.Engine;

/// <summary>
/// A text as it is laid out: every character, word, link and line with its place, and what a pointer hits. It never changes.
/// Three kinds of position exist: <c>source</c> in the text with tags, <c>text</c> in the text without, <c>character</c> in
/// <see cref="Characters"/>. All lengths are in units of the box, y up.
/// </summary>
public sealed partial class TextLayout
{
    readonly TextOptions _options;
    bool _isAligned = true; // each character of the text has one record
    int _firstLine, _lineEnd; // those of the page shown
    TextWord[]? _words;

    internal TextLayout(string source, string text, in TextOptions options)
    {
        Source = source;
        Text = text;
        _options = options;
    }

    /// <summary>Lays out a text; nothing else changes by it.</summary>
    public static TextLayout Of(string source, in TextOptions options) => TextLayouter.Lay(source, options);

    /// <summary>
    /// What a word is: a number with its groups and percent sign, letters with apostrophes and hyphens within, or a blank of
    /// underscores.
    /// </summary>
    [GeneratedRegex("(?:\\d+(?:[,.]\\d+)*%?)|(?:\\b[a-z0-9À-ÿ'’-]*[a-z0-9À-ÿ])|(?:_{2,})",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    public static partial Regex WordPattern { get; }

    /// <summary>The text with tags.</summary>
    public string Source { get; }

    /// <summary>The text without tags and spaces of no width.</summary>
    public string Text { get; }

    public TextCharacter[] Characters { get; private set; } = [];
    public TextLine[] Lines { get; private set; } = [];

    /// <summary>The links in the text, in the order of their tags.</summary>
    public TextLink[] Links { get; internal set; } = [];
    public TextWord[] Words => _words ??= FindWords();

    /// <summary>The font size, found or given.</summary>
    public float Size { get; internal init; }

    /// <summary>Whether no word was longer than a line.</summary>
    public bool IsWhole { get; internal init; }

    /// <summary>The width of the longest line if none is wrapped, at the size that is set.</summary>
    public float PreferredWidth { get; internal init; }

    /// <summary>The height of all lines in a box as wide as this one, at the size that is set.</summary>
    public float PreferredHeight { get; internal init; }

    public int PageCount { get; private set; }

    /// <summary>The box around the lines shown, from their tops to their bottoms.</summary>
    public Rect Bounds { get; internal set; }

    /// <summary>The box with room for all that letters, marks and outlines add to <see cref="Bounds"/>.</summary>
    public Rect Extent => Bounds == default ? default : Bounds.Grow(Size * _options.Unit * 0.35f);

    /// <summary>Where the text goes on in a linked label; −1 when all of it found room.</summary>
    public int Continues { get; internal set; } = -1;

    /// <summary>The character at that place of the text; after the last one, their number.</summary>
    public int CharacterOfText(int text) => _isAligned ? Math.Clamp(text, 0, Characters.Length)
        : Find(Characters, text, static (in TextCharacter character, int text) => character.Text + character.Length <= text);

    /// <summary>The character at that place of the source, or the next one after a tag; after the last one, their number.</summary>
    public int CharacterOfSource(int source) => Find(Characters, source, static (in TextCharacter character, int source) =>
        character.SourceEnd <= source);

    /// <summary>Where a character begins in the text; after the last one, the text's length.</summary>
    public int TextOf(int character) => character < Characters.Length ? Characters[character].Text : Text.Length;

    /// <summary>What some characters say.</summary>
    public string Read(int character, int count = 1) => Text[TextOf(character)..TextOf(character + count)];

    /// <summary>The box around what is drawn of some characters.</summary>
    public Rect BoxOf(int character, int count = 1)
    {
        var box = Characters[character].Box;
        for (var i = character + 1; i < character + count; i++) box = box.Union(Characters[i].Box);
        return box;
    }

    /// <summary>The line under a point, or −1. Only what is shown can be hit, here and below.</summary>
    public int LineAt(Vector2 point)
    {
        var line = _firstLine + Find(Lines.AsSpan(_firstLine, _lineEnd - _firstLine), point.Y, static (in TextLine line, float y) =>
            line.Box.Bottom > y);
        return line < _lineEnd && Lines[line].Box.Contains(point) ? line : -1;
    }

    /// <summary>The visible character under a point, or −1. Each takes up the whole height of its line.</summary>
    public int CharacterAt(Vector2 point)
    {
        var number = LineAt(point);
        if (number < 0) return -1;
        ref readonly var line = ref Lines[number];
        var character = line.First + Find(Characters.AsSpan(line.First, line.Count - 1), point.X,
            static (in TextCharacter character, float x) => character.Right < x);
        return Characters[character].IsVisible && Characters[character].Left <= point.X ? character : -1;
    }

    /// <summary>The word under a point, or −1.</summary>
    public int WordAt(Vector2 point)
    {
        var character = CharacterAt(point);
        return character < 0 ? -1 : WordOf(character);
    }

    /// <summary>The link under a point, also between its words, or −1; of several the innermost.</summary>
    public int LinkAt(Vector2 point)
    {
        if (Links.Length == 0) return -1;
        var number = LineAt(point);
        if (number < 0) return -1;
        for (var i = Links.Length - 1; i >= 0; i--)
        {
            ref readonly var link = ref Links[i];
            int first = Math.Max(link.First, Lines[number].First), last = Math.Min(link.First + link.Count - 1, Lines[number].Last);
            while (last >= first && !Characters[last].IsVisible) last--;
            if (first <= last && Characters[first].Left <= point.X && point.X <= Characters[last].Right) return i;
        }
        return -1;
    }

    /// <summary>The word that a character belongs to, or −1.</summary>
    public int WordOf(int character)
    {
        var word = Find(Words, character, static (in TextWord word, int character) => word.First + word.Count <= character);
        return word < Words.Length && Words[word].First <= character ? word : -1;
    }

    internal void Complete(TextCharacter[] characters, TextLine[] lines, int pages)
    {
        (Characters, Lines, PageCount) = (characters, lines, pages);
        _isAligned = characters.Length == Text.Length;
        var page = _options.Overflow == TextOverflow.Page ? _options.Page - 1 : 0;
        while (_firstLine < lines.Length && lines[_firstLine].Page < page) _firstLine++;
        _lineEnd = _firstLine;
        while (_lineEnd < lines.Length && lines[_lineEnd].Page == page) _lineEnd++;
    }

    delegate bool IsBefore<T, TPlace>(in T item, TPlace place);

    /// <summary>The index of the first item that isn't before a place; their number if all are.</summary>
    static int Find<T, TPlace>(ReadOnlySpan<T> items, TPlace place, IsBefore<T, TPlace> isBefore)
    {
        int low = 0, high = items.Length;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (isBefore(items[middle], place)) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    TextWord[] FindWords()
    {
        var words = new List<TextWord>(Text.Length / 5);
        foreach (var match in WordPattern.EnumerateMatches(Text))
        {
            var first = CharacterOfText(match.Index);
            words.Add(new(first, CharacterOfText(match.Index + match.Length) - first, Text.Substring(match.Index, match.Length)));
        }
        return [.. words];
    }
}
