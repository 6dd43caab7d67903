namespace NV.Activities.PreAndPlacementTest;

/// <summary>The ways in which questions are answered.</summary>
public partial class PreAndPlacementTestManager
{
    /// <summary>Records the order into which the options were put. Right is the order in which the question has them.</summary>
    public void SaveQuestionOrder(List<string> optionOrder, string timeStart, string timeComplete)
    {
        var times = new AnswerTimes(this, timeStart, timeComplete);
        if (optionOrder.Find(id => !Options.Exists(option => option.TestOptionId == id)) is { } unknown)
        {
            Log.Error($"Could not find optionId {unknown} in current test question {_currentTestQuestion.TestQuestionId}");
            return;
        }
        var isCorrect = optionOrder.SequenceEqual(GetOptionIds());
        Save(times, isCorrect, optionOrder.Select(id =>
        {
            var option = Instance(id, times, isSelected: true);
            option.IsSelected = isCorrect;
            return option;
        }));
    }

    /// <summary>The option that a touched part of a list's line belongs to.</summary>
    public string GetClickableAreaParentOption(SceneObject selectedAnswer) => selectedAnswer.GetAbove<ToggleElement>()!.Object.Name;

    internal override bool OrdersAll => true;

    internal override void SaveOrder(List<string> order, string timeStart, string timeComplete) =>
        SaveQuestionOrder(order, timeStart, timeComplete);
}
