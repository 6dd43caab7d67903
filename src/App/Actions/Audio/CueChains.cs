using NV.Input;

namespace NV.Actions.Audio;

/// <summary>
/// Plays clips one by one, each with its own cue file. The chain goes on when its state is left; it ends early when a clip is stopped, or
/// something newer sounds on its channel.
/// </summary>
public abstract class CueChainAction : SoundAction
{
    public Var<AudioChannel> Channel = AudioChannel.Instruction;
    public Var<float> Volume = 1;

    Routine? _chain;

    /// <summary>Follows a clip that is about to play.</summary>
    protected virtual void SetUp(AudioSource? source, TextAsset? cues) => CuePointManager.Instance?.Setup(source, cues, true);

    /// <summary>Tells that the last clip is over.</summary>
    protected virtual void End() => CuePointManager.Instance?.CompletedAudio();

    protected void Play(IReadOnlyList<AudioClip?> clips, IReadOnlyList<TextAsset?> cues)
    {
        _chain?.Stop(); // of an earlier visit
        _chain = Start(PlayAll([.. clips.Select((clip, i) => (clip, cues.ElementAtOrDefault(i)))]));
        if (!WaitForCompletion.Value) Start(WaitNextFrame());
    }

    IEnumerator<Wait> PlayAll((AudioClip? Clip, TextAsset? Cues)[] rest)
    {
        var audio = AudioManager.Instance!;
        foreach (var (clip, cues) in rest)
        {
            if (clip == null) continue;
            var sound = audio.PlayAudioOnChannel(clip, Channel.Value, Volume.Value, audioSourceCallback: source => SetUp(source, cues));
            while (!sound.IsComplete()) yield return Wait.Frame;
            if (sound is SoundYieldable { WasCutShort: true }) break;
        }
        End();
        foreach (var wait in WaitNextFrame()) yield return wait;
    }

    IEnumerator<Wait> WaitNextFrame()
    {
        yield return Wait.Frame;
        Finish();
    }
}

/// <summary>Plays an instruction of several clips in the language that suits the student.</summary>
public class PlayLanguageSpecificAudioArrayWithCuePoints : CueChainAction
{
    public Var<AudioClip?>[] L1AudioClips = [], L2AudioClips = [];
    public Var<TextAsset?>[] L1CuePointJsons = [], L2CuePointJsons = [];
    public Var<bool> ForceL1 = false;

    // Scenes may set these. They have no effect.
    public Var<Color>? HighlightColor;
    public Var<bool> ForceSequential = false, ResetHighlighter = true;
    public Var<int[]>? CuesToRemove;

    /// <summary>The cue files of the clips that were chosen.</summary>
    public TextAsset?[] CuePointJsons { get; private set; } = [];

    protected override void Enter()
    {
        if (L1AudioClips.Concat(L2AudioClips).All(static clip => clip.Value == null))
        {
            FinishWithoutAudio();
            return;
        }
        var clips = AudioManager.Instance!.GetLanguageAudioClipsWithCuePoints(Values(L1AudioClips), Values(L2AudioClips),
            Values(L1CuePointJsons), Values(L2CuePointJsons), out var cues, Channel.Value, ForceL1.Value);
        Play(clips, CuePointJsons = cues);
    }

    static T[] Values<T>(Var<T>[] slots) => Array.ConvertAll(slots, static slot => slot.Value);
}

/// <summary>Reads a text from start to end with several clips.</summary>
public class PlayAudioSequenceWithCuePoints : CueChainAction
{
    public Var<AudioClip?>[] AudioClips = [];
    public Var<SmartText?>? Text;
    public Var<TextAsset?>[] CuePointJsons = [];
    public Var<bool> ForceSequential = false;

    /// <summary>The colour of marks; none for the text's own.</summary>
    public Var<Color>? HighlightColor = PlayAudioClipWithCuePoints.Yellow;

    CuePointHighlighter? _highlighter;

    protected override void Enter()
    {
        if (AudioClips.Length == 0) FinishWithout("Could not find audio in " + Machine!.Name);
        else if (AudioClips.Length != CuePointJsons.Length)
            FinishWithout("Must have matching number of audios and cuepoint files in " + Machine!.Name);
        else if (Channel.Value == AudioChannel.LoopingSound)
            FinishWithout($"Playing an Audio Sequence is not supported on the {Channel.Value} channel.");
        else
        {
            _highlighter = Text?.Value?.Object.GetOrAdd<CuePointHighlighter>();
            Play(Array.ConvertAll(AudioClips, static clip => clip.Value), Array.ConvertAll(CuePointJsons, static cues => cues.Value));
        }
    }

    protected override void SetUp(AudioSource? source, TextAsset? cues)
    {
        if (_highlighter.Live is not { } highlighter || Text?.Value is not { } text) return;
        highlighter.IsOn = true;
        highlighter.Setup(source, text, cues, false, HighlightColor?.Value ?? text.HighlightColor, ForceSequential.Value, null, 0, false);
    }

    protected override void End() => _highlighter.Live?.Destroy();
}
