namespace NV.Activities.PalabrasCompuestasPracticaG2;

/// <summary>Compound words: found in a sentence, parted, and explained.</summary>
public class PalabrasCompuestasPracticaG2 : DatasetScript<PalabrasCompuestasPracticaG2QuestionData>
{
    protected internal override int FirstQuestion => 0;

    /// <summary>The words of the sentence, among which the student looks for the compound one.</summary>
    public string[] SentenceWords { get; private set; } = [];

    /// <summary>Whether a word of the sentence is the one to be found.</summary>
    public bool IsTarget(string clicked) =>
        clicked.Says(_gameplayFSM.Get<string>("WordInSentence")!);

    protected override void Carry(PalabrasCompuestasPracticaG2QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var clickable = question.AlternateClickableTargetWordCase is { Length: > 0 } written ? written : question.TargetWord;
        SentenceWords = question.TargetSentence.WordsAround(clickable);
        _gameplayFSM.Set("ClickableTargetWord", clickable);
        _gameplayFSM.Set("WordInSentence", SentenceWords // where it may have a capital, or an ending
            .Where(word => word.StartsWith(clickable, StringComparison.InvariantCultureIgnoreCase)).MinBy(word => word.Length) ?? "");
        _gameplayFSM.Set("IsTargetWordPlural", question.IsTargetWordPlural == "True");
    }

    protected override bool MayLack(string field) =>
        field is nameof(PalabrasCompuestasPracticaG2QuestionData.IsTargetWordPlural) or "BaseWord1Shift" or "BaseWord2Shift"
            or "TargetGraphicDescription";
}

public class PalabrasCompuestasPracticaG2QuestionData
{
    public int QuestionNumber;
    [Variable] public string FindingSkillName = "", SplittingSkillName = "", DefiningSkillName = "";
    [Variable] public string TargetSentence = "";

    /// <summary>How the word is written in the sentence, if otherwise.</summary>
    public string? AlternateClickableTargetWordCase;
    [Variable] public string TargetWord = "";

    /// <summary>Whether the word is in the plural: "True" or nothing.</summary>
    [OneOf("True")] public string IsTargetWordPlural = "";
    [Variable] public string BaseWord1 = "", BaseWord2 = "", BaseWord1Shift = "", BaseWord2Shift = "";
    [Variable("DefinitionCorrect")] public string CorrectSentence = "";
    [Variable("DefinitionDistractors")] public string Distractor1 = "";
    [Variable("DefinitionDistractors")] public string Distractor2 = "";
    [Variable("DefinitionDistractors")] public string Distractor3 = "";
    [Variable("TargetWordGraphicDescription")] public string TargetGraphicDescription = "";
}
