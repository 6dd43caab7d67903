using System.Text.Json;

namespace NV.Managers;

/// <summary>
/// Tells everybody when a voice reaches a mark of its cue file. It follows each sound only while that plays, and lets go of it when it
/// ends, is cut short or gives way to another on the same source.
/// </summary>
public class CuePointManager : Component
{
    /// <summary>For how many seconds the last mark can at least be seen.</summary>
    const float ShortestCue = 1;

    static readonly ManagerInstance<CuePointManager> _instance = new();

    /// <summary>The first mark to follow.</summary>
    public int cueStartIndex;

    readonly List<Voice> _voices = [];

    /// <summary>A sound with its marks.</summary>
    sealed class Voice(AudioSource source, CuePoint[] cues)
    {
        public readonly AudioSource Source = source;
        public readonly CuePoint[] Cues = cues;
        public int Next;

        /// <summary>The mark that was reached last, and when.</summary>
        public CuePoint? Last;
        public double Reached;
        public bool WasPlaying, HasBegun, HasOnlyCaptions, IsOver;
    }

    public event EventHandler<CuePointArgs>? CuePointInfo;

    /// <summary>Raised when a mark will be reached once more, since its phrase is said again.</summary>
    internal event EventHandler<CuePointArgs>? TakenBack;

    /// <summary>Raised when it won't be reached any more, since its phrase has been said, perhaps by another voice.</summary>
    internal event EventHandler<CuePointArgs>? Passed;

    /// <summary>Raised with false once the marks are used up.</summary>
    public event EventHandler<EnableStatus>? EnableInfo;

    /// <summary>Raised when the sound is over, and its last mark could be seen for a while.</summary>
    public event EventHandler<CuePointArgs>? LastCueReached;

    /// <summary>Raised when all clips with marks that somebody played have ended.</summary>
    public event EventHandler? AudioComplete;

    /// <summary>Raised when a text is read from its beginning: words are counted anew.</summary>
    public event EventHandler? CountsReset;

    public static CuePointManager? Instance => _instance.Value;

