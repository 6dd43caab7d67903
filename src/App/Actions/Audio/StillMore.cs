using NV.Common;

namespace NV.Actions.Audio;

/// <summary>
/// One part of an answer is found: whoever does nothing for a moment hears how to go on, and sees where. Nobody waits for it.
/// </summary>
public class StillMore : MachineAction
{
    const float TimeToFind = 5, TimeToRead = 7;

    public Var<AudioClip?> English = new(null), Spanish = new(null);

    /// <summary>An <see cref="IAnsweredInParts"/>, if the parts are chosen in this state. Otherwise the first is there already.</summary>
    public Component? Answers;

    Routine? _saying;

    protected override void Enter()
    {
        _saying = Start(Answers is IAnsweredInParts answers ? Follow(answers) : Say());
        Finish();
    }

    protected override void Exit() => _saying?.Stop();

    IEnumerator<Wait> Follow(IAnsweredInParts answers)
    {
        var (chosen, isTold) = (answers.NumberSelected, false);
        for (var quiet = 0f;; quiet += Clock.Delta)
        {
            if (answers.NumberSelected != chosen) (chosen, isTold, quiet) = (answers.NumberSelected, false, 0);
            if (AudioManager.IsListenedTo) quiet = 0;
            if (!isTold && !answers.IsAnswered && quiet > (chosen == 0 ? TimeToRead : TimeToFind))
            {
                isTold = true;
                answers.RevealRest();
                if (chosen > 0) Tell();
            }
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> Say()
    {
        foreach (var step in AudioManager.Silence(TimeToFind)) yield return step;
        Tell();
        foreach (var passage in Scenes.FindAll<LinkedPassage>()) passage.RevealNext();
    }

    void Tell()
    {
        if (AudioManager.Instance.Live is not { } audio) return;
        var clips = audio.ClipsOf(English.Value, Spanish.Value, AudioChannel.SingleSound);
        audio.PlayAudioOnChannel(clips, AudioChannel.SingleSound, 1, null, null, 1, isLanguageAudio: true);
    }
}
