namespace NV.Activities.PalabrasCompuestasIntroduccionG2;

/// <summary>Compound words with their parts, and clues to what those mean if there are any.</summary>
public class PalabrasCompuestasIntroduccionG2 : DatasetScript<PalabrasCompuestasIntroduccionG2QuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    /// <summary>Whether there is something to tell about both parts.</summary>
    public bool HasClues { get; private set; }

    protected override void Carry(PalabrasCompuestasIntroduccionG2QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        Write("WordPart", question.WordParts);
        HasClues = question.ClueWords.Length > 1;
        if (HasClues) Write("ClueWord", question.ClueWords);
    }

    void Write(string variable, string[] pair)
    {
        _gameplayFSM.Set(variable + 1, pair[0]);
        _gameplayFSM.Set(variable + 2, pair[1]);
    }
}

public class PalabrasCompuestasIntroduccionG2QuestionData : IChecksItself
{
    [Variable] public string TargetWord = "", ContextSentence = "";
    public string[] WordParts = [], ClueWords = [];

    string? IChecksItself.Fault => WordParts.Length > 1 ? null : $"'{nameof(WordParts)}' needs two words.";
}
