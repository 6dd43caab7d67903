namespace NV.Activities.VocabularioAcademicoPrueba;

/// <summary>Words whose meanings the scene knows.</summary>
public class VocabularioAcademicoPrueba : DatasetScript<VocabularioAcademicoPruebaQuestionData>
{
    protected internal override int FirstQuestion => 0;
}

public class VocabularioAcademicoPruebaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", TargetWord = "";
}
