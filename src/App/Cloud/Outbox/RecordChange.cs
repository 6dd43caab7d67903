using System.Globalization;
using System.Text.Json.Nodes;

namespace NV.Cloud;

public enum EditKind { Add, Set, SetPart, Grow, Include, Append, Put, Take, Lack, Raise, Replace }

/// <summary>
/// One step of a change. The member is a field of the record, or a place in a record that is a list; empty for the whole record.
/// </summary>
public class RecordEdit
{
    public EditKind Kind;
    public string Member = "";
    public JsonNode? Value;
    public int Least = int.MinValue;

    /// <summary>Which part of a text is set.</summary>
    public int Part;

    /// <summary>The value that is to be replaced. If another machine has written another value meanwhile, that stays.</summary>
    public JsonNode? Old;
}

/// <summary>
/// A change to one of the student's records in the cloud, such as "140 earned" or "a hat bought for 50". It is applied to the record as it
/// is at that moment, whoever else has changed it. Either the whole change is made, or nothing.
/// </summary>
public class RecordChange
{
    /// <summary>
    /// The record lists the ids of changes that were made, until their sender knows that they were, so that none is made twice. Other
    /// programs may drop that list.
    /// </summary>
    const string Ids = "Changes";

    /// <summary>The most ids that are kept for senders that never came back.</summary>
    const int MostKnown = 300;

    public string Id = Guid.NewGuid().ToString("N")[..12];

    /// <summary>The name of the record.</summary>
    public string Key = "";

    /// <summary>The first content of the record, if the student has none.</summary>
    public JsonNode? Start;

    public List<RecordEdit> Edits = [];

    /// <summary>
    /// The record had the change, but has no versions: another machine that had read it before may still overwrite it. Then the change is
    /// made again.
    /// </summary>
    public bool IsThere;

    /// <summary>The id of an earlier change that this one takes back, if the record still has that; empty if there is none.</summary>
    public string Undoes = "";

    /// <summary>The real time after which nobody can overwrite it any more. 0 until it has been seen in the record in this run.</summary>
    [NonSerialized] internal double WatchedUntil;

    public enum Outcome
    {
        Made,

        /// <summary>The change can't be made: the student doesn't have enough, or lacks an item.</summary>
        Refused,

        /// <summary>The stored record has an unexpected form. It isn't touched, since a person may still make sense of it.</summary>
        Unreadable,
    }

    /// <summary>Whether making the change twice has the same effect as making it once.</summary>
    bool IsRepeatable => Edits.TrueForAll(static edit => edit.Kind
        is EditKind.Set or EditKind.SetPart or EditKind.Grow or EditKind.Include or EditKind.Raise or EditKind.Replace);

    /// <param name="start">The first content of the record, if the student has none.</param>
    public static RecordChange To(StudentDataKey record, object? start = null) =>
        new() { Key = record.ToString(), Start = start == null ? null : JsonNode.Parse(JsonRecord.Write(start)) };

    /// <summary>Changes a number.</summary>
    /// <param name="least">Refused if less would be left.</param>
    public RecordChange Add(string member, int amount, int least = int.MinValue) =>
        With(new() { Kind = EditKind.Add, Member = member, Value = amount, Least = least });

    /// <param name="old">What it replaces; another machine's newer value stays. Left out, it replaces anything.</param>
    public RecordChange Set(string member, object? value, object? old = null) => With(EditKind.Set, member, value, old);

    /// <summary>Replaces one value by another, in the record or, if that is a list, in each of its items.</summary>
    public RecordChange Replace(string member, object old, object value) => With(EditKind.Replace, member, value, old);

    /// <summary>Takes over one part of a <see cref="PartedText"/>.</summary>
    /// <param name="old">The text before: if that part of it has been changed on another machine, it stays.</param>
    public RecordChange SetPart(string member, string text, int part, string? old) =>
        With(new() { Kind = EditKind.SetPart, Member = member, Value = text, Part = part, Old = PartedText.PartOf(old, part) });

    /// <summary>Raises a number to at least this value. If the member is a record, it does so with each number given.</summary>
    public RecordChange Raise(string member, object value) => With(EditKind.Raise, member, value);

    /// <summary>Replaces the whole record.</summary>
    /// <param name="old">What it replaces; another machine's newer record stays. Left out, it replaces anything.</param>
    public RecordChange Set(object value, object? old = null) => With(EditKind.Set, "", value, old);

    /// <summary>Replaces an item of a record that is a list. Refused where it has none at that place.</summary>
    /// <param name="old">What it replaces; another machine's newer item stays. Left out, it replaces anything.</param>
    public RecordChange SetItem(int place, object value, object? old = null) =>
        With(EditKind.Set, place.ToString(CultureInfo.InvariantCulture), value, old);

