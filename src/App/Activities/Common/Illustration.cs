using AssetBundles;

namespace NV.Activities;

/// <summary>Shows a picture that a question names.</summary>
public class Illustration : Component
{
    internal Sprite _picture = null!;

    public IEnumerator<Wait> Show(string name)
    {
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name);
        while (!picture.IsComplete()) yield return Wait.Frame;
        _picture.Picture = picture.Result;
    }
}
