namespace NV.Activities.NameThatWordRefresh;

/// <summary>Words to be found again among three others.</summary>
public class NameThatWordRefresh : DatasetScript<NameThatWordRefresh.QuestionData>
{
    public class QuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", Target = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";
    }
}
