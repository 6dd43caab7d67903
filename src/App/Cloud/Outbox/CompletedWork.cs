using NV.Network.Cloud.ActivityComplete;

namespace NV.Cloud;

/// <summary>
/// An activity that a student has completed: what is told of it and, as changes, what it has earned. Before that, how far the student has
/// come.
/// </summary>
public class CompletedWork : Parcel
{
    /// <summary>Empty until the activity is complete.</summary>
    public string Report = "";

    /// <summary>What the cloud is to keep of an activity that goes on.</summary>
    public ActivityProgress Progress = new();

    /// <summary>Of the progress: see <see cref="Network.Cloud.Session.ActivityPlay.SavedStates"/>.</summary>
    public List<string> SavedStates = [];

    /// <summary>The sequencer has the report.</summary>
    public bool IsReported;

    /// <summary>The student has gone on without an answer to the report. It is sent now and then, beside the play.</summary>
    public bool IsPostponed;

    /// <summary>When the report was sent last, in real time.</summary>
    [NonSerialized] internal double SentAt;

    /// <summary>The sign-in under which the report is on its way, if it is.</summary>
    [NonSerialized] internal int? SentIn;

    /// <summary>The sign-in in which the progress was made or taken up. Later, there may be newer one in the cloud.</summary>
    [NonSerialized] internal int? MadeIn;

    /// <summary>The progress is on its way, or something older.</summary>
    [NonSerialized] internal Routine? Saving;

    internal override bool HasArrived => IsReported;
    internal override bool IsDamaged => Report == "" && Progress.Activity == "";
}
