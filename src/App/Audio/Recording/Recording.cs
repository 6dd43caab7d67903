namespace NV.Recording;

/// <summary>Something that a student has said.</summary>
public abstract class Recording : Disposable
{
    /// <summary>Whether there was no microphone: then it is silent, and never sent.</summary>
    public bool IsFake { get; set; }

    public abstract string Name { get; set; }
    public abstract AudioClip? GetAudioClip();

    /// <summary>The recording as a file that any player opens.</summary>
    public abstract byte[] GetWavBytes();
}

/// <param name="clip">What was recorded; the recording keeps it without the silence at its end.</param>
public class EngineRecording(AudioClip clip) : Recording
{
    readonly AudioClip _clip = clip.TrimSilence(0);

    public override string Name { get => _clip.Name; set => _clip.Name = value; }
    public override AudioClip? GetAudioClip() => _clip.Live;
    public override byte[] GetWavBytes() => AudioClipExtensions.GetWavBytes(_clip.GetData(), _clip.Rate, _clip.Channels);

    protected override void InternalDispose()
    {
        if (_clip.IsDestroyed) return;
        Log.Info("Disposing audioclip: " + _clip.Name);
        _clip.Destroy();
    }
}
