namespace NV.Activities.VocabLabCheck;

/// <summary>Sentences that each lack one of three words.</summary>
public class VocabLabCheck : DatasetScript<vocablabcheckQuestionData>
{
    protected override bool MayLack(string field) => field == nameof(vocablabcheckQuestionData.BookIntroPhrase);
}

public class vocablabcheckQuestionData
{
    /// <summary>What the words have in common, and what a right answer counts for.</summary>
    public string TypeOfDataset = "", SkillName = "";
    public string? SkillGroup;
    public int QuestionNumber;

    /// <summary>What comes before the sentence where that isn't clear by itself.</summary>
    public string BookIntroPhrase = "";

    /// <summary>The sentence, with '…' for the word.</summary>
    public string Prompt = "";
    public string Target = "", Distractor1 = "", Distractor2 = "";
}
