using AssetBundles;

namespace NV.Activities;

/// <summary>A picture of a word, for whoever doesn't know it; not all words have one.</summary>
public class HelpPicture : Component
{
    const float PopTime = 0.25f;

    internal SceneObject _card = null!;
    internal Sprite _picture = null!;

    /// <param name="kind">As the dataset names it.</param>
    public IEnumerator<Wait> Show(string kind, string word)
    {
        if (kind != "picture" || word == "" || _card.IsActive) yield break;
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(word);
        while (!picture.IsComplete()) yield return Wait.Frame;
        if (!picture.Success) yield break;
        _picture.Picture = picture.Result;
        (_card.IsActive, _card.LocalScale) = (true, new(0.6f, 0.6f, 1));
        Tween.Scale(_card, 1, PopTime).Ease(Ease.OutBack);
    }

    /// <summary>Tells those who can't see the picture what it shows.</summary>
    public void Describe(string text) => _card.GetOrAdd<ScreenReaderElement>().Text = text;

    public void Hide() => _card.IsActive = false;
}
