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

        /// <summary>The phrases of the sentence that are left out.</summary>
        public List<string> Blanks = [];

        public string SoccerballText = "";
    }

    public class Passage
    {
        public string Text = "";

        /// <summary>The phrases that can be chosen, and how each is written on its tile.</summary>
        public List<string> SelectablePhrases = [], TileSummaries = [];

        public List<string> Causes = [], Effects = [], SignalWords = [];

        /// <summary>What stands in the passage, where its tile may be named instead.</summary>
        internal string PhraseOf(string text) =>
            SelectablePhrases.ElementAtOrDefault(TileSummaries.FindIndex(tile => tile.Says(text))) ?? text;
    }

    /// <summary>What is asked: a missing word of a sentence, or what is to be found in a passage.</summary>
    enum Kind { Gap, Causes, Effects, SignalWords }

    /// <param name="Number">Of the sentence or passage, from 1 on.</param>
    /// <param name="Text">What it is asked about.</param>
    /// <param name="Right">The missing word, or all phrases that are right.</param>
    /// <param name="Also">What the sentence says in short, or the phrases that can be chosen.</param>
    readonly record struct Step(Kind Kind, int Number, string Text, string[] Right, string[] Also, string[] Tiles);

    readonly List<Step> _steps = [];

    public int StepsInAll => _steps.Count;

    /// <summary>The words that sentences lack. A single one has those of the passages beside it.</summary>
    public string[] MissingWords { get; private set; } = [];

    /// <summary>Sets up what is asked next.</summary>
    /// <param name="number">From 0 on.</param>
    public void SetupStep(int number)
    {
        var step = _steps[number];
        _gameplayFsm.Set("Kind", (int)step.Kind);
        if (step.Kind != Kind.Gap)
        {
            _gameplayFsm.Set("PassageText", step.Text);
            _gameplayFsm.Set<string[]>("Right", step.Right);
            _gameplayFsm.Set<string[]>("Phrases", step.Also);
            _gameplayFsm.Set<string[]>("Tiles", step.Tiles);
            return;
        }
        var sentence = ReplaceWithBlanks(step.Text, [.. step.Right]);
        _gameplayFsm.Set("Sentence", WithEqualGaps(sentence));
        _gameplayFsm.Set("WholeSentence", step.Text);
        _gameplayFsm.Set("Word", step.Right[0]);
        _gameplayFsm.Set("Summary", step.Also[0]);
        _gameplayFsm.Set("Before", PartsOf(sentence)[0]);
        _gameplayFsm.Set("After", PartsOf(sentence)[1]);
    }

    public void Setup(int dataset)
    {
        var data = JSONHelper.Read(_json.Text)?["Datasets"]?[dataset.ToString(CultureInfo.InvariantCulture)];
        if (data == null) Log.Error($"'{_json.Name}' has no dataset {dataset}.");
        var words = (data?["SignalWords"] as JsonArray ?? []).Select(JsonRecord.Read<SignalWord>).ToList();
        foreach (var (i, word) in words.Index())
            _gameplayFsm.Set<string[]>(string.Create(CultureInfo.InvariantCulture, $"signalWords/sentence{i + 1}Blanks"), [.. word.Blanks]);
        _gameplayFsm.Set<string[]>("signalWords/sentences", [.. words.Select(word => word.Text)]);
        _gameplayFsm.Set<string[]>("signalWords/blankedSentences", [.. words.Select(word => ReplaceWithBlanks(word.Text, word.Blanks))]);
        _gameplayFsm.Set<string[]>("signalWords/soccerballTexts", [.. words.Select(word => word.SoccerballText)]);
        _steps.Clear();
        foreach (var (i, word) in words.Index()) AddGaps(word, i + 1);
        MissingWords = [.. _steps.SelectMany(step => step.Right).Distinct(Wording.Comparer)];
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
            AddFinds(passage, name);
            if (MissingWords.Length == 1) MissingWords = [.. MissingWords.Union(passage.SignalWords, Wording.Comparer)];
        }
    }

    void AddGaps(SignalWord word, int number)
    {
        string[] gaps = [.. word.Blanks.Select(blank => blank.Trim()).Where(blank => blank != ""
            && word.Text.PlaceOf(blank) != null)];
        if (gaps.Length == 0)
            Log.Warning($"'{_json.Name}', sentence {number} is left out: it has no '{(word.Text == "" ? nameof(word.Text) : nameof(word.Blanks))}'.");
        foreach (var gap in gaps) _steps.Add(new(Kind.Gap, number, word.Text, [gap], [word.SoccerballText], []));
    }

    void AddFinds(Passage passage, string name)
    {
        foreach (var (kind, right) in new[] { (Kind.Causes, passage.Causes), (Kind.Effects, passage.Effects),
            (Kind.SignalWords, passage.SignalWords) })
            if (passage.Text != "" && right.Exists(phrase => phrase != ""))
                _steps.Add(new(kind, 0, passage.Text, [.. right.Select(passage.PhraseOf)], [.. passage.SelectablePhrases],
                    [.. passage.TileSummaries]));
            else Log.Warning($"'{_json.Name}', {name}: nothing is asked about its '{(passage.Text == "" ? nameof(passage.Text) : $"{kind}")}'.");
    }

    /// <summary>A sentence with a gap as wide as any, which doesn't tell how long the missing words are.</summary>
    static string WithEqualGaps(string sentence) => Regex.Replace(sentence, "_+", "________");

    /// <summary>What is heard of a sentence with a gap: the words before it, and those after it.</summary>
    public static string[] PartsOf(string sentence) => sentence.IndexOf('_') is >= 0 and var gap
        ? [sentence[..gap].Trim(), sentence[(sentence.LastIndexOf('_') + 1)..].Trim()] : [sentence, ""];

    public string CreateLinkTag(string linkId) => $"<link=\"{linkId}\">";

    /// <summary>Leaves each phrase out once, looking for it in the sentence as it was: at first by itself, then within words.</summary>
    internal static string ReplaceWithBlanks(string text, List<string> phrases)
    {
        var letters = text.ToCharArray();
        foreach (var phrase in phrases.Select(phrase => phrase.Trim()).Where(phrase => phrase != ""))
        {
            if (text.PlaceOf(phrase) is { } place) letters.AsSpan(place).Fill('_');
        }
        return new(letters);
    }
}
