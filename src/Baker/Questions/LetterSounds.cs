using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>How letters sound, by language: the table <c>sounds</c>, in the voices' own names for single sounds.</summary>
static partial class LetterSounds
{
    /// <summary>The letters that are words, too.</summary>
    static readonly string[] _words = ["a", "or", "y"];

    static readonly Lazy<Dictionary<(string Letters, SpokenLanguage Language), string>> _all = new(() =>
        new (string Column, SpokenLanguage Language)[] { ("en", SpokenLanguage.English), ("es", SpokenLanguage.Spanish) }
        .SelectMany(entry => Table.Of("sounds").Where(row => row[entry.Column] != "")
            .Select(row => KeyValuePair.Create((row["letters"], entry.Language), $"/{row[entry.Column]}/"))).ToDictionary());

    /// <summary>The sound of letters, such as "/sh/" for "sh"; null for those that make none of their own.</summary>
    public static string? Find(string letters, SpokenLanguage language) => _all.Value.GetValueOrDefault((letters, language));

    /// <summary>Whether letters are consonants that no language has a sound for; with a vowel, a voice can read them.</summary>
    public static bool IsUnknown(string letters) => letters != "" && letters.All(char.IsLetter)
        && letters.IndexOfAny([.. "aeiouyáéíóú"]) < 0 && !_all.Value.Keys.Any(known => known.Letters == letters.ToLowerInvariant());

    /// <summary>
    /// How a text of a question is said: single letters by their sound, unless they are a word there; capitals only where sounds are
    /// asked for.
    /// </summary>
    public static string Reading(string text, SpokenLanguage language, Questionnaire questions) =>
        Find(text is [var letter] && char.IsUpper(letter) && questions.AsksForSound(text) ? text.ToLowerInvariant() : text, language)
            is { } sound && (!_words.Contains(text) || questions.AsksForSound(text)) ? sound : text;

    /// <summary>The sounds of an English word of one syllable, in order; none where its letters leave a doubt.</summary>
    /// <param name="parts">Its letters by sound, as the table of words parts them: "c-a-k_e".</param>
    public static (string Letters, string Sound)[] OfEnglish(string parts, string vowel)
    {
        var sounds = new List<(string Letters, string Sound)>();
        foreach (var (i, part) in parts.Split('-').Index())
        {
            var letters = part.Split('_')[0];
            var sound = letters switch
            {
                "x" or "qu" => null, // two sounds
                "s" when part == "s_e" || (i > 1 && i == parts.Count(letter => letter == '-')) => null, // it may be the sound of z
                "c" when part == "c_e" => "/s/",
                "g" when part == "g_e" => "/j/",
                "ge" or "dge" => "/j/",
                "n" when parts.EndsWith("n-k", StringComparison.Ordinal) => "/ng/",
                "ngue" => "/ng/",
                "ch" when parts.StartsWith("s-ch", StringComparison.Ordinal) => "/k/",
                "y" when i > 0 => $"/{vowel}/",
                _ when letters.IndexOfAny(['a', 'e', 'i', 'o', 'u']) < 0 => Find(letters, SpokenLanguage.English),
                _ => vowel switch { "oo" => null, "long u" => letters == "u" ? null : "/oo/", _ => $"/{vowel}/" },
            };
            if (sound == null) return [];
            sounds.Add((letters, sound));
        }
        return [.. sounds];
    }

    /// <summary>The sounds of a Spanish word, in order; its letters say it all.</summary>
    public static (string Letters, string Sound)[] OfSpanish(string word)
    {
        var sounds = new List<(string Letters, string Sound)>();
        foreach (Match match in SpanishSound.Matches(word))
        {
            var letters = match.Value;
            var sound = letters.TrimStart('h') switch
            {
                "c" when IsBeforeEOrI(match) => "/s/",
                "g" when IsBeforeEOrI(match) => "/j/",
                "gu" => "/g/",
                "ü" => "/u/",
                "r" when match.Index > 0 => "/r/",
                "y" when match.Index == word.Length - 1 => "/i/",
                var rest => Find(rest, SpokenLanguage.Spanish),
            };
            if (sound == null) return [];
            sounds.Add((letters, sound));
        }
        return [.. sounds];

        bool IsBeforeEOrI(Match match) => match.Index + match.Length < word.Length && "eiéí".Contains(word[match.Index + match.Length]);
    }

    /// <summary>The sound of each letter of a Spanish word; null for those that are silent, or sound with the one before.</summary>
    public static string?[] LetterByLetter(string word) => [.. OfSpanish(word).SelectMany(sound => sound.Letters[0] == 'h'
        ? Enumerable.Repeat<string?>(null, sound.Letters.Length - 1).Append(sound.Sound)
        : Enumerable.Repeat<string?>(null, sound.Letters.Length - 1).Prepend(sound.Sound))];

    // An h has no sound and goes with the vowel after it.
    [GeneratedRegex("ch|ll|rr|qu|gu(?=[eiéí])|h?.")]
    private static partial Regex SpanishSound { get; }
}
