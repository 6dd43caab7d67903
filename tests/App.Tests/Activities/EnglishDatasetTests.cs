using Xunit;
using static NV.App.Tests.Questions;

namespace NV.App.Tests;

/// <summary>Whether the questions of English activities have one right answer each, by what the table of words says.</summary>
public class EnglishDatasetTests
{
    static readonly Dictionary<string, Dictionary<string, string>> _words = Words("en");

    /// <summary>Vowels in other names of the same picture: what hatches is an egg and a duck, too, and milk comes in a cup.</summary>
    static readonly Dictionary<string, string[]> _otherVowels = new()
    {
        ["chick"] = ["short e", "short u"], ["milk"] = ["short a", "short u"], ["vest"] = ["short a"], ["box"] = ["short a"],
        ["van"] = ["short o", "short u"],
    };

    [Fact]
    public void Other_cars_have_words_that_the_picture_can_not_mean()
    {
        foreach (var question in Datasets("English/CoolCars").SelectMany(questions => questions))
            foreach (var wrong in new[] { "Distractor1", "Distractor2" })
                Assert.True(AreSurelyApart(_words[question.Text("TargetWord")], _words[question.Text(wrong)]), question.Told());
    }

    [Fact]
    public void Only_one_picture_has_the_vowel_and_every_dataset_asks_for_all()
    {
        foreach (var questions in Datasets("English/VowelExplorer"))
        {
            Assert.Equal(["true", .. Enumerable.Repeat("false", questions.Length - 1)],
                questions.Select(question => question.Text("IsDemo")));
            Assert.Equal("aeiou", string.Concat(questions.Skip(1).Select(question => question.Text("SkillName")[^1]).Distinct().Order()));
            foreach (var question in questions)
            {
                var vowel = question.Text("SkillName").ToLowerInvariant();
                Assert.Equal(vowel, _words[question.Text("Target")]["en_vowel"]);
                Assert.Contains(vowel[^1], question.Text("Target"));
                foreach (var wrong in new[] { "Distractor1", "Distractor2", "Distractor3" }.Select(question.Text).Where(word => word != "")
                    .Select(word => _words[word]))
                    Assert.True(wrong["en_vowel"] != vowel && (vowel, wrong["en_vowel"]) != ("short o", "aw") && !wrong["en_syllables"]
                        .Contains('-') && !_otherVowels.GetValueOrDefault(wrong["en"], []).Contains(vowel), question.Told());
            }
        }
    }

    [Fact]
    public void Goals_have_sentences_that_belong_to_their_words()
    {
        foreach (var question in Datasets("English/GalacticGoal_Secondary").SelectMany(questions => questions))
        {
            string[] words = [.. new[] { "TargetWord", "Correct", "Distractor1", "Distractor2" }.Select(question.Text)];
            Assert.Equal(words, words.Distinct());
            Assert.Contains($"<b>{words[0]}</b>", question.Text("FullSentence"));
            Assert.Equal(question.Text("FullSentence").Replace($"<b>{words[0]}</b>", "___"), question.Text("ClozeSentence"));
            Assert.Matches($"^{question.Text("SpellingGameBlanks").Replace('_', '.')}$", words[1]);
        }
    }
}
