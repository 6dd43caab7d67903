namespace NV.Activities.WordATron;

/// <summary>Words with their meanings, sentences that use them right and wrong, and things that go with them.</summary>
public class WordATron : DatasetScript<WordATron.wordatronQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "NumberOfRounds";

    bool _dataInitialized;

    /// <summary>Reads the rounds, the first time only.</summary>
    public bool LoadDatasetData(int dataset)
    {
        if (!_dataInitialized) SetupDataset(dataset);
        return _dataInitialized = true;
    }

    /// <summary>A sentence as the screen reader says it, with "blank" for a gap.</summary>
    public string GetScreenReaderCorrectIncorrectSentence(string Sentence)
    {
        var gap = Sentence.IndexOf('_', StringComparison.Ordinal);
        var rest = Sentence.Replace("_", "", StringComparison.Ordinal);
        return gap < 0 ? rest : rest.Insert(gap, "blank");
    }

    /// <summary>Sentences are shown and said with "…" for their gap.</summary>
    protected override void Carry(wordatronQuestionData question, int questionNumber)
    {
        question.CorrectSentence = question.CorrectSentence.Replace('_', '…');
        question.IncorrectSentence = question.IncorrectSentence.Replace('_', '…');
        base.Carry(question, questionNumber);
    }

    protected override bool MayLack(string field) => field is not (nameof(wordatronQuestionData.TargetWord) or "Definition");

    public class wordatronQuestionData
    {
        public string TargetType = "";
        public int QuestionNumber;
        public string TargetWord = "", Definition = "", TargetillustrationAltText = "", DefinitionIllustrationFilename = "";

        /// <summary>With "_" for the word.</summary>
        public string CorrectSentence = "", IncorrectSentence = "";

        public string Correct1 = "", Correct2 = "", Correct1_AltText = "", Correct2_AltText = "", Correct1AudioFilename = "";
        public string Distracter1 = "", Distracter2 = "", Distractor1_AltText = "", Distractor2_AltText = "";
    }
}
