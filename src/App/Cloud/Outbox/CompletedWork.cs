using NV.Network.Cloud.ActivityComplete;

namespace NV.Cloud;

/// <summary>
/// An activity that a student has completed: its report and, as changes to records, what it has earned. Before it is complete, the
/// student's progress in it.
/// </summary>
public class CompletedWork : Parcel
{
    /// <summary>The activity's report; empty until it is complete.</summary>
    public string Report = "";

    /// <summary>The progress that the cloud is to store.</summary>
    public ActivityProgress Progress = new();

    /// <summary>The states of the progress: see <see cref="Network.Cloud.Session.ActivityPlay.SavedStates"/>.</summary>
    public List<string> SavedStates = [];

    /// <summary>Whether the sequencer has the report.</summary>
    public bool IsReported;

    /// <summary>
    /// The student has gone on without an answer to the report. It is sent again from time to time while the student plays.
    /// </summary>
    public bool IsPostponed;

    /// <summary>When the report was sent last, in real time.</summary>
    [NonSerialized] internal double SentAt;

    /// <summary>The sign-in under which the report is on its way, if it is.</summary>
    [NonSerialized] internal int? SentIn;

    /// <summary>The sign-in in which the progress was made or restored. In a later one, the cloud may have newer progress.</summary>
    [NonSerialized] internal int? MadeIn;

    /// <summary>Whether the student has gone on at another machine. What is done here waits until the activity is opened again.</summary>
    [NonSerialized] internal bool HasGivenWay;

    /// <summary>The progress is on its way, or something older.</summary>
    [NonSerialized] internal Routine? Saving;

    internal override bool HasArrived => IsReported;
    internal override bool IsDamaged => Report == "" && Progress.Activity == "";
}
