using System.Globalization;
using AssetBundles;
using NV.Effects;
using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Activities.DecodableBooks;

/// <summary>
/// A book that is made of its document: a cover, which stands in the scene, and pages with texts and pictures that can be touched. The
/// state machine beside it turns its pages, lets it read, and shows the corners by which the student can turn them.
/// </summary>
public partial class DecodableBookBase : Component
{
    const float DesignWidth = 800, TextHeight = 200;

    /// <summary>The number of the dataset, which comes from the session.</summary>
    public int Dataset;

    internal Clickable NextPageCurl, PreviousPageCurl;

    /// <summary>A copy of the corner, which blinks along.</summary>
    internal SceneObject? _nextPageCurlSpriteCopy;

    /// <summary>Lets the open page be read aloud.</summary>
    internal Clickable? _readButton;

    internal SmartText _pageNumber;

    /// <summary>The picture on the cover, whose page is its parent.</summary>
    internal Image _titlePageImage;

    /// <summary>Pictures on the cover that are read aloud, too. Those without a picture are hidden.</summary>
    internal NVButton _titlePageTitle, _titlePageAuthor, _titlePageIllustrator;

    internal Template _pagePrefab, _textPrefab;

    /// <summary>The document, unless the book fetches one.</summary>
    internal TextAsset? _json;

    internal WaitForLoading _loading;

    /// <summary>The template for pictures that say their word; only with it, pages can have them.</summary>
    public Template? HotspotPrefab;

    /// <summary>Notes when the pages are swept, so that they turn; it lies behind them.</summary>
    public SceneObject? SwipeDetector;

    protected readonly SessionData _sessionData = SessionData.Instance;
    protected readonly List<DecodablePage> _pages = [];
    protected readonly List<FindWordInstruction> _findWordInstruction = [];
    protected BookSegment _segment = BookSegment.Full;
    protected int _highestCompletedPage = -1, _proggressElement;
    protected BooksPOCO POCO = new();

    StateMachine _fsm = null!;
    List<BookStep> _steps = [];
    List<string> _stretchWords = [];
    float _bookScale = 1;

    /// <summary>The number of the page that is open; 0 is the cover.</summary>
    public int CurrentPageNumber { get; private set; }

    public int MidSegment { get; private set; }
    public int EndSegment { get; private set; }

    /// <summary>Whether it is made of the letters that the student has learnt; otherwise it has a glossary.</summary>
    public bool Decodable => Dataset < FirstReadable;

    /// <summary>The first dataset whose book has a glossary, as all after it have.</summary>
    internal const int FirstReadable = 1000;

    public DecodablePage CurrentPage => _pages[CurrentPageNumber];
    public int WordsOnPage => CurrentPage.WordsOnPage;
    public bool CompletedCurrentPage => _highestCompletedPage >= CurrentPageNumber;

    /// <summary>All that there is to do in the part that is read, in order.</summary>
    public IReadOnlyList<BookStep> Steps => _steps;

    public int NumberOfSteps => _steps.Count;

    /// <summary>How many steps the student has come to.</summary>
    public virtual int CurrentStep => StepOn(CurrentPageNumber);

    /// <summary>Where the part that is read begins.</summary>
    public int StartPage { get; private set; }

    /// <summary>Whether the present page is the last one of the part that is read.</summary>
    public virtual bool IsLastPage => CurrentPageNumber >= LastPage;

    /// <summary>How many pages there are without the cover.</summary>
    public virtual int NumberOfPages => _pages.Count - 1;

    /// <summary>The first text of the open page.</summary>
    public SmartText GetFirstTextBox() => CurrentPage.TextBoxes[0].BoxSmartText;

    public SceneObject GetFirstTextBoxOnPage() => GetFirstTextBox().Object;

    public int NumberOf(DecodablePage page) => _pages.IndexOf(page);

    public void SendFsmEvent(string eventName) => _fsm.Send(eventName);

