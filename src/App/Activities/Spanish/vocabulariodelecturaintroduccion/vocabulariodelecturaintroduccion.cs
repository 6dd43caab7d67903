namespace NV.Activities.vocabulariodelecturaintroduccion;

#pragma warning disable CS8981 // a name in lower case: content knows it by this one
/// <summary>Words of a book, each with its meaning and the sentence in which it stands there.</summary>
public class vocabulariodelecturaintroduccion : DatasetScript<vocabulariodelecturaintroduccionQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
}
#pragma warning restore CS8981

public class vocabulariodelecturaintroduccionQuestionData
{
    public string VocabularyWordSpanish = "", VocabularyWordwitharticle = "";

    /// <summary>"es" or "son": what joins the word to its meaning.</summary>
    public string Useesson = "";
    public string DefinitionSpanish = "", Sentencefrombook = "";
}
