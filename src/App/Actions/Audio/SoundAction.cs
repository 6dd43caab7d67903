namespace NV.Actions.Audio;

/// <summary>Plays something and, if wanted, waits for its end. However that comes about, the action goes on.</summary>
public abstract class SoundAction : MachineAction
{
    public Var<bool> WaitForCompletion = true;

    /// <summary>Whether missing audio is no mistake.</summary>
    public Var<bool> Optional = false;

    Yieldable? _sound;

    protected string Place => $"{Machine!.Name} ({Machine.ActiveStateName})";

    protected void FinishAfter(Yieldable sound, bool waits)
    {
        _sound = sound;
        if (!waits) Finish();
        else Update();
    }

    /// <summary>Plays clips, and waits for their end if that is wanted: music has none.</summary>
    protected void Play(IReadOnlyList<AudioClip?> clips, AudioChannel channel, float volume) =>
        FinishAfter(AudioManager.Instance!.PlayAudioOnChannel(clips, channel, volume, null, null, 1, false),
            WaitForCompletion.Value && channel != AudioChannel.LoopingSound);

    protected void FinishWithoutAudio() => FinishWithout("Could not find audio in " + Place);

    protected void FinishWithout(string warning)
    {
        if (!Optional.Value) Log.Warning(warning);
        Finish();
    }

    protected override void Update()
    {
        if (_sound?.IsComplete() != true) return;
        HeardOut();
        Finish();
    }

    protected override void Exit() => _sound = null;

    /// <summary>Called when the sound that the state has waited for is over.</summary>
    protected virtual void HeardOut() { }
}
