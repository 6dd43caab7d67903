using System.Text.Json.Nodes;
using NV.Common.Yieldables;
using NV.Network.Request;
using NV.Network.Response;

namespace NV.Cloud;

public partial class Outbox
{
    /// <summary>
    /// Makes a student's changes to the records, one record after another, until none is left, even if the student leaves meanwhile. A
    /// record that can't be changed now is tried again later, and doesn't hold up others. If the store has no versions, two machines can
    /// overwrite each other's changes. So each machine looks again later whether its own changes are still there; if the student has left
    /// by then, it looks at the next sign-in.
    /// </summary>
    sealed class RecordWriter(Outbox outbox, string student)
    {
        const float ChangeAgainTime = 5; // seconds

        /// <summary>How many seconds to wait after another machine has written the same record.</summary>
        const float ReadAgainTime = 0.2f;

        /// <summary>For how many seconds to watch a record: longer than any machine takes between reading and writing it.</summary>
        const float WatchTime = 30;

        readonly int _signIn = SignIn.Number;

        /// <summary>Records that have to wait, and until when. Some wait for the next sign-in.</summary>
        readonly Dictionary<string, double> _held = [];

        /// <summary>
        /// How often in a row each record was refused. The pauses between tries get longer each time, since the service may refuse it for
        /// ever.
        /// </summary>
        readonly Dictionary<string, int> _refusals = [];

        int _sendings = outbox._sendings;

        /// <summary>The last request. The next one uses the same sign-in.</summary>
        NetworkRequest? _earlier;

        /// <summary>Whether the student has left, so the token can't be renewed. It is used only for what can't wait.</summary>
        bool HasLeft => _signIn != SignIn.Number;

        IEnumerable<Parcel> Parcels => outbox._waiting.Where(parcel => parcel.StudentId == student);

        public IEnumerator<Wait> Run()
        {
            outbox._writers[student] = _signIn;
            outbox._cutOff.Clear();
            try
            {
                while (!SignIn.HasReturned(student, _signIn))
                {
                    if (!HasLeft) ReleaseRecords();
                    var next = NextChange();
                    if (next == null && (HasLeft || !_held.Values.Any(double.IsFinite))) break;
                    if (next == null || next.WatchedUntil > Clock.RealNow) yield return Wait.RealSeconds(ReadAgainTime);
                    else
                        foreach (var wait in Update(next.Key)) yield return wait;
                }
            }
            finally
            {
                if (outbox._writers.GetValueOrDefault(student) == _signIn) outbox._writers.Remove(student);
            }
        }

        /// <summary>
        /// Releases the records whose waiting time is over. If everything was to be sent again since, it also releases those that only wait
        /// for another try.
        /// </summary>
        void ReleaseRecords()
        {
            var isAsked = _sendings != outbox._sendings;
            _sendings = outbox._sendings;
            foreach (var (key, until) in _held)
                if (Clock.RealNow >= until || (isAsked && double.IsFinite(until))) _held.Remove(key);
        }

        /// <summary>
        /// The next change to make, from any parcel. If a record is held up, the changes after it in the same parcel wait, too.
        /// </summary>
        RecordChange? NextChange() => Parcels.Where(static parcel => parcel.Changes.Count > 0)
            .Select(static parcel => parcel.Changes.Find(static change => !change.IsThere) ?? parcel.Changes[0])
            .Where(change => !_held.ContainsKey(change.Key) && !(HasLeft && change.IsThere)).MinBy(static change => change.WatchedUntil);

        /// <summary>Reads a record, and writes it with all changes that wait for it.</summary>
        IEnumerator<Wait> Update(string key)
        {
            var read = CloudCommunication.ReadRecord(key, _earlier);
            yield return read;
            _earlier = read.Request;
            if (!read.Success || !IsRecord(key, read.Result ?? ""))
            {
                Fail(key, read.Response);
                yield break;
            }
            var draft = MakeChanges(key, read.Result ?? "", isVersioned: read.Response!.Version != "");
            if (draft.IsNew)
                foreach (var wait in Write(draft, read)) yield return wait;
            else Finish(draft, read.Request);
        }

        /// <summary>
        /// Writes a record. If the answer has no new version, it may come from a filter that sent nothing on. So the record is read again.
        /// </summary>
        IEnumerator<Wait> Write(Draft draft, NetworkRequestYieldable<string> read)
        {
            var write = CloudCommunication.WriteRecord(draft.Key, draft.Json, read);
            yield return write;
            var answer = write.Response!;
            if (answer.ResponseCode == CloudCommunication.HasChanged)
                Hold(draft.Key, draft.IsVersioned ? ReadAgainTime : ChangeAgainTime);
            else if (!write.Success) Fail(draft.Key, answer);
            else if (answer.Version != "" && answer.Version != read.Response!.Version) Finish(draft, read.Request);
            else if (HasLeft) Hold(draft.Key, float.PositiveInfinity);
            else
            {
                var again = CloudCommunication.ReadRecord(draft.Key, read.Request);
                yield return again;
                if (again.Success && draft.IsIn(again.Result ?? "")) Finish(draft, read.Request);
                else Fail(draft.Key, again.Response);
            }
        }

        void Fail(string key, NetworkResponse<string>? answer)
        {
            var isRefused = answer != null && StaticData.IsRefusal(answer.ResponseCode);
            var refusals = _refusals[key] = isRefused ? _refusals.GetValueOrDefault(key) + 1 : 0;
            Hold(key, ChangeAgainTime * (1 << Math.Clamp(refusals - 1, 0, 10)));
            if (student == Student) outbox._cutOff.Add(key);
        }

