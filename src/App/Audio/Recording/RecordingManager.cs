using System.Globalization;
using NV.Cloud;
using NV.Network.Cloud.Artifacts;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Recording;

/// <summary>
/// Records what students say, keeps it by name until the scene changes, and hands in what is meant to be kept.
/// </summary>
public class RecordingManager : Component
{
    static readonly ManagerInstance<RecordingManager> _instance = new();

    readonly Dictionary<string, Recording> _recordingAudioClipsToUpload = [], _cachedAudioClips = [];
    readonly SampleAggregator _sampleAggregator = new();
    readonly SessionData _sessionData = SessionData.Instance;

    string _currentRecordingName = "";

    public static RecordingManager? Instance => _instance.Value;

    static ActivityPlay Play => ActivityPlay.Latest;

    public MicrophonePlugin MicrophonePlugin { get; } = new MicrophonePluginImpl();

    public bool IsRecording { get; private set; }

    /// <summary>How loud the student is now, compared with everything that was heard before.</summary>
    public float CurrentNormalizedVolume => _sampleAggregator.NormalizedVolume;

    /// <param name="recordingName">Left empty, it is named after the activity.</param>
    public IEnumerator<Wait> StartRecording(string recordingName)
    {
        if (string.IsNullOrEmpty(recordingName))
            recordingName = _sessionData.SessionActive ? Play.Activity + Play.DataSetNum
                : "Recording_#" + Clock.Now.ToString(CultureInfo.InvariantCulture);
        Log.Info("Started recording: " + recordingName);
        if (_sessionData.SessionActive) Outbox.Instance.ReserveSound();
        (IsRecording, _currentRecordingName) = (true, recordingName);
        if (AudioManager.Instance is { IsPaused: false } audio)
            audio.StopAudioClipOnChannel(AudioChannel.Instruction); // it would be heard on the recording
        ScreenReader.Stop();
        return MicrophonePlugin.StartRecording();
    }

    /// <param name="callback">Gets the clip, or none if nothing was being recorded.</param>
    /// <param name="save">It is to be sent; otherwise it can only be played.</param>
    public void StopRecording(Action<AudioClip?>? callback, bool save)
    {
        if (!IsRecording)
        {
            Callbacks.Run(callback, null);
            return;
        }
        Log.Info("Stop recording");
        var name = _currentRecordingName;
        End(recording =>
        {
            recording.Name = name;
            Keep(save ? _recordingAudioClipsToUpload : _cachedAudioClips, recording);
            Callbacks.Run(callback, recording.GetAudioClip());
        });
    }

    public AudioClip? GetSavedRecording(string recordingName) =>
        (_recordingAudioClipsToUpload.GetValueOrDefault(recordingName) ?? _cachedAudioClips.GetValueOrDefault(recordingName))
            ?.GetAudioClip();

    /// <summary>Hands in all recordings that wait. From now on they can't get lost.</summary>
    public void UploadRecordings()
    {
        if (!_sessionData.SessionActive) return;
        // what is silent has been cut to a single value
        var waiting = _recordingAudioClipsToUpload.Values
            .Where(static recording => recording is { IsFake: false } && recording.GetAudioClip() is { Samples: > 1 }).ToList();
        if (waiting.Count > 0) Log.Info("Uploading recordings");
        foreach (var recording in waiting)
        {
            Outbox.Instance.Add(new SpokenWork(Describe(recording.Name), recording.GetWavBytes()));
            _recordingAudioClipsToUpload.Remove(recording.Name);
            Keep(_cachedAudioClips, recording);
        }
    }

    protected override void Created() => _instance.Claim(this);

    protected override void Started()
    {
        var hub = GlobalEventManager.Instance!;
        hub.OnLeave += HandIn;
        hub.OnSceneChange += Reset;
        hub.OnPause += InterruptRecording;
    }

    protected override void Update()
    {
        MicrophonePlugin.Tick();
        if (!IsRecording) return;
        _sampleAggregator.Add(MicrophonePlugin.VolumeLevel);
        TimerManager.Instance?.RestartTimeoutTimer(false); // whoever speaks is there, though nothing is touched
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.OnLeave -= HandIn;
            hub.OnSceneChange -= Reset;
            hub.OnPause -= InterruptRecording;
        }
        DiscardAll();
        MicrophonePlugin.Dispose();
    }

    static StoreRecordingsMetaData Describe(string name) => new()
    {
        Product = ProductSetting.Instance.LegacyProduct.ToString(), Activity = Play.Activity, DataSetNum = Play.DataSetNum,
        RecordingDatas = [new() { Name = $"{Play.Activity} - {Play.DataSetNum} ({name.Split('|')[0]})" }],
    };

    static void Keep(Dictionary<string, Recording> store, Recording recording)
    {
        if (store.Remove(recording.Name, out var old)) old.Dispose();
        store[recording.Name] = recording;
    }

    /// <summary>Drops a recording that a pause interrupts.</summary>
    void InterruptRecording(object? sender, EventArgs e)
    {
        if (!IsRecording) return;
        Log.Info("Interrupted Recording because activity was paused.");
        End(null);
    }

    /// <summary>
    /// Hands in the recordings of a student who leaves in the middle, or has recorded something again after the end: they are for the
    /// teacher, too.
    /// </summary>
    void HandIn(object? sender, EventArgs e) => UploadRecordings();

    void Reset(object? sender, EventArgs e)
    {
        if (IsRecording) End(null);
        DiscardAll();
    }

    /// <param name="completed">Gets the recording; without it, nothing is kept.</param>
    void End(Action<Recording>? completed)
    {
        IsRecording = false;
        _sampleAggregator.Add(0); // nothing is heard any more
        Start(MicrophonePlugin.StopRecording(completed));
    }

    void DiscardAll()
    {
        foreach (var store in (Dictionary<string, Recording>[])[_recordingAudioClipsToUpload, _cachedAudioClips])
        {
            foreach (var recording in store.Values) recording.Dispose();
            store.Clear();
        }
    }
}
