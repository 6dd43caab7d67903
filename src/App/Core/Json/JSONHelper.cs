using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Common;

/// <summary>
/// Reads content: datasets in the two layouts that most activities share, books, and anything else that people have written. Texts are
/// cleaned up to what is seen of them (<see cref="Wording"/>). For records of students, use <see cref="JsonRecord"/>.
/// </summary>
public static class JSONHelper
{
    /// <param name="pieces">The name of texts, or of lists of them, that keep the blanks and line breaks at their ends.</param>
    public static T Read<T>(string jsonText, string pieces = "") where T : new() => JsonRecord.Read<T>(Read(jsonText, pieces));

    public static JsonNode? Read(string jsonText, string pieces = "") => AsSeen(JsonNode.Parse(jsonText), pieces);

    /// <summary>
    /// The questions of one dataset: "Datasets", the number as text, then entries that each hold a "Question". Empty when there
    /// are none.
    /// </summary>
    /// <param name="activity">The activity that the questions belong to, for the log.</param>
    public static List<T> GetDatasetQuestionData<T>(string jsonText, int dataset, string activity = "") where T : new() =>
        Parse(jsonText)?["Datasets"] is JsonObject datasets && datasets[dataset.ToString(CultureInfo.InvariantCulture)]
            is JsonArray questions
            ? SetupQuestions<T>(questions, $"'{activity}', dataset {dataset}") : [];

    /// <summary>
    /// The questions of one dataset, but never a single one: activities that let children choose among questions then also get one of
    /// another dataset.
    /// </summary>
    public static List<T> GetSeveral<T>(string jsonText, int dataset, string activity = "") where T : new()
    {
        var questions = GetDatasetQuestionData<T>(jsonText, dataset, activity);
        if (questions.Count == 1)
            questions.AddRange(DatasetsIn(jsonText).Where(other => other != dataset)
                .SelectMany(other => GetDatasetQuestionData<T>(jsonText, other, activity)).Take(1));
        return questions;
    }

    /// <summary>The numbers of all datasets in a text.</summary>
    public static IEnumerable<int> DatasetsIn(string jsonText) => Parse(jsonText)?["Datasets"] is not JsonObject datasets ? []
        : datasets.Select(entry => int.TryParse(entry.Key, CultureInfo.InvariantCulture, out var number) ? number : 0);

    /// <summary>
    /// Questions with a value of the wrong type, or without a value that they need (<see cref="NeededAttribute"/>), are logged and left
    /// out. The others are played.
    /// </summary>
    public static List<T> SetupQuestions<T>(JsonArray datasetNode, string source = "A dataset") where T : new()
    {
        var questions = new List<T>(datasetNode.Count);
        for (var i = 0; i < datasetNode.Count; i++)
        {
            var question = (datasetNode[i] as JsonObject)?["Question"];
            if (JsonRecord.TryRead(() => JsonRecord.Read<T>(AsSeen(question)), typeof(T), i, $"{source}, question", out var read))
                questions.Add((T)read!);
        }
        return questions;
    }

    /// <summary>Leaves out, with a line in the log, questions without the text that they are about.</summary>
    /// <param name="field">What the log calls that text.</param>
    public static IEnumerable<T> With<T>(this IEnumerable<T> questions, Func<T, string> text, string activity,
        [CallerArgumentExpression(nameof(text))] string field = "") => questions.Where((question, i) =>
        {
            if (!string.IsNullOrWhiteSpace(text(question))) return true;
            var name = string.Concat(field.Split('.')[^1].TakeWhile(char.IsLetterOrDigit));
            var place = JsonRecord.PlaceOf(question!) is > 0 and var known ? known : i + 1;
            Log.Warning($"'{activity}', question {place} is left out: '{name}' is missing.");
            return false;
        });

    /// <summary>The first whole dataset record that carries the number; an error when none does.</summary>
    public static string GetStandardizedDatasetString(string jsonText, int dataset, string DatasetKey = "Dataset",
        string DatasetsKey = "Datasets")
    {
        if (Parse(jsonText)?[DatasetsKey] is JsonArray datasets && Numbered(datasets, DatasetKey, dataset) is { } record)
            return AsSeen(record)!.ToJsonString();
        throw new KeyNotFoundException($"There is no dataset {dataset} in '{DatasetsKey}'.");
    }

    /// <summary>The first record with that number. A record that names no number has that of its place.</summary>
    public static JsonNode? Numbered(JsonArray records, string key, int number) =>
        records.FirstOrDefault(record => record is JsonObject && Number(record[key]) == number)
            ?? records.Where((record, i) => record is JsonObject && record[key] == null && i + 1 == number).FirstOrDefault();

    /// <summary>The record of a dataset in texts that have one for each number at their root; null when there is none.</summary>
    public static JsonObject? GetDatasetRecord(string jsonText, int dataset) =>
        AsSeen(Parse(jsonText)?[dataset.ToString(CultureInfo.InvariantCulture)]) as JsonObject;

    /// <summary>The record of a dataset; an empty one when there is none.</summary>
    public static T GetDatasetRecord<T>(string jsonText, int dataset) where T : new() =>
        GetDatasetRecord(jsonText, dataset) is { } record ? JsonRecord.Read<T>(record) : new();

    /// <summary>All records in the text.</summary>
    public static IEnumerable<T> Records<T>(string jsonText) where T : new() =>
        (Parse(jsonText) ?? []).Select(entry => AsSeen(entry.Value)).OfType<JsonObject>().Select(record => JsonRecord.Read<T>(record));

    /// <summary>Changes the texts inside the node. If the node is a text itself, the changed one is returned.</summary>
    static JsonNode? AsSeen(JsonNode? node, string pieces = "", bool isPiece = false)
    {
        if (node is JsonObject record)
            foreach (var (name, value) in record.ToList()) Change(value, isPiece || name == pieces);
        else if (node is JsonArray list)
            foreach (var value in list.ToList()) Change(value, isPiece);
        else if (node is JsonValue text && text.TryGetValue(out string? said)) return said.AsSeen(isPiece);
        return node;

        void Change(JsonNode? value, bool isPiece)
        {
            if (AsSeen(value, pieces, isPiece) is var seen && seen != value) value!.ReplaceWith(seen);
        }
    }

    /// <summary>The text as an object. One that is no JSON holds no datasets.</summary>
    static JsonObject? Parse(string jsonText)
    {
        try { return JsonNode.Parse(jsonText) as JsonObject; }
        catch (JsonException exception)
        {
            Log.Warning($"A dataset is no JSON: {exception.Message}");
            return null;
        }
    }

    static int Number(JsonNode? node) =>
        node is JsonValue && double.TryParse(node.ToString(), CultureInfo.InvariantCulture, out var number) ? (int)number : 0;
}
