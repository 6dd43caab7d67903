namespace NV.Activities.VocabLabPractice;

/// <summary>Words, each with another one that means the same, and up to four that don't.</summary>
public class VocabLabPractice : DatasetScript<vocablabpracticeQuestionData>
{
    protected override bool MayLack(string field) => field.StartsWith("Distractor", StringComparison.Ordinal);
}

public class vocablabpracticeQuestionData
{
    [Variable] public string SkillName = "";
    [Variable] public int QuestionNumber;
    [Variable] public string Target = "";
    [Variable("WordDefinition")] public string WordDefinitions = "";
    [Variable] public string TargetSynonym = "";
    [Variable] public string Distractor1Synonym = "";
    [Variable] public string Distractor2Synonym = "";
    [Variable] public string Distractor3Synonym = "";
    [Variable] public string Distractor4Synonym = "";
}
