using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>Shows the questions of an activity to whoever writes some, and what it makes of others.</summary>
static class QuestionsCommand
{
    /// <summary>How the names of what belongs to datasets begin.</summary>
    const string Datasets = "Dataset";

    public static int Show(string name)
    {
        var texts = Plays(PlayCommand.Choose([name])[0]).Texts;
        foreach (var (file, text) in texts)
            Console.WriteLine(texts.Count == 1 ? text : $"{file}:\n{text}");
        return 0;
    }

    /// <param name="file">In the form of the activity's own questions. A relative name counts from where the command was typed.</param>
    /// <param name="dataset">Left out, all that the file has.</param>
    public static int Play(string name, string file, string dataset = "")
    {
        var number = 0;
        if (dataset != "" && !int.TryParse(dataset, out number)) throw new CommandException($"'{dataset}' is no number of a dataset.");
        var path = Path.GetFullPath(file, Folders.Called);
        if (!File.Exists(path)) throw new CommandException($"There is no file '{path}'.");
        var text = File.ReadAllText(path);
        var activity = PlayCommand.Choose([name])[0];
        var datasets = dataset != "" ? [number] : DatasetsIn(Parse(text, path));
        if (datasets.Count == 0) datasets = [activity.Played[0]]; // the file is one
        var plays = Plays(activity);
        foreach (var played in datasets)
            for (var turn = 0; turn < activity.TurnsOfParts; turn++)
                foreach (var mode in new[] { AutomationManager.Mode.CorrectOnly, AutomationManager.Mode.IncorrectOnly })
                {
                    var part = activity.TurnsOfParts == 1 ? ""
                        : string.Concat(activity.DataOf(played, turn).Select(sent => $", {sent.Key} {sent.Value}"));
                    var answers = mode == AutomationManager.Mode.CorrectOnly ? "RIGHT" : "WRONG";
                    Console.WriteLine($"DATASET {played}{part}, ANSWERED {answers}");
                    foreach (var line in plays.With(text, played, mode, activity.TurnsOfParts == 1 ? null : turn))
                        Console.WriteLine("  " + line.ReplaceLineEndings(" "));
                }
        return 0;
    }

    static ChangedPlays Plays(CatalogueActivity activity)
    {
        var plays = new ChangedPlays(activity);
        return plays.Texts.Count > 0 ? plays
            : throw new CommandException($"'{activity.Activity}' has no questions of its own in a file.");
    }

    static JsonNode? Parse(string text, string path)
    {
        try { return JsonNode.Parse(text); }
        catch (JsonException fault) { throw new CommandException($"'{path}' is no JSON: {fault.Message}"); }
    }

    /// <summary>
    /// The numbers of the datasets in a text, in whichever way it has them: as names of members, as a number in each record of a list, or
    /// by the places in a list. None where the whole text is one dataset.
    /// </summary>
    /// <param name="name">What the text calls this part of it.</param>
    internal static List<int> DatasetsIn(JsonNode? part, string name = Datasets)
    {
        if (part is JsonObject record)
            return Numbers(record.Select(member => member.Key)) is { Count: > 0 } named ? named
                : record.Select(member => DatasetsIn(member.Value, member.Key)).FirstOrDefault(found => found.Count > 0) ?? [];
        if (part is not JsonArray list) return [];
        var own = Numbers(list.OfType<JsonObject>().SelectMany(entry => entry).Where(member => IsOfDatasets(member.Key))
            .Select(member => $"{member.Value}"));
        return own.Count > 0 || !IsOfDatasets(name) ? own : [.. Enumerable.Range(1, list.Count)];

        static bool IsOfDatasets(string name) => name.StartsWith(Datasets, StringComparison.OrdinalIgnoreCase);

        static List<int> Numbers(IEnumerable<string> texts) => [.. texts
            .Select(text => double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? (int)number : 0)
            .Where(number => number > 0).Distinct()];
    }
}
