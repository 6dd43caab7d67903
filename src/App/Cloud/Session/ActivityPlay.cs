using System.Security.Cryptography;
using System.Text;
using NV.Cloud;

namespace NV.Network.Cloud.Session;

/// <summary>
/// One play of an activity, from the first moment of its scene to the next activity's. What a student does in it is told under its names,
/// wherever the session leads by then. When the student leaves it is over, and nothing more counts.
/// </summary>
public sealed class ActivityPlay
{
    static readonly PerRun<ActivityPlay?> _latest = new();

    /// <summary>The turn in which a test is taken, on whichever machine; empty for other activities.</summary>
    readonly string _test;

    ActivityPlay()
    {
        var session = SessionData.Instance;
        (Activity, DataSetNum, TimesThrough) = (session.Activity, session.DataSetNum, session.TimesThrough);
        SequenceName = session.SequenceNameOf(Activity);
        _test = session.TestSection?.TestSectionInstanceId ?? "";
    }

    /// <summary>The one that the student is in, or has left last: it is still shown, paid and rated on the reward screen.</summary>
    public static ActivityPlay Latest => _latest.Value ??= new();

    /// <summary>The scene.</summary>
    public string Activity { get; }

    /// <summary>What the sequencer calls it.</summary>
    public string SequenceName { get; }

    public int DataSetNum { get; }
    public int TimesThrough { get; }

    /// <summary>The student has left.</summary>
    public bool IsOver { get; private set; }

    /// <summary>
    /// How far the student was, in all the states that the cloud may have. If it has any other, somebody has gone on elsewhere.
    /// </summary>
    internal List<string> SavedStates { get; set; } = [];

    /// <summary>Its report and what it has earned, once it is complete.</summary>
    internal CompletedWork? Work { get; set; }

    /// <summary>The scene of the session's activity is there.</summary>
    internal static void Begin() => SavedProgress.Begin(_latest.Value = new());

    /// <summary>The latest is complete, perhaps again: its report is written, and what it has earned leaves with that.</summary>
    internal static void Complete()
    {
        var rewards = Singleton<RewardsData>.Instance;
        Outbox.Instance.Complete(rewards.TakeUnsaved());
        rewards.SaveChanges();
    }

    internal void End() => IsOver = true;

    /// <summary>
    /// By what the cloud tells a call from others. Those of a test have the same on each machine: who ends it on two is told of once.
    /// </summary>
    /// <param name="content">What the call brings.</param>
    internal string CallIdFor(string content) => (_test == "" ? Guid.NewGuid()
        : new(SHA256.HashData(Encoding.UTF8.GetBytes($"{SessionData.Instance.StudentId} {_test} {content}")).AsSpan(0, 16))).ToString();
}
