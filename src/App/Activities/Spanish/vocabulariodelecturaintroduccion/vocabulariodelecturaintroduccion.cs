namespace NV.Activities.vocabulariodelecturaintroduccion;

#pragma warning disable CS8981 // a name in lower case: content knows it by this one
/// <summary>Words of a book, each with its meaning and the sentence in which it stands there.</summary>
public class vocabulariodelecturaintroduccion : DatasetScript<vocabulariodelecturaintroduccionQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    protected override bool MayLack(string field) => field is "VocabularyWordwitharticle" or "Useesson";

    protected override void Carry(vocabulariodelecturaintroduccionQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("Meaning", question.Meaning);
    }
}
#pragma warning restore CS8981

public class vocabulariodelecturaintroduccionQuestionData
{
    public string VocabularyWordSpanish = "", VocabularyWordwitharticle = "";

    /// <summary>What joins the word to its meaning: "es" or "son".</summary>
    public string Useesson = "";
    public string DefinitionSpanish = "", Sentencefrombook = "";

    /// <summary>What follows when somebody has said the word.</summary>
    internal string Meaning => $"{Useesson} {DefinitionSpanish}".TrimStart();
}
