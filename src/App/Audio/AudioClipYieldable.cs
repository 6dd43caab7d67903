using NV.Network.Cloud.Session;

namespace NV.Common;

/// <summary>Clips that play one after another on a source. The manager starts each of them.</summary>
public class AudioClipYieldable(AudioManager manager, AudioChannel channel, AudioSource source, List<AudioClip> clips, Action? callback,
    Action<SoundYieldable>? soundDisposeCallback)
    : SoundYieldable(callback, soundDisposeCallback)
{
    int _currentClipIndex;
    float _time; // that is left of a multi-sound
    bool _ready; // the current clip has been handed to the source
    bool _isHeld; // somebody else speaks on the source
    (float Time, float Pitch, Action<bool>? Follow)? _place; // from which it goes on

    public AudioSource Source => source;
    public AudioChannel Channel => channel;

    internal bool Says(AudioClip? clip) => clips.Exists(said => said == clip);
    internal bool SaysRestOf(AudioClipYieldable other) => other.Rest.All(Says);

    IEnumerable<AudioClip> Rest => clips.Skip(_currentClipIndex);

    public override void OnStart()
    {
        if (clips.Count > 0) QueueClip();
        else
        {
            Log.Warning("Attempted to call a soundYieldable with an empty clip list.");
            _ready = true;
        }
    }

    public override void Play()
    {
        if (IsOver || Paused || _isHeld || _ready) return;
        _ready = true;
        var clip = clips[_currentClipIndex];
        if (channel == AudioChannel.MultiSound)
        {
            _time = clip.Length;
            source.Live?.PlayOnce(clip);
            return;
        }
        if (source == null) return;
        source.Clip = clip;
        if (_place is { } place) (source.Time, _place) = (place.Time, null);
        source.Play();
        manager.ClipPlayedRaiseEvent(clip, channel);
    }

    /// <summary>
    /// Lets somebody else speak on the source in between. The phrase that is being said will be said again from its start, with its marks.
    /// </summary>
    internal void GiveWay()
    {
        var clip = clips[Math.Min(_currentClipIndex, clips.Count - 1)];
        var time = _ready && source != null ? CuePointManager.StartOfPhrase(clip, source.Time) : _place?.Time ?? 0;
        if (source != null) _place = (time, source.Pitch, CuePointManager.Instance?.Hold(source, time));
        (_isHeld, _ready) = (true, false);
        source.Live?.Stop();
    }

    /// <param name="isSaid">What it had to say was said meanwhile.</param>
    internal void GoOn(bool isSaid)
    {
        _isHeld = false;
        if (isSaid)
        {
            (_currentClipIndex, _ready) = (clips.Count, true);
            _place?.Follow?.Invoke(true);
        }
        else
        {
            if (_place is { } place && source != null)
            {
                source.Pitch = place.Pitch; // its volume may have been changed meanwhile
                place.Follow?.Invoke(false);
            }
            Log.Info($"Goes on: {this}");
            manager.QueueForStart(this);
        }
    }

    /// <summary>Pauses the whole source, and with it all sounds that overlap there.</summary>
    public override bool Pause(bool force)
    {
        if (!base.Pause(force)) return false;
        source.Live?.Pause();
        return true;
    }

    public override bool Resume(bool force)
    {
        if (!base.Resume(force)) return false;
        if (channel == AudioChannel.MultiSound && _ready) source.Live?.Resume();
        else if (_currentClipIndex < clips.Count) // otherwise somebody else has said the rest
        {
            _ready = false;
            manager.QueueForStart(this);
        }
        return true;
    }

    /// <summary>Plays the current clip from its start.</summary>
    public override void Restart()
    {
        if (IsOver) return;
        if (source != null) source.Time = 0;
        Resume(true);
    }

    public override void Interupt(bool withCallback)
    {
        if (!IsOver && !_isHeld) source.Live?.Stop(); // else something newer may sound there
        base.Interupt(withCallback);
    }

    public override string ToString() =>
        $"{(clips.Count == 0 ? "No clips" : string.Join(", ", clips.Select(clip => clip.Name)))} on {channel}";

    protected override bool HasEnded()
    {
        if (!_ready) return false;
        if (channel == AudioChannel.MultiSound ? (_time -= Clock.Delta) > 0 : source is { IsDestroyed: false, IsPlaying: true })
            return false;
        if (++_currentClipIndex >= clips.Count) return true;
        _ready = false;
        QueueClip();
        return false;
    }

    protected override void InternalDispose()
    {
        if (channel != AudioChannel.MultiSound) manager.QueueForCleanup(source);
        base.InternalDispose();
    }

    void QueueClip()
    {
        Log.Info($"Queueing audioclip for play: {clips[_currentClipIndex].Name}; Language: {SessionData.Instance.SupportLanguage}; Channel: {channel}");
        manager.QueueForStart(this);
    }
}
