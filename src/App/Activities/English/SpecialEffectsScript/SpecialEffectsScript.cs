using System.Globalization;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

/// <summary>Sentences whose signal words are missing, and two passages with causes and effects.</summary>
public class SpecialEffectsScript : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFsm = null!;

    public class SignalWord
    {
        public string Text = "";

        /// <summary>Phrases of the sentence that are left out.</summary>
        public List<string> Blanks = [];

        public string SoccerballText = "";
    }

    public class Passage
    {
        public string Text = "";

        /// <summary>Phrases that can be chosen, and how each is written on its tile.</summary>
        public List<string> SelectablePhrases = [], TileSummaries = [];

        public List<string> Causes = [], Effects = [], SignalWords = [];
    }

    /// <summary>The first missing word of each sentence.</summary>
    public string[] MissingWords { get; private set; } = [];

    public void Setup(int dataset)
    {
        var data = JsonNode.Parse(_json.Text)?["Datasets"]?[dataset.ToString(CultureInfo.InvariantCulture)];
        if (data == null) Log.Error($"'{_json.Name}' has no dataset {dataset}.");
        var words = (data?["SignalWords"] as JsonArray ?? []).Select(JsonRecord.Read<SignalWord>).ToList();
        foreach (var (i, word) in words.Index())
            _gameplayFsm.Set<string[]>(string.Create(CultureInfo.InvariantCulture, $"signalWords/sentence{i + 1}Blanks"), [.. word.Blanks]);
        _gameplayFsm.Set<string[]>("signalWords/sentences", [.. words.Select(word => word.Text)]);
        _gameplayFsm.Set<string[]>("signalWords/blankedSentences", [.. words.Select(word => ReplaceWithBlanks(word.Text, word.Blanks))]);
        _gameplayFsm.Set<string[]>("signalWords/soccerballTexts", [.. words.Select(word => word.SoccerballText)]);
        MissingWords = [.. words.Select(word => word.Blanks.FirstOrDefault() ?? "")];
        foreach (var name in (string[])["Passage1", "Passage2"])
        {
            if (data?[name] is not { } node) continue;
            var passage = JsonRecord.Read<Passage>(node);
            var variable = name.ToLowerInvariant();
            _gameplayFsm.Set(variable + "/text", passage.Text);
            _gameplayFsm.Set<string[]>(variable + "/selectablePhrases", [.. passage.SelectablePhrases]);
            _gameplayFsm.Set<string[]>(variable + "/tileSummaries", [.. passage.TileSummaries]);
            _gameplayFsm.Set<string[]>(variable + "/causes", [.. passage.Causes]);
            _gameplayFsm.Set<string[]>(variable + "/effects", [.. passage.Effects]);
            _gameplayFsm.Set<string[]>(variable + "/signalWords", [.. passage.SignalWords]);
        }
    }

    /// <summary>A sentence with a gap as wide as any, which doesn't tell how long the missing words are.</summary>
    public string WithEqualGaps(string sentence) => Regex.Replace(sentence, "_+", "________");

    /// <summary>What is heard of a sentence with a gap: the words before it, and those after it.</summary>
    public static string[] PartsOf(string sentence) => sentence.IndexOf('_') is >= 0 and var gap
        ? [sentence[..gap].Trim(), sentence[(sentence.LastIndexOf('_') + 1)..].Trim()] : [sentence, ""];

    public string PartBefore(string sentence) => PartsOf(sentence)[0];
    public string PartAfter(string sentence) => PartsOf(sentence)[1];

    public string CreateLinkTag(string linkId) => $"<link=\"{linkId}\">";

    /// <summary>Each phrase is looked for in the sentence as it was, at first by itself and then within words, and left out once.</summary>
    internal static string ReplaceWithBlanks(string text, List<string> phrases)
    {
        var letters = text.ToCharArray();
        foreach (var phrase in phrases.Select(phrase => phrase.Trim()).Where(phrase => phrase != ""))
        {
            var place = text.IndexOfWordOccurrence(phrase);
            if (place < 0) place = text.IndexOf(phrase, StringComparison.InvariantCultureIgnoreCase);
            if (place >= 0) letters.AsSpan(place, Math.Min(phrase.Length, letters.Length - place)).Fill('_');
        }
        return new(letters);
    }
}
