using System.Text;
using System.Text.Json;
using Manager;
using NV.Common.Yieldables;
using NV.Network.Cloud.Artifacts;
using NV.Network.Cloud.Session;

namespace NV.Cloud;

/// <summary>
/// Recordings and texts that students have handed in, and the records of their answers, until the cloud has them. Each is a file in a
/// folder of its student, and leaves under a sign-in of that student: the one that it was made in, or the next.
/// </summary>
public class ArtifactOutbox
{
    /// <summary>Stands in a recording's name before the place that the cloud has given it: sent there again, it counts once.</summary>
    const char At = '@';

    const string Recorded = ".take", Written = ".text", Answered = ".answers";

    readonly string _folder = Path.Combine(Run.Current.Options.DataFolder, "recordings");
    readonly HashSet<string> _onTheirWay = [];
    bool _isSending;

    public static ArtifactOutbox Instance => Singleton<ArtifactOutbox>.Instance;

    static string Student => SessionData.Instance.StudentId;

    string StudentFolder => Path.Combine(_folder, Uri.EscapeDataString(Student));

    /// <summary>The present student's, the oldest first.</summary>
    List<string> Waiting => Student == "" || !Directory.Exists(StudentFolder) ? []
        : [.. Directory.GetFiles(StudentFolder).Where(file => Path.GetExtension(file) is Recorded or Written or Answered
            && !_onTheirWay.Contains(NameOf(file))).Order(StringComparer.Ordinal)];

    /// <summary>From now on it doesn't get lost.</summary>
    /// <param name="sound">A file that any player opens.</param>
    public void Add(StoreRecordingsMetaData description, byte[] sound) =>
        Add(Recorded, [.. Encoding.UTF8.GetBytes(JsonRecord.Write(description)), (byte)'\n', .. sound]);

    public void Add(WritingArtifact text) => Add(Written, Encoding.UTF8.GetBytes(JsonRecord.Write(text)));

    public void AddAnswers(DataWrapper answers) => Add(Answered, Encoding.UTF8.GetBytes(JsonRecord.Write(answers)));

    /// <summary>Sends what the present student still has here. Nobody waits for it.</summary>
    /// <param name="isLeaving">All at once, while the student's token is there; otherwise others may send in between.</param>
    public void SendAll(bool isLeaving = false)
    {
        if (NetworkRequestManager.Instance is not { } requests) return;
        if (isLeaving) foreach (var file in Waiting) requests.HandleRequest(Send(file));
        else if (!_isSending) requests.HandleRequest(SendInTurn(requests));
    }

    void Add(string ending, byte[] content)
    {
        if (Student == "") return; // nobody would send it
        var file = Path.Combine(StudentFolder, $"{Clock.Wall.GetUtcNow().Ticks:D19}-{Guid.NewGuid():N}{ending}");
        try
        {
            SafeFile.Write(file, content, survivesPowerCut: true);
            SendAll();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"What a student has handed in can't be kept on the disk: {exception.Message}");
            NetworkRequestManager.Instance?.HandleRequest(Send(file, content));
        }
    }

    IEnumerator<Wait> SendInTurn(NetworkRequestManager requests)
    {
        _isSending = true;
        try
        {
            var tried = new HashSet<string>();
            while (Waiting.Find(file => tried.Add(NameOf(file))) is { } next)
                yield return requests.HandleRequest(Send(next)); // one that can't be read ends alone
        }
        finally { _isSending = false; }
    }

    /// <param name="content">The file's, if there is none.</param>
    IEnumerator<Wait> Send(string file, byte[]? content = null)
    {
        var name = NameOf(file);
        _onTheirWay.Add(name);
        try
        {
            content ??= File.ReadAllBytes(file);
            var steps = Path.GetExtension(file) switch
            {
                Written => SendText(file, content),
                Answered => SendAnswers(file, content),
                _ => SendRecording(file, content),
            };
            while (steps.MoveNext()) yield return steps.Current;
        }
        finally { _onTheirWay.Remove(name); }
    }

    static IEnumerator<Wait> SendText(string file, byte[] content)
    {
        if (Read<WritingArtifact>(file, content, static text => text.text != "") is not { } text
            || CloudCommunication.UploadWritingArtifact($"[{JsonRecord.Write(text)}]", NameOf(file)) is not { } upload) yield break;
        yield return upload;
        if (upload.Success) Forget(file);
        else Log.Warning("Could not upload writing data");
    }

    static IEnumerator<Wait> SendAnswers(string file, byte[] content)
    {
        if (Read<DataWrapper>(file, content, static answers => answers.Activity != "") is not { } answers) yield break;
        var upload = CloudCommunication.SendTrackedData(answers, NameOf(file));
        yield return upload;
        if (upload.Success) Forget(file);
    }

    static IEnumerator<Wait> SendRecording(string file, byte[] content)
    {
        var end = Math.Max(0, Array.IndexOf(content, (byte)'\n'));
        if (Read<StoreRecordingsMetaData>(file, content.AsSpan(0, end), static about => about.RecordingDatas.Length == 1)
            is not { } description) yield break;
        var (name, title) = (NameOf(file), description.RecordingDatas[0].Name);
        var place = Uri.UnescapeDataString(Path.GetFileNameWithoutExtension(file)[name.Length..].TrimStart(At));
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
        var upload = CloudCommunication.UploadRecording(place, content[(end + 1)..], title, announced);
        yield return upload;
        if (upload.Success)
        {
            Log.Info("Created artifact: " + title);
            Forget(file);
            yield break;
        }
        Log.Warning("Failed to upload recording: " + upload.Response?.Url);
        if (upload.Response?.ResponseCode == 404) Rename(file, name); // the place is gone
    }

    /// <summary>Null for what is damaged: it is put aside, where somebody may still make sense of it.</summary>
    static T? Read<T>(string file, ReadOnlySpan<byte> json, Func<T, bool> isWhole) where T : class, new()
    {
        try
        {
            var record = JsonRecord.Read<T>(Encoding.UTF8.GetString(json));
            return isWhole(record) ? record : throw new JsonException("It isn't whole.");
        }
        catch (JsonException exception)
        {
            Log.Error($"'{Path.GetFileName(file)}', which a student has handed in, is damaged and put aside: {exception.Message}");
            File.Move(file, file + ".damaged", overwrite: true);
            return null;
        }
    }

    static string NameOf(string file) => Path.GetFileNameWithoutExtension(file).Split(At)[0];

    static void Forget(string file)
    {
        if (File.Exists(file)) File.Delete(file);
    }

    /// <summary>One that couldn't be written has no file.</summary>
    static string Rename(string file, string name)
    {
        var renamed = Path.Combine(Path.GetDirectoryName(file)!, name + Recorded);
        if (File.Exists(file)) File.Move(file, renamed, overwrite: true);
        return renamed;
    }
}
