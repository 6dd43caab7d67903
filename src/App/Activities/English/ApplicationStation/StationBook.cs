using System.Globalization;
using AssetBundles;
using NV.Activities.DecodableBooks;
using NV.Effects;
using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Activities.ApplicationStation;

/// <summary>
/// The book that the student writes about. It is an activity of its own, whose scene lies over the station from the time when the student
/// opens the book until it is closed.
/// </summary>
public class StationBook : Component
{
    /// <summary>The machine that knows which book it is.</summary>
    internal StateMachine _play = null!;

    /// <summary>What the book covers, and what closes it, which is copied into the book.</summary>
    internal SceneObject _station = null!, _close = null!;

    /// <summary>Tells that the book didn't come.</summary>
    internal AudioClip _missing = null!;

    DecodableBook? _book;
    bool _isOpen;

    /// <summary>The page at which the student has closed the book.</summary>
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
        SceneLoader.Instance!.UnloadGuest(book.Object.Scene!);
    }

    /// <summary>
    /// The whole book comes before it is opened, so that nothing can be missing in it. Without it, the answer can still be written.
    /// </summary>
    IEnumerator<Wait> Fetch()
    {
        var dataset = _play.Get<int>("BookDataset");
        var content = AssetBundleManager.Instance!.Use(Activity, dataset.ToString(CultureInfo.InvariantCulture), isOptional: true);
        Diagnostics.Instance.Live?.AddProblem(this);
        try
        {
            foreach (var wait in content.Open()) yield return wait;
            string[] bundles = [SceneLoader.GetSceneBundleFullName(Activity),
                .. DecodableBook.BundlesFor(DecodableBook.BookMode.None, dataset, SessionData.Instance.SupportLanguage)];
            if (content.HasManifest)
                foreach (var wait in content.Load(bundles)) yield return wait;
            Diagnostics.Instance.Live?.ClearProblem(this);
            if (content.IsWhole) yield return Start(Show(dataset));
            else if (_isOpen) Miss();
        }
        finally
        {
            Diagnostics.Instance.Live?.ClearProblem(this);
            content.Close();
        }
    }

    /// <summary>Tells that the book is missing, and lets the student try again.</summary>
    void Miss()
    {
        _isOpen = false;
        Keyboard?.OpenKeyboardModule(null);
        Start(SpokenText.Read((_missing, null)));
    }

    IEnumerator<Wait> Show(int dataset)
    {
        if (!_isOpen) yield break;
        var (loader, session) = (SceneLoader.Instance!, SessionData.Instance);
        var own = session.ActivitySpecificData;
        session.ActivitySpecificData = new(own) // only for the book, until it is ready
        {
            ["Mode"] = "none", ["uwirDataset"] = dataset.ToString(CultureInfo.InvariantCulture),
        };
        Scene? scene = null;
        try { yield return Start(loader.LoadGuest(Activity, dataset, guest => scene = guest)); }
        finally { session.ActivitySpecificData = own; }
        if (scene == null) yield break;
        _book = scene.Roots.Select(root => root.GetBelow<DecodableBook>()).OfType<DecodableBook>().First();
        _station.IsActive = !_isOpen;
        if (_isOpen) _book.Start(Begin(_book));
        else loader.UnloadGuest(scene);
    }

    IEnumerator<Wait> Begin(DecodableBook book)
    {
        var close = _close.Copy(book.Object);
        var leads = close.Get<PulseScale>()!;
        close.IsActive = true;
        close.Get<Clickable>()!.PointerClick += (_, _) =>
        {
            Close();
            Keyboard?.OpenKeyboardModule(null);
        };
        book.NextPageCurl.PointerClick += (_, _) => book.Start(Leaf(book, book.TurnNextPage, leads));
        book.PreviousPageCurl.PointerClick += (_, _) => book.Start(Leaf(book, book.TurnBackPage, leads));
        book._readButton!.PointerClick += (_, _) => book.Start(book.ReadPage());
        return Leaf(book, () => GoTo(book, _page), leads);
    }

    /// <param name="leads">Shows on the last page where the student goes on: back to the question.</param>
    static IEnumerator<Wait> Leaf(DecodableBook book, Func<IEnumerator<Wait>> turn, PulseScale leads)
    {
        yield return book.Start(book.InterruptReadPage());
        yield return book.Start(turn());
        book.NextTurnIndicator(true);
        book.PreviousTurnIndicator(true);
        book._readButton!.Object.IsActive = book.CurrentPageNumber > 0;
        leads.IsOn = book.IsLastPage;
    }

    static IEnumerator<Wait> GoTo(DecodableBook book, int page)
    {
        const float TurnTime = 1.1f;
        if (page == 0) yield break;
        book.TurnToPage(page, false);
        yield return Wait.Seconds(TurnTime);
    }
}
