using System.Globalization;
using AssetBundles;

namespace NV.Activities;

/// <summary>Shows a page of the dataset's book: its picture and, where there is room, its text.</summary>
public class ShownPage : Component
{
    internal Sprite _picture = null!;
    internal Label? _text;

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
