using AssetBundles;
using NV.Input;

namespace NV.Activities;

/// <summary>
/// Says what stands on things, one after the other; each grows while it is heard, also when the question is repeated. One that can be
/// touched says its part again.
/// </summary>
public class SpokenParts : Component
{
    const float GrownScale = 1.15f, GrowTime = 0.12f;

    List<AudioClip>? _instruction;
    List<(SceneObject Thing, AudioClip Clip)> _parts = [];
    readonly HashSet<Clickable> _touchable = [];
    AudioManager? _followed;
    Routine? _saying;
    int _next;

    /// <summary>Writes on the things below a group, in their order.</summary>
    public void Write(SceneObject group, string[] texts)
    {
        foreach (var (label, text) in group.GetAllBelow<SmartText>(withInactive: true).Zip(texts))
        {
            label.Object.Parent?.IsActive = true;
            label.SetText(text, true);
        }
    }

    /// <summary>Lets the things speak as soon as nobody else does, until the student has answered, whatever it taps meanwhile.</summary>
    public void Say(SceneObject group)
    {
        Stop();
        _saying = Start(SayAfterOthers(group));
    }

    public void Stop() => _saying?.Stop();

    protected override void Destroyed() => _followed.Live?.ClipPlayed -= Follow;

    IEnumerator<Wait> SayAfterOthers(SceneObject group)
    {
        yield return Start(HelpingHand.WaitForQuiet());
        var things = group.GetAllBelow<SmartText>().Where(label => label.Text != "").ToList();
        var clips = things.Select(thing => AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(thing.Text)).ToList();
        while (clips.Exists(clip => !clip.IsComplete())) yield return Wait.Frame;
        if (AudioManager.Instance is not { } audio) yield break;
        if (_followed == null) (_followed = audio).ClipPlayed += Follow;
        _parts = [.. things.Zip(clips).Where(part => part.Second.Success)
            .Select(part => (part.First.Object.Parent ?? part.First.Object, part.Second.Result!))];
        foreach (var touchable in _parts.Select(part => part.Thing.Get<Clickable>()).OfType<Clickable>())
            if (_touchable.Add(touchable)) touchable.PointerClick += SayAgain;
        _next = 0;
        _instruction ??= audio.TimeoutAudio ?? [];
        AudioClip[] spoken = [.. _parts.Select(part => part.Clip)];
        audio.TimeoutAudio = [.. _instruction, .. spoken];
        audio.PlayAudioOnChannel(spoken, AudioChannel.SingleSound, 1, null, null, 1, false);
    }

    void SayAgain(object? sender, PointerEventArgs e)
    {
        var touched = _parts.FindIndex(part => part.Thing == ((Clickable)sender!).Object);
        if (touched < 0 || AudioManager.Instance is not { } audio) return;
        _next = touched;
        audio.PlayAudioOnChannel(_parts[touched].Clip, AudioChannel.SingleSound);
    }

    /// <summary>Finds the thing whose part is heard. A word may have the same part twice, so parts are counted.</summary>
    void Follow(object? sender, ClipPlayedEventArgs played)
    {
        if (!IsHeard(_next)) _next = _next < _parts.Count && IsHeard(_next - 1) ? _next - 1 : 0; // after a pause the last one goes on
        if (!IsHeard(_next)) return;
        var thing = _parts[_next++].Thing;
        if (thing != null) Stir(thing);

        bool IsHeard(int part) => _parts.ElementAtOrDefault(part).Clip == played.ClipToPlay;
    }

    /// <summary>What a thing does while it is heard.</summary>
    protected virtual void Stir(SceneObject thing) =>
        _ = new Sequence { Tween.Scale(thing, GrownScale, GrowTime), Tween.Scale(thing, 1, 2 * GrowTime) };
}
