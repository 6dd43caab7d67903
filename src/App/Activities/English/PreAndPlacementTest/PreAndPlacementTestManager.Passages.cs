namespace NV.Activities.PreAndPlacementTest;

/// <summary>The passage of the present question. If two are compared, each also has a question of its own.</summary>
public partial class PreAndPlacementTestManager
{
    /// <summary>The sign between the names of two passages that are compared.</summary>
    const char BetweenIds = '/';

    public bool HasPassage() => _currentTestQuestion.PassageId != "";

    public int GetPassageWordCount() => GetPassageText().Split(' ').Length;
    public string? GetPassageMediaItem(int index) => GetPassageMediaItems().ElementAtOrDefault(index);
    public List<string> GetPassageMediaItems() => NamesOf(_currentTestQuestion.TestPassage?.MediaItems);
    public int GetTimesPassagePlayed() => _passageTimesPlayed[_currentTestQuestion.PassageId];
    public bool ShouldDisplayMultiplePassages() => GetFirstCompareContrastQuestion() != null;
    public Network.Cloud.Tests.TestSection.TestQuestion? GetFirstCompareContrastQuestion() =>
        _testSection!.TestQuestions.Find(question => question.Layout == CompareContrast);
    public string[] GetMultiplePassageTexts() => GetFirstCompareContrastQuestion()!.TestPassage!.Text.Split(TestContent.BetweenPassages);
    public List<string> GetMultiplePassageMediaItems() => NamesOf(GetFirstCompareContrastQuestion()!.TestPassage!.MediaItems);

    /// <summary>Whether the question about both passages has shown this one.</summary>
    public bool HasThisPassagePlayedBefore() => _currentQuestionNumber > 0 && GetFirstCompareContrastQuestion() is { } both
        && (both.PassageId == _currentTestQuestion.PassageId || both.PassageId.Split(BetweenIds).Contains(_currentTestQuestion.PassageId));

    public bool ScrollbarPresent(ScrollBar scrollbar) => scrollbar.IsWorking;

    public void SetupPassageText(SceneObject passageObject, SceneObject parent, SceneObject scrollView) =>
        Show(GetPassageText(), passageObject, parent, scrollView);

    /// <summary>Sets up two passages to be compared; true when the first of them is shown.</summary>
    public bool SetupMultiplePassageTexts(SceneObject passageObject, SceneObject parent, SceneObject scrollView)
    {
        var isFirst = _currentTestQuestion.Layout == CompareContrast || IsFirstOfTwo;
        Show(GetMultiplePassageTexts()[isFirst ? 0 : 1], passageObject, parent, scrollView);
        return isFirst;
    }

    public List<SceneObject> GetPassageSectionsForHighlighting(SceneObject content) =>
        [.. content.Children.Where(child => !TestContent.IsPicture(child.Name) && !child.Name.Contains("defaultText"))];

    bool IsFirstOfTwo => GetFirstCompareContrastQuestion()!.PassageId.Split(BetweenIds)[0] == _currentTestQuestion.PassageId;

    void Show(string text, SceneObject passageObject, SceneObject parent, SceneObject scrollView)
    {
        parent.Get<Column>()!.IsOn = true;
        passageObject.Get<SmartText>()!.Text = text;
        passageObject.IsActive = true;
        passageObject.LocalScale = Vector3.One;
        Start(LayoutPassage(scrollView));
    }
}
