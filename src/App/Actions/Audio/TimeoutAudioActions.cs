namespace NV.Actions.Audio;

/// <summary>Makes the idle time as long as a sound, and something more. It counts from the next time on.</summary>
public class SetTimeoutTime : OneShotAction
{
    public Var<AudioClip?>? Audio;
    public Var<float> ExtraWait = 0;
    public Var<bool> AddDefaultTime = false;

    protected override void Act() =>
        TimerManager.Instance!.TimeoutTime = (Audio?.Value?.Length ?? 0) + ExtraWait.Value
            + (AddDefaultTime.Value ? TimerManager.DEFAULT_TIMEOUT_TIME : 0);
}

/// <summary>Says again what the idle time-out would say.</summary>
public class ReplayLastInstruction : SoundAction
{
    protected override void Enter()
    {
        var audio = AudioManager.Instance!;
        FinishAfter(audio.PlayAudioOnChannel(audio.TimeoutAudio ?? [], AudioChannel.Instruction, 1, null, null, 1, false),
            WaitForCompletion.Value);
    }
}
