namespace NV.Activities;

/// <summary>A word to be spelled, some of whose letters are there already.</summary>
static class MissingLetters
{
    /// <summary>What is missing, and two letters that aren't; nothing if another word would come of it.</summary>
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
