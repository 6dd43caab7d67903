namespace NV.Activities;

/// <summary>
/// The child has answered: the voice stops asking, and the question isn't asked again if the child does nothing for a while.
/// </summary>
public sealed class EndQuestion : OneShotAction
{
    protected override void Act()
    {
        if (AudioManager.Instance is not { } audio) return;
        audio.TimeoutAudio = [];
        if (audio.Voice is AudioClipYieldable { Channel: AudioChannel.Instruction } question) audio.KillAudioSource(question);
    }
}
