namespace NV.Activities.WordWarehouse;

/// <summary>Words, each with its meaning and two others.</summary>
public class WordWarehouse : DatasetScript<WordWarehouseQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        for (var i = 0; i < 2; i++) _gameplayFSM.Set($"Text{i + 1}", _datasetData.ElementAtOrDefault(i)?.TargetText ?? "");
    }
}

public class WordWarehouseQuestionData
{
    public int QuestionNumber;
    public string TargetText = "", TargetDefinition = "", Distractor1Definition = "", Distractor2Definition = "";
}
