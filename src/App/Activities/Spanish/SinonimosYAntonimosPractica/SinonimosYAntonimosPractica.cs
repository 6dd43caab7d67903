namespace NV.Activities.SinonimosYAntonimosPractica;

/// <summary>Words, each with one that means the same or the opposite, and two others.</summary>
public class SinonimosYAntonimosPractica : DatasetScript<SinonimosYAntonimosPracticaQuestionData>
{
    /// <summary>The part of the activity whose words are asked for here: other parts have screens of their own.</summary>
    internal const string General = "General Dataset";

    protected internal override int FirstQuestion => 0;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set<string[]>("TargetWords",
            [.. _datasetData.Where(question => question.PartOfActivity == General).Select(question => question.TargetWord)]);
    }

    /// <summary>
    /// "Kind" is 0 where a word is asked for that means the same, 1 for the opposite, 2 for one that belongs to it in a way that the data
    /// don't tell. A question that says nothing is like all others, if these agree.
    /// </summary>
    protected override void Carry(SinonimosYAntonimosPracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        int[] kinds = question.SynonymOrAntonym != "" ? [KindOf(question)]
            : [.. _datasetData.Where(other => other.SynonymOrAntonym != "").Select(KindOf).Distinct()];
        _gameplayFSM.Set("Kind", kinds is [var kind] ? kind : 2);

        static int KindOf(SinonimosYAntonimosPracticaQuestionData question) =>
            question.SynonymOrAntonym.Plain() switch { ['s', ..] => 0, ['a', ..] => 1, _ => 2 };
    }

    protected override bool MayLack(string field) => field == nameof(SinonimosYAntonimosPracticaQuestionData.SynonymOrAntonym);
}

public class SinonimosYAntonimosPracticaQuestionData
{
    [Variable] public int QuestionNumber;
    [Variable] public string SkillName = "";
    [Variable, OneOf(SinonimosYAntonimosPractica.General)] public string PartOfActivity = "";
    public string SynonymOrAntonym = "";
    [Variable] public string DisplayWord = "", TargetWord = "", Distractor1 = "", Distractor2 = "";
}
