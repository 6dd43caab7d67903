using NV.Recording;

/// <summary>Tells the remote log what works on this device.</summary>
public class DeviceCheck : Component
{
    readonly DeviceCheckDetails _details = new();

    /// <summary>Logs what works on this device, whatever the log's level is.</summary>
    public void UpdateDeviceDetails(bool vidSuccess, bool animSuccess, bool recSuccess)
    {
        (_details.VideoSuccess, _details.AnimationSuccess, _details.RecordingSuccess) = (vidSuccess, animSuccess, recSuccess);
        _details.Message = "Device Check Details";
        LogHandler.ForceLog(_details);
    }

    /// <summary>Whether a microphone is ready to record somebody.</summary>
    public bool MicCheck() => RecordingManager.Instance?.MicrophonePlugin.MicrophoneStatus == MicrophoneStatus.Ready;
}
