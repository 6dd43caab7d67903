namespace NV.Cloud;

/// <summary>
/// What a student leaves behind in one moment. It is a file of its own until the cloud has all of it, and counts once, however often it is
/// sent. This basic kind has only changes to the student's records.
/// </summary>
public class Parcel
{
    /// <summary>The id, the same for every try to send it.</summary>
    public string CallId = Guid.NewGuid().ToString();

    public string StudentId = "", Product = "";

    /// <summary>The changes are made one after another. If one is refused, those after it aren't made.</summary>
    public List<RecordChange> Changes = [];

    /// <summary>Changes to make if the others are refused, because something may have been built upon them meanwhile.</summary>
    public List<RecordChange> Otherwise = [];

    /// <summary>The file in the data folder.</summary>
    [NonSerialized] internal string File = "";

    /// <summary>Whether the file is up to date.</summary>
    [NonSerialized] internal bool IsStored = true;

    [NonSerialized] internal bool IsRefused;

    /// <summary>Changes that the cloud has, though the file may still list them.</summary>
    [NonSerialized] internal readonly List<string> Made = [];

    /// <summary>Whether the cloud has everything except the changes.</summary>
    internal virtual bool HasArrived => true;

    /// <summary>Whether something is missing in the file.</summary>
    internal virtual bool IsDamaged => Changes.Count == 0;
}
