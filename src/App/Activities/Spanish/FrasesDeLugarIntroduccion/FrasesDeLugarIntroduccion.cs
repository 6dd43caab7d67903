namespace NV.Activities.FrasesDeLugarIntroduccion;

/// <summary>Phrases of place: each is shown, and in the end all are looked at again.</summary>
public class FrasesDeLugarIntroduccion : DatasetScript<QuestionData>
{
    public void SetupReview() => _gameplayFSM.Set("ReviewTexts", _datasetData.Select(question => question.ReviewText).ToArray());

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
