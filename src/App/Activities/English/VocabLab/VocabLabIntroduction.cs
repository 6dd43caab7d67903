namespace NV.Activities.VocabLabIntroduction;

/// <summary>Words to be met, each with another one that means the same, its meaning, a sentence, and something to think about.</summary>
public class VocabLabIntroduction : DatasetScript<vocablabintroductionQuestionData>
{
    /// <summary>What else there is to know about it may be less than that.</summary>
    protected override bool MayLack(string field) => field != nameof(vocablabintroductionQuestionData.TargetWord);
}

public class vocablabintroductionQuestionData
{
    public int QuestionNumber;
    public string TargetWord = "", Synonym = "", Definition = "", Sentence = "", Question = "";
}
