namespace NV.Activities.ShowWhatYouKnow_Secondary;

/// <summary>Words, each with two others that don't fit its sentence.</summary>
public class ShowWhatYouKnow_Secondary : DatasetScript<ShowWhatYouKnow_Secondary.ShowWhatYouKnow_SecondaryQuestionData>
{
    public class ShowWhatYouKnow_SecondaryQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "", Distractor1 = "", Distractor2 = "";
    }
}
