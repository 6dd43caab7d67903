using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using NV.Engine;

namespace NV.Player;

/// <summary>An activity's questions as the services send them, and copies in which one field is changed or missing.</summary>
sealed class QuestionFields(string json)
{
    /// <summary>Fields that the build adds by itself.</summary>
    const string OfBuild = "Further";

    /// <param name="Dataset">The first number in the path to the record. In a list, the number that the record names, or its place.</param>
    readonly record struct Place(JsonObject Record, string Name, string Dataset)
    {
        public JsonNode? Value => Record[Name];
        public string Text => Value?.ToJsonString() ?? "";
    }

    /// <summary>
    /// All fields, each with the names of the records around it ("Stories.Pages.Text"), and whether it holds records itself.
    /// </summary>
    public List<(string Name, bool HoldsRecords)> All => [.. Find(JsonNode.Parse(json)).Select(entry =>
        (entry.Key, entry.Value.Exists(place => place.Value is JsonObject or JsonArray and [JsonObject, ..])))];

    /// <summary>
    /// Each record gets the value of the next record that has another one, if possible from the same dataset; else a new value.
    /// </summary>
    public string Changed(string name) => Edit(name, places =>
    {
        var values = places.ConvertAll(place => (place.Dataset, place.Text));
        foreach (var (i, place) in places.Index())
            place.Record[place.Name] = values.Skip(i + 1).Concat(values.Take(i))
                .Where(other => other.Text != place.Text && other.Text is not ("" or "\"\"" or "[]"))
                .OrderBy(other => other.Dataset != place.Dataset).Select(other => JsonNode.Parse(other.Text)).FirstOrDefault()
                ?? Other(place.Value);
    });

    /// <summary>The questions without a field in the first record of each dataset.</summary>
    public string LeftOut(string name) => Edit(name, places =>
    {
        foreach (var place in places.DistinctBy(place => place.Dataset).ToList()) place.Record.Remove(place.Name);
    });

    /// <summary>The field is empty in the second record of each dataset, or in the only one.</summary>
    public string Emptied(string name) => Edit(name, places =>
    {
        foreach (var place in places.GroupBy(place => place.Dataset).Select(places => places.Take(2).Last()).ToList())
            place.Record[place.Name] = place.Value switch { JsonArray => new JsonArray(), JsonObject => new JsonObject(), _ => "" };
    });

    /// <summary>
    /// All texts keep their meaning, but are written as another program may write them: with other signs, other capitals, and another end.
    /// </summary>
    public string[] Respelled(string name) =>
    [
        Edit(name, places => Write(places, (text, isPiece) => isPiece ? Otherwise(text) : $" {Otherwise(text)} \n")),
        name.EndsWith("Letters", StringComparison.Ordinal) ? json // in any order they are no word
            : Edit(name, places => Write(EverySecond(places), (text, _) => WithOtherCapital(text))),
        Edit(name, places => Write(EverySecond(places), (text, isPiece) => isPiece ? text : WithOtherEnd(text))),
    ];

    /// <param name="write">Gets a text, and whether the blanks at its ends count.</param>
    static void Write(List<Place> places, Func<string, bool, string> write)
    {
        var arePieces = places.Exists(place => place.Value is JsonValue value && value.TryGetValue(out string? text) && text != text.Trim());
        foreach (var place in places) place.Record[place.Name] = Written(place.Value);

        JsonNode? Written(JsonNode? value) => value switch
        {
            JsonArray list => new JsonArray([.. list.Select(Written)]),
            JsonValue text when text.TryGetValue(out string? old) && old != "" => write(old, arePieces),
            _ => value?.DeepClone(),
        };
    }

    /// <summary>Every second of these places: words of a dataset that were the same then have different spellings.</summary>
    static List<Place> EverySecond(List<Place> places) => [.. places.Where((_, i) => i % 2 == 0)];

    /// <summary>
    /// Changes the first letter: "Because" for "because", and the other way round. A single letter stays, since its case may be what is
    /// asked.
    /// </summary>
    static string WithOtherCapital(string text) => text.Length < 2 || !char.IsLetter(text[0]) ? text
        : (char.IsUpper(text[0]) ? char.ToLowerInvariant(text[0]) : char.ToUpperInvariant(text[0])) + text[1..];

    /// <summary>A phrase without its full stop at the end, or with one if it had none.</summary>
    static string WithOtherEnd(string text) => !text.Contains(' ') ? text : text.EndsWith('.') ? text[..^1]
        : char.IsLetter(text[^1]) ? text + "." : text;

    static string Otherwise(string text) => (text.WithPlainQuotes() is var plain && plain != text ? plain : text.Replace('\'', '’'))
        .Normalize(NormalizationForm.FormD).Replace("…", "...", StringComparison.Ordinal).Replace(' ', '\u00A0');

    string Edit(string name, Action<List<Place>> edit)
    {
        var data = JsonNode.Parse(json)!;
        edit(Find(data)[name]);
        return JsonNode.DeepEquals(data, JsonNode.Parse(json)) ? json : data.ToJsonString();
    }

    static JsonNode Other(JsonNode? value) => value switch
    {
        JsonArray { Count: > 0 } list => new JsonArray([.. list.Select(Other)]),
        JsonArray => new JsonArray("sun"),
        JsonValue flag when flag.TryGetValue(out bool isOn) => !isOn,
        JsonValue number when number.TryGetValue(out double old) => old + 1,
        _ => double.TryParse($"{value}", CultureInfo.InvariantCulture, out var digits) ? $"{digits + 1}" : $"{value}" == "sun" ? "fish" : "sun",
    };

    static Dictionary<string, List<Place>> Find(JsonNode? data)
    {
        var found = new Dictionary<string, List<Place>>();
        Walk(data, "", "");
        return found;

        void Walk(JsonNode? node, string path, string dataset)
        {
            if (node is JsonArray list)
                foreach (var (i, item) in list.Index()) Walk(item, path, dataset == "" ? $"{(item as JsonObject)?["Dataset"] ?? i}" : dataset);
            if (node is not JsonObject record) return;
            foreach (var (name, value) in record)
                if (name.All(char.IsAsciiDigit)) Walk(value, path, dataset == "" ? name : dataset);
                else if (name == OfBuild) continue;
                else if (name == "Datasets" || (name == "Question" && value is JsonObject)) Walk(value, path, dataset);
                else
                {
                    if (!found.TryGetValue(path + name, out var places)) found.Add(path + name, places = []);
                    places.Add(new(record, name, dataset));
                    Walk(value, path + name + ".", dataset);
                }
        }
    }
}
