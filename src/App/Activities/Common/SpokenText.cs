using AssetBundles;

namespace NV.Activities;

static class SpokenText
{
    /// <summary>Says a text of the dataset to its end; nothing if there is no clip of it.</summary>
    public static IEnumerator<Wait> Say(string text)
    {
        var clip = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(text);
        while (!clip.IsComplete()) yield return Wait.Frame;
        if (clip.Result != null && AudioManager.Instance is { } audio)
            yield return audio.PlayAudioOnChannel(clip.Result, AudioChannel.SingleSound);
    }
}
