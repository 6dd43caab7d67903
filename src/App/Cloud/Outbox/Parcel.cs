namespace NV.Cloud;

/// <summary>
/// What a student leaves in one moment. It is a file of its own until the cloud has all of it, and counts once, however often it is sent.
/// This one has nothing but changes to the student's records.
/// </summary>
public class Parcel
{
    /// <summary>One and the same for every try to send it.</summary>
    public string CallId = Guid.NewGuid().ToString();

    public string StudentId = "", Product = "";

    /// <summary>They are made one after the other; what is refused takes those behind it along.</summary>
    public List<RecordChange> Changes = [];

    /// <summary>What has to be done if they are refused: others may have been made meanwhile that build on them.</summary>
    public List<RecordChange> Otherwise = [];

    /// <summary>The file in the data folder.</summary>
    [NonSerialized] internal string File = "";

    /// <summary>The file is up to date.</summary>
    [NonSerialized] internal bool IsStored = true;

    [NonSerialized] internal bool IsRefused;

    /// <summary>Changes that the cloud has, but the file may not know yet.</summary>
    [NonSerialized] internal readonly List<string> Made = [];

    /// <summary>The cloud has all but the changes.</summary>
    internal virtual bool HasArrived => true;

    /// <summary>Something is missing in the file.</summary>
    internal virtual bool IsDamaged => Changes.Count == 0;
}
