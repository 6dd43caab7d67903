using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class UnfitWordsTests
{
    [Fact]
    public void None_is_overlooked_in_a_text_nor_left_in_a_row()
    {
        using var run = new Run();
        using var entered = run.Enter();
        Assert.True(UnfitWords.All.Count > 100);
        foreach (var word in UnfitWords.All)
        {
            var text = $"¿Qué es «{word.ToUpperInvariant()}»?";
            Assert.Equal(word, UnfitWords.FindIn(text, "en") ?? UnfitWords.FindIn(text, "es"));
            Assert.True(UnfitWords.CanBeWritten(new('_', word.Length), word[1..], word[..1]));
            var letters = word.Letters();
            Assert.True(UnfitWords.IsReadIn(["x", .. letters]));
            letters.ShuffleInRow();
            Assert.False(UnfitWords.IsReadIn(letters));
        }
    }

    [Fact]
    public void None_is_left_when_something_between_its_parts_has_gone()
    {
        using var run = new Run();
        using var entered = run.Enter();
        var part = UnfitWords.All.First(word => word.Length == 4 && word[..2] == word[2..])[..2];
        for (var round = 0; round < 20; round++)
        {
            string[] row = [.. Enumerable.Repeat(part, 5), .. Enumerable.Repeat("mi", 5), .. Enumerable.Repeat("la", 7)];
            row.ShuffleInRow(text => text, mayGo: text => text == "la");
            Assert.False(UnfitWords.IsReadIn(row) || UnfitWords.IsReadIn([.. row.Where(text => text != "la")]));
        }
    }

    [Theory]
    [InlineData("Tres años después, la araña llegó al océano.", "es")]
    [InlineData("The class has to pass the grass, but not the dam.", "en")]
    public void Ordinary_texts_may_be_seen(string text, string language) => Assert.Null(UnfitWords.FindIn(text, language));

    [Theory]
    [InlineData("ga-to", "es", true)]
    [InlineData("cír-cu-lo", "es", false)] // by two neighbours
    [InlineData("ca-mión", "es", false)]
    [InlineData("but-ter", "en", false)] // an ordinary word, but not alone
    [InlineData("pi-an-o", "en", true)]
    public void Words_are_parted_where_their_parts_may_stand_alone(string parts, string language, bool mayBe) =>
        Assert.Equal(mayBe, UnfitWords.MayBeParted(parts.Split('-'), language));

    [Fact]
    public void What_a_word_holds_itself_is_no_reason_to_refuse_letters()
    {
        Assert.False(UnfitWords.CanBeWritten("_____", "grass", "m"));
        Assert.False(UnfitWords.CanBeWritten("pa__", "to", "l"));
        Assert.True(UnfitWords.CanBeWritten("p__o", "at", "u")); // the letters around the gap count, too
    }
}
