namespace NV.Activities.EstrategiasDeLecturaIntroduccion;

/// <summary>Introduces a way to read: what it is called, how it goes, and its colours.</summary>
public class EstrategiasDeLecturaIntroduccion
    : DatasetScript<EstrategiasDeLecturaIntroduccion.EstrategiasDeLecturaIntroduccionQuestionData>
{
    /// <summary>How many ways there are: the first of the dataset, if there is any.</summary>
    public int Ways => Math.Min(1, _datasetData.Length);

    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is [var first, ..]) _gameplayFSM.Set<Color[]>("ParticleColors", ColorSparks.Colors(first.ParticleColors));
    }

    public class EstrategiasDeLecturaIntroduccionQuestionData
    {
        public int QuestionNumber;
        [Variable(OfFirst = true)] public string? Header;
        [Needed, Variable(OfFirst = true)] public string StrategyExplanationDisplay = "";
        public string[] ParticleColors = [];
    }
}
