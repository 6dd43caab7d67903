namespace NV.Activities.SinonimosYAntonimosPractica;

/// <summary>Words, each with one that means the same or the opposite, and two others.</summary>
public class SinonimosYAntonimosPractica : DatasetScript<SinonimosYAntonimosPracticaQuestionData>
{
    /// <summary>What isn't of this part has a screen of its own.</summary>
    const string General = "General Dataset";

    protected internal override int FirstQuestion => 0;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set<string[]>("TargetWords",
            [.. _datasetData.Where(question => question.PartOfActivity == General).Select(question => question.TargetWord)]);
    }

    /// <summary>
    /// "Kind" is 1 where the opposite is asked for, 0 for a word that means the same. A question that doesn't say it is like all others, if
    /// these agree.
    /// </summary>
    protected override void Carry(SinonimosYAntonimosPracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        string[] kinds = question.SynonymOrAntonym != "" ? [question.SynonymOrAntonym]
            : [.. _datasetData.Select(other => other.SynonymOrAntonym).Where(kind => kind != "").Distinct()];
        LacksText |= kinds.Length != 1;
        _gameplayFSM.Set("Kind", kinds.FirstOrDefault("").StartsWith("ant", StringComparison.OrdinalIgnoreCase) ? 1 : 0);
    }
}

public class SinonimosYAntonimosPracticaQuestionData
{
    [Variable] public int QuestionNumber;
    [Variable] public string SkillName = "", PartOfActivity = "";
    public string SynonymOrAntonym = "";
    [Variable] public string DisplayWord = "", TargetWord = "", Distractor1 = "", Distractor2 = "";
}
