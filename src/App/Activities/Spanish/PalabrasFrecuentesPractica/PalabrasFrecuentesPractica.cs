namespace NV.Activities.PalabrasFrecuentesPractica;

/// <summary>Words that are to be known at a glance, among others that look more and more like them.</summary>
public class PalabrasFrecuentesPractica : DatasetScript<PalabrasFrecuentesPracticaQuestionData>
{
    /// <summary>Shows the words before the game.</summary>
    internal StateMachine _introFSM = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _introFSM.Set<string[]>("TargetWords", [.. _datasetData.Select(question => question.TargetWord)]);
    }
}

public class PalabrasFrecuentesPracticaQuestionData
{
    public int QuestionNumber;
    [Variable("Skills", OfAll = true)] public string SkillName = "";
    public string TargetWord = "";
    [Variable] public string[] HardDistractors = [], MediumDistractors = [], EasyDistractors = [];
}
