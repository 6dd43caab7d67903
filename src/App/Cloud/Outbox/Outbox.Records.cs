using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Cloud.DTO;

namespace NV.Cloud;

/// <summary>Tells that a record of the present student's has been read to be changed.</summary>
/// <param name="json">The record with all changes that wait for it.</param>
public class RecordEventArgs(string key, string json) : EventArgs
{
    public string Key => key;
    public string Json => json;
}

// The students' records, which other machines change, too.
public partial class Outbox
{
    /// <summary>The sign-in in which a student's records are being changed.</summary>
    readonly Dictionary<string, int> _writers = [];

    /// <summary>Changes that the cloud has, and that no file here lists any more: they will never be sent again.</summary>
    readonly HashSet<string> _answered = [];

    /// <summary>Records of the present student that the last try could not change.</summary>
    readonly HashSet<string> _cutOff = [];

    public event EventHandler<RecordEventArgs>? RecordRead;

    /// <summary>Whether the last try to change one of the present student's records has failed, and will be followed by another.</summary>
    public bool IsCutOff(StudentDataKey record) => _cutOff.Contains(record.ToString());

    /// <summary>Changes one of the present student's records. From this call on, the change can't get lost.</summary>
    /// <param name="after">The change is made only after all changes of this parcel were made.</param>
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

    /// <summary>Whether something has still to be done to one of the present student's records.</summary>
    public bool IsChanging(StudentDataKey record) => ChangesTo(record.ToString()).Any(static change => !change.IsThere);

    /// <summary>One of the present student's records as it will be after all waiting changes.</summary>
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
        if (_writers.TryGetValue(Student, out var signIn) && !SignIn.HasReturned(Student, signIn)) return;
        Host(new RecordWriter(this, Student).Run());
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
