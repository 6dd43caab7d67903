using NV.Common;
using Xunit;

namespace NV.Baker.Tests;

public class LettersTests
{
    [Fact]
    public void No_added_letters_let_a_child_write_what_nobody_may_read()
    {
        var words = Table.Of("en-sounds").Select(row => row["word"]).Where(word => word.Length is 3 or 4).ToList();
        Assert.Contains("rag", words);
        foreach (var word in words)
        {
            var unfit = Written(word + Letters.Others(word, 3, withVowel: true), word.Length).Where(UnfitWords.All.Contains);
            Assert.Empty(unfit.Except(Written(word, word.Length)));
        }
    }

    /// <summary>All that can stand on this many lines.</summary>
    static IEnumerable<string> Written(string letters, int lines) => lines == 0 ? [""] : letters.SelectMany((letter, i) =>
        Written(letters.Remove(i, 1), lines - 1).SelectMany(rest => (string[])[$"{letter}{rest}", $"{letter}"])).Distinct();
}
