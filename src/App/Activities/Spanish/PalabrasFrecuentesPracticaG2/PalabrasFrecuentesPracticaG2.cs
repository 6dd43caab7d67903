namespace NV.Activities.PalabrasFrecuentesPracticaG2;

/// <summary>Words that are heard, each among others.</summary>
public class PalabrasFrecuentesPracticaG2 : DatasetScript<QuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        List<string> words = [.. question.Distractor, question.Target];
        words.Shuffle();
        _gameplayFSM.Set("Words", words.ToArray());
    }
}

public class QuestionData
{
    public int QuestionNumber;
    [Variable("Skillname")] public string SkillName = "";
    [Variable] public string Target = "";
    public List<string> Distractor = [];
}
