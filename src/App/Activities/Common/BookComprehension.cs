using System.Globalization;
using NV.Input;

namespace NV.Activities;

/// <summary>
/// Questions about a book that the child has read before. Each has a page that helps. What a question doesn't say about the book is taken
/// from the first question.
/// </summary>
public abstract class BookComprehension<T> : DatasetScript<T> where T : BookComprehensionQuestion, new()
{
    /// <summary>A machine with a board of answers, which other scenes have, too.</summary>
    internal StateMachine _multChoiceNoImage = null!;

    protected T[] _orderedData = [];

    protected internal override int FirstQuestion => 0;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _orderedData = [.. _datasetData.OrderBy(question => question.QuestionNumber)];
        if (_orderedData is [var first, ..]) _gameplayFSM.Set("bookType", first.Bookshelf ?? "");
    }

    /// <summary>Lets the reader of the screen come to the answers that can still be chosen, or to none.</summary>
    public void SetAccessibilityOnOPtions(SceneObject OptionParent, bool isEnable)
    {
        var (buttons, options) = (OptionParent.GetAllBelow<AccessibleButton_3D>(), OptionParent.GetAllBelow<Clickable>());
        foreach (var (button, option) in buttons.Zip(options).Take(OptionParent.Children.Count)) button.IsOn = isEnable && option.IsOn;
    }

    public void RemoveAccessibility(SceneObject obj) => obj.Get<AccessibleButton_3D>()?.Destroy();
    public void AddAccessibility(SceneObject obj) => obj.Add(new AccessibleButton_3D());

    public void ClickableStateOnOption(SceneObject obj, bool isEnable)
    {
        foreach (var option in obj.Children) option.Get<BoxCollider>()?.IsOn = isEnable;
    }

    protected override void Carry(T question, int questionNumber)
    {
        var first = _datasetData[0];
        question.BackgroundAltText ??= first.BackgroundAltText;
        question.BookCoverAltText ??= first.BookCoverAltText;
        question.Bookshelf ??= first.Bookshelf;
        question.BookNumber ??= first.BookNumber;
        base.Carry(question, questionNumber);
        Write("pageToShowForIncorrect", PageOf(question));
        _multChoiceNoImage.Set("correctAnswer", question.Correct);
        _multChoiceNoImage.Set<string[]>("distractors", [question.Distractor1, question.Distractor2]);
    }

    protected override bool MayLack(string field) => field.EndsWith("AltText", StringComparison.Ordinal);

    /// <summary>The page that helps with this very question.</summary>
    static int PageOf(T question)
    {
        if (int.TryParse(question.ReferencePageNumber, CultureInfo.InvariantCulture, out var page)) return page;
        Log.Error($"ReferencePageNumber '{question.ReferencePageNumber}' not valid. Setting ReferencePageNumber to 1. Please fix data in the LUT");
        return 1;
    }
}

public class BookComprehensionQuestion
{
    [Variable] public int QuestionNumber;
    [Variable("skillName"), Variable] public string SkillName = "";
    [Variable] public string? BackgroundAltText, BookCoverAltText, Bookshelf;
    [Variable(IsNumber = true)] public string? BookNumber;
    [Variable("question"), Variable] public string Question = "";
    [Variable] public string Correct = "", Distractor1 = "", Distractor2 = "", StrategyHintAltText = "";
    [Variable] public string? ReferencePageNumber;
}
