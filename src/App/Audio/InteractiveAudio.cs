using NV.Actions.Input;
using NV.Input;

namespace NV.Common;

/// <summary>
/// Says something when its object is touched in one chosen way: in the student's own language (L1) or the product's (L2), with words that
/// light up if there are cue files.
/// </summary>
public class InteractiveAudio : Component
{
    /// <summary>The clips in L1, or the only ones.</summary>
    public List<AudioClip?> AudioClips = [];
    public List<AudioClip?> L2Audio = [];
    public List<TextAsset?> CuePoints = [], L2CuePoints = [];
    public AudioChannel Channel;
    public float Volume = 1;
    public bool StopAllAudioOnInteraction;

    /// <summary>Whether what is being told waits meanwhile, and then goes on.</summary>
    internal bool _isAside;

    internal InteractionStates _interactionMode = InteractionStates.None;

    Queue<(AudioClip? Clip, TextAsset? Cues)> _rest = []; // of the clips that are being played one by one
    Clickable? _wired;
    InteractionStates _wiredMode;

    public Action? OnStart { get; set; }
    public Action? OnEnd { get; set; }

    /// <summary>The cue files of the last sequence.</summary>
    public TextAsset?[] CuePointJsons { get; private set; } = [];

    public InteractionStates InteractionMode
    {
        get => _interactionMode;
        set
        {
            _interactionMode = value;
            if (value != InteractionStates.None && Get<Clickable>() == null)
                Log.Warning($"You cannot have an interaction mode of {value} without a clickable component.");
            if (IsWorking) Wire();
        }
    }

    public void SetInteractionModeWithoutWiring(InteractionStates mode) => _interactionMode = mode;

    /// <summary>Plays the sound as if the object had been touched.</summary>
    public void PlayAudio()
    {
        if (!IsOn || AudioManager.Instance is not { } manager || AudioClips.Count + L2Audio.Count == 0) return;
        if (StopAllAudioOnInteraction) manager.StopAll();
        Callbacks.Run(OnStart);
        if (CuePoints.Count + L2CuePoints.Count > 0)
        {
            IReadOnlyList<AudioClip?> clips = AudioClips;
            var cues = CuePoints.ToArray();
            if (L2Audio.Count > 0) clips = manager.GetLanguageAudioClipsWithCuePoints(AudioClips, L2Audio, CuePoints, L2CuePoints, out cues,
                Channel, false);
            CuePointJsons = cues;
            _rest = new(clips.Select((clip, i) => (clip, cues.ElementAtOrDefault(i))));
            PlayNextAudio(_rest, isFirst: true);
        }
        else if (_isAside) manager.PlayAside(AudioClips, OnEnd);
        else if (L2Audio.Count == 0) manager.PlayAudioOnChannel(AudioClips, Channel, Volume, OnEnd, null, 1, false);
        else manager.PlayLanguageAudio(AudioClips, L2Audio, Channel, false, OnEnd);
    }

    protected override void SwitchedOn() => Wire();
    protected override void SwitchedOff() => Unwire();

    /// <param name="rest">Of the sequence to go on with: a newer one ends it.</param>
    void PlayNextAudio(Queue<(AudioClip? Clip, TextAsset? Cues)> rest, bool isFirst = false)
    {
        if (rest != _rest) return;
        while (rest.TryDequeue(out var next))
        {
            if (next.Clip == null) continue;
            Yieldable? sound = null;
            sound = AudioManager.Instance.Live?.PlayAudioOnChannel(next.Clip, Channel, Volume, () =>
            {
                if (sound is not SoundYieldable { WasCutShort: true }) PlayNextAudio(rest);
                else if (rest == _rest) Callbacks.Run(OnEnd); // what took its place is not cut off by the rest
            }, source => CuePointManager.Instance?.Setup(source, next.Cues, isFirst));
            return;
        }
        CuePointManager.Instance?.CompletedAudio();
        Callbacks.Run(OnEnd);
    }

    void Wire()
    {
        Unwire();
        (_wired, _wiredMode) = (Get<Clickable>(), _interactionMode);
        _wired.Live?.Subscribe(_wiredMode, Play);
    }

    void Unwire()
    {
        _wired.Live?.Unsubscribe(_wiredMode, Play);
        _wired = null;
    }

    void Play(object? sender, PointerEventArgs e) => PlayAudio();
}
