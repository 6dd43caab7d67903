using NV.Input;

namespace NV.Activities.ComprensionDeLecturaPractica;

/// <summary>The text of a book to be read beside its questions, below its cover.</summary>
public class OpenBook : Component
{
    internal SmartText _title = null!;
    internal Image _cover = null!;

    /// <summary>The texts, one for each page.</summary>
    internal SmartText[] _pages = [];

    internal Color _markColor;

    /// <summary>The titles, by the number of the book.</summary>
    internal string[] _titles = [];
    internal Picture[] _covers = [];

    /// <summary>The texts of the books, with '|' between pages.</summary>
    internal string[] _texts = [];

    int _shown;

    /// <param name="book">Counted from 1.</param>
    public void Show(int book)
    {
        if (book == _shown || _texts.ElementAtOrDefault(book - 1) is not { } text) return;
        _shown = book;
        _title.Text = _titles[book - 1];
        _cover.Picture = _covers[book - 1];
        var pages = text.Split('|');
        foreach (var (i, page) in _pages.Index())
        {
            page.Object.IsActive = i < pages.Length;
            page.Text = pages.ElementAtOrDefault(i) ?? "";
        }
        Start(Begin());
    }

    /// <summary>Goes to the page with the answer, and marks it until the next question.</summary>
    /// <param name="page">0 is the cover.</param>
    public void ShowPage(int page)
    {
        Forget();
        if (_pages.ElementAtOrDefault(page - 1) is not { } shown)
        {
            Page.TextToTheTop();
            return;
        }
        shown.HighlightAll(_markColor);
        _title.Object.GetAbove<ScrollView>()!.ScrollTo(shown.RectTransform!, 0.4f);
    }

    /// <summary>Reads that page aloud, once nothing else is heard: not all can see it.</summary>
    public IEnumerator<Wait> SayPage(int page)
    {
        do yield return Wait.Frame;
        while (AudioManager.Instance is { AudioPlaying: true });
        yield return Start(SpokenText.Say(_texts.ElementAtOrDefault(_shown - 1)?.Split('|').ElementAtOrDefault(page - 1) ?? ""));
    }

    public void Forget()
    {
        foreach (var page in _pages) page.UnHighlight(HighlightType.Color);
    }

    UIScrollViewHelper Page => _title.Object.GetAbove<UIScrollViewHelper>()!;

    IEnumerator<Wait> Begin()
    {
        yield return Wait.Frame;
        Page.Setup(0);
    }
}
