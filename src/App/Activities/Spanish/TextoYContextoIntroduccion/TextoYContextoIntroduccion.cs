namespace NV.Activities.TextoYContextoIntroduccion;

/// <summary>Three things of which only a part is seen.</summary>
public class TextoYContextoIntroduccion : DatasetScript<TextoYContextoIntroduccionQuestionData>
{
    /// <summary>The last dataset in which each thing is asked for twice.</summary>
    const int LastLong = 3;
    const int Things = 3;

    protected internal override string? CountVariable => null;

    /// <summary>The thing that is seen in part.</summary>
    public string ThingAt(int question) =>
        _datasetData[(question - FirstQuestion + (IsAgain(question) ? 1 : 0)) % _datasetData.Length].CloseUpOptions;

    /// <summary>What it could be: the thing and two others.</summary>
    public string[] GuessesAt(int question) => [.. AllTexts(nameof(TextoYContextoIntroduccionQuestionData.CloseUpOptions))
        .Where(thing => thing != "").Distinct(Wording.Comparer).OrderBy(thing => !thing.Says(ThingAt(question))).Take(Things)];

    /// <summary>Whether a thing has been seen whole already, and comes in another order.</summary>
    public bool IsAgain(int question) => question - FirstQuestion >= _datasetData.Length;

    public override int AnswersInAll => _areTwice ? 2 * _datasetData.Length : _datasetData.Length;

    bool _areTwice;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _areTwice = dataset <= LastLong;
        _gameplayFSM.Set("ProgressTotal", _areTwice ? 2 * Things : Things);
        var isComplete = _datasetData.Length == Things;
        if (!isComplete) Log.Warning($"Wrong number of questions for dataset [{dataset}]: {_datasetData.Length}");
        for (var i = 0; i < Things; i++) _gameplayFSM.Set($"Option{i + 1}", isComplete ? _datasetData[i].CloseUpOptions : $"Choice{i + 1}");
    }
}

public class TextoYContextoIntroduccionQuestionData
{
    public int QuestionNumber;
    [Needed] public string CloseUpOptions = "";
}
