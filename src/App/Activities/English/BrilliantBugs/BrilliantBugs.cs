using System.Reflection;

namespace NV.Activities.BrilliantBugs;

/// <summary>Words and the sentences that they belong in, each at the same place of its list.</summary>
public class BrilliantBugs : DatasetScript<BrilliantBugs.BrilliantBugsData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set<string[]>("Words", [.. _datasetData.Select(question => question.TargetWord)]);
        _gameplayFSM.Set<string[]>("Sentences", [.. _datasetData.Select(question => question.TargetSentence)]);
        _gameplayFSM.Set<string[]>("Skills", [.. _datasetData.Select(question => question.SkillName)]);
    }

    public class BrilliantBugsData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "", TargetSentence = "";
    }
}
