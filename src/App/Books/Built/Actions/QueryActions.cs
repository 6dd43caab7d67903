using NV.Books;

namespace NV.Actions.VorA;

public class CurrentPage : BookAction
{
    [Output] public Var<int>? PageNumber;

    protected override void Act(BookFactory book) => PageNumber?.Value = book.CurrentPage;
}

public class GetNumberOfPages : BookAction
{
    [Output] public Var<int>? NumberOfPages;

    protected override void Act(BookFactory book) => NumberOfPages?.Value = book.NumPages;
}

public class BookPageCount : BookAction
{
    [Output] public Var<int>? PageCountToSet;

    protected override void Act(BookFactory book) => PageCountToSet?.Value = book.NumPages;
}

/// <summary>Sends an event if nothing comes after the open page.</summary>
public class BookIsOnLastPage : BookAction
{
    public string? EventToCall = Transition.Finished;
    [Output] public Var<bool> IsOnLastPage = false;

    protected override void Act(BookFactory book)
    {
        IsOnLastPage.Value = book.IsOnLastPage();
        if (IsOnLastPage.Value) Send(EventToCall);
    }
}

/// <summary>Sends an event if the open page is number 0, which a double-sided book never says.</summary>
public class BookIsOnFirstPage : BookAction
{
    public string? EventToCall = Transition.Finished;
    [Output] public Var<bool> IsOnFirstPage = false;

    protected override void Act(BookFactory book)
    {
        IsOnFirstPage.Value = book.CurrentPage == 0;
        if (IsOnFirstPage.Value) Send(EventToCall);
    }
}

public class BooksIsDoubleSided : BookAction
{
    [Output] public Var<bool> IsDoubleSided = false;

    protected override void Act(BookFactory book) => IsDoubleSided.Value = book.DoubleSided;
}

public class GetBookPage : BookAction
{
    public Var<int> PageNumber = 0;
    [Output] public Var<SceneObject?>? PageGameObject;

    protected override void Act(BookFactory book) => PageGameObject?.Value = book.GetPage(PageNumber.Value).PageGameObject;
}

public class GetBookPages : BookAction
{
    [Output] public Var<SceneObject?[]>? PageArray;

    protected override void Act(BookFactory book) => PageArray?.Value = book.GetPages();
}

public class GetBookImageOnPage : BookAction
{
    public Var<int> PageNumber = 0;
    public Var<string> PageImageName = "";
    [Output] public Var<SceneObject?>? PageImage;

    protected override void Act(BookFactory book) => PageImage?.Value = book.GetPageImage(PageImageName.Value, PageNumber.Value);
}

public class GetBookTextBoxOnPage : BookAction
{
    public Var<int> PageNumber = 0, TextBoxOccurrence = 0;
    [Output] public Var<SceneObject?>? TextBox;

    protected override void Act(BookFactory book)
    {
        if (book.GetPage(PageNumber.Value).TextBoxes.ElementAtOrDefault(TextBoxOccurrence.Value) is { } text) TextBox?.Value = text.Object;
        else Log.Warning($"Text box number {TextBoxOccurrence.Value} does not exist on page {PageNumber.Value}");
    }
}

/// <summary>What is written on the pages after the cover.</summary>
public class GetBookPagesText : BookAction
{
    [Output] public Var<string[]>? BookText;

    /// <summary>Whether a text that goes on on the next page is one.</summary>
    public Var<bool> CombineContinuedPages = false;

    protected override void Act(BookFactory book) => BookText?.Value = [.. book.GetStoryText(CombineContinuedPages.Value)];
}

/// <summary>Whether somebody reads the page aloud.</summary>
public class PageHasAudio : BookAction
{
    public Var<int> PageNumber = 0;
    [Output] public Var<bool>? HasAudio;

    protected override void Act(BookFactory book) => HasAudio?.Value = book.PageHasAudio(PageNumber.Value);
}

/// <summary>How long a student takes at least and at most to read a page aloud, in seconds.</summary>
public class RecordingTime : OneShotAction
{
    const float ShortestWord = 0.1f, LongestWord = 2;

    public Var<SceneObject?>? BookGameObject;
    public Var<int> PageNumber = 0;
    [Output] public Var<float>? MinTime, MaxTime;

    protected override void Act()
    {
        if (BookAction.BookIn(BookGameObject) is not { } book) return;
        var words = book.WordsOnPage(PageNumber.Value);
        MinTime?.Value = words * ShortestWord + 1;
        MaxTime?.Value = words * LongestWord + 1;
    }
}
