using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Baker;

/// <summary>The file of time marks that goes with a spoken clip: it lights up each word as it is heard, and shows captions.</summary>
static class Cues
{
    /// <param name="caption">Shown from the start, if captions are wanted.</param>
    public static string ToJson(IEnumerable<SpokenWord> words, string? caption = null)
    {
        var cues = new JsonArray();
        if (caption != null) cues.Add(Cue("Subtitle", caption, 0, 2));
        foreach (var word in words) cues.Add(Cue("Highlight", word.Text, word.Start, 1));
        return new JsonObject { ["cues"] = cues }.ToJsonString(_options);
    }

    static readonly JsonSerializerOptions _options = new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static JsonObject Cue(string kind, string name, float time, int type) =>
        new() { ["Name"] = $"{kind}::{name}", ["Time"] = Math.Round((decimal)time, 3), ["Type"] = type };
}
