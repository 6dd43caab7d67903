using System.Text;
using System.Text.Json;
using Manager;
using NV.Common.Yieldables;
using NV.Network.Cloud.Artifacts;
using NV.Network.Cloud.Session;

namespace NV.Cloud;

/// <summary>
/// Recordings that students have handed in, until the cloud has them. Each is a file in a folder of its student, and leaves under a sign-in
/// of that student: the one that it was made in, or the next.
/// </summary>
public class RecordingOutbox
{
    /// <summary>Stands in a file's name before the place that the cloud has given it: sent there again, it still counts once.</summary>
    const char At = '@';

    const string Ending = ".take";

    readonly string _folder = Path.Combine(Run.Current.Options.DataFolder, "recordings");
    readonly HashSet<string> _onTheirWay = [];
    bool _isSending;

    public static RecordingOutbox Instance => Singleton<RecordingOutbox>.Instance;

    static string Student => SessionData.Instance.StudentId;

    string StudentFolder => Path.Combine(_folder, Uri.EscapeDataString(Student));

    /// <summary>The present student's, the oldest first.</summary>
    List<string> Waiting => Student == "" || !Directory.Exists(StudentFolder) ? []
        : [.. Directory.GetFiles(StudentFolder, "*" + Ending).Where(file => !_onTheirWay.Contains(NameOf(file)))
            .Order(StringComparer.Ordinal)];

    /// <summary>From now on it doesn't get lost.</summary>
    /// <param name="sound">A file that any player opens.</param>
    public void Add(StoreRecordingsMetaData description, byte[] sound)
    {
        var file = Path.Combine(StudentFolder, $"{Clock.Wall.GetUtcNow().Ticks:D19}-{Guid.NewGuid():N}{Ending}");
        try
        {
            SafeFile.Write(file, [.. Encoding.UTF8.GetBytes(JsonRecord.Write(description)), (byte)'\n', .. sound], survivesPowerCut: true);
            SendAll();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"A recording can't be kept on the disk: {exception.Message}");
            NetworkRequestManager.Instance!.HandleRequest(Send(file, description, sound));
        }
    }

    /// <summary>Sends what the present student still has here. Nobody waits for it.</summary>
    /// <param name="isLeaving">All at once, while the student's token is there; otherwise others may send in between.</param>
    public void SendAll(bool isLeaving = false)
    {
        if (NetworkRequestManager.Instance is not { } requests) return;
        if (isLeaving) foreach (var file in Waiting) requests.HandleRequest(Send(file));
        else if (!_isSending) requests.HandleRequest(SendInTurn());
    }

    IEnumerator<Wait> SendInTurn()
    {
        _isSending = true;
        try
        {
            var tried = new HashSet<string>();
            while (Waiting.Find(file => tried.Add(NameOf(file))) is { } next)
                for (var steps = Send(next); steps.MoveNext();) yield return steps.Current;
        }
        finally { _isSending = false; }
    }

    IEnumerator<Wait> Send(string file)
    {
        var content = File.ReadAllBytes(file);
        var end = Math.Max(0, Array.IndexOf(content, (byte)'\n'));
        StoreRecordingsMetaData description;
        try { description = JsonRecord.Read<StoreRecordingsMetaData>(Encoding.UTF8.GetString(content, 0, end)); }
        catch (JsonException exception)
        {
            Log.Error($"The recording '{Path.GetFileName(file)}' is damaged and put aside: {exception.Message}");
            File.Move(file, file + ".damaged", overwrite: true);
            return Enumerable.Empty<Wait>().GetEnumerator();
        }
        return Send(file, description, content[(end + 1)..]);
    }

    IEnumerator<Wait> Send(string file, StoreRecordingsMetaData description, byte[] sound)
    {
        var (name, title) = (NameOf(file), description.RecordingDatas[0].Name);
        _onTheirWay.Add(name);
        try
        {
            var place = Uri.UnescapeDataString(Path.GetFileName(file)[name.Length..^Ending.Length].TrimStart(At));
            NetworkRequestYieldable<StoreRecordingsMetaDataResponse>? announced = null;
            if (place == "")
            {
                yield return announced = CloudCommunication.GetRecordingIds(description)!;
                if (announced is not { Success: true, Result.recordingIds: [{ Length: > 0 } given, ..] })
                {
                    Log.Error("Could not get ids to upload the recordings");
                    yield break;
                }
                place = given;
                file = Rename(file, $"{name}{At}{Uri.EscapeDataString(place)}");
            }
            var upload = CloudCommunication.UploadRecording(place, sound, title, announced);
            yield return upload;
            if (upload.Success)
            {
                Log.Info("Created artifact: " + title);
                if (File.Exists(file)) File.Delete(file);
                yield break;
            }
            Log.Warning("Failed to upload recording: " + upload.Response?.Url);
            if (upload.Response?.ResponseCode == 404) Rename(file, name); // the place is gone
        }
        finally { _onTheirWay.Remove(name); }
    }

    static string NameOf(string file) => Path.GetFileNameWithoutExtension(file).Split(At)[0];

    /// <summary>One that couldn't be written has no file.</summary>
    static string Rename(string file, string name)
    {
        var renamed = Path.Combine(Path.GetDirectoryName(file)!, name + Ending);
        if (File.Exists(file)) File.Move(file, renamed, overwrite: true);
        return renamed;
    }
}
