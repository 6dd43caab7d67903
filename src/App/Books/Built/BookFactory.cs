using NV.Input;

namespace NV.Books;

/// <summary>
/// A book whose pages are made from a document when an activity asks for it. Pages count from 0 as they lie in the book: before the
/// cover of a double-sided one lies a blank page, which the document doesn't know.
/// </summary>
public partial class BookFactory : Component
{
    protected const string InvalidTurn = "Invalid Page Turn {0}: {1}";

    /// <summary>Where the left page of two lies.</summary>
    static readonly Vector3 DOUBLE_SIDED_LEFT_PAGE_POSITION = new(-4, 0, 0.5f);

    /// <summary>The language in which the screen reader says what is on its pages.</summary>
    internal ScreenReaderLanguages m_BookLanguage;

    internal Clickable _previousPage, _nextPage;

    /// <summary>Notes when the pages are swept; it lies behind them.</summary>
    internal SwipeInput _swipeDetector;

    internal SceneObject _pageParent, _textPrefab, _pageNumberPrefab;

    /// <summary>The corners that turn the pages.</summary>
    public SceneObject PreviousPageCurl, NextPageCurl;

    /// <summary>How many seconds a page takes to turn, and lie between two where several are turned.</summary>
    public float TurnSpeed = 1.25f, MultiPageDelay = 0.5f;

    /// <summary>Whether the books of this scene share no bundle.</summary>
    internal bool _excludeCommonBundle;

    /// <summary>A document to be tried out where no student is signed in.</summary>
    public string OverrideJson = "";

    private protected readonly List<BookPageData> _pages = [];
    private protected LotBPOCO _poco = new();
    Clickable[] _bookClickables = [];
    bool _interactable = true, _arePageElementsInteractive = true;
    int _currentPageNumber;
    Vector2 _curlOffset;

    public event EventHandler? OnPagePrevious, OnPageForward;
    public event EventHandler<PointerEventArgs>? OnPageCurrentClicked, OnImageClicked;
    public event EventHandler<ItemCreationArgs>? OnItemCreation;
    public event EventHandler<BookTextArgs>? OnTextClicked;

    public bool DoubleSided { get; private set; }
    public bool SkipCover { get; private set; }
    public Color PageNumberColor { get; private set; } = Color.Black;

    /// <summary>The corner that the auto-player clicks to turn the page.</summary>
    public Clickable NextPageClickable => _nextPage;

    /// <summary>The open page; if two are open, the right one. Setting a number without a page changes nothing.</summary>
    public int CurrentPage
    {
        get => _currentPageNumber;
        set
        {
            if (PageExists(value)) _currentPageNumber = value == 0 && _poco.DoubleSided ? 1 : value;
        }
    }

    public int NumPages => _pages.Count;
    public SceneObject GetCurrentPageGameObject => GetPage(CurrentPage).PageGameObject;

    /// <summary>Whether clicks on it are reported, and pages can be turned.</summary>
    public virtual bool Interactable
    {
        get => _interactable;
        set
        {
            _interactable = value;
            foreach (var clickable in LivingClickables) clickable.Enabled = value;
        }
    }

    /// <summary>Whether what is on the pages can be touched.</summary>
    public virtual bool PageElementsAreInteractive
    {
        get => _arePageElementsInteractive;
        set
        {
            if (_arePageElementsInteractive == value) return;
            _arePageElementsInteractive = value;
            foreach (var page in _pages)
            {
                foreach (var button in page.PageGameObject.GetAllBelow<NVButton>(withInactive: true))
                {
                    button.IsOn = value;
                    button.NormalState();
                }
                foreach (var clickable in page.PageGameObject.GetAllBelow<Clickable>(withInactive: true)) clickable.Enabled = value;
            }
        }
    }

    public bool PageExists(int page) => page >= 0 && page < _pages.Count;
    public bool IsOnLastPage() => CurrentPage >= _pages.Count - 1;
    public BookPageData GetPage(int n) => _pages[Math.Max(n, 0)];
    public SceneObject[] GetPages() => [.. _pages.Select(page => page.PageGameObject)];
    public SceneObject? GetPageImage(string imageName, int page) => GetPage(page).PageGameObject.Child(imageName);

