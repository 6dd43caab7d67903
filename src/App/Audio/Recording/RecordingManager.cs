using System.Globalization;
using NV.Cloud;
using NV.Common.Yieldables;
using NV.Network.Cloud.Artifacts;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Recording;

/// <summary>
/// Records what students say, keeps it by name until the scene changes, and sends what is meant to be kept. A recording that wasn't sent
/// waits for the next time.
/// </summary>
public class RecordingManager : Component
{
    static readonly ManagerInstance<RecordingManager> _instance = new();

    readonly Dictionary<string, Recording> _recordingAudioClipsToUpload = [], _cachedAudioClips = [];
    readonly HashSet<Recording> _clipsBeingUploaded = [];
    readonly SampleAggregator _sampleAggregator = new();
    readonly SessionData _sessionData = SessionData.Instance;

    string _currentRecordingName = "";

    public static RecordingManager? Instance => _instance.Value;

    public MicrophonePlugin MicrophonePlugin { get; } = new MicrophonePluginImpl();

    public bool IsRecording { get; private set; }

    /// <summary>How loud the student is now, beside all that was heard before.</summary>
    public float CurrentNormalizedVolume => _sampleAggregator.NormalizedVolume;

    /// <param name="recordingName">Left empty, it is named after the activity.</param>
    public IEnumerator<Wait> StartRecording(string recordingName)
    {
        if (string.IsNullOrEmpty(recordingName))
            recordingName = _sessionData.SessionActive ? _sessionData.Activity + _sessionData.DataSetNum
                : "Recording_#" + Clock.Now.ToString(CultureInfo.InvariantCulture);
        Log.Info("Started recording: " + recordingName);
        (IsRecording, _currentRecordingName) = (true, recordingName);
        AudioManager.Instance?.StopAudioClipOnChannel(AudioChannel.Instruction); // it would be heard on the recording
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
        IsRecording = false;
        _sampleAggregator.Add(0);
        var name = _currentRecordingName;
        Start(MicrophonePlugin.StopRecording(recording =>
        {
            recording.Name = name;
            Keep(save ? _recordingAudioClipsToUpload : _cachedAudioClips, recording);
            Callbacks.Run(callback, recording.GetAudioClip());
        }));
    }

    public AudioClip? GetSavedRecording(string recordingName) =>
        (_recordingAudioClipsToUpload.GetValueOrDefault(recordingName) ?? _cachedAudioClips.GetValueOrDefault(recordingName))
            ?.GetAudioClip();

    /// <summary>Sends all that waits for it.</summary>
    public void UploadRecordings()
    {
        if (!_sessionData.SessionActive) return;
        var waiting = _recordingAudioClipsToUpload.Values.Where(recording => !recording.IsFake && _clipsBeingUploaded.Add(recording))
            .ToList();
        if (waiting.Count == 0) return;
        Log.Info("Uploading recordings");
        // Until it is sent, a new take may replace it, the scene may change, or the student may sign out.
        Start(Upload([.. waiting.Select(recording => (recording, recording.Name, recording.GetWavBytes(),
            CloudCommunication.GetRecordingIds(Describe(recording.Name))))]));
    }

    protected override void Created() => _instance.Claim(this);

    protected override void Started()
    {
        var hub = GlobalEventManager.Instance!;
        hub.OnSceneChange += Reset;
        hub.OnPause += InterruptRecording;
    }

    protected override void Update()
    {
        MicrophonePlugin.Tick();
        if (!IsRecording) return;
        _sampleAggregator.Add(MicrophonePlugin.VolumeLevel);
        TimerManager.Instance?.RestartTimeoutTimer(false); // who speaks is there, though nothing is touched
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.OnSceneChange -= Reset;
            hub.OnPause -= InterruptRecording;
        }
        DiscardAll();
        MicrophonePlugin.Dispose();
    }

    IEnumerator<Wait> Upload(List<(Recording, string, byte[], NetworkRequestYieldable<StoreRecordingsMetaDataResponse>?)> recordings)
    {
        foreach (var (recording, name, sound, ids) in recordings)
        {
            while (ids?.IsComplete() == false) yield return Wait.Frame;
            if (ids is not { Success: true, Result.recordingIds: { Length: > 0 } places })
            {
                Log.Error("Could not get ids to upload the recordings");
                places = [];
            }
            foreach (var id in places)
            {
                var upload = CloudCommunication.UploadRecording(id, sound, name, ids);
                while (!upload.IsComplete()) yield return Wait.Frame;
                if (!upload.Success)
                {
                    Log.Warning("Failed to upload recording: " + upload.Response?.Url);
                    continue;
                }
                Log.Info("Created artifact: " + name);
                if (_recordingAudioClipsToUpload.GetValueOrDefault(name) != recording) continue; // there is a new one by now, or none
                _recordingAudioClipsToUpload.Remove(name);
                Keep(_cachedAudioClips, recording);
            }
            _clipsBeingUploaded.Remove(recording);
        }
    }

    StoreRecordingsMetaData Describe(string name) => new()
    {
        Product = ProductSetting.Instance.LegacyProduct.ToString(), Activity = _sessionData.Activity, DataSetNum = _sessionData.DataSetNum,
        RecordingDatas = [new() { Name = $"{_sessionData.Activity} - {_sessionData.DataSetNum} ({name.Split('|')[0]})" }],
    };

    static void Keep(Dictionary<string, Recording> store, Recording recording)
    {
        if (store.Remove(recording.Name, out var old)) old.Dispose();
        store[recording.Name] = recording;
    }

    /// <summary>What is said into a pause is nothing.</summary>
    void InterruptRecording(object? sender, EventArgs e)
    {
        if (!IsRecording) return;
        Log.Info("Interrupted Recording because activity was paused.");
        Abandon();
    }

    void Reset(object? sender, EventArgs e)
    {
        if (IsRecording) Abandon();
        DiscardAll();
    }

    void Abandon()
    {
        IsRecording = false;
        Start(MicrophonePlugin.StopRecording(null));
    }

    /// <summary>What is on its way still arrives; if it doesn't, nobody else sends it in another's name.</summary>
    void DiscardAll()
    {
        foreach (var store in (Dictionary<string, Recording>[])[_recordingAudioClipsToUpload, _cachedAudioClips])
        {
            foreach (var recording in store.Values) recording.Dispose();
            store.Clear();
        }
    }
}
