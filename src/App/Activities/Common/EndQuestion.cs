namespace NV.Activities;

/// <summary>The child has answered: what is still being said of the question ends, and whoever idles isn't asked it again.</summary>
public sealed class EndQuestion : OneShotAction
{
    protected override void Act()
    {
        if (AudioManager.Instance is not { } audio) return;
        audio.TimeoutAudio = [];
        if (audio.Voice is AudioClipYieldable { Channel: AudioChannel.Instruction } question) audio.KillAudioSource(question);
    }
}
