using AssetBundles;
using NV.Input;

namespace NV.Activities;

/// <summary>Says what stands on things, one after the other; each grows while it is heard.</summary>
public class SpokenParts : Component
{
    const float GrownScale = 1.15f, GrowTime = 0.12f;

    List<AudioClip>? _instruction;

    /// <summary>Writes on the things below a group, in their order.</summary>
    public void Write(SceneObject group, string[] texts)
    {
        foreach (var (label, text) in group.GetAllBelow<SmartText>(withInactive: true).Zip(texts)) label.SetText(text, true);
    }

    /// <summary>
    /// Waits until nobody speaks; then the things do, unless the student is sooner. From then on, a repetition of the question has it, too.
    /// </summary>
    public IEnumerator<Wait> Say(SceneObject group)
    {
        for (var silence = Start(HelpingHand.WaitForQuiet()); !silence.IsDone;)
        {
            if (Pointer.WentDown) yield break;
            yield return Wait.Frame;
        }
        var things = group.GetAllBelow<SmartText>().Where(label => label.Text != "").ToList();
        var clips = things.Select(thing => AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(thing.Text)).ToList();
        while (clips.Exists(clip => !clip.IsComplete())) yield return Wait.Frame;
        if (AudioManager.Instance is not { } audio) yield break;
        _instruction ??= audio.TimeoutAudio ?? [];
        audio.TimeoutAudio = [.. _instruction, .. clips.Select(clip => clip.Result).OfType<AudioClip>()];
        foreach (var (thing, clip) in things.Zip(clips))
        {
            var shown = thing.Object.Parent ?? thing.Object;
            _ = new Sequence { Tween.Scale(shown, GrownScale, GrowTime), Tween.Scale(shown, 1, 2 * GrowTime) };
            for (var said = audio.PlayAudioOnChannel(clip.Result, AudioChannel.SingleSound); !said.IsComplete();)
            {
                if (Pointer.WentDown) yield break;
                yield return Wait.Frame;
            }
        }
    }
}
