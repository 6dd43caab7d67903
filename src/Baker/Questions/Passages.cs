using System.Text.Json;
using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>
/// The texts of the table <c>passages</c>. In questions, <c>{en-g45-01}</c> stands for one of them, and its picture comes along, named
/// after
/// its first line.
/// </summary>
static partial class Passages
{
    static readonly Lazy<Dictionary<string, string>> _texts =
        new(() => Table.Of("passages").ToDictionary(row => row["id"], row => row["text"]));

    /// <summary>The picture that belongs to a line with which a passage begins, or to its title; null for any other text.</summary>
    static readonly Lazy<Dictionary<string, string>> _pictures = new(() => Table.Of("passages").SelectMany(row =>
        new[] { row["title"], TextOf(row["id"]).Split('\n')[0] }.Select(line => (line, row["id"]))).ToDictionary());

    public static string TextOf(string id) => _texts.Value.GetValueOrDefault(id)
        ?? throw new RecipeException($"There is no passage '{id}'.");

    public static string? PictureOf(string line) => _pictures.Value.GetValueOrDefault(line);

    /// <summary>Puts the texts into questions that only name them.</summary>
    public static string Insert(string json) =>
        Name.Replace(json, name => JsonEncodedText.Encode(TextOf(name.Groups[1].Value)).ToString());

    [GeneratedRegex(@"\{((?:en|es)-g\d+-\d\d)\}")]
    private static partial Regex Name { get; }

    /// <summary>Lines of one text, of which those that begin with a dash, as Spanish speech does, stand apart from what is told.</summary>
    public static string InParagraphs(this IReadOnlyList<string> lines) => string.Concat(lines.Select((line, i) =>
        i == 0 ? line : (line.StartsWith('—') || lines[i - 1].StartsWith('—') ? '\n' : ' ') + line));
}
