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
