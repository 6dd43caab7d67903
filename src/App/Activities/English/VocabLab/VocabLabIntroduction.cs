namespace NV.Activities.VocabLabIntroduction;

/// <summary>Words to be met, each with another one that means the same, its meaning, a sentence, and something to think about.</summary>
public class VocabLabIntroduction : DatasetScript<vocablabintroductionQuestionData>
{
    /// <summary>Whether a field may be empty: all but the word may be unknown.</summary>
    protected override bool MayLack(string field) => field != nameof(vocablabintroductionQuestionData.TargetWord);
}

public class vocablabintroductionQuestionData
{
    public int QuestionNumber;
    public string TargetWord = "", Synonym = "", Definition = "", Sentence = "", Question = "";
}
