using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Xunit;

namespace NV.App.Tests;

/// <summary>Whether the questions of Spanish activities have one right answer each, by what the table of words says.</summary>
public class SpanishDatasetTests
{
    /// <summary>Whatever is of one of these is surely nothing of the others.</summary>
    static readonly string[] _living = ["animal", "plant", "food", "body", "person"], _made = ["clothes", "music", "vehicle", "place"];

    static readonly Dictionary<string, Dictionary<string, string>> _words = ReadWords();

    [Fact]
    public void Pictures_of_other_questions_show_something_else()
    {
        foreach (var questions in Datasets("PreparacionParaLeerPractica"))
            for (var i = 0; i < questions.Length; i++)
            {
                string word = Text(questions[i], "TargetWord"), next = Text(questions[(i + 1) % questions.Length], "TargetWord");
                Assert.True(_living.Contains(Category(word)) ? _made.Contains(Category(next)) : _made.Contains(Category(word)) && _living.Contains(Category(next)), $"{word}, {next}");
            }
    }

    [Fact]
    public void Every_dataset_tests_all_skills_and_each_word_once()
    {
        foreach (var questions in Datasets("PruebaDePalabras"))
        {
            Assert.Equal(questions.Length, questions.Select(question => Text(question, "TargetWord")).Distinct().Count());
            Assert.Equal(2, questions.Select(question => Text(question, "SkillName")).Distinct().Count());
            foreach (var question in questions)
                Assert.Equal(Syllables(Text(question, "TargetWord")).Length == 2 ? "Palabras cortas" : "Palabras largas", Text(question, "SkillName"));
        }
    }

    [Theory, InlineData("QuitandoSilabasPractica", "RemovedSyllableLocation", "FirstSyllable", "SecondSyllable", "ThirdSyllable"),
     InlineData("QuitandoSonidosPractica", "TargetPhonemeLocation", "FirstPhoneme", "SecondPhoneme", "ThirdPhoneme", "FourthPhoneme")]
    public void Only_one_part_leaves_the_other_word_when_it_goes(string activity, string location, params string[] keys)
    {
        foreach (var question in Datasets(activity).SelectMany(questions => questions))
        {
            var parts = keys.Select(key => Text(question, key)).ToList();
            var rest = Text(question, "ShortenedWord");
            Assert.Contains(rest, _words.Keys);
            Assert.Equal([Text(question, location) == "first" ? 0 : parts.Count - 1], Enumerable.Range(0, parts.Count).Where(taken => string.Concat(parts.Where((_, i) => i != taken)) == rest));
        }
    }

    [Fact]
    public void Words_begin_with_their_syllable_and_each_vowel_comes_once()
    {
        foreach (var question in Datasets("ReboteDeSilabas").SelectMany(questions => questions))
        {
            for (var i = 1; i <= 5; i++)
            {
                Assert.Equal(Syllables(Text(question, "TargetWord" + i))[0], Text(question, "Syllable" + i));
                Assert.Equal(Text(question, "TargetLetter") + Text(question, "Vowel" + i), Text(question, "Syllable" + i));
            }
            Assert.Equal("aeiou", string.Concat(Enumerable.Range(1, 5).Select(i => Text(question, "Vowel" + i)).Order()));
        }
    }

    [Fact]
    public void Only_one_word_has_the_sound_of_the_letters()
    {
        var spellings = new Dictionary<string, string> { ["ch"] = "ch", ["ll"] = "ll|y", ["rr"] = "rr|^r", ["qu"] = "qu|k|c[^eihí]" };
        foreach (var question in Datasets("SonidosComplejosIntroduccion").Select(questions => questions.Single()))
        {
            var letters = Text(question, "TargetLetters");
            string[] blanks = ["BlankTargetWord1", "BlankWord2WithBlanks", "BlankWord3WithBlanks"];
            for (var i = 1; i <= 3; i++) Assert.Equal(Text(question, "Target" + i).Replace(letters, "__"), Text(question, blanks[i - 1]));
            for (var i = 1; i <= 6; i++) Assert.DoesNotMatch(spellings[letters], Text(question, "Distrator" + i));
        }
    }

    static string Category(string word) => _words[word]["category"].Split('/')[0];
    static string[] Syllables(string word) => _words[word]["es_syllables"].Split('-');
    static string Text(JsonNode question, string key) => (string)question[key]!;

    static IEnumerable<JsonNode[]> Datasets(string activity) =>
        JsonNode.Parse(File.ReadAllText(Source($"src/App/Activities/Spanish/{activity}/questions.json")))!["Datasets"]!.AsObject()
            .Select(dataset => dataset.Value!.AsArray().Select(entry => entry!["Question"]!).ToArray());

    /// <summary>By the Spanish word.</summary>
    static Dictionary<string, Dictionary<string, string>> ReadWords()
    {
        var lines = File.ReadLines(Source("src/Baker/Words.tsv")).Select(line => line.Split('\t')).ToList();
        var spanish = Array.IndexOf(lines[0], "es");
        return lines.Skip(1).Where(cells => cells[spanish] != "").ToDictionary(cells => cells[spanish], cells => lines[0].Zip(cells).ToDictionary(cell => cell.First, cell => cell.Second));
    }

    static string Source(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../..", file);
}
