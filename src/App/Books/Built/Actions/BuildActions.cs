using NV.Books;

namespace NV.Actions.VorA;

/// <summary>Has a book made from its content, and waits until it can be read.</summary>
public class BuildBook : MachineAction
{
    public Var<SceneObject?>? BookPrefab;
    public Var<int> BookNumber = 0;
    public Var<string> BookActivity = "";

    /// <summary>The words that are bold: a <see cref="BoldWordPOCO"/>.</summary>
    public Var<string> BoldJSON = "";
    [Output] public Var<SceneObject?>? Book;

    protected override void Enter()
    {
        Book?.Value = BookPrefab?.Value;
        if (BookAction.BookIn(BookPrefab) is { } book) Build(book);
        else Finish();
    }

    protected virtual void Build(BookFactory book) =>
        book.BuildBook(BookActivity.Value, BookNumber.Value, useBookGloss: false, BoldJSON.Value, Finish);
}

/// <summary>Has a book made whose corners lie elsewhere or look otherwise.</summary>
public class BuildBookModifyCurls : BuildBook
{
    public Var<Vector2>? CurlOffsets;
    public Var<Picture?>? CurlSprite;

    protected override void Build(BookFactory book)
    {
        base.Build(book);
        book.AdjustCurls(CurlOffsets?.Value ?? default, CurlSprite?.Value);
    }
}

public class SetAllPageFontSizes : BookAction
{
    public Var<float>? NewFontSize;

    protected override void Act(BookFactory book) => book.SetAllPageFontsToTheSameSize(NewFontSize?.Value ?? 0);
}

/// <summary>Lets the student touch the book, or not.</summary>
public class SetBookInteractable : BookAction
{
    public Var<bool> Interactable = true;

    protected override void Act(BookFactory book) => book.Interactable = Interactable.Value;
}

/// <summary>Lets the student touch what is on the book's pages, or not.</summary>
public class BookEnableInteraciveElements : BookAction
{
    public Var<bool> ShouldEnable = true;

    protected override void Act(BookFactory book) => book.PageElementsAreInteractive = ShouldEnable.Value;
}
