namespace NV.Actions.Audio;

/// <summary>Plays an instruction of one clip in each language.</summary>
public class PlayLanguageSpecificAudio : LanguageAudioAction
{
    public Var<AudioClip?>? L1AudioClip, L2AudioClip;

    protected override void Enter()
    {
        AudioClip? l1 = L1AudioClip?.Value, l2 = L2AudioClip?.Value;
        if (l1 == null && l2 == null) FinishWithoutAudio();
        else Play([l1], [l2]);
    }
}

/// <summary>Plays a clip of each language on a channel that the scene chooses. Music has no end to wait for.</summary>
public class PlayLanguageSpecificAudioInChannel : PlayLanguageSpecificAudio
{
    protected override bool Waits => base.Waits && Channel.Value != AudioChannel.LoopingSound;
}
