using NV.Books;

namespace NV.Actions.VorA;

/// <summary>Shows the corners by which the student turns the pages, where there is something to turn.</summary>
public class ShowPageCurls : BookAction
{
    public Var<bool> ShowPreviousCurl = false, ShowNextCurl = false;

    protected override void Act(BookFactory book) => book.ShowPageCurls(ShowNextCurl.Value, ShowPreviousCurl.Value);
}

/// <summary>Lets both corners pulse.</summary>
public class HighlightPageCurl : BookAction
{
    /// <summary>Have no effect.</summary>
    public Var<bool> HighlightPreviousCurl = false, HighlightNextCurl = false;

    protected override void Act(BookFactory book) => book.PulseCurls(true);
}

public class UnhighlightPageCurl : BookAction
{
    protected override void Act(BookFactory book) => book.PulseCurls(false);
}

/// <summary>Turns page after page until the book is open at one; in a comic, goes to a panel.</summary>
public class TurnToPage : BookRoutine
{
    public Var<int> PageNumber = 0;

    protected override bool OutlivesState => true;

    protected override IEnumerator<Wait> StepsOf(BookFactory book) => book.TurnToPage(PageNumber.Value);
}

/// <summary>Goes to a panel, also to the one that is being read.</summary>
public class ComicBookForcePageTurn : BookRoutine
{
    public Var<int> PageNumber = 0;

    protected override bool OutlivesState => true;

    protected override IEnumerator<Wait>? StepsOf(BookFactory book)
    {
        if (book is ComicFactory comic) return comic.ComicTurnToPage(PageNumber.Value, force: true);
        Log.Warning("Invalid book prefab. Missing ComicFactory script.");
        return null;
    }
}

/// <summary>Opens the book at a page at once, without turning others.</summary>
public class SetPage : BookAction
{
    public Var<int> PageNumber = 0;

    protected override void Act(BookFactory book) => book.SetPage(PageNumber.Value);
}
