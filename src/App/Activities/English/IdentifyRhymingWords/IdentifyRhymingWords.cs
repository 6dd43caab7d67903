namespace NV.Activities.IdentifyRhymingWords;

public class IdentifyRhymingWords : DatasetScript<IdentifyRhymingWordsQuestionData>;

public class IdentifyRhymingWordsQuestionData
{
    public int QuestionNumber;
    public string TargetWord = "", RhymingWord = "", Distractor1 = "", Distractor2 = "";
}
