using System.Globalization;
using AssetBundles;

namespace NV.Activities;

/// <summary>
/// The book that a question is about. It opens at the page that helps, and that is read: after a wrong answer, and when the child taps
/// the book's picture. Another tap closes it.
/// </summary>
public class ReferencePage : Component
{
    const float TimeToLook = 1.2f;

    internal SceneObject _page = null!;
    internal Sprite _cover = null!, _picture = null!;
    internal Label _text = null!;

    /// <summary>The elements that tell the screen reader what the place and the cover show.</summary>
    internal ScreenReaderElement _background = null!, _closed = null!;

    (int Book, int Page) _place;

    /// <summary>The name of a page's picture, text and voice.</summary>
    public static string NameOf(int book, int page) => string.Create(CultureInfo.InvariantCulture, $"book {book} page {page}");

    /// <summary>Describes the pictures for the screen reader. Without a description, it says only how the book helps.</summary>
    /// <param name="hint">How the book helps.</param>
    public void Describe(string background, string cover, string hint)
    {
        _background.Object.IsActive = background != "";
        _background.Text = background;
        if (cover + hint != "") _closed.Text = string.Join(". ", new[] { cover, hint }.Where(text => text != ""));
    }

    /// <summary>Shows the closed book that helps with another question.</summary>
    public IEnumerator<Wait> Lay(int book, int page)
    {
        _page.IsActive = false;
        _place = (book, page);
        var cover = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(NameOf(book, 0));
        while (!cover.IsComplete()) yield return Wait.Frame;
        _cover.Picture = cover.Result;
    }

    public IEnumerator<Wait> Open()
    {
        if (_page.IsActive)
        {
            Close();
            yield break;
        }
        var (bundles, name) = (AssetBundleManager.Instance!, NameOf(_place.Book, _place.Page));
        var (picture, text) = (bundles.LoadAssetAsync<Picture>(name), bundles.LoadAssetAsync<TextAsset>(name));
        while (!picture.IsComplete() || !text.IsComplete()) yield return Wait.Frame;
        if (text.Result.Live is not { } page) yield break;
        (_picture.Picture, _text.Text, _page.IsActive) = (picture.Result, page.Text, true);
        Focus.Container = _page; // keys don't get to what it covers
        var reading = Start(SpokenText.Say(name));
        while (!reading.IsDone && _page.IsActive) yield return Wait.Frame;
        for (var until = Clock.Now + TimeToLook; Clock.Now < until && _page.IsActive;) yield return Wait.Frame;
        _page.IsActive = false;
    }

    /// <summary>Opens the page after a mistake.</summary>
    public IEnumerator<Wait> Help(string hint)
    {
        yield return Start(SpokenText.Say(hint));
        if (!_page.IsActive) yield return Start(Open());
    }

    /// <summary>Waits until the child has closed the book.</summary>
    public IEnumerator<Wait> WaitUntilClosed()
    {
        while (_page.IsActive) yield return Wait.Frame;
    }

    public void Close()
    {
        _page.IsActive = false;
        AudioManager.Instance.Live?.StopAll();
    }

    protected override void Created() => _page.IsActive = false;
}
