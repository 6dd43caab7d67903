namespace NV.Activities.vocabularioacademicopractica;

/// <summary>Spanish words with their meanings, and the English ones among which the same is found.</summary>
public class VocabularioAcademicoPractica : DatasetScript<vocabularioacademicopracticaQuestionData>;

public class vocabularioacademicopracticaQuestionData
{
    public string SkillName = "", TargetWord = "", Translation = "", Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";
    public string? Definition;
}
