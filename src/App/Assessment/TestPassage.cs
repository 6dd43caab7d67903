namespace NV.Activities;

/// <summary>Where a question's passage is read.</summary>
public class TestPassage : Component
{
    /// <summary>What scrolls, the page in it, and the text that each part of a passage is a copy of.</summary>
    internal SceneObject _scrollView = null!, _page = null!, _text = null!;

    public void Show(TestRunner runner) => Start(KeepPlace(runner,
        runner.SetupPassage(runner.Content.Passages.SelectMany(parts => parts), _text, _page, _scrollView)));

    /// <summary>The next question about a passage, which has a page of its own, finds it where it was read last.</summary>
    IEnumerator<Wait> KeepPlace(TestRunner runner, Routine layout)
    {
        var (text, view) = (runner.Content.PassageText, _scrollView.Get<ScrollView>()!);
        yield return layout;
        yield return Wait.Frame; // it goes to its top,
        yield return Wait.Frame; // and is there by now
        if (runner.LastRead is var (last, place) && last == text) view.VerticalPosition = place;
        view.Changed += (_, position) => runner.LastRead = (text, position.Y);
    }
}
