namespace NV.Activities.ShadesOfMeaningPractice;

/// <summary>
/// Words between a weaker and a stronger one, each in a record, and then a passage with gaps for them, which the fourth record brings.
/// </summary>
public class ShadesOfMeaningPractice : DatasetScript<ShadesOfMeaningPractice.ShadesOfMeaningPracticeQuestionData>
{
    const int PassageRecord = 3;

    /// <summary>Its passage is asked even if it has no words.</summary>
    ShadesOfMeaningPracticeQuestionData? _last, _read;

    protected internal override string? CountVariable => null;

    /// <summary>Each gap of the passage is a question, too.</summary>
    public override int AnswersInAll => _datasetData.Length + (_last?.ClozePassage.Count(letter => letter == '…') ?? 0);

    /// <summary>How many gaps of the passage have been filled.</summary>
    public int FilledGaps { get; private set; }

    /// <summary>The sentence with the next gap.</summary>
    public string Sentence => SentencesOf(_last!.ClozePassage)[FilledGaps];

    public static string[] SentencesOf(string passage) => [.. passage.Split(". ").Select(sentence => sentence.TrimEnd('.') + ".")];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _last = _read;
        if (_datasetData is [var first, ..]) _gameplayFSM.Set("BaseWord", first.BaseWord);
        if (_last is not { } last) return;
        _gameplayFSM.Set("PassageTitle", last.PassageTitle);
        _gameplayFSM.Set("ClozePassage", last.ClozePassage);
        _gameplayFSM.Set<string[]>("ClozePassageOptions", [last.Options1, last.Options2, last.Options3, last.Options4]);
    }

    /// <summary>Gaps come after all words.</summary>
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

    protected override bool MayLack(string field) => field is not ("BaseWord" or "MixWord" or "NewWord");

    public class ShadesOfMeaningPracticeQuestionData
    {
        public string BaseWord = "";
        [Variable("MixWords", OfAll = true)] public string MixWord = "";
        [Variable("NewWords", OfAll = true)] public string NewWord = "";

        /// <summary>With '…' for each option, in their order.</summary>
        public string ClozePassage = "";
        public string Options1 = "", Options2 = "", Options3 = "", Options4 = "";
        public string PassageTitle = "";
    }
}
