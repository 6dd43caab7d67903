using NV.Common;

namespace NV.Actions.Audio;

/// <summary>
/// One part of an answer is found: whoever does nothing for a moment hears that there is more, and sees where. Nobody waits for it.
/// </summary>
public class StillMore : MachineAction
{
    const float TimeToFind = 5;

    public Var<AudioClip?> English = new(null), Spanish = new(null);

    Routine? _saying;

    protected override void Enter()
    {
        _saying = Start(Say());
        Finish();
    }

    protected override void Exit() => _saying?.Stop();

    IEnumerator<Wait> Say()
    {
        foreach (var step in AudioManager.Silence(TimeToFind)) yield return step;
        if (AudioManager.Instance.Live is not { } audio) yield break;
        var clips = audio.ClipsOf(English.Value, Spanish.Value, AudioChannel.SingleSound);
        audio.PlayAudioOnChannel(clips, AudioChannel.SingleSound, 1, null, null, 1, isLanguageAudio: true);
        foreach (var passage in Scenes.FindAll<LinkedPassage>()) passage.RevealMissing();
    }
}
