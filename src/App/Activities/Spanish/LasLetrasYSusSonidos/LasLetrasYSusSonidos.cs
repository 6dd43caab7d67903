namespace NV.Activities;

/// <summary>One letter, and a word that begins with it.</summary>
public class LasLetrasYSusSonidos : DatasetScript<LasLetrasYSusSonidos.LasLetrasYSusSonidosQuestionData>
{
    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        SetupQuestion();
    }

    public void SetupQuestion()
    {
        if (_datasetData.Length > 0) SetupQuestion(FirstQuestion);
    }

    public class LasLetrasYSusSonidosQuestionData
    {
        public string TargetLetter = "", TargetWord = "";
    }
}