    /// <summary>Builds the book. Without a document that can be read there is none, and the student is told.</summary>
    public IEnumerator<Wait> Setup()
    {
        _fsm = Get<StateMachine>()!;
        Dataset = GetDataSet();
        _pages.Add(_titlePageImage.Object.GetAbove<DecodablePage>()!);
        PreviousTurnIndicator(false);
        NextTurnIndicator(false);

        foreach (var wait in LoadAdditionalBundles()) yield return wait;
        foreach (var wait in GetPOCO()) yield return wait;
        (MidSegment, EndSegment) = (POCO.MidStartPage, POCO.EndStartPage);
        var hasSegment = _sessionData.ActivitySpecificData.TryGetValue("Segment", out var segment);
        if (hasSegment) ChooseSegment(segment!);
        if (POCO.Phrases.Count > 0) _fsm.Set<string[]>("Phrases", [.. POCO.Phrases]);
        _stretchWords = POCO.StretchWords;

        if (_titlePageImage.Picture is { } cover) _bookScale = DesignWidth / (cover.Size.X * cover.PixelsPerUnit);
        LoadButtonImages(_titlePageTitle, POCO.TitleLoc.Position);
        LoadButtonImages(_titlePageAuthor, POCO.AuthorLoc.Position);
        LoadButtonImages(_titlePageIllustrator, POCO.IllustratorLoc.Position);
        AditionalSetup();

        var pages = POCO.Pages.OrderBy(static page => page.PageNumber).ToList();
        var pictures = pages.Select((_, i) => AssetBundleManager.Instance!.LoadAssetAsync<Picture>(NameOf(i + 1))).ToList();
        for (var i = 0; i < pages.Count; i++)
        {
            while (!pictures[i].IsComplete()) yield return Wait.Frame;
            Build(pages[i], pictures[i].Result);
        }
        (StartPage, var end) = Bounds();
        _steps = [.. StepsBetween(Math.Max(StartPage, 1), end)];
        if (hasSegment) _fsm.Set("StartPage", StartPage);

        CurrentPage.Object.IsActive = true;
        PreviousPageCurl.Object.IsActive = false;
        if (SwipeDetector.Live is { } swipes)
        {
            Object.Add(swipes);
            swipes.Index = 0;
            Follow(swipes.Get<SwipeInput>());
        }
        _loading.IsDone = true;
    }

    /// <summary>Stores how far the student has come.</summary>
    public void SetHighestCompletedPage(int value) => _highestCompletedPage = Math.Clamp(value, -1, NumberOfPages);

    protected virtual IEnumerator<Wait> LoadAdditionalBundles()
    {
        yield return Wait.Frame;
    }

    protected virtual IEnumerator<Wait> GetPOCO()
    {
        Read(_json);
        yield return Wait.Frame;
    }

    /// <summary>The steps of some pages: one for each page.</summary>
    protected virtual IEnumerable<BookStep> StepsBetween(int firstPage, int lastPage) =>
        Enumerable.Range(firstPage, Math.Max(lastPage - firstPage + 1, 0)).Select(static page => new BookStep(page));

    protected int LastPage => _steps.Count > 0 ? _steps[^1].Page : 0;

    /// <summary>The number of the step, from 1, at which a page is open.</summary>
    protected int StepOn(int page) => _steps.Count(step => step.Page <= page);

    protected virtual int GetDataSet() => _sessionData.DataSetNum;

    protected virtual void PostProcessTextBox(SmartText smrtText, int pageNumber) { }

    protected virtual void AditionalSetup() { }

    /// <summary>Reads the document. Nobody waits for a book that will never be there, and nobody has read it either.</summary>
    protected void Read(TextAsset? document)
    {
        try
        {
            POCO = JSONHelper.Read<BooksPOCO>(document.Live?.Text ?? throw new InvalidDataException("There is none."),
                pieces: nameof(TextBox.Lines));
        }
        catch (Exception exception) when (exception is System.Text.Json.JsonException or InvalidDataException)
        {
            _loading.IsDone = true;
            _fsm.IsOn = false;
            GlobalEventManager.Instance.Live?.Activities.Fail($"The book {Dataset} can't be read: {exception.Message}", isMissing: false);
            throw;
        }
    }

