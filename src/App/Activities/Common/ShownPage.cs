using System.Globalization;
using AssetBundles;

namespace NV.Activities;

/// <summary>Shows a page of the dataset's book: its picture and, where there is room, its text.</summary>
public class ShownPage : Component
{
    internal Sprite _picture = null!;
    internal Label? _text;

    /// <summary>Shows some pages, one after the other; the last one stays.</summary>
    public IEnumerator<Wait> Turn(int first, int last)
    {
        const float Look = 1.3f;
        for (var page = Math.Min(first, last); page <= last; page++)
        {
            yield return Start(Show(page));
            if (page < last) yield return Wait.Seconds(Look);
        }
    }

    public IEnumerator<Wait> Show(int page)
    {
        var name = string.Create(CultureInfo.InvariantCulture, $"page{page}");
        var bundles = AssetBundleManager.Instance!;
        var (picture, text) = (bundles.LoadAssetAsync<Picture>(name), bundles.LoadAssetAsync<TextAsset>(name));
        while (!picture.IsComplete() || !text.IsComplete()) yield return Wait.Frame;
        _picture.Picture = picture.Result;
        _text.Live?.Text = text.Result.Live?.Text ?? "";
    }
}
