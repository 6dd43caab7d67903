using AssetBundles;
using NV.Common;

namespace NV.Activities.PreAndPlacementTest;

/// <summary>The passage of the present question. Of two that are compared, each has a question of its own besides.</summary>
public partial class PreAndPlacementTestManager
{
    /// <summary>Between the parts of a passage, which stand one below the other.</summary>
    const string Inline = "[INLINE]";

    /// <summary>Between two passages that are compared, and between their names.</summary>
    const char BetweenPassages = '|', BetweenIds = '/';

    /// <summary>The part of a passage that is the name of a picture.</summary>
    const string Illustration = "_illustration";

    int _activeAsyncCalls;

    public bool HasPassage() => _currentTestQuestion.PassageId != "";

    public string GetPassageText()
    {
        var text = _currentTestQuestion.TestPassage?.Text ?? "";
        return text.EndsWith('\n') ? text : text + "\n";
    }

    public int GetPassageWordCount() => GetPassageText().Split(' ').Length;
    public string? GetPassageMediaItem(int index) => GetPassageMediaItems().ElementAtOrDefault(index);
    public List<string> GetPassageMediaItems() => NamesOf(_currentTestQuestion.TestPassage?.MediaItems);
    public int GetTimesPassagePlayed() => _passageTimesPlayed[_currentTestQuestion.PassageId];
    public bool PassageHasInlineGraphics() => GetPassageText().Contains(Inline);
    public bool ShouldDisplayMultiplePassages() => GetFirstCompareContrastQuestion() != null;
    public Network.Cloud.Tests.TestSection.TestQuestion? GetFirstCompareContrastQuestion() =>
        _testSection!.TestQuestions.Find(question => question.Layout == CompareContrast);
    public string[] GetMultiplePassageTexts() => GetFirstCompareContrastQuestion()!.TestPassage!.Text.Split(BetweenPassages);
    public List<string> GetMultiplePassageMediaItems() => NamesOf(GetFirstCompareContrastQuestion()!.TestPassage!.MediaItems);

    /// <summary>The question about both passages has shown this one.</summary>
    public bool HasThisPassagePlayedBefore() => _currentQuestionNumber > 0 && GetFirstCompareContrastQuestion() is { } both
        && (both.PassageId == _currentTestQuestion.PassageId || both.PassageId.Split(BetweenIds).Contains(_currentTestQuestion.PassageId));

    public bool ScrollbarPresent(ScrollBar scrollbar) => scrollbar.IsWorking;

    public void SetupPassageText(SceneObject passageObject, SceneObject parent, SceneObject scrollView) =>
        Show(GetPassageText(), passageObject, parent, scrollView);

    /// <summary>True when the first of the two passages is shown.</summary>
    public bool SetupMultiplePassageTexts(SceneObject passageObject, SceneObject parent, SceneObject scrollView)
    {
        var isFirst = _currentTestQuestion.Layout == CompareContrast
            || GetFirstCompareContrastQuestion()!.PassageId.Split(BetweenIds)[0] == _currentTestQuestion.PassageId;
        Show(GetMultiplePassageTexts()[isFirst ? 0 : 1], passageObject, parent, scrollView);
        return isFirst;
    }

    /// <summary>Makes a text or picture of each part. Only the objects named "default…" stay from before.</summary>
    public void SetupPassageWithInlineGraphics(SceneObject passageObject, SceneObject parent, SceneObject scrollView)
    {
        foreach (var child in parent.Children.Where(child => !child.Name.Contains(NoOption)).ToList()) child.Destroy();
        parent.Get<Column>()!.IsOn = true;
        foreach (var (i, part) in GetPassageText().Replace(Inline, "|").Split('|').Index())
        {
            SceneObject section;
            if (part.Contains(Illustration))
            {
                section = parent.Add(new(part) { new Rectangle(), new Image() });
                Start(Illustrate(section.Get<Image>()!, part));
            }
            else
            {
                section = passageObject.Copy(parent);
                section.Name = "passageSection" + i;
                section.Get<Label>()!.Color = Color.Black;
                section.Get<SmartText>()!.Text = part;
            }
            section.IsActive = true;
            section.LocalScale = Vector3.One;
        }
        Start(LayoutPassage(scrollView));
    }

    public List<SceneObject> GetPassageSectionsForHighlighting(SceneObject content) =>
        [.. content.Children.Where(child => !child.Name.Contains(Illustration) && !child.Name.Contains("defaultText"))];

    /// <summary>Makes the page as long as the passage, once all of it is there.</summary>
    public IEnumerator<Wait> LayoutPassage(SceneObject scrollView)
    {
        do yield return Wait.Frame;
        while (_activeAsyncCalls > 0);
        var helper = scrollView.Get<UIScrollViewHelper>()!;
        helper.IsOn = true;
        yield return Wait.Frame;
        helper.Setup(0);
    }

    void Show(string text, SceneObject passageObject, SceneObject parent, SceneObject scrollView)
    {
        parent.Get<Column>()!.IsOn = true;
        passageObject.Get<SmartText>()!.Text = text;
        passageObject.IsActive = true;
        passageObject.LocalScale = Vector3.One;
        Start(LayoutPassage(scrollView));
    }

    IEnumerator<Wait> Illustrate(Image image, string name)
    {
        _activeAsyncCalls++;
        try
        {
            var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name.Trim());
            while (!picture.IsComplete()) yield return Wait.Frame;
            if (image.IsDestroyed) yield break;
            image.Picture = picture.Result;
            image.SetNativeSize();
        }
        finally { _activeAsyncCalls--; }
    }
}
