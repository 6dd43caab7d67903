using System.Globalization;
using AssetBundles;

namespace NV.Activities.BookBreak;

/// <summary>A book that is read without any question. A bulb lights up for each page, and the cat wakes at the last one.</summary>
public class RestingBook : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!, _glossaryFSM = null!;
    internal SmartText _text = null!;
    internal Sprite _picture = null!;
    internal Label _number = null!;
    internal SceneObject[] _bulbs = [];
    internal SceneObject _asleep = null!, _awake = null!;

    string[] _pages = [], _words = [];
    int _page, _furthest;

    /// <summary>Reads a book; its glossary is an asset of the dataset.</summary>
    public IEnumerator<Wait> Setup(int dataset, BookBreak glossary)
    {
        var book = JSONHelper.GetDatasetRecord<BookData>(_json.Text, dataset);
        (_pages, _words) = (book.Pages, book.BoldWords);
        _gameplayFSM.Set("Last", _pages.Length - 1);
        var words = AssetBundleManager.Instance!.LoadAssetAsync<TextAsset>("glossary");
        while (!words.IsComplete()) yield return Wait.Frame;
        if (words.Result.Live is { } file) glossary.SetupGlossary(file);
    }

    /// <param name="page">0 is the cover.</param>
    public IEnumerator<Wait> Show(int page)
    {
        (_page, _furthest) = (page, Math.Max(_furthest, page));
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(string.Create(CultureInfo.InvariantCulture, $"page{page}"));
        while (!picture.IsComplete()) yield return Wait.Frame;
        _picture.Picture = picture.Result;
        _text.Text = _pages[page];
        foreach (var word in _words) _text.BoldAllOccurances(word, true, null);
        _number.Text = page > 0 ? page.ToString(CultureInfo.InvariantCulture) : "";
        var isRead = _furthest == _pages.Length - 1;
        foreach (var (i, bulb) in _bulbs.Index()) bulb.IsActive = i < _furthest * _bulbs.Length / (_pages.Length - 1);
        (_asleep.IsActive, _awake.IsActive) = (!isRead, isRead);
    }

    public IEnumerator<Wait> Read() => SpokenText.Say(_pages[_page]);

    protected override void Created()
    {
        _text.OnWordSelected += LookUp;
        foreach (var bulb in _bulbs) bulb.IsActive = false;
        _awake.IsActive = false;
    }

    protected override void Destroyed() => _text.Live?.OnWordSelected -= LookUp;

    void LookUp(object? sender, WordInstanceArgs args)
    {
        _glossaryFSM.Set("Clicked", args.Word);
        _glossaryFSM.Set("Occurrence", args.Instance);
        _glossaryFSM.Set("Page", _page);
        _glossaryFSM.Send("Look up");
    }

    /// <summary>The title is the first page.</summary>
    public class BookData
    {
        public string[] Pages = [], BoldWords = [];
    }
}
