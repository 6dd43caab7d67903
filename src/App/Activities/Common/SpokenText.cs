using AssetBundles;
using NV.Network.Cloud.Session;

namespace NV.Activities;

static class SpokenText
{
    /// <summary>
    /// Says a text of the dataset to its end, each paragraph by its own clip; nothing where there is none. Where it is shown, its words
    /// light up.
    /// </summary>
    /// <param name="atOnce">It takes the place of what has just begun, because it says that, too.</param>
    public static IEnumerator<Wait> Say(string text, bool atOnce = false)
    {
        var bundles = AssetBundleManager.Instance!;
        var parts = SmartText.LinesOf(text).Select(part => (Clip: bundles.LoadAssetAsync<AudioClip>(part),
            Cues: bundles.LoadAssetAsync<TextAsset>(part + ".json", supressFileNotFound: true))).ToArray();
        while (Array.Exists(parts, part => !part.Clip.IsComplete() || !part.Cues.IsComplete())) yield return Wait.Frame;
        if (atOnce) AudioManager.Instance?.StopAudioClipOnChannel(AudioChannel.SingleSound);
        foreach (var wait in Read(Array.ConvertAll(parts, part => (part.Clip.Result, part.Cues.Result))))
            yield return wait;
    }

    /// <summary>
    /// Says the parts of a text one after another, until another voice begins. What has begun in the same moment, such as the answer that
    /// the text is about, is heard out first, one after another.
    /// </summary>
    public static IEnumerator<Wait> Read(params (AudioClip? Clip, TextAsset? Cues)[] parts)
    {
        if (AudioManager.Instance is not { } audio) yield break;
        const double moment = 0.2;
        while (audio.Voice is AudioClipYieldable { Channel: AudioChannel.SingleSound, IsOver: false } before
            && Clock.Now - before.BegunAt < moment)
        {
            while (!before.IsOver) yield return Wait.Frame;
            if (before.WasCutShort) yield break;
        }
        var isFirst = true;
        foreach (var (clip, cues) in parts.Where(part => part.Clip != null))
        {
            var said = audio.GetLanguageAudioClips([], [clip], AudioChannel.SingleSound, forceL1: false);
            var marks = said.Contains(clip!) ? cues : null; // a translation has its own
            var sound = audio.PlayAudioOnChannel(said, AudioChannel.SingleSound, 1, null,
                source => CuePointManager.Instance.Live?.Setup(source, marks, isFirst), 1, true);
            yield return sound;
            if (audio.Voice is { IsOver: false } other && other != sound) yield break;
            isFirst &= marks == null; // a title lights up nothing
        }
        CuePointManager.Instance.Live?.CompletedAudio();
    }

    /// <summary>Says something that helps, also to those who learn English, in their own language, if that is Spanish.</summary>
    public static IEnumerator<Wait> Help(AudioClip? english, AudioClip? spanish)
    {
        if (AudioManager.Instance is not { } audio || english.Live is not { } clip) yield break;
        var own = SessionData.Instance.SupportLanguage == Language.Spanish ? spanish : null;
        yield return audio.PlayLanguageAudio([own], [clip], AudioChannel.SingleSound, false, null);
    }

    /// <summary>Reads the rest of a text, from a place that <see cref="CuePointManager.PlaceOf"/> gave.</summary>
    public static IEnumerator<Wait> ReadOn(AudioClip clip, TextAsset? cues, (float Time, int Marks) place)
    {
        if (AudioManager.Instance is not { } audio) yield break;
        var sound = audio.PlayAudioOnChannel(clip, AudioChannel.SingleSound, 1, null, source =>
        {
            if (source == null) return;
            source.Clip = clip; // a change of clip would begin it anew
            source.Time = place.Time;
            CuePointManager.Instance?.GoOn(source, cues, place.Marks);
        });
        yield return sound;
        if (audio.Voice is not { IsOver: false } other || other == sound) CuePointManager.Instance.Live?.CompletedAudio();
    }
}
