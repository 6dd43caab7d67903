using System.Globalization;
using AssetBundles;
using NV.Input;

namespace NV.Activities.EstrategiasDeLecturaTextoPractica;

/// <summary>Some pages of a book, one at a time, each with its picture and its text.</summary>
public class BusPages : Component
{
    static readonly Color[] _helps = ["#C2410C", "#5B3FD0"];

    internal Sprite _picture = null!;
    internal LinkedPassage _text = null!;

    /// <summary>Turns to the next page, if there are several.</summary>
    internal SceneObject _turns = null!;

    (Picture? Picture, string Text)[] _pages = [];
    int _page;

    /// <summary>Whether the text stays, whatever page is seen.</summary>
    bool _hasPassage;

    protected override void Created()
    {
        _turns.Get<Control>()!.Clicked += (_, _) => Show((_page + 1) % _pages.Length);
        _turns.IsActive = false; // until there are pages
    }

    /// <param name="isImagined">The pictures come once the child has made its own.</param>
    public IEnumerator<Wait> Open(int first, int last, bool hasPassage, bool isImagined)
    {
        var bundles = AssetBundleManager.Instance!;
        var names = Enumerable.Range(first, Math.Max(1, last - first + 1))
            .Select(page => string.Create(CultureInfo.InvariantCulture, $"page{page}")).ToList();
        var pages = names.ConvertAll(name => (Picture: bundles.LoadAssetAsync<Picture>(name),
            Text: bundles.LoadAssetAsync<TextAsset>(name)));
        while (pages.Exists(page => !page.Picture.IsComplete() || !page.Text.IsComplete())) yield return Wait.Frame;
        (_pages, _hasPassage) = ([.. pages.Select(page => (page.Picture.Result, page.Text.Result.Live?.Text ?? ""))], hasPassage);
        _turns.IsActive = _pages.Length > 1;
        Show(0);
        _picture.IsOn = !isImagined;
    }

    /// <summary>Shows what the child has imagined.</summary>
    public IEnumerator<Wait> Reveal()
    {
        const float Look = 1.8f;
        if (_picture.IsOn) yield break;
        _picture.IsOn = true;
        yield return Wait.Seconds(Look);
    }

    /// <summary>Helps after a mistake: after the second one, whatever helps stands out.</summary>
    public IEnumerator<Wait> Help(int misses, string[] first, string[] second)
    {
        const float Look = 1.5f;
        if (misses < 2 || first.Length + second.Length == 0) yield break;
        var helps = first.Select(text => (text, _helps[0])).Concat(second.Select(text => (text, _helps[1]))).ToList();
        if (!_hasPassage && Array.FindIndex(_pages, page => helps.Exists(help => IsIn(page.Text, help.text))) is >= 0 and var page
            && page != _page) Show(page);
        var text = _text.Get<SmartText>()!;
        foreach (var (help, color) in helps.Where(help => IsIn(text.Text, help.text))) text.HighlightSentence(help, 0, true, color);
        yield return Wait.Seconds(Look);

        static bool IsIn(string text, string help) => text.PlaceOf(help) != null;
    }

    void Show(int page)
    {
        _page = page;
        _picture.Picture = _pages[page].Picture;
        if (!_hasPassage) _text.Show(_pages[page].Text);
    }
}
