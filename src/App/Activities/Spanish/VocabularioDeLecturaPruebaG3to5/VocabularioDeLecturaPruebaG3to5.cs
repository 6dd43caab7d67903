namespace NV.Activities.VocabularioDeLecturaPruebaG3to5;

/// <summary>Words that are missing in a sentence, or of which another with the same meaning is asked.</summary>
public class VocabularioDeLecturaPruebaG3to5 : DatasetScript<VocabularioDeLecturaPruebaG3to5QuestionData>
{
    const string Cloze = "Cloze";

    /// <summary>
    /// What belongs into the gap: the word, or another one that means the same. A question that doesn't say which of both it is asks for
    /// the other word, if it has one.
    /// </summary>
    public string Answer(string target, string synonym, string type) =>
        synonym == "" || type.Equals(Cloze, StringComparison.OrdinalIgnoreCase) ? target : synonym;

    protected override bool MayLack(string field) => field is "TypeOfDataset" or "TypeOfQuestion" or "Synonym";
}

public class VocabularioDeLecturaPruebaG3to5QuestionData
{
    public int QuestionNumber;
    public string SkillName = "", TypeOfDataset = "", TypeOfQuestion = "", ClozePassage = "", Target = "", Synonym = "", Distractor1 = "",
        Distractor2 = "";
}
