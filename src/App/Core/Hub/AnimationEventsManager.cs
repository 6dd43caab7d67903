/*
 * Turns calls from animations into an event for listeners or into sound; both audio methods go
 * through Play and differ only in channel. Renaming a public method breaks the animations that
 * call it.
 */
namespace NV.Managers;

/// <summary>Passes on what animations call by name at chosen moments.</summary>
public class AnimationEventsManager : Component
{
    public event EventHandler<AnimationTriggerArgs>? OnAnimationEvent;

    public void TriggerEvent(string eventName) => OnAnimationEvent.RaiseEvent(this, new() { EventName = eventName });
    public void PlaySFXAudio(AudioClip clip) => Play(clip, AudioChannel.MultiSound);
    public void PlayInstructionAudio(AudioClip clip) => Play(clip, AudioChannel.Instruction);

    static void Play(AudioClip clip, AudioChannel channel) => AudioManager.Instance.Live?.PlayAudioOnChannel(clip, channel, 1, null, null,
        1);
}
