namespace NV.Activities.VocabularioDeLecturaPracticaG2;

/// <summary>Words, each with its meaning and a sentence in which it is missing.</summary>
public class VocabularioDeLecturaPracticaG2 : DatasetScript<VocabularioDeLecturaPracticaG2QuestionData>;

public class VocabularioDeLecturaPracticaG2QuestionData
{
    public int QuestionNumber;
    public string SkillName = "", AccompanyingText = "", TargetWordText = "", ContextSentencefromintro = "";
}
