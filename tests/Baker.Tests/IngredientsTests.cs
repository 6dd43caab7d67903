using Xunit;

namespace NV.Baker.Tests;

public sealed class IngredientsTests
{
    /// <summary>The same letters may be another word in another language, and a thing of the art beside.</summary>
    [Theory]
    [InlineData("pie", "English", "🥧")]
    [InlineData("pie", "Spanish", "🦶")]
    [InlineData("foot", "Spanish", null)]
    [InlineData("fish", "English", "🐟")]
    [InlineData("art/fish", "English", "Art/fish.svg")]
    [InlineData("fish-happy", "English", "Art/fish-happy.svg")]
    [InlineData("child-1-happy", "Spanish", "Art/child-1.svg")]
    [InlineData("harvest", "English", "words/en-harvest.svg")]
    [InlineData("harvest", "Spanish", null)]
    [InlineData("en-book-01/page-1", "Spanish", "en-book-01/page-1.svg")]
    public void A_picture_is_found_by_its_name(string name, string folder, string? source)
    {
        using var sounds = new Sounds(Path.GetTempPath());
        var part = new Ingredients($"/Activities/{folder}/Nothing", sounds).Find(name, typeof(Picture)).SingleOrDefault();
        if (source == null) Assert.Null(part);
        else if (source.EndsWith(".svg")) Assert.EndsWith(source, part!.Source);
        else Assert.Equal(Pictures.OfWord(name, source).Key, part!.Key);
    }
}
