namespace NV.Activities.SinonimosYAntonimosPractica;

/// <summary>Words, each with one that means the same or the opposite, and two others.</summary>
public class SinonimosYAntonimosPractica : DatasetScript<SinonimosYAntonimosPracticaQuestionData>
{
    /// <summary>What isn't of this part has a screen of its own.</summary>
    const string General = "General Dataset";

    /// <summary>The dataset asks for opposites.</summary>
    public bool AreOpposites => _datasetData is [{ SynonymOrAntonym: "antonym" }, ..];

    protected internal override int FirstQuestion => 0;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set<string[]>("TargetWords",
            [.. _datasetData.Where(question => question.PartOfActivity == General).Select(question => question.TargetWord)]);
    }
}

public class SinonimosYAntonimosPracticaQuestionData
{
    [Variable] public int QuestionNumber;
    [Variable] public string SkillName = "", PartOfActivity = "";
    public string SynonymOrAntonym = "";
    [Variable] public string DisplayWord = "", TargetWord = "", Distractor1 = "", Distractor2 = "";
}
