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

    public AudioSource Source => source;
    public AudioChannel Channel => channel;

    internal bool Says(AudioClip? clip) => clips.Exists(said => said == clip);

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
        if (IsOver || Paused || _ready) return;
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
        source.Play();
        manager.ClipPlayedRaiseEvent(clip, channel);
    }

    /// <summary>Holds the whole source, and with it all that overlaps there.</summary>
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
        else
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
        if (!IsOver) source.Live?.Stop(); // else something newer may sound there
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
