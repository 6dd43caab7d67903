using Xunit;
using static NV.App.Tests.Questions;

namespace NV.App.Tests;

/// <summary>Whether the questions of English activities have one right answer each, by what the table of words says.</summary>
public class EnglishDatasetTests
{
    static readonly Dictionary<string, Dictionary<string, string>> _words = Words("en");

    [Fact]
    public void Other_cars_have_words_that_the_picture_can_not_mean()
    {
        foreach (var question in Datasets("English/CoolCars").SelectMany(questions => questions))
            foreach (var wrong in new[] { "Distractor1", "Distractor2" })
                Assert.True(AreSurelyApart(_words[question.Text("TargetWord")], _words[question.Text(wrong)]), question.ToJsonString());
    }
}
