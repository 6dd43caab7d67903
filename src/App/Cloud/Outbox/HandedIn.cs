using System.Globalization;
using NV.Network.Cloud.Artifacts;
using NV.Common.Yieldables;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Cloud;

/// <summary>Something that a student has made. It is sent by itself, and nobody waits for it.</summary>
public abstract class HandedIn : Parcel
{
    [NonSerialized] bool _hasArrived;

    /// <summary>The line in which it is sent: parcels of the same one go one after another.</summary>
    internal virtual string Line => "papers";

    internal override bool HasArrived => _hasArrived;

    internal abstract IEnumerator<Wait> Send(Outbox outbox);

    private protected void MarkArrived() => _hasArrived = true;
}

public class WrittenWork : HandedIn
{
    public WritingArtifact Text = new();

    /// <summary>Sends what the student has written in the present activity.</summary>
    /// <param name="instructions">The task for which it was written.</param>
    public static void HandIn(string text, string instructions)
    {
        if (string.IsNullOrEmpty(text) || !SessionData.Instance.SessionActive) return;
        var play = ActivityPlay.Latest;
        Outbox.Instance.Add(new WrittenWork
        {
            Text = new()
            {
                artifactType = nameof(ArtifactTypes.Writing), title = $"{play.Activity} {play.DataSetNum}", description = instructions,
                text = text, activity = play.SequenceName, dataset = play.DataSetNum.ToString(CultureInfo.InvariantCulture),
                product = ProductSetting.Instance.LegacyProduct.ToString(),
            },
        });
    }

    internal override bool IsDamaged => Text.text == "";

    internal override IEnumerator<Wait> Send(Outbox outbox)
    {
        if (CloudCommunication.UploadWritingArtifact($"[{JsonRecord.Write(Text)}]", CallId) is not { } upload) yield break;
        yield return upload;
        if (upload.Success) MarkArrived();
        else Log.Warning("Could not upload writing data");
    }
}

/// <summary>How the questions of an activity were answered.</summary>
public class TrackedAnswers : HandedIn
{
    public DataWrapper Answers = new();

    internal override bool IsDamaged => Answers.Activity == "";

    internal override IEnumerator<Wait> Send(Outbox outbox)
    {
        var upload = CloudCommunication.SendTrackedData(Answers, CallId);
        yield return upload;
        if (upload.Success) MarkArrived();
    }
}

/// <summary>What adults tell support about a machine, sent as a batch of the log. It belongs to no student, and needs no sign-in.</summary>
public class SupportReport : HandedIn
{
    public string Entries = "";

    internal override bool IsDamaged => Entries == "";

    internal override IEnumerator<Wait> Send(Outbox outbox)
    {
        var upload = CloudCommunication.UploadLogs(Entries);
        yield return upload;
        if (upload.Success) MarkArrived();
        else if (upload.Response is { ResponseCode: 400 or 413 }) outbox.PutAside(this, "The service will never take it.");
    }
}

/// <summary>The length of a session so far. Each replaces the one before.</summary>
public class SessionTime : HandedIn
{
    public string Session = "", Heartbeat = "";

    internal override string Line => "time";
    internal override bool IsDamaged => Session == "" || Heartbeat == "";

    internal override IEnumerator<Wait> Send(Outbox outbox)
    {
        var request = CloudCommunication.SendHeartbeat(Heartbeat, Session);
        yield return request;
        if (!request.Success) yield break;
        Log.Info("Heartbeat sent successfully");
        MarkArrived();
    }
}

public class SpokenWork : HandedIn
{
    public StoreRecordingsMetaData Description = new();

    /// <summary>The id that the cloud has given it. If it is sent again, it counts once.</summary>
    public string Place = "";

    /// <summary>How many bytes the sound has.</summary>
    public int Length;

    /// <summary>The sound as a file that any player opens; null here once it is on the disk.</summary>
    [NonSerialized] internal byte[]? Sound;

    public SpokenWork() { }

    public SpokenWork(StoreRecordingsMetaData description, byte[] sound) =>
        (Description, Sound, Length) = (description, sound, sound.Length);

    internal override string Line => "sound";
    internal override bool IsDamaged => Description.RecordingDatas.Length != 1 || Length == 0;

    internal override IEnumerator<Wait> Send(Outbox outbox)
    {
        if (outbox.SoundOf(this) is not { } sound) yield break;
        NetworkRequestYieldable<StoreRecordingsMetaDataResponse>? announced = null;
        if (Place == "")
        {
            yield return announced = CloudCommunication.GetRecordingIds(Description, CallId)!;
            if (announced is not { Success: true, Result.recordingIds: [{ Length: > 0 } given, ..] })
            {
                Log.Error("Could not get ids to upload the recordings");
                yield break;
            }
            if (Place == "")
            {
                Place = given;
                outbox.Store(this);
            }
        }
        if (HasArrived) yield break; // it was sent by another sign-in of the same student
        var title = Description.RecordingDatas[0].Name;
        var upload = CloudCommunication.UploadRecording(Place, sound, title, announced);
        yield return upload;
        if (upload.Success)
        {
            Log.Info("Created artifact: " + title);
            MarkArrived();
            yield break;
        }
        Log.Warning("Failed to upload recording: " + upload.Response?.Url);
        if (upload.Response?.ResponseCode != 404) yield break;
        Place = ""; // it is gone
        outbox.Store(this);
    }
}
