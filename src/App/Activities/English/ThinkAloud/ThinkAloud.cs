namespace NV.Activities.ThinkAloud;

/// <summary>Questions about books to which there are many answers.</summary>
public class ThinkAloud : DatasetScript<ThinkAloud.ThinkAloudQuestionData>
{
    public class ThinkAloudQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", BookQuestion = "";
    }
}
