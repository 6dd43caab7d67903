namespace NV.Activities.EstrategiasTexto;

/// <summary>Tells which page of a book is read aloud by itself.</summary>
public class EstrategiasTexto : DatasetScript<EstrategiasTexto.EstrategiasTextoQuestionData>
{
    const int None = -1;

    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set("AutoReadPage", int.TryParse(_datasetData.FirstOrDefault()?.AutoReadPage, out var page) ? page : None);
    }

    public class EstrategiasTextoQuestionData
    {
        public string? AutoReadPage;
    }
}
