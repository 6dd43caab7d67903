using NV.Activities.FreeTheAliens;

/// <summary>Free the aliens that carry a Spanish letter, among two to four others.</summary>
public class RescatandoLetrasYMarcianos : AlienGame
{
    internal TextAsset _json = null!;

    RescatandoLetrasYMarcianosQuestionData _datasetData = new();

    public override void Setup(int dataset)
    {
        var questions = JSONHelper.GetDatasetQuestionData<RescatandoLetrasYMarcianosQuestionData>(_json.Text, dataset,
            nameof(RescatandoLetrasYMarcianos));
        if (questions.Count == 0) NV.Activities.BeginSteps.FailActivity();
        else _datasetData = questions[0];
        (_skill, _correctLetter) = (_datasetData.SkilltoScore, _datasetData.Targetletter);
        _gameplayFSM.Set("bool_isLetterH", _correctLetter.ToLowerInvariant() == "h");
        string[] others = [_datasetData.Distractor1, _datasetData.Distractor2, _datasetData.Distractor3, _datasetData.Distractor4];
        _letters = [.. others.Where(other => other != "").SelectMany(other => (string[])[_correctLetter, other])];
    }
}

public class RescatandoLetrasYMarcianosQuestionData : IChecksItself
{
    public int QuestionNumber;
    public string SkilltoScore = "";
    [Needed] public string Targetletter = "";
    public string Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";

    string? IChecksItself.Fault => Distractor1 + Distractor2 + Distractor3 + Distractor4 == "" ? "There is no wrong letter." : null;
}
