namespace NV.Activities.WriteItOut;

/// <summary>Passages, each with something to write about it.</summary>
public class WriteItOut : DatasetScript<WriteItOutQuestionData>
{
}

public class WriteItOutQuestionData
{
    public int QuestionNumber;
    public string? PassageTitle;
    public string Passage = "", Prompt = "";
}
