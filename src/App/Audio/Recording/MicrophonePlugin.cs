namespace NV.Recording;

public enum MicrophoneStatus { Uninitialized = -1, Unknown, Ready, NoMicrophone }

/// <summary>What records a student's voice.</summary>
public abstract class MicrophonePlugin : IDisposable
{
    AudioClip? _emptyRecording;

    public virtual MicrophoneStatus MicrophoneStatus { get; set; } = MicrophoneStatus.Uninitialized;

    /// <summary>How loud it is now, from 0 to 1.</summary>
    public float VolumeLevel { get; protected set; }

    public virtual bool IsAuthorized => true;

    /// <summary>The recording that is used if nothing can be recorded, so that the activity goes on.</summary>
    public AudioClip EmptyRecording => _emptyRecording.Live ?? (_emptyRecording = new("FakeRecording", 1, 1, 12000));

    public abstract void InitializeMicrophone();
    public abstract IEnumerator<Wait> StartRecording();
    public abstract IEnumerator<Wait> StopRecording(Action<Recording>? completed);

    /// <summary>Called once in each frame.</summary>
    public abstract void Tick();
    public abstract void Dispose();
}
