namespace NV.Activities.EscuchaYResponde;

/// <summary>Something is heard, and one of up to four pictures is meant.</summary>
public class EscuchaYResponde : DatasetScript<EscuchaYRespondeQuestionData>
{
    /// <summary>Hands the question on. "Kind" is 1 for a sentence, 0 for a riddle and whatever else is heard.</summary>
    protected override void Carry(EscuchaYRespondeQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("Kind", question.PromptType.Plain().StartsWith("orac", StringComparison.Ordinal) ? 1 : 0);
    }

    protected override bool MayLack(string field) => field is "PromptType" or "Image2AltText" or "Image3AltText" or "Image4AltText";
}

public class EscuchaYRespondeQuestionData
{
    public int QuestionNumber;
    public string SkillName = "";

    /// <summary>What is heard: "adivinanza" for a riddle, "oración" for a sentence.</summary>
    public string PromptType = "";
    public string Prompt = "";

    /// <summary>What the pictures show; the first one is meant.</summary>
    public string Image1AltText = "", Image2AltText = "", Image3AltText = "", Image4AltText = "";
}
