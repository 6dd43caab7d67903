using NV.Actions.Input;
using NV.Books;
using NV.Input;
using NVEAutomation;

namespace NV.Actions.VorA;

/// <summary>Waits for what a student does with a built book.</summary>
public abstract class BookWait : ListeningAction
{
    public Var<SceneObject?>? BookGameobject;

    BookFactory? _book;

    protected abstract void Listen(BookFactory book);
    protected abstract void StopListening(BookFactory book);

    protected sealed override bool Listen()
    {
        _book = BookAction.BookIn(BookGameobject);
        if (_book != null) Listen(_book);
        return _book != null;
    }

    protected sealed override void StopListening()
    {
        if (_book.Live is { } book) StopListening(book);
    }
}

/// <summary>Waits for a click on the page, where nothing else can be clicked.</summary>
public class BookWaitCurrentPageClick : BookWait
{
    public string? PageClicked = Transition.Finished;

    protected override void Listen(BookFactory book) => book.OnPageCurrentClicked += ScriptOnOnPageCurrentClicked;
    protected override void StopListening(BookFactory book) => book.OnPageCurrentClicked -= ScriptOnOnPageCurrentClicked;

    void ScriptOnOnPageCurrentClicked(object? sender, PointerEventArgs args) => Report(PageClicked);
}

/// <summary>Waits for a click on a word, and tells which. Both events are sent, whether it is bold or not.</summary>
public class BookWaitForWordClick : BookWait
{
    public string? BoldClicked = Transition.Finished, NotBoldClicked = Transition.Finished;
    [Output] public Var<string>? ClickedWord;
    [Output] public Var<int>? ClickedInstance, ClickedBox, ClickedPage;
    [Output] public Var<SceneObject?>? ClickedSmartTextObject;
    [Output] public Var<bool>? ClickedBold;

    protected override void Listen(BookFactory book) => book.OnTextClicked += ScriptOnOnTextClicked;
    protected override void StopListening(BookFactory book) => book.OnTextClicked -= ScriptOnOnTextClicked;

    void ScriptOnOnTextClicked(object? sender, BookTextArgs args)
    {
        ClickedWord?.Value = args.Word;
        ClickedInstance?.Value = args.Instance;
        ClickedBox?.Value = args.BoxBumber;
        ClickedPage?.Value = args.Page;
        ClickedSmartTextObject?.Value = args.SmartTextComponent.Object;
        ClickedBold?.Value = args.IsBold;
        Send(BoldClicked);
        Report(NotBoldClicked);
    }
}

/// <summary>Waits for a click on a picture, and tells which.</summary>
public class BookWaitForImageClick : BookWait
{
    public string? EventToCall = Transition.Finished;
    [Output] public Var<SceneObject?>? ImageClicked;

    List<Clickable> _tracked = [];

    protected override void Listen(BookFactory book)
    {
        book.OnImageClicked += ScriptOnOnImageClicked;
        _tracked = book.GetCurrentPageGameObject.GetAllBelow<Clickable>();
        foreach (var picture in _tracked) AutomationManager.Instance.Live?.Track(picture);
    }

    protected override void StopListening(BookFactory book)
    {
        book.OnImageClicked -= ScriptOnOnImageClicked;
        foreach (var picture in _tracked) AutomationManager.Instance.Live?.Remove(picture);
        _tracked = [];
    }

    void ScriptOnOnImageClicked(object? sender, PointerEventArgs args)
    {
        ImageClicked?.Value = (sender as Clickable)?.Object;
        Report(EventToCall);
    }
}

/// <summary>Waits until the student wants to turn a page. What follows from that is the machine's affair.</summary>
public class BookWaitForPageTurn : BookWait
{
    public string? PageForwardEvent, PagePreviousEvent;

    protected override void Listen(BookFactory book)
    {
        book.OnPageForward += ScriptOnOnPageForward;
        book.OnPagePrevious += ScriptOnOnPagePrevious;
        AutomationManager.Instance.Live?.Track(book.NextPageClickable);
    }

    protected override void StopListening(BookFactory book)
    {
        book.OnPageForward -= ScriptOnOnPageForward;
        book.OnPagePrevious -= ScriptOnOnPagePrevious;
        AutomationManager.Instance.Live?.Remove(book.NextPageClickable);
    }

    void ScriptOnOnPageForward(object? sender, EventArgs args) => Report(PageForwardEvent);
    void ScriptOnOnPagePrevious(object? sender, EventArgs args) => Report(PagePreviousEvent);
}

/// <summary>Tells the auto-player which word to click, once the book is open at its page.</summary>
public class BookAutomationWordClick : BookAction
{
    public Var<int>? CorrectPage;
    public Var<string>? CorrectWord;
    public Var<int> CorrectOccurance = 0;

    /// <summary>Where to click if there is no word.</summary>
    public Var<Vector2>? AutomationClickLocation;

    List<SmartText> _texts = [];

    protected override void Act(BookFactory book)
    {
        if (book.CurrentPage != CorrectPage?.Value) return;
        if (CorrectWord?.Value is { Length: > 0 } word)
        {
            _texts = book.Object.GetAllBelow<SmartText>();
            foreach (var text in _texts) text.TrackWordsForAutomation(word, CorrectOccurance.Value, splitWord: false);
        }
        else if (AutomationClickLocation?.Value is { } point)
            AutomationManager.Instance.Live?.Track(point, AutomationManager.ClickType.Correct);
    }

    protected override void Exit()
    {
        foreach (var text in _texts)
            if (!text.IsDestroyed) text.RemoveWordAutomationTracking();
        _texts = [];
    }
}

/// <summary>Writes into the remote log which word was clicked.</summary>
public class LogWordClicked : OneShotAction
{
    public Var<string>? Word;
    public Var<int> Instance = 0, PageNumber = 0;

    protected override void Act() => LogHandler.ForceLog(new ClickedWordLogEntry
    {
        Message = $"Clicked '{Word?.Value}' on page {PageNumber.Value}", ClickedWord = Word?.Value?.ToLowerInvariant() ?? "",
        Occurrence = Instance.Value, PageNumber = PageNumber.Value,
    });
}
