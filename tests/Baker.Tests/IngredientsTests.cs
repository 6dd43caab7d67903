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

    /// <summary>A recipe counts with the size that the picture has when it is drawn.</summary>
    [Theory]
    [InlineData("""width="240" height="120" viewBox="0 0 240 120" """)]
    [InlineData("""height="120" viewBox="0 0 480 240" width="240px" """)]
    [InlineData("""viewBox="0 0 240 120" """)]
    public void A_drawing_says_its_size_in_its_own_way(string attributes)
    {
        var file = Path.Combine(Path.GetTempPath(), Guid.NewGuid() + ".svg");
        File.WriteAllText(file, $"""<svg xmlns="http://www.w3.org/2000/svg" {attributes}><rect width="100%" height="100%"/></svg>""");
        try
        {
            var drawn = PictureData.Read("card", Pictures.OfFile("card", file).Make()).Size;
            Assert.Equal((new(240, 120), new Vector2(240, 120)), (Pictures.SizeOf(file), drawn * Stage.PixelsPerUnit));
        }
        finally { File.Delete(file); }
    }
}
