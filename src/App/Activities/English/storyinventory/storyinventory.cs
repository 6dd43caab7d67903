namespace NV.Activities.storyinventory;

/// <summary>Who is in a story, where it happens, what goes wrong, and how it ends.</summary>
public class StoryInventory : BookComprehension<StoryInventory.storyinventoryQuestionData>
{
    public override void SetupQuestion(int questionNumber)
    {
        base.SetupQuestion(questionNumber);
        Log.Info("question is  " + _gameplayFSM.Get<string>("question"));
    }

    public class storyinventoryQuestionData : BookComprehensionQuestion
    {
        public string? QuestionType;
    }
}
