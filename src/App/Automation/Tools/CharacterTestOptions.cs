/*
 * Gives the bench's buttons their work: one sets a trigger on the animator, the other plays a
 * random clip.
 */
using NV.DebugTools;

public class CharacterTestTrigger : CharacterTestOption
{
    internal Animator? Animator;

    public override void Run() => Animator.Live?.SetTrigger(TriggerName);
}

public class CharacterTestAudio : CharacterTestOption
{
    internal AudioClip[] AssociatedAudio = [];

    public override void Run() => AudioManager.Instance!.PlayAudioOnChannel(AssociatedAudio.GetRandomObject(), AudioChannel.SingleSound);
}