        /// <summary>The record now has all changes of the draft.</summary>
        void Finish(Draft draft, NetworkRequest read)
        {
            _refusals.Remove(draft.Key);
            if (draft.IsVersioned) TakeOut(draft.Made);
            else
            {
                read.KnowRecord();
                Watch(draft);
            }
            if (student != Student) return;
            outbox.RecordRead.RaiseEvent(outbox, new(draft.Key, outbox.WithChanges(draft.Key, draft.Json)));
            outbox._cutOff.Remove(draft.Key);
        }

        void Hold(string key, float seconds) => _held[key] = Clock.RealNow + seconds;

        void HoldUnreadable(string key)
        {
            Hold(key, float.PositiveInfinity);
            Log.Warning($"The student's record '{key}' can't be read. What is to be done to it waits.");
        }

        /// <summary>Whether an answer can be the record that is to be changed. Otherwise it comes from a filter.</summary>
        bool IsRecord(string key, string answer) => !TryParse(answer, out var record)
            || !Parcels.Any(parcel => parcel.Changes.Exists(change => change.Key == key && !change.Fits(record)));

        /// <summary>Makes all changes that wait for a record, in the order in which they came. Returns what to write.</summary>
        Draft MakeChanges(string key, string stored, bool isVersioned)
        {
            var made = new List<(Parcel Parcel, RecordChange Change)>();
            if (!TryParse(stored, out var record))
            {
                HoldUnreadable(key);
                return new(key, stored, stored, isVersioned, made);
            }
            var before = record;
            foreach (var parcel in Parcels.ToList())
            {
                var other = parcel.Changes.Find(change => change.Key != key && !change.IsThere);
                var due = parcel.Changes.TakeWhile(change => change != other).Where(change => change.Key == key).ToList();
                var isAll = due.Count == parcel.Changes.Count(change => change.Key == key);
                foreach (var change in due)
                {
                    if (!Make(parcel, change, ref record)) break;
                    made.Add((parcel, change));
                }
                if (!isAll && !_held.ContainsKey(other!.Key)) break; // later changes may build on those that wait for the other record
            }
            // nobody refuses what is written without a version, so that this must be more than a note on what a filter has said
            if (isVersioned || !JsonNode.DeepEquals(before, record))
                RecordChange.Note(record, made.Select(static entry => entry.Change), outbox._answered, isVersioned);
            return new(key, stored, JsonNode.DeepEquals(before, record) ? stored : JsonRecord.Write(record), isVersioned, made);
        }

        /// <summary>Makes one change. False if it can't be made: then the changes after it in the parcel aren't made, either.</summary>
        bool Make(Parcel parcel, RecordChange change, ref JsonNode? record)
        {
            var outcome = change.ApplyTo(ref record);
            if (outcome == RecordChange.Outcome.Refused) Refuse(parcel, change);
            else if (outcome == RecordChange.Outcome.Unreadable) HoldUnreadable(change.Key);
            return outcome == RecordChange.Outcome.Made;
        }

        void Refuse(Parcel parcel, RecordChange change)
        {
            Log.Warning($"A change to '{change.Key}' could not be made: the student lacks what it takes.");
            parcel.IsRefused = true;
            var left = parcel.Changes[parcel.Changes.IndexOf(change)..];
            parcel.Changes.RemoveRange(parcel.Changes.Count - left.Count, left.Count);
            // these had been made once, but another machine has overwritten them
            parcel.Otherwise.AddRange(left.Skip(1).Where(static later => later.IsThere).Select(static later => later.Undo()));
            if (parcel.Otherwise.Count > 0)
            {
                parcel.Changes.AddRange(parcel.Otherwise);
                parcel.Otherwise = [];
                outbox.MoveToEnd(parcel); // after everything that was added meanwhile
            }
            outbox.Settle(parcel);
        }

        /// <summary>The changes are safely stored, and are forgotten here.</summary>
        void TakeOut(List<(Parcel Parcel, RecordChange Change)> made)
        {
            foreach (var (parcel, change) in made)
            {
                parcel.Changes.Remove(change);
                parcel.Made.Add(change.Id);
            }
            foreach (var parcel in made.Select(static entry => entry.Parcel).Distinct()) outbox.Settle(parcel);
        }

        /// <summary>Notes changes to a record without versions. They are forgotten only if they are still there after a while.</summary>
        void Watch(Draft draft)
        {
            if (!draft.IsNew)
                TakeOut(draft.Made.FindAll(static entry => entry.Change.WatchedUntil is > 0 and var until && until <= Clock.RealNow));
            foreach (var (parcel, change) in draft.Made.Where(entry => draft.IsNew || entry.Change.WatchedUntil == 0))
            {
                (change.IsThere, change.WatchedUntil) = (true, Clock.RealNow + WatchTime);
                outbox.Store(parcel);
            }
        }

        /// <summary>A record as it is to be stored.</summary>
        /// <param name="Made">The changes that are in it.</param>
        sealed record Draft(string Key, string Stored, string Json, bool IsVersioned, List<(Parcel Parcel, RecordChange Change)> Made)
        {
            public bool IsNew => Json != Stored;

            /// <summary>Whether an answer can be this record after it was written.</summary>
            public bool IsIn(string answer) => answer != Stored && TryParse(answer, out var record)
                && RecordChange.IsWritten(JsonNode.Parse(Json), record);
        }
    }
}
