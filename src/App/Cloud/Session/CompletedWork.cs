namespace NV.Cloud;

/// <summary>An activity that a student has completed: what is told of it, and what it has earned.</summary>
public class CompletedWork
{
    /// <summary>The same for every try to report or to pay it, so that it counts once.</summary>
    public string CallId = Guid.NewGuid().ToString();

    public string StudentId = "", Product = "", Report = "";

    /// <summary>Booster bits.</summary>
    public int Earned;

    /// <summary>The student's record has them.</summary>
    public bool IsPaid;

    /// <summary>The sequencer has the report.</summary>
    public bool IsReported;

    /// <summary>The sign-in under which the report is on its way, if it is.</summary>
    [NonSerialized] public int? SentIn;
}
