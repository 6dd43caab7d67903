using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Network.Cloud.Session;

/// <summary>
/// The picture of the word, and what all but names it. Children who learn English hear that in their own language, too, if there is such a
/// clue.
/// </summary>
public class TargetClue : WordPicture
{
    AudioClip? _own, _taught;

    /// <param name="own">In Spanish.</param>
    /// <param name="taught">In English.</param>
    public void Take(AudioClip? own, AudioClip? taught) =>
        (_own, _taught) = (SessionData.Instance.SupportLanguage == Language.Spanish ? own : null, taught);

    public override IEnumerator<Wait> Say()
    {
        if (AudioManager.Instance is { } audio && _taught.Live is { } clip)
            yield return audio.PlayLanguageAudio([_own], [clip], AudioChannel.SingleSound, false, null);
    }
}
