using AssetBundles;

namespace NV.Activities;

/// <summary>Shows a word of a dataset by its picture, and says it. One without a picture is shown by its letters.</summary>
public class WordPicture : Component
{
    internal Sprite _picture = null!;

    /// <summary>Switched off, the word is known to whoever records answers, but not to be read.</summary>
    internal Label _word = null!;

    AudioClip? _clip;

    public string Word => _word.Text;
    public AudioClip? Clip => _clip.Live;

    public IEnumerator<Wait> Show(string word)
    {
        var bundles = AssetBundleManager.Instance!;
        var picture = bundles.LoadAssetAsync<Picture>(word);
        var clip = bundles.LoadAssetAsync<AudioClip>(word);
        while (!picture.IsComplete() || !clip.IsComplete()) yield return Wait.Frame;
        (_word.Text, _picture.Picture, _clip) = (word, picture.Result, clip.Result);
        if (!picture.Success) _word.IsOn = true;
        OnShown();
    }

    /// <summary>Says the word, to its end.</summary>
    public IEnumerator<Wait> Say()
    {
        if (AudioManager.Instance is { } audio) yield return audio.PlayAudioOnChannel(Clip, AudioChannel.SingleSound);
    }

    protected virtual void OnShown() { }
}
