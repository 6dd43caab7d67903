namespace NV.Activities.GalacticGoal_Secondary;

public class GalacticGoal_Secondary : DatasetScript<GalacticGoalQuestionData>
{
    protected override bool MayLack(string field) => field == nameof(GalacticGoalQuestionData.ReminderVideo);
}

public class GalacticGoalQuestionData
{
    public int QuestionNumber;
    public string TargetWord = "", Correct = "", Distractor1 = "", Distractor2 = "";

    /// <summary>A sentence with the word, and the same with a gap for it.</summary>
    public string FullSentence = "", ClozeSentence = "";

    public string ReminderVideo = "";

    /// <summary>The right answer with '_' for letters that are easily misspelled.</summary>
    public string SpellingGameBlanks = "";
}
