namespace NV.Activities.ContextoPractica;

public class ContextoPractica : DatasetScript<ContextoPracticaQuestionData>
{
    protected internal override int AnswersPerQuestion => 2;
}

public class ContextoPracticaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", Passage = "", UnknownWord = "", Target = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

    /// <summary>The parts of the passage that tell what the word means.</summary>
    public string[] ContextClues = [];

    /// <summary>The parts of the passage that say nothing about the word.</summary>
    public string[] NoClues = [];
}
