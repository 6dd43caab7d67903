using NV.DebugTools;
using NV.Recording;

/// <summary>Shows all sources of sound, what plays and waits, and the microphone, which can be tried.</summary>
public class AudioMoreInfoPanel : AudioPanel
{
    const string TestRecording = "testRecording";
    const float RecordingTime = 5;

    static readonly string[] _own = ["Instruction", "Music 1", "Music 2", "SFX"];

    Routine? _recording;

    static RecordingManager Recorder => RecordingManager.Instance!;

    public void ReauthorizeMicrophone() => PermissionManager.Instance.Live?.RequestNeededPermissions();

    public void Record()
    {
        _recording?.Stop();
        _recording = Start(RecordForAWhile());
    }

    /// <summary>Keeps what was recorded, and plays it.</summary>
    public void StopRecording() => Recorder.StopRecording(clip => Scenes.FindObject("SFX")?.Get<AudioSource>()?.PlayOnce(clip), save: true);

    protected override void Created()
    {
        OnClick("Ask For Microphone", ReauthorizeMicrophone);
        OnClick("Record", Record);
    }

    protected override void Update()
    {
        var (sources, audio, microphone) = (Scenes.FindAll<AudioSource>(), AudioManager.Instance!, Recorder.MicrophonePlugin);
        Show("# Audio Sources In Scene", sources.Count);
        Show("Extra Source Names", string.Join(", ", sources.Select(source => source.Object.Name).Distinct().Except(_own)));
        ShowListener();
        Show("Listener Pause", AudioMixer.IsPaused);
        Show("Listener Volume", AudioMixer.Volume);
        Show("Microphone Permission", microphone.IsAuthorized);
        Show("Microphone Status", microphone.MicrophoneStatus);
        Show("Microphone Volume", microphone.VolumeLevel);
        Show("Audio Manager Is Playing", audio.AudioPlaying);
        Show("Timeout Audio", audio.TimeoutAudio is { } clips ? string.Join(", ", clips.Select(clip => clip.Name)) : "None");
        Show("Active Yieldables", string.Join('\n', audio.ActiveYieldables));
    }

    /// <summary>Shows who listens: there is one, at the main camera, unless the machine has no device for sound.</summary>
    void ShowListener()
    {
        Show("# Audio Listeners", AudioMixer.HasDevice ? 1 : 0);
        if (Camera.Main is not { } listener) return;
        Show("Listener Hash", listener.GetHashCode());
        Show("Listener Enabled", listener.IsOn);
        Show("Listener Active And Enabled", listener.IsWorking);
        Show("Listener Position", listener.Object.Position);
    }

    /// <summary>Ends a recording: nothing goes on recording when nobody sees it.</summary>
    protected override void SwitchedOff()
    {
        if (_recording is { IsDone: false }) RecordingManager.Instance.Live?.StopRecording(null, save: false);
        _recording?.Stop();
    }

    IEnumerator<Wait> RecordForAWhile()
    {
        yield return Start(Recorder.StartRecording(TestRecording));
        yield return Wait.RealSeconds(RecordingTime);
        StopRecording();
    }
}
