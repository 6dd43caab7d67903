using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Cloud.DTO;
using NV.Network.Request;

namespace NV.Cloud;

/// <summary>A record of the present student's has been read to be changed.</summary>
/// <param name="json">As it is with all that is done to it.</param>
public class RecordEventArgs(string key, string json) : EventArgs
{
    public string Key => key;
    public string Json => json;
}

// The students' records, which other machines change, too.
public partial class Outbox
{
    const float ChangeAgainTime = 5; // seconds

    /// <summary>Another machine has just written the same record.</summary>
    const float ReadAgainTime = 0.2f;

    /// <summary>Longer than any machine takes from reading a record to having written it.</summary>
    const float WatchTime = 30;

    /// <summary>The sign-in in which a student's records are being changed.</summary>
    readonly Dictionary<string, int> _writers = [];

    /// <summary>Changes that the cloud has, and of which no file here says otherwise: nobody will ever send them again.</summary>
    readonly HashSet<string> _answered = [];

    /// <summary>Records of the present student that the last try could not change.</summary>
    readonly HashSet<string> _cutOff = [];

    public event EventHandler<RecordEventArgs>? RecordRead;

    /// <summary>The last try to change one of the present student's records has failed, and will be followed by another.</summary>
    public bool IsCutOff(StudentDataKey record) => _cutOff.Contains(record.ToString());

    /// <summary>Changes one of the present student's records. From now on that doesn't get lost.</summary>
    /// <param name="after">It is made only if all of that is.</param>
    public void Change(RecordChange change, Parcel? after = null)
    {
        if (after is { IsRefused: true }) return;
        if (after == null || !_waiting.Contains(after))
        {
            Add(new() { Changes = [change] });
            return;
        }
        after.Changes.Add(change);
        Store(after);
    }

    /// <summary>Something has still to be done to one of the present student's records.</summary>
    public bool IsChanging(StudentDataKey record) => ChangesTo(record.ToString()).Any(static change => !change.IsThere);

    /// <summary>One of the present student's records, as it is once all that waits here is done to it.</summary>
    /// <param name="json">As the cloud has it; empty for none.</param>
    internal string WithChanges(string key, string json)
    {
        if (!ChangesTo(key).Any() || !TryParse(json, out var record)) return json;
        var isChanged = false;
        foreach (var change in ChangesTo(key)) isChanged |= change.ApplyTo(ref record) == RecordChange.Outcome.Made;
        return isChanged ? JsonRecord.Write(record) : json;
    }

    IEnumerable<RecordChange> ChangesTo(string key) => _waiting.Where(static parcel => parcel.StudentId == Student)
        .SelectMany(static parcel => parcel.Changes).Where(change => change.Key == key);

    void SendChanges()
    {
        if (TokenData.Instance.access_token == "") return;
        if (!_writers.TryGetValue(Student, out var signIn) || SignIn.HasReturned(Student, signIn)) Host(MakeChanges(Student));
    }

    /// <summary>
    /// Reads record after record, does to it what waits for it, and writes it, until nothing is left; also when the student leaves
    /// meanwhile. One that can't be changed now is tried again later, and holds up no others. Where records have no versions, two machines
    /// can write over each other: so each looks again later whether all of its own is still there, at the next sign-in if the student has
    /// left by then.
    /// </summary>
    IEnumerator<Wait> MakeChanges(string student)
    {
        var signIn = _writers[student] = SignIn.Number;
        var (held, sendings) = (new Dictionary<string, double>(), _sendings); // records that wait, and until when
        NetworkRequest? earlier = null;
        _cutOff.Clear();
        try
        {
            while (!SignIn.HasReturned(student, signIn))
            {
                var hasLeft = signIn != SignIn.Number; // the token won't get better, and is there for nothing that can wait
                if (!hasLeft)
                    foreach (var (record, until) in held)
                        if (Clock.RealNow >= until || (sendings != _sendings && double.IsFinite(until))) held.Remove(record);
                sendings = _sendings;
                var next = NextChange(student, held, hasLeft);
                if (next == null && (hasLeft || !held.Values.Any(double.IsFinite))) break;
                if (next == null || next.WatchedUntil > Clock.RealNow)
                {
                    yield return Wait.RealSeconds(ReadAgainTime);
                    continue;
                }
                var key = next.Key;
                var read = CloudCommunication.ReadRecord(key, earlier);
                yield return read;
                earlier = read.Request;
                var isDone = read.Success && IsRecord(student, key, read.Result ?? "");
                if (isDone)
                {
                    var (stored, isVersioned) = (read.Result ?? "", read.Response!.Version != "");
                    var (json, made) = MakeChanges(student, key, stored, held, isVersioned);
                    if (json != stored)
                    {
                        var write = CloudCommunication.WriteRecord(key, json, read);
                        yield return write;
                        if (write.Response?.ResponseCode == CloudCommunication.HasChanged)
                        {
                            held[key] = Clock.RealNow + (isVersioned ? ReadAgainTime : ChangeAgainTime);
                            continue;
                        }
                        isDone = write.Success;
                        // a filter may have said so, and sent nothing on
                        if (write.Success && (write.Response!.Version == "" || write.Response.Version == read.Response!.Version))
                        {
                            if (signIn != SignIn.Number)
                            {
                                held[key] = double.PositiveInfinity;
                                continue;
                            }
                            var now = CloudCommunication.ReadRecord(key, read.Request);
                            yield return now;
                            isDone = now.Success && now.Result != read.Result && TryParse(now.Result ?? "", out var record)
                                && RecordChange.IsWritten(JsonNode.Parse(json), record);
                        }
                    }
                    if (isDone && isVersioned) Settle(made);
                    else if (isDone)
                    {
                        read.Request.KnowRecord();
                        Watch(made, isNew: json != stored);
                    }
                    if (isDone && student == Student) RecordRead.RaiseEvent(this, new(key, WithChanges(key, json)));
                }
                if (!isDone) held[key] = Clock.RealNow + ChangeAgainTime;
                if (student == Student) _ = isDone ? _cutOff.Remove(key) : _cutOff.Add(key);
            }
        }
        finally
        {
            if (_writers.GetValueOrDefault(student) == signIn) _writers.Remove(student);
        }
    }