    public void SetAllPageFontsToTheSameSize(float size)
    {
        foreach (var text in _pages.SelectMany(page => page.TextBoxes)) (text.TextComponent.AutoSize, text.FontSize) = (false, size);
    }

    /// <summary>Moves the corners apart, or together, from where the scene has them, and gives them another picture.</summary>
    public void AdjustCurls(Vector2 offset, Picture? sprite)
    {
        var way = offset - _curlOffset;
        _curlOffset = offset;
        NextPageCurl.LocalPosition += new Vector3(way, 0);
        PreviousPageCurl.LocalPosition += new Vector3(-way.X, way.Y, 0);
        if (sprite == null) return;
        foreach (var curl in (SceneObject[])[PreviousPageCurl, NextPageCurl])
        {
            curl.Get<Sprite>()?.Picture = sprite;
            if (curl.Get<NVButton>() is { } look)
                look._normalSprite = look._hoverSprite = look._pressSprite = look._selectedSprite = look._disabledSprite = sprite;
            curl.GetOrAdd<PolygonCollider>();
            curl.Get<BoxCollider>()?.Destroy();
        }
    }

    private protected IEnumerable<Clickable> LivingClickables => _bookClickables.Where(static clickable => !clickable.IsDestroyed);

    protected override void Destroyed()
    {
        StopListening();
        _content?.Close();
    }

    void Listen()
    {
        _previousPage.PointerClick += WantPrevious;
        _nextPage.PointerClick += WantNext;
        _swipeDetector.SwipeRight += WantPrevious;
        _swipeDetector.SwipeLeft += WantNext;
        _swipeDetector.Get<Clickable>()?.PointerClick += OnCurrentClicked;
        Keys.WasPressed += OnKey;
    }

    void StopListening()
    {
        _previousPage.Live?.PointerClick -= WantPrevious;
        _nextPage.Live?.PointerClick -= WantNext;
        Keys.WasPressed -= OnKey;
        if (_swipeDetector.Live is not { } swipes) return;
        swipes.SwipeRight -= WantPrevious;
        swipes.SwipeLeft -= WantNext;
        swipes.Get<Clickable>()?.PointerClick -= OnCurrentClicked;
    }

    void OnKey(KeyEvent key)
    {
        if (Clickable.InputDisabled) return;
        if (key.Key == Key.LeftArrow) WantPrevious(this, new());
        else if (key.Key == Key.RightArrow) WantNext(this, new());
    }

    void WantPrevious(object? sender, PointerEventArgs args)
    {
        if (Interactable && PreviousPageCurl.IsActive) OnPagePrevious.RaiseEvent(this, null!);
    }

    void WantNext(object? sender, PointerEventArgs args)
    {
        if (Interactable && NextPageCurl.IsActive) OnPageForward.RaiseEvent(this, null!);
    }

    void OnCurrentClicked(object? sender, PointerEventArgs args)
    {
        if (Interactable) OnPageCurrentClicked.RaiseEvent(this, args);
    }

    void OnPictureClicked(object? sender, PointerEventArgs args)
    {
        if (Interactable) OnImageClicked.RaiseEvent(sender, args);
    }

    void OnWordClicked(object? sender, WordInstanceArgs args)
    {
        if (!Interactable || sender is not SmartText text || SmartText.IsSign(args.Word)) return;
        var page = _pages.FindIndex(page => page.TextBoxes.Contains(text)); // not always the open one: two lie side by side, or all panels
        var box = GetPage(page).TextBoxes.IndexOf(text);
        OnTextClicked.RaiseEvent(text, new()
        {
            Word = args.Word, Instance = args.Instance, BoxBumber = box, Page = page, SmartTextComponent = text,
            IsBold = IsBoldedWord(args.Word, page, box, args.Instance),
        });
    }
}
