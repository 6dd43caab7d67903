using NV.Activities.DecodableBooks;
using NV.Network.Cloud.Session;

namespace NV.Activities.UnderstandWhatIRead;

/// <summary>
/// Questions about a book of pages, which is read on a tablet beside them: before, while or after it is read. A wrong answer leads back to
/// the lines that tell more.
/// </summary>
public class UnderstandWhatIRead : Component
{
    const string Book = "DecodableBooks";

    internal StateMachine _gameplayFsm = null!;
    internal TextAsset _json = null!;

    /// <summary>Where the middle of the book's play area is, and how large it is seen.</summary>
    internal SceneObject _tablet = null!;

    internal PageStrip _pageButtons = null!;
    internal WaitForLoading _loading = null!;

    /// <summary>What is said before a page is read again.</summary>
    internal AudioClip _readPage = null!, _readPages = null!, _lookAtCover = null!;

    UWIRDatasetData _data = new();
    UWIRQuestionData[] _questions = [];
    UWIRQuestionData _question = new();
    BookSegment _segment;
    DecodableBook? _book;

    /// <summary>The last page that can be opened in this part of the book; 0 if all can.</summary>
    int _pageNumberLimit;

    /// <summary>Finds out what is asked in this part of the book.</summary>
    public void Setup(int dataset)
    {
        _data = JSONHelper.GetDatasetRecord<UWIRDatasetData>(_json.Text, dataset);
        if (!Enum.TryParse(SessionData.Instance.ActivitySpecificData.GetValueOrDefault("Segment"), ignoreCase: true, out _segment)
            || _segment == BookSegment.Invalid)
            _segment = BookSegment.Full;
        Singleton<ActivityTroubleshootingData>.Instance.Add("UWIR Segment:", _segment.ToString());
        _questions = _segment switch
        {
            BookSegment.Pre => _data.PreQuestions, BookSegment.Mid => _data.MidQuestions, BookSegment.End => _data.EndQuestions,
            _ => _data.Questions,
        };
        _gameplayFsm.Set("numQuestions", _questions.Length);
        _gameplayFsm.Set("isGuess", _segment == BookSegment.Pre ? 1 : 0);
    }

    /// <summary>Brings the book, and lays it on the tablet.</summary>
    public IEnumerator<Wait> LoadBook()
    {
        var data = SessionData.Instance.ActivitySpecificData;
        (data["Mode"], data["Segment"]) = (nameof(DecodableBook.BookMode.None), _segment.ToString());
        data["uwirDataset"] = string.Create(null, $"{_data.BookNum}");
        Scene? scene = null;
        yield return Start(SceneLoader.Instance!.LoadGuest(Book, _data.BookNum, guest => scene = guest));
        if (scene == null) yield break;
        foreach (var root in scene.Roots) root.IsActive = root.GetBelow<DecodableBook>() is { } book && (_book = book) == book;
        var canvas = _book!.Object.Parent!;
        canvas.Position = _tablet.Position;
        canvas.LocalScale *= _tablet.LocalScale;
        _book.LieFlat();
        _book._readButton!.PointerClick += (_, _) => _book.Start(_book.ReadPage());

        _pageNumberLimit = _segment switch { BookSegment.Pre => _book.MidSegment, BookSegment.Mid => _book.EndSegment, _ => 0 };
        _pageButtons.Build(_book.NumberOfPages);
        _pageButtons.Chosen += PageTurn;
        ResetPageButtons();
        PageTurn(_segment == BookSegment.End ? 0 : _book.StartPage);
        _loading.IsDone = true;
    }

    /// <param name="questionNumber">From 0 on.</param>
    public void SetupQuestion(int questionNumber)
    {
        _question = _questions[questionNumber];
        _gameplayFsm.Set("questionText", _question.Question);
        _gameplayFsm.Set("curSkill", _question.Skill);
        var right = _segment == BookSegment.Pre ? _question.Answers.Length : 1; // who hasn't read the book yet can't be wrong
        _gameplayFsm.Set<string[]>("rightAnswers", _question.Answers[..right]);
        _gameplayFsm.Set<string[]>("wrongAnswers", _question.Answers[right..]);
        Tidy();
        ResetPageButtons();
    }

    /// <summary>Turns to the pages that tell more, where the lines are lit and read. The last of them stays open.</summary>
    public IEnumerator<Wait> LookAgain()
    {
        if (_book.Live is not { } book || _question.IncorrectPages.Length == 0) yield break;
        var pages = _question.IncorrectPages.GroupBy(place => place.PageNumber).ToList();
        _pageButtons.Allow(_ => false);
        book.GlossaryEnabled = false;
        PageTurn(pages[0].Key);
        book._readButton!.Object.IsActive = false;
        yield return AudioManager.Instance!.PlayAudioOnChannel(pages.Count > 1 ? _readPages : pages[0].Key == 0 ? _lookAtCover : _readPage,
            AudioChannel.SingleSound);
        foreach (var page in pages)
        {
            PageTurn(page.Key);
            book._readButton.Object.IsActive = false;
            if (page.Key == 0) continue;
            foreach (var place in page) yield return Start(book.ReadLineOnPage(place.Line - 1, place.Box - 1));
            foreach (var (i, place) in page.Index()) book.CurrentPage.LightLine(place.Line - 1, place.Box - 1, isFurther: i > 0);
        }
        book._readButton.Object.IsActive = book.CurrentPageNumber > 0;
        book.GlossaryEnabled = true;
        ResetPageButtons();
    }

    void ResetPageButtons() => _pageButtons.Allow(page => _pageNumberLimit == 0 || page <= _pageNumberLimit);

    /// <summary>Nobody reads, no word is lit, and no card of one is open.</summary>
    void Tidy()
    {
        if (_book.Live is not { } book) return;
        book.Start(book.InterruptReadPage());
        book.UnHighlightPage();
        if (book._glossaryManager.IsActive) book._glossaryManager.CloseGlossary();
    }

    void PageTurn(int page)
    {
        if (_book.Live is not { } book) return;
        Tidy();
        book.TurnToPage(page, false);
        book._readButton!.Object.IsActive = page > 0;
        _pageButtons.Select(page);
    }
}

public class UWIRDatasetData
{
    public UWIRQuestionData[] PreQuestions = [], MidQuestions = [], EndQuestions = [], Questions = [];

    /// <summary>The dataset of the book.</summary>
    public int BookNum;
}

public class UWIRQuestionData
{
    public string Question = "", Skill = "";

    /// <summary>The right one is the first; before the book is read, all are.</summary>
    public string[] Answers = [];

    /// <summary>Where to look again.</summary>
    public UWIRFeedbackPage[] IncorrectPages = [];
}

/// <summary>A line of the book. Boxes and lines count from 1; page 0 is the cover.</summary>
public class UWIRFeedbackPage
{
    public int PageNumber, Box, Line;
}
