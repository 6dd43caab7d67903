using NV.Common;
using NV.Input;

namespace NV.Actions.Audio;

/// <summary>
/// Names the next step as soon as its button lights up in this state: from then on to whoever asks for help, and once to whoever does
/// nothing for a moment. Nobody waits for it.
/// </summary>
public class NextStep : MachineAction
{
    const float Moment = 1, TimeToStay = 5;

    public Var<AudioClip?> English = new(null), Spanish = new(null);

    /// <summary>The button that leads on; none for the next button of the navigation bar.</summary>
    public Clickable? Button;

    /// <summary>Whether there is more to do here: help says that, too, and there is more time.</summary>
    public bool MayStay;
    [Output] public Var<bool> IsKnown = false;

    Routine? _naming;

    bool IsLit => (Button.Live ?? NavButtons.CenterButton.Find()) is null or { IsWorking: true, Enabled: true };

    protected override void Enter()
    {
        _naming = Start(Name());
        Finish();
    }

    protected override void Exit() => _naming?.Stop();

    IEnumerator<Wait> Name()
    {
        while (!IsLit) yield return Wait.Frame;
        if (AudioManager.Instance.Live is not { } audio) yield break;
        // what was asked before can still be translated, if it still holds
        var clips = audio.ClipsOf(English.Value, Spanish.Value,
            MayStay && audio.HasTimeoutAudio ? AudioChannel.SingleSound : AudioChannel.Instruction);
        audio.HelpWith([.. MayStay ? audio.TimeoutAudio?.Except(clips) ?? [] : [], .. clips]);
        if (IsKnown.Value) yield break;
        foreach (var step in AudioManager.Silence(MayStay ? TimeToStay : Moment)) yield return step;
        IsKnown.Value = true;
        audio.PlayAudioOnChannel(clips, AudioChannel.SingleSound, 1, null, null, 1, isLanguageAudio: true);
    }
}
