namespace NV.Activities.PalabrasCompuestasPractica;

/// <summary>Two words that make one.</summary>
public class PalabrasCompuestasPractica : DatasetScript<PalabrasCompuestasPracticaQuestionData>
{
    /// <summary>The dataset in which the first word is written otherwise once both stand together.</summary>
    const int Football = 6;

    /// <summary>How many answers there are: each of the two words, and then the one that they make.</summary>
    public override int AnswersInAll => _datasetData.Length == 0 ? 0 : 3;

    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is [var first, ..]) _gameplayFSM.Set("firstWordTogether", dataset == Football ? "balon" : first.FirstWord);
    }
}

public class PalabrasCompuestasPracticaQuestionData
{
    [Needed, Variable("firstWord", OfFirst = true)] public string FirstWord = "";
    [Needed, Variable("secondWord", OfFirst = true)] public string SecondWord = "";
}
