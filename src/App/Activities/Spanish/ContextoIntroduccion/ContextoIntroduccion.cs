namespace NV.Activities.ContextoIntroduccion;

/// <summary>
/// Two passages whose clues tell what a word means, one clue in the first and two in the second, and the meanings of the second word to
/// choose from.
/// </summary>
public class ContextoIntroduccion : DatasetScript<QuestionData>
{
    protected internal override string? CountVariable => null;
    protected internal override int AnswersPerQuestion => 3;
    public override int AnswersInAll => _datasetData.Length == 0 ? 0 : AnswersPerQuestion;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        TellGaps();
    }

    protected override bool MayLack(string field) => true; // each exercise needs something else
}

public class QuestionData
{
    public int QuestionNumber;
    [Variable("passageTexts", OfFirst = true)] public string Passage1 = "", Passage2 = "";
    [Variable("targetWords", OfFirst = true)] public string Passage1UnknownWord1 = "", Passage2UnknownWord2 = "";
    [Variable("passage1ContextClue", OfFirst = true)] public string Passage1ContextClue1 = "";
    [Variable("passage2ContextClues", OfFirst = true)] public string Passage2ContextClue1Text = "", Passage2ContextClue2Text = "";
    [Variable("question", OfFirst = true)] public string TargetWordSentence = "";
    [Variable("correctAnswer", OfFirst = true)] public string TargetDefinition = "";
    public string DistractorDefiniton = "";
    [Variable("distractorOptions", OfFirst = true)] public string[] Distractors => [DistractorDefiniton];
}
