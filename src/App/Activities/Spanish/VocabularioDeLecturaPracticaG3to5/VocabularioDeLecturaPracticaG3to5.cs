namespace NV.Activities.VocabularioDeLecturaPracticaG3to5;

/// <summary>Words, each with its picture and three others.</summary>
public class VocabularioDeLecturaPracticaG3to5 : DatasetScript<VocabularioDeLecturaPracticaG3to5QuestionData>
{
    protected override bool MayLack(string field) => field.EndsWith("AltText", StringComparison.Ordinal);
}

public class VocabularioDeLecturaPracticaG3to5QuestionData
{
    public int QuestionNumber;
    public string SkillName = "", Target = "";

    /// <summary>What the pictures show, for those who can't see them.</summary>
    public string CorrectAltText = "", Distractor1AltText = "", Distractor2AltText = "", Distractor3AltText = "";
    public string Correct = "", Distractor1 = "", Distractor2 = "", Distractor3 = "", TargetDefinition = "";
}
