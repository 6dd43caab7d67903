namespace NV.Activities.LecturaIndependiente;

/// <summary>Questions about one text, or about two that are compared.</summary>
public class LecturaIndependiente : DatasetScript<LecturaIndependienteQuestionData>
{
    protected override bool MayLack(string field) => field.StartsWith("Passage2", StringComparison.Ordinal);
}

public class LecturaIndependienteQuestionData
{
    [Variable] public int QuestionNumber;
    [Variable] public string SkillName = "";
    [Variable("NumberOfPassages")] public int NumberofPassages;
    [Variable] public string Passage1Title = "", Passage1Text = "", Passage2Title = "", Passage2Text = "",
        QuestionText = "", TargetText = "", Distractor1Text = "", Distractor2Text = "";
}
