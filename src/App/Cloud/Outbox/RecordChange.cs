using System.Globalization;
using System.Text.Json.Nodes;

namespace NV.Cloud;

public enum EditKind { Add, Set, SetPart, Grow, Include, Append, Put, Take, Lack, Raise, Replace }

/// <summary>One step of a change. The member is a field of a record, or a place in one that is a list; empty for all of it.</summary>
public class RecordEdit
{
    public EditKind Kind;
    public string Member = "";
    public JsonNode? Value;
    public int Least = int.MinValue;

    /// <summary>Of a text.</summary>
    public int Part;

    /// <summary>What is to be replaced. Where another machine has put something else there meanwhile, that stays.</summary>
    public JsonNode? Old;
}

/// <summary>
/// A change to one of the student's records in the cloud, such as "140 earned" or "a hat bought for 50". It is made to the record as it is
/// at that moment, whoever else has changed it: all of it or, where that can't be, nothing.
/// </summary>
public class RecordChange
{
    /// <summary>
    /// The record knows those that were made until whoever sent them has heard of it, so that none is made twice. Others may leave the list
    /// out.
    /// </summary>
    const string Ids = "Changes";

    /// <summary>Of those who never came back to take theirs out.</summary>
    const int MostKnown = 300;

    public string Id = Guid.NewGuid().ToString("N")[..12];

    /// <summary>The name of the record.</summary>
    public string Key = "";

    /// <summary>What the record begins as where the student has none.</summary>
    public JsonNode? Start;

    public List<RecordEdit> Edits = [];

    /// <summary>
    /// The record had it, but knows no versions: another machine that had read it before may still write over it, and then it is made anew.
    /// </summary>
    public bool IsThere;

    /// <summary>The change that it takes back, where that is still in the record; empty for none.</summary>
    public string Undoes = "";

    /// <summary>When nobody will write over it any more, in real time. 0 until it has been seen there in this run.</summary>
    [NonSerialized] internal double WatchedUntil;

    public enum Outcome
    {
        Made,

        /// <summary>The student lacks what it takes.</summary>
        Refused,

        /// <summary>What is stored isn't what it should be. Somebody may still make sense of it, so it stays.</summary>
        Unreadable,
    }

    /// <summary>Made twice, it is as if it had been made once.</summary>
    bool IsRepeatable => Edits.TrueForAll(static edit => edit.Kind
        is EditKind.Set or EditKind.SetPart or EditKind.Grow or EditKind.Include or EditKind.Raise or EditKind.Replace);

    /// <param name="start">What the record begins as where the student has none.</param>
    public static RecordChange To(StudentDataKey record, object? start = null) =>
        new() { Key = record.ToString(), Start = start == null ? null : JsonNode.Parse(JsonRecord.Write(start)) };

    /// <summary>Changes a number.</summary>
    /// <param name="least">Refused if less would be left.</param>
    public RecordChange Add(string member, int amount, int least = int.MinValue) =>
        With(new() { Kind = EditKind.Add, Member = member, Value = amount, Least = least });

    /// <param name="old">What it replaces; another machine's newer value stays. Left out, it replaces anything.</param>
    public RecordChange Set(string member, object? value, object? old = null) => With(EditKind.Set, member, value, old);

    /// <summary>Puts one value in the place of another, in the record or in each of those that it is a list of.</summary>
    public RecordChange Replace(string member, object old, object value) => With(EditKind.Replace, member, value, old);

    /// <summary>Takes one part of a <see cref="PartedText"/> over.</summary>
    /// <param name="old">The text before: if that part of it has been changed on another machine, it stays.</param>
    public RecordChange SetPart(string member, string text, int part, string? old) =>
        With(new() { Kind = EditKind.SetPart, Member = member, Value = text, Part = part, Old = PartedText.PartOf(old, part) });

    /// <summary>Sees to it that a number is at least so large. Of a record within the record, it does so with each number given.</summary>
    public RecordChange Raise(string member, object value) => With(EditKind.Raise, member, value);

