using NV.Settings;

namespace NV.Actions.Audio;

/// <summary>Says something to whoever does nothing for some seconds in this state, unless it is known. Nobody waits for it.</summary>
public class Remind : MachineAction
{
    const float After = 5;

    public Var<AudioClip?> English = new(null), Spanish = new(null);
    public Var<bool> IsKnown = false;

    Routine? _waiting;

    protected override void Enter()
    {
        if (!IsKnown.Value) _waiting = Start(SayWhenStill());
        Finish();
    }

    protected override void Exit() => _waiting?.Stop();

    IEnumerator<Wait> SayWhenStill()
    {
        for (var left = After; left > 0; left -= Clock.Delta)
        {
            if (AudioManager.IsListenedTo) left = After;
            yield return Wait.Frame;
        }
        IsKnown.Value = true;
        var clip = ProductSetting.Instance.Product.Choose(English, Spanish);
        AudioManager.Instance.Live?.PlayAudioOnChannel(clip.Value, AudioChannel.SingleSound);
    }
}
