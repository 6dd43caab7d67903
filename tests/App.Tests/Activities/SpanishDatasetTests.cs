using Xunit;
using static NV.App.Tests.Questions;

namespace NV.App.Tests;

/// <summary>Whether the questions of Spanish activities have one right answer each, by what the table of words says.</summary>
public class SpanishDatasetTests
{
    static readonly Dictionary<string, Dictionary<string, string>> _words = Words("es");

    [Fact]
    public void Pictures_of_other_questions_show_something_else()
    {
        foreach (var questions in Datasets("PreparacionParaLeerPractica"))
            for (var i = 0; i < questions.Length; i++)
            {
                string word = questions[i].Text("TargetWord"), next = questions[(i + 1) % questions.Length].Text("TargetWord");
                Assert.True(AreSurelyApart(_words[word], _words[next]), $"{word}, {next}");
            }
    }

    [Fact]
    public void Every_dataset_tests_all_skills_and_each_word_once()
    {
        foreach (var questions in Datasets("PruebaDePalabras"))
        {
            Assert.Equal(questions.Length, questions.Select(question => question.Text("TargetWord")).Distinct().Count());
            Assert.Equal(2, questions.Select(question => question.Text("SkillName")).Distinct().Count());
            foreach (var question in questions)
                Assert.Equal(Syllables(question.Text("TargetWord")).Length == 2 ? "Palabras cortas" : "Palabras largas",
                    question.Text("SkillName"));
        }
    }

    [Theory, InlineData("QuitandoSilabasPractica", "RemovedSyllableLocation", "FirstSyllable", "SecondSyllable", "ThirdSyllable"),
     InlineData("QuitandoSonidosPractica", "TargetPhonemeLocation", "FirstPhoneme", "SecondPhoneme", "ThirdPhoneme", "FourthPhoneme")]
    public void Only_one_part_leaves_the_other_word_when_it_goes(string activity, string location, params string[] keys)
    {
        foreach (var question in Datasets(activity).SelectMany(questions => questions))
        {
            var parts = keys.Select(key => question.Text(key)).ToList();
            var rest = question.Text("ShortenedWord");
            Assert.Contains(rest, _words.Keys);
            Assert.Equal([question.Text(location) == "first" ? 0 : parts.Count - 1], Enumerable.Range(0, parts.Count)
                .Where(taken => string.Concat(parts.Where((_, i) => i != taken)) == rest));
        }
    }

    [Fact]
    public void Words_begin_with_their_syllable_and_each_vowel_comes_once()
    {
        foreach (var question in Datasets("ReboteDeSilabas").SelectMany(questions => questions))
        {
            for (var i = 1; i <= 5; i++)
            {
                Assert.Equal(Syllables(question.Text("TargetWord" + i))[0], question.Text("Syllable" + i));
                Assert.Equal(question.Text("TargetLetter") + question.Text("Vowel" + i), question.Text("Syllable" + i));
            }
            Assert.Equal("aeiou", string.Concat(Enumerable.Range(1, 5).Select(i => question.Text("Vowel" + i)).Order()));
        }
    }

    [Fact]
    public void Only_one_word_has_the_sound_of_the_letters()
    {
        var spellings = new Dictionary<string, string> { ["ch"] = "ch", ["ll"] = "ll|y", ["rr"] = "rr|^r", ["qu"] = "qu|k|c[^eihí]" };
        foreach (var question in Datasets("SonidosComplejosIntroduccion").Select(questions => questions.Single()))
        {
            var letters = question.Text("TargetLetters");
            string[] blanks = ["BlankTargetWord1", "BlankWord2WithBlanks", "BlankWord3WithBlanks"];
            for (var i = 1; i <= 3; i++) Assert.Equal(question.Text("Target" + i).Replace(letters, "__"), question.Text(blanks[i - 1]));
            for (var i = 1; i <= 6; i++) Assert.DoesNotMatch(spellings[letters], question.Text("Distrator" + i));
        }
    }

    static string[] Syllables(string word) => _words[word]["es_syllables"].Split('-');

    static IEnumerable<Dictionary<string, string>[]> Datasets(string activity) => Questions.Datasets("Spanish/" + activity);
}
