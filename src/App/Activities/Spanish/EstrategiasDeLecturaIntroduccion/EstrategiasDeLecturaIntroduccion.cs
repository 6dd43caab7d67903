namespace NV.Activities.EstrategiasDeLecturaIntroduccion;

/// <summary>Introduces a way to read: what it is called, how it goes, and its colours.</summary>
public class EstrategiasDeLecturaIntroduccion
    : DatasetScript<EstrategiasDeLecturaIntroduccion.EstrategiasDeLecturaIntroduccionQuestionData>
{
    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is [var first, ..]) _gameplayFSM.Set<Color[]>("ParticleColors", ColorSparks.Colors(first.ParticleColors));
    }

    public class EstrategiasDeLecturaIntroduccionQuestionData
    {
        public int QuestionNumber;
        [Variable(OfFirst = true)] public string Header = "", StrategyExplanationDisplay = "";
        public string[] ParticleColors = [];
    }
}
