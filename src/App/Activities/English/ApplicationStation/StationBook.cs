using System.Globalization;
using NV.Activities.DecodableBooks;
using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Activities.ApplicationStation;

/// <summary>
/// The book that the student writes about. It is an activity of its own, whose scene lies over the station from the time when the student
/// opens the book until it is closed.
/// </summary>
public class StationBook : Component
{
    /// <summary>Knows which book it is.</summary>
    internal StateMachine _play = null!;

    /// <summary>What the book covers, and what closes it, which is copied into the book.</summary>
    internal SceneObject _station = null!, _close = null!;

    DecodableBook? _book;
    bool _isOpen;

    /// <summary>Where the student has closed it.</summary>
    int _page;

    static KeyboardManager? Keyboard => NavBarManager.Instance.Live?.KeyboardManager;

    string Activity => _play.Get<string>("BookActivity") ?? "";

    public void Open()
    {
        if (_isOpen) return;
        _isOpen = true;
        Keyboard?.ResetToDefaultState();
        Start(Fetch());
    }

    public void Close()
    {
        if (!_isOpen) return;
        _isOpen = false;
        _station.IsActive = true;
        if (_book.Live is not { } book) return;
        _page = book.CurrentPageNumber;
        AudioManager.Instance.Live?.StopAll();
        Start(SceneLoader.Instance!.UnloadConflictingScenesAndBundles(Activity));
    }

    IEnumerator<Wait> Fetch()
    {
        var (loader, dataset, data) = (SceneLoader.Instance!, _play.Get<int>("BookDataset"), SessionData.Instance.ActivitySpecificData);
        (data["Mode"], data["uwirDataset"]) = ("none", dataset.ToString(CultureInfo.InvariantCulture));
        yield return Start(loader.PreloadScene(Activity, dataset, false));
        if (!_isOpen || !loader.HasContent(Activity))
        {
            loader.DropContent(Activity);
            _isOpen = false;
            yield break;
        }
        yield return Start(loader.LoadScene(Activity, true));
        _book = Scenes.Find<DecodableBook>();
        if (_book.Live is not { } book) yield break;
        _station.IsActive = !_isOpen;
        while (book is { IsDestroyed: false, _loading.IsDone: false }) yield return Wait.Frame;
        if (!_isOpen) yield return Start(loader.UnloadConflictingScenesAndBundles(Activity));
        else book.Start(Begin(book));
    }

    IEnumerator<Wait> Begin(DecodableBook book)
    {
        var close = _close.Copy(book.Object);
        close.IsActive = true;
        close.Get<Clickable>()!.PointerClick += (_, _) =>
        {
            Close();
            Keyboard?.OpenKeyboardModule(null);
        };
        book.NextPageCurl.PointerClick += (_, _) => book.Start(Leaf(book, book.TurnNextPage));
        book.PreviousPageCurl.PointerClick += (_, _) => book.Start(Leaf(book, book.TurnBackPage));
        book._readButton!.PointerClick += (_, _) => book.Start(book.ReadPage());
        return Leaf(book, () => GoTo(book, _page));
    }

    static IEnumerator<Wait> Leaf(DecodableBook book, Func<IEnumerator<Wait>> turn)
    {
        yield return book.Start(book.InterruptReadPage());
        yield return book.Start(turn());
        book.NextTurnIndicator(true);
        book.PreviousTurnIndicator(true);
        book._readButton!.Object.IsActive = book.CurrentPageNumber > 0;
    }

    static IEnumerator<Wait> GoTo(DecodableBook book, int page)
    {
        const float TurnTime = 1.1f;
        if (page == 0) yield break;
        book.TurnToPage(page, false);
        yield return Wait.Seconds(TurnTime);
    }
}
