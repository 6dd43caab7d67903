namespace NV.Activities.CoolCars;

public class CoolCars : DatasetScript<coolcarsQuestionData>;

public class coolcarsQuestionData
{
    public string SkillName = "";
    public int QuestionNumber;
    public string TargetWord = "", Distractor1 = "", Distractor2 = "", MediaType = "";
}
