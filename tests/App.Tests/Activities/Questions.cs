using System.Runtime.CompilerServices;

namespace NV.App.Tests;

/// <summary>The questions of activities, and what the tables say about their words.</summary>
static class Questions
{
    /// <summary>Whatever is of one of these is surely nothing of the others.</summary>
    static readonly string[] _living = ["animal", "plant", "food", "body", "person", "nature"],
        _made = ["clothes", "music", "vehicle", "place", "play", "thing"];

    /// <param name="activity">Its folder, like "Spanish/RimasPractica".</param>
    public static IEnumerable<Dictionary<string, string>[]> Datasets(string activity)
    {
        var questions = Rows(Source($"src/App/Activities/{activity}/questions.tsv")).ToList();
        var dataset = 0; // only the first question of each has its number
        return questions.GroupBy(question => question["Dataset"] == "" ? dataset : ++dataset, (_, set) => set.ToArray());
    }

    public static string Text(this Dictionary<string, string> question, string key) => question.GetValueOrDefault(key, "");

    /// <summary>For messages.</summary>
    public static string Told(this Dictionary<string, string> question) => string.Join(", ", question.Values);

    /// <summary>The rows of the table of words, by the word in one language.</summary>
    /// <param name="language">"en" or "es".</param>
    public static Dictionary<string, Dictionary<string, string>> Words(string language) =>
        Rows(Source("src/Baker/Tables/words.tsv")).Where(row => row[language] != "").ToDictionary(row => row[language]);

    /// <summary>No picture of one word can be taken for the other.</summary>
    public static bool AreSurelyApart(Dictionary<string, string> word, Dictionary<string, string> other)
    {
        string one = word["category"].Split('/')[0], two = other["category"].Split('/')[0];
        return (_living.Contains(one) && _made.Contains(two)) || (_made.Contains(one) && _living.Contains(two));
    }

    static IEnumerable<Dictionary<string, string>> Rows(string table)
    {
        var lines = File.ReadLines(table).Select(line => line.Split('\t')).ToList();
        return lines.Skip(1).Select(cells => lines[0].Zip(cells).ToDictionary(cell => cell.First, cell => cell.Second));
    }

    /// <summary>A file by its path from the project's root.</summary>
    public static string Source(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../..",
        file);
}