    /// <summary>Makes the list long enough to have an item at that place.</summary>
    public RecordChange Grow(int place, object value) => With(EditKind.Grow, place.ToString(CultureInfo.InvariantCulture), value);

    /// <summary>Adds an item to a list, unless it is there already.</summary>
    public RecordChange Include(string list, object item) => With(EditKind.Include, list, item);

    /// <summary>Adds an item to a list. Refused where it is there already.</summary>
    public RecordChange Append(string list, object item) => With(EditKind.Append, list, item);

    /// <summary>Adds an item to a list, also where it has the same one.</summary>
    public RecordChange Put(string list, object item) => With(EditKind.Put, list, item);

    /// <summary>Takes an item out of a list. Refused where it isn't there.</summary>
    public RecordChange Take(string list, object item) => With(EditKind.Take, list, item);

    /// <summary>Changes nothing itself, but the whole change is refused if a list has an item with these members.</summary>
    public RecordChange Lack(string list, JsonObject members) => With(EditKind.Lack, list, members);

    /// <summary>The change that takes back everything that this one adds to lists.</summary>
    internal RecordChange Undo() => new()
    {
        Key = Key, Undoes = Id,
        Edits = [.. Edits.Where(static edit => edit.Kind is EditKind.Put or EditKind.Append)
            .Select(static edit => new RecordEdit { Kind = EditKind.Take, Member = edit.Member, Value = edit.Value?.DeepClone() })],
    };

    /// <summary>Makes the change, unless the record has it already.</summary>
    /// <param name="record">Stays as it is unless the change is made.</param>
    internal Outcome ApplyTo(ref JsonNode? record)
    {
        var changed = (record ?? Start)?.DeepClone();
        if (Start != null && changed!.GetValueKind() != Start.GetValueKind()) return Outcome.Unreadable;
        if (Undoes != "" && IdsIn(record)?.Contains(Undoes) != true) return Outcome.Made;
        // Without that list, another program has probably read the record with this change and then written it. A record that is a list
        // never has one.

        if (record != null && (IdsIn(record)?.Contains(Id) ?? (IsThere && record is JsonObject))) return Outcome.Made;
        foreach (var edit in Edits)
            if (Apply(edit, ref changed) is var outcome and not Outcome.Made) return outcome;
        record = changed;
        return Outcome.Made;
    }

    /// <summary>Notes in a record what has been made.</summary>
    /// <param name="answered">Ids that the record can forget.</param>
    /// <param name="isVersioned">If false, only this list tells whether another machine has overwritten the changes.</param>
    internal static void Note(JsonNode? record, IEnumerable<RecordChange> made, HashSet<string> answered, bool isVersioned)
    {
        var ids = made.Where(change => !isVersioned || !change.IsRepeatable).Select(static change => change.Id).ToList();
        var known = IdsIn(record) ?? [];
        if (record is not JsonObject whole || ids.TrueForAll(known.Contains)) return;
        var others = known.Where(id => !answered.Contains(id)).Except(ids);
        whole[Ids] = new JsonArray([.. others.TakeLast(MostKnown).Concat(ids).Select(static id => (JsonNode)id)]);
    }

    /// <summary>Whether a record has any member of its first content, or of the content that is to replace it.</summary>
    internal bool Fits(JsonNode? record) => record is not JsonObject whole
        || (Start ?? Edits.Find(static edit => edit.Member == "")?.Value) is not JsonObject { Count: > 0 } start
        || whole.ContainsKey(Ids) || start.Any(member => whole.ContainsKey(member.Key));

    /// <summary>Whether an answer can be the record that was written. Otherwise it comes from a filter.</summary>
    internal static bool IsWritten(JsonNode? written, JsonNode? record) => written?.GetValueKind() == record?.GetValueKind()
        && (written is not JsonObject whole
            || whole.All(member => member.Value == null || member.Key == Ids || record!.AsObject().ContainsKey(member.Key)));

    /// <summary>The ids that a record lists; null where there is no list of them.</summary>
    static List<string>? IdsIn(JsonNode? record) =>
        ((record as JsonObject)?[Ids] as JsonArray)?.Select(static id => $"{id}").ToList();

