using NV.Network.Cloud.ActivityComplete;

namespace NV.Cloud;

/// <summary>
/// An activity that a student has completed: what is told of it, and what it has earned. Before that, how far the student has come.
/// </summary>
public class CompletedWork
{
    /// <summary>The same for every try to report or to pay it, so that it counts once.</summary>
    public string CallId = Guid.NewGuid().ToString();

    /// <summary>The report is empty until the activity is complete.</summary>
    public string StudentId = "", Product = "", Report = "";

    /// <summary>What the cloud is to keep of an activity that goes on.</summary>
    public ActivityProgress Progress = new();

    /// <summary>Booster bits.</summary>
    public int Earned;

    /// <summary>The student's record has them.</summary>
    public bool IsPaid;

    /// <summary>The sequencer has the report.</summary>
    public bool IsReported;

    /// <summary>The sign-in under which the report is on its way, if it is.</summary>
    [NonSerialized] public int? SentIn;

    /// <summary>The file in the data folder is up to date.</summary>
    [NonSerialized] public bool IsStored = true;

    /// <summary>The progress is on its way, or something older.</summary>
    [NonSerialized] public bool IsSaving;
}
