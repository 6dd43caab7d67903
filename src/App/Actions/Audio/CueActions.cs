using NV.Input;

namespace NV.Actions.Audio;

/// <summary>Plays a clip while the words of a text light up as they are said.</summary>
public class PlayAudioClipWithCuePoints : SoundAction
{
    internal static readonly Color Yellow = new(1, 0.92156863f, 0.015686275f);

    public Var<AudioClip?>? AudioClip;

    /// <summary>The text to be marked. Without one, the marks reach the texts that follow the voice anyway.</summary>
    public Var<SmartText?>? Text;
    public Var<TextAsset?>? CuePointJson;

    /// <summary>Where in the text words are looked for.</summary>
    public Var<int> StartIndex = 0;
    public Var<float> Volume = 1;
    public Var<AudioChannel> Channel = AudioChannel.Instruction;

    /// <summary>The colour of marks; none for the text's own.</summary>
    public Var<Color>? HighlightColor = Yellow;
    public Var<bool> ForceSequential = false, ResetHighlighter = true;

    /// <summary>The numbers of marks that are left out, from 0.</summary>
    public Var<int[]>? CuesToRemove;

    CuePointHighlighter? _highlighter;

    protected override void Enter()
    {
        if (AudioClip?.Value is not { } clip)
        {
            FinishWithoutAudio();
            return;
        }
        var text = Text?.Value;
        if (text != null)
        {
            _highlighter = text.Object.GetOrAdd<CuePointHighlighter>();
            (_highlighter.IsOn, _highlighter.StartIndex) = (true, StartIndex.Value);
        }
        var (cues, color, removed) = (CuePointJson?.Value, HighlightColor?.Value ?? text?.HighlightColor, CuesToRemove?.Value);
        FinishAfter(AudioManager.Instance!.PlayAudioOnChannel(clip, Channel.Value, Volume.Value, audioSourceCallback: source =>
        {
            if (text != null)
                _highlighter!.Setup(source, text, cues, ResetHighlighter.Value, color, ForceSequential.Value, removed, 0, false);
            else CuePointManager.Instance?.Setup(source, cues, ResetHighlighter.Value, color, ForceSequential.Value, removed);
        }), WaitForCompletion.Value);
    }

    protected override void HeardOut()
    {
        _highlighter.Live?.Unhighlight();
        CuePointManager.Instance?.CompletedAudio();
    }

    protected override void Exit()
    {
        if (ResetHighlighter.Value) _highlighter.Live?.Destroy();
    }
}

/// <summary>Plays an instruction of one clip in each language, with the marks of a cue file.</summary>
public class PlayLanguageSpecificAudioWithCuePoints : LanguageAudioAction
{
    public Var<AudioClip?>? L1AudioClip, L2AudioClip;
    public Var<TextAsset?>? CuePointJson;

    /// <summary>Has no effect: language audio plays at full volume.</summary>
    public Var<float> Volume = 1;
    public Var<bool> ResetHighlighter = true, ForceSequential = false;
    public Var<Color>? HighlightColor;
    public Var<int[]>? CuesToRemove;

    protected override void Enter()
    {
        AudioClip? l1 = L1AudioClip?.Value, l2 = L2AudioClip?.Value;
        if (l1 == null && l2 == null) FinishWithoutAudio();
        else FinishAfter(AudioManager.Instance!.PlayLanguageAudioWithCuePoints([l1], [l2], Channel.Value, ForceL1.Value, null, source =>
            CuePointManager.Instance?.Setup(source, CuePointJson?.Value, ResetHighlighter.Value, HighlightColor?.Value,
                ForceSequential.Value, CuesToRemove?.Value)), Waits);
    }

    protected override void HeardOut() => CuePointManager.Instance?.CompletedAudio();
}

/// <summary>Finds out when each mark of a cue file comes, in seconds.</summary>
public class GetCuePointTimes : OneShotAction
{
    public Var<TextAsset?>? CuePointJson;
    [Output] public Var? CuePointArray;

    protected override void Act()
    {
        if (CuePointManager.Instance?.CuePointCalculate(null, CuePointJson?.Value, null) is { } cues)
            CuePointArray?.Boxed = Array.ConvertAll(cues, static cue => cue.Time);
    }
}

/// <summary>Lets a text be read from its beginning again.</summary>
public class ResetCuepointHighlighterWordCount : OneShotAction
{
    public Var<CuePointHighlighter?>? CuePointHighlighter;

    protected override void Act() => CuePointHighlighter?.Value?.ClearWordCounts();
}

/// <summary>Passes over words, or goes back.</summary>
public class AdvanceSequentialWordIndex : OneShotAction
{
    public Var<CuePointHighlighter?>? CuePointHighlighter;
    public Var<int> Amount = 0;

    protected override void Act() => CuePointHighlighter?.Value?.AdvanceSequentialWordIndex(Amount.Value);
}