    void ChooseSegment(string segment)
    {
        _segment = segment switch
        {
            nameof(BookSegment.Pre) => BookSegment.Pre,
            nameof(BookSegment.Mid) => BookSegment.Mid,
            nameof(BookSegment.End) => BookSegment.End,
            nameof(BookSegment.Full) => BookSegment.Full,
            _ => BookSegment.Invalid,
        };
        if (_segment == BookSegment.Invalid) Log.Warning("BookSegment was Invalid or undefined!");
        Singleton<ActivityTroubleshootingData>.Instance.Add("Book Segment:", _segment.ToString());
    }

    /// <summary>The first and the last page of the part that is read. A book without parts is read as a whole.</summary>
    (int Start, int End) Bounds()
    {
        var last = _pages.Count - 1;
        var (start, end) = _segment switch
        {
            BookSegment.Pre => (0, MidSegment),
            BookSegment.Mid => (MidSegment, EndSegment),
            BookSegment.End => (EndSegment, last),
            _ => (0, last),
        };
        return end > 0 && start <= end && end <= last ? (start, end) : (0, last);
    }

    void LoadButtonImages(NVButton button, Vector2 position)
    {
        if (button.Get<Image>() is not { Picture: not null } image)
        {
            button.Object.IsActive = false;
            return;
        }
        button.Object.IsActive = true;
        image.SetNativeSize();
        var place = button.Object.Rectangle!;
        place.Pivot = new(0, 1);
        place.Size *= _bookScale;
        place.AnchoredPosition = position * _bookScale;
        button.Get<AutoAdjustCollider>()?.CropCollider();
    }

    void Build(PagePOCO document, Picture? picture)
    {
        var number = _pages.Count;
        var thing = _pagePrefab.Place(Object, name: NameOf(number));
        thing.Index = 0;
        var page = thing.Get<DecodablePage>()!;
        _pages.Add(page);
        foreach (var task in document.FindWordInstruction)
        {
            task.Page = number;
            _findWordInstruction.Add(task);
        }
        page._bgImage.Picture = picture;
        var boxes = document.TextBoxes.OrderBy(static box => box.BoxNumber).Select((box, i) => Build(box, page, number, i + 1)).ToList();
        if (HotspotPrefab != null)
        {
            page._bgImage.IsOn = false;
            PlacePicture(page, picture);
            foreach (var (i, spot) in document.HotSpots.Index()) Start(PlaceHotSpot(page, spot, i + 1));
        }
        page.Init(this, boxes);
        thing.IsActive = false;
    }

    DecodablePage.TextBox Build(TextBox document, DecodablePage page, int pageNumber, int number)
    {
        var thing = _textPrefab.Place(page.TextSide, name: string.Create(CultureInfo.InvariantCulture, $"Page{pageNumber}_Box{number}"));
        var place = document.Location.Position;
        thing.Rectangle!.Size = new(document.Width > 0 ? document.Width : DesignWidth - Math.Min(2 * document.Location.X, 400), TextHeight);
        thing.Rectangle.AnchoredPosition = place;
        thing.LocalPosition = thing.LocalPosition with { Z = -6 };

        var text = thing.Get<SmartText>()!;
        if (document.FontSize > 0) text.FontSize = document.FontSize;
        text.FontSize -= 2;
        text.HighlightColor = document.HighlightColor.ToColor();
        text.FontColor = document.TextColor.ToColor();
        text.Text = document.Text.ClickableDigitGroups();
        PostProcessTextBox(text, pageNumber);
        Follow(thing.Get<SwipeInput>()); // what begins on a word doesn't reach the pages

        var box = new DecodablePage.TextBox(page, text,
            [.. document.Lines.OrderBy(static line => line.LineNumber).Select(static line => line.Text)]);
        box.AlternativeAudio.AddRange(POCO.IndividualWordCases.Where(other => other.Page == pageNumber)
            .Select(static other => (new DecodablePage.WordInstance(other.Word, other.Instance - 1), other.AlternateFilename)));
        return box;
    }

    static string NameOf(int page) => string.Create(CultureInfo.InvariantCulture, $"page{page}");
}
