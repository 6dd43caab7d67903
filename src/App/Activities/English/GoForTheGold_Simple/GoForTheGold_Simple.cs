namespace NV.Activities.GoForTheGold_Simple;

/// <summary>The question of the gold mine alone: a word, and two that don't fit.</summary>
public class GoForTheGold_Simple : DatasetScript<GoForTheGold_Simple.GoForTheGoldQuestionData>
{
    internal StateMachine _activityFSM => _gameplayFSM;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "Number of Questions";

    public void GetQuestion(int questionNumber) => SetupQuestion(questionNumber);

    protected override void Carry(GoForTheGoldQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("json/LastQuestion", _datasetData.Length - 1);
    }

    public class GoForTheGoldQuestionData
    {
        [Variable("json/SkillName")] public string SkillName = "";
        [Variable("json/Target")] public string Target = "";
        [Variable("json/Distractor1")] public string Distractor_1 = "";
        [Variable("json/Distractor2")] public string Distractor_2 = "";
    }
}
