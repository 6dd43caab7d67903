using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace NV.Services;

sealed record Heartbeat(int SessionTime, string StartTime);

sealed record RecordingsToCome(RecordingToCome[] RecordingDatas);

sealed record RecordingToCome(string Name);

/// <summary>
/// What is kept for each student: documents, session times, recordings and writings. Whose they are is decided by the token alone.
/// </summary>
/// <param name="recordings">The folder in which they lie, as files that any player opens, and that anybody may take away.</param>
sealed class StudentRecords(Database database, Arrivals arrivals, TimeProvider time, string recordings)
{
    /// <summary>How long a recording stays, however little room the disk has.</summary>
    static readonly TimeSpan _recordingsKept = TimeSpan.FromDays(366);

    /// <summary>How many of the last recordings stay whatever the clock says: more than come in a day.</summary>
    internal const int LastKept = 100;

    /// <summary>What a file's name can't have on one disk or another, such as the stick that takes the folder to another machine.</summary>
    static readonly char[] _refused = [.. "\"*/:<>?\\|", .. Enumerable.Range(0, ' ').Select(code => (char)code)];

    public IResult Document(Call call)
    {
        var json = Document(call.Student(), call["key"]);
        call.SetHeader("ETag", VersionOf(json));
        return Answer.JsonText(json);
    }

    /// <summary>Keeps a document. Whoever says which version it was made from gets to know if there is another one by now.</summary>
    public IResult KeepDocument(Call call) => database.Together(() =>
    {
        var (student, key) = (call.Student(), call["key"]);
        var stored = Document(student, key);
        if ((call.Header("If-Match") is { } version && version != VersionOf(stored))
            || (call.Header("If-None-Match") == "*" && stored != "null")) throw new Refusal(412, "has_changed");
        var json = call.JsonText();
        database.Run($"INSERT OR REPLACE INTO documents VALUES ({student.Id}, {key}, {json})");
        call.SetHeader("ETag", VersionOf(json));
        return Answer.Done;
    });

    public IResult Heartbeat(Call call)
    {
        var (student, heartbeat) = (call.Student(), call.Read(Json.Default.Heartbeat));
        if (!Guid.TryParse(call["session"], out var session)) throw new Refusal(400, "invalid_request", "The session must be a GUID.");
        var day = Day(heartbeat.StartTime.Split('T')[0], "yyyy-M-d"); // the student's, wherever the clock of this machine stands
        arrivals.Add(ArrivalKind.Heartbeat, student.Id, call.JsonText());
        // A late retry must not shorten a session, nor bring back the day of a clock that has been corrected since.
        database.Run($"""
            INSERT INTO sessions VALUES ({student.Id}, {session.ToString()}, {day}, {heartbeat.SessionTime})
            ON CONFLICT DO UPDATE SET day = excluded.day, seconds = excluded.seconds WHERE excluded.seconds >= seconds
            """);
        return Answer.Done;
    }

