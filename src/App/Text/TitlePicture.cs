using AssetBundles;

namespace NV.Common;

/// <summary>The picture of a passage beside its title, if there is one that is named after it.</summary>
public class TitlePicture : Component
{
    internal SmartText _title = null!;
    string _shown = "";

    protected override void Created() => Get<Image>()!.IsOn = false;

    /// <summary>Looks for a new title itself: not all who write one tell of it.</summary>
    protected override void Update()
    {
        if (_title.Text == _shown) return;
        _shown = _title.Text;
        Start(Show(_shown));
    }

    IEnumerator<Wait> Show(string title)
    {
        var (image, bundles) = (Get<Image>()!, AssetBundleManager.Instance!);
        image.IsOn = bundles.AssetBundleContains<Picture>(title);
        if (!image.IsOn) yield break;
        var picture = bundles.LoadAssetAsync<Picture>(title);
        while (!picture.IsComplete()) yield return Wait.Frame;
        image.Picture = picture.Result;
    }
}
