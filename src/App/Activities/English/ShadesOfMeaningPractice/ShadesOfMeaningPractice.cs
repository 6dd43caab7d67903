namespace NV.Activities.ShadesOfMeaningPractice;

/// <summary>
/// Words between a weaker and a stronger one, each in a record, and then a passage with gaps for them, which the fourth record brings.
/// </summary>
public class ShadesOfMeaningPractice : DatasetScript<ShadesOfMeaningPractice.ShadesOfMeaningPracticeQuestionData>
{
    const int PassageRecord = 3;

    /// <summary>The record with the passage, as it is asked and as it was read: it is asked even if it has no words.</summary>
    ShadesOfMeaningPracticeQuestionData? _last, _read;

    /// <summary>The passage with '…' for each word that is asked for, and these words, in their order.</summary>
    string _passage = "";
    string[] _options = [];

    protected internal override string? CountVariable => null;

    /// <summary>How many answers there are: each gap of the passage is a question, too.</summary>
    public override int AnswersInAll => _datasetData.Length + Math.Min(_passage.Count('…'.Equals), _options.Length);

    /// <summary>How many gaps of the passage have been filled.</summary>
    public int FilledGaps { get; private set; }

    /// <summary>The sentence with the next gap.</summary>
    public string Sentence => SentencesOf(_passage)[FilledGaps];

    /// <summary>The sentence around each gap of a passage.</summary>
    public static string[] SentencesOf(string passage) => [.. passage.Replace('…', '_').Sentences().Select(place => passage[place])
        .SelectMany(sentence => Enumerable.Repeat(sentence, sentence.Count('…'.Equals)))];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _last = _read;
        if (_datasetData is [var first, ..]) _gameplayFSM.Set("BaseWord", first.BaseWord);
        if (_last is not { } last) return;
        _gameplayFSM.Set("PassageTitle", last.PassageTitle);
        (_passage, _options) = Gapped(last.ClozePassage, [last.Options1, last.Options2, last.Options3, last.Options4]);
        _gameplayFSM.Set("ClozePassage", _passage);
        _gameplayFSM.Set<string[]>("ClozePassageOptions", [.. _options]);
    }

    /// <summary>Sets a question up; gaps come after all words.</summary>
    public override void SetupQuestion(int questionNumber)
    {
        var isGap = questionNumber > _datasetData.Length;
        _gameplayFSM.Set("Kind", isGap ? 1 : 0);
        if (isGap) FilledGaps = questionNumber - _datasetData.Length - 1;
        else base.SetupQuestion(questionNumber);
    }

    protected override IEnumerable<ShadesOfMeaningPracticeQuestionData> Read(int dataset)
    {
        var records = base.Read(dataset).ToList();
        _read = records.ElementAtOrDefault(PassageRecord);
        return records;
    }

    /// <summary>A passage that has no gaps loses its words, which are asked for in the order in which they stand there.</summary>
    static (string Passage, string[] Options) Gapped(string passage, string[] options)
    {
        var gapped = Gaps.Open(passage);
        if (gapped.Contains('…')) return (gapped, options);
        string[] words = [.. options.Where(word => word != "" && Gaps.Without(passage, word, "_") != passage)
            .OrderBy(word => Gaps.Without(passage, word, "_").IndexOf('_'))];
        return (words.Aggregate(passage, (text, word) => Gaps.Without(text, word, "…")), [.. words.Union(options)]);
    }

    protected override bool MayLack(string field) => field is not ("BaseWord" or "MixWord" or "NewWord");

    public class ShadesOfMeaningPracticeQuestionData
    {
        public string BaseWord = "";
        [Variable("MixWords", OfAll = true)] public string MixWord = "";
        [Variable("NewWords", OfAll = true)] public string NewWord = "";

        /// <summary>The passage, with '…' for each option, in their order.</summary>
        public string ClozePassage = "";
        public string Options1 = "", Options2 = "", Options3 = "", Options4 = "";
        public string PassageTitle = "";
    }
}
