namespace NV.Activities.comprensiondelecturag3to5;

public class ComprensionDeLecturaG3to5 : BookComprehension<comprensiondelecturag3to5QuestionData>
{
    public override void SetupQuestion(int questionNumber)
    {
        base.SetupQuestion(questionNumber);
        Log.Info("question is  " + _gameplayFSM.Get<string>("question"));
    }
}

public class comprensiondelecturag3to5QuestionData : BookComprehensionQuestion
{
    public string? QuestionType;
}