    static Outcome Apply(RecordEdit edit, ref JsonNode? record)
    {
        if (edit.Kind == EditKind.Replace)
        {
            IEnumerable<JsonNode?> all = record is JsonArray list ? list : [record];
            foreach (var one in all.OfType<JsonObject>().Where(one => IsSame(one[edit.Member], edit.Old)))
                one[edit.Member] = edit.Value?.DeepClone();
            return Outcome.Made;
        }
        var value = edit.Value?.DeepClone();
        if (edit.Member == "")
        {
            if (record != null && record.GetValueKind() != value?.GetValueKind()) return Outcome.Unreadable;
            if (IsOutdated(edit, record)) return Outcome.Made;
            if (value is JsonObject && record?[Ids] is { } known) value[Ids] = known.DeepClone();
            record = value;
            return Outcome.Made;
        }
        if (record is JsonArray items) return Apply(edit, int.Parse(edit.Member, CultureInfo.InvariantCulture), value, items);
        if ((record ??= new JsonObject()) is not JsonObject whole) return Outcome.Unreadable;
        var member = whole[edit.Member];
        if (IsOutdated(edit, edit.Kind == EditKind.SetPart ? PartedText.PartOf(member?.ToString(), edit.Part) : member))
            return Outcome.Made;
        if (edit.Kind == EditKind.Set) whole[edit.Member] = value;
        else if (edit.Kind == EditKind.SetPart) whole[edit.Member] = PartedText.With(member?.ToString(), $"{value}", edit.Part);
        else if (edit.Kind == EditKind.Raise)
        {
            if (!TryRaise(member, value!, out var raised)) return Outcome.Unreadable;
            whole[edit.Member] = raised;
        }
        else if (edit.Kind == EditKind.Add)
        {
            if (!TryRead(member, out var before) || !TryRead(value, out var amount)) return Outcome.Unreadable;
            var sum = before + amount;
            if (sum < edit.Least && amount < 0) return Outcome.Refused;
            whole[edit.Member] = (int)Math.Clamp(sum, int.MinValue, int.MaxValue);
        }
        else
        {
            if (member == null) whole[edit.Member] = member = new JsonArray();
            if (member is not JsonArray list) return Outcome.Unreadable;
            var same = list.FirstOrDefault(item => IsSame(item, value));
            if (edit.Kind is EditKind.Take && same == null || edit.Kind is EditKind.Append or EditKind.Lack && same != null)
                return Outcome.Refused;
            if (edit.Kind == EditKind.Take) list.Remove(same);
            else if (edit.Kind is EditKind.Append or EditKind.Put || (edit.Kind == EditKind.Include && same == null)) list.Add(value);
        }
        return Outcome.Made;
    }

    static Outcome Apply(RecordEdit edit, int place, JsonNode? value, JsonArray items)
    {
        if (edit.Kind == EditKind.Set && place < items.Count)
        {
            if (!IsOutdated(edit, items[place])) items[place] = value;
        }
        else if (edit.Kind == EditKind.Grow && place == items.Count) items.Add(value);
        else if (edit.Kind != EditKind.Grow || place > items.Count) return Outcome.Refused;
        return Outcome.Made;
    }

    /// <summary>Whether another machine has changed the record since.</summary>
    static bool IsOutdated(RecordEdit edit, JsonNode? stored) => edit.Old != null && stored != null && !IsSame(stored, edit.Old);

    static bool TryRaise(JsonNode? stored, JsonNode least, out JsonNode? raised)
    {
        raised = stored?.DeepClone();
        if (least is not JsonObject numbers)
        {
            if (!TryRead(stored, out var before) || !TryRead(least, out var number)) return false;
            if (stored == null || before < number) raised = least.DeepClone();
            return true;
        }
        if ((raised ??= new JsonObject()) is not JsonObject whole) return false;
        foreach (var (name, number) in numbers)
        {
            if (!TryRaise(whole[name], number!, out var inner)) return false;
            whole[name] = inner;
        }
        return true;
    }

    /// <summary>Whether a stored item is this one: others may have written more into it, or left out what is empty.</summary>
    static bool IsSame(JsonNode? stored, JsonNode? item) =>
        item is JsonObject wanted && stored is JsonObject known
            ? wanted.All(member => JsonNode.DeepEquals(known[member.Key], member.Value)
                || (known[member.Key] == null && member.Value?.ToString() is "" or "0")) : JsonNode.DeepEquals(stored, item);

    static bool TryRead(JsonNode? node, out double number)
    {
        number = 0;
        return node == null || double.TryParse(node.ToJsonString(), NumberStyles.Float, CultureInfo.InvariantCulture, out number);
    }

    RecordChange With(EditKind kind, string member, object? value, object? old = null) =>
        With(new() { Kind = kind, Member = member, Value = NodeOf(value), Old = NodeOf(old) });

    static JsonNode? NodeOf(object? value) => value == null ? null : JsonNode.Parse(JsonRecord.Write(value));

    RecordChange With(RecordEdit edit)
    {
        Edits.Add(edit);
        return this;
    }
}
