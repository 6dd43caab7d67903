namespace NV.Activities.ContextoIntroduccion;

/// <summary>
/// Two passages whose clues tell what a word means, one clue in the first and two in the second; then the word is explained.
/// </summary>
public class ContextoIntroduccion : DatasetScript<QuestionData>
{
    protected internal override string? CountVariable => null;
    protected internal override int AnswersPerQuestion => 3;

    /// <summary>They have variables of other names.</summary>
    protected internal override IEnumerable<System.Reflection.FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var question, ..]) return;
        _gameplayFSM.Set<string[]>("passageTexts", [question.Passage1, question.Passage2]);
        _gameplayFSM.Set<string[]>("targetWords", [question.Passage1UnknownWord1, question.Passage2UnknownWord2]);
        _gameplayFSM.Set<string[]>("passage2ContextClues", [question.Passage2ContextClue1Text, question.Passage2ContextClue2Text]);
        _gameplayFSM.Set("passage1ContextClue", question.Passage1ContextClue1);
        _gameplayFSM.Set("question", question.TargetWordSentence);
        _gameplayFSM.Set("correctAnswer", question.TargetDefinition);
        _gameplayFSM.Set<string[]>("distractorOptions", [question.DistractorDefiniton]);
    }
}

public class QuestionData
{
    public int QuestionNumber;
    public string Passage1 = "", Passage1UnknownWord1 = "", Passage1ContextClue1 = "";
    public string Passage2 = "", Passage2UnknownWord2 = "", Passage2ContextClue1Text = "", Passage2ContextClue2Text = "";
    public string TargetWordSentence = "", TargetDefinition = "", DistractorDefiniton = "";
}
