namespace NV.Activities.GalacticGoal_Secondary;

public class GalacticGoal_Secondary : DatasetScript<GalacticGoalQuestionData>
{
    /// <summary>The letters for the right answer, which is spelled in the end.</summary>
    public string[] Letters =>
        MissingLetters.Of(_gameplayFSM.Get<string>("Correct") ?? "", _gameplayFSM.Get<string>("SpellingGameBlanks") ?? "");

    protected override void Carry(GalacticGoalQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("SaidSentence", Gaps.Open(question.ClozeSentence, question.Correct));
        _gameplayFSM.Set("SpelledSentence", Gaps.Open(question.ClozeSentence, question.Correct, gap: $"<b>{question.Correct}</b>"));
    }

    /// <summary>Whether a field may be empty: a word is known without its sentence, too.</summary>
    protected override bool MayLack(string field) => field is nameof(GalacticGoalQuestionData.FullSentence)
        or nameof(GalacticGoalQuestionData.ClozeSentence) or nameof(GalacticGoalQuestionData.SpellingGameBlanks)
        or nameof(GalacticGoalQuestionData.ReminderVideo);
}

public class GalacticGoalQuestionData
{
    internal const string Gap = "___";

    public int QuestionNumber;
    public string TargetWord = "", Correct = "", Distractor1 = "", Distractor2 = "";

    /// <summary>A sentence with the word, and the same with a gap for it.</summary>
    public string FullSentence = "", ClozeSentence = "";

    public string ReminderVideo = "";

    /// <summary>The right answer with '_' for letters that are easily misspelled.</summary>
    public string SpellingGameBlanks = "";
}
