namespace NV.Activities;

/// <summary>A word to be spelled, some of whose letters are there already.</summary>
static class MissingLetters
{
    /// <summary>
    /// The missing letters, and up to two vowels that the word doesn't have; an empty text if the blanks are those of another word.
    /// </summary>
    /// <param name="blanks">The word with '_' for each letter that is missing.</param>
    public static string[] Of(string word, string blanks)
    {
        if (blanks.Length != word.Length
            || blanks.Where((letter, i) => letter != '_' && !$"{letter}".Says($"{word[i]}")).Any()) return [""];
        var missing = string.Concat(word.Where((_, i) => blanks[i] == '_'));
        var others = "";
        foreach (var vowel in "aeiou".Except(word))
            if (others.Length < 2 && !UnfitWords.CanBeWritten(blanks, missing, others + vowel)) others += vowel;
        return (missing + others).Letters();
    }
}
