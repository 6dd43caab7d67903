namespace NV.Timeline;

/// <summary>A track of sounds.</summary>
public class NVAudioTrack : StoryTrack
{
    internal NVAudioTrack() { }
    public NVAudioTrack(string name) : base(name) { }
}

/// <summary>What a timeline plays through the application's channels: one sound, or the one for the student's language.</summary>
public class NVAudioBehavior
{
    internal AudioType _audioType;
    public AudioClip? Clip, L1AudioClip, L2AudioClip;
    public AudioChannel Channel = AudioChannel.MultiSound;

    public enum AudioType { Simple, Langugage }

    internal void Play()
    {
        if (AudioManager.Instance is not { } manager) return;
        if (_audioType == AudioType.Langugage) manager.PlayLanguageAudio([L1AudioClip], [L2AudioClip], Channel, false, null);
        else if (Clip != null) manager.PlayAudioOnChannel(Clip, Channel);
    }
}

/// <summary>A sound that begins when its timeline gets there. It goes on when the timeline stops.</summary>
public class NVTimelineAudio : StoryClip
{
    public NVAudioBehavior template = new();
    internal float _seconds;

    internal NVTimelineAudio() { }

    /// <param name="seconds">Of the timeline; the sound may be longer.</param>
    public NVTimelineAudio(float seconds, NVAudioBehavior sound) => (_seconds, template) = (seconds, sound);

    public override float Seconds => _seconds;

    protected internal override void Prepare(Director director, SceneObject? target)
    {
        if (_seconds <= 0) Log.Warning("Audio Tracks with duration 0 cannot be played.");
    }

    protected internal override void Show(Director director, SceneObject? target, float before, float now)
    {
        if (before < 0 && now < _seconds) template.Play();
    }
}
