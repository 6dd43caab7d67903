using NV.Common;

namespace NV.Actions.Audio;

/// <summary>
/// One part of an answer is found: whoever does nothing for a moment hears how to go on, and sees where. Nobody waits for it.
/// </summary>
public class StillMore : MachineAction
{
    const float TimeToFind = 5, TimeAtALoss = 20, TimeToRead = 7, TimeToScroll = 0.8f;

    public Var<AudioClip?> English = new(null), Spanish = new(null);

    /// <summary>An <see cref="IAnsweredInParts"/>, if the parts are chosen in this state. Otherwise the first is there already.</summary>
    public Component? Answers;

    /// <summary>Takes true once it has been said. From then on only whoever is at a loss for long hears it again.</summary>
    [Output] public Var<bool>? IsKnown;

    /// <summary>After how many seconds without a further part it is said. It takes longer where a text has to be read on first.</summary>
    public float Patience = TimeToFind;

    Routine? _saying;

    protected override void Enter()
    {
        _saying = Start(Answers is IAnsweredInParts answers ? Follow(answers) : Say());
        Finish();
    }

    protected override void Exit() => _saying?.Stop();

    IEnumerator<Wait> Follow(IAnsweredInParts answers)
    {
        var (chosen, isTold, passages) = (answers.NumberSelected, false, Scenes.FindAll<LinkedPassage>());
        for (var quiet = 0f;; quiet += Clock.Delta)
        {
            if (answers.NumberSelected != chosen) (chosen, isTold, quiet) = (answers.NumberSelected, false, 0);
            if (AudioManager.IsListenedTo || answers.IsChoosing) quiet = 0;
            if (!isTold && !answers.IsAnswered && quiet > (chosen == 0 ? TimeToRead : Patience) && !passages.Exists(IsBeingRead))
            {
                answers.RevealRest();
                yield return Wait.Seconds(TimeToScroll);
                isTold = !answers.IsChoosing;
                if (isTold && chosen > 0 && answers.NumberSelected == chosen) Tell();
            }
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> Say()
    {
        var passages = Scenes.FindAll<LinkedPassage>();
        do
            foreach (var step in AudioManager.Silence(IsKnown is { Value: true } ? TimeAtALoss : TimeToFind)) yield return step;
        while (passages.Exists(IsBeingRead));
        Tell();
        foreach (var passage in passages) passage.Live?.RevealNext();
    }

    /// <summary>Whether somebody reads the passage: whoever scrolls is looking for the rest.</summary>
    static bool IsBeingRead(LinkedPassage passage) => passage is { IsDestroyed: false, IsBeingRead: true };

    void Tell()
    {
        if (AudioManager.Instance.Live is not { } audio) return;
        IsKnown?.Value = true;
        var clips = audio.ClipsOf(English.Value, Spanish.Value, AudioChannel.SingleSound);
        audio.PlayAudioOnChannel(clips, AudioChannel.SingleSound, 1, null, null, 1, isLanguageAudio: true);
    }
}
