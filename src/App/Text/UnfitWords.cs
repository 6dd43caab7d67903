using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>
/// Words that no child may see or hear, from the lists beside this file, which say how to add one. Whoever deals letters, syllables or
/// other parts of words asks here. Where letters are dealt, both lists count: many children read both languages.
/// </summary>
public static partial class UnfitWords
{
    /// <summary>The sign before what hurts only as a part of a word.</summary>
    const char Part = '-';

    /// <summary>The words by language: "en", "es".</summary>
    static readonly Dictionary<string, HashSet<string>> _lists = new[] { "en", "es" }.ToDictionary(code => code, Read);

    internal static readonly HashSet<string> All = [.. _lists.Values.SelectMany(list => list).Where(word => word[0] != Part)];

    static readonly int _longest = All.Max(word => word.Length);

    /// <summary>The first unfit word in a text that stands there as a whole, or null.</summary>
    /// <param name="language">"en" or "es".</param>
    public static string? FindIn(string text, string language) =>
        Word.Matches(text).Select(match => Plain(match.Value)).FirstOrDefault(_lists[language].Contains);

    /// <summary>The first part of a word that can't stand or be heard alone, or null.</summary>
    public static string? FindPart(IEnumerable<string> parts, string language) => parts.FirstOrDefault(part => Plain(part) is var plain
        && (_lists[language].Contains(plain) || _lists[language].Contains(Part + plain)));

    /// <summary>Whether a word can be shown in parts: none is unfit, nor are several side by side.</summary>
    public static bool MayBeParted(IReadOnlyList<string> syllables, string language) => FindPart(syllables, language) == null
        && !IsReadIn([.. syllables.Where(syllable => syllable.Length > 1)]);

    /// <summary>Whether letters that are added to the missing ones let a child write what these alone can't.</summary>
    /// <param name="line">What is to be completed, with '_' for each missing letter.</param>
    public static bool CanBeWritten(string line, string missing, string added)
    {
        var (given, own, all) = (Plain(line), Plain(missing), Plain(missing + added));
        return All.Any(unfit => unfit.All(letter => all.Contains(letter) || given.Contains(letter))
            && Enumerable.Range(0, Math.Max(0, given.Length - unfit.Length + 1))
                .Any(start => Fits(unfit, start, all) && !Fits(unfit, start, own)));

        bool Fits(string unfit, int start, string letters) =>
            unfit.Index().All(letter => given[start + letter.Index] is var there && (there == '_' || there == letter.Item))
            && unfit.Where((_, i) => given[start + i] == '_').CountBy(letter => letter)
                .All(needed => letters.Count(letter => letter == needed.Key) >= needed.Value);
    }

    /// <summary>Whether texts that stand in a row, such as letters or syllables, read as an unfit word.</summary>
    public static bool IsReadIn(IReadOnlyList<string> row)
    {
        for (var first = 0; first < row.Count; first++)
        {
            var read = "";
            foreach (var text in row.Skip(first))
            {
                read += Plain(text);
                if (All.Contains(read)) return true;
                if (read.Length >= _longest) break;
            }
        }
        return false;
    }

    /// <summary>
    /// Shuffles what stands in a row, or comes one after the other, so that no unfit word is read there, if that can be.
    /// </summary>
    /// <param name="mayGo">What may be taken out of the row: what is left mustn't be one, either.</param>
    public static void ShuffleInRow<T>(this IList<T> row, Func<T, string> textOf, Func<T, bool>? mayGo = null)
    {
        const int Tries = 30;
        for (var tries = 0; tries < Tries; tries++)
        {
            row.Shuffle();
            if (IsMended()) return;
        }

        // Whatever completes such a word changes places with something after it; long rows would hardly ever come right by chance.
        bool IsMended()
        {
            for (var i = 1; i < row.Count; i++)
            {
                var other = i;
                while (other < row.Count && IsUnfit([.. row.Take(i), row[other]])) other++;
                if (other == row.Count) return false;
                (row[i], row[other]) = (row[other], row[i]);
            }
            return true;
        }

        bool IsUnfit(T[] parts) => IsReadIn([.. parts.Select(textOf)])
            || (mayGo != null && IsReadIn([.. parts.Where(part => !mayGo(part)).Select(textOf)]));
    }

    public static void ShuffleInRow(this IList<string> row) => row.ShuffleInRow(text => text);

    /// <summary>The text in small letters without accents; an ñ stays one.</summary>
    static string Plain(string text) => string.Concat(text.Normalize().ToLowerInvariant()
        .Select(letter => letter == 'ñ' ? "ñ" : $"{letter}".RemoveDiacritics()));

    static HashSet<string> Read(string code)
    {
        using var file = new StreamReader(typeof(UnfitWords).Assembly.GetManifestResourceStream($"UnfitWords.{code}.txt")!);
        return [.. file.ReadToEnd().Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Where(line => line[0] != '#').Select(line => string.Concat(line.Select(Turned)))];
    }

    /// <summary>The letter that the list writes in its place.</summary>
    static char Turned(char letter) => letter is >= 'a' and <= 'z' ? (char)('a' + (letter - 'a' + 13) % 26) : letter;

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Word { get; }
}
