using System.Diagnostics;
using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;

namespace NV.Player;

/// <summary>
/// Changes of activity with content in the cache, in the frames that a window would have: the slowest of some activities.
/// </summary>
static class ActivityMeasures
{
    const int MostActivities = 10, Rounds = 5;

    static readonly Lazy<Change> _slowest = new(TakeChanges);

    public static readonly Measure[] All =
    [
        new("activity: change with cached content", 100, "ms", () => _slowest.Value.Time),
        new("activity: longest frame of a change", 33, "ms", () => _slowest.Value.LongestFrame),
    ];

    /// <summary>How long a change to another activity took, and its longest frame, in milliseconds.</summary>
    internal readonly record struct Change(double Time, double LongestFrame);

    /// <summary>Starts the application without sound, and waits until the activities are known.</summary>
    internal static void Begin(Run run, Application application)
    {
        AudioMixer.Current.Connect = null;
        Play(run, () =>
        {
            application.AfterFrame();
            return ActivityMetaManager.Instance is { HasActivities: true };
        }, 20);
    }

    /// <summary>Measures each activity in its best round: the machine has other things to do, too.</summary>
    static Change TakeChanges()
    {
        using var folder = Folders.Temporary();
        using var run = new Run(new() { DataFolder = folder.Path, ContentFolder = Folders.Content });
        using var entered = run.Enter();
        using var application = Application.Start(run)!;
        Begin(run, application);
        var all = ActivityMetaManager.Instance!.ActivityCollection.GetAllActivityInfos()
            .FindAll(entry => entry.CompletedDatasets.Length > 0);
        var some = all.Where((_, i) => i % (1 + all.Count / MostActivities) == 0).ToList();
        var rounds = Enumerable.Range(0, 1 + Rounds).Select(_ => some.ConvertAll(entry => Take(run, entry))).Skip(1).ToList();
        return new(Slowest(change => change.Time), Slowest(change => change.LongestFrame));

        double Slowest(Func<Change, double> part) => Enumerable.Range(0, some.Count).Max(i => rounds.Min(round => part(round[i])));
    }

    internal static Change Take(Run run, ActivityDetails activity)
    {
        var hub = GlobalEventManager.Instance!;
        var isThere = false;
        void Loaded(object? sender, EventArgs e) => isThere = true;
        hub.OnSceneLoaded += Loaded;
        hub.ChangeActivity(activity.ActivityName, activity.CompletedDatasets[0], 0, Common.Language.None, null);
        var change = Play(run, () => isThere, 5);
        hub.OnSceneLoaded -= Loaded;
        return change;
    }

    /// <summary>Plays until a condition is true, in the frames that a window would have.</summary>
    internal static Change Play(Run run, Func<bool> condition, double mostSeconds, Window? window = null)
    {
        var longest = TimeSpan.Zero;
        var begun = Stopwatch.GetTimestamp();
        for (var last = begun; !condition() && Stopwatch.GetElapsedTime(begun).TotalSeconds < mostSeconds;)
        {
            var now = Stopwatch.GetTimestamp();
            var passed = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            if (window == null) run.Frame(passed);
            else window.Frame(run, passed);
            last = now;
            var taken = Stopwatch.GetElapsedTime(now);
            if (taken > longest) longest = taken;
            if (!condition() && taken.TotalSeconds < SteppedRun.FrameTime) Thread.Sleep(TimeSpan.FromSeconds(SteppedRun.FrameTime) - taken);
        }
        return new(Stopwatch.GetElapsedTime(begun).TotalMilliseconds, longest.TotalMilliseconds);
    }
}
