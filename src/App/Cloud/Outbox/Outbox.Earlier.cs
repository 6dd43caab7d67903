using System.Text;
using System.Text.Json;
using NV.Cloud.DTO;
using NV.Network.Cloud.Artifacts;

namespace NV.Cloud;

// What earlier versions have left in folders of their own: completed activities, and what was handed in.
public partial class Outbox
{
    /// <summary>Its coins were a number, not yet a change to the student's record.</summary>
    public sealed class EarlierWork : CompletedWork
    {
        public int Earned;
        public bool IsPaid;
    }

    /// <summary>
    /// Each file goes as soon as a parcel stands in its place. The cloud knows both by the same name, so that what has arrived already
    /// counts once.
    /// </summary>
    void TakeOver()
    {
        var data = Run.Current.Options.DataFolder;
        TakeOver(Path.Combine(data, "completed"), "*.json", ReadWork);
        var students = new DirectoryInfo(Path.Combine(data, "recordings"));
        if (!students.Exists) return;
        foreach (var student in students.GetDirectories()) TakeOver(student.FullName, "*", ReadHandedIn);
        Try(() =>
        {
            if (!students.EnumerateFileSystemInfos().Any()) students.Delete();
        });
    }

    void TakeOver(string folder, string pattern, Func<string, Parcel?> read)
    {
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.GetFiles(folder, pattern))
            Try(() =>
            {
                try
                {
                    if (read(file) is not { } parcel) return;
                    if (parcel.IsDamaged || parcel.StudentId == "") throw new JsonException("It isn't whole.");
                    Store(parcel);
                    if (parcel.IsStored) File.Delete(file);
                }
                catch (JsonException exception) { PutAside(file, exception.Message); }
            });
        Try(() =>
        {
            if (Directory.GetFiles(folder).Length == 0) Directory.Delete(folder, recursive: true); // there may be room that was taken
        });
    }

    Parcel? ReadWork(string file)
    {
        var old = JsonRecord.Read<EarlierWork>(File.ReadAllText(file));
        var work = new CompletedWork { Report = old.Report, Progress = old.Progress, IsReported = old.IsReported, Product = old.Product };
        if (old is { IsPaid: false, Earned: > 0 })
            work.Changes.Add(RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable())
                .Add(nameof(RewardsDataSerializable.BoosterBits), old.Earned).Add(nameof(RewardsDataSerializable.XP), old.Earned));
        return Named(work, old.CallId, old.StudentId, File.GetLastWriteTimeUtc(file).Ticks);
    }

    /// <summary>
    /// The folder is named after the student, the file after its time. A recording's name may end with the place that it was given.
    /// </summary>
    Parcel? ReadHandedIn(string file)
    {
        var (name, content) = (Path.GetFileNameWithoutExtension(file).Split('@'), File.ReadAllBytes(file));
        var kind = Path.GetExtension(file);
        var end = kind == ".take" ? Math.Max(0, Array.IndexOf(content, (byte)'\n')) : content.Length; // sound follows
        var json = Encoding.UTF8.GetString(content, 0, end);
        HandedIn? parcel = kind switch
        {
            ".text" => new WrittenWork { Text = JsonRecord.Read<WritingArtifact>(json) },
            ".answers" => new TrackedAnswers { Answers = JsonRecord.Read<DataWrapper>(json) },
            ".take" => new SpokenWork(JsonRecord.Read<StoreRecordingsMetaData>(json), content[(end + 1)..])
                { Place = name.Length > 1 ? Uri.UnescapeDataString(name[1]) : "" },
            _ => null,
        };
        if (parcel == null) return null;
        _ = long.TryParse(name[0].Split('-')[0], out var time);
        return Named(parcel, name[0], Uri.UnescapeDataString(Path.GetFileName(Path.GetDirectoryName(file)!)), time);
    }

    Parcel Named(Parcel parcel, string callId, string student, long time)
    {
        (parcel.CallId, parcel.StudentId) = (callId, student);
        parcel.File = FileFor(parcel, time);
        return parcel;
    }
}
