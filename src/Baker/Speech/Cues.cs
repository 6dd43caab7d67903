using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Baker;

/// <summary>The file of time marks that goes with a spoken clip: it lights up each word as it is heard, and shows captions.</summary>
static class Cues
{
    /// <summary>A part of every key: raise it when the same words get other marks.</summary>
    public const int Version = 5;

    /// <summary>
    /// Letters after which a caption ends with the next sentence, with the next comma, and at the latest: one line is read at a glance.
    /// </summary>
    const int EnoughForSentence = 20, EnoughForComma = 28, MostLetters = 52;

    static readonly JsonSerializerOptions _options =
        new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <param name="text">What the words were taken from; without it there are no captions.</param>
    public static string ToJson(IReadOnlyList<SpokenWord> words, string? text = null)
    {
        var cues = new JsonArray();
        var captions = text == null ? [] : Captions(text, words);
        for (var i = 0; i < words.Count; i++)
        {
            if (captions.TryGetValue(i, out var caption))
                cues.Add(Cue("Subtitle", Written(caption), i == 0 ? 0 : words[i].Start, 2));
            // The voice tells that a short word begins when the next one does: a little sooner, it lights up, too.
            var sooner = i > 0 && words[i].End <= words[i].Start ? Math.Min(0.08f, (words[i].Start - words[i - 1].Start) / 2) : 0;
            cues.Add(Cue("Highlight", words[i].Text, words[i].Start - sooner, 1));
        }
        return new JsonObject { ["cues"] = cues }.ToJsonString(_options);
    }

    /// <summary>A caption as it is written: "short a" among words, but only the letter where nothing but sounds is heard.</summary>
    static string Written(string caption)
    {
        var isOnlySounds = Speech.SoundPattern.Replace(caption, "").Trim() == "";
        return Speech.SoundPattern.Replace(caption, sound => isOnlySounds ? sound.Groups[1].Value.Split(' ')[^1] : sound.Groups[1].Value);
    }

    /// <summary>A file of captions alone, each with the time at which it begins.</summary>
    public static string OfCaptions(IEnumerable<SpokenWord> captions) => new JsonObject
    {
        ["cues"] = new JsonArray([.. captions.Select(caption => Cue("Subtitle", caption.Text, caption.Start, 2))]),
    }.ToJsonString(_options);

    /// <summary>The captions of a text, by the number of the word with which they begin.</summary>
    static Dictionary<int, string> Captions(string text, IReadOnlyList<SpokenWord> words)
    {
        var captions = new Dictionary<int, string>();
        int first = 0, begin = 0, end = 0; // of the caption, and of the word before
        for (var i = 0; i < words.Count; i++)
        {
            var start = text.IndexOf(words[i].Text, end, StringComparison.Ordinal);
            var between = text.AsSpan(end..start);
            var length = end - begin;
            if (i > 0 && between.ContainsAny(" \n") // "4:30" is one word to the eye
                && (between.Contains('\n') || (length > EnoughForSentence && between.ContainsAny(".!?…"))
                || (length > EnoughForComma && between.ContainsAny(",;:—"))
                || start + words[i].Text.Length - begin > MostLetters))
            {
                var next = end + between.LastIndexOfAny(" \n") + 1; // with the signs that open the sentence
                captions[first] = text[begin..next].Trim();
                (first, begin) = (i, next);
            }
            end = start + words[i].Text.Length;
        }
        if (words.Count > 0) captions[first] = text[begin..].Trim();
        return captions;
    }

    static JsonObject Cue(string kind, string name, float time, int type) =>
        new() { ["Name"] = $"{kind}::{name}", ["Time"] = Math.Round((decimal)time, 3), ["Type"] = type };
}
