using System.Text.Json;

namespace NV.Managers;

/// <summary>
/// Tells everybody when the voice reaches a mark of its cue file. It follows one sound at a time, only while that plays, and lets go of
/// it when it ends, is cut short or gives way to another on the same source.
/// </summary>
public class CuePointManager : Component
{
    /// <summary>Seconds for which the last mark can at least be seen.</summary>
    const float ShortestCue = 1;

    static readonly ManagerInstance<CuePointManager> _instance = new();

    /// <summary>The first mark to follow.</summary>
    public int cueStartIndex;

    CuePoint[] _cues = [];
    int _nextCueIndex;
    AudioSource? _audioSource;
    CuePoint? _lastCue; // that was reached
    double _reached;
    bool _hasBegun, _hasOnlyCaptions;

    public event EventHandler<CuePointArgs>? CuePointInfo;

    /// <summary>False once the marks are used up.</summary>
    public event EventHandler<EnableStatus>? EnableInfo;

    /// <summary>The sound is over, and its last mark could be seen for a while.</summary>
    public event EventHandler<CuePointArgs>? LastCueReached;

    /// <summary>Whoever played clips with marks has come to the end of them.</summary>
    public event EventHandler? AudioComplete;

    /// <summary>A text is read from its beginning: words are counted anew.</summary>
    public event EventHandler? CountsReset;

    public static CuePointManager? Instance => _instance.Value;

    /// <summary>Follows a sound that is about to play.</summary>
    /// <param name="reset">False when it goes on with a text that an earlier clip began.</param>
    /// <param name="cuesToRemove">Numbers of marks that are left out, from 0.</param>
    public void Setup(AudioSource? audioSource, TextAsset? cuePointJson, bool reset, Color? color = null, bool forceSequential = false,
        int[]? cuesToRemove = null, int startIndex = 0, bool useSentenceHighlights = false)
    {
        if (audioSource == null || cuePointJson == null) return;
        if (reset) CountsReset.RaiseEvent(this, EventArgs.Empty);
        CuePointCalculate(audioSource, cuePointJson, cuesToRemove);
    }

    /// <summary>Reads a cue file and follows the source with it.</summary>
    public CuePoint[]? CuePointCalculate(AudioSource? audioSource, TextAsset? cuePointJson, int[]? cuesToRemove)
    {
        if (cuePointJson == null) return null;
        _cues = Read(cuePointJson);
        if (!cuesToRemove.IsNullOrEmpty()) _cues = [.. _cues.Where((_, i) => !cuesToRemove!.Contains(i))];
        foreach (var cue in _cues) cue.Decode();
        (_audioSource, _nextCueIndex, _lastCue, _hasBegun, _hasOnlyCaptions) = (audioSource, cueStartIndex, null, false, false);
        return _cues;
    }

    public void CompletedAudio() => AudioComplete.RaiseEvent(this, EventArgs.Empty);

    /// <summary>
    /// Follows a clip for its captions alone, unless somebody follows a sound for more. One that goes on after a pause shows what it is
    /// saying.
    /// </summary>
    internal void FollowCaptions(AudioSource source, TextAsset file)
    {
        if (!_hasOnlyCaptions && _audioSource is { IsDestroyed: false } followed
            && (ReferenceEquals(followed, source) || followed.IsPlaying)) return;
        CuePointCalculate(source, file, null);
        _cues = Array.FindAll(_cues, static cue => cue.Type == CuePointTypes.Subtitle);
        _nextCueIndex = Math.Max(0, Array.FindLastIndex(_cues, cue => cue.Time <= source.Time));
        _hasOnlyCaptions = true;
    }

    /// <summary>Something else is going to play there.</summary>
    internal void LetGo(AudioSource source)
    {
        if (ReferenceEquals(_audioSource, source)) _audioSource = null;
    }

    protected override void Created() => _instance.Claim(this);

    protected override void Update()
    {
        if (_audioSource is { IsDestroyed: false, IsPlaying: true } source) Follow(source.Time);
        else if (_hasBegun && _audioSource is not { IsDestroyed: false, Time: > 0 }) _audioSource = null; // a paused one keeps its place
        if (_audioSource != null || _lastCue is not { } last || Clock.Now < _reached + ShortestCue) return;
        _lastCue = null;
        LastCueReached.RaiseEvent(this, new(last));
    }

    /// <summary>One mark a frame, so that whoever shows them misses none.</summary>
    void Follow(float time)
    {
        _hasBegun = time > 0;
        if (_nextCueIndex >= _cues.Length || time < _cues[_nextCueIndex].Time) return;
        (_lastCue, _reached) = (_cues[_nextCueIndex++], Clock.Now);
        var isLast = _nextCueIndex == _cues.Length;
        CuePointInfo.RaiseEvent(this, new(_lastCue));
        if (isLast) EnableInfo.RaiseEvent(this, new() { isEnable = false });
    }

    static CuePoint[] Read(TextAsset file)
    {
        try { return JsonRecord.Read<Cue>(file.Text).cues; }
        catch (JsonException exception)
        {
            Log.Warning($"Cue file '{file.Name}' can't be read: {exception.Message}");
            return [];
        }
    }
}
