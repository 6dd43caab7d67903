using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using NV.Activities;

/// <summary>Sentences with a blank, and beside each two others whose words tell what is missing.</summary>
public partial class UnderstandingContext : Component
{
    const string Blank = "________";
    const int ClueGroups = 2, ClipsOfGroup = 2;

    internal TextAsset _json = null!;
    internal StateMachine _fsm = null!;

    /// <summary>The clips for each question, two for each group of clues.</summary>
    internal AudioClip?[] _question1ClueAudio = [], _question2ClueAudio = [], _question3ClueAudio = [];
    internal AudioClip? _singularWrong, _pluralWrong;

    UnderstandingContextData _dataset = new();
    AudioClip?[][] _questionClueAudios = [];

    /// <summary>The sentence as things show it that have a gap for the word.</summary>
    public string GappedSentence => (_fsm.Get<string>("Data/Sentence 1") ?? "").Replace(Blank, "…", StringComparison.Ordinal);

    /// <summary>
    /// How many answers there are: for each question the word, and in each of the two sentences around it a word that helped.
    /// </summary>
    public int AnswersInAll => _dataset.QuestionData.Length * (1 + ClueGroups);

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _dataset.QuestionData[turn - 1].Place;

    /// <summary>Reads a dataset. They have numbers from 1 on, and places from 0 on.</summary>
    public void Begin(int dataset) => ParseJSON(dataset - 1);

    /// <param name="datasetNum">From 0 on.</param>
    public void ParseJSON(int datasetNum)
    {
        var data = (JSONHelper.Read(_json.Text)?["Datasets"] as JsonArray)?.ElementAtOrDefault(datasetNum);
        if (data == null) Log.Error($"'{_json.Name}' has no dataset at {datasetNum}.");
        _dataset = data == null ? new() : JsonRecord.Read<UnderstandingContextData>(data);
        _fsm.Set("Data/Question Count", _dataset.QuestionData.Length);
    }

    /// <param name="questionNum">From 0 on.</param>
    public void SetupQuestion(int questionNum)
    {
        var question = _dataset.QuestionData[questionNum];
        question.Sentence = question.WithGap;
        if (question.Sentence.StartsWith('_')) question.Words = Array.ConvertAll(question.Words, UppercaseFirstLetter);
        _fsm.Set("Data/Sentence 1", Blanks.Replace(question.Sentence, Blank));
        for (var i = 0; i < 2; i++) _fsm.Set($"Data/Sentence {i + 2}", question.Context.ElementAtOrDefault(i) ?? "");
        for (var i = 0; i < 3; i++) _fsm.Set($"Data/Option {i + 1}", question.Words.ElementAtOrDefault(i) ?? "");
        var clips = _questionClueAudios.ElementAtOrDefault(questionNum) ?? [];
        foreach (var (i, clues) in CluesNodeToArrays(question.Clues).Index())
        {
            _fsm.Set($"Data/Clue {i + 1}", clues);
            _fsm.Set($"Data/Clue {i + 1} Audio", clips.Skip(i * ClipsOfGroup).Take(ClipsOfGroup).ToArray());
            _fsm.Set($"Data/Clue {i + 1} Wrong Audio", clues.Length > 1 ? _pluralWrong : _singularWrong);
        }
    }

    /// <param name="clues">The variable with the words that help.</param>
    /// <returns>The word itself if it is one of them, or else the first.</returns>
    public string RightOf(string[] clues, string word) => word.IsAmong(clues) ? word : clues.FirstOrDefault() ?? "";

    /// <summary>All clues of a sentence as they can be tapped there.</summary>
    public string[] WordsToTap(string sentence, string[] clues) => [.. clues.SelectMany(clue => ToBeTapped(clue, sentence)).Distinct()];

    /// <summary>
    /// A clue as it can be tapped, at each of its places in a sentence: only whole words can, such as "yawns" for "yawn", or "hot dogs" for
    /// "hot dog".
    /// </summary>
    static IEnumerable<string> ToBeTapped(string clue, string sentence) => sentence.PlacesOf(clue).Select(place =>
        TextLayout.WordPattern.Matches(sentence).Where(word => word.Index < place.End.Value && word.Index + word.Length > place.Start.Value)
            .ToList() is [var first, ..] words ? sentence[first.Index..(words[^1].Index + words[^1].Length)] : clue).DefaultIfEmpty(clue);

    /// <summary>Whether a sentence has any of the words that help.</summary>
    public bool HasClue(string sentence, string[] clues) => Array.Exists(clues, clue => sentence.PlaceOf(clue) != null);

    /// <summary>The words that can be tapped in a sentence, and those of them that help.</summary>
    public string[] WordsOf(string sentence, string[] clues) => [.. sentence.WordsAround(clues).Distinct()];
    public string[] RightOnesOf(string sentence, string[] clues) => [.. WordsOf(sentence, clues).Where(word => IsAmong(clues, word))];

    public bool IsAmong(string[] clues, string word) => word.IsAmong(clues);

    /// <summary>The words of each group of clues. A group that is missing is empty.</summary>
    internal static string[][] CluesNodeToArrays(JsonArray? groups) => [.. Enumerable.Range(0, ClueGroups)
        .Select(i => (groups?.ElementAtOrDefault(i) as JsonArray ?? []).Select(word => $"{word}").ToArray())];

    internal static string UppercaseFirstLetter(string text) => text == "" ? "" : char.ToUpperInvariant(text[0]) + text[1..];

    protected override void Created() => _questionClueAudios = [_question1ClueAudio, _question2ClueAudio, _question3ClueAudio];

    [GeneratedRegex("_+")]
    private static partial Regex Blanks { get; }

    public class UnderstandingContextData
    {
        public UnderstandingContextQuestion[] QuestionData = [];
    }

    public class UnderstandingContextQuestion : IChecksItself
    {
        [Place, NonSerialized] public int Place;
        [Needed] public string Sentence = "";
        public string[] Context = [];

        /// <summary>The words to choose from; the first one is right.</summary>
        [Needed] public string[] Words = [];

        /// <summary>A list of the words that help, for each sentence of the context.</summary>
        public JsonArray? Clues;

        internal string WithGap => Gaps.Open(Sentence, Words.FirstOrDefault() ?? "", gap: "_");

        string? IChecksItself.Fault => WithGap.Contains('_') ? null : $"'{Sentence}' has no gap.";
    }
}
