namespace NV.Activities.VocalesPractica;

/// <summary>Words in which a vowel is missing.</summary>
public class VocalesPractica : DatasetScript<VocalesPractica.vocalespracticaQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    public class vocalespracticaQuestionData
    {
        public int QuestionNumber;
        [Variable] public string SkillName = "", Word = "", TargetVowel = "";
    }
}
