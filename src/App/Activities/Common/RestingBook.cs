using System.Globalization;
using AssetBundles;
using NV.Input;

namespace NV.Activities;

/// <summary>A book that is read without any question. Something around it goes along with the pages.</summary>
public class RestingBook : Component
{
    const float WalkTime = 1.5f;

    /// <summary>How many seconds pass until the next page can be turned: the second tap of a double one comes sooner.</summary>
    internal const float TurnTime = 0.4f;

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    /// <summary>The machine of the word card. It gets an event when a word is tapped, and when the page is turned.</summary>
    internal StateMachine? _glossaryFSM;
    internal SmartText _text = null!;
    internal Sprite _picture = null!;
    internal Label _number = null!;

    /// <summary>The lights, which go on one after the other.</summary>
    internal SceneObject[] _bulbs = [];

    /// <summary>The two looks of the same thing: it sleeps until the last page is open.</summary>
    internal SceneObject? _asleep, _awake;

    /// <summary>A thing that moves on with each page, and how far it has come at the last one.</summary>
    internal SceneObject? _walker;
    internal float _way;

    string[] _pages = [], _words = [];
    int _page, _furthest, _reading; // _reading counts up when reading begins or the page is turned
    bool _isReading;
    float _start;

    /// <summary>Opens the book of a dataset; if there is none, its last page is −1.</summary>
    public void Setup(int dataset)
    {
        var book = JSONHelper.GetDatasetQuestionData<BookData>(_json.Text, dataset, _json.Name).FirstOrDefault() ?? new();
        Open(book.Pages, book.BoldWords);
    }

    /// <param name="words">These words stand out in the text.</param>
    public void Open(string[] pages, string[] words)
    {
        (_pages, _words) = (pages, words);
        _gameplayFSM.Set("Last", _pages.Length - 1);
        _gameplayFSM.Set("Steps", Math.Max(1, _pages.Length - 1));
    }

    /// <param name="page">0 is the cover.</param>
    public IEnumerator<Wait> Show(int page)
    {
        (_page, _furthest) = (page, Math.Max(_furthest, page));
        _reading++;
        if (_isReading) AudioManager.Instance?.StopAudioClipOnChannel(AudioChannel.SingleSound);
        _isReading = false;
        _glossaryFSM.Live?.Send("Turn");
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(string.Create(CultureInfo.InvariantCulture, $"page{page}"));
        while (!picture.IsComplete()) yield return Wait.Frame;
        _picture.Picture = picture.Result;
        _text.Text = _pages[page];
        foreach (var word in _words)
        {
            _text.BoldAllOccurances(word, true, null);
            if (word.Contains(' ', StringComparison.Ordinal)) _text.AddLinksToWords([word]); // is looked up as a whole
        }
        _number.Text = page > 0 ? page.ToString(CultureInfo.InvariantCulture) : "";
        var last = Math.Max(1, _pages.Length - 1);
        foreach (var (i, bulb) in _bulbs.Index()) bulb.IsActive = i < _furthest * _bulbs.Length / last;
        _asleep.Live?.IsActive = _furthest < _pages.Length - 1;
        _awake.Live?.IsActive = _furthest == _pages.Length - 1;
        if (_walker.Live is { } walker) Tween.MoveLocal(walker, Axis.X, _start + _way * _furthest / last, WalkTime).Ease(Ease.InOutSine);
        yield return Wait.Seconds(TurnTime);
    }

    /// <summary>Reads the page aloud. If the child looks up a word meanwhile, the page is read again from its beginning.</summary>
    public IEnumerator<Wait> Read()
    {
        _glossaryFSM.Live?.Send("Turn"); // its next part would cut the page short
        TakeUp();
        for (var reading = ++_reading; reading == _reading;)
        {
            _isReading = true;
            yield return Start(SpokenText.Say(_pages[_page]));
            if (reading == _reading) _isReading = false;
            if (!IsAside) yield break;
            yield return Start(WaitForCard());
        }
    }

    /// <summary>Waits until the child has had time to read the page by itself, and nobody reads the card of a word.</summary>
    public IEnumerator<Wait> LetRead()
    {
        yield return Start(LongText.LetRead(_text.Count()));
        yield return Start(WaitForCard());
    }

    /// <summary>Puts the book aside: while something else is read, a tap on the same words there must not open its word card.</summary>
    public void PutAside() => IsAside = true;

    public void TakeUp() => IsAside = false;

    bool IsAside
    {
        get => _text.Get<CuePointHighlighter>()!._isAside;
        set => _text.Get<CuePointHighlighter>()!._isAside = value;
    }

    IEnumerator<Wait> WaitForCard()
    {
        while (IsAside) yield return Wait.Frame;
    }

    protected override void Created()
    {
        _text.OnWordSelected += LookUp;
        foreach (var bulb in _bulbs) bulb.IsActive = false;
        _awake.Live?.IsActive = false;
        _start = _walker.Live?.LocalPosition.X ?? 0;
    }

    protected override void Destroyed() => _text.Live?.OnWordSelected -= LookUp;

    void LookUp(object? sender, WordInstanceArgs args)
    {
        if (_glossaryFSM.Live is not { } glossary) return;
        glossary.Set("Clicked", args.Word);
        glossary.Set("Occurrence", args.Instance);
        glossary.Set("Page", _page);
        glossary.Send("Look up");
    }

    /// <summary>The texts of a book. Its title is the first page.</summary>
    public class BookData
    {
        [Needed] public string[] Pages = [];
        public string[] BoldWords = [];

        /// <summary>The page that the data want to be read aloud by itself.</summary>
        public string? AutoReadPage;
    }
}