    /// <summary>Whether an answer can be the record that is to be changed, and not just anything that a filter says.</summary>
    bool IsRecord(string student, string key, string answer) => !TryParse(answer, out var record) || !_waiting.Exists(parcel =>
        parcel.StudentId == student && parcel.Changes.Exists(change => change.Key == key && !change.Fits(record)));

    /// <summary>What comes behind a change to a record that is held up waits, too.</summary>
    /// <param name="isNew">None that was made already.</param>
    RecordChange? NextChange(string student, Dictionary<string, double> held, bool isNew) =>
        _waiting.Where(parcel => parcel.StudentId == student && parcel.Changes.Count > 0)
            .Select(static parcel => parcel.Changes.Find(static change => !change.IsThere) ?? parcel.Changes[0])
            .Where(change => !held.ContainsKey(change.Key) && !(isNew && change.IsThere)).MinBy(static change => change.WatchedUntil);

    /// <summary>Answers the record as it is to be stored, and what has then been done.</summary>
    (string Json, List<(Parcel, RecordChange)> Made) MakeChanges(string student, string key, string stored, Dictionary<string, double> held,
        bool isVersioned)
    {
        var made = new List<(Parcel, RecordChange)>();
        var isReadable = TryParse(stored, out var record);
        var before = record;
        if (isReadable)
            foreach (var parcel in _waiting.FindAll(parcel => parcel.StudentId == student))
            {
                var next = parcel.Changes.TakeWhile(change => change.Key == key || change.IsThere).Where(change => change.Key == key)
                    .ToList();
                var other = parcel.Changes.Find(change => change.Key != key && !change.IsThere);
                foreach (var change in next)
                {
                    var outcome = change.ApplyTo(ref record);
                    if (outcome == RecordChange.Outcome.Made) made.Add((parcel, change));
                    else if (outcome == RecordChange.Outcome.Refused) Refuse(parcel, change);
                    else isReadable = false;
                    if (outcome != RecordChange.Outcome.Made) break;
                }
                // whatever follows may build on what waits for another record
                if (other != null && !held.ContainsKey(other.Key) && parcel.Changes.FindLast(change => change.Key == key) is { } last
                    && !next.Contains(last)) break;
            }
        if (!isReadable)
        {
            held[key] = double.PositiveInfinity;
            Log.Warning($"The student's record '{key}' can't be read. What is to be done to it waits.");
        }
        // nobody refuses what is written without a version, so that this must be more than a note on what a filter has said
        if (isVersioned || !JsonNode.DeepEquals(before, record))
            RecordChange.Note(record, made.Select(static entry => entry.Item2), _answered, isVersioned);
        return (JsonNode.DeepEquals(before, record) ? stored : JsonRecord.Write(record), made);
    }

    void Refuse(Parcel parcel, RecordChange change)
    {
        Log.Warning($"A change to '{change.Key}' could not be made: the student lacks what it takes.");
        parcel.IsRefused = true;
        var left = parcel.Changes[parcel.Changes.IndexOf(change)..];
        parcel.Changes.RemoveRange(parcel.Changes.Count - left.Count, left.Count);
        // it had been made once, and another machine wrote over it
        parcel.Otherwise.AddRange(left.Skip(1).Where(static later => later.IsThere).Select(static later => later.Undo()));
        if (parcel.Otherwise.Count > 0)
        {
            parcel.Changes.AddRange(parcel.Otherwise);
            parcel.Otherwise = [];
            MoveToEnd(parcel); // behind all that was made of it meanwhile
        }
        Settle(parcel);
    }

    void Settle(List<(Parcel Parcel, RecordChange Change)> made)
    {
        foreach (var (parcel, change) in made)
        {
            parcel.Changes.Remove(change);
            parcel.Made.Add(change.Id);
        }
        foreach (var parcel in made.Select(static entry => entry.Parcel).Distinct()) Settle(parcel);
    }

    /// <summary>Without versions, what is there counts as made only after a while.</summary>
    /// <param name="isNew">It has just been written.</param>
    void Watch(List<(Parcel Parcel, RecordChange Change)> made, bool isNew)
    {
        Settle(made.FindAll(entry => !isNew && entry.Change.WatchedUntil > 0 && entry.Change.WatchedUntil <= Clock.RealNow));
        foreach (var (parcel, change) in made.Where(entry => isNew || entry.Change.WatchedUntil == 0))
        {
            (change.IsThere, change.WatchedUntil) = (true, Clock.RealNow + WatchTime);
            Store(parcel);
        }
    }

    static bool TryParse(string json, out JsonNode? record)
    {
        record = null;
        try
        {
            if (json != "") record = JsonNode.Parse(json);
            return true;
        }
        catch (JsonException) { return false; }
    }
}
