using System.Text;
using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>
/// A text as a voice has to get it to say what is written. What voices misread stands in the table <c>readings.tsv</c>; the first
/// row that fits counts.
/// </summary>
/// <remarks>
/// The table's columns are the language; the word, a word with its full stop, or an ending ("-illo"); what the word stands among, if
/// that matters: "alone", or a pattern in which "_" is the word; what is read instead: other letters, or /sounds/ as the better voice
/// spells them; and, for the test, an example and other letters or sounds with which the voice says the same.
/// </remarks>
sealed partial class SpokenForm
{
    static readonly Dictionary<(SpokenLanguage, string), Row[]> _table = Load().GroupBy(row => (row.Language, row.Written))
        .ToDictionary(rows => rows.Key, rows => rows.ToArray());

    readonly List<Part> _parts = [];

    SpokenForm(string text) => Text = text;

    public string Text { get; }

    /// <summary>All that is read otherwise than written, as one text.</summary>
    public string Changes => string.Concat(_parts.Where(part => part.Read != null).Select(part => $"\n{part.First} {part.Read}"));

    // A word with the full stop after it; an amount of money, or a number; signs that make a pause; a hyphen at the edge of a word.
    [GeneratedRegex(@"\p{L}+(?:['’]\p{L}+)*\.?|\$?[0-9]+(?:[.,:/][0-9]+)*(?:s\b|%)?|\s*[—–…()][\s—–…()]*|(?<!\w)-(?=\p{L})|(?<=\p{L})-(?!\w)")]
    private static partial Regex Piece { get; }

    public static SpokenForm Of(string text, SpokenLanguage language)
    {
        if (language == SpokenLanguage.SlowEnglish) language = SpokenLanguage.English;
        var form = new SpokenForm(text);
        var at = 0;
        foreach (Match piece in Piece.Matches(text))
        {
            var (written, read) = Read(piece, text, language);
            if (read == null) continue;
            if (piece.Index > at) form._parts.Add(new(at, piece.Index - at, null));
            form._parts.Add(new(piece.Index, written, read));
            at = piece.Index + written;
        }
        if (at < text.Length) form._parts.Add(new(at, text.Length - at, null));
        return form;
    }

    /// <summary>A text that the voice reads as it is, with /sounds/.</summary>
    internal static SpokenForm Plain(string text)
    {
        var form = new SpokenForm(text);
        foreach (Match part in Regex.Matches(text, "/[^/]+/|[^/]+")) form._parts.Add(new(part.Index, part.Length, part.Value));
        return form;
    }

    /// <summary>The text for one voice, and from which place in the written text each of its letters comes.</summary>
    /// <param name="plain">What the voice takes for a letter.</param>
    /// <param name="say">
    /// How it is told to make sounds, and whether they begin a further sentence; one that can't be told reads the letters.
    /// </param>
    public (string Text, List<int> Origins) For(Func<char, char> plain, Func<string, bool, string>? say = null)
    {
        var text = new StringBuilder();
        var origins = new List<int>();
        foreach (var (first, count, read) in _parts)
        {
            var isSound = read is ['/', _, ..];
            var letters = isSound && say != null ? say(read![1..^1], text.ToString().TrimEnd() is [.., '.' or '!' or '?'])
                : string.Concat((isSound || read == null ? Text.Substring(first, count) : read).Select(plain));
            text.Append(letters);
            for (var i = 0; i < letters.Length; i++) origins.Add(first + Math.Min(i, count - 1));
        }
        return (text.ToString(), origins);
    }

    /// <summary>How many letters are read otherwise, and how; null as they are written.</summary>
    static (int Written, string? Read) Read(Match piece, string text, SpokenLanguage language)
    {
        if (piece.Value.Any(char.IsAsciiDigit)) return (piece.Length, Find(piece.Value, piece, text, language)?.Read
            ?? language.Choose<Func<string, string?>>(SpokenNumber.InEnglish, SpokenNumber.InSpanish)(piece.Value));
        if (!char.IsLetter(piece.Value[0])) return (piece.Length, language.Choose(null, Pause(piece, text)));
        var word = piece.Value.ToLowerInvariant().Replace('’', '\'');
        var hasStop = word[^1] == '.';
        if (hasStop && Find(word, piece, text, language) is { } shortened) return (piece.Length, shortened.Read);
        if (hasStop) word = word[..^1];
        var read = Find(word, piece, text, language)?.Read;
        if (language == SpokenLanguage.English) return (word.Length, read);
        if (read == null && !word.AsSpan().ContainsAny("áéíóú"))
            for (var i = 1; i < word.Length - 1 && read == null; i++)
                if (Find("-" + word[i..], piece, text, language) is { } ending) read = word[..i] + ending.Read[1..];
        // A syllable with a full stop would be taken for an abbreviation.
        return hasStop && read is not ['/', ..] && text.AsSpan().Trim().Length == piece.Length ? (piece.Length, $"{read ?? word} .")
            : (word.Length, read);
    }

    /// <summary>A sign right before a word would be read by its name, and beside another one it would only make a longer pause.</summary>
    static string Pause(Match signs, string text)
    {
        int before = signs.Index - 1, after = signs.Index + signs.Length;
        return signs.Value == "-" || before < 0 || after == text.Length
            || char.IsPunctuation(text[before]) || char.IsPunctuation(text[after]) ? " " : ", ";
    }

    static Row? Find(string written, Match piece, string text, SpokenLanguage language) =>
        Array.Find(_table.GetValueOrDefault((language, written), []), row => row.Among?.IsMatch(text, piece.Index) != false);

    internal static IEnumerable<Row> Load()
    {
        using var table = new StreamReader(typeof(SpokenForm).Assembly.GetManifestResourceStream("readings.tsv")!);
        table.ReadLine();
        while (table.ReadLine() is { } line)
            if (line.Split('\t') is [var language, var words, var among, var read, var example, var like])
                foreach (var word in words.Split(' '))
                    yield return new(SpokenLanguages.Of(language), word,
                        among == "" ? null : Pattern(among, word), read.Replace("_", word.TrimEnd('.')), example, like);
    }

    static Regex Pattern(string among, string written)
    {
        var sides = (among == "alone" ? @"^\W*_\W*$" : among).Split('_');
        return new($@"\G(?<=(?<!\w)(?:{sides[0]})){Regex.Escape(written)}(?=(?:{sides[1]})(?!\w))", RegexOptions.IgnoreCase);
    }

    /// <param name="Read">Null for what is read as it is written.</param>
    readonly record struct Part(int First, int Count, string? Read);

    internal sealed record Row(SpokenLanguage Language, string Written, Regex? Among, string Read, string Example, string Like);
}
