namespace NV.Recording;

/// <summary>The microphone of this machine, as the system chooses it.</summary>
public class MicrophonePluginImpl : MicrophonePlugin
{
    const int Rate = 12000, Samples = 1024;

    /// <summary>How many seconds a recording takes at most; what is said later is lost.</summary>
    const float LongestRecording = 120;

    /// <summary>The clip that is being recorded.</summary>
    AudioClip? _audioClip;

    /// <summary>The status of the microphone. Looking for one opens the sound system, so it happens only when somebody asks.</summary>
    public override MicrophoneStatus MicrophoneStatus
    {
        get
        {
            if (base.MicrophoneStatus == MicrophoneStatus.Uninitialized) InitializeMicrophone();
            return base.MicrophoneStatus;
        }
        set => base.MicrophoneStatus = value;
    }

    public override bool IsAuthorized => PermissionManager.Instance?.GetPermission(PermissionManager.PermissionKind.Microphone) is
        { Status: PermissionManager.PermissionStatus.Allowed };

    /// <summary>Looks what is connected.</summary>
    public override void InitializeMicrophone() =>
        MicrophoneStatus = Microphone.Devices.Length > 0 ? MicrophoneStatus.Ready : MicrophoneStatus.NoMicrophone;

    public override IEnumerator<Wait> StartRecording()
    {
        InitializeMicrophone(); // it may have been plugged in since
        Forget();
        if (MicrophoneStatus == MicrophoneStatus.Ready && (_audioClip = Microphone.Start(null, LongestRecording, Rate)) == null)
        {
            yield return Wait.Frame;
            Log.Warning($"Microphone failed to start capturing audio. Using fake audioClip instead. Devices: {string.Join(", ", Microphone.Devices)}");
        }
        _audioClip = _audioClip.Live ?? EmptyRecording;
    }

    public override IEnumerator<Wait> StopRecording(Action<Recording>? completed)
    {
        Microphone.End();
        VolumeLevel = 0;
        var clip = _audioClip.Live ?? EmptyRecording;
        _audioClip = null; // the next recording may begin before this one is handed over
        yield return Wait.Frame;
        if (completed != null) Callbacks.Run(completed, new EngineRecording(clip) { IsFake = clip == EmptyRecording });
        if (clip != EmptyRecording) clip.Destroy();
    }

    public override void Tick()
    {
        if (_audioClip == null) return;
        Span<float> heard = stackalloc float[Samples];
        Microphone.GetLatest(heard);
        var sum = 0f;
        foreach (var value in heard) sum += value * value;
        VolumeLevel = MathF.Sqrt(sum / Samples);
    }

    public override void Dispose()
    {
        Microphone.End();
        Forget();
    }

    void Forget()
    {
        if (_audioClip != EmptyRecording) _audioClip.Live?.Destroy();
        _audioClip = null;
    }
}
