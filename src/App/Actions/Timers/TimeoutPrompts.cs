namespace NV.Actions.Timers;

/// <summary>What a student who does nothing for a while hears.</summary>
public class SetTimeoutAudio : OneShotAction
{
    public Var<AudioClip?>? AudioClip;

    protected override void Act() => AudioManager.Instance!.TimeoutAudio = AudioClip?.Value is { } clip ? [clip] : [];
}

/// <summary>What a student who does nothing for a while hears, in the student's own language (L1) or in the product's (L2).</summary>
public class SetLanguageTimeoutAudio : OneShotAction
{
    public Var<AudioClip?>? TranslatedL1Audio, DefaultL2Audio;

    protected override void Act() => AudioManager.Instance!.SetPrompt([TranslatedL1Audio?.Value], [DefaultL2Audio?.Value]);
}

/// <summary>Sets several clips that are said one after another.</summary>
public class SetTimeoutAudioSequence : OneShotAction
{
    public Var<AudioClip?>[] AudioClips = [];

    // an empty one says nothing
    protected override void Act() => AudioManager.Instance!.TimeoutAudio = [.. AudioClips.Select(static slot => slot.Value!)];
}

/// <summary>Sets several clips in each language; what has no clip in the student's own is said in the product's.</summary>
public class SetLanguageTimeoutAudioSequence : OneShotAction
{
    public Var<AudioClip?>[] L1AudioClips = [], L2AudioClips = [];

    protected override void Act() => AudioManager.Instance!.SetPrompt([.. L1AudioClips.Select(static slot => slot.Value)],
        [.. L2AudioClips.Select(static slot => slot.Value)]);
}

/// <summary>Lets the machines handle time-outs themselves, and tells them how.</summary>
public class SetTimeoutFSM : OneShotAction
{
    /// <summary>Whether the button that repeats the instruction works without a clip, too.</summary>
    public Var<bool> Override = true;
    public Var<TimeoutNumber> DesiredTimeout = TimeoutNumber.None;
    public Var<bool> TimeoutNow = false;

    readonly Var<TimeoutNumber> _current = Machines.Global<TimeoutNumber>("CurrentTimeout");

    protected override void Act()
    {
        var audio = AudioManager.Instance!;
        audio.TimeoutAudio = null;
        audio.ForceTimeout = Override.Value;
        _current.Value = DesiredTimeout.Value;
        if (TimeoutNow.Value) Machines.Broadcast("TimedOut");
    }
}

/// <summary>Lets the machines handle time-outs themselves; there is nothing to translate either.</summary>
public class ForceCustomTimeout : OneShotAction
{
    /// <summary>Whether the button that repeats the instruction works without a clip, too.</summary>
    public Var<bool> Override = true;

    protected override void Act()
    {
        var audio = AudioManager.Instance!;
        audio.TimeoutAudio = null;
        audio.TranslateAudio = null;
        audio.ForceTimeout = Override.Value;
    }
}

static class Prompts
{
    extension(AudioManager audio)
    {
        public void SetPrompt(AudioClip?[] l1Clips, AudioClip?[] l2Clips) =>
            audio.HelpWith(audio.GetLanguageAudioClips(l1Clips, l2Clips, AudioChannel.Instruction, forceL1: false));
    }
}
