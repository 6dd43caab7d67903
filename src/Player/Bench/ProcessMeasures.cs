using System.Diagnostics;
using System.Globalization;
using NV.Engine;
using NV.Network.MediaSet;

namespace NV.Player;

/// <summary>What only a process of its own can tell: how long it takes to start, and how much memory it needs.</summary>
static class ProcessMeasures
{
    /// <summary>What the program is called with to print its memory in an activity.</summary>
    public const string PrintsMemory = "memory-in-activity", PrintsGrowth = "memory-after-activities";

    const int Rounds = 5; // the machine has other things to do, too
    const double ToSettle = 3;

    public static readonly Measure[] All =
    [
        new("memory: in an activity, services included", 200, "MB",
            () => Run([PrintsMemory], ReadNumber)),
        new("memory: more after 300 activities than after ten", 60, "MB", () => Run([PrintsGrowth], ReadNumber)),
        new("start: to a sign-in screen that takes input", 400, "ms", () => Enumerable.Range(0, Rounds).Min(_ => TakeStart())),
    ];

    public static int PrintMemory()
    {
        using var student = new PacedStudent();
        student.SignIn();
        student.PickProduct();
        student.Rest(ToSettle);
        Console.WriteLine((System.Environment.WorkingSet / 1e6).ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    /// <summary>Goes through the catalogue, a second of game time in each activity.</summary>
    public static int PrintGrowth()
    {
        const int Activities = 300, First = 10;
        using var folder = Folders.Temporary();
        using var run = new Run(new() { DataFolder = folder.Path, ContentFolder = Folders.Content });
        using var entered = run.Enter();
        using var application = Application.Start(run)!;
        ActivityMeasures.Begin(run, application);
        var all = ActivityMetaManager.Instance!.ActivityCollection.GetAllActivityInfos().FindAll(entry => entry.CompletedDatasets.Length > 0);
        var before = 0.0;
        for (var i = 0; i < Activities; i++)
        {
            if (i == First) before = Held();
            Play(i);
        }
        Play(First - 1); // its own pictures, which may be more or fewer than another's, are no growth
        Console.WriteLine(((Held() - before) / 1e6).ToString(CultureInfo.InvariantCulture));
        return 0;

        void Play(int number)
        {
            ActivityMeasures.Take(run, all[number % all.Count]);
            for (var frames = 0; frames < 60; frames++) run.Frame(SteppedRun.FrameTime);
        }

        // without what was read from files, which the system can take back
        static double Held() => File.ReadLines("/proc/self/status").Where(line => line.StartsWith("RssAnon") || line.StartsWith("RssShmem"))
            .Sum(line => 1024 * double.Parse(line.Split(':')[1].Replace("kB", ""), CultureInfo.InvariantCulture));
    }

    static double ReadNumber(Process process) => double.Parse(process.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);

    /// <summary>How many milliseconds a start takes, until the log tells that the card can be written on.</summary>
    static double TakeStart()
    {
        var begun = Stopwatch.GetTimestamp();
        return Run([], process =>
        {
            var last = "";
            while (process.StandardError.ReadLine() is { } line)
                if ((last = line).Contains("Enabling login card")) return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            throw new CommandException($"The program ends before anybody can sign in: {last}");
        });
    }

    static double Run(string[] arguments, Func<Process, double> read)
    {
        using var folder = Folders.Temporary();
        var start = new ProcessStartInfo(System.Environment.ProcessPath!, arguments) { RedirectStandardOutput = true,
            RedirectStandardError = true };
        (start.Environment["NV_DATA"], start.Environment["SDL_AUDIODRIVER"]) = (folder.Path, "dummy");
        start.Environment["TMPDIR"] = folder.Path; // it is killed, and can't clean up
        using var process = Process.Start(start)!;
        try { return read(process); }
        finally
        {
            process.Kill();
            process.WaitForExit();
        }
    }
}
