using NV.Books;

namespace NV.Actions.VorA;

/// <summary>Asks something of a built book, or tells it something. Pages count from 0 as they lie in the book.</summary>
public abstract class BookAction : OneShotAction
{
    const string MissingBook = "Invalid book prefab. Missing BookFactory script.";

    public Var<SceneObject?>? BookGameobject;

    protected abstract void Act(BookFactory book);

    protected sealed override void Act()
    {
        if (BookIn(BookGameobject) is { } book) Act(book);
    }

    /// <summary>The book on an object; the log says if there is none.</summary>
    internal static BookFactory? BookIn(Var<SceneObject?>? thing)
    {
        var book = thing?.Value?.Get<BookFactory>();
        if (book == null) Log.Warning(MissingBook);
        return book;
    }
}

/// <summary>Asks or tells something of one page: that of a number, or the one that is open.</summary>
public abstract class BookPageAction : BookAction
{
    public Var<int> PageNumber = 0;
    public Var<bool> UseCurrentPage = false;

    protected abstract void Act(BookFactory book, int page);

    protected sealed override void Act(BookFactory book) => Act(book, UseCurrentPage.Value ? book.CurrentPage : PageNumber.Value);
}

/// <summary>Lets a book do something that takes time, and waits for its end.</summary>
public abstract class BookRoutine : MachineAction
{
    public Var<SceneObject?>? BookGameobject;

    Routine? _steps;

    /// <summary>Whether what has begun is done even if its state has been left.</summary>
    protected virtual bool OutlivesState => false;

    /// <summary>The steps of the action; null if there is nothing to do.</summary>
    protected abstract IEnumerator<Wait>? StepsOf(BookFactory book);

    protected override void Enter()
    {
        if (BookAction.BookIn(BookGameobject) is { } book && StepsOf(book) is { } steps) Start(Play(book, steps));
        else Finish();
    }

    protected override void Exit()
    {
        if (!OutlivesState) _steps?.Stop();
    }

    IEnumerator<Wait> Play(BookFactory book, IEnumerator<Wait> steps)
    {
        _steps = book.Start(steps); // its own: no page stays half turned
        if (!_steps.IsDone) yield return _steps;
        Finish();
    }
}
