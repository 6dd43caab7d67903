namespace NV.Activities.FrasesDeLugarIntroduccion;

/// <summary>Phrases of place: each is shown, and in the end all are looked at again.</summary>
public class FrasesDeLugarIntroduccion : DatasetScript<QuestionData>
{
    public void SetupReview() => _gameplayFSM.Set("ReviewTexts", _datasetData.Select(question => question.ReviewText).ToArray());

    /// <summary>Where the place stands among the scene's that the present question names; −1 if it isn't there.</summary>
    /// <param name="first">With this one begin those of the dataset's room.</param>
    public int PlaceIn(string[] places, int first, int count) => Array.FindIndex(places, first, count, place =>
        _gameplayFSM.Get<string>("ReviewText")!.Contains(place, StringComparison.OrdinalIgnoreCase));

    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("QuestionIndex", questionNumber - 1);
    }
}

public class QuestionData
{
    public int QuestionNumber;
    public string SkillName = "", ReviewText = "";
}