    /// <summary>Replaces the whole record.</summary>
    /// <param name="old">What it replaces; another machine's newer record stays. Left out, it replaces anything.</param>
    public RecordChange Set(object value, object? old = null) => With(EditKind.Set, "", value, old);

    /// <summary>Replaces an item of a record that is a list. Refused where it has none at that place.</summary>
    /// <param name="old">What it replaces; another machine's newer item stays. Left out, it replaces anything.</param>
    public RecordChange SetItem(int place, object value, object? old = null) =>
        With(EditKind.Set, place.ToString(CultureInfo.InvariantCulture), value, old);

    /// <summary>Makes a record that is a list so long that it has an item at that place.</summary>
    public RecordChange Grow(int place, object value) => With(EditKind.Grow, place.ToString(CultureInfo.InvariantCulture), value);

    /// <summary>Sees to it that a list has an item.</summary>
    public RecordChange Include(string list, object item) => With(EditKind.Include, list, item);

    /// <summary>Adds an item to a list. Refused where it is there already.</summary>
    public RecordChange Append(string list, object item) => With(EditKind.Append, list, item);

    /// <summary>Adds an item to a list, also where it has the same one.</summary>
    public RecordChange Put(string list, object item) => With(EditKind.Put, list, item);

    /// <summary>Takes an item out of a list. Refused where it isn't there.</summary>
    public RecordChange Take(string list, object item) => With(EditKind.Take, list, item);

    /// <summary>Changes nothing. Refused where a list has an item with these members.</summary>
    public RecordChange Lack(string list, JsonObject members) => With(EditKind.Lack, list, members);

    /// <summary>What takes out again whatever it has put into lists.</summary>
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
        // without that list somebody else has written it, most likely after having read it with this; what is a list itself never has one
        if (record != null && (IdsIn(record)?.Contains(Id) ?? (IsThere && record is JsonObject))) return Outcome.Made;
        foreach (var edit in Edits)
            if (Apply(edit, ref changed) is var outcome and not Outcome.Made) return outcome;
        record = changed;
        return Outcome.Made;
    }

    /// <summary>Notes in a record what has been made.</summary>
    /// <param name="answered">The record can forget those.</param>
    /// <param name="isVersioned">Otherwise only this list tells whether another machine has written over them.</param>
    internal static void Note(JsonNode? record, IEnumerable<RecordChange> made, HashSet<string> answered, bool isVersioned)
    {
        var ids = made.Where(change => !isVersioned || !change.IsRepeatable).Select(static change => change.Id).ToList();
        var known = IdsIn(record) ?? [];
        if (record is not JsonObject whole || ids.TrueForAll(known.Contains)) return;
        var others = known.Where(id => !answered.Contains(id)).Except(ids);
        whole[Ids] = new JsonArray([.. others.TakeLast(MostKnown).Concat(ids).Select(static id => (JsonNode)id)]);
    }

    /// <summary>Whether a record has anything of what it began as, or of what is to replace it.</summary>
    internal bool Fits(JsonNode? record) => record is not JsonObject whole
        || (Start ?? Edits.Find(static edit => edit.Member == "")?.Value) is not JsonObject { Count: > 0 } start
        || whole.ContainsKey(Ids) || start.Any(member => whole.ContainsKey(member.Key));

    /// <summary>Whether a record can be what became of a written one, and not just anything that a filter says.</summary>
    internal static bool IsWritten(JsonNode? written, JsonNode? record) => written?.GetValueKind() == record?.GetValueKind()
        && (written is not JsonObject whole
            || whole.All(member => member.Value == null || member.Key == Ids || record!.AsObject().ContainsKey(member.Key)));

    /// <summary>None where there is no list of them.</summary>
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

    /// <summary>Another machine has been there since.</summary>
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

    /// <summary>Others may have written more into the stored one.</summary>
    static bool IsSame(JsonNode? stored, JsonNode? item) =>
        item is JsonObject wanted && stored is JsonObject known
            ? wanted.All(member => JsonNode.DeepEquals(known[member.Key], member.Value)) : JsonNode.DeepEquals(stored, item);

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
