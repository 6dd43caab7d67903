namespace NV.Activities.recognizeeverydaywords;

/// <summary>Everyday words, each with its picture and two others, and what those who can't see the pictures are told about them.</summary>
public class RecognizeEverydayWords : DatasetScript<RecognizeEverydayWords.recognizeeverydaywordsQuestionData>
{
    protected internal override string? CountVariable => "Number Of Questions";

    public class recognizeeverydaywordsQuestionData
    {
        public int QuestionNumber;
        [Variable] public string SkillName = "";
        [Variable("SkillNameSummary")] public string? SummarySkill;
        [Variable] public string? TargetWordAltText;
        [Variable] public string Distractor1AltText = "";
        [Variable] public string Distractor2AltText = "";
        [Variable] public string TargetAnimName = "";
        [Variable] public string Distractor1AnimName = "";
        [Variable] public string Distractor2AnimName = "";
    }
}
