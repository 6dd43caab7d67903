using System.Globalization;
using AssetBundles;

namespace NV.Activities;

/// <summary>Shows pages of books, of which the scene has the pictures, each under its book's name.</summary>
public class ShownPage : Component
{
    internal Sprite _picture = null!;

    /// <summary>Shows some pages, one after the other; the last one stays.</summary>
    public IEnumerator<Wait> Turn(string book, int first, int last)
    {
        const float Look = 1.3f;
        for (var page = Math.Min(first, last); page <= last; page++)
        {
            yield return Start(Show(book, page));
            if (page < last) yield return Wait.Seconds(Look);
        }
    }

    IEnumerator<Wait> Show(string book, int page)
    {
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(string.Create(CultureInfo.InvariantCulture, $"{book} {page}"));
        while (!picture.IsComplete()) yield return Wait.Frame;
        _picture.Picture = picture.Result;
    }
}
