using AssetBundles;

namespace NV.Activities;

/// <summary>Shows a picture that a question names.</summary>
public class Illustration : Component
{
    internal Sprite _picture = null!;

    /// <param name="name">Without one there is none to be seen.</param>
    public IEnumerator<Wait> Show(string name)
    {
        if (name == "")
        {
            _picture.Picture = null;
            yield break;
        }
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name);
        while (!picture.IsComplete()) yield return Wait.Frame;
        _picture.Picture = picture.Result;
    }
}
