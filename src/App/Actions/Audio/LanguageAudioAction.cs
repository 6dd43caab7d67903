namespace NV.Actions.Audio;

/// <summary>
/// Plays an instruction that exists in the student's own language (L1) and in the product's (L2). The audio manager chooses.
/// </summary>
public abstract class LanguageAudioAction : SoundAction
{
    public Var<AudioChannel> Channel = AudioChannel.Instruction;

    /// <summary>Whether it is in the student's own language, however often the activity was played.</summary>
    public Var<bool> ForceL1 = false;

    protected virtual bool Waits => WaitForCompletion.Value;

    protected Yieldable Play(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips)
    {
        var sound = AudioManager.Instance!.PlayLanguageAudio(l1Clips, l2Clips, Channel.Value, ForceL1.Value, null);
        FinishAfter(sound, Waits);
        return sound;
    }
}