    /// <summary>Answers how many seconds were used from one day to another, both included, as a plain number.</summary>
    public IResult Totals(Call call)
    {
        var student = call.Student();
        if (!student.Id.Equals(call.Needed("studentIds"), StringComparison.OrdinalIgnoreCase)) throw new Refusal(403, "access_denied");
        var weekDays = bool.TryParse(call.Query("weekDaysOnly"), out var only) && only;
        var seconds = database.Value<long>($"""
            SELECT coalesce(sum(seconds), 0) FROM sessions
            WHERE person = {student.Id} AND day BETWEEN {Day(call.Needed("start"), "yyyy/M/d")} AND {Day(call.Needed("end"), "yyyy/M/d")} AND NOT ({weekDays} AND strftime('%w', day) IN ('0', '6'))
            """);
        return TypedResults.Text(seconds.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Gives recordings that are to come their ids. The same call sent again gets the same ones.</summary>
    public IResult AnnounceRecordings(Call call)
    {
        var (student, coming) = (call.Student(), call.Read(Json.Default.RecordingsToCome));
        arrivals.AddOnce(ArrivalKind.Recording, call, [call.JsonText()]);
        var announcement = call.Header("callIdentifier") ?? Guid.NewGuid().ToString();
        return Answer.Json(new()
        {
            ["recordingIds"] = Json.Array(coming.RecordingDatas.Select((recording, place) =>
            {
                var name = Encoding.UTF8.GetBytes($"{student.Id} {announcement} {place}");
                var id = new Guid(SHA256.HashData(name).AsSpan(0, 16)).ToString();
                database.Run($"INSERT OR IGNORE INTO kept_recordings VALUES ({id}, {student.Id}, {recording.Name}, NULL)");
                return JsonValue.Create(id);
            })),
        });
    }

    public IResult KeepRecording(Call call)
    {
        var (id, student) = (call["id"], call.Student());
        if (database.Value<string>($"SELECT name FROM kept_recordings WHERE id = {id} AND person = {student.Id}") is not { } name)
            throw new Refusal(404, "unknown_recording");
        var title = string.Join('_', $"{student.FullName} {time.GetLocalNow():yyyy-MM-dd} {name}".Split(_refused));
        while (Encoding.UTF8.GetByteCount(title) > 200) title = title[..^1]; // disks count a name's bytes, of which other scripts need more
        // One that is sent again, perhaps on another day, keeps its name: there would be two of it.
        var file = database.Value<string>($"SELECT file FROM kept_recordings WHERE id = {id}") ?? $"{title} {id}.wav";
        var path = Path.Combine(Directory.CreateDirectory(recordings).FullName, file);
        MakeRoom(Kept().Select(one => one.File), () => database.HasRoom, time.GetUtcNow().UtcDateTime);
        database.Run($"UPDATE kept_recordings SET file = {file} WHERE id = {id}"); // first: the sound may take the last room
        try
        {
            File.WriteAllBytes(path + ".part", call.Body);
            File.Move(path + ".part", path, overwrite: true);
        }
        catch
        {
            File.Delete(path + ".part"); // on a full disk it took the last room, and nobody could sign in
            throw;
        }
        return Answer.Done;
    }

    /// <summary>
    /// Deletes old recordings, the oldest first, before a full disk lets nobody sign in. What a wrong clock has dated back is as old as its
    /// neighbours.
    /// </summary>
    internal static void MakeRoom(IEnumerable<FileInfo> recordings, Func<bool> hasRoom, DateTime now)
    {
        if (hasRoom()) return;
        foreach (var file in recordings.SkipLast(LastKept).Where(file => file.LastWriteTimeUtc <= now)
            .TakeWhile(file => file.LastWriteTimeUtc < now - _recordingsKept && !hasRoom()))
            try { file.Delete(); }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { } // somebody hears or protects it
    }

    /// <summary>All recordings whose sound has arrived, oldest first.</summary>
    public IReadOnlyList<(string Name, byte[] Sound)> Recordings() =>
        [.. Kept().Select(one => (one.Name, File.ReadAllBytes(one.File.FullName)))];

    /// <summary>The recordings that have arrived and that nobody has taken away, oldest first.</summary>
    IEnumerable<(string Name, FileInfo File)> Kept()
    {
        foreach (var one in database.Rows($"SELECT name, file FROM kept_recordings WHERE file IS NOT NULL ORDER BY rowid",
            row => (Name: row.GetString(0), File: new FileInfo(Path.Combine(recordings, row.GetString(1))))))
            if (one.File.Exists) yield return one;
    }

    public IResult KeepArtifacts(Call call)
    {
        arrivals.AddOnce(ArrivalKind.Artifact, call, call.JsonItems());
        return Answer.Done;
    }

    string Document(Person student, string key) =>
        database.Value<string>($"SELECT json FROM documents WHERE person = {student.Id} AND key = {key}") ?? "null";

    static string VersionOf(string json) => $"\"{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(json)))[..32]}\"";

    static string Day(string text, string format) => DateOnly.TryParseExact(text, format, CultureInfo.InvariantCulture, DateTimeStyles.None,
        out var day)
        ? day.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)
        : throw new Refusal(400, "invalid_request", $"{text} is no day.");
}
