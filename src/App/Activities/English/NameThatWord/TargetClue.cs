using NV.Activities;
using NV.Engine;

/// <summary>The clue that all but names the word. Students who learn English hear it in their own language, too.</summary>
public class TargetClue : WordPicture
{
    AudioClip? _translation;

    public void Translate(AudioClip? translation) => _translation = translation;

    public override IEnumerator<Wait> Say()
    {
        if (AudioManager.Instance is { } audio && Clip is { } clip)
            yield return audio.PlayLanguageAudio([_translation], [clip], AudioChannel.SingleSound, false, null);
    }
}
