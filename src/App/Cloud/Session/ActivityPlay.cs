using System.Security.Cryptography;
using System.Text;
using NV.Cloud;

namespace NV.Network.Cloud.Session;

/// <summary>
/// One play of an activity, from the first moment of its scene until the next activity. Everything that the student does in it is reported
/// under its names, even if the session has moved on. When the student leaves, the play is over, and nothing more counts.
/// </summary>
public sealed class ActivityPlay
{
    static readonly PerRun<ActivityPlay?> _latest = new();

    /// <summary>The turn in which a test is taken, the same on every machine; empty for other activities.</summary>
    readonly string _test;

    ActivityPlay()
    {
        var session = SessionData.Instance;
        (Activity, DataSetNum, TimesThrough) = (session.Activity, session.DataSetNum, session.TimesThrough);
        SequenceName = session.SequenceNameOf(Activity);
        _test = session.TestSection?.TestSectionInstanceId ?? "";
    }

    /// <summary>The play that the student is in, or has left last. The reward screen still shows, pays and rates that one.</summary>
    public static ActivityPlay Latest => _latest.Value ??= new();

    /// <summary>The activity's scene.</summary>
    public string Activity { get; }

    /// <summary>What the sequencer calls it.</summary>
    public string SequenceName { get; }

    public int DataSetNum { get; }
    public int TimesThrough { get; }

    /// <summary>Whether the student has left.</summary>
    public bool IsOver { get; private set; }

    /// <summary>
    /// The states of the student's progress that the cloud may have from here. If it has another one, the student has gone on at another
    /// machine.
    /// </summary>
    internal List<string> SavedStates { get; set; } = [];

    /// <summary>The report and the earnings, once the activity is complete.</summary>
    internal CompletedWork? Work { get; set; }

    /// <summary>Called when the scene of the session's activity is there.</summary>
    internal static void Begin() => SavedProgress.Begin(_latest.Value = new());

    /// <summary>Called when the latest play is complete, perhaps again: writes its report, with which its earnings are sent.</summary>
    internal static void Complete()
    {
        var rewards = Singleton<RewardsData>.Instance;
        Outbox.Instance.Complete(rewards.TakeUnsaved());
        rewards.SaveChanges();
    }

    internal void End() => IsOver = true;

    /// <summary>
    /// The id by which the cloud recognises a call that is sent again. For a test it is the same on every machine, so that a test that ends
    /// on two machines is reported once.
    /// </summary>
    /// <param name="content">What the call brings.</param>
    internal string CallIdFor(string content) => (_test == "" ? Guid.NewGuid()
        : new(SHA256.HashData(Encoding.UTF8.GetBytes($"{SessionData.Instance.StudentId} {_test} {content}")).AsSpan(0, 16))).ToString();
}
