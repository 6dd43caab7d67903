namespace NV.Activities;

/// <summary>Where a question's passage is read.</summary>
public class TestPassage : Component
{
    /// <summary>What scrolls, the page in it, and the text that each part of a passage is a copy of.</summary>
    internal SceneObject _scrollView = null!, _page = null!, _text = null!;

    public void Show(TestRunner runner) =>
        runner.SetupPassage(runner.Content.Passages.SelectMany(parts => parts), _text, _page, _scrollView);
}