    /// <summary>What is being said, for whoever begins to look in the middle.</summary>
    internal CuePointArgs? Caption { get; private set; }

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
        var cues = Read(cuePointJson);
        if (!cuesToRemove.IsNullOrEmpty()) cues = [.. cues.Where((_, i) => !cuesToRemove!.Contains(i))];
        foreach (var cue in cues) cue.Decode();
        if (audioSource != null) Follow(new(audioSource, cues) { Next = cueStartIndex });
        return cues;
    }

    /// <summary>Tells of a cue, for whoever follows its own time, as films do.</summary>
    internal void Show(CuePoint cue) => Tell(new(cue));

    public void CompletedAudio()
    {
        Caption = null;
        AudioComplete.RaiseEvent(this, EventArgs.Empty);
    }

    /// <summary>
    /// Follows a clip only for its captions, unless the same sound is followed for its marks already. A clip that goes on after a pause
    /// shows again what it is saying.
    /// </summary>
    internal void FollowCaptions(AudioSource source, TextAsset file)
    {
        if (_voices.Exists(voice => voice is { HasOnlyCaptions: false, IsOver: false }
            && (ReferenceEquals(voice.Source, source) || voice.Source is { IsDestroyed: false, IsPlaying: true }))) return;
        var cues = CaptionsIn(file);
        if (cues.Length == 0) return; // the caption before it goes as it would without a cue file
        _voices.RemoveAll(static voice => voice.HasOnlyCaptions);
        Follow(new(source, cues) { Next = Math.Max(0, Array.FindLastIndex(cues, cue => cue.Time <= source.Time)), HasOnlyCaptions = true });
    }

    internal static CuePoint[] CaptionsIn(TextAsset file)
    {
        var cues = Read(file);
        foreach (var cue in cues) cue.Decode();
        return Array.FindAll(cues, static cue => cue.Type == CuePointTypes.Subtitle);
    }

    /// <summary>Where the mark lies that a sound has reached, and how many marks it has had until there.</summary>
    internal (float Time, int Marks) PlaceOf(AudioSource source) =>
        _voices.Find(voice => !voice.IsOver && ReferenceEquals(voice.Source, source)) is { Last: { } last } voice
            ? (last.Time, voice.Next) : default;

    /// <summary>Follows the rest of a sound, after this many marks.</summary>
    internal void GoOn(AudioSource source, TextAsset? cuePointJson, int marks)
    {
        if (CuePointCalculate(source, cuePointJson, null) != null) _voices[^1].Next = marks;
    }

    /// <summary>
    /// The time at which the phrase begins that a clip is saying at a given time. A clip without captions counts as one short phrase.
    /// </summary>
    internal static float StartOfPhrase(AudioClip clip, float time) => Bundle.FindBeside(clip, ".json") is { } file
        ? CaptionsIn(file).LastOrDefault(caption => caption.Time <= time)?.Time ?? 0 : 0;

    /// <summary>
    /// Stops following a sound that gives way to another one. Call the returned action when it goes on from the given time, or with true
    /// when the other one has said the rest.
    /// </summary>
    internal Action<bool>? Hold(AudioSource source, float time)
    {
        if (_voices.Find(voice => !voice.IsOver && ReferenceEquals(voice.Source, source)) is not { } held) return null;
        _voices.Remove(held);
        return isSaid =>
        {
            if (isSaid)
            {
                Pass(held);
                return;
            }
            held.WasPlaying = held.HasBegun = false;
            while (held.Next > 0 && held.Cues[held.Next - 1].Time >= time)
                TakenBack.RaiseEvent(this, new(held.Cues[--held.Next]) { Source = source });
            Follow(held);
        };
    }

    /// <summary>Lets go of a source, as something else is going to play there.</summary>
    internal void LetGo(AudioSource source)
    {
        foreach (var voice in _voices) voice.IsOver |= ReferenceEquals(voice.Source, source);
    }

    protected override void Created() => _instance.Claim(this);

    protected override void Update()
    {
        foreach (var voice in _voices.ToArray())
        {
            if (!voice.IsOver && voice.Source is { IsDestroyed: false, IsPlaying: true } source) Reach(voice, source.Time);
            else if (!voice.IsOver && HasEnded(voice)) End(voice);
            if (!voice.IsOver || (voice.Last != null && Clock.Now < voice.Reached + ShortestCue)) continue;
            _voices.Remove(voice);
            if (voice.Last is not { } last) continue;
            Caption = null;
            LastCueReached.RaiseEvent(this, new(last) { Source = voice.Source });
        }
    }

    void Follow(Voice voice)
    {
        _voices.RemoveAll(other => ReferenceEquals(other.Source, voice.Source));
        _voices.Add(voice);
    }

    /// <summary>Whether a voice has ended. A paused sound keeps its place; a short one may have played within one slow frame.</summary>
    static bool HasEnded(Voice voice) => voice.HasBegun ? voice.Source is not { IsDestroyed: false, Time: > 0 }
        : voice.WasPlaying && voice.Source.Live is { HasEnded: true };

    /// <summary>Ends a voice. Whoever counts words hears of all that were said: the last ones may have come in a slow frame.</summary>
    void End(Voice voice)
    {
        voice.IsOver = true;
        if (voice.Source.Live is { HasEnded: true }) Pass(voice);
    }

    void Pass(Voice voice)
    {
        while (voice.Next < voice.Cues.Length) Passed.RaiseEvent(this, new(voice.Cues[voice.Next++]) { Source = voice.Source });
    }

    /// <summary>Tells of the marks that are reached: one a frame, so that whoever shows them misses none.</summary>
    void Reach(Voice voice, float time)
    {
        (voice.WasPlaying, voice.HasBegun) = (true, time > 0);
        if (voice.Next >= voice.Cues.Length || time < voice.Cues[voice.Next].Time) return;
        (voice.Last, voice.Reached) = (voice.Cues[voice.Next++], Clock.Now);
        var isLast = voice.Next == voice.Cues.Length;
        Tell(new(voice.Last) { Source = voice.Source });
        if (isLast) EnableInfo.RaiseEvent(this, new() { isEnable = false, Source = voice.Source });
    }

    void Tell(CuePointArgs cue)
    {
        if (cue.Type == CuePointTypes.Subtitle) Caption = cue;
        CuePointInfo.RaiseEvent(this, cue);
    }

    static CuePoint[] Read(TextAsset file)
    {
        try { return JSONHelper.Read<Cue>(file.Text).cues; }
        catch (JsonException exception)
        {
            Log.Warning($"Cue file '{file.Name}' can't be read: {exception.Message}");
            return [];
        }
    }
}
