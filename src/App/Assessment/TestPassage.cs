using NV.Activities.PreAndPlacementTest;

namespace NV.Activities;

/// <summary>Where a question's passage is read.</summary>
public class TestPassage : Component
{
    /// <summary>What scrolls, the page in it, and the text that each part of a passage is a copy of.</summary>
    internal SceneObject _scrollView = null!, _page = null!, _text = null!;

    public void Show(TestRunner runner)
    {
        if (runner is not PreAndPlacementTestManager test)
        {
            if (runner.PassageHasInlineGraphics())
            {
                _text.IsActive = false;
                runner.SetupPassageWithInlineGraphics(_text, _page, _scrollView);
                return;
            }
            _text.Get<SmartText>()!.Text = runner.Question.TestPassage?.Text ?? "";
            _text.IsActive = true;
            return;
        }
        if (!test.HasPassage()) return;
        var pair = test.GetFirstCompareContrastQuestion();
        if (test.Question == pair || test.PassageHasInlineGraphics()) test.SetupPassageWithInlineGraphics(_text, _page, _scrollView);
        else if (test.HasThisPassagePlayedBefore()) test.SetupMultiplePassageTexts(_text, _page, _scrollView);
        else test.SetupPassageText(_text, _page, _scrollView);
    }
}
