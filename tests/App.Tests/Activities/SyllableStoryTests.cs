using Xunit;

namespace NV.App.Tests;

public class SyllableStoryTests
{
    [Fact]
    public void Each_occurrence_of_a_letter_is_clicked_by_itself()
    {
        var story = new SyllableStory();
        Assert.True(story.HasBeenClickedLetter("[pop]", 0));
        story.StoreClickedLetter("o", 1);
        Assert.Equal((true, false), (story.HasBeenClickedLetter("o", 1), story.HasBeenClickedLetter("o", 0)));
        Assert.Equal("o", story.NextVowel("cotton"));
        story.StoreClickedLetter("o", 0);
        Assert.True(story.AreAllVowelsClicked("cotton"));
        Assert.Equal(4, story.GetClickedLetterIndex("cotton", "o", 1));
        story.ResetClickedLetters();
        Assert.False(story.HasBeenClickedLetter("o", 1));
    }
}
