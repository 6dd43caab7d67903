namespace NV.Activities.EscuchaYResponde;

/// <summary>Something is heard, and one of four pictures is meant.</summary>
public class EscuchaYResponde : DatasetScript<EscuchaYRespondeQuestionData>
{
    /// <summary>The dataset has sentences, and no riddles.</summary>
    public bool HasSentences => _datasetData is [{ PromptType: "oración" }, ..];
}

public class EscuchaYRespondeQuestionData
{
    public int QuestionNumber;
    public string SkillName = "";

    /// <summary>"adivinanza" for a riddle, "oración" for a sentence.</summary>
    public string PromptType = "";
    public string Prompt = "";

    /// <summary>What the pictures show; the first one is meant.</summary>
    public string Image1AltText = "", Image2AltText = "", Image3AltText = "", Image4AltText = "";
}
