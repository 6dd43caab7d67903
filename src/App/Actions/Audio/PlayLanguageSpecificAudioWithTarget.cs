namespace NV.Actions.Audio;

/// <summary>Plays an instruction of several clips: "Find the picture of" – "a cat".</summary>
public class PlayLanguageSpecificAudioWithTarget : LanguageAudioAction
{
    public Var<AudioClip?>[] L1AudioClips = [], L2AudioClips = [];

    protected override void Enter()
    {
        var (l1, l2) = (ClipsOf(L1AudioClips), ClipsOf(L2AudioClips));
        if (Array.TrueForAll([.. l1, .. l2], static clip => clip == null)) FinishWithoutAudio();
        else Play(l1, l2);
    }

    static AudioClip?[] ClipsOf(Var<AudioClip?>[] slots) => Array.ConvertAll(slots, static slot => slot.Value);
}
