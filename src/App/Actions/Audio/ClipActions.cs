using NV.FSMActions.Effects;
using NV.Network.Cloud.Session;

namespace NV.Actions.Audio;

public class PlayAudioClip : SoundAction
{
    public Var<AudioClip?>? AudioClip;
    public Var<float> Volume = 1;

    /// <summary>Whether it sounds beside the instruction, and not in its place.</summary>
    public Var<bool> Sfx = false;

    protected override void Enter()
    {
        if (AudioClip?.Value is { } clip) Play([clip], Sfx.Value ? AudioChannel.MultiSound : AudioChannel.Instruction, Volume.Value);
        else FinishWithoutAudio();
    }
}

/// <summary>
/// Plays a clip, and tells the machine when it is over: also one that has gone on meanwhile. Begun again, it tells only of the last time.
/// </summary>
public abstract class ClipAction : SoundAction
{
    public Var<AudioClip?>? AudioClip;
    public Var<float> Volume = 1;
    public Var<AudioChannel> Channel = AudioChannel.Instruction;
    public string? OnAudioComplete;

    Yieldable? _last;

    protected virtual float SpeedOfSound => 1;

    protected override void Enter()
    {
        if (AudioClip?.Value is not { } clip)
        {
            if (!Optional.Value) Log.Warning("Could not find audio in " + Place);
            Send(OnAudioComplete);
            Finish();
            return;
        }
        _last = AudioManager.Instance!.PlayAudioOnChannel(clip, Channel.Value, Volume.Value, pitch: SpeedOfSound);
        Begin();
        Start(Watch(_last));
        if (!WaitForCompletion.Value || Channel.Value == AudioChannel.LoopingSound) Finish();
    }

    protected virtual void Begin() { }
    protected virtual void End() { }

    IEnumerator<Wait> Watch(Yieldable sound)
    {
        while (!sound.IsComplete()) yield return Wait.Frame;
        if (sound != _last) yield break;
        End();
        // whoever waits for what is said goes on, however it ended; music that is stopped has no end
        if (Channel.Value != AudioChannel.LoopingSound || sound is not SoundYieldable { WasSilenced: true }) Send(OnAudioComplete);
        Finish();
    }
}

public class PlayAudioClipInChannel : ClipAction
{
    public Var<float> Pitch = 1;

    protected override float SpeedOfSound => Pitch.Value;
}

/// <summary>An object stands out for as long as a clip is heard.</summary>
public class PlayAudioClipWithHighlight : ClipAction
{
    public Var<SceneObject?>? ObjectToHighlight;
    public Var<Highlight.HighlightBehavior> HighlightType = Highlight.HighlightBehavior.Blink;
    public Var<Color> HighlightColor = Color.Cyan;

    protected override void Begin()
    {
        if (ObjectToHighlight?.Value is { } target)
            HighlightHelpers.HighlightObject(HighlightType.Value, target, false, HighlightColor.Value);
    }

    protected override void End()
    {
        if (ObjectToHighlight?.Value is { } target)
            HighlightHelpers.UnhighlightObject(target, false, HighlightHelpers.GetMatchingUnhighlightBehavior(HighlightType.Value));
    }
}

public class PlayMusicClip : OneShotAction
{
    public Var<AudioClip?>? AudioClip;
    public Var<float> Volume = 1;

    protected override void Act()
    {
        if (AudioClip?.Value is { } clip) AudioManager.Instance!.PlayMusic(clip, Volume.Value);
        else Log.Warning("Could not find audio in " + Machine!.Name);
    }
}

/// <summary>Plays clips one after another, as one sound.</summary>
public class PlayAudioSequence : SoundAction
{
    public Var<AudioClip?>[] AudioClips = [];
    public Var<float> Volume = 1;
    public Var<AudioChannel> Channel = AudioChannel.Instruction;

    /// <summary>How many times through the activity the child has to hear it out; 0 for always.</summary>
    public Var<int> RequiredTimes = 0;

    protected override void Enter()
    {
        if (AudioClips.Length == 0) FinishWithout("Could not find audio in " + Machine!.Name);
        else if (Channel.Value == AudioChannel.LoopingSound)
            FinishWithout($"Playing an Audio Sequence is not supported on the {Channel.Value} channel.");
        else
        {
            var isRequired = RequiredTimes.Value <= 0 || SessionData.Instance.TimesThrough <= RequiredTimes.Value;
            FinishAfter(AudioManager.Instance!.PlayAudioOnChannel([.. AudioClips.Select(static clip => clip.Value)], Channel.Value,
                Volume.Value, null, null, 1, false), WaitForCompletion.Value && isRequired);
        }
    }
}

public class PlayAudioSequenceInChannel : PlayAudioSequence;
