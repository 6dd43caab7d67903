namespace NV.Activities.ReadAlongComprehension;

/// <summary>Sentences about a book, in each of which a word is missing.</summary>
public class ReadAlongComprehension : DatasetScript<ReadAlongComprehension.ReadAlongComprehensionQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set("skillName", $"Book_{dataset}");
    }

    public override void SetupQuestion(int questionNumber)
    {
        if (questionNumber >= 0 && questionNumber < _datasetData.Length) base.SetupQuestion(questionNumber);
        else Log.Warning($"Unknown question number {questionNumber}");
    }

    /// <summary>The sentence with its word, which is underlined.</summary>
    public string CompletedText(int questionNumber) => Fill(questionNumber, $"<u><b>{_datasetData[questionNumber].Answer}</b></u>");

    public string ScreenReaderQuestionText(int questionNumber) => Fill(questionNumber, "Blank");

    protected override void Carry(ReadAlongComprehensionQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        Write("questionTypeA", question.QuestionType == "A");
        Write("answerCorrects", new[] { true, false, false });
        Write("questionCompleteText", CompletedText(questionNumber));
        Write("screenreaderQuestionText", ScreenReaderQuestionText(questionNumber));
        Write("gappedText", Fill(questionNumber, "…"));
    }

    protected override bool MayLack(string field) => field is not ("Question" or "Answer");

    /// <summary>A question without a blank stays as it is.</summary>
    string Fill(int questionNumber, string word)
    {
        var question = _datasetData[questionNumber].Question;
        var start = question.IndexOf('_', StringComparison.Ordinal);
        return start < 0 ? question : question.Replace("_", "", StringComparison.Ordinal).Insert(start, word);
    }

    public class ReadAlongComprehensionQuestionData
    {
        public string QuestionNumber = "", BookTitle = "", QuestionType = "";
        [Variable("questionText")] public string Question = "";
        [Variable("quoteText")] public string StoryText = "";
        [Variable("options")] public string Answer = "", Distractor1 = "", Distractor2 = "";
        public string CompleteSentence = "";
        [Variable("questionGraphicAltText")] public string QuestiongraphicAltText = "";
    }
}
